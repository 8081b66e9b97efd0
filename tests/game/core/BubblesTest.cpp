/*
 * Lets people at chosen places speak and checks where their words turn up: in a bubble over the
 * speaker, in the subtitle, or nowhere. A line goes in through ChatNewText, one or more frames
 * place it, and the tests then read the bubble widgets and the subtitle from the layers. The place
 * is chosen anew as people, windows and settings change, so many tests say a line once and then
 * only move things and run frames. Screen heights grow downwards, so a smaller y is higher up.
 */
#include "core/messages/Bubbles.h"

#include "actions/SitObject.h"
#include "conversation/ChatEvent.h"
#include "core/controls/KeyHints.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/messages/Messages.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "engine/Data.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "game/WithHud.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "props/shops/ShopEnterTrigger.h"

namespace {

struct BubblesTest : HudTest {
    // The frame is part of the call: the widgets show the line only after it, so callers can look
    // at once.
    void Say(const CharacterStatus& who, const std::string& line) {
        system.bubbles->ChatNewText(who.object.Get(), line);
        Frames(1);
    }
    // Of whom one does not see, one reads the name.
    std::string ByKoharu(const std::string& line) const {
        return Localize::GetName(koharu) + ": " + line;
    }
    // Matches the whole text and skips bubbles that cannot be reached, so a line hidden or shut
    // off by a window counts as not showing. Null means there is none.
    ui::Bubble* Showing(std::string_view line) const {
        ui::Bubble* found = nullptr;
        game.layers.Find("bubble")->Within<ui::Canvas>()->ForEach<ui::Bubble>([&](ui::Bubble& it) {
            if (it.IsReachable() && it.line.text == line) found = &it;
        });
        return found;
    }

