/*
 * Stands two characters in front of each other and checks who is offered for a talk, what is said,
 * and what a talk does to likings, money, health and gestures. Tests set liking, mood or purse
 * directly, press Talk and click tiles as a player would, let frames run and then read the bubble
 * or the state. A liking is stored with whoever feels it, under the ID of whoever is meant, so the
 * boy's and the girl's are two separate numbers. After somebody is moved, frames must pass before
 * the Talk button and GiveChara follow. Where a table brings in several guests, each is destroyed
 * before the next, so that they don't compete for the talk.
 */
#include "Playing.h"
#include "SaidBy.h"
#include "actions/CharacterRespawner.h"
#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "conversation/ChatLongSetting.h"
#include "conversation/Phrases.h"
#include "conversation/SmallTalk.h"
#include "conversation/TalkManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/ClearView.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"
#include "props/items/ItemManager.h"
#include "scenes/Content.h"

#include <set>

namespace {

// The girl is the player and the boy the partner. The constructor leaves them 1.2 apart, in
// talking range, both looking the same way, so that the boy starts with his back to her.
class TalkTest : public PlayingTest {
protected:
    TalkTest() {
        // The scene comes first, because both characters are taken from it. The 20 frames at the
        // end give the game time to notice the boy.
        game.scenes.Load("proving-ground");
        Frames(2);
        girl = System().m_CharacterStatus;
        boy = System().ChangeCharacter[0]->Get<CharacterStatus>();
        Put(*girl, kHere);
        Put(*boy, kHere + Vec3{0, 0, 1.2f});
        Frames(20);
    }
    // Moves through the controller and resets the facing as well; a test that wants somebody
    // turned has to do so afterwards.
    static void Put(const CharacterStatus& who, Vec3 at) {
        auto& controller = *who.object->Get<CharacterController>();
        controller.SetPosition(at);
        controller.SetRotation({});
    }
    // Lets no frames pass after the last click, so tests choose for themselves how long to wait
    // before they read a line or a gesture. Without an answer the tile alone is clicked.
    void Do(const char* tile, const char* answer = nullptr) {
        Press("Talk");
        Click(tile);
        if (answer) Click(answer);
    }
    // Compares the whole line of the bubble on screen, whoever speaks it, and is false while there
    // is none or it can't be reached. LineOf asks for the words of one character instead.
    bool IsSaid(const std::string& words) const {
        const auto* bubble = game.layers.Find<ui::Bubble>("bubble");
        return bubble && bubble->IsReachable() && bubble->line.text == words;
    }
    static std::string LineOf(const CharacterStatus& who) { return SaidBy(*who.object); }
    static bool CanTalk() { return System().controls->IsAvailable("Talk"); }

    static constexpr Vec3 kHere{40, 0, -17}, kAhead{0, 0, 1.2f};
    Content content{game};
    Ref<CharacterStatus> girl, boy;
};

// The two start 3.5 apart, once in line and once 0.25 aside. Six more frames of walking after the
// button appears stand for the player's reaction, and the talk must still be possible 60 frames
// after the stick is released.
TEST_F(TalkTest, WhoeverIsWalkedUpToStaysForATalk) {
    for (const float aside : {0.f, 0.25f}) {
        Put(*girl, kHere - Vec3{aside, 0, 2});
        Put(*boy, kHere + Vec3{0, 0, 1.5f});
        System().cameras->m_CameraController->ImmediatePosition();
        Frames(30);
        game.input.SetAxis("Vertical", 1);
        // Gives up after 60 frames; the check below then reports it.
        for (int i = 0; i < 60 && !CanTalk(); ++i) Frames(1);
        Frames(6); // as long as a player needs to let go
        game.input.SetAxis("Vertical", 0);
        Frames(60);
        EXPECT_TRUE(CanTalk()) << aside;
    }
}

TEST_F(TalkTest, InAGroupOneTalksWithWhomOneFacesAndNotWithTheirNeighbour) {
    // At about 0.92 the neighbour is nearer than the boy at 1.2, but some 29 degrees aside. Being
    // nearest must therefore not decide.
    AddCharacter(game.world.Add("Guests"), "MobGirl_03", kHere + Vec3{0.45f, 0, 0.8f});
    System().cameras->m_CameraController->ImmediatePosition();
    Frames(30);
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        // Asked in each frame, because a change for a single frame would make the prompt flicker.
        ASSERT_EQ(girl->GiveChara, boy->object) << i;
    }
}

TEST_F(TalkTest, WhoeverIsCloseByAndInViewIsOfferedAndThePlayerTurnsToThem) {
    CameraController& camera = *System().cameras->m_CameraController;
    // `aside` is where the boy stands as seen from the girl, `view` where the camera looks. At 100
    // he is out of view with the camera at 0, but offered with the camera at 110, only 10 degrees
    // off.
    const struct {
        float aside, view; // degrees
        bool isOffered;
    } cases[] = {{30, 0, true},   {-60, 0, true},   {100, 0, false},
                 {180, 0, false}, {100, 110, true}, {180, 160, true}};
    for (const auto& [aside, view, isOffered] : cases) {
        Put(*girl, kHere);
        Put(*boy, kHere + Turned({0, aside, 0}) * Vec3{0, 0, 1.2f});
        camera.ImmediatePosition();
        // Set after ImmediatePosition, which places the camera anew, so that the frames start from
        // the view of this case.
        camera.Yaw = view;
        Frames(60);
        ASSERT_EQ(CanTalk(), isOffered) << aside << ", view " << view;
        if (!isOffered) continue;
        Do("talk.Hello");
        // Wrapped, because one direction has several numbers: for -60 an angle of 300 differs by
        // 360, which wraps to 0.
        EXPECT_NEAR(WrappedAngle(girl->object->Angles().y - aside), 0, 10);
        // The greeting has to be over before the next case moves the two.
        Frames(150);
    }
}

