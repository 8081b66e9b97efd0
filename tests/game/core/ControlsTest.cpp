/*
 * Pushes keys, gamepad buttons and fingers and checks what the game feels, what is drawn and who
 * holds the controls. An input passes the layout of the running ability, then needs a handler, an
 * offer and at times the right character before it acts. Windows take the controls away and give
 * them back, with time and drag threshold following. The touch buttons and the list of keys show
 * the same availability, which is refreshed by frames, so most tests run one or two of them
 * between a change and a look.
 */
#include "core/controls/Controls.h"

#include "actions/Situation.h"
#include "conversation/PartnerSearch.h"
#include "core/clock/TownClock.h"
#include "core/controls/AbilityIndicatorShare.h"
#include "core/controls/ActionPrompts.h"
#include "core/controls/KeyHints.h"
#include "core/controls/SpeedDisplay.h"
#include "core/controls/TouchCanvas.h"
#include "core/hud/Battles.h"
#include "core/hud/CanvasMessages.h"
#include "core/messages/Messages.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "engine/ui/Controls.h"
#include "game/Centre.h"
#include "kit/characters/Health.h"
#include "kit/characters/abilities/Ability.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <map>
#include <set>

namespace {

struct Counter : ComponentOf<Counter> {
    void Count() { ++presses; }
    // As the handler of a button this takes the controls away in the middle of a press, as a
    // window that opens would.
    void OpenWindow() { System().controls->SousaCanvasActive(false); }
    int presses = 0;
};

// Has its own buttons, some of them now and then, and a speedometer.
struct Drive : ComponentOf<Drive, Ability>, Situation {
    Layout layout = Layout::Car;
    std::optional<Layout> Buttons() const override { return layout; }
    std::optional<int> CarSpeedInt() const override { return 50; }
    // Offers both buttons whatever the layout is, so that a key that stays dead has been silenced
    // by the layout alone.
    bool Offers(std::string_view button) const override {
        return button == "Dive" || button == "Handbrake";
    }
};

class ControlsTest : public CentreTest {
protected:
    // Handlers and canvases are set up after the bindings are loaded. "Setting" has a handler from
    // the start, so its presses count in all tests.
    ControlsTest() {
        game.input.LoadBindings(DataPath("keys.tsv"));
        Object& canvases = game.world.Add("Canvases");
        TouchCanvas::AddTo(canvases).Open();
        KeyHints::AddTo(canvases).Open();
        SpeedDisplay::AddTo(canvases).Open();
        controls.On("Setting", counter, &Counter::Count);
    }
    void Use(ui::Device device) {
        game.layers.device = device;
        Frames(2);
    }
    // Those of the names that the game feels when a key is pushed.
    std::string Felt(const char* key, std::initializer_list<const char*> names) {
        // Holds the key for one frame, strings together the names whose axis is not zero, then
        // lets go and runs another frame so that the next call starts fresh. In a car, W asked for
        // Vertical and Gas gives "Gas"; an empty string means that none was felt.
        game.input.Turn(key, 1);
        Frames(1);
        std::string felt;
        for (const char* name : names)
            if (game.input.Axis(name) != 0) felt += name;
        game.input.Turn(key, 0);
        Frames(1);
        return felt;
    }
    Vec2 MiddleOf(const char* name) {
        return game.layers.PixelsOf(*game.layers.Find(name)).Center();
    }

