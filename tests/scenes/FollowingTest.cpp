// A friend goes along with the player through the town.
#include "npc/following/Following.h"
#include "Guide.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/Companions.h"
#include "actions/EatTrigger.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/OwnSize.h"
#include "characters/People.h"
#include "characters/WearsOff.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "core/places/Walls.h"
#include "core/population/Population.h"
#include "creator/CharaLook.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/homes/Bedrooms.h"
#include "npc/homes/Threshold.h"
#include "npc/school/InClass.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/items/ItemManager.h"
#include "props/shops/Purchase.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/horses/RideableObject.h"

#include <map>
#include <set>

namespace {

// Brings friends to the player, lets them follow, and checks where they stand, sit, sleep, wait or
// take their leave while the player walks, enters rooms or skips hours. The helpers work on the
// player and on mate, so a test about somebody else replaces mate, and mind where it uses that. A
// friend joins by being asked in a talk, by DefendStart, TagAlong or a call, and DefendEnd parts
// them, often between rounds so that none begins with the friend of the last. Thirty frames are a
// second.
constexpr Vec3 kYard{40, 0, 120};

class FollowingTest : public TownTest {
protected:
    FollowingTest() {
        player = System().m_Character;
        mate = System().ChangeCharacter[0];
        mind = mate->Get<CharacterAI>();
    }
    // The friend stands in front, and is asked.
    void Ask(const char* tile, Vec3 at, float yaw = 180) {
        Put(at, yaw);
        auto& controller = *mate->Get<CharacterController>();
        controller.SetPosition(player->ToWorld({0, 0, 1.2f}));
        // Half a turn from the player's own direction, so that the two face each other.
        controller.SetRotation(Turned({0, yaw + 180, 0}));
        InterruptFor(*mate->Get<CharacterAI>(), 1); // may be on a stroll
        auto& status = *mate->Get<CharacterStatus>();
        // Indexed by whoever is liked: this is how much the friend likes the player, not the other
        // way round.
        status.Likability[size_t(player->Get<CharacterStatus>()->ID)] = 40;
        Frames(20);
        Press("Talk");
        Click(tile);
        Frames(30);
    }
    void StrollUntilTheBell() { // with a best friend, and a little longer
        game.JumpTo("Mon 09:36");
        Put({86.6f, 0, 82.3f}, 0);
        mate = game.world.Find("MobGirl_20");
        mind = mate->Get<CharacterAI>();
        mate->SetActive(true);
        mate->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
        // TagAlong and not DefendStart with true, since a friend who was asked would stay through
        // the bell.
        TagAlong(*mind, *player);
    }
    std::vector<Ref<Object>> TakeManyAlong() const {
        std::vector<Ref<Object>> friends;
        for (const char* number : {"01", "10", "16", "20", "34", "36", "46", "57"}) {
            // Some of them may be switched off at this hour, so they are sought among all and then
            // switched on.
            Object& who = *game.world.Find(std::string("MobGirl_") + number, Among::All);
            who.SetActive(true);
            who.Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
            DefendStart(*who.Get<CharacterAI>(), *player, true);
            friends.push_back(who);
        }
        return friends;
    }
    void StandUp() {
        game.input.SetAxis("Vertical", -1); // on a ride this takes a moment
        // Up to a second for the player to leave the seat, and then two more in which the friends
        // can get up too.
        for (int i = 0; i < 30 && player->Get<Sit>()->m_Active; ++i) Frames(1);
        game.input.SetAxis("Vertical", 0);
        Frames(60);
    }
    // Seen from above: the friend is nearer to the camera than the player, and within about 8
    // degrees of the line to them, as the cosine of 8 degrees is 0.99.
    bool HidesThePlayer() const {
        const Vec3 eye = System().cameras->m_CameraController->object->Position();
        const Vec3 way = Level(mate->Position() - eye), sight = Level(player->Position() - eye);
        return Length(way) < Length(sight) && Dot(Normalize(way), Normalize(sight)) > 0.99f;
    }
    static bool IsWithin(const char* room, const Object& who) {
        return IsIn(room, who.Position() + Vec3{0, 1, 0}); // feet are a hair below the floor
    }
    // Height counts too, so a friend on another floor is not near.
    float Apart() const { return Distance(player->Position(), mate->Position()); }
    // Hides the free function At of the clock within these tests, which is why they write ::At for
    // an hour. The name has to exist in the world, as nothing is checked here.
    template <class T> T& At(const char* place) const {
        return *game.world.Find(place)->template GetBelow<T>();
    }