TEST_F(TalkTest, AmongFriendsTheOneInTheMiddleOfTheViewIsOffered) {
    CameraController& camera = *System().cameras->m_CameraController;
    const Object& other =
        AddCharacter(game.world.Add("Guests"), "MobGirl_03", kHere + Vec3{1.2f, 0, 0.3f});
    Put(*boy, kHere + Vec3{-0.5f, 0, 0.9f});
    camera.ImmediatePosition();
    // Seen from the girl, the guest stands at about 76 degrees and the boy at about -29. A view of
    // 60 is 16 off the guest and 89 off the boy; a view of 0 is 29 off the boy and 76 off the
    // guest, so the nearer angle decides.
    for (const auto& [view, who] : {std::pair{75.f, &other},
                                    {-30.f, boy->object.Get()},
                                    {60.f, &other},
                                    {0.f, boy->object.Get()}}) {
        camera.Yaw = view;
        Frames(40);
        // The first 40 frames are for the change to settle; in the next 40 it must not waver.
        for (int i = 0; i < 40; ++i, Frames(1)) ASSERT_EQ(girl->GiveChara.Get(), who) << view;
    }
    // The last view left the boy as partner. Having just talked with him must not hold the girl
    // once the view swings to the guest.
    Do("talk.Hello");
    camera.Yaw = 75; // right after it
    Frames(40);
    EXPECT_EQ(girl->GiveChara.Get(), &other);
}

TEST_F(TalkTest, WhoeverBelongsToAnEventSpeaksOfThatAndNotAsANeighbour) {
    // Far enough off that the guest alone can be meant.
    Put(*boy, kHere + Vec3{0, 0, 20});
    for (const char* name : {"MobGirl_Weding2facenum1", "HoneoObj"}) {
        const Ref<Object> guest = AddCharacter(game.world.Add("Guests"), name, kHere + kAhead, 180);
        auto& status = *guest->Get<CharacterStatus>();
        const std::string own = Localize::FindChat(guest->Get<ChatEvent>()->str_AisatuBU);
        // Strangers and friends are each greeted twice, since neither liking nor repetition may
        // lead to ordinary small talk.
        for (const int liking : {0, 0, 50, 50}) {
            status.Likability[size_t(girl->ID)] = int16_t(liking);
            Frames(20);
            Do("talk.Hello");
            Frames(30 * 4); // until the hello has been read
            EXPECT_EQ(LineOf(status), own) << liking;
        }
        // Lines are drawn at random, so 20 draws are looked through for a topic.
        for (int i = 0; i < 20; ++i)
            for (const Remark& remark : DrawTalkLines(status)) EXPECT_EQ(remark.topic, "");
        EXPECT_EQ(Phrases::Draw(status, "chat"), "") << "also on the way to somewhere";
        // Gone at once, because the next guest is set on the same spot.
        guest->DestroyNow();
    }
}

TEST_F(TalkTest, WhoeverInvitesToSomethingDoesSoEachTimeAndGoesOnAboutIt) {
    Put(*boy, kHere + Vec3{0, 0, 20});
    const Object& coach =
        AddCharacter(game.world.Add("Guests"), "MobGirl_Segway_110", kHere + kAhead, 180);
    std::set<std::string> more;
    for (int i = 0; i < 3; ++i) {
        // Leaving and coming back sets off the invitation again. The 540 frames away also let the
        // last line run out, which the check for silence confirms.
        Put(*girl, kHere - Vec3{0, 0, 15});
        Frames(30 * 18);
        EXPECT_EQ(SaidBy(coach), "");
        Put(*girl, kHere);
        Frames(30);
        EXPECT_EQ(SaidBy(coach), "Want to try the course?") << i;
        Frames(30 * 3);
        more.insert(SaidBy(coach));
    }
    // The invitation repeats word for word, whereas what follows it must differ in the three
    // rounds.
    EXPECT_EQ(more.size(), 3u);
}

TEST_F(TalkTest, WhoeverPassesBetweenTwoWhoTalkIsNotMeant) {
    Do("talk.Hello");
    // The boy steps back a little and the passer stands between, at half his distance. The partner
    // of a talk just held is kept at first; after 300 more frames the nearer one takes over.
    Put(*boy, kHere + Vec3{0, 0, 1.3f});
    const Object& passer =
        AddCharacter(game.world.Add("Guests"), "MobGirl_03", kHere + Vec3{0, 0, 0.6f});
    Frames(20);
    EXPECT_EQ(girl->GiveChara, boy->object);
    Frames(300);
    EXPECT_EQ(girl->GiveChara.Get(), &passer);
}

TEST_F(TalkTest, TheButtonIsThereWithoutFlickerForWhoeverLivesAndStandsInFront) {
    Put(*boy, kHere + Vec3{0, 0, 3});
    Frames(30);
    // At 3 the boy is too far, so there must be neither a button nor anybody to give to.
    EXPECT_FALSE(CanTalk() || girl->GiveChara);

    constexpr int kCatButler = 144; // the smallest
    Object& cat =
        AddCharacter(game.world.Add("Guests"), content.cast.At(kCatButler).objectName, {});
    for (const Vec3 place : {Vec3{0, 0, 0.6f}, Vec3{0.4f, 0, 1.2f}}) {
        Put(*cat.Get<CharacterStatus>(), kHere + place);
        Frames(12);
        // Right in front and a little aside, one missing frame out of 40 is enough to fail.
        for (int i = 0; i < 40; ++i, Frames(1)) ASSERT_TRUE(CanTalk() && girl->GiveChara == &cat);
    }
    // The offer has to end with the life, within seven frames, though the body is still there.
    cat.Get<Health>()->InstantDeath();
    Frames(7);
    EXPECT_FALSE(CanTalk());
}

