// Somebody presses whatever the studio has, and does everything else that a day offers in between.
// The studio's own ways back then lead to the usual game, for everybody. For more of it:
//   MONKEY_SEED=7 MONKEY_ROUNDS=100 build/release/tests/test-scenes
//   --gtest_filter=StudioMonkeySlow.*
#include "OwnHome.h"
#include "ReachScene.h"
#include "Reachable.h"
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/Cloth.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "core/menus/Warp.h"
#include "core/start/BackToTitle.h"
#include "editor/camera/Shown.h"
#include "engine/animation/Animator.h"
#include "engine/render/Visibility.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "scenes/monkey/Monkey.h"
#include "scenes/monkey/Order.h"
#include "vehicles/CarHealth.h"
#include "vehicles/horses/RideableObject.h"

#include <filesystem>
#include <fstream>
#include <stdlib.h>

namespace {

// A random player for the whole town. Widgets, buttons and events are drawn from one generator,
// and everything done is noted in did, so that a failure can tell what led to it. Each helper that
// waits lets frames pass, in which scenes, windows and people may change.
class StudioMonkeySlow : public TownTest {
protected:
    static CanvasCharaEditManager& Studio() { return *CanvasCharaEditManager::Instance(); }
    static Object& Player() { return *System().m_Character; }
    // The comparison is used as an index: whoever plays place 0 gets place 1, and everybody else
    // gets place 0. So this is never the player, but the place must be filled.
    static Object& Other() { return *System().ChangeCharacter[System().m_CharaNum == 0]; }
    bool IsInTown() const { return game.world.ActiveScene().name == "velmaren"; }

    void PressAnything() {
        const std::vector<ui::Widget*> reachable = Reachable(game);
        if (reachable.empty()) return;
        ui::Widget& widget = *chance.OneOf(reachable);
        // Noted before the press, so that the story also holds the widget whose press goes wrong.
        did.push_back(widget.name);
        // In four of ten cases a step to one side is tried first. A widget that takes no steps is
        // pressed instead, so hardly a turn is wasted.
        if (!chance.Chance(0.4f) || !widget.Step({chance.Chance(0.5f) ? 1.f : -1.f, 0}))
            widget.Press();
    }
    void PushButtons() {
        constexpr const char* kButtons[] = {"Action", "Jump",     "Camera", "PoseMode", "Talk",
                                            "Fire",   "TimePlus", "Zoom",   "Weapon",   "Setting"};
        const char* button = chance.OneOf(kButtons);
        did.emplace_back(button);
        game.input.Press(button), game.input.Release(button);
        // The axes are not set back here, so the player goes on walking through the following
        // frames until other values are drawn or ComeToRest releases everything.
        game.input.SetAxis("Vertical", chance.Range(-1.f, 1.f));
        game.input.SetAxis("Horizontal", chance.Range(-1.f, 1.f));
    }

    // Null when there is none of them just now, which the callers check before they go there.
    template <class T> T* AnyOf() {
        const auto all = game.world.FindAll<T>();
        return all.empty() ? nullptr : chance.OneOf(all);
    }
    // The side is given in the thing's own space, so {1.6, 0, 0} is beside a car whichever way it
    // is turned. The frames between let the player arrive before "Action" is pressed.
    void Approach(const Object& thing, Vec3 side) {
        Player().Get<CharacterController>()->SetPosition(thing.ToWorld(side));
        Frames(5);
        Press("Action");
    }
    void LetSomethingHappen() {
        struct Event {
            const char* name;
            std::function<void()> happens;
        };
        // Each entry breaks into the studio in another way: by a change of place, time, clothes,
        // person or scene. The lambdas hold references to this call and are used up before it
        // returns.
        const Event events[] = {
            {"warp", [&] { Warp(*chance.OneOf(game.world.Find("Points")->Children())); }},
            {"skip", [&] { System().clock->NextTime(); }},
            {"other character", [&] { System().menus->ChangeCharacter(chance.Range(0, 5)); }},
            {"clothes",
             [&] { Player().Get<CharacterAI>()->ChangeCloth(Cloth(chance.Range(1, 12)), false); }},
            {"company",
             [&] {
                 Other().Get<CharacterController>()->SetPosition(Player().ToWorld({0, 0, 1.2f}));
                 // Raises every liking to 80, so that the talk does not depend on what happened
                 // between the two in earlier rounds.
                 for (short& liking : Other().Get<CharacterStatus>()->Likability) liking = 80;
                 Frames(5);
                 Press("Talk");
             }},
            {"edit partner",
             [&] {
                 // GiveChara has to be set first, as Show(false) opens the studio for the person
                 // named there.
                 System().m_CharacterStatus->GiveChara = Other();
                 Studio().Show(false);
             }},
            {"fight", [&] { AttackStart(*Other().Get<CharacterAI>(), Player()); }},
            {"knocked out",
             [&] {
                 Player().Get<Health>()->Damage(
                     {.amount = 1e5f, .position = Player().Position(), .attacker = &Other()});
             }},
            {"sit",
             [&] {
                 if (auto* seat = AnyOf<SitObject>()) Approach(*seat->object, {0, 0, 0.6f});
             }},
            {"sleep",
             [&] {
                 if (auto* bed = AnyOf<SleepObject>()) Approach(*bed->object, {0.6f, 0, 0});
             }},
            {"car",
             [&] {
                 if (auto* car = AnyOf<CarHealth>()) Approach(*car->object, {1.6f, 0, 0});
             }},
            {"horse",
             [&] {
                 if (auto* horse = AnyOf<RideableObject>())
                     Approach(*horse->object, {-1.1f, 0, 0.2f});
             }},
            {"fly", [&] { Press("JetPack"); }},
            {"hold hands",
             [&] {
                 Other().Get<CharacterController>()->SetPosition(Player().ToWorld({0.6f, 0, 0}));
                 HoldHandsIKManager::Instance()->SetHoldHands(Player(), Other());
             }},
            {"save", [&] { Press("Save"); }},
            {"title",
             [&] {
                 // Goes to the title and asks for the town again within one event. The town need
                 // not be there yet when it returns, which is why the test keeps asking IsInTown.
                 BackToTitle();
                 ReachScene(*this, "Title");
                 game.scenes.Load("velmaren");
                 Frames(2);
             }},
        };
        const Event& event = chance.OneOf(events);
        did.push_back("<" + std::string(event.name) + ">");
        event.happens();
    }