    Guide guide{game};
    Ref<Object> player, mate;
    Ref<CharacterAI> mind;
};

// Whether he goes along, is led by the hand, or is called from far away.
TEST_F(FollowingTest, AllWhoComeAlongTakeTheirTurnToTalk) {
    Put(kYard, 0);
    // Counts up with each friend: -1, 0 and 1 put the three side by side behind the player.
    float aside = -1;
    for (const char* name : {"MobGirl_01", "MobBoy_02", "MobBoy_17"}) {
        const auto pupils = StudentManager::Instance()->Pupils();
        Object& friendly = **std::ranges::find(pupils, name, &Object::name);
        friendly.SetActive(true);
        friendly.Get<CharacterController>()->SetPosition(player->ToWorld({aside++, 0, -0.8f}));
        DefendStart(*friendly.Get<CharacterAI>(), *player, true);
    }
    // A set for each name, so a bubble that is seen in many samples counts once. Whoever never
    // speaks gets an empty set below and fails with 0.
    std::map<std::string, std::set<std::string>> said;
    for (int i = 0; i < 30 * 120; i += 10) {
        // Three samples a second are enough, as a line stays longer than that.
        Frames(10);
        for (const ChatHP_UI& bubble : System().bubbles->chatUI)
            if (!bubble.IsFree()) said[bubble.m_Character->name].insert(bubble.ChatText);
    }
    for (const char* name : {"MobGirl_01", "MobBoy_02", "MobBoy_17"})
        EXPECT_GE(said[name].size(), 2) << name;
}

TEST_F(FollowingTest, ABoyWaitsBeforeTheRoomsWhereGirlsChangeAndBathe) {
    ASSERT_EQ(mate->Get<CharacterStatus>()->Sex, 0);
    constexpr struct {
        const char* name;
        Vec3 outside, inside;
    } kRooms[] = {{"ReservedRoom_Girls", {138.6f, 0.8f, 102}, {138.6f, 0.8f, 92}},
                  {"ReservedRoom_Plum", {-31, 0.3f, -6.5f}, {-30, 0.3f, -12.5f}}};
    for (const auto& room : kRooms)
        for (const char* tile : {"talk.Comeon", "talk.HoldHands", "phone"}) {
            SCOPED_TRACE(std::string(room.name) + " " + tile);
            // A string on one side makes this compare the letters and not two addresses.
            const bool isCalled = tile == std::string("phone");
            Ask(isCalled ? "talk.Comeon" : tile, room.outside);
            if (isCalled) {
                // The friend is gained by asking, then parted and sent far away, so that the call
                // alone can bring him once the player is inside.
                DefendEnd(*mind);
                mate->Get<CharacterController>()->SetPosition({82, 0, -60});
                Frames(30);
            }
            ASSERT_TRUE(guide.LeadTo(room.inside));
            // The call is made only in the round of the phone; the others stop at the first half.
            ASSERT_TRUE(!isCalled ||
                        StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
            Frames(30 * 8);
            EXPECT_FALSE(IsWithin(room.name, *mate));
            EXPECT_TRUE(IsWithin(room.name, *player)) << "and she is let in";
            EXPECT_FALSE(mind->isHoldHands);
            // Joins him again, because a hand that was let go at the door does not by itself mean
            // that he follows.
            DefendStart(*mind, *player, true);
            ASSERT_TRUE(guide.LeadTo(room.outside));
            Frames(30 * 5);
            EXPECT_LT(Apart(), 2.5f) << "and comes along again";
        }
}

TEST_F(FollowingTest, ABoyWaitsBeforeTheBathroomAtHomeWhileAGirlIsInThere) {
    constexpr struct {
        const char* room;
        Vec3 outside, inside;
    } kRooms[] = {{"home_b_bath", {45.5f, 0.35f, -47}, {47.1f, 0.35f, -41.5f}},
                  {"home_a_bath", {25.5f, 0.35f, -97}, {27.9f, 0.35f, -107}},
                  {"home_c_kitchen", {80.6f, 0.35f, -109}, {84.1f, 0.35f, -115.3f}}};
    const Ref<Object> boy = mate, girl = game.world.Find("MobGirl_20", Among::All);
    for (const auto& room : kRooms)
        for (const Ref<Object>& each : {boy, girl}) {
            SCOPED_TRACE(std::string(room.room) + " " + each->name);
            // Ask works on mate. mind still belongs to the boy, so the rest of the round goes
            // through mate.
            mate = each;
            mate->SetActive(true);
            Ask("talk.Comeon", room.outside);
            ASSERT_TRUE(guide.LeadTo(room.inside));
            Frames(30 * 5);
            // Both expectations in one: the girl has to be beside the player, and the boy must not
            // be.
            EXPECT_EQ(Apart() < 2.5f, each == girl);
            ASSERT_TRUE(guide.LeadTo(room.outside));
            Frames(30 * 5);
            EXPECT_LT(Apart(), 2.5f) << "and comes along again";
            // Parted and sent to the yard, so that this one neither follows nor stands in the way
            // in the next round.
            DefendEnd(*mate->Get<CharacterAI>());
            mate->Get<CharacterController>()->SetPosition(kYard);
        }
}

TEST_F(FollowingTest, GrownUpsGoOnFootWhereMatesSitBehindThePlayer) {
    Put({188, 0, 38}, 0); // horses are only there from near
    const std::pair<Ref<Object>, Vec3> mounts[] = {
        {game.world.FindFirst<RideableObject>(Among::All)->object, {-1.1f, 0, 0.2f}},
        {game.world.FindFirst<BikeControl>(Among::All)->object, {1.2f, 0, 0}}};
    for (const auto& [mount, side] : mounts)
        for (const char* name : {"MobGirl_20", "MobMan_Kocho_125", "MobMan_Keikan_135"}) {
            SCOPED_TRACE(mount->name + " " + name);
            mate = game.world.Find(name, Among::All);
            mate->SetActive(true);
            // Turned towards the mount from either side: at -1.1, on its left, a quarter turn to
            // the right faces it, and at 1.2 a quarter turn to the left.
            Put(mount->ToWorld(side), mount->Angles().y + (side.x < 0 ? 90 : -90));
            DefendStart(*mate->Get<CharacterAI>(), *player, true);
            mate->Get<CharacterController>()->SetPosition(player->ToWorld({0, 0, -1}));
            // Tries until the hands are taken by reins or handlebars, which shows that the player
            // has mounted.
            for (int i = 0; i < 60 && HasFreeHands(*player); ++i) Press("Action"), Frames(5);
            Frames(30 * 4);
            ASSERT_FALSE(HasFreeHands(*player));
            // The pupil sits behind the player, and the two grown-ups stay on their feet, yet all
            // have to keep within four metres.
            EXPECT_EQ(mate->Get<Sit>()->m_Active, !IsGrownUp(*mate));
            EXPECT_LT(Apart(), 4);
            DefendEnd(*mate->Get<CharacterAI>());
            GetUp(*player);
        }
}

TEST_F(FollowingTest, WhoeverIsPlayedIsShownOutOfTheRoomsOfOthers) {
    constexpr struct {
        int who;
        Vec3 door;
        const char *room, *words;
    } kCases[] = {{1, {129.3f, 0.8f, 100}, "ReservedRoom_Boys", "changingRoom.boys"},
                  {1, {-41, 0.3f, -8}, "ReservedRoom_Pine", "bath.men"},
                  {0, {138.6f, 0.8f, 100}, "ReservedRoom_Girls", "changingRoom.girls"},
                  {0, {-30, 0.3f, -8}, "ReservedRoom_Plum", "bath.women"}};
    for (const auto& each : kCases) {
        // From here on the played one is System().m_Character. The member player keeps pointing to
        // whoever was played at first.
        System().ChangeSelectCharacter(each.who, true);
        Put(each.door, 180);
        // Two seconds straight at the door, into a room that lies towards -z. The words and the
        // place are looked at right after that.
        Walk(2);
        EXPECT_EQ(System().messages->Subtitle(), Localize::FindKey(each.words));
        EXPECT_FALSE(IsWithin(each.room, *System().m_Character)) << each.words;
    }
}

TEST_F(FollowingTest, ABoyInTheArmsIsPutDownBeforeTheRoomWhereGirlsChange) {
    constexpr Vec3 kCorridor{138.6f, 0.8f, 102}, kInside{138.6f, 0.8f, 94};
    ASSERT_EQ(mate->Get<CharacterStatus>()->Sex, 0);
    auto& arms = *player->Get<Carry>();
    // What is carried and how has to be set before StartAbility, which may also refuse: that is
    // what the last lines look for.
    const auto lift = [&] {
        arms.m_CarryObject = mate;
        arms.AnimeNum = Carry::kInArms;
        arms.StartAbility();
    };
    Ask("talk.Comeon", kCorridor);
    lift();
    Frames(30);
    ASSERT_TRUE(arms.m_Active);
    // The player still looks along -z from being asked, so this walk leads from the corridor
    // through the door.
    Walk(3);
    EXPECT_TRUE(IsWithin("ReservedRoom_Girls", *player)) << "she is let in";
    EXPECT_FALSE(arms.m_Active || IsWithin("ReservedRoom_Girls", *mate));
    // Now both the lifting and the refusal happen inside, with no door to pass on the way.
    Put(kInside, 0);
    lift();
    EXPECT_FALSE(arms.m_Active) << "nor is he lifted from inside";
}

TEST_F(FollowingTest, NobodyIsPutDownOrWaitsWhereTheLeaderOnlyPassesADoor) {
    constexpr Vec3 kBefore{122, 0.8f, 98.8f},
        kBehind{134, 0.8f, 98.8f}; // the boys'; both are girls
    mate = game.world.Find("MobGirl_20", Among::All);
    mate->SetActive(true);
    const Carry& arms = *player->Get<Carry>();
    for (const char* tile : {"talk.Comeon", "talk.Carry"}) {
        Ask(tile, kBefore);
        Frames(30);
        // Looked at in each frame of the walk: a friend who stopped for a moment at the door would
        // be back by the end of it.
        guide.onFrame = [&] { EXPECT_FALSE(mate->Get<CharacterAI>()->WaitsOutside); };
        ASSERT_TRUE(guide.LeadTo(kBehind));
        // Taken off again, so that the walk of one round is not watched during the next request.
        guide.onFrame = [] {};
    }
    // Looks at the second round, in which the friend was carried past the door and has to be in
    // the arms still.
    EXPECT_TRUE(arms.m_Active);
}

TEST_F(FollowingTest, TheSettingsSayHowFastAFriendCatchesUpAndHowCloseItComes) {
    Settings& chosen = *SettingManager::Instance();
    Ask("talk.Comeon", kYard, 90);
    // Puts the friend a given way behind the player and returns what is left of it after the given
    // time. The less is left, the faster it came.
    const auto comeFrom = [&](float behind, float seconds) {
        Put(kYard + Vec3{15, 0, 0}, 90);
        mind->MoveWithNavMesh(player->ToWorld({0, 0, -behind}));
        StandTogether(*player);
        Frames(int(30 * seconds));
        return Apart();
    };
    // Starts with the whole 15 metres, so even the slowest has to make more than one metre, and
    // each faster setting has to leave at least another metre less.
    float before = 15;
    for (const float speed : {0.05f, 0.3f, 0.75f}) {
        chosen.FollowSpeed = speed;
        const float left = comeFrom(15, 1.5f);
        EXPECT_LT(left, before - 1) << speed;
        before = left;
    }
    // Just under the first limit: with 0.05 added, the closest setting has to keep more than 0.6
    // metres, and each wider one more than the last did.
    before = 0.55f;
    for (const float distance : {0.3f, 0.5f, 1.f, 1.5f}) {
        chosen.FollowDistance = distance;
        Put(kYard, 90);
        mind->MoveWithNavMesh(player->ToWorld({1, 0, -0.5f}));
        // The distance is taken after a walk and four seconds of rest, when the friend has caught
        // up and stands.
        Walk(3);
        Frames(30 * 4);
        EXPECT_GT(Apart(), before + 0.05f) << distance;
        before = Apart();
    }
}

TEST_F(FollowingTest, AFriendHopsOntoAStageWithoutStepsAndOffAgain) {
    Ask("talk.Comeon", kYard);
    PlacedProps& props = *PlacedProps::Instance();
    props.itemParentType = ItemParentType::Props;
    Object& stage = *props.SetItemObj(*player, 10076); // a cube
    stage.SetLocalScale({5, 1, 5});
    // The cube is one metre high and placed by its middle, so half a metre up puts its top at 1,
    // the height where the player is set below.
    stage.SetPosition(kYard + Vec3{6, 0.5f, 0});
    // Told once size and place are settled, as the walkers have to find a way onto the stage as it
    // now stands.
    TellWalkers(stage);
    Frames(60);
    // First onto the stage and then down to the yard, so the friend has to manage the edge both
    // ways.
    for (const Vec3 at : {Vec3{6, 1, 0}, Vec3{-2, 0, 0}}) {
        Put(kYard + at, 90);
        Frames(30 * 6);
        EXPECT_NEAR(mate->Position().y, player->Position().y, 0.2f) << at.y;
        EXPECT_LT(Apart(), 3) << at.y;
    }
}

TEST_F(FollowingTest, AFriendGetsOutOfTheBathAfterThePlayer) {
    game.JumpTo("Mon 16:30");
    Put({-31.6f, 0.3f, -15}, 180);
    mate = game.world.Find("MobGirl_20", Among::All);
    mate->SetActive(true);
    mate->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
    DefendStart(*mate->Get<CharacterAI>(), *player, true);
    auto& sit = *player->Get<Sit>();
    sit.SetSitObject(&At<SitObject>("sento_bath_w.9"));
    sit.StartAbility();
    // Nobody tells the friend to bathe: it has to follow the player into the water by itself
    // within these seconds.
    Frames(30 * 8);
    ASSERT_TRUE(sit.isSat && mate->Get<Sit>()->isSat);
    StandUp();
    Put({-31.6f, 0.3f, -15.2f}, 180); // close by, and looks back
    Frames(30 * 8);
    EXPECT_LT(Apart(), 2.5f);
}

TEST_F(FollowingTest, WhoeverIsAFriendNoLongerGoesTheirOwnWay) {
    Ask("talk.Comeon", kYard);
    ASSERT_TRUE(IsFollowing(*mind));
    auto& status = *mate->Get<CharacterStatus>();
    const int id = player->Get<CharacterStatus>()->ID;
    // Takes away exactly what there is, so the liking becomes 0. That is still enough to go along,
    // and the single point below it is not.
    status.AddLike(id, -status.LikingOf(id));
    Frames(60);
    EXPECT_TRUE(IsFollowing(*mind)) << "a quarrel is not the end";
    status.AddLike(id, -1);
    Frames(60);
    EXPECT_FALSE(IsFollowing(*mind));
}

TEST_F(FollowingTest, AFriendWhoIsAskedComesAlongFromTheSchoolyardToABedAtHome) {
    Ask("talk.Comeon", {86.6f, 0, 79}, 0);
    ASSERT_TRUE(guide.LeadTo({86.6f, 0, 82.3f}));
    Press("Action");
    Frames(30 * 8);
    EXPECT_TRUE(player->Get<Sit>()->isSat && mate->Get<Sit>()->isSat);
    EXPECT_LT(Apart(), 1) << "on the same bench";
    StandUp();
    EXPECT_FALSE(player->Get<Sit>()->m_Active || mate->Get<Sit>()->m_Active);

    float farthest = 0;
    int frames = 0, hidden = 0;
    // Stays set for all the walks that follow, so farthest covers the whole way home, while hidden
    // is judged after the first stretch.
    guide.onFrame = [&] {
        farthest = std::max(farthest, Apart());
        ++frames;
        hidden += HidesThePlayer();
    };
    ASSERT_TRUE(guide.LeadTo({82, 0, -2}));
    // For a moment the friend may get before the camera, for instance in a bend, but not for a
    // tenth of the way.
    EXPECT_LT(hidden, frames / 10) << "walks beside";
    const Vec3 room{43, 3.7f, -44};
    for (const Vec3 goal : {Vec3{45.5f, 0.35f, -52}, room}) {
        ASSERT_TRUE(guide.LeadTo(goal)) << goal.x << " " << goal.z;
        Frames(120); // up the stairs behind the player
        EXPECT_LT(Apart(), 4) << goal.x << " " << goal.z;
    }
    EXPECT_LT(farthest, 12);

    // The bed nearest to the room. There has to be at least one in the world, as the smallest of
    // none is undefined.
    const SleepObject& bed =
        *std::ranges::min(game.world.FindAll<SleepObject>(), {},
                          [&](auto* each) { return Distance(each->object->Position(), room); });
    // The middle of a bed is no place to walk to, so it is enough to come within 1.2 metres.
    ASSERT_TRUE(guide.LeadTo(bed.object->Position(), 1.2f));
    Press("Action");
    Frames(30 * 20);
    const auto &own = *player->Get<Sleep>(), &its = *mate->Get<Sleep>();
    ASSERT_TRUE(own.m_Active && its.m_Active);
    // Both lie down, each in a bed of their own.
    EXPECT_NE(its.m_SleepObject, own.m_SleepObject);
    EXPECT_LT(Apart(), 12);
}

TEST_F(FollowingTest, AFriendFromAnotherClassLeavesClassmatesTheirChairs) {
    System().clock->JumpBy(*game.clock.Until("Wed 08:02"));
    mate = game.world.Find("MobGirl_40"); // of 2-1
    mind = mate->Get<CharacterAI>();
    // A chair in class 1-1, where the friend of 2-1 has no place of its own.
    auto& chair = At<SitObject>("class_1_1.7");
    Put(chair.object->Position() + Vec3{0, 0, 1}, 180);
    mate->Get<CharacterController>()->SetPosition(player->Position() + Vec3{1, 0, 0});
    DefendStart(*mind, *player, true);
    player->Get<Sit>()->SetSitObject(&chair);
    player->Get<Sit>()->StartAbility();
    Frames(30 * 5);
    EXPECT_TRUE(mate->Get<Sit>()->m_Active) << "while nobody else needs it";
    // By now the lesson has begun and the class needs its chairs, so the friend has to make room.
    System().clock->JumpBy(*game.clock.Until("Wed 08:40"));
    Frames(30 * 8);
    for (const auto& pupil : StudentManager::Instance()->Classes[0].pupils) {
        // Whoever is not there today cannot sit. All others have to be on the very chair that is
        // theirs, not just on any.
        if (!pupil.object || !pupil.object->IsActive()) continue;
        const auto& sit = *pupil.object->Get<Sit>();
        EXPECT_TRUE(sit.m_Active && sit.m_SitObject == pupil.object->Get<CharacterStatus>()->MySeat)
            << pupil.object->name;
    }
}

// Their own day is still at last night, as they have been with the player since.
TEST_F(FollowingTest, AFriendOfThePlayersClassStaysInItsLessonHoweverManyOthersComeAlong) {
    game.JumpTo("Mon 20:00");
    Put({86.6f, 0, 78}, 0);
    const Ref<Object> classmate = game.world.Find("MobBoy_02", Among::All);
    const std::array<Ref<Object>, 4> friends = {
        game.world.Find("MobGirl_20", Among::All), game.world.Find("MobBoy_17", Among::All),
        game.world.Find("MobGirl_40", Among::All), classmate};
    // They join on the evening before and are not parted, so the jump to the next morning finds
    // them still with the player.
    for (const Ref<Object>& who : friends) {
        who->SetActive(true);
        DefendStart(*who->Get<CharacterAI>(), *player, true);
    }
    game.JumpTo("Tue 09:41");
    auto& chair = At<SitObject>("class_1_1.7");
    Put(chair.object->Position() + Vec3{0, 0, 1}, 180);
    // The classmate starts 8 metres away and the others within one, so the others reach the free
    // chairs first. The classmate's own has to be left for the lesson all the same.
    for (const Ref<Object>& who : friends)
        who->Get<CharacterController>()->SetPosition(
            player->Position() + Vec3{0, 0, who == classmate ? 8.f : 0.8f}); // in the corridor
    player->Get<Sit>()->SetSitObject(&chair);
    player->Get<Sit>()->StartAbility();
    Frames(30 * 20);
    EXPECT_TRUE(IsFollowing(*classmate->Get<CharacterAI>()));
    EXPECT_TRUE(classmate->Get<Sit>()->isSat);
}

TEST_F(FollowingTest, AFriendWhoShootsFromBehindThePlayerDoesNotHurtThem) {
    game.JumpTo("Sun 16:00");
    Put({82, 0, 34}, 0);
    mate = game.world.Find("MobBoy_09", Among::All); // has a blaster
    Object& foe = *game.world.Find("MobBoy_11", Among::All);
    // The friend is two metres behind the player and the foe three metres ahead, so the player
    // stands right in the line of fire.
    for (const auto& [who, ahead] : {std::pair{&*mate, -2.f}, {&foe, 3.f}}) {
        who->SetActive(true);
        who->Get<CharacterController>()->SetPosition(player->ToWorld({0, 0, ahead}));
    }
    DefendStart(*mate->Get<CharacterAI>(), *player, true);
    Frames(5);
    // The blow is dealt in the foe's name, which gives the friend somebody to shoot at.
    mate->Get<Health>()->Damage({.amount = 10, .position = mate->Position(), .attacker = &foe});
    Frames(30 * 10);
    // The foe has to be hurt, or the unhurt player below would prove nothing.
    EXPECT_LT(foe.Get<Health>()->m_CurrentHealth, foe.Get<Health>()->m_MaxHealth);
    EXPECT_EQ(player->Get<Health>()->m_CurrentHealth, player->Get<Health>()->m_MaxHealth);
}

TEST_F(FollowingTest, NobodyWhoFindsNoSeatGoesThroughTheWallOrUpstairsToOne) {
    game.JumpTo("Sun 16:00");
    const auto friends = TakeManyAlong();
    for (const char* place : {"sento_hall.1", "home_c_living.7", "syodou.7"}) {
        auto& seat = At<SitObject>(place);
        Put(seat.object->ToWorld({0, 0, 0.8f}), 0);
        // All start on the player's own spot, so whoever is in another room at the end went there
        // while looking for a seat.
        for (const Ref<Object>& who : friends)
            who->Get<CharacterController>()->SetPosition(player->Position());
        Frames(30 * 4);
        player->Get<Sit>()->SetSitObject(&seat);
        player->Get<Sit>()->StartAbility();
        Frames(30 * 10);
        // At this height the points lie within the room. At the feet they could be a hair below
        // its floor.
        constexpr Vec3 kBreast{0, 1, 0}; // metres
        for (const Ref<Object>& who : friends)
            EXPECT_TRUE(IsSameRoom(player->Position() + kBreast, who->Position() + kBreast))
                << place << ' ' << who->name;
        StandUp();
        Frames(30 * 2);
    }
}

TEST_F(FollowingTest, AGrownUpWaitsBeforeAPupilsHomeAndGoesWhenItIsBedtime) {
    mate = game.world.Find("MobMan_Kocho_125");
    mind = mate->Get<CharacterAI>();
    Ask("talk.Comeon", {45.5f, 0, -60}, 180);
    ASSERT_TRUE(IsFollowing(*mind));
    const Vec3 room{43, 3.7f, -44};
    // Throws away what is on show, so that only words said from here on can count.
    System().bubbles->chatUI = {};
    ASSERT_TRUE(guide.LeadTo({45.5f, 0.35f, -52}));
    EXPECT_TRUE(std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
        return !bubble.IsFree() && bubble.m_Character == mate;
    })) << "says so";
    ASSERT_TRUE(guide.LeadTo(room));
    Frames(30 * 8);
    // The street lies towards smaller z, so whoever stays below this has not passed the front
    // door.
    constexpr float kDoor = -54;
    EXPECT_LT(mate->Position().z, kDoor);
    // Waiting is not parting: the grown-up still belongs to the player until she goes to bed.
    EXPECT_TRUE(IsFollowing(*mind));
    const SleepObject& bed =
        *std::ranges::min(game.world.FindAll<SleepObject>(), {},
                          [&](auto* each) { return Distance(each->object->Position(), room); });
    ASSERT_TRUE(guide.LeadTo(bed.object->Position(), 1.2f));
    Press("Action");
    Frames(30 * 2);
    ASSERT_TRUE(player->Get<Sleep>()->m_Active);
    // Two seconds in bed are enough to end it, without a word from the player.
    EXPECT_FALSE(IsFollowing(*mind));
}