TEST_F(TalkTest, OneTalksAcrossADeskButNotThroughAWall) {
    for (const float height : {0.8f, 3.f}) {
        // Raised by half its height so that it stands on the ground: the desk's centre lies at
        // 0.4, the wall's at 1.5. Both stand midway between the two.
        Object& between = game.world.Add("Between", kHere + Vec3{0, height / 2, 0.6f});
        between.Add<BoxCollider>([&](BoxCollider& box) { box.Size = {2, height, 0.1f}; });
        Frames(20);
        EXPECT_EQ(CanTalk(), height < 1) << height;
        between.Destroy();
    }
}

TEST_F(TalkTest, AHighFiveAcrossADeskIsGivenBesideIt) {
    // 70 is the lowest liking at which a high five is accepted, as
    // FriendsMeetFaceToFaceAndPartAgain shows.
    boy->Likability[size_t(girl->ID)] = 70;
    Put(*boy, kHere + Vec3{0, 0, 1.4f});
    game.world.Add("Desk", kHere + Vec3{0, 0.4f, 0.7f}).Add<BoxCollider>([](BoxCollider& box) {
        box.Size = {1, 0.8f, 0.4f};
    });
    Frames(20);
    Do("talk.HighFive");
    // The desk is 0.8 high. Staying below 0.2 in all 90 frames means that the boy was not lifted
    // onto it on his way.
    for (int i = 0; i < 90; ++i, Frames(1)) EXPECT_LT(boy->object->Position().y, 0.2f);
}

TEST_F(TalkTest, WhoeverIsGreetedGreetsBackUnlessTheyAreCross) {
    // Neighbouring rows show what decides. At 13 o'clock a liking of 20 turns the polite greeting
    // into a casual one, and a mood of -5 turns a greeting into a curt question, but whoever
    // welcomes customers does so in a bad mood too.
    const struct {
        const char* name;
        int mood, liking, hour;
        const char* answer;
    } kCases[] = {{"MobBoy_04", 0, 0, 8, "おはよう"},
                  {"MobGirl_14", 0, 0, 13, "こんにちは"},
                  {"MobGirl_14", 0, 20, 13, "やあ！"},
                  {"MobMan_Sensei_Rika", 0, 0, 18, "こんばんは"},
                  {"MobMan_Sensei_Rika", -5, 0, 18, "何かご用"},
                  {"MobBoy_09", -5, 0, 8, "何か用"},
                  {"MobGirl_Kusuri_146", 0, 0, 10, "いらっしゃいませ"},
                  {"MobGirl_Kusuri_146", -5, 20, 10, "いらっしゃいませ"},
                  {"MobMan_Unagi_141", 0, 20, 12, "いらっしゃい"}};
    Localize::Instance()->CurrentLanguage = "Japanese";
    Put(*boy, kHere + Vec3{0, 0, 9});
    for (const auto& [name, mood, liking, hour, answer] : kCases) {
        // The hour is set before the guest arrives, so that no greeting for another time of day is
        // chosen.
        game.clock.Seconds = At(hour);
        Object& guest = AddCharacter(game.world.Add("Guests"), name, kHere + Vec3{0, 0, 1.2f});
        Frames(20);
        auto& who = *guest.Get<CharacterStatus>();
        who.isMood = mood;
        who.Likability[size_t(girl->ID)] = int16_t(liking);
        Do("talk.Hello");
        // Searched for within the line, as speakers may put words of their own around the
        // greeting.
        EXPECT_NE(LineOf(who).find(answer), std::string::npos) << name << ": " << LineOf(who);
        guest.Destroy();
        Frames(20);
    }
}

TEST_F(TalkTest, AStrangerSaysWhatWouldPleaseThem) {
    // Without its first character, the name matches however that one is written. The name must not
    // be empty, as substr(1) would throw.
    std::string food = Localize::FindKey(boy->WantEat).substr(1);
    std::ranges::transform(food, food.begin(), ::tolower); // as within a sentence
    bool isTold = false;
    // The wish does not come with each hello, so up to twelve are tried.
    for (int i = 0; i < 12 && !isTold; ++i) {
        Do("talk.Hello");
        Frames(70); // the greeting comes first
        isTold = LineOf(*boy).find(food) != std::string::npos;
    }
    EXPECT_TRUE(isTold) << food;
}

TEST_F(TalkTest, FriendsTalkOnTheWayAndThePlayerAnswers) {
    boy->Likability[size_t(girl->ID)] = 40;
    Do("talk.Comeon");
    std::set<std::string> his, hers;
    // Lines are gathered in each frame and the sets keep each wording once. Silence is an empty
    // string and may count as one entry, so two for the girl mean that she spoke at least once.
    for (int i = 0; i < 30 * 240; ++i, Frames(1)) {
        his.insert(LineOf(*boy));
        hers.insert(LineOf(*girl));
    }
    EXPECT_GE(his.size(), 5u);
    EXPECT_GE(hers.size(), 2u);
}

TEST_F(TalkTest, WhoLiesInFrontIsFoundWhereThePlayerStops) {
    Put(*boy, kHere + Vec3{0, 0, 2.2f});
    boy->object->Get<Health>()->InstantDeath();
    Frames(60);
    // Read after the fall, because the body comes to rest away from where the boy stood.
    const Vec3 hips = boy->object->Get<RagdollGenerater>()->GetHipTrm()->Position();
    Put(*girl, {hips.x, 0, hips.z - 1.8f});
    System().cameras->m_CameraController->ImmediatePosition();
    // Walking, standing, walking: the body is offered when the player stops and let go again when
    // she moves on.
    for (const bool isWalking : {true, false, true}) {
        game.input.SetAxis("Vertical", isWalking ? 0.5f : 0);
        Frames(isWalking ? 8 : 20);
        EXPECT_EQ(girl->RagdollChara && girl->RagdollChara->IsBelow(*boy->object), !isWalking);
    }
}