    // An empty path means that no picture is wanted. Otherwise a file is written in its place and
    // the path is cleared, without which the game would go on waiting for its photo.
    void Develop() { // as whoever draws does
        if (game.visibility.photo.empty()) return;
        std::ofstream(game.visibility.photo) << "a picture";
        game.visibility.photo.clear();
    }
    void CloseWindows() {
        for (int i = 0; i < 300 && game.layers.IsWindowOpen(); ++i) {
            game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            Frames(3);
            // Some windows do not close with the back key. So in every fifth round, at i = 4, 9
            // and so on, something within reach is pressed as well.
            if (i % 5 == 4) PressAnything();
        }
    }
    // Handed to ReachScene as what to do on the way. The checks for a fade and for the town keep
    // it from asking for a scene that is already coming.
    void LeaveTitle() { // unless a button there has done it
        const bool isThere = game.world.ActiveScene().name == "Title";
        if (isThere && !FadeManager::Instance()->IsOpen() && !game.scenes.IsPresent("velmaren"))
            game.scenes.Load("velmaren");
    }
    void ComeToRest() {
        game.input.ReleaseAll();
        // At rest means in town, without a window, with the controls given and not lying knocked
        // out.
        const auto isReady = [&] {
            return IsInTown() && !game.layers.IsWindowOpen() && System().controls->AreGiven() &&
                   System().controls->CurrentLayout() != Layout::Dead;
        };
        // For a while, as a shop opens a moment after one asked for it, and a foe may strike again.
        for (int i = 0, ready = 0; i < 60 && ready < 4; ++i) {
            // Four good rounds in a row are needed, and a single bad one starts the count again.
            // With 30 frames to a round, whatever comes late has time to show itself.
            ready = isReady() ? ready + 1 : 0;
            if (CanClick("down.wake")) Click("down.wake");
            CloseWindows();
            if (!IsInTown()) ReachScene(*this, "velmaren", [&] { LeaveTitle(); });
            Frames(30);
            Develop();
        }
        // Asked once more, since the loop may have run out of rounds, and frames have passed since
        // it last looked.
        ASSERT_TRUE(isReady()) << Story();
    }