TEST_F(FollowingTest, WhoeverIsWhereTheyShouldWaitOutsideGoesOut) {
    constexpr struct {
        const char *who, *room;
        Vec3 there;
    } kCases[] = {{"MobMan_Kocho_125", "Home_B", {43, 3.7f, -44}},
                  {"MobMan_Keikan_135", "Home_C", {80.5f, 0.35f, -109}},
                  {"MobBoy_17", "home_b_bath", {47.1f, 0.35f, -41.5f}}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.who);
        mate = game.world.Find(each.who, Among::All);
        mate->SetActive(true);
        // The player is already in the room, and the friend is put there too, so there is no door
        // on the way at which it could have stopped.
        Put(each.there, 0);
        DefendStart(*mate->Get<CharacterAI>(), *player, true);
        mate->Get<CharacterController>()->SetPosition(player->ToWorld({0, 0, -0.8f}));
        Frames(30 * 12);
        EXPECT_FALSE(IsWithin(each.room, *mate));
        // Going out must not be mistaken for leaving: outside it waits as a friend.
        EXPECT_TRUE(IsFollowing(*mate->Get<CharacterAI>()));
        DefendEnd(*mate->Get<CharacterAI>());
    }
}

TEST_F(FollowingTest, AFriendWhoHasGrownWaitsBeforeTheHouseAndComesInToBed) {
    mate = game.world.Find("MobGirl_20", Among::All);
    mate->SetActive(true);
    Ask("talk.Comeon", {45.5f, 0, -62});
    mate->Get<CharacterStatus>()->ChangeSizeBig(false);
    // Lets the growth end by itself later. Until then the friend is too big for the house.
    WearsOff::Begin(*mate);
    Frames(30 * 4);
    ASSERT_TRUE(guide.LeadTo({43, 3.7f, -44}, 1));
    Frames(30 * 5);
    // Still grown, on the level of the street and not in the hall: it has followed as far as the
    // house and no farther.
    EXPECT_TRUE(HasGrown(*mate));
    EXPECT_NEAR(mate->Position().y, 0, 0.3f);
    EXPECT_FALSE(IsWithin("home_b_hall", *mate));
    game.JumpTo("Mon 22:30");
    // The player is laid into bed directly, as the way there is not the matter here. Within half a
    // minute the friend has to be of its usual size, inside and asleep.
    player->Get<Sleep>()->BeLaidIn(At<SleepObject>("home_b_girl.0"));
    Frames(30 * 30);
    EXPECT_FALSE(HasGrown(*mate));
    EXPECT_TRUE(mate->Get<Sleep>()->m_Active);
}

TEST_F(FollowingTest, WhoeverIsCalledIsThereAtOnceThoughAWallIsCloseBehindThePlayer) {
    for (const char* room :
         {"home_a_living", "home_b_hall", "home_b_living", "home_c_hall", "cafe_in", "trade_in",
          "konbini_shop", "cake_in", "class_1_1", "class_2_1", "sushi_main", "tower_lobby"})
        for (const float yaw : {0.f, 90.f, 180.f, 270.f}) {
            const Bounds walls = TownMap::Instance()->BoundsOf(room);
            const Vec3 middle = walls.Center(), back = Turned({0, yaw, 0}) * Vec3{0, 0, -20};
            // The middle of the floor may be taken by a table, so the nearest place to walk within
            // two metres serves. A room without one is left out.
            const auto ground = game.navigation.Nearest({middle.x, walls.lo.y, middle.z}, 2);
            if (!ground) continue;
            // Back to the yard before each call, so that being near afterwards can come from
            // nothing but the call.
            mate->Get<CharacterController>()->SetPosition(kYard);
            // The ray runs from the middle against the line of sight for up to 20 metres and ends
            // where the floor does, which leaves the player with their back close to a wall.
            Put(game.navigation.Ray(*ground, *ground + back).end, yaw);
            ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
            // No frame has passed since the call, so the friend has to be placed by the call
            // itself.
            EXPECT_LT(Apart(), 8) << room << " " << yaw;
            DefendEnd(*mind);
        }
}

TEST_F(FollowingTest, AFriendWhomSomebodyCarriesIsPutDownWhenSheIsCalled) {
    mate = game.world.Find("MobGirl_20", Among::All);
    auto& carry = *System().ChangeCharacter[0]->Get<Carry>();
    for (const bool isHidden : {false, true}) {
        carry.m_CarryObject = mate;
        carry.StartAbility();
        ASSERT_TRUE(carry.m_Active);
        // Whoever carries her may be switched off and then gets no frames of their own. She has to
        // be freed even so.
        carry.object->SetActive(!isHidden);
        Put(kYard, 0);
        ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()))
            << isHidden;
        Frames(30);
        EXPECT_FALSE(carry.m_Active);
        EXPECT_LT(Apart(), 5);
        EXPECT_TRUE(mate->IsActive());
        DefendEnd(*mate->Get<CharacterAI>());
        // Switched on again for whatever comes next, as the round with the hidden carrier is the
        // last.
        carry.object->SetActive(true);
    }
}