TEST_F(TalkTest, ThePartnersFaceIsSeenBesideTheWindowWhereverItLooks) {
    constexpr struct {
        float yaw;
        Vec2 screen;
    } kCases[] = {
        {0, {1280, 720}}, {90, {1280, 720}}, {180, {1280, 720}}, {0, {800, 600}}, {0, {720, 1280}}};
    // The boy is turned through several directions on a wide screen, then the screen becomes small
    // and upright.
    for (const auto& [yaw, screen] : kCases) {
        SCOPED_TRACE(std::to_string(yaw) + " on " + std::to_string(screen.x));
        // The camera's projection and the layout of the window have to use the same size, or the
        // face and the tile could not be compared in pixels.
        game.visibility.pixels = game.layers.pixels = screen;
        boy->object->Get<CharacterController>()->SetRotation(Turned({0, yaw, 0}));
        Frames(10);
        Press("Talk");
        Frames(30);
        const Camera& view = *System().cameras->m_CameraController->object->Get<Camera>();
        const Vec3 face = view.ScreenPoint(boy->Headtrm->Position());
        // A point behind the camera would also have screen coordinates, so its depth is checked
        // first.
        EXPECT_GT(face.z, 0.5f);
        EXPECT_GT(face.x, 100);
        EXPECT_LT(face.x, game.layers.PixelsOf(*game.layers.Find("talk.Hello")).min.x - 100);
        // The directions of camera and boy must oppose each other, which means that the face is
        // seen and not the back of the head.
        EXPECT_LT(Dot(view.object->Forward(), boy->object->Forward()), 0);
        Click("close");
        Frames(30);
        EXPECT_TRUE(System().cameras->m_CameraController->IsEnabled());
    }
}

TEST_F(TalkTest, InANarrowPlaceThePartnersFaceIsWhole) {
    const Vec3 booth = boy->object->Position() + Vec3{0, 1, 0};
    Put(*girl, boy->object->Position() - Vec3{0, 0, 0.6f});
    // Four walls, each 0.9 from the boy, close him and the girl in. Their boxes are 2 high around
    // a centre at 1, so they reach the ground.
    for (const float yaw : {0.f, 90.f, 180.f, 270.f}) {
        Object& wall = game.world.Add("Wall", booth + Turned({0, yaw, 0}) * Vec3{0, 0, 0.9f});
        wall.SetRotation(Turned({0, yaw, 0}));
        wall.Add<BoxCollider>([](BoxCollider& box) { box.Size = {2, 2, 0.1f}; });
    }
    Frames(10);
    Press("Talk");
    Frames(30);
    const Object& lens = *System().cameras->m_CameraController->object;
    // Shows that the camera really had to come close. Farther away, nothing would call for fading
    // and the next check would prove little.
    ASSERT_LT(Distance(lens.Position(), boy->Headtrm->Position()), 0.9f);
    for (const MeshRenderer* part : boy->object->GetAllBelow<MeshRenderer>())
        EXPECT_EQ(part->Override().Number("_Fade"), 0) << part->object->name;
    Click("close");
    Frames(2);
    // Once the talk is closed, the boy must no longer be exempt as the one portrayed.
    EXPECT_TRUE(lens.Get<ClearView>()->Portrayed == nullptr);
}

TEST_F(TalkTest, WindowsOfATalkLeadBackToTheirTile) {
    boy->AddLike(girl->ID, 40);
    // Gives the girl something to choose from under talk.Give.
    girl->AddItem(ItemManager::Instance()->Named("Onigiri"));
    Press("Talk");
    for (const char* tile : {"talk.Talk", "talk.Give", "talk.Status"}) {
        Click(tile);
        // The tile being out of reach shows that its window opened. After Back it must be
        // clickable again and hold the focus, or someone with a gamepad would start from another
        // tile.
        EXPECT_FALSE(CanClick(tile)) << tile;
        game.layers.Push(ui::Key::Back, ui::Device::Gamepad);
        Frames(2);
        EXPECT_TRUE(CanClick(tile)) << tile;
        EXPECT_EQ(game.layers.Front()->focus->name, tile);
    }
    // Emptied while the menu is open, so the same tile now leads to a choice without any item.
    girl->items->clear();
    Click("talk.Give");
    Click("answer1");
    Frames(2);
    EXPECT_TRUE(CanClick("talk.Give")) << "with empty hands one talks on";
}

TEST_F(TalkTest, ChildrenAreOfferedClothesOfTheirSize) {
    constexpr int kChild = 103;
    Object& child = AddCharacter(game.world.Add("Guests"), content.cast.At(kChild).objectName, {});
    ChangeClothCanvasManager::Instance()->Show(*child.Get<CharacterStatus>());
    Frames(2);
    EXPECT_TRUE(CanClick("ChildFormal"));
    EXPECT_FALSE(CanClick("Yukata"));
    ChangeClothCanvasManager::Instance()->Show(*girl);
    Frames(2);
    EXPECT_FALSE(CanClick("ChildFormal"));
    // The second piece is clicked without opening the window again, so it has to stay open after
    // the first.
    for (const char* cloth : {"Yukata", "Gym"}) { // one after the other
        Click(cloth);
        EXPECT_TRUE(Wears(*girl->object, OutfitOf(*ClothNamed(cloth), girl->Sex))) << cloth;
    }
}