    void GiveBack(bool isPlayer) {
        SCOPED_TRACE(Story());
        Studio().Show(isPlayer);
        Studio().Open(CanvasCharaEditManager::Tab::Poses);
        Frames(2);
        for (const char* name :
             {"edit.pose.stop", "edit.pose.speed.own", "edit.friends.pose.end",
              "edit.friends.face.end", "edit.friends.words.end", "edit.friends.lookMe.end"})
            Click(name);
        Studio().Open(CanvasCharaEditManager::Tab::Camera);
        Frames(2);
        Click("edit.camera.reset");
        // The button turns visibility over, so pressing it for somebody who can be seen would hide
        // them.
        if (!IsCharaVisible(*Studio().EditChara)) Click("edit.show");
        Click("close");
    }
    // Whoever was in the studio keeps pose and pace until the player says otherwise.
    void GiveAllBack() {
        GiveBack(true);
        const auto found = game.world.FindAll<CharacterStatus>(Among::All);
        // Every GiveBack lets frames pass, and people may be removed in them. Plain pointers would
        // then dangle, while a Ref turns false.
        const std::vector<Ref<CharacterStatus>> all(found.begin(), found.end());
        for (const Ref<CharacterStatus>& who : all) {
            if (!who) continue; // some go away meanwhile
            const auto* animator = who->object->Get<Animator>();
            // Leaves out whoever neither poses nor moves at another pace. Somebody without an
            // animator is judged by the pose alone.
            if (!who->PoseMode && (!animator || animator->Speed == 1)) continue;
            System().m_CharacterStatus->GiveChara = who->object;
            GiveBack(false);
        }
    }
    std::vector<std::string> Faults() const {
        std::vector<std::string> faults = FaultsIn(game, -21, 200);
        // Takes what should be true and notes the fault if it is not. All faults are gathered, so
        // that one failure names them together and not just the first.
        const auto expect = [&](bool isRight, std::string fault) {
            if (!isRight) faults.push_back(std::move(fault));
        };
        for (const CharacterStatus* who : game.world.FindAll<CharacterStatus>()) {
            expect(!who->PoseMode, who->object->name + " still poses");
            const auto* animator = who->object->Get<Animator>();
            expect(!animator || animator->Speed == 1, who->object->name + " has another pace");
        }
        const auto& view = *System().cameras->m_CameraController;
        expect(game.time.Scale == 1, "time does not run");
        expect(System().controls->AreGiven(), "no controls");
        expect(!System().controls->inStudio, "still in the studio");
        expect(!view.PoseModeCamera, "the view is the studio's");
        expect(IsCharaVisible(Player()), "the player cannot be seen");
        expect(LogTotal().errors + LogTotal().warnings == 0, "the log tells of a fault");
        return faults;
    }
    std::string Story() const {
        std::string story;
        // Keeps to the last 60 things done: of 100, it starts at 40. The size is compared before
        // the subtraction, since an unsigned one would wrap round with fewer than 60.
        for (size_t i = did.size() > 60 ? did.size() - 60 : 0; i < did.size(); ++i)
            story += did[i] + ", ";
        return story;
    }

    // The same seed gives the same draws, so a failing run can be repeated by its number. Without
    // a setting it is 1.
    Random chance{uint64_t(MonkeySetting("MONKEY_SEED", 1))};
    std::vector<std::string> did;
    const OwnHome home;
};

TEST_F(StudioMonkeySlow, AllGoesBackToHowItWas) {
    int framesOfPlay = 0;
    for (int round = 0; round < MonkeySetting("MONKEY_ROUNDS", 6); ++round) {
        SCOPED_TRACE(testing::Message() << "round " << round);
        // A fatal failure in a helper leaves only that helper. Wrapped like this, it ends the
        // whole test.
        ASSERT_NO_FATAL_FAILURE(ComeToRest());
        Studio().Show(true);
        for (int frame = 0; frame < 400; ++frame) {
            // Happens at frames 99, 199, 299 and 399, so up to four events fall into each round.
            if (frame % 100 == 99 && IsInTown()) LetSomethingHappen();
            if (IsInTown() && !Studio().IsOpen() && !game.layers.IsWindowOpen() &&
                chance.Chance(0.05f) && System().controls->AreGiven())
                Studio().Show(true);
            chance.Chance(0.8f) ? PressAnything() : PushButtons();
            Frames(1);
            Develop();
            // Checked after every frame, so that the story ends close to what caused the entry in
            // the log.
            ASSERT_EQ(LogTotal().errors + LogTotal().warnings, 0) << Story();
            const bool isPlaying =
                IsInTown() && !game.layers.IsWindowOpen() && !System().controls->inStudio;
            framesOfPlay = isPlaying ? framesOfPlay + 1 : 0;
            // Time and controls may need a moment to come back after a window or the studio
            // closes. So they are judged from the third frame of play in a row.
            if (framesOfPlay < 3) continue;
            ASSERT_EQ(game.time.Scale, 1) << Story();
            ASSERT_TRUE(System().controls->AreGiven()) << Story();
        }
        ASSERT_NO_FATAL_FAILURE(ComeToRest());
        // Comes after a rest, because it opens the studio and clicks in it. The frames and the
        // second rest after it let everything settle before the faults are counted.
        ASSERT_NO_FATAL_FAILURE(GiveAllBack());
        Frames(90);
        ASSERT_NO_FATAL_FAILURE(ComeToRest());
        ASSERT_EQ(Faults(), std::vector<std::string>{}) << Story();
    }
}

} // namespace