TEST_F(FollowingTest, OneLineNamesAllWhoWaitOutsideAndOneNoticeAllWhoGoHomeFromThere) {
    const std::array<Ref<Object>, 3> friends = {game.world.Find("MobMan_Pan_147"),
                                                game.world.Find("MobMan_Kocho_125"),
                                                game.world.Find("MobMan_Keikan_135")};
    // True only if the names of all three are in the same text, so three lines one after the other
    // would not do.
    const auto namesAll = [&](const std::string& words) {
        return std::ranges::all_of(friends, [&](const Ref<Object>& each) {
            return words.find(Localize::GetName(*each->Get<CharacterStatus>())) != words.npos;
        });
    };
    game.JumpTo("Mon 21:56");
    Put({45.5f, 0, -57}, 180);
    for (const Ref<Object>& each : friends) {
        each->SetActive(true);
        each->Get<CharacterController>()->SetPosition(player->ToWorld({0, 0, -1.5f}));
        DefendStart(*each->Get<CharacterAI>(), *player, true);
    }
    Frames(30);
    ASSERT_TRUE(guide.LeadTo({45.5f, 0.35f, -49}));
    Frames(30);
    EXPECT_TRUE(namesAll(System().messages->Subtitle())) << System().messages->Subtitle();
    // Eleven minutes of the clock take about 45 seconds, so the four minutes until ten have passed
    // after some 16.
    Frames(30 * 20); // until ten
    player->Get<Sleep>()->BeLaidIn(*game.world.Find("home_b_girl.0")->GetBelow<SleepObject>());
    bool isTold = false;
    // A notice is on show for a while only, so it is looked at once a second. Having seen it once
    // is enough.
    for (int second = 0; second < 25; ++second, Frames(30))
        isTold |= namesAll(System().messages->Notice());
    EXPECT_TRUE(isTold);
}

TEST_F(FollowingTest, AGrownUpWhoIsCalledHomeWaitsBeforeTheDoorAndSaysSo) {
    mate = game.world.Find("MobMan_Pan_147");
    Put({43, 3.7f, -44}, 0); // upstairs
    ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
    Frames(30);
    const std::string& told = System().messages->Subtitle();
    EXPECT_TRUE(told.starts_with("Fukurou Mugikura: ")) << "called upstairs: " << told;
    // Before the house and on the ground, although the call came from a bedroom upstairs.
    constexpr Vec3 kDoorstep{45.5f, 0, -57};
    EXPECT_LT(Distance(mate->Position(), kDoorstep), 4);
}

TEST_F(FollowingTest, WhoeverWasToldToWaitComesAlongAgainByTheHand) {
    constexpr Vec3 kThere{82, 0, 48};
    // Told to wait, the friend counts as no companion, which is where the trouble could begin: the
    // next steps have to undo this.
    Ask("talk.Wait", {82, 0, 40});
    ASSERT_TRUE(CompanionsOf(*player).empty());
    Ask("talk.HoldHands", {82, 0, 40});
    ASSERT_TRUE(mind->isHoldHands);
    // Lets go of the hand again. After that the friend has to follow on foot and not fall back
    // into waiting.
    Press("Action");
    ASSERT_FALSE(mind->isHoldHands);
    ASSERT_TRUE(guide.LeadTo(kThere));
    Frames(30 * 5);
    EXPECT_LT(Apart(), 3);
}

TEST_F(FollowingTest, NobodyStandsAtTheElbowOfAStrangerWhoIsThereAlready) {
    constexpr float kElbows = 0.75f; // metres
    constexpr Vec3 kFrom{82, 0, 34}, kTo{82, 0, 40};
    Ask("talk.Comeon", kFrom, 0);
    Frames(30 * 2);
    ASSERT_TRUE(guide.LeadTo(kTo));
    Frames(30 * 4);
    // Where the friend comes to stand by itself at the end of this walk. The same walk is made
    // again below, now with a stranger on that very spot.
    const Vec3 usual = mate->Position();
    ASSERT_TRUE(guide.LeadTo(kFrom));
    Frames(30 * 4);
    Object& stranger = AddCharacter(game.world.Add("Guests"), "MobMan_Kocho_125", usual);
    // Keeps the stranger where he is, so that it must be the friend who chooses another place.
    stranger.Get<CharacterAI>()->Wait();
    ASSERT_TRUE(guide.LeadTo(kTo));
    Frames(30 * 4);
    EXPECT_LT(Apart(), 3);
    // Farther from the stranger than an elbow's width, and still within three metres of the
    // player.
    EXPECT_GT(Distance(mate->Position(), stranger.Position()), kElbows);
}

TEST_F(FollowingTest, WhoeverWasAskedAlongStaysAndOthersGoToClassAtTheBellAndHomeAtNight) {
    const Vec3 bench{86.6f, 0, 82.3f}, desk{99.7f, 0.8f, 90.7f}; // the player's in 1-1
    // Each row says when and where, whether the friend was asked or only tags along, whether the
    // player sits, and whether the friend is still there at the end. At 09:36 on the bench one who
    // tags along leaves for class, at 10:36 one who was asked stays, and at 11:36 one stays
    // unasked, as the player sits in a lesson.
    const struct {
        const char* time;
        Vec3 place;
        bool isAsked, sits, comesAlong;
    } cases[] = {
        {"Mon 08:36", bench, false, false, false}, {"Mon 09:36", bench, false, true, false},
        {"Mon 10:36", bench, true, false, true},   {"Mon 11:36", desk, false, true, true},
        {"Mon 21:56", bench, false, true, false},  {"Tue 21:56", bench, true, true, true}};
    mate = game.world.Find("MobGirl_20");
    mind = mate->Get<CharacterAI>();
    for (const auto& [time, place, isAsked, sits, comesAlong] : cases) {
        SCOPED_TRACE(time);
        game.JumpTo(time);
        Put(place, 0);
        // The last round may have sent her to class or to bed, so she is fetched to the player's
        // side anew.
        mate->SetActive(true);
        mate->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
        isAsked ? DefendStart(*mind, *player, true) : TagAlong(*mind, *player);
        if (sits) Press("Action");
        bool isHeard = false;               // before it turns away
        for (int i = 0; i < 30 * 45; ++i) { // eleven minutes of the clock
            Frames(1);
            // Has taken her leave but still follows: the goodbye has to be heard in this short
            // while, before she is gone.
            const bool isBeside = IsFollowing(*mind) && Talker::Of(*mate).HasParted();
            isHeard |= isBeside && System().bubbles->IsHeard(*mate);
        }
        // Goodbye is said by those who leave and by nobody who stays.
        EXPECT_EQ(isHeard, !comesAlong);
        EXPECT_EQ(player->Get<Sit>()->m_Active, sits);
        EXPECT_EQ(IsFollowing(*mind), comesAlong);
        if (sits) StandUp();
        DefendEnd(*mind);
    }
}

TEST_F(FollowingTest, WhoeverHasToGoStaysUntilThatHasBeenReadWhateverTheySaidBefore) {
    const std::string stories[] = {"My little brother eats so loudly, you'd think he's a duck.",
                                   "And then the duck came in and ate with him, just as loudly."};
    StrollUntilTheBell();
    // The same voice tells the stories and later the reason, so one could cut off the other.
    ChatEvent& voice = *mind->m_chatEvent;
    for (int i = 0; i < 30 * 45 && IsFollowing(*mind); ++i) {
        // Asks for both stories in each frame until she takes her leave, so there is always
        // something being told when the bell comes.
        for (const std::string& story : stories)
            if (!Talker::Of(*mate).HasParted()) voice.Chat(story);
        Frames(1);
    }
    // Gone, and silent by then: she must not walk off in the middle of her own sentence.
    EXPECT_FALSE(IsFollowing(*mind) || voice.IsSpeaking());
    // Looks for a bubble of hers that is none of the stories and has stood for more than 1, so the
    // reason was not wiped away at once.
    EXPECT_TRUE(std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
        return !bubble.IsFree() && bubble.m_Character == mate && bubble.Age() > 1 &&
               !std::ranges::count(stories, bubble.ChatText);
    })) << "has said why";
}

TEST_F(FollowingTest, WhoeverHasToGoAndIsKeptTalkingGivesOneReason) {
    const std::string story = "The duck? It has its own chair by now, and a bib.";
    StrollUntilTheBell();
    // Whatever she says before she takes her leave is small talk, and so is the story from the
    // start. What is new after that counts as a reason.
    std::set<std::string> smallTalk{story}, reasons;
    for (int i = 0, told = 0; i < 30 * 60 && IsFollowing(*mind); ++i) {
        Frames(1);
        const bool isLeaving = Talker::Of(*mate).HasParted();
        // Up to four answers, one at most in four seconds, and only once she is about to go: each
        // might tempt her to explain herself again.
        if (isLeaving && told < 4 && i % (30 * 4) == 0) mind->m_chatEvent->Answer(story), ++told;
        for (const ChatHP_UI& bubble : System().bubbles->chatUI)
            if (!bubble.IsFree() && bubble.m_Character == mate &&
                !smallTalk.contains(bubble.ChatText))
                (isLeaving ? reasons : smallTalk).insert(bubble.ChatText);
    }
    EXPECT_FALSE(IsFollowing(*mind));
    // A set again, so the same reason in many frames is one. None at all would fail as well as
    // two.
    EXPECT_EQ(reasons.size(), 1u);
}

TEST_F(FollowingTest, HoweverManyComeAlongEachFindsASeat) {
    game.JumpTo("Sun 12:00");
    Put({86.6f, 0, 78}, 0);
    std::vector<Ref<Object>> friends;
    for (const char* name : {"MobBoy_17", "MobGirl_20", "MobBoy_35", "MobGirl_36"}) {
        friends.push_back(game.world.Find(name));
        friends.back()->SetActive(true);
        friends.back()->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
        DefendStart(*friends.back()->Get<CharacterAI>(), *player, true);
    }
    // Five people need a seat here, so those who find none on the bench have to look for another
    // close by.
    ASSERT_TRUE(guide.LeadTo({86.6f, 0, 82.3f})); // before a bench
    Press("Action");
    Frames(30 * 15);
    EXPECT_TRUE(player->Get<Sit>()->isSat);
    // isSat and not m_Active: they have to have arrived on the seat, not merely be on their way
    // down.
    for (const Ref<Object>& who : friends) EXPECT_TRUE(who->Get<Sit>()->isSat) << who->name;
    StandUp();
}

TEST_F(FollowingTest, WhoeverSatFartherOffComesBackOnceThePlayerGetsUp) {
    auto &own = At<SitObject>("sento_hall.0"), &its = At<SitObject>("sento_hall.2");
    Put(own.object->Position() + Vec3{0, 0, -0.8f}, 0);
    DefendStart(*mind, *player, true);
    Frames(30 * 6); // it stands there, too
    // The friend is put on a farther seat by hand, which it would hardly choose while a nearer one
    // is free.
    for (const auto& [who, seat] : {std::pair{player, &own}, {mate, &its}}) {
        who->Get<Sit>()->SetSitObject(seat);
        who->Get<Sit>()->StartAbility();
    }
    Frames(30 * 6);
    ASSERT_TRUE(mate->Get<Sit>()->isSat);
    // Makes sure that the seats are really far apart. Otherwise the friend would be near at the
    // end without having moved.
    ASSERT_GT(Apart(), 5);
    // The player does not walk off, so nothing but the getting up can call the friend back.
    player->Get<Sit>()->StopAbility(); // and stays there
    Frames(30 * 8);
    EXPECT_LT(Apart(), 2.5f);
}