TEST_F(TalkTest, SomeHaveAGreetingForTheVisitorAndTheShyForFriendsAlone) {
    constexpr struct {
        const char *visitor, *host;
        int liking;
        const char* greeting;
    } kCases[] = {
        {"nekoSituji", "MobMan_Shiro_Tono", 0, "A cat in a tailcoat? Bring out the good fish!"},
        {"AidaChild1", "MobMan_Yuenchi_106", 0, "Hi there! The teacups are waiting for you!"},
        {"Hiyori", "MobMan_Yuenchi_107", 0, "I'm afraid of heights, actually."},
        {"Hiyori", "MobBoy_04", 0, ""},
        {"Hiyori", "MobBoy_04", 1, "...Shh. That was a good sound."}};
    Put(*boy, kHere + Vec3{0, 0, 30});
    for (const auto& [visitor, host, liking, greeting] : kCases) {
        SCOPED_TRACE(host);
        // The greeting depends on who comes, and the visitor is told by the name of the object.
        girl->object->name = visitor;
        Object& who = AddCharacter(game.world.Add("Hosts"), host, kHere + Vec3{0, 0, 9});
        auto& status = *who.Get<CharacterStatus>();
        // Set while the host is still 9 away. Coming near sets off the greeting, so the liking has
        // to be there before.
        status.Likability[size_t(girl->ID)] = int16_t(liking);
        Frames(2);
        Put(status, kHere + Vec3{0, 0, 2});
        Frames(10);
        EXPECT_EQ(LineOf(status), greeting);
        who.Destroy();
        Frames(2);
    }
}

TEST_F(TalkTest, AnAcquaintanceTurnsBowsAndGreetsBackInThePlayersLanguage) {
    Localize::Instance()->CurrentLanguage = "Japanese";
    boy->Likability[size_t(girl->ID)] = 1;
    Do("talk.Hello");
    // The key is looked up in the player's language and put into the boy's manner, just as the
    // game says it.
    EXPECT_TRUE(IsSaid(Phrases::InOwnManner(*boy, "你好!")));
    EXPECT_TRUE(boy->object->Get<GenericAnime>()->m_Active);
    Frames(120);
    // He started out looking along +z, so below -0.95 he has turned round to within about 18
    // degrees of the girl.
    EXPECT_LT(boy->object->Forward().z, -0.95f);
    EXPECT_FALSE(boy->object->Get<GenericAnime>()->m_Active);
}

TEST_F(TalkTest, WhoeverNapsOnADeskBowsBackAndListensOn) {
    auto& anime = *boy->object->Get<GenericAnime>();
    boy->Likability[size_t(girl->ID)] = 100;
    anime.SetAnimeStart("", "desk_sleep", "", true, false, false, false);
    Do("talk.Hello");
    Frames(10);
    EXPECT_EQ(anime.GetUpperState(), "greet_02");
    Frames(80);
    // After the bow he must go on listening instead of sinking back into desk_sleep.
    EXPECT_EQ(anime.GetUpperState(), "thinkingtime");
}

TEST_F(TalkTest, WhoeverDeclinesAPresentWavesItAwayForAMoment) {
    const auto bomb = ItemManager::Instance()->Find("PrankBomb");
    // Both have to succeed, or there would be no first item to offer below.
    ASSERT_TRUE(bomb && girl->AddItem(bomb));
    Do("talk.Give", "item1");
    Frames(10);
    const auto& anime = *boy->object->Get<GenericAnime>();
    EXPECT_TRUE(anime.m_Active && anime.GetUpperState() == "talk_deney");
    EXPECT_EQ(LineOf(*boy), Localize::FindChat("いらない。"));
    Frames(90);
    EXPECT_FALSE(anime.m_Active);
    // What was declined stays with the girl.
    EXPECT_FALSE(girl->items->empty());
}

TEST_F(TalkTest, AFriendComesAlongWaitsAndSaysGoodbye) {
    const auto distance = [&] {
        return Distance(boy->object->Position(), girl->object->Position());
    };
    const auto goAway = [&] { // and back to where the friend is
        // The boy stands at 1.2, so a stranger who stays is left 10.2 behind, well over the 8
        // asked for.
        Put(*girl, kHere + Vec3{0, 0, -9});
        Frames(30 * 8);
    };
    Do("talk.Comeon");
    goAway();
    EXPECT_GT(distance(), 8) << "a stranger stays";
    boy->Likability[size_t(girl->ID)] = 30;
    // At liking 0 he did not come, at 30 he does. The girl is set in front of him again because Do
    // needs him within reach.
    Put(*girl, boy->object->Position() - Vec3{0, 0, 1.2f});
    Frames(20);
    Do("talk.Comeon");
    goAway();
    EXPECT_LT(distance(), 3);
    Put(*girl, boy->object->Position() - Vec3{0, 0, 1.2f});
    Frames(20);
    Do("talk.Wait");
    Put(*girl, kHere);
    Frames(30 * 8);
    // He had come within 3 of the girl at -9. With her back at kHere, staying where he was leaves
    // more than 6 between them.
    EXPECT_GT(distance(), 6);
    Put(*girl, boy->object->Position() - Vec3{0, 0, 1.2f});
    Frames(20);
    Do("talk.ByeBye");
    EXPECT_TRUE(boy->object->Get<GenericAnime>()->m_Active) << "waves";
    // The tie is kept on both sides, in the boy's AI and in the girl's list, and both have to be
    // cleared.
    EXPECT_FALSE(boy->object->Get<CharacterAI>()->DefendHuman);
    EXPECT_EQ(girl->DefenderChara.size(), 0u);
}

