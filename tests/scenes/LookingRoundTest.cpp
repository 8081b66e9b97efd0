/*
 * Puts the player where walls, gates, beams, seats and furniture crowd the camera, lets time pass
 * and checks where the view has gone. LookingRound does the work: Put moves the player and clears
 * the tallies, Run and Turn advance the game and note each frame, and Longest and Quickest hand
 * out a tally and clear it. Yaw and Pitch of the view are what the player asks for, while the
 * angles and position of its object are what the camera made of it. Most tests therefore set the
 * one, run for a while and measure the other.
 */
#include "LookingRound.h"
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "world/doors/KoumonGateManager.h"

namespace {

class LookingRoundTest : public TownTest {};

// Places with their backs to a wall, beside doorposts and in narrow rooms.
TEST_F(LookingRoundTest, NoRoomHidesThePlayerForLongerThanASecondOrWhirlsThePicture) {
    LookingRound look(game);
    for (const Vec3 at : {Vec3{94.9f, 0.8f, 92.9f},
                          {94.9f, 0.8f, 88.9f},
                          {103.3f, 0.8f, 88.9f},
                          {118.2f, 0.8f, 96.9f},
                          {57.1f, 4.1f, 102.7f},
                          {42, 0.3f, -53},
                          {84.5f, 0.1f, -21.1f},
                          {90, 0.1f, -5.5f},       // behind machines
                          {231.5f, 0.1f, -5},      // below washing
                          {-103.8f, 7.9f, -50},    // before scenery
                          {82, 10.7f, 88.6f},      // below a clock
                          {-39, 0.1f, 16.5f},      // among crates
                          {73.7f, 0.8f, 91.9f}}) { // behind a door that is ajar
        look.Put(at, 0);
        // Six turns of 60 degrees lead once round the full circle.
        for (int i = 0; i < 6; ++i) {
            // Longer than the second allowed, so a view that stays lost in this direction is sure
            // to be caught. From the second round on, the tally also holds the turn that led here.
            look.Run(1.2f);
            EXPECT_LE(look.Longest(), 1) << at.x << " " << at.z << " to " << look.View().Yaw;
            // Asks for 150 degrees a second. Quickest counts just what the picture turns beyond
            // that, so the limit of 400 is for the camera's own leaps, about 13 degrees in a
            // frame.
            look.Turn(60, 0.4f);
            EXPECT_LE(look.Quickest(), 400) << at.x << " " << at.z << " to " << look.View().Yaw;
        }
    }
}

// Beyond a gate lies no room: one sees past it as on any way.
TEST_F(LookingRoundTest, TheViewStaysBehindWhoeverStopsBeforeAnOpenGate) {
    LookingRound look(game);
    const Object& gate = *KoumonGateManager::Instance()->object;
    // Positive values lie on one side of the gate, negative ones on the other. The player faces
    // away from it each time, so the camera has to look through the opening from behind.
    for (const float inside : {0.6f, 1.f, 1.5f, -0.6f, -1.f, -1.5f}) {
        const float yaw = gate.Angles().y + (inside > 0 ? 0.f : 180.f);
        look.Put(gate.ToWorld({0, 0, inside}), yaw);
        look.View().Yaw = yaw;
        look.Run(2);
        // The difference is wrapped, or 359 and 1 degrees would seem far apart.
        EXPECT_LT(std::abs(WrappedAngle(look.View().object->Angles().y - yaw)), 10) << inside;
    }
}

TEST_F(LookingRoundTest, WhoeverOpensTheStudioInANarrowRoomFacesTheLensBetweenThePanels) {
    constexpr float kPanels = 0.63f; // from the middle of an old screen, in half its height
    LookingRound look(game);
    for (const Vec3 at : {Vec3{138, 0.9f, 90}, {138.6f, 0.8f, 89}, {138.6f, 0.8f, 96.9f}})
        for (const float yaw : {0.f, 90.f, 180.f, 270.f}) {
            look.Put(at, yaw);
            look.Run(1);
            Press("PoseMode");
            look.Run(1);
            const Object &eye = *look.View().object, &player = look.Player();
            // The chest as the camera has it: x to the side, z the depth. A height of 1.1 metres
            // is taken for it.
            const Vec3 chest =
                Inverse(eye.Rotation()) * (player.Position() + Vec3{0, 1.1f, 0} - eye.Position());
            // Half the height of the picture, in metres, at the depth of the chest: the measure in
            // which kPanels is given.
            const float half = eye.Get<Camera>()->HalfView(chest.z).y;
            // The 0.2 is half the width of the body. If half the picture is 1 metre high there,
            // the chest may be up to 0.43 metres from the middle.
            EXPECT_LT((std::abs(chest.x) + 0.2f) / half, kPanels)
                << at.x << " " << at.z << " " << yaw;
            const Vec3 toLens = Normalize(Level(eye.Position() - player.Position()));
            // Above 0.8 the player is turned less than about 37 degrees from the lens.
            EXPECT_GT(Dot(player.Forward(), toLens), 0.8f) << at.x << " " << at.z << " " << yaw;
            // The same button closes the studio, so that the next place starts with the ordinary
            // view.
            Press("PoseMode");
        }
}

TEST_F(LookingRoundTest, TheViewStaysBelowBeams) {
    constexpr float kBeams = 2.98f; // in the living room
    LookingRound look(game);
    look.Put({46, 0.35f, -47}, 90);
    // The more steeply the view looks down, the higher the camera wants to sit, so the last pitch
    // presses hardest against the beams.
    for (const float down : {10.f, 25.f, 40.f, 60.f}) {
        look.View().Pitch = down;
        look.Run(1);
        EXPECT_LT(look.View().object->Position().y, kBeams) << down;
    }
}

// Seen from within, the ground has no walls.
TEST_F(LookingRoundTest, TheViewStaysOutOfTheGroundBesideWaterwayAndTerrace) {
    LookingRound look(game);
    // With a yaw of -85 the player looks west and the camera is pushed east, towards the wall. It
    // has 3, 1.4 and 2.2 metres before it would be in the ground.
    const struct {
        Vec3 at;
        float yaw, edge; // x of the wall to the east
    } kPlaces[] = {{{292, -0.8f, 66}, -85, 295},
                   {{293.6f, -0.8f, 52.6f}, -85, 295},
                   {{99, 0, -156.7f}, -85, 101.2f}};
    for (const auto& [at, yaw, edge] : kPlaces) {
        look.Put(at, yaw);
        look.Run(2);
        EXPECT_LT(look.View().object->Position().x, edge) << at.x << ' ' << at.z;
    }
}

TEST_F(LookingRoundTest, TheTinySeeNothingFromWithinTheWallBesideThem) {
    LookingRound look(game);
    look.Player().Get<CharacterStatus>()->ChangeSizeSmall();
    // Gives the shrinking four seconds before the camera is judged at the new size.
    look.Run(4);
    // The wall is at x = -57, a mere 0.1 metres from the player, and this yaw sends the camera
    // towards it. The second place is the same with z = -235.
    look.Put({-56.9f, 0, -229.2f}, 156);
    look.Run(2);
    EXPECT_GT(look.View().object->Position().x, -57);
    look.Put({-158.1f, 3.5f, -235.1f}, 155);
    look.Run(2);
    EXPECT_LT(look.View().object->Position().z, -235);
}

TEST_F(LookingRoundTest, TheCatIsInThePictureWithItsBackToAWall) {
    constexpr int kCat = 4;
    // Has to come before the head is looked up: that reference is taken once and would otherwise
    // belong to the character played before.
    System().ChangeSelectCharacter(kCat, true);
    LookingRound look(game);
    const Object& head = *look.Player().Get<Animator>()->Bone(HumanBone::Head);
    // Judges the height in the picture alone, since a camera pressed against a wall loses so small
    // a figure above or below its edge.
    const auto expectSeen = [&](const std::string& what) {
        const auto& camera = *look.View().object->Get<Camera>();
        const Vec3 on = camera.ScreenPoint(head.Position() + Vec3{0, 0.2f, 0}); // its eyes
        EXPECT_TRUE(on.y > 0 && on.y < camera.Pixels().y) << what << " at " << on.y;
    };
    auto& sit = *look.Player().Get<Sit>();
    for (const char* name : {"hotel_up.10", "parkcafe_in.0"}) {
        auto& seat = *game.world.Find(name)->GetBelow<SitObject>();
        const float ahead = AnglesOf(seat.object->Rotation()).y;
        look.Put(seat.object->ToWorld({0, 0, 0.5f}), ahead);
        // The seat has to be set before sitting down is started, as that call names none.
        sit.SetSitObject(&seat);
        sit.StartAbility();
        look.Run(3);
        ASSERT_TRUE(sit.isSat) << name;
        // Looks the way the seat faces, which puts the camera behind it, where there is least
        // room.
        look.View().Yaw = ahead;
        look.Run(2);
        expectSeen(std::string("sits on ") + name);
        sit.StopAbility();
        look.Run(3);
        expectSeen(std::string("stands before ") + name);
    }
}

TEST_F(LookingRoundTest, TheViewSwingsSoftlyToWhereHorsesAndPupilsLook) {
    LookingRound look(game);
    // Any leap within the five seconds counts, not just the end: the view has to arrive within 5
    // degrees of the goal and get there without a jerk.
    const auto expectSoft = [&](float ahead) {
        look.Run(5);
        EXPECT_LT(look.Quickest(), 400);
        EXPECT_NEAR(WrappedAngle(look.View().object->Angles().y - ahead), 0, 5);
    };
    look.Put({188, 0, 38}, 90);
    look.Run(1);
    const auto away = [&](const RideableObject* one) {
        return Distance(one->object->Position(), look.Player().Position());
    };
    // The nearest horse. The minimum of an empty range is undefined, so the town must hold at
    // least one.
    const Object& horse = *std::ranges::min(game.world.FindAll<RideableObject>(), {}, away)->object;
    // Stands beside the horse, turned a quarter away from its heading, so that the view has 90
    // degrees to swing once the player is up. The desk below is approached in the same way.
    look.Put(horse.ToWorld({-1.1f, 0, 0.2f}), horse.Angles().y + 90);
    Press("Action");
    expectSoft(horse.Angles().y);
    auto& ride = *look.Player().Get<Ride>();
    ASSERT_EQ(ride.m_RideID, Ride::RideID::Ride);
    // Off the horse again before the player is put at the desk.
    ride.StopAbility(true);

    auto& desk = *game.world.Find("class_1_1.8")->GetBelow<SitObject>();
    const float board = AnglesOf(desk.object->Rotation()).y;
    look.Put(desk.object->ToWorld({0, 0, 0.5f}), board + 90);
    look.Player().Get<Sit>()->SetSitObject(&desk);
    look.Player().Get<Sit>()->StartAbility();
    expectSoft(board);
}

// Behind the lockers of the entrance hall, say, where the town map hangs.
TEST_F(LookingRoundTest, WhoeverWalksBackIntoACornerStaysInTheView) {
    LookingRound look(game);
    // Each yaw faces out of its corner, so that walking backwards leads into it and squeezes the
    // camera between player and walls.
    for (const auto& [at, yaw] : {std::pair{Vec3{86.5f, 0.8f, 96.3f}, -135.f},
                                  {{77.5f, 0.8f, 96.3f}, 135},
                                  {{87.6f, 0.8f, 92.5f}, -45},
                                  {{76.4f, 0.8f, 92.5f}, 45}}) {
        look.Put(at, yaw);
        game.input.SetAxis("Vertical", -1);
        look.Run(2.5f);
        game.input.SetAxis("Vertical", 0);
        // Standing still for longer than the second allowed shows whether the view recovers. The
        // tallies cover the walk as well, 3.7 seconds in all.
        look.Run(1.2f);
        EXPECT_LE(look.Longest(), 1) << at.x << " " << at.z;
        EXPECT_LE(look.Quickest(), 400) << at.x << " " << at.z;
    }
}

TEST_F(LookingRoundTest, APlantBehindASeatLeavesTheViewFree) {
    constexpr float kLeaves = 0.5f; // metres round the stem
    constexpr Vec3 kPlant{113.7f, 0, -100.6f};
    LookingRound look(game);
    SitObject& seat = *game.world.Find("cafe_in.0")->GetBelow<SitObject>();
    look.Put(seat.object->ToWorld({0, 0, 0.5f}), seat.object->Angles().y);
    Sit& sit = *look.Player().Get<Sit>();
    sit.SetSitObject(&seat);
    sit.StartAbility();
    look.Run(3);
    // Turned this way, the camera goes behind the seat, to where the plant stands.
    look.View().Yaw = seat.object->Angles().y;
    look.Run(1);
    EXPECT_TRUE(sit.isSat);
    // The stem is given at height 0, so the distance is measured on the level; the camera's own
    // height would otherwise make it seem clear of the leaves.
    EXPECT_GT(Length(Level(look.View().object->Position() - kPlant)), kLeaves);
}

TEST_F(LookingRoundTest, WhoeverLiesInTheInfirmaryIsNotHiddenByTheScreenBesideTheBed) {
    // Seen from above, the screen is a line at x = 22.24 that runs from z = 88.3 to 90.6. The
    // heights are not used.
    constexpr Vec3 kHead{22.24f, 0, 88.3f}, kFoot{22.24f, 0, 90.6f}; // of the screen
    LookingRound look(game);
    look.Put({22, 0.8f, 91}, 180);
    Press("Action");
    look.Run(5);
    ASSERT_TRUE(look.Player().Get<Sleep>()->SatOnFlag);
    const Vec3 sleeper = look.View().FadeTransform->Position();
    // All three look west, which sends the camera east, to the side where the screen stands.
    for (const float yaw : {-120.f, -90.f, -60.f}) {
        look.View().Yaw = yaw;
        look.Run(1);
        const Vec3 eye = look.View().object->Position();
        // How far along the line from sleeper to eye the screen's x is reached; the next line
        // takes the z there. From (22, 89) to (23, 90) that is 0.24 of the way, at z = 89.24,
        // which the screen would hide.
        const float share = (kHead.x - sleeper.x) / (eye.x - sleeper.x);
        const float passes = Blend(sleeper.z, eye.z, share);
        // An eye on the sleeper's side of the screen never looks across it. Asked first, this also
        // settles the case where the share means nothing because both have the same x.
        EXPECT_TRUE(eye.x < kHead.x || passes < kHead.z || passes > kFoot.z) << yaw;
    }
}

TEST_F(LookingRoundTest, CoffinAndThroneHideNobodyWhoWalksAwayFromThem) {
    constexpr float kBehind = 1; // metres from their middles: there the view has gone through
    constexpr Vec3 kCoffin{-12.9f, 5.9f, 171.2f}, kThrone{-84, 8, -116};
    LookingRound look(game);
    for (const Vec3 middle : {kCoffin, kThrone})
        for (const float away : {0.f, 180.f}) {
            // The direction walked, away from the thing. The player stands 1.3 metres along it, so
            // the camera may be 2.3 metres behind before it counts as having gone through.
            const Vec3 way = Turned({0, away, 0}) * Vec3{0, 0, 1};
            look.Put(middle + way * 1.3f, away);
            look.View().Yaw = away;
            look.Run(3);
            EXPECT_GT(Dot(look.View().object->Position() - middle, way), -kBehind) << middle.x;
        }
}

} // namespace