TEST_F(FollowingTest, AtNightGirlsAndBoysSleepInRoomsOfTheirOwnAndWhoeverFindsNoneLeavesByTheDoor) {
    // With a guest room, or a second bedroom, all four stay. Without one only the girls do, since
    // the player is a girl, and the boys have to leave.
    const struct {
        const char* time;
        Vec3 room;
        bool hasGuestRoom;
    } cases[] = {{"Sun 21:56", {43, 3.8f, -42}, true},
                 {"Mon 21:56", {23.5f, 0.4f, -104}, false},
                 {"Tue 21:56", {79, 3.8f, -110}, true},
                 {"Wed 21:56", {791, 27, 1475}, false}}; // of the hotel on the lake
    const std::array<Ref<Object>, 4> friends = {
        game.world.Find("MobBoy_17"), game.world.Find("MobGirl_20"), game.world.Find("MobBoy_35"),
        game.world.Find("MobGirl_36")};
    // Counted before anybody sleeps, as beds may be added for the guests and have to be gone again
    // later.
    const size_t beds = game.world.FindAll<SleepObject>().size();
    for (const auto& [time, room, hasGuestRoom] : cases) {
        SCOPED_TRACE(time);
        game.JumpTo(time);
        Put(room, 0);
        for (const Ref<Object>& who : friends) {
            who->SetActive(true);
            who->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
            DefendStart(*who->Get<CharacterAI>(), *player, true);
        }
        // Some eleven minutes, so the clock goes from 21:56 to about 22:07 with the friends still
        // in the room.
        Frames(30 * 45); // until after ten
        SleepObject& bed =
            *std::ranges::min(game.world.FindAll<SleepObject>(), {},
                              [&](auto* each) { return Distance(each->object->Position(), room); });
        player->Get<Sleep>()->BeLaidIn(bed);
        // The longest way that each friend makes within one frame. A walk stays far below a metre,
        // while somebody who is simply moved elsewhere exceeds it.
        std::array<float, 4> farthest{}; // in a frame
        for (int i = 0; i < 30 * 12; ++i) {
            // Places are noted before the frame and compared after it, so the order of the friends
            // has to be the same in both.
            std::array<Vec3, 4> before;
            std::ranges::transform(friends, before.begin(),
                                   [](const Ref<Object>& who) { return who->Position(); });
            Frames(1);
            for (size_t k = 0; k < friends.size(); ++k)
                farthest[k] = std::max(farthest[k], Distance(friends[k]->Position(), before[k]));
        }
        // Begins with the player and grows by one after each friend was checked, so each pair is
        // looked at once and nobody is compared with themselves.
        std::set<const Object*> sleepers = {player.Get()};
        for (size_t k = 0; k < friends.size(); ++k) {
            const Ref<Object>& who = friends[k];
            const auto* sleep = who->Get<Sleep>();
            const bool stays = hasGuestRoom || isGirl(*who); // as the player is one
            // Whoever has to go must do so on foot through the door. Those who stay may be laid
            // into bed.
            EXPECT_TRUE(stays || farthest[k] < 1) << who->name << ": " << farthest[k];
            EXPECT_EQ(sleep && sleep->m_Active, stays) << who->name;
            EXPECT_EQ(IsFollowing(*who->Get<CharacterAI>()), stays) << who->name;
            // Two who stay have to lie more than 0.9 metres apart, which also rules out two in one
            // bed.
            for (const Object* other : sleepers)
                EXPECT_TRUE(!stays || Distance(other->Position(), who->Position()) > 0.9f)
                    << who->name << " lies on " << other->name;
            // A girl and a boy pass if they are more than 8 metres apart or have a wall between
            // them. The line runs 0.9 metres above where they lie, so that it clears the beds.
            for (const Object* other : sleepers)
                EXPECT_TRUE(!stays || isGirl(*other) == isGirl(*who) ||
                            Distance(other->Position(), who->Position()) > 8 ||
                            IsWallBetween(other->Position() + Vec3{0, 0.9f, 0},
                                          who->Position() + Vec3{0, 0.9f, 0}))
                    << who->name << " sleeps in the room of " << other->name;
            sleepers.insert(who.Get());
        }
        // Getting up ends the night for the guests as well. Two frames later their bedding has to
        // be gone.
        player->Get<Sleep>()->StopAbility(true);
        Frames(2);
        EXPECT_EQ(game.world.FindAll<SleepObject>().size(), beds) << "futons are put away";
        for (const Ref<Object>& who : friends) DefendEnd(*who->Get<CharacterAI>());
    }
}

TEST_F(FollowingTest, HoweverManyStayOvernightNobodyStandsInTheDoorway) {
    game.JumpTo("Sun 21:30");
    Put({45.5f, 0, -58}, 0);
    const auto friends = TakeManyAlong();
    auto& bed = *game.world.Find("Beds")->Child("home_b_girl.0")->GetBelow<SleepObject>();
    // A bed cannot be walked to, so the player goes to the nearest free floor within two metres of
    // it.
    guide.LeadTo(*game.navigation.Nearest(bed.object->Position(), 2));
    player->Get<Sleep>()->SetSleepObject(&bed);
    // She lies down by herself here, after the eight have followed her up, so the doorway is as
    // full as it can get.
    player->Get<Sleep>()->StartAbility();
    Frames(30 * 20);
    for (const Ref<Object>& who : friends) EXPECT_TRUE(who->Get<Sleep>()->m_Active) << who->name;
}

TEST_F(FollowingTest, WhoeverFindsNoRoomInASmallHallIsNotFetchedAgainAndAgain) {
    Put({45.5f, 0, -59}, 0);
    const auto friends = TakeManyAlong();
    guide.LeadTo({45.6f, 0.35f, -52.2f});
    // Somebody left outside may be fetched once in these eight seconds. Counting begins after
    // that.
    Frames(30 * 8);
    int jumps = 0;
    // More than a metre in one frame would be over 30 metres a second, which nobody walks. So each
    // such step is a jump, and in twenty seconds there must be none.
    for (int i = 0; i < 30 * 20; ++i) {
        std::vector<Vec3> before;
        for (const Ref<Object>& who : friends) before.push_back(who->Position());
        Frames(1);
        for (size_t k = 0; k < friends.size(); ++k)
            jumps += Distance(friends[k]->Position(), before[k]) > 1;
    }
    EXPECT_EQ(jumps, 0);
}

TEST_F(FollowingTest, WhoeverTheLiftHasLeftRightBelowComesUp) {
    Put({-33.7f, 77, 258}, 180); // on the roof of the tower
    DefendStart(*mind, *player, true);
    // Almost straight below: less than a metre and two metres aside, but nearly four down.
    // Measured on the level alone it would seem to have arrived.
    mind->MoveWithNavMesh({-33, 73.2f, 256});
    Frames(30 * 12);
    EXPECT_LT(Apart(), 3);
}

TEST_F(FollowingTest, WhoeverIsCalledAwayGoesAlsoWhileTheClockJumps) {
    // Skips at least once, and goes on until the time is between the given hour and 1 after it.
    const auto skipTo = [&](double hour) {
        do System().clock->NextTime();
        while (System().clock->GameTime() < hour || System().clock->GameTime() > hour + 1);
    };
    // Gives back a function that jumps when it is called, so the table can hold it until the
    // friends are ready.
    const auto jump = [](double hours) { return [=] { System().clock->JumpBy(::At(1) * hours); }; };
    // What a row leaves out is false. The first, for instance, is about pupils who tag along,
    // stand, and have to leave.
    const struct {
        const char* time;
        std::function<void()> skip;
        bool pupilsOnly = false, sits = false, waits = false, isAsked = false, stays = false;
    } cases[] = {
        {.time = "Mon 14:05", .skip = [&] { skipTo(::At(15)); }, .pupilsOnly = true},
        {.time = "Mon 21:10", .skip = jump(0.8), .stays = true},
        {.time = "Mon 21:30", .skip = jump(24), .isAsked = true, .stays = true},
        {.time = "Tue 21:50", .skip = [&] { skipTo(::At(5)); }},
        {.time = "Wed 21:50", .skip = jump(8), .sits = true},
        {.time = "Thu 21:50", .skip = jump(30), .waits = true, .isAsked = true},
    };
    // The first notice that ends with one of the two reasons decides. A comma in it means that at
    // least two names share it, so one notice for each friend would fail.
    const auto isTold = [&] { // of all in one notice
        for (int second = 0; second < 20; ++second, Frames(30)) {
            const std::string notice = System().messages->Notice();
            for (const char* why : {"left.bell", "left.bedtime"})
                if (notice.ends_with(Localize::FindKey(why, "")))
                    return notice.find(", ") != notice.npos;
        }
        return false;
    };
    Put({86.6f, 0, 82.3f}, 0); // before a bench
    for (const auto& each : cases) {
        SCOPED_TRACE(each.time);
        game.JumpTo(each.time);
        std::vector<Ref<CharacterAI>> friends;
        for (CharacterAI* who : game.world.FindAll<CharacterAI>(Among::All)) {
            // Those who are switched off are passed over, unless they are asleep at home: these
            // can be called.
            if (!who->object->IsActive() && !who->isSleepDiss) continue;
            const CharacterStatus& status = *who->m_CharacterStatus;
            // One in eight is enough for a crowd. Animals, those the player can play, and people
            // without a day of their own are left out, and where the bell is meant also all who
            // are in no class.
            if (status.ID % 8 != 0 || status.isAnimal || PlayedNumber(status.ID) ||
                !who->m_CharacterAI_Time || (each.pupilsOnly && status.ClassRoom <= 0))
                continue;
            // The call brings them out of bed and makes them friends at once, so they are parted
            // again to join below in the way the row asks for.
            if (who->isSleepDiss && StudentManager::Instance()->CallFriend(status))
                DefendEnd(*who); // they come from their beds
            each.isAsked ? DefendStart(*who, *player, true) : TagAlong(*who, *player);
            // Somebody may decline, so only those who really follow are kept. The count below sees
            // to it that enough are left.
            if (IsFollowing(*who)) friends.emplace_back(who);
            if (each.waits) who->Wait();
        }
        EXPECT_GT(friends.size(), 5u);
        if (each.sits) Press("Action");
        Frames(60);
        each.skip();
        // Looked at directly after the skip, without a frame in between: the jump of the clock
        // itself has to send them away.
        for (const Ref<CharacterAI>& who : friends)
            EXPECT_EQ(IsFollowing(*who), each.stays) << who->object->name;
        // If they leave, the player is told, and if they stay, no such notice may come.
        EXPECT_EQ(isTold(), !each.stays);
        for (const Ref<CharacterAI>& who : friends) DefendEnd(*who);
        if (each.sits) StandUp();
    }
}

TEST_F(FollowingTest, OnlyWhoeverIsOutOfSightIsSaidToHaveGone) {
    mate = game.world.Find("MobGirl_01", Among::All);
    // Taken from her own chair, so in the first round the player stands in the very room where her
    // lesson is.
    const Vec3 seat = mate->Get<CharacterStatus>()->MySeat->object->Position();
    for (const bool isInClass : {true, false}) {
        game.JumpTo("Mon 11:35");
        Put(isInClass ? seat + Vec3{0, 0, 1} : kYard, 0);
        TagAlong(*mate->Get<CharacterAI>(), *player);
        Frames(30);
        // The hour passes at once, and the bell is within it.
        System().clock->JumpBy(::At(1));
        bool isTold = false;
        for (int second = 0; second < 25; ++second, Frames(30))
            isTold |= System().messages->Notice().ends_with(Localize::FindKey("left.bell", ""));
        EXPECT_FALSE(IsFollowing(*mate->Get<CharacterAI>()));
        // In her classroom the player sees where she went and needs no notice. From the yard she
        // has vanished, and one has to say so.
        EXPECT_NE(isTold, isInClass);
    }
}

TEST_F(FollowingTest, WhoeverWaitsInTheStreetGoesHomeWhileThePlayerSleepsAtHome) {
    game.JumpTo("Mon 21:00");
    mate = game.world.Find("MobGirl_20", Among::All);
    mind = mate->Get<CharacterAI>();
    Put({84, 0, 12}, 0);
    ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
    // She is a friend who stays behind in the street, while the player goes to bed elsewhere.
    mind->Wait();
    const Vec3 room{43, 3.7f, -44};
    Put(room, 0);
    player->Get<Sleep>()->BeLaidIn(
        *std::ranges::min(game.world.FindAll<SleepObject>(), {},
                          [&](auto* each) { return Distance(each->object->Position(), room); }));
    Frames(30);
    while (System().clock->GameTime() != ::At(8, 40)) System().clock->NextTime();
    // The loop above ends only when a step of NextTime comes to stand exactly at 8:40, so the
    // steps of the clock and this hour belong together.
    EXPECT_FALSE(IsFollowing(*mind)) << "has waited all night";
    // Time to get to her class and sit down, now that her own day goes on.
    Live(25, 0.1f);
    EXPECT_TRUE(mate->Get<Sit>()->isSat) << "in class";
}