TEST_F(TalkTest, WhoSaysGoodbyeInAHugDoesNotHugTheAirAfterwards) {
    boy->Likability[size_t(girl->ID)] = 30;
    Do("talk.Comeon");
    Frames(30);
    Do("talk.Hug");
    Frames(10);
    // Ten frames into the hug, so the goodbye interrupts it. The boy's part ends with his
    // farewell; the check is about the girl's.
    Do("talk.ByeBye");
    Frames(30 * 3);
    EXPECT_FALSE(girl->object->Get<GenericAnime>()->m_Active);
}

TEST_F(TalkTest, AHugDoesNotLastOverSkippedHours) {
    boy->Likability[size_t(girl->ID)] = 30;
    Do("talk.Hug");
    ASSERT_TRUE(IsInterrupted(*boy->object->Get<CharacterAI>()));
    game.world.CallEverywhere("HoursPass");
    // No frames run in between, so HoursPass itself must end the hug.
    EXPECT_FALSE(IsInterrupted(*boy->object->Get<CharacterAI>()));
}

TEST_F(TalkTest, WhatIsSaidChangesLikingsOnce) {
    // Columns are his and her liking before and after. A compliment adds 2 to both, teasing costs
    // 3 on his side alone, and 999 does not rise further. Closing lifts her 10 to his 35 but
    // leaves 10 against 29.
    constexpr struct {
        const char *tile, *answer;
        int his, hers, hisAfter, hersAfter;
    } kCases[] = {
        {"talk.Hello", nullptr, 0, 0, 0, 0},       {"talk.Hello", nullptr, 1, 0, 2, 1},
        {"talk.Talk", "answer1", 0, 0, 2, 2},      {"talk.Talk", "answer2", 999, 41, 999, 42},
        {"talk.Talk", "answer5", 0, 0, -3, 0},     {"talk.Talk", "close", 5, 5, 5, 5},
        {"talk.Apologize", nullptr, -5, 0, -3, 0}, {"talk.Apologize", nullptr, -1, 0, 0, 0},
        {"close", nullptr, 35, 10, 35, 35},        {"close", nullptr, 29, 10, 29, 10},
    };
    for (const auto& c : kCases) {
        // The trace shows the row's index, since the rows have no names.
        SCOPED_TRACE(&c - kCases);
        boy->Likability[size_t(girl->ID)] = int16_t(c.his);
        girl->Likability[size_t(boy->ID)] = int16_t(c.hers);
        Do(c.tile, c.answer);
        Frames(5);
        // Closing the chat leads back to the menu, which has to be closed as well; after the other
        // rows the menu is gone already.
        if (CanClick("talk.Hello")) Click("close"); // nothing was said
        Frames(5);
        EXPECT_EQ(boy->LikingOf(girl->ID), c.hisAfter);
        EXPECT_EQ(girl->LikingOf(boy->ID), c.hersAfter);
        EXPECT_TRUE(game.time.Scale == 1 && CanTalk() && !game.layers.IsWindowOpen());
    }
}

TEST_F(TalkTest, WhoeverAcceptsAnApologyHearsComplimentsAgain) {
    boy->isMood = -5;
    boy->Likability[size_t(girl->ID)] = 0;
    Do("talk.Talk", "answer1");
    // At a mood of -5 the compliment earns nothing. After the apology the same answer must count,
    // so the mood was what held it back.
    EXPECT_EQ(boy->LikingOf(girl->ID), 0);
    Do("talk.Apologize");
    Do("talk.Talk", "answer1");
    EXPECT_GT(boy->LikingOf(girl->ID), 0);
}

TEST_F(TalkTest, AFriendWhoHasBeenTeasedForgivesInWords) {
    boy->Likability[size_t(girl->ID)] = 20;
    Do("talk.Talk", "answer5");
    Frames(150);
    // Kept as a copy to compare with later. By the table above, teasing leads from 20 to 17; with
    // a liking that isn't negative the apology adds nothing, so it must still be the same at the
    // end.
    const int liking = boy->LikingOf(girl->ID);
    EXPECT_LT(liking, 20);
    Do("talk.Apologize");
    const std::string puzzled = Phrases::InOwnManner(*boy, "...?");
    EXPECT_EQ(LineOf(*boy), puzzled);
    // The puzzled answer comes first, and the words of forgiveness take its place while 75 frames
    // run.
    Frames(75);
    EXPECT_TRUE(LineOf(*boy) != puzzled && !LineOf(*boy).empty()) << LineOf(*boy);
    EXPECT_EQ(boy->LikingOf(girl->ID), liking);
}

TEST_F(TalkTest, OnlyStrangersAskWhoThePlayerIsHoweverCrossSomebodyIs) {
    // Her liking tells whether they have met: at his -5 he asks with hers at 0, but not with hers
    // at 20.
    constexpr struct {
        int his, hers;
        bool isStranger;
    } kCases[] = {{-5, 0, true}, {-5, 20, false}, {0, 20, false}};
    constexpr std::pair<const char*, const char*> kTiles[] = {{"talk.Hello", "哈? 谁?"},
                                                              {"talk.Comeon", "哈? 为什么?"}};
    for (const auto& [his, hers, isStranger] : kCases)
        for (const auto& [tile, asStranger] : kTiles) {
            // Both are set again for each tile, as a talk may change them.
            boy->Likability[size_t(girl->ID)] = int16_t(his);
            girl->Likability[size_t(boy->ID)] = int16_t(hers);
            Do(tile);
            EXPECT_EQ(LineOf(*boy) == Phrases::InOwnManner(*boy, asStranger), isStranger)
                << his << ", " << hers << ": " << LineOf(*boy);
            Frames(150);
        }
    // The same numbers as in the first row, where each tile already got its question. Now none may
    // come.
    boy->Likability[size_t(girl->ID)] = -5;
    girl->Likability[size_t(boy->ID)] = 0;
    for (const auto& [tile, asStranger] : kTiles) {
        Do(tile);
        EXPECT_NE(LineOf(*boy), Phrases::InOwnManner(*boy, asStranger)) << "asks only once";
        Frames(150);
    }
}