    Controls& controls = *system.controls;
    Counter& counter = game.world.Add("Counter").Add<Counter>();
    Settings& settings = *SettingManager::Instance();
};

TEST_F(ControlsTest, TheLayoutDecidesWhatAKeyMeans) {
    const struct {
        // W drives in the car and walks or swims elsewhere. Under water C does nothing, although
        // Drive still offers "Dive".
        Layout layout;
        const char *w, *space, *c;
    } cases[] = {
        {Layout::Car, "Gas", "Handbrake", ""},
        {Layout::Swim, "Vertical", "", "Dive"},
        {Layout::Dive, "Vertical", "", ""},
        {Layout::Adventure, "Vertical", "Jump", "Crouch"},
    };
    auto& drive = player.Add<Drive>();
    drive.StartAbility();
    for (const auto& one : cases) {
        drive.layout = one.layout;
        Frames(1);
        EXPECT_EQ(Felt("W", {"Vertical", "Gas"}), one.w);
        EXPECT_EQ(Felt("Space", {"Jump", "Handbrake"}), one.space);
        EXPECT_EQ(Felt("C", {"Crouch", "Dive"}), one.c);
    }
}

TEST_F(ControlsTest, TheFallenKeepOnlyTheMenuUntilTheyRise) {
    Health& health = player.Add<Health>();
    health.InstantDeath();
    Frames(1);
    // Joined, so that the result is empty only if neither walking nor looking around was felt.
    EXPECT_EQ(Felt("W", {"Vertical"}) + Felt("Pad Right Stick X", {"Mouse X"}), "");
    Press("Setting");
    EXPECT_EQ(counter.presses, 1);
    health.SetHealthAmount(100);
    Frames(1);
    EXPECT_EQ(Felt("W", {"Vertical"}), "Vertical");
}

TEST_F(ControlsTest, AButtonNeedsItsHandlerItsOfferAndItsCharacter) {
    EXPECT_FALSE(controls.IsAvailable("Item"));
    for (const char* button : {"Item", "Buy", "Bunshin"})
        controls.On(button, counter, &Counter::Count);
    for (const char* button : {"Item", "Buy", "Bunshin"}) Press(button);
    // The one press is that of "Item", which needs nothing but a handler. "Buy" waits for its
    // offer and "Bunshin" for the ninja, so the second round adds three and makes four.
    EXPECT_EQ(counter.presses, 1);
    controls.SetAvailable("Buy", true);
    player.name = "Ninja(Player)";
    for (const char* button : {"Item", "Buy", "Bunshin"}) Press(button);
    EXPECT_EQ(counter.presses, 4);
    counter.Destroy();
    // The handler's owner is gone, and after a frame its button is no longer to be had.
    Frames(1);
    EXPECT_FALSE(controls.IsAvailable("Item"));
}

TEST_F(ControlsTest, OneButtonOfTheGamepadOpensOneWindow) {
    controls.On("Put", counter, &Counter::Count);
    controls.On("Buy", counter, &Counter::OpenWindow);
    for (const char* button : {"Put", "Buy"}) controls.SetAvailable(button, true);
    // Both actions are ready, but the one that opens the window must be the only one to run: the
    // controls are away and the counter has not moved.
    Felt("Pad Right", {});
    EXPECT_FALSE(controls.AreGiven());
    EXPECT_EQ(counter.presses, 0);
}

TEST_F(ControlsTest, EachButtonOfTheGamepadHasOneUseInACar) {
    std::map<std::string, std::string> uses;
    for (const char* control :
         {"Steer", "Gas", "Brake", "Handbrake", "Nitro", "CarCameraChange", "CarLight", "Siren",
          "WaterJet", "AttackCar", "Repairshop", "Action", "Camera", "Radar", "Setting"}) {
        // The map goes from the gamepad button to its first use. A button that is already there
        // leaves the first use in place and isNew false, which names both in the message.
        const auto [use, isNew] = uses.try_emplace(game.input.KeyFor(control, true), control);
        EXPECT_TRUE(isNew) << control << " and " << use->second;
    }
}

// Whatever the player does and wears, and whoever and whatever is near.
TEST_F(ControlsTest, NoTwoActionsShareAKeyOrAPlaceOnTheScreen) {
    // Pairs that share a key on purpose, since only one of the two is ever on offer. The loop
    // below offers first one and then the other.
    constexpr std::pair<const char*, const char*> kOneOf[] = {{"CarryShoulder", "CarryArms"},
                                                              {"AttackCar", "WaterJet"}};
    std::map<ui::Device, std::set<std::string>> keys;
    const Table table = ReadTable("keys.tsv");
    for (const Table::Row& row : table.Rows()) {
        const std::string key = row.Text("control");
        // The keys come from the table itself, so a new row is tested without a change here; the
        // prefix decides which device is in use when the key is pushed.
        keys[key.starts_with("Pad ") ? ui::Device::Gamepad : ui::Device::Keyboard].insert(key);
    }
    // Each action gets a handler and an offer, the most crowded case there can be; what still
    // keeps two apart is layout, clothes and kOneOf.
    for (const ControlRule& rule : ControlRules()) {
        controls.On(rule.name, counter, &Counter::Count);
        controls.SetAvailable(rule.name, true);
    }
    auto& drive = player.Add<Drive>();
    drive.StartAbility();
    for (const Layout layout :
         {Layout::Adventure, Layout::Swim, Layout::Dive, Layout::Segway, Layout::Car})
        for (const char* clothes : {"Alice", "Ninja", "Keikan", "Mechanic"})
            for (const bool isFirst : {true, false}) {
                SCOPED_TRACE(clothes + std::to_string(int(layout)));
                drive.layout = layout;
                player.name = clothes;
                for (const auto& [one, other] : kOneOf)
                    controls.SetAvailable(one, isFirst), controls.SetAvailable(other, !isFirst);
                Use(ui::Device::Touch);
                std::map<std::pair<int, int>, std::string_view> places;
                for (const ControlRule& rule : ControlRules()) {
                    const std::string name(rule.name);
                    if (!CanClick(name.c_str())) continue;
                    const Vec2 at = MiddleOf(name.c_str());
                    // Places are compared by the whole pixel of the middle, so this finds buttons
                    // that lie on each other, not those that merely overlap.
                    const auto [its, isNew] = places.try_emplace({int(at.x), int(at.y)}, rule.name);
                    EXPECT_TRUE(isNew) << name << " lies on " << its->second;
                }
                for (const auto& [device, its] : keys) {
                    Use(device);
                    for (const std::string& key : its) {
                        game.input.Turn(key, 1);
                        Frames(1);
                        std::vector<std::string_view> felt;
                        for (const ControlRule& rule : ControlRules())
                            if (game.input.Axis(rule.name) != 0) felt.push_back(rule.name);
                        // None is fine, since many keys mean nothing in a given layout; two would
                        // mean that one push does two things.
                        EXPECT_LE(felt.size(), 1u) << key << ": " << testing::PrintToString(felt);
                        game.input.Turn(key, 0);
                        Frames(1);
                    }
                }
            }
}

TEST_F(ControlsTest, TheWordsForAButtonOfTheGamepadNameTheOneThatActs) {
    std::map<std::string, std::string> named;
    for (const ControlRule& rule : ControlRules()) {
        const std::string button = game.input.KeyFor(rule.name, true),
                          text = "gamepad." + std::string(rule.name),
                          words = Localize::FindKey(text);
        // FindKey hands back the key itself when there is no text for it, so such a rule is passed
        // over, and so is one without a gamepad button.
        if (button.empty() || words == text) continue;
        EXPECT_EQ(named.try_emplace(button, words).first->second, words) << rule.name;
    }
    // Guards against passing with nothing compared, for instance if the texts were not found.
    EXPECT_GT(named.size(), 12u);
}

TEST_F(ControlsTest, TheClockGoesOnWhenItsButtonIsLetGo) {
    const double before = system.clock->GameTime();
    game.input.Press("TimePlus");
    Frames(2);
    // Holding the button moves the clock by no more than the frames do. The jump of about a minute
    // comes with the release.
    EXPECT_LT(system.clock->GameTime() - before, 5);
    game.input.Release("TimePlus");
    Frames(1);
    EXPECT_NEAR(system.clock->GameTime() - before, 59, 5);
}

TEST_F(ControlsTest, TakenAwayAndGivenBackWithTime) {
    const float step = game.time.StepSeconds;
    controls.SousaCanvasActive(false);
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_EQ(Felt("W", {"Vertical"}), "");
    EXPECT_EQ(game.layers.dragThreshold, 28);
    // As if a window had stopped time and shortened the step by itself: giving the controls back
    // has to restore both, not just leave them as they are.
    game.time.Scale = 0, game.time.StepSeconds = 0.001f;
    controls.SousaCanvasActive(true);
    EXPECT_EQ(Felt("W", {"Vertical"}), "Vertical");
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_EQ(game.time.StepSeconds, step);
    EXPECT_EQ(game.layers.dragThreshold, 5);
}

// The window below a question may slow time down, or only have the controls.
TEST_F(ControlsTest, WhoeverGivesThemBackLeavesThemToWhoStillHasThem) {
    Counter& question = game.world.Add("Question").Add<Counter>();
    for (const float speed : {0.f, 0.05f, 1.f}) {
        Counter& window = game.world.Add("Window").Add<Counter>();
        controls.TakeAway(window, speed);
        // Without a speed this stops time altogether, whatever the window below had asked for.
        controls.TakeAway(question);
        EXPECT_EQ(game.time.Scale, 0);
        controls.GiveBack(question);
        EXPECT_FALSE(controls.AreGiven());
        // The question is gone, so the speed of the window counts again: 0, 0.05 or 1. The
        // controls stay away because the window still holds them.
        EXPECT_EQ(game.time.Scale, speed);
        // The window goes without giving anything back; a frame later its hold must have ended by
        // itself.
        window.Destroy();
        Frames(1);
        EXPECT_TRUE(controls.AreGiven()) << "who has gone holds nothing";
        EXPECT_EQ(game.time.Scale, 1);
    }
}

// The next row of a shop that has just closed, for instance.
TEST_F(ControlsTest, AClickThatWasMeantForAWindowStrikesNobody) {
    Battles& battles = system.object->Add<Battles>();
    Object& enemy = game.world.Add("Enemy");
    enemy.Add<Health>();
    Object& friendly = game.world.Add("Friend");
    ui::Canvas& panels = game.layers.Add<ui::Canvas>();
    // Two kinds of window: one that takes the controls and one that leaves them and lies beside
    // the game. Closing either must guard the next click.
    const std::function<void()> kWindows[] = {
        [&] { controls.SousaCanvasActive(false), Frames(5), controls.SousaCanvasActive(true); },
        [&] { panels.isBeside = true, Frames(5), panels.isBeside = false; }};
    const struct {
        const char* what;
        std::function<void()> happens;
        // After a window the click is held back. About 200 frames, a few steps, an enemy nearby or
        // a change to the gamepad lift that; 60 frames, two seconds, do not. Before a friend
        // neither time nor the gamepad helps, only walking away.
        bool strikes;
    } kCases[] = {
        {"at once", [] {}, false},
        {"two seconds later", [&] { Frames(60); }, false},
        {"on the next row", [&] { game.input.Move("Mouse X", 300), Frames(1); }, false},
        {"much later", [&] { Frames(200); }, true},
        {"on the way", [&] { Felt("W", {}); }, true},
        {"with an enemy near", [&] { battles.EnemyObjs = {enemy}, Frames(1); }, true},
        {"with a gamepad", [&] { Use(ui::Device::Gamepad); }, true},
        {"much later, but still before a friend",
         [&] { system.partners->Hold(friendly), Frames(300); }, false},
        {"away from the friend", [&] { system.partners->Hold(friendly), Felt("W", {}); }, true},
        {"with a gamepad, at the friend",
         [&] { system.partners->Hold(friendly), Use(ui::Device::Gamepad); }, false},
    };
    for (const auto& close : kWindows)
        for (const auto& [what, happens, strikes] : kCases) {
            // The rounds share one world, so enemies, partner and device are put back before the
            // next window opens and closes.
            battles.EnemyObjs.clear();
            system.partners->Forget();
            Use(ui::Device::Mouse);
            close();
            happens();
            EXPECT_EQ(Felt("Mouse Left", {"Fire"}), strikes ? "Fire" : "") << what;
        }
}

TEST_F(ControlsTest, NothingStaysLockedAfterTheTown) {
    controls.SousaCanvasActive(false);
    // Nobody gives the controls back here. The input belongs to the game and outlives the town, so
    // a lock left on it would last into whatever comes next.
    game.world.Clear();
    EXPECT_EQ(Felt("W", {"Vertical"}), "Vertical");
}

TEST_F(ControlsTest, TheDeviceDecidesOnlyWhatIsDrawn) {
    Use(ui::Device::Keyboard);
    EXPECT_TRUE(CanClick("hint.Jump"));
    // The touch button is not drawn for a keyboard, "Item" has no handler, and the handbrake
    // belongs to a car.
    EXPECT_FALSE(CanClick("Jump") || CanClick("hint.Item") || CanClick("hint.Handbrake"));
    Use(ui::Device::Touch);
    EXPECT_TRUE(CanClick("Jump"));
    EXPECT_FALSE(CanClick("hint.Jump") || CanClick("Item") || CanClick("Gas"));
    // Drawing for fingers does not switch the keys off.
    EXPECT_EQ(Felt("Space", {"Jump"}), "Jump");
}

TEST_F(ControlsTest, NoKeyIsListedThatAWindowHasTaken) {
    Use(ui::Device::Gamepad);
    // The reference is read before, during and after the window, which works because the hint is
    // switched off and on, not made anew.
    const ui::Widget& jump = *game.layers.Find("hint.Jump");
    ui::Canvas& letter = game.layers.Add<ui::Canvas>(10, true); // time goes on behind it
    Frames(10);
    EXPECT_FALSE(jump.active);
    letter.Remove();
    Frames(10);
    EXPECT_TRUE(jump.active);
}

TEST_F(ControlsTest, TheListOfKeysTurnsFaintBeforeWhoWalksOnButNeverGoes) {
    Use(ui::Device::Gamepad);
    const auto walk = [&](float seconds) {
        for (float t = 0; t < seconds; t += 1 / 30.f) {
            // Moves the player directly, about 0.9 units a second, so no key is pushed that might
            // itself affect the list.
            player.SetPosition(player.Position() + Vec3{0.03f, 0, 0});
            Frames(1);
        }
    };
    const auto& list = *game.layers.Find("hint.Jump")->Within<ui::Canvas>();
    walk(5);
    EXPECT_EQ(list.opacity, 1);
    walk(15);
    // After 20 seconds of walking in all, the list is faint, yet its entries can still be pressed.
    // Five seconds of standing still bring it back in full.
    EXPECT_LT(list.opacity, 0.6f);
    EXPECT_TRUE(CanClick("hint.Jump"));
    Frames(150);
    EXPECT_EQ(list.opacity, 1);
}

TEST_F(ControlsTest, EveryKeyInTheListHasAName) {
    Use(ui::Device::Keyboard);
    constexpr std::string_view kHint = "hint.";
    for (const auto& line : game.layers.Find("hint.Jump")->Within<ui::Stack>()->Children()) {
        const std::string button = line->name.substr(kHint.size());
        // keyFor gives the button's own name back when it knows no key for it, which would print
        // an internal name on the screen.
        EXPECT_NE(game.layers.keyFor(button), button);
    }
}

TEST_F(ControlsTest, FingersWalkAndJumpAndThenSteer) {
    Use(ui::Device::Touch);
    game.layers.Point(1, MiddleOf("Horizontal") + Vec2{0, -90}, true);
    game.layers.Point(2, MiddleOf("Jump"), true);
    Frames(1);
    EXPECT_GT(game.input.Axis("Vertical"), 0.9f);
    EXPECT_TRUE(game.input.WasPressed("Jump"));

    // The first finger is still down on the stick when the car's controls take its place.
    auto& drive = player.Add<Drive>();
    drive.StartAbility();
    Frames(2);
    EXPECT_TRUE(CanClick("speed"));
    game.layers.Point(3, MiddleOf("Steer") + Vec2{0, -80}, true);
    // From straight above the middle to {80, -80} the wheel turns by 45 degrees. Full lock is at
    // 270, so Steer becomes 45 / 270, about 0.17.
    game.layers.Point(3, MiddleOf("Steer") + Vec2{80, -80}, true);
    Frames(1);
    EXPECT_NEAR(game.input.Axis("Steer"), 45 / 270.f, 0.01f);

    drive.StopAbility();
    Frames(2);
    EXPECT_FALSE(CanClick("speed"));
    // The first finger was never lifted, but the stick that returns must not go on walking with
    // it.
    EXPECT_EQ(game.input.Axis("Vertical"), 0) << "the stick has let go of its finger";
}

TEST_F(ControlsTest, WithFingersALongSubtitleCoversNeitherTheActionNorTheSpeedometer) {
    struct Bell : ComponentOf<Bell, ActionSpot> {
        std::string Label() const override { return "Ring the bell"; }
        void Act(Object&) override {}
        void Frame() override { NoteVisit(); }
    };
    Object& canvases = *game.world.Find("Canvases");
    AbilityIndicatorShare::AddTo(canvases).Open();
    CanvasMessages::AddTo(canvases).Open();
    game.world.Add("Bell").Add<Bell>();
    std::string news = "The principal:";
    // Twelve greetings make the subtitle several rows high, tall enough to get in the way of its
    // neighbours.
    for (int i = 0; i < 12; ++i) news += " Good morning, everybody!";
    system.messages->JimakuNewText(news, 60);
    Use(ui::Device::Touch);
    Frames(2);
    const ui::Widget& subtitle = *game.layers.Find("subtitle");
    ASSERT_TRUE(game.layers.Find("prompt")->active && subtitle.active);
    // On foot the prompt ends above the subtitle; in the car the subtitle has to end above the
    // speedometer.
    EXPECT_LT(game.layers.Find("prompt")->Covers().max.y, subtitle.Area().min.y);
    player.Add<Drive>().StartAbility();
    Frames(2);
    EXPECT_LT(subtitle.Area().max.y, game.layers.Find("speed")->Area().min.y);
}

TEST_F(ControlsTest, APhotoDoesNotStopWhoeverHoldsTheStick) {
    Use(ui::Device::Touch);
    const ui::Canvas& touch = *game.layers.Find("Horizontal")->Within<ui::Canvas>();
    game.layers.Point(1, MiddleOf("Horizontal") + Vec2{0, -90}, true);
    controls.isTakingPhoto = true;
    Frames(2);
    // The buttons fade to nothing instead of being switched off, so the stick keeps its finger and
    // the player walks on through the photo.
    EXPECT_EQ(touch.opacity, 0) << "nobody sees the buttons";
    EXPECT_GT(game.input.Axis("Vertical"), 0.9f);
    controls.isTakingPhoto = false;
    Frames(2);
    EXPECT_EQ(touch.opacity, 1);
    EXPECT_GT(game.input.Axis("Vertical"), 0.9f);
}

TEST_F(ControlsTest, TheStickTellsFingersHowToGetUp) {
    struct Rest : ComponentOf<Rest, Ability>, Situation {
        bool IsAtRest() const override { return true; }
    };
    Use(ui::Device::Touch);
    const auto& stick = *game.layers.Find<ui::Stick>("Horizontal");
    EXPECT_EQ(stick.below, "");
    player.Add<Rest>().StartAbility();
    Frames(2);
    EXPECT_EQ(stick.below, "Get up");
    // These have no effect for somebody at rest, so they go away and the stick's caption says what
    // to do instead.
    for (const char* button : {"Jump", "Boost", "Crouch", "Action"})
        EXPECT_FALSE(CanClick(button)) << button << " would do nothing";
}

TEST_F(ControlsTest, FingersLookAroundByDragOrByStickAtTheChosenSpeed) {
    Use(ui::Device::Touch);
    // False means that no widget took the finger, which leaves the drag to the camera. With the
    // stick for looking switched on, the same spot is taken.
    EXPECT_FALSE(game.layers.Point(1, {640, 200}, true)) << "the drag is the camera's";
    settings.Touch_LookJoyStickON = true;
    settings.CameraSpeedX *= 2;
    Frames(2);
    EXPECT_TRUE(game.layers.Point(2, {640, 200}, true));
    game.layers.Point(3, MiddleOf("Look"), true);
    game.layers.Point(3, MiddleOf("Look") + Vec2{200, 0}, true);
    Frames(1);
    // A stick pushed all the way turns by 150 a second at the normal speed. Doubled and spread
    // over 30 frames, that is 10 in one frame.
    EXPECT_NEAR(game.input.Axis("Mouse X"), 2 * 150 / 30.f, 0.01f);
}

TEST_F(ControlsTest, SettingsHideButtonsButLockNobodyOut) {
    controls.On("Help", counter, &Counter::Count);
    settings.HelpButton = false;
    settings.HideAttackButton = true;
    Use(ui::Device::Touch);
    EXPECT_FALSE(CanClick("Help") || CanClick("Fire"));
    // Only the button on the screen is hidden; the press still reaches its handler and counts as
    // the first of the two.
    Press("Help");
    settings.HideUIFlag = true;
    Frames(2);
    EXPECT_FALSE(CanClick("Jump"));
    // The way back to the settings stays open even while all other buttons are hidden, or nobody
    // could undo it. This is the second press.
    Click("Setting");
    EXPECT_EQ(counter.presses, 2);
    settings.HideUIFlag = false;
    Frames(2);
    EXPECT_TRUE(CanClick("Jump"));
    EXPECT_FALSE(CanClick("Gas") || CanClick("Help")) << "only what was there comes back";
}

} // namespace