TEST_F(FollowingTest, AGrownUpWhoWaitsBeforeTheHouseIsAtWorkOnceTheNightIsSkipped) {
    game.JumpTo("Mon 21:00");
    mate = game.world.Find("MobMan_Sensei_Taiiku_121", Among::All);
    mind = mate->Get<CharacterAI>();
    Put({43, 3.7f, -44}, 0); // upstairs, and stays up
    ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
    Frames(30);
    // Called from upstairs the teacher waits outside, and this has to be so before the night, or
    // the later parting would say nothing.
    ASSERT_TRUE(IsFollowing(*mind));
    while (System().clock->GameTime() != ::At(8, 40)) System().clock->NextTime();
    EXPECT_FALSE(IsFollowing(*mind)) << "has waited all night";
    // The player never lay down, so it is the hours that have passed which send the teacher back
    // to work.
    EXPECT_TRUE(Teaches(*mate));
}

TEST_F(FollowingTest, GrownUpsLetAPupilSleepAndSayWhyTheyDoNotCome) {
    player->Get<Sleep>()->BeLaidIn(At<SleepObject>("home_b_girl.0"));
    Frames(30);
    // No reason comes as a null pointer, and a string must not be made from that, so it is turned
    // into an empty one.
    const auto whyNot = [&](const char* name) {
        const char* reason =
            StudentManager::WhyNoAnswer(*game.world.Find(name, Among::All)->Get<CharacterStatus>());
        return std::string(reason ? reason : "");
    };
    EXPECT_EQ(whyNot("MobMan_Pan_147"), "phone.asleep");
    // Sleeping keeps grown-ups from coming, but a pupil still may.
    EXPECT_EQ(whyNot("MobGirl_20"), "");
}

TEST_F(FollowingTest, WhoeverFindsNoChairInThePlayersLessonGoesToTheirOwn) {
    game.JumpTo("Mon 08:43");
    Put({99.7f, 0.8f, 90.7f}, 0); // the player's desk in 1-1
    Press("Action");
    Frames(30 * 4);
    ASSERT_TRUE(player->Get<Sit>()->isSat);
    std::vector<Object*> friends;
    // Eight at once, more than the classroom can have free chairs for.
    for (const char* name : {"MobGirl_18", "MobGirl_20", "MobGirl_22", "MobGirl_24", "MobBoy_17",
                             "MobBoy_19", "MobBoy_25", "MobBoy_27"}) {
        friends.push_back(game.world.Find(name, Among::All));
        friends.back()->SetActive(true);
        DefendStart(*friends.back()->Get<CharacterAI>(), *player, true);
    }
    Frames(30 * 40); // they get up from their own, and may have to go back
    const auto stays = [](const Object* who) { return IsFollowing(*who->Get<CharacterAI>()); };
    // Nobody is left standing: each sits, be it here or in their own class.
    for (const Object* who : friends) EXPECT_TRUE(who->Get<Sit>()->m_Active) << who->name;
    // At least one has to have given up following, since only that leads to a chair elsewhere.
    EXPECT_FALSE(std::ranges::all_of(friends, stays)) << "there are not that many chairs";
}

TEST_F(FollowingTest, WhoeverThePlayerHasLeftStandingRunsAfterNoBestFriend) {
    SettingManager::Instance()->ChangeCharaAION = false;
    Put(kYard, 0);
    mate->Get<CharacterController>()->SetPosition(kYard + Vec3{0, 0, 1.5f});
    auto& left = *player->Get<CharacterStatus>();
    // The girl who is about to be left likes the boy with all she has, which would make her run
    // after him as a best friend.
    left.Likability[size_t(mate->Get<CharacterStatus>()->ID)] = 100;
    // From here on the boy is played, and player still means the girl who stays behind.
    System().ChangeSelectCharacter(0, true);
    Frames(30 * 6);
    // Moves the boy, so that she would have a reason to come after him.
    Walk(3);
    Frames(30 * 6);
    EXPECT_FALSE(IsFollowing(*player->Get<CharacterAI>()));
    EXPECT_LT(Distance(player->Position(), kYard), 3);
}

TEST_F(FollowingTest, AnAnimalThatWasTakenToTownIsBackOnItsPastureOnceHoursAreSkipped) {
    // The player is put here first, because animals are found only where somebody is near.
    const Vec3 pasture{879, 18.1f, 552.5f};
    Put(pasture + Vec3{0, 0, 9}, 180);
    Frames(60);
    const auto all = game.world.FindAll<CharacterStatus>();
    // Sought among those that are switched on, so it is a dog that is really there by now.
    Object& dog = *(*std::ranges::find_if(all, &CharacterStatus::isDog))->object;
    DefendStart(*dog.Get<CharacterAI>(), *player, true);
    Put({84, 0, 12}, 0);
    // The order matters: in the first round the dog comes to town with the player, and in the
    // second it is let go there and has to be taken home.
    for (const bool follows : {true, false}) {
        if (!follows) DefendEnd(*dog.Get<CharacterAI>());
        Frames(60);
        System().clock->JumpBy(::At(2));
        // No frame follows the jump, so the dog has to be in its place through the skipped hours
        // alone.
        EXPECT_LT(Distance(dog.Position(), follows ? player->Position() : pasture), 10) << follows;
    }
}

TEST_F(FollowingTest, WhoeverWasOnTheWayToBedLiesThereOnceAnHourIsSkipped) {
    game.JumpTo("Mon 21:56");
    Put({43.9f, 0.4f, -43.8f}, 0); // below the bedrooms
    // The player is checked along with the guests, as she too is only just in bed.
    std::vector<Ref<Object>> sleepers = {player};
    for (const char* name : {"MobBoy_19", "MobGirl_20", "nekoSituji(Player"}) {
        const Ref<Object> guest = game.world.Find(name, Among::All);
        guest->SetActive(true);
        guest->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
        DefendStart(*guest->Get<CharacterAI>(), *player, true);
        sleepers.push_back(guest);
    }
    Frames(30);
    player->Get<Sleep>()->BeLaidIn(At<SleepObject>("home_b_girl.0"));
    // Half a second is not enough to get up the stairs, so the guests are still on their way when
    // the hour is skipped.
    Frames(15);
    System().clock->NextTime();
    Frames(5);
    for (const Ref<Object>& who : sleepers) {
        EXPECT_TRUE(who->Get<Sleep>()->SatOnFlag) << who->name;
        // The bedrooms are on the upper floor. The guests began at 0.4, so they must have been
        // brought up.
        EXPECT_GT(who->Position().y, 3.5f) << who->name;
        EXPECT_TRUE(HasOwnRoom(*who)) << who->name;
    }
}

TEST_F(FollowingTest, WhoHasSaidGoodNightIsInBedOnceTheNightIsSkipped) {
    game.JumpTo("Mon 23:00");
    mate = game.world.Find("MobGirl_20", Among::All);
    mind = mate->Get<CharacterAI>();
    // The farther from home, the clearer it is that she could not have walked back by herself.
    Put({-140, 8, -118}, 180); // far from home
    ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
    Frames(60);
    DefendEnd(*mind);
    Frames(60);
    // Two seconds after the goodbye she is still close by, which is the state the skipping has to
    // deal with.
    ASSERT_LT(Apart(), 20);
    for (int i = 0; i < 6; ++i) System().clock->NextTime();
    // Checked at once: the skipped hours have to take her home, not the frames that follow.
    EXPECT_GT(Apart(), 50);
    Frames(30 * 5);
    // Given a few seconds, she counts as asleep at home.
    EXPECT_TRUE(mind->isSleepDiss);
}

TEST_F(FollowingTest, WhoStayedOvernightFarAwayIsInClassOnceTheNightIsSkipped) {
    game.JumpTo("Sun 23:00");
    mate = game.world.Find("MobGirl_20", Among::All);
    mind = mate->Get<CharacterAI>();
    const Vec3 room{791, 27, 1475}; // of the hotel on the lake
    Put(room, 0);
    ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
    // The call makes her a friend who was asked, and such a one stays. She is parted and tags
    // along instead, so that the school day can call her away.
    DefendEnd(*mind);
    TagAlong(*mind, *player);
    player->Get<Sleep>()->BeLaidIn(
        *std::ranges::min(game.world.FindAll<SleepObject>(), {},
                          [&](auto* each) { return Distance(each->object->Position(), room); }));
    Frames(30 * 14);
    // She has to have stayed for the night here, or she would come to class from her own bed and
    // the test would show nothing.
    ASSERT_TRUE(mate->Get<Sleep>()->m_Active);
    while (System().clock->GameTime() != ::At(8, 40)) System().clock->NextTime();
    Live(25, 0.1f);
    EXPECT_TRUE(mate->Get<Sit>()->isSat);
    // The morning fetches the friend alone. The player sleeps on in the hotel.
    EXPECT_TRUE(player->Get<Sleep>()->m_Active);
}

TEST_F(FollowingTest, OnceTheSettingIsOffOnlyWhoWasAskedStays) {
    // A reference into the settings, so what is assigned below holds in the game at once.
    bool& isWanted = SettingManager::Instance()->BestFriendFollowMe;
    Put(kYard, 0);
    for (const bool isAsked : {true, false}) {
        isWanted = true;
        isAsked ? DefendStart(*mind, *player, true) : TagAlong(*mind, *player);
        Frames(60);
        // While the setting is on, both kinds of friends follow. Only after it is switched off do
        // they differ.
        EXPECT_TRUE(IsFollowing(*mind));
        isWanted = false;
        Frames(60);
        EXPECT_EQ(IsFollowing(*mind), isAsked);
        DefendEnd(*mind);
    }
}

// It wakes up at home, and comes along again: to the player's side, not into their back.
TEST_F(FollowingTest, AFriendWhoWasKnockedOutStillFollowsTheNextDay) {
    game.JumpTo("Thu 17:30");
    mate = game.world.Find("MobBoy_17");
    mind = mate->Get<CharacterAI>();
    DefendStart(*mind, *player, true);
    Frames(60);
    // She does not part from him: he is still her friend when he falls, and that has to last until
    // he wakes up.
    mate->Get<Health>()->InstantDeath();
    Frames(30);
    game.JumpTo("Fri 17:40");
    // Three frames after the jump he has to be following already, in the mode of one who goes
    // along and not in that of one who is knocked out.
    Frames(3);
    ASSERT_TRUE(IsFollowing(*mind));
    EXPECT_EQ(mind->isMoveMode, MoveMode::Defend);
}