TEST_F(TalkTest, OnlyWhoKnowsThePlayerPosesForThem) {
    for (const int liking : {-5, 0, 1}) {
        boy->Likability[size_t(girl->ID)] = int16_t(liking);
        Press("Talk");
        // Zero is not enough; posing starts at 1.
        EXPECT_EQ(CanClick("talk.Edit"), liking > 0) << liking;
        Click("close");
    }
}

TEST_F(TalkTest, FriendsMeetFaceToFaceAndPartAgain) {
    // A gap still at 1.2 means that the gesture was declined. A high five is accepted from 70 and
    // a hug from 1, and each then adds 1 to his liking.
    constexpr struct {
        const char* tile;
        int liking, after;
        float gap;
    } kCases[] = {{"talk.HighFive", 69, 69, 1.2f},
                  {"talk.HighFive", 70, 71, 0.7f},
                  {"talk.Hug", 0, 0, 1.2f},
                  {"talk.Hug", 1, 2, 0.54f}};
    for (const auto& c : kCases) {
        SCOPED_TRACE(&c - kCases);
        Put(*girl, kHere);
        Put(*boy, kHere + Vec3{0, 0, 1.2f});
        Frames(20);
        boy->Likability[size_t(girl->ID)] = int16_t(c.liking);
        Do(c.tile);
        Frames(30);
        const Vec3 way = boy->object->Position() - girl->object->Position();
        EXPECT_EQ(boy->LikingOf(girl->ID), c.after);
        // Compared on the ground plane, so a small difference in height does not count.
        EXPECT_NEAR(Length(Level(way)), c.gap, 0.03f);
        Frames(30 * 4);
        // The hug ends at 0.54, so more than 0.6 shows that they stepped apart again.
        EXPECT_GT(Distance(boy->object->Position(), girl->object->Position()), 0.6f);
        EXPECT_TRUE(CanTalk());
    }
}

TEST_F(TalkTest, FriendsSpareSomeMoneyAndThePlayerIsTold) {
    // A liking of 10 yields nothing, one of 40 yields 100, and a purse with only 3 in it gives
    // those 3, so it can't fall below zero.
    constexpr struct {
        int purse, liking, gift;
    } kCases[] = {{2000, 9, 0}, {2000, 10, 0}, {0, 40, 0}, {3, 40, 3}, {2000, 40, 100}};
    for (const auto& c : kCases) {
        boy->Money = c.purse;
        // Set for each row, so that asking again and again does not sour the later ones.
        boy->isMood = 10;
        boy->Likability[size_t(girl->ID)] = int16_t(c.liking);
        girl->Money = 500;
        ReplyTo({"お金ちょうだい。"}, *girl, *boy);
        EXPECT_EQ(girl->Money, 500 + c.gift);
        EXPECT_EQ(boy->Money, c.purse - c.gift);
    }
    Frames(2);
    EXPECT_TRUE(CanClick("messages"));
    const std::string& told = game.layers.Find<ui::Text>("messages")->text;
    EXPECT_TRUE(told.ends_with("Got 100 yen!"));
    // The three rows without a gift must leave no message behind.
    EXPECT_EQ(told.find("Got 0 yen"), told.npos);
    Press("Talk");
    EXPECT_FALSE(game.layers.Find("messages")->active) << "across the boy's face";
}

TEST_F(TalkTest, AnimalsAnswerInTheirOwnVoicesAndNobodyAsksThemForMoneyOrPraisesTheirHair) {
    constexpr struct {
        const char *path, *cry;
    } kCases[] = {{"Animal/Blitz", "Neigh!"},  {"Scene/Pig", "Oink."},
                  {"Scene/Cow", "Moo."},       {"Scene/Dog", "Woof!"},
                  {"Scene/Chicken", "Cluck!"}, {"Scene/SheepBaby", "Baa."},
                  {"Scene/Kitten_Mikan", "M"}}; // Mew! or Mrrp!
    // The acts are called directly, as animals stand 3 away and no menu is needed. They speak to
    // whoever g_Status names, so that is set before the first call.
    constexpr void (TalkManager::*kActs[])() = {&TalkManager::Hello, &TalkManager::Comeon,
                                                &TalkManager::Apologize, &TalkManager::ByeBye};
    TalkManager& talk = *TalkManager::Instance();
    for (const auto& [path, cry] : kCases) {
        SCOPED_TRACE(path);
        Object& animal = AddCharacter(game.world.Add("Animals"), path, kHere + Vec3{0, 0, 3});
        Frames(2);
        auto& status = *animal.Get<CharacterStatus>();
        const auto expectCry = [&] {
            EXPECT_TRUE(LineOf(status).starts_with(cry)) << LineOf(status);
        };
        talk.g_Status = status;
        for (const int liking : {-9, 0, 45}) {
            status.isMood = 0;
            for (const auto act : kActs) {
                // Set before each act, because the one before may have moved it.
                status.Likability[size_t(girl->ID)] = int16_t(liking);
                (talk.*act)();
                expectCry();
            }
            // Whatever else is drawn for an animal is also said to it, and the answer must still
            // begin with its own cry.
            for (const Remark& remark : DrawTalkLines(status)) {
                EXPECT_NE(remark.words, "お金ちょうだい。");
                EXPECT_NE(remark.words, "今日の髪型良いね。");
                ReplyTo(remark, *girl, status);
                expectCry();
            }
        }
        animal.Get<ChatEvent>()->OnDamage(girl->object.Get(), 1, {});
        expectCry();
        animal.Destroy();
    }
}