    CharacterStatus& koharu = AddPerson(1, {0, 0, 3});
};

TEST_F(BubblesTest, ALineIsOverTheSpeakerOrASubtitleOrUnheardByWhereTheSpeakerIs) {
    // Straight ahead, 3 units give a bubble, 4.5 a subtitle and 10 nothing. Near but out of the
    // picture, as at 3.5 to the side or behind, gives a subtitle too.
    const struct {
        Vec3 at;
        bool isBubble, isSubtitle;
    } kCases[] = {{{0, 0, 3}, true, false},    {{0, 0, 4.5f}, false, true},
                  {{0, 0, 10}, false, false},  {{0, 0, -3.5f}, false, true}, // behind the camera
                  {{3.5f, 0, 0}, false, true}, {{1, 0, 2}, true, false}};
    Say(koharu, "Hello");
    for (const auto& [at, isBubble, isSubtitle] : kCases) {
        // The line is not said again; moving the speaker and running one frame must be enough to
        // change where it appears.
        koharu.object->SetPosition(at);
        Frames(1);
        EXPECT_EQ(Showing("Hello") != nullptr, isBubble) << at.x << ' ' << at.z;
        EXPECT_EQ(Read("subtitle"), isSubtitle ? ByKoharu("Hello") : "") << at.x << ' ' << at.z;
    }
    // She still stands where the last case put her, at {1, 0, 2}; the point measured is 0.22 above
    // that.
    const Vec3 tip = game.world.FindFirst<Camera>()->ScreenPoint({1, 0.22f, 2});
    EXPECT_NEAR(Showing("Hello")->Area().Center().x, tip.x, 1);
    // The lower edge may lie from 0 to 40 pixels above the point.
    EXPECT_NEAR(Showing("Hello")->Area().max.y, tip.y - 20, 20);
}

TEST_F(BubblesTest, AGiantHearsWhomItPasses) {
    koharu.object->SetPosition({0, 0, 10});
    Say(koharu, "Wow!");
    EXPECT_FALSE(Showing("Wow!"));
    // Ten units were too far a moment ago. At four times the size they are within reach of a
    // bubble, without a new line.
    status.object->SetLocalScale(Vec3{4});
    Frames(1);
    EXPECT_TRUE(Showing("Wow!"));
}

TEST_F(BubblesTest, ABubbleThatHasNoRoomOverTheSpeakerStillPointsThere) {
    const Vec3 atTheEdge = {2.9f, 0, 2};
    koharu.object->SetPosition(atTheEdge);
    Say(koharu, "What should I have for lunch?");
    const ui::Bubble* bubble = Showing("What should I have for lunch?");
    ASSERT_TRUE(bubble);
    const float tip = game.world.FindFirst<Camera>()->ScreenPoint(atTheEdge).x;
    EXPECT_LT(bubble->Area().Center().x, tip - 20);
    // The bubble was pushed left by more than 20 pixels to stay on the screen; aside is the way
    // from its middle back to the speaker, so the sum must give the speaker's own x.
    EXPECT_NEAR(bubble->Area().Center().x + bubble->aside, tip, 1);
}

TEST_F(BubblesTest, ALineStaysOverTheHeadWhereTheWorldIsUpsideDownAndHairHasRoomToFly) {
    auto hair = std::make_shared<MeshData>();
    // The hair reaches 0.3 down and 0.1 up from its node. With the camera rolled by 180 degrees
    // the longer part points up on the screen, and the bubble has to clear it.
    hair->vertices = {{.pos = {0, -0.3f, 0}}, {.pos = {0, 0.1f, 0}}};
    koharu.object->AddChild("Hair").Add<SkinnedMeshRenderer>().SetMesh(hair);
    game.world.FindFirst<Camera>()->object->SetRotation(Turned({0, 0, 180}));
    Say(koharu, "Wheee!");
    Frames(1);
    const float head = game.world.FindFirst<Camera>()->ScreenPoint({0, 0, 3}).y;
    EXPECT_NEAR(Showing("Wheee!")->Area().max.y, head - 50, 40);
}

TEST_F(BubblesTest, ALineAboardLeavesTheRoadAheadFree) {
    // A negative height hangs the bubble below the speaker's point, so its lower edge ends up
    // further down the screen than the head.
    system.bubbles->ChatNewText(koharu.object.Get(), "Drive properly!", -0.5f);
    Frames(1);
    const float head = game.world.FindFirst<Camera>()->ScreenPoint({0, 0, 3}).y;
    EXPECT_GT(Showing("Drive properly!")->Area().max.y, head);
}

TEST_F(BubblesTest, ALineEndsWithItsTimeOrItsSpeaker) {
    Say(koharu, "Hello");
    // Ten seconds pass while time stands still and must not count. After that the line is up at
    // 4.8 seconds and gone at 5.1, so it lasts about five seconds of game time.
    game.time.Scale = 0;
    Live(10);
    game.time.Scale = 1;
    Live(4.8f);
    EXPECT_TRUE(Showing("Hello"));
    Live(0.3f);
    EXPECT_FALSE(Showing("Hello"));
    Say(koharu, "Bye");
    koharu.object->Destroy();
    Frames(2);
    EXPECT_FALSE(Showing("Bye"));
}

TEST_F(BubblesTest, ATimedSubtitleComesFirstAndTheLastMomentsOfALineGetNone) {
    koharu.object->SetPosition({0, 0, 4.5f});
    system.messages->JimakuNewText("Tuna!", 1);
    Say(koharu, "Hello");
    EXPECT_EQ(Read("subtitle"), "Tuna!");
    Live(3.3f);
    EXPECT_EQ(Read("subtitle"), ByKoharu("Hello"));
    // Now 3.6 seconds have passed. The line itself would last about five, but its subtitle is
    // already gone.
    Live(0.3f);
    EXPECT_EQ(Read("subtitle"), "");
}

TEST_F(BubblesTest, WhatSeveralSayOutOfThePictureCanAllBeRead) {
    auto &aoi = AddPerson(2, {-1, 0, -3}), &mei = AddPerson(3, {1, 0, -3});
    koharu.object->SetPosition({0, 0, -3});
    Say(aoi, "Wheee!");
    Say(koharu, "Hold on tight!");
    Say(mei, "Wheee!");
    // Equal lines are merged under both names, in the place of the first one, although somebody
    // else spoke in between.
    EXPECT_EQ(Read("subtitle"), Localize::GetName(aoi) + ", " + Localize::GetName(mei) +
                                    ": Wheee!\n" + ByKoharu("Hold on tight!"));
}

TEST_F(BubblesTest, ALongLineIsASubtitleOnlyWhileItIsNewAndNoWindowIsOpen) {
    koharu.object->SetPosition({0, 0, -3.5f});
    system.bubbles->ChatNewText(koharu.object.Get(), "Good morning!", 0.22f, 4, 15);
    Frames(2);
    EXPECT_EQ(Read("subtitle"), ByKoharu("Good morning!"));
    CanvasSerihuLongManager::Instance()->Show("Letter", "Dear all", false);
    Frames(1);
    // The whole subtitle canvas is switched off while the letter is open, and comes back with the
    // same line once it is closed.
    EXPECT_FALSE(game.layers.Find("subtitle")->active);
    Click("close");
    EXPECT_EQ(Read("subtitle"), ByKoharu("Good morning!"));
    Live(4);
    EXPECT_EQ(Read("subtitle"), "");
    // The subtitle has run out but the line has not: brought before the camera, she gets her
    // bubble without speaking again.
    koharu.object->SetPosition({0, 0, 3});
    Frames(1);
    EXPECT_TRUE(Showing("Good morning!"));
}

TEST_F(BubblesTest, TimeWaitsUntilALetterIsRead) {
    const double before = game.time.Now;
    CanvasSerihuLongManager::Instance()->Show("Letter", "Dear all", false);
    Live(2);
    // Two seconds of frames may move the clock by less than a tenth while the letter is open;
    // after closing, the same two seconds count almost in full.
    EXPECT_LT(game.time.Now, before + 0.1f);
    Click("close");
    Live(2);
    EXPECT_GT(game.time.Now, before + 1.8f);
}

TEST_F(BubblesTest, NamesakesHaveABubbleEachAndNeitherCoversTheOther) {
    Say(koharu, "One");
    // This person has the same id as koharu but is another object. "Three" therefore replaces
    // "One" and leaves "Two" alone, so bubbles go by the object and not by the id.
    Say(AddPerson(1, {0.1f, 0, 3}), "Two");
    Say(koharu, "Three");
    EXPECT_FALSE(Showing("One"));
    ASSERT_TRUE(Showing("Two") && Showing("Three"));
    EXPECT_LT(Showing("Two")->Area().max.y, Showing("Three")->Area().min.y);
}

TEST_F(BubblesTest, AnEleventhSpeakerTakesSomebodysBubble) {
    for (int id = 1; id <= 11; ++id) Say(AddPerson(id, {0, 0, 3}), std::to_string(id));
    // There is one speaker more than there are bubbles. The newcomer gets the bubble of number 10,
    // and the first nine keep theirs.
    for (int id = 1; id <= 11; ++id) EXPECT_EQ(Showing(std::to_string(id)) != nullptr, id != 10);
}

TEST_F(BubblesTest, InACrowdWhatHasBeenReadStaysOverTheNearestAlone) {
    // Higher ids stand nearer: number 1 is about 3.6 units away, number 3 about 2.8, number 4
    // about 2.4 and number 6 about 1.7. After five seconds the nearest three, 4 to 6, are left.
    for (int id = 1; id <= 6; ++id)
        system.bubbles->ChatNewText(
            AddPerson(id, {0.1f * float(id), 0, 4 - 0.4f * float(id)}).object.Get(),
            std::to_string(id), 0.22f, 10, 15);
    Live(1);
    for (int id = 1; id <= 6; ++id) EXPECT_TRUE(Showing(std::to_string(id))) << id;
    Live(4);
    for (int id = 1; id <= 6; ++id) EXPECT_EQ(Showing(std::to_string(id)) != nullptr, id > 3) << id;
}

TEST_F(BubblesTest, InACrowdEachCanBeReadAndNoticeAndCornersStayClear) {
    game.input.LoadBindings(DataPath("keys.tsv"));
    game.layers.device = ui::Device::Keyboard;
    auto& keys = KeyHints::AddTo(game.world.Add("Keys"));
    keys.Open();
    system.messages->ShowEventNotice("A teddy bear show begins in the park");
    auto& trophy = CanvasTrophyMessageManager::AddTo(game.world.Add("Trophy"));
    trophy.Show("Trophy [ The Boss of the Beach ] Complete!", 9);
    for (int id = 1; id <= int(Bubbles::kCount); ++id) {
        const float aside = 0.1f * float(id);
        // The first two stand low on the right, where the list of keys is, and the others higher
        // up, so that bubbles crowd both the corner and the notice.
        const Vec3 at = id > 2 ? Vec3{aside, 0.8f, 3} : Vec3{1.6f + aside, -1, 0}; // by the keys
        Say(AddPerson(id, at), "Did you hear that, too?");
    }
    Frames(30);
    // Takes its list by value and adds each bubble after checking it, so later bubbles are
    // compared with the earlier ones as well as with the fixed displays.
    const auto expectClear = [&](std::vector<ui::Rect> taken) {
        for (const char* name : {"life", "money", "notice"})
            taken.push_back(game.layers.Find(name)->Area());
        game.layers.Find("bubble")->Within<ui::Canvas>()->ForEach<ui::Bubble>([&](ui::Bubble& it) {
            for (const ui::Rect& other : taken)
                EXPECT_TRUE(it.Area().min.x > other.max.x || it.Area().max.x < other.min.x ||
                            it.Area().min.y > other.max.y || it.Area().max.y < other.min.y);
            taken.push_back(it.Area());
        });
    };
    // Makes sure that the keys really are on the screen; otherwise keeping clear of them would
    // prove nothing.
    ASSERT_TRUE(game.layers.Find("hint.Help")->IsReachable());
    expectClear({game.layers.Find("hint.Help")->Area(), game.layers.Find("trophy won")->Area()});
    CanvasSerihuLongManager::Instance()->Show("Letter", "Dear all", false);
    Frames(30);
    expectClear({});
}

TEST_F(BubblesTest, WhoeverSpeaksBelowACardIsSeenSpeaking) {
    // Head and object become one point, so the screen point of her position below is that of her
    // face.
    koharu.Headtrm = koharu.object;
    for (const float height : {0.6f, 0.8f, 1.f}) {
        koharu.object->SetPosition({1.7f, height, 0});
        Say(koharu, "Now it's your turn. Look out of the window.");
        Frames(30);
        const Vec3 face = game.world.FindFirst<Camera>()->ScreenPoint(koharu.object->Position());
        const ui::Bubble* bubble = Showing("Now it's your turn. Look out of the window.");
        ASSERT_TRUE(bubble) << height;
        EXPECT_FALSE(bubble->Area().Has({face.x, face.y})) << height;
    }
}

TEST_F(BubblesTest, TheSignOfTheOwnSeatCanBeReadBesideTheKeysAndPointsToIt) {
    game.input.LoadBindings(DataPath("keys.tsv"));
    game.layers.device = ui::Device::Keyboard;
    KeyHints::AddTo(game.world.Add("Keys")).Open();
    status.MySeat = game.world.Add("Seat").Add<SitObject>();
    const struct {
        // How far the seat is to the side decides the arrow: right below, to the right or to the
        // left. In each case the sign has to end left of the keys.
        float aside;
        ui::Icon arrow;
    } kCases[] = {{0, ui::Icon::Down}, {1.9f, ui::Icon::Next}, {-2.5f, ui::Icon::Back}};
    for (const auto& [aside, arrow] : kCases) {
        status.MySeat->object->SetPosition({aside, -0.8f, 0});
        Frames(3);
        EXPECT_EQ(Read("seat"), ui::AsText(arrow) + " Your seat") << aside;
        const auto* keys = game.layers.Find("hint.Move");
        ASSERT_TRUE(keys && keys->IsReachable());
        EXPECT_LT(game.layers.Find("seat")->Area().max.x, keys->Area().min.x) << aside;
    }
}

TEST_F(BubblesTest, LinesThatMadeRoomForAWindowGoBackOverTheirSpeakers) {
    Say(koharu, "Welcome!");
    Say(AddPerson(2, {0.1f, 0, 3}), "Hello!");
    Frames(30);
    const auto heights = [&] { // also of those that a window keeps from being pressed
        std::vector<float> all;
        game.layers.Find("bubble")->Within<ui::Canvas>()->ForEach<ui::Bubble>([&](ui::Bubble& it) {
            if (it.active) all.push_back(it.Area().min.y);
        });
        return all;
    };
    // Compared by index further down, which needs ForEach to visit the bubbles in the same order
    // each time.
    const std::vector<float> over = heights();
    CanvasSerihuLongManager::Instance()->Show("Letter", std::string(400, 'a'), false);
    Frames(30);
    // Both lines must still be up, or the indices below would reach past the end.
    ASSERT_EQ(heights().size(), 2u);
    for (size_t i = 0; i < 2; ++i) ASSERT_GT(std::abs(heights()[i] - over[i]), 100);
    Click("close");
    Frames(30);
    for (size_t i = 0; i < 2; ++i) EXPECT_NEAR(heights()[i], over[i], 30);
}

TEST_F(BubblesTest, ALineWithoutRoomBesideAWindowIsNotHalfBehindIt) {
    constexpr const char* kLine = "Car trouble? Let's have a look.";
    Say(koharu, kLine);
    auto& window = game.layers.Add(CanvasOrder::Window, true);
    window.Add<ui::Panel>(ui::Place{ui::kCenter, {}, {1000, 700}});
    Frames(5);
    // A bubble that finds no free place is switched off as a whole, but its line is kept: it
    // returns once the window is gone.
    game.layers.Find("bubble")->Within<ui::Canvas>()->ForEach<ui::Bubble>(
        [](const ui::Bubble& each) { EXPECT_FALSE(each.active); });
    window.Remove();
    Frames(5);
    EXPECT_TRUE(Showing(kLine));
}

TEST_F(BubblesTest, InAPhotoBubblesMakeNoRoomForWhatItLeavesOut) {
    koharu.object->SetPosition({0, 0.4f, 3});
    Say(koharu, "Cheese!");
    const float over = Showing("Cheese!")->Area().min.y;
    CanvasSystemMassageManager::Instance()->Show("Your photo is here:\nPictures", 4);
    Live(1);
    // Proves first that the message pushed the bubble away by more than 20 pixels; only then does
    // its return in the photo mean something.
    ASSERT_GT(std::abs(Showing("Cheese!")->Area().min.y - over), 20);
    game.visibility.photo = "photo.png";
    Frames(1);
    EXPECT_NEAR(Showing("Cheese!")->Area().min.y, over, 1);
}

TEST_F(BubblesTest, WhoHasNoBubblesSaysNothing) {
    // Two ways of staying silent: a speaker who is null, and one whose bubbles are switched off.
    // Neither may fail or leave a bubble.
    koharu.FukidashiON = false;
    system.bubbles->ChatNewText(nullptr, "Hello");
    Say(koharu, "Hello");
    EXPECT_FALSE(Showing("Hello"));
}

TEST_F(BubblesTest, TheNameIsInThePlayersLanguageAndATypedOneIsNoMarkup) {
    Localize::Instance()->CurrentLanguage = "Japanese";
    Say(koharu, "Hello");
    EXPECT_EQ(Showing("Hello")->speaker.text, "苔谷 小春");
    koharu.NameChange = true;
    // Control characters, the line break and the icon must vanish, and the braces turn into wide
    // ones so that {Jump} is not read as the name of a button. What remains is Ko｛Jump｝春, both in
    // the line and as the speaker.
    koharu.Name = "\1Ko\2\n{Jump}" + ui::AsText(ui::Icon::Heart) + "春";
    Say(koharu, "I am " + Localize::GetName(koharu));
    ASSERT_TRUE(Showing("I am Ko｛Jump｝春"));
    EXPECT_EQ(Showing("I am Ko｛Jump｝春")->speaker.text, "Ko｛Jump｝春");
}

TEST_F(BubblesTest, SettingsChangeABubbleThatIsUp) {
    koharu.object->Add<Health>().SetHealthAmount(25);
    Say(koharu, "Hello");
    // The reference is kept over the change of settings, so this very bubble has to be altered
    // within a frame, not replaced by a new line.
    const ui::Bubble& bubble = *Showing("Hello");
    const float height = bubble.Area().Size().y;
    EXPECT_TRUE(bubble.life.active);
    EXPECT_FLOAT_EQ(bubble.life.value, 0.25f);
    settings.LifeBar = false;
    settings.ChatSize = 30;
    Frames(1);
    EXPECT_FALSE(bubble.life.active);
    EXPECT_GT(bubble.Area().Size().y, height);
}

TEST_F(BubblesTest, WhatIsSaidBehindAWallIsNeitherSeenNorHeard) {
    // Stands halfway between the camera and koharu, at 1.5 of 3 units, and is wide and high enough
    // to hide her.
    Object& wall = game.world.Add("Wall", {0, 1, 1.5f});
    wall.Add<BoxCollider>().Size = {4, 3, 0.2f};
    Frames(2);
    Say(koharu, "Hello");
    Frames(1);
    EXPECT_FALSE(Showing("Hello"));
    EXPECT_EQ(Read("subtitle"), "");
    auto& shop = game.world.Add("Shop").Add<ShopEnterTrigger>();
    // Once the player has entered the shop that belongs to her, the wall no longer keeps her from
    // being heard.
    koharu.object->Add<ChatEvent>().ShopEnterINPoint = shop;
    shop.Enter = true;
    Frames(1);
    EXPECT_EQ(Read("subtitle"), ByKoharu("Hello")) << "who serves upstairs, too";
    wall.DestroyNow();
    Frames(2);
    EXPECT_TRUE(Showing("Hello"));
}

} // namespace