TEST_F(FollowingTest, HandsAreHeldForAsLongAsTheyReachEachOther) {
    using Who = CharacterStatus;
    // Each changes one person, so a row can combine what happens to the player with what happens
    // to the friend.
    const auto goToKindergarten = [](Who& who) { who.ChangeBodySize(true); };
    const auto shrink = [](Who& who) { who.ChangeSizeSmall(); };
    const auto grow = [](Who& who) { who.ChangeSizeBig(false); };
    const auto nothing = [](Who&) {};
    // Both in the smaller body still reach each other. If only one of them shrinks or grows, the
    // hands are too far apart and have to part.
    const struct {
        const char* name;
        std::function<void(Who&)> player, mate;
        bool isHeld;
    } kCases[] = {{"kindergarten", goToKindergarten, goToKindergarten, true},
                  {"shrunk player", shrink, nothing, false},
                  {"giant friend", nothing, grow, false}};
    for (const auto& [name, change, changeMate, isHeld] : kCases) {
        SCOPED_TRACE(name);
        Put(kYard, 0);
        mate->Get<CharacterController>()->SetPosition(player->ToWorld({0.5f, 0, 0}));
        HoldHandsIKManager::Instance()->SetHoldHands(*player, *mate);
        Frames(20);
        change(*player->Get<Who>());
        changeMate(*mate->Get<Who>());
        Frames(90);
        // The manager and the friend each keep their own note of it, and they have to agree.
        EXPECT_EQ(HoldHandsIKManager::Instance()->IsHolding(), isHeld);
        EXPECT_EQ(mind->isHoldHands, isHeld);
        // Undoes the round for both: whoever is small grows back, and whoever is big shrinks back,
        // so the next row begins with two of the usual size.
        for (const Ref<Object>& one : {player, mate}) {
            Who& who = *one->Get<Who>();
            who.ChangeBodySize(false);
            if (who.isSmall) grow(who);
            if (who.isBig) shrink(who);
        }
        Frames(90);
    }
}

TEST_F(FollowingTest, NobodyIsLedByTheHandThroughASkippedNight) {
    // Once with a girl who is led but does not follow, and once with one who tags along too. Each
    // round has a day of its own.
    for (const bool follows : {false, true}) {
        game.JumpTo(follows ? "Tue 21:10" : "Mon 21:10");
        mate = game.world.Find("MobGirl_20", Among::All);
        mind = mate->Get<CharacterAI>();
        Put({84, 0, 12}, 0);
        ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
        // The call has made her a friend, so she is parted first. In the first round nothing but
        // the hand holds her.
        DefendEnd(*mind);
        if (follows) TagAlong(*mind, *player);
        mate->Get<CharacterController>()->SetPosition(player->ToWorld({1, 0, 0}));
        HoldHandsIKManager::Instance()->SetHoldHands(*player, *mate);
        Frames(30);
        System().clock->NextTime();
        Frames(5);
        // One step of the clock ends at ten, and that alone must not part them.
        EXPECT_TRUE(mind->isHoldHands) << "it is only ten";
        while (System().clock->GameTime() != ::At(8, 40)) System().clock->NextTime();
        // By the morning both sides have to have let go: one who still believed in the hand could
        // not move freely.
        EXPECT_FALSE(mind->isHoldHands || player->Get<CharacterAI>()->isHoldHands);
        Live(25, 0.1f);
        // Free again, she has to find her own way to the lesson.
        EXPECT_TRUE(mind->m_Sit->isSat) << "in class";
    }
}

TEST_F(FollowingTest, NobodyIsCarriedThroughASkippedNight) {
    game.JumpTo("Mon 21:10");
    mate = game.world.Find("MobGirl_20", Among::All);
    mate->SetActive(true);
    Put({84, 0, 12}, 0);
    mate->Get<CharacterController>()->SetPosition(player->ToWorld({0, 0, 1}));
    auto& arms = *player->Get<Carry>();
    // Set up by hand as in the arms, and not by asking, as the talk is not what this is about.
    arms.m_CarryObject = mate;
    arms.AnimeNum = Carry::kInArms;
    arms.StartAbility();
    Frames(30);
    System().clock->NextTime();
    Frames(5);
    // A single hour in the arms is allowed. Only the whole night has to end it.
    EXPECT_TRUE(arms.m_Active) << "it is only ten";
    while (System().clock->GameTime() != ::At(8, 40)) System().clock->NextTime();
    EXPECT_FALSE(arms.m_Active);
    Live(25, 0.1f);
    EXPECT_TRUE(mate->Get<Sit>()->isSat) << "in class";
}

TEST_F(FollowingTest, AFriendSwimsAlongWhereTheSeaIsDeep) {
    Ask("talk.Comeon", {60, -1.24f, -252});
    // Looks along -z, out to sea: from -252 to beyond -305 are more than 53 metres, where nobody
    // can stand any longer.
    Walk(28);
    EXPECT_LT(player->Position().z, -305);
    EXPECT_LT(Apart(), 5);
    // Rests in the water and is at the player's height, so neither sinks nor stands on the ground
    // below.
    const auto treads = [&] {
        return mate->Get<Animator>()->IsIn("Swim.Idle") &&
               std::abs(mate->Position().y - player->Position().y) < 0.5f;
    };
    Live(4);
    // Asked once a second and not only at the end, since a friend who goes under now and then
    // would be missed otherwise.
    for (int second = 0; second < 12; ++second) {
        EXPECT_TRUE(treads()) << second;
        Live(1);
    }
    // The player is simply moved to other water, and the friend has to come after her and swim
    // there too.
    Put({800, 17, 1300}, 180); // in the lake
    Live(15);
    EXPECT_LT(Apart(), 5);
    EXPECT_TRUE(treads());
}

TEST_F(FollowingTest, InACafeTheFriendOrdersAndEatsToo) {
    auto& seat = At<SitObject>("cafe_in.1");
    Ask("talk.Comeon", seat.object->Position() + Vec3{0, 0, 1});
    auto& sit = *player->Get<Sit>();
    const auto& its = *mate->Get<Sit>();
    sit.SetSitObject(&seat);
    sit.StartAbility();
    player->Get<CharacterStatus>()->Money = 5000;
    // The menu opens only after she has sat down, so it is waited for, 200 frames at most.
    for (int i = 0; i < 200 && !CanClick("Cafe_Curry"); ++i) Frames(1);
    Click("Cafe_Curry");
    Frames(30 * 12);
    ASSERT_TRUE(sit.isSat && its.isSat);
    // DisableObject is the dish on the friend's table. It is there and being eaten although nobody
    // has asked the friend.
    EXPECT_TRUE(its.DisableObject && its.DisableObject->Get<EatTrigger>()->Ate);
    EXPECT_TRUE(mate->Get<GenericAnime>()->m_Active);
    EXPECT_TRUE(System().controls->IsAvailable("Talk"));
    EXPECT_FALSE(sit.DisableObject->Get<EatTrigger>()->Ate) << "the player eats when asked to";
    Press("Action");
    // Kept to see what becomes of the first dish when the second is served.
    const Ref<Object> first = its.DisableObject;
    EXPECT_TRUE(Buy(ItemManager::Instance()->Find("Cafe_Pizza"), *player->Get<CharacterStatus>()));
    Frames(30);
    // Empty once the object is gone, so the first dish was cleared away and not left under the new
    // one.
    EXPECT_FALSE(first);
    EXPECT_TRUE(its.DisableObject && its.DisableObject->Get<EatTrigger>()->Ate) << "orders again";
    const auto& doing = *mate->Get<GenericAnime>();
    // The name of the eating motion, noted while it runs, to recognise it later if it should not
    // have stopped.
    const std::string bites = doing.GetUpperState();
    System().clock->NextTime();
    Frames(30);
    // An hour is long enough for a meal, so the dish is gone, but the friend keeps sitting with
    // the player.
    EXPECT_TRUE(its.isSat && !its.DisableObject) << "has eaten up meanwhile";
    sit.StopAbility();
    Frames(60);
    EXPECT_FALSE(its.m_Active || its.DisableObject);
    // The friend may do something else by now, but must not go on with the bites of a meal that is
    // over.
    EXPECT_FALSE(doing.m_Active && doing.GetUpperState() == bites);
    EXPECT_TRUE(mate->Get<CharacterAI>()->WillDestroyObj.empty()) << "takes no spoon along";
}

TEST_F(FollowingTest, NobodyBlocksADoorGetsLostOrMissesARide) {
    Ask("talk.Comeon", {45.5f, 0.35f, -51.5f}); // in the hall, with the friend in the doorway
    // Between the player in the hall and the street, and told to wait, so it does not step aside
    // because it follows.
    mate->Get<CharacterController>()->SetPosition({45.5f, 0.35f, -53.8f});
    mind->Wait();
    Frames(30);
    // Leads straight through the doorway in which the friend stands.
    EXPECT_TRUE(guide.LeadTo({45.5f, 0, -58}));
    DefendStart(*mind, *player, true);
    // She is moved at once and not led, so the friend cannot have seen the way and has to catch up
    // in four seconds.
    Put({82, 0, 40}, 0);
    Frames(30 * 4);
    EXPECT_LT(Apart(), 6) << "a journey";

    Ask("talk.HoldHands", {82, 0, 40});
    Put({-140, 8.04f, -118.5f}, -90); // the big wheel
    Frames(30 * 5);
    EXPECT_LT(Apart(), 6) << "a journey hand in hand";
    const auto &own = *player->Get<Sit>(), &its = *mate->Get<Sit>();
    // A cabin has to come past before she can get in, so the button is tried many times.
    for (int i = 0; i < 1200 && !own.m_Active; ++i) Press("Action");
    Frames(30 * 15);
    // Both ride, and after these fifteen seconds the friend has to be in the same cabin and not in
    // the next.
    EXPECT_TRUE(own.m_Active && its.m_Active);
    EXPECT_LT(Apart(), 3);
    StandUp();
    EXPECT_FALSE(own.m_Active || its.m_Active);
    // The ground by the wheel is at 8, so the friend has got off with her and is neither up in the
    // air nor below.
    EXPECT_NEAR(mate->Position().y, 8, 0.3f);
}

TEST_F(FollowingTest, HandsMeetAtAnyPaceWhoeverWalksAlong) {
    constexpr Vec3 kBeach{60, -1, -245}, kAlong{52, -1, -245};
    for (const int size : {0, 2}) { // a boy, and a small one
        mate = System().ChangeCharacter[size_t(size)];
        Ask("talk.HoldHands", kBeach, -90);
        ASSERT_TRUE(mate->Get<CharacterAI>()->isHoldHands);
        float worst = 0;
        guide.onFrame = [&] {
            const Object& own = *player->Get<Animator>()->Bone(HumanBone::RightHand);
            const Object& its = *mate->Get<Animator>()->Bone(HumanBone::LeftHand);
            // From the wrist to the palm. The hands mirror each other, so the same way is taken
            // with the opposite sign on the left.
            const Vec3 palm{0.07f, 0, 0};
            // The worst of all frames is kept, and it is not set back between the two paces, so
            // the second check covers both.
            worst = std::max(worst, Distance(own.ToWorld(palm), its.ToWorld(-palm)));
        };
        for (const float stick : {0.4f, 1.f}) {
            // Slowly there and at full speed back, so both paces are tried on the same stretch of
            // beach.
            guide.stick = stick;
            EXPECT_TRUE(guide.LeadTo(stick < 1 ? kAlong : kBeach));
            EXPECT_LT(worst, 0.05f) << size << " at " << stick;
        }
        const float ground = mate->Position().y;
        float highest = ground;
        Press("Jump");
        // Two seconds, in which the friend has to rise by more than 0.3 metres and be down again
        // at its old height, with the hand still held.
        for (int i = 0; i < 60; ++i) {
            Frames(1);
            highest = std::max(highest, mate->Position().y);
        }
        EXPECT_GT(highest, ground + 0.3f) << "jumps along";
        EXPECT_NEAR(mate->Position().y, ground, 0.05f);
        EXPECT_TRUE(mate->Get<CharacterAI>()->isHoldHands);
        Press("Action");
        EXPECT_FALSE(mind->isHoldHands);
        Walk(2);
        // Led by the hand is not the same as coming along: once let go, the friend stays where it
        // is.
        EXPECT_GT(Apart(), 2);
    }
}