TEST_F(TalkTest, SwimmersHearNothingOfLacesSocksAndHair) {
    const auto offered = [&] {
        std::set<std::string> words;
        // Lines come at random, so 200 draws are gathered to make both presence and absence
        // meaningful.
        for (int i = 0; i < 200; ++i)
            for (const Remark& remark : DrawTalkLines(*boy)) words.insert(remark.words);
        return words;
    };
    const char* const kOfClothes[] = {"今日の髪型良いね。", "お前バカだろ。", "足短いよね",
                                      "アンコウみたいな顔してるね"};
    // Dressed first, as the swimwear is not taken off again. That round also shows that the four
    // lines are offered at all.
    for (const bool swims : {false, true}) {
        if (swims) CharacterBaseManager::Instance()->ChangeCloth(*boy->object, Cloth::Swim);
        const std::set<std::string> words = offered();
        for (const char* line : kOfClothes) EXPECT_EQ(words.contains(line), !swims) << line;
    }
}

TEST_F(TalkTest, AChatOffersFiveDifferentLinesWhileTimeStandsStill) {
    Press("Talk");
    const double opened = game.clock.Seconds;
    Click("talk.Talk");
    Frames(10);
    // Compared exactly, since not even a fraction of a second may pass while the player reads.
    EXPECT_EQ(game.clock.Seconds, opened);
    const std::vector<Remark>& lines = TalkManager::Instance()->TalkList;
    EXPECT_EQ(std::set(lines.begin(), lines.end()).size(), 5u);
    // Index 2 is left out: it is the one place where a line may carry a topic.
    for (const size_t i : {0, 1, 3, 4}) EXPECT_EQ(lines[i].topic, "") << "a question at " << i;
}

TEST_F(TalkTest, ADoctorHealsWhoCanPay) {
    auto& voice = *boy->object->Get<ChatEvent>();
    auto& health = *girl->object->Get<Health>();
    // The label carries the price. One yen short buys nothing and costs nothing, somebody already
    // at full health isn't charged, and a label without a price heals for free.
    const struct {
        const char* label;
        float health;
        int money, moneyAfter;
        bool isHealed;
    } kCases[] = {{"HEAL ￥3000", 10, 2999, 2999, false},
                  {"HEAL ￥3000", 10, 3000, 0, true},
                  {"HEAL ￥3000", health.m_MaxHealth, 3000, 3000, true},
                  {"HEAL", 10, 0, 0, true}};
    for (const auto& each : kCases) {
        voice.TalkOther = each.label;
        girl->Money = each.money;
        health.SetHealthAmount(each.health);
        Do(each.label);
        EXPECT_EQ(girl->Money, each.moneyAfter);
        EXPECT_EQ(health.m_CurrentHealth == health.m_MaxHealth, each.isHealed);
    }
}

TEST_F(TalkTest, MindingTheShopTakesNoHourAndPaysMoreToWhoWatchesAllOfTheTelevision) {
    boy->object->Get<ChatEvent>()->TalkOther = "アルバイト";
    // Closing early earns 200, waiting through 1830 frames earns 2500.
    for (const auto& [isPatient, wage] : {std::pair{false, 200}, {true, 2500}}) {
        girl->Money = 0;
        const double begun = game.clock.Seconds;
        Do("アルバイト", "answer1");
        Frames(2);
        EXPECT_LT(game.clock.Seconds - begun, 60);
        // Nothing is paid in advance; the wage comes when the watching ends.
        EXPECT_EQ(girl->Money, 0);
        if (isPatient)
            Frames(30 * 61);
        else
            Click("close");
        Frames(2);
        EXPECT_EQ(girl->Money, wage);
        EXPECT_TRUE(System().controls->AreGiven());
    }
}

TEST_F(TalkTest, TheCatGodRaisesWhoHasFallen) {
    constexpr int kStroller = 1;
    CharacterStatus* fallen = nullptr;
    // The scene has to hold a character with this ID, because `fallen` is used unchecked below.
    for (CharacterStatus* each : game.world.FindAll<CharacterStatus>())
        if (each->ID == kStroller) fallen = each;
    boy->object->Get<ChatEvent>()->TalkOther = "復活";
    girl->Money = 6000;
    Do("復活");
    // Asked first while everybody is alive, to hear that there is nobody to raise.
    EXPECT_TRUE(IsSaid(Localize::FindChat("復活させるやつがいないぞ。")));
    // Switched off before the death, so that the body is not brought back by itself.
    fallen->object->Get<CharacterRespawner>()->SetEnabled(false);
    fallen->object->Get<Health>()->InstantDeath();
    Frames(60);
    Do("復活", "answer1");
    Frames(30);
    // Of the 6000, only the second request took its 5000.
    EXPECT_EQ(girl->Money, 1000);
    EXPECT_TRUE(fallen->object->Get<Health>()->IsAlive());
}

TEST_F(TalkTest, WhoHasAMatterComesToItFirstAndSaysWhatIsNotOpenToday) {
    boy->object->name = "Zeruv";
    boy->object->Add<ChatLongSetting>();
    // The long text comes in place of the usual tiles, and seeing it is enough for the trophy.
    Press("Talk");
    EXPECT_TRUE(CanClick("long text"));
    EXPECT_FALSE(CanClick("talk.Hello"));
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::FindZeruvDuru));
    Click("close");
    // Closing must not use the matter up: the second talk offers it again, and its first answer
    // gets the refusal for today.
    Press("Talk");
    Click("answer1");
    EXPECT_TRUE(IsSaid(Localize::FindChat("ごめんね、今日はお休みなんだ。")));
}

} // namespace