TEST_F(FollowingTest, AFriendComesIntoThePictureAndLooksIntoTheLens) {
    Ask("talk.Comeon", {84, 0, 60}, 0);
    guide.LeadTo({84, 0, 70});
    Press("PoseMode");
    Frames(30 * 5);
    // The camera moves in this mode, so its place is taken after the five seconds and not before.
    const Vec3 lens = System().cameras->m_CameraController->object->Position();
    const Vec3 way = Level(mate->Position() - lens), sight = Level(player->Position() - lens);
    EXPECT_GT(Length(way), Length(sight) - 0.2f) << "not before the player";
    // A cosine of 0.9 is about 26 degrees, so the friend stands no farther aside than that, as
    // seen from the camera.
    EXPECT_GT(Dot(Normalize(way), Normalize(sight)), 0.9f) << "nor below a panel";
    // way leads from the lens to the friend, so whoever looks into the lens faces almost exactly
    // against it.
    EXPECT_LT(Dot(mate->Forward(), Normalize(way)), -0.9f);
}

TEST_F(FollowingTest, ThreeFriendsAreInThePictureAtOnceAlsoWithAWallBehind) {
    for (const auto& [at, yaw] : {std::pair{Vec3{60, 0, -60}, 0.f}, {{29.4f, 10.7f, 100}, -90}}) {
        Put(at, yaw);
        // Gives -0.8, 0 and 0.8 in turn. The next would be 1.6, which is above 1, so it stops at
        // three friends.
        float aside = -0.8f;
        for (const Ref<Object>& friendly : System().ChangeCharacter) {
            if (friendly == player || aside > 1) continue;
            friendly->SetActive(true);
            auto& its = *friendly->Get<CharacterAI>();
            DefendStart(its, *player, true);
            // exchange hands out the old value and stores the next one, so each friend starts
            // beside the last.
            its.MoveWithNavMesh(player->ToWorld({std::exchange(aside, aside + 0.8f), 0, -1.3f}));
        }
        Press("PoseMode");
        // Three frames are too few to walk there, so they have to be in their places from the
        // start.
        Frames(3);
        const Vec3 lens = System().cameras->m_CameraController->object->Position();
        // Points from the player to the camera. Measured along it, no friend may be half a metre
        // or more before her.
        const Vec3 way = Normalize(Level(lens - player->Position()));
        const auto companions = CompanionsOf(*player);
        EXPECT_EQ(companions.size(), 3);
        for (const Object* each : companions)
            EXPECT_LT(Dot(each->Position() - player->Position(), way), 0.5f) << each->name;
        // Leaves the picture again, as the next round has to enter it anew at the other place.
        Press("PoseMode");
    }
}

TEST_F(FollowingTest, InAClassPictureNobodyCoversAFaceNorDoesALine) {
    constexpr float kFace = 0.3f; // metres
    Put({83, 0, 60}, 0);
    for (Object* pupil : StudentManager::Instance()->Pupils()) {
        // How many go along before this pupil joins. It serves as the limit, as the place in the
        // queue behind the player, and to pass over the small pictures.
        const size_t number = CompanionsOf(*player).size();
        if (number == 8) break;
        if (pupil == player || !MayGoAlong(*pupil)) continue;
        pupil->SetActive(true);
        auto& its = *pupil->Get<CharacterAI>();
        DefendStart(its, *player, true);
        its.MoveWithNavMesh(player->ToWorld({0, 0, -1 - float(number)}));
        // With fewer than three friends no picture is taken. With 2 here the new one makes three,
        // so there are pictures of three up to eight.
        if (number < 2) continue;
        Frames(30);
        Press("PoseMode");
        Frames(3);
        const Vec3 lens = System().cameras->m_CameraController->object->Position();
        std::vector<Object*> all = CompanionsOf(*player);
        // The player is added last, so nobody may cover her either, and she may cover nobody.
        all.push_back(player.Get());
        for (const Object* front : all)
            for (const Object* other : all) {
                const Vec3 near = Level(front->Position() - lens);
                const Vec3 far = Level(other->Position() - lens);
                // Of each pair only the order in which the first stands nearer to the lens
                // matters, since the one behind cannot cover it.
                if (front == other || Length(near) > Length(far)) continue;
                // How far the nearer one stands from the line of sight to the other. The far
                // vector has length 1, so the cross product gives metres: at (0.5, 0, 3) with the
                // other straight ahead it is 0.5.
                const float aside = Length(Cross(near, Normalize(far)));
                EXPECT_GT(aside, kFace) << all.size() << ": " << front->name << ", " << other->name;
            }
        // The fourth is there in each picture, as there are at least three friends and the player.
        for (const size_t speaker : {0, 1, 3})
            System().bubbles->ChatNewText(all[speaker], "We all had a wonderful day at the beach!");
        Frames(30);
        // Heads are found in pixels, but bubbles are laid out in units of the interface, so the
        // one has to be divided to be compared with the other.
        const float scale = ui::PixelsPerUnit(game.visibility.pixels);
        game.layers.Find("bubble")->Within<ui::Canvas>()->ForEach<ui::Bubble>([&](ui::Bubble& it) {
            for (const Object* each : all) {
                const Object& head = *each->Get<CharacterStatus>()->Headtrm;
                const Vec3 at = game.visibility.Main()->ScreenPoint(head.Position());
                // A bubble that cannot be reached is not on show and covers nobody.
                const bool isCovered = it.IsReachable() && it.Area().Has(Vec2{at.x, at.y} / scale);
                EXPECT_FALSE(isCovered) << all.size() << ": " << each->name;
            }
        });
        Press("PoseMode");
    }
    // If too few pupils could go along, some of the pictures would never have been taken, and this
    // would tell.
    EXPECT_EQ(CompanionsOf(*player).size(), 8);
}

TEST_F(FollowingTest, AFriendWhoIsCalledComesUnlessInView) {
    // Somebody who is on the way through a front door just now, or null if there is nobody.
    const auto leaving = [&] { // through the front door
        const auto people = game.world.FindAll<Threshold>();
        return people.empty() ? nullptr : people.front()->object->Get<CharacterStatus>();
    };
    // It takes until somebody leaves home, so up to ten seconds are given. The one found has to
    // come although the call catches them between inside and outside.
    for (int i = 0; i < 300 && !leaving(); ++i) Frames(1);
    const Ref<CharacterStatus> pupil = leaving();
    ASSERT_TRUE(pupil && StudentManager::Instance()->CallFriend(*pupil));
    Frames(60);
    EXPECT_LT(Distance(pupil->object->Position(), player->Position()), 8);
    DefendEnd(*pupil->object->Get<CharacterAI>());

    auto &own = *player->Get<CharacterStatus>(), &its = *mate->Get<CharacterStatus>();
    own.AddLike(its.ID, 40);
    std::string answer;
    // Goes the whole way through the menu as a player would and notes what the phone says. The row
    // is clicked only if there is one, as somebody who does not like the player need not be
    // listed.
    const auto call = [&] {
        Press("Setting");
        Click("menu.call");
        if (CanClick("call0")) Click("call0");
        answer = static_cast<ui::Text*>(game.layers.Find("phone.answer"))->text;
        // The answer lies on top of the menu, so there are two windows to close before time goes
        // on.
        Click("close");
        Click("close");
        Frames(5);
    };
    // She likes him, but he does not like her yet, so this call must not bring him.
    call();
    EXPECT_FALSE(mind->DefendHuman) << "the liking is one-sided";
    its.AddLike(own.ID, 40);
    Put({82, 0, 40}, 0);
    // Seven metres ahead, in the direction she looks.
    mate->Get<CharacterController>()->SetPosition({82, 0, 47});
    Frames(10);
    call();
    EXPECT_FALSE(mind->DefendHuman) << "stands in front";
    EXPECT_TRUE(answer.ends_with(Localize::FindKey("phone.inView"))) << answer;
    // Far behind her and out of sight. Nothing else has changed, so being in view was the only
    // reason before.
    mate->Get<CharacterController>()->SetPosition({82, 0, -60});
    Frames(60);
    call();
    EXPECT_TRUE(mind->DefendHuman);
    EXPECT_LT(Apart(), 8);

    for (const bool isHidden : {true, false}) { // by the button for the crowd
        // First the crowd is hidden and he cannot come, then it is shown and the same call has to
        // succeed.
        Population::Instance()->IsCrowdOff = isHidden;
        Frames(30);
        call();
        EXPECT_EQ(answer.ends_with(Localize::FindKey("phone.hidden")), isHidden) << answer;
        EXPECT_EQ(CompanionsOf(*player).empty(), isHidden);
    }
}

TEST_F(FollowingTest, PassersByAndTheLordOfTheCastleComeWhenCalled) {
    constexpr int kPasserBy = 152, kLord = 164;
    std::vector<Ref<CharacterStatus>> friends;
    for (CharacterStatus* each : game.world.FindAll<CharacterStatus>(Among::All))
        if (each->ID == kPasserBy || each->ID == kLord) friends.emplace_back(each);
    ASSERT_EQ(friends.size(), 2);
    Put(kYard, 0);
    // They have to like the player before they can be called, and nobody has talked to them so
    // far.
    for (const Ref<CharacterStatus>& one : friends)
        one->AddLike(player->Get<CharacterStatus>()->ID, 40);
    Press("Setting");
    Click("menu.call");
    // Both are called from the same menu, one after the other, before any window is closed.
    for (const char* row : {"call0", "call1"}) Click(row);
    for (int window = 0; window < 2; ++window) Click("close");
    Frames(60);
    // Neither is a pupil, and still each has to follow and be there within two seconds.
    for (const Ref<CharacterStatus>& one : friends) {
        EXPECT_TRUE(IsFollowing(*one->object->Get<CharacterAI>())) << one->ID;
        EXPECT_LT(Distance(one->object->Position(), player->Position()), 8) << one->ID;
    }
}

TEST_F(FollowingTest, SwimwearStaysAtThePoolWhoeverCallsOrLeadsThemAway) {
    // What is missing until 15:55, taken from the present time, so the jump ends there exactly and
    // on the same day. Clubs follow soon after.
    System().clock->JumpBy(::At(15, 55) - System().clock->GameTime());
    Frames(30 * 8);
    const std::vector<Object*> pupils = StudentManager::Instance()->Pupils();
    // Takes the first pupil who is in this club. There has to be one, as the result is used
    // without asking.
    mate = *std::ranges::find(pupils, CharacterRecord::Club::Swim, [](const Object* one) {
        return one->Get<CharacterStatus>()->JoinedClub;
    });
    mind = mate->Get<CharacterAI>();
    // True while the clothes of the club are worn. So the swimmer has really changed before the
    // call comes.
    ASSERT_TRUE(mind->CanResetCloth());
    Put(kYard, 0);
    ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mate->Get<CharacterStatus>()));
    // No frame has passed: the call itself has to see to the clothes, or she would appear in the
    // yard in swimwear.
    EXPECT_FALSE(mind->CanResetCloth()) << "comes dressed";
    Frames(60);
    DefendEnd(*mind);
    // Let go, she returns to her club by herself. The walk back may take up to a minute, and she
    // has to change in the room meant for it.
    for (int i = 0; i < 60 && !mind->CanResetCloth(); ++i) Frames(30);
    EXPECT_TRUE(mind->CanResetCloth() && IsIn("Clothes_Swim", mate->Position()))
        << "changes again there";

    Put({73.5f, 1.92f, 151}, 0);
    DefendStart(*mind, *player, true);
    Frames(30 * 5);
    // At the pool itself a friend keeps the swimwear on, even while following.
    EXPECT_TRUE(mind->CanResetCloth()) << "may swim along";
    // The same friend, now led away from the water, has to be dressed again within eight seconds.
    Put(kYard, 0);
    Frames(30 * 8);
    EXPECT_FALSE(mind->CanResetCloth());
}

} // namespace
