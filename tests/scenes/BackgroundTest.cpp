/*
 * Checks the people who fill the town without being main characters: guests at their places,
 * strollers on their routes and those who serve in shops. The tests move the clock and the
 * weather, take the player somewhere with GoTo, and then look at who is present, who can be talked
 * to and what they say. Guests exist only where the player has come, so a test goes to an area
 * before it counts or visits anybody there. Geometry is probed with rays and spheres against the
 * ground layer, both to find a spot for the player and to prove that guests and flags have room.
 */
#include "Town.h"
#include "actions/SitObject.h"
#include "characters/clothes/ReservedRoom.h"
#include "conversation/Nameless.h"
#include "conversation/PartnerSearch.h"
#include "conversation/TalkAreaTrigger.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "world/areas/EnterTriggerResources.h"
#include "world/background/GuestPlace.h"
#include "world/background/Stroller.h"
#include "world/movers/ObjectMovePoint.h"
#include "world/weather/Weather.h"

#include <map>
#include <set>

namespace {

class BackgroundTest : public TownTest {
protected:
    // Teleports instead of walking. The frames afterwards give areas, guests and the choice of a
    // partner time to react; a caller passes fewer to look before that has happened.
    void GoTo(Vec3 place, float yaw = 0, int frames = 45) {
        auto& player = *System().m_Character->Get<CharacterController>();
        player.SetPosition(place);
        player.SetRotation(Turned({0, yaw, 0}));
        Frames(frames);
    }
    std::vector<GuestPlace*> Present() const {
        std::vector<GuestPlace*> all = game.world.FindAll<GuestPlace>();
        // A place outlives its guest's visit, so it counts only while its Figure is switched on.
        std::erase_if(all, [](const GuestPlace* one) { return !one->Figure->IsActive(); });
        return all;
    }
    // Jumps to a minute after the guest's From on the following day. The added day keeps the jump
    // positive: at 12:00, for a guest from 8:00, it is 24 h + 8 h + 1 min - 12 h = 20 h 1 min.
    void BeThereWith(const GuestPlace& guest) {
        game.Jump(DayClock::kDay + guest.From + 60 - game.clock.Seconds);
        if (System().clock->week() == 0) game.Jump(DayClock::kDay); // some rest on Sundays
    }
    // Where one can stand.
    Vec3 PlaceBeside(const Object& who) const {
        constexpr float kAway = 1.3f;
        // Yaws are relative to where the person faces: straight in front is tried first, then the
        // sides and the slanting directions, and the back last.
        for (const float yaw : {0.f, 90.f, 270.f, 45.f, 315.f, 135.f, 225.f, 180.f}) {
            const Vec3 foot =
                who.Position() + who.Rotation() * Turned({0, yaw, 0}) * Vec3{0, 0, kAway};
            // The ray starts 1.2 above the person's own height and is 3 long, so it finds ground
            // up to 1.8 below them, as on steps.
            const auto ground = game.physics.Raycast(foot + Vec3{0, 1.2f, 0}, {0, -1, 0}, 3,
                                                     {.mask = Layer::kGround});
            // The sphere's lowest point is 0.35 above the ground, so the floor itself does not
            // count as an obstacle, but walls and furniture do.
            if (ground && game.physics
                              .OverlapSphere(ground->point + Vec3{0, 0.6f, 0}, 0.25f,
                                             {.mask = Layer::kGround})
                              .empty())
                return ground->point + Vec3{0, 0.05f, 0};
        }
        // The failure is recorded without ending the test, and the person's own position lets the
        // caller carry on with the others.
        ADD_FAILURE() << "nobody gets near " << who.Parent()->name;
        return who.Position();
    }
    void ExpectRoomAt(Vec3 foot, const Object& who) const {
        SCOPED_TRACE(testing::Message() << who.name << " at " << foot.x << ", " << foot.z);
        // Whoever is examined is left out, or their own collider would count as being in the way.
        const Query town{.mask = Layer::kGround, .ignore = &who};
        const auto ground = game.physics.Raycast(foot + Vec3{0, 1, 0}, {0, -1, 0}, 3, town);
        // Without ground the next line would have nothing to read. The assertion leaves this
        // helper only; the calling loop goes on to the next spot.
        ASSERT_TRUE(ground);
        EXPECT_NEAR(ground->point.y, foot.y, 0.1f);
        EXPECT_TRUE(game.physics.OverlapSphere(foot + Vec3{0, 0.6f, 0}, 0.25f, town).empty());
    }
};

TEST_F(BackgroundTest, CafeHasGuestsByDayWhoseSeatsAreTaken) {
    constexpr Vec3 inCafe{114.5f, 0.2f, -94};
    const auto seats = [&] { return game.world.FindAll<SitObject>().size(); };
    const auto inTheCafe = [&] {
        return std::ranges::count_if(Present(), [&](const GuestPlace* one) {
            return Distance(one->Figure->Position(), inCafe) < 12;
        });
    };
    game.JumpTo("Mon 12:00");
    // Heavy rain is set before anybody is made, and the five guests under a roof are expected all
    // the same.
    Weather::Instance()->SetRain(Weather::HeavyRain);
    EXPECT_EQ(inTheCafe(), 0) << "nobody is made before the camera comes";
    GoTo(inCafe);
    EXPECT_EQ(inTheCafe(), 5);
    const size_t byDay = seats();
    game.JumpTo("Mon 23:00");
    EXPECT_TRUE(Present().empty());
    // A taken seat is switched off and not counted, so when the five guests have left at least
    // five more seats are found.
    EXPECT_GE(seats(), byDay + 5);

    game.JumpTo("Tue 12:00");
    const Ref<Object> seat = game.world.Find("Seats")->Child("cafe_in.0")->Child("Seat");
    EXPECT_FALSE(seat->IsActive());
    // Going far away removes the guests at an hour when they would otherwise stay, which must free
    // the seat just as closing time does.
    GoTo({82, 0.1f, 40});
    EXPECT_EQ(inTheCafe(), 0);
    EXPECT_TRUE(seat->IsActive()) << "who is taken away gives the seat back";
}

TEST_F(BackgroundTest, NobodySunbathesInTheSnow) {
    constexpr Vec3 beach{62, -0.6f, -243};
    const auto sitOnTowels = [&] {
        return std::ranges::count_if(Present(),
                                     [](const GuestPlace* one) { return one->Sunbathes; });
    };
    game.JumpTo("Mon 12:00");
    GoTo(beach);
    EXPECT_GT(sitOnTowels(), 0);
    // The player leaves before the snow and returns afterwards, so that the beach is filled anew
    // under the new weather. Guests in view might stay on, as the stroller does in the rain.
    GoTo({82, 0.1f, 40});
    Weather::Instance()->SetSnow(Weather::LightSnow);
    GoTo(beach);
    EXPECT_EQ(sitOnTowels(), 0);
    EXPECT_FALSE(Present().empty()) << "others walk there";
}

TEST_F(BackgroundTest, WhoeverIsHitComplainsAndStrollsOn) {
    game.JumpTo("Mon 12:00");
    GoTo({-329, 27.7f, 518}, 270);
    const Object& walker = *game.world.FindFirst<Stroller>()->object;
    // One metre in front of the walker and turned by 180 degrees against their yaw, so that the
    // two are face to face and the blow lands.
    GoTo(walker.ToWorld({0, 0.05f, 1}), walker.Angles().y + 180);
    Press("Fire");
    Frames(30);
    EXPECT_NE(System().messages->Subtitle(), "");
    // Behind the walker and to one side, since a player in front would make them wait instead of
    // strolling on.
    GoTo(walker.ToWorld({2, 0.05f, -4}), walker.Angles().y);
    const Vec3 at = walker.Position();
    Frames(60);
    EXPECT_GT(Distance(walker.Position(), at), 0.5f);
}

TEST_F(BackgroundTest, WhoeverServesHasAWordForWhoComesToTheCounter) {
    game.JumpTo("Mon 12:00");
    size_t served = 0;
    for (const auto* shops : game.world.FindAll<EnterTriggerResources>()) {
        if (!shops->object->name.starts_with("Guests_shop_")) continue;
        // Standing at the area's first position brings its people; before that their places are
        // not there to be visited.
        GoTo(shops->Pos[0] + Vec3{0, 0.1f, 2});
        // Walks a copy of the list, because GoTo runs frames inside the loop and the area may
        // change its own list meanwhile.
        for (const Ref<Object>& place : std::vector(shops->objs)) {
            const Object& who = *place->Get<GuestPlace>()->Figure;
            if (!who.GetBelow<TalkAreaTrigger>()) continue;
            GoTo(who.ToWorld({0, 0.1f, 2.1f}), who.Angles().y + 180);
            // Heard twice: a greeting for just coming to the counter, before any button, and again
            // after Talk.
            EXPECT_TRUE(System().bubbles->IsHeard(who)) << place->name << " sells nothing";
            Press("Talk");
            EXPECT_TRUE(System().bubbles->IsHeard(who)) << place->name;
            ++served;
        }
    }
    // Guards against a loop that passes because it skipped everybody.
    EXPECT_GE(served, 20u);
}

TEST_F(BackgroundTest, EverybodyHasAWordForThePlayer) {
    std::map<std::string, std::set<std::string>> said; // by what they are called
    game.JumpTo("Mon 12:00");
    for (const auto* area : game.world.FindAll<EnterTriggerResources>()) {
        if (!area->object->name.starts_with("Guests_")) continue;
        GoTo(area->Pos[0] + Vec3{0, 0.1f, 2});
        for (const Ref<Object>& place : std::vector(area->objs)) {
            const GuestPlace& spot = *place->Get<GuestPlace>();
            const Object& who = *spot.Figure;
            // Those with a talk area are covered by the counter test above, and nobody can stand
            // beside a rider.
            if (spot.Rides || who.GetBelow<TalkAreaTrigger>()) continue;
            if (!who.IsActive()) {
                GoTo(place->Position() + Vec3{0, 0.1f, 3}); // nobody comes where the player stands
                BeThereWith(spot);
            }
            const Vec3 at = PlaceBeside(who);
            const RoomForSome* room = FindRoomForSome(at);
            if (room && !IsFor(*room, *System().m_Character)) continue; // a bath
            // Level drops the difference in height, so the player turns towards the person without
            // tilting.
            GoTo(at, AnglesOf(Facing(Level(who.Position() - at))).y);
            const Object* partner = PartnerSearch::WhoCanTalk();
            EXPECT_TRUE(partner) << place->name;
            if (partner != &who) continue; // somebody stands nearer, or has a name
            Press("Talk");
            EXPECT_TRUE(System().bubbles->IsHeard(who)) << place->name;
            for (const ChatHP_UI& chat : System().bubbles->chatUI)
                if (chat.m_Character == &who) {
                    // A set keeps a line once however many people say it, so the numbers at the
                    // end count different lines and not speakers.
                    said[chat.NameText].insert(chat.ChatText);
                    EXPECT_FALSE(chat.Life()) << place->name;
                }
        }
    }
    EXPECT_GE(said["Child"].size(), 6u);
    EXPECT_GE(said["Townsperson"].size(), 40u);
}

TEST_F(BackgroundTest, WhoeverHasANameIsSpokenToFirst) {
    game.JumpTo("Mon 12:00");
    GoTo({-376, 27.7f, 514}, 180);
    const Ref<Object> guest = PartnerSearch::WhoCanTalk();
    ASSERT_TRUE(guest && guest->Get<Nameless>());
    Object& known = *System().ChangeCharacter[0];
    // The named character is sent about 1.1 metres from the guest (0.8 along both axes), so both
    // are at hand and only the name can decide.
    known.Get<CharacterAI>()->MoveWithNavMesh(guest->Position() + Vec3{0.8f, 0, 0.8f});
    Frames(45);
    EXPECT_EQ(PartnerSearch::WhoCanTalk(), &known);
    KeepAtHome(known);
    Frames(45);
    EXPECT_EQ(PartnerSearch::WhoCanTalk(), guest.Get());
    // The camera and the player both turn from 180 to 120 degrees while the player's place stays
    // the same. Direction alone must rule the stranger out.
    System().cameras->m_CameraController->Yaw = 120;
    GoTo({-376, 27.7f, 514}, 120);
    EXPECT_FALSE(PartnerSearch::WhoCanTalk()) << "nobody means a stranger beside them";
}

TEST_F(BackgroundTest, TalkButtonDoesNotFlickerInACrowd) {
    constexpr Vec3 beside{-376, 27.7f, 514}, aStepAway{-376, 27.7f, 515};
    game.JumpTo("Mon 12:00");
    GoTo(beside, 180);
    const Object* guest = PartnerSearch::WhoCanTalk();
    ASSERT_TRUE(guest);
    // One metre back, the guest is still the partner after 7 frames and is given up by the time 45
    // more have passed. That delay keeps the button steady while people move about.
    GoTo(aStepAway, 180, 7);
    EXPECT_EQ(PartnerSearch::WhoCanTalk(), guest);
    GoTo(aStepAway, 180);
    EXPECT_FALSE(PartnerSearch::WhoCanTalk());
}

TEST_F(BackgroundTest, StrollerWaitsForThePlayerWalksOnAndLeavesInRain) {
    game.JumpTo("Mon 12:00");
    GoTo({-329, 27.7f, 518}, 270);
    const Object& walker = *game.world.FindFirst<Stroller>()->object;
    GoTo(walker.ToWorld({0, 0.05f, 3}), walker.Angles().y + 180);
    Frames(90);
    const Vec3 waiting = walker.Position();
    Frames(30);
    // Exact equality is meant: over 30 frames a waiting stroller must not creep forward at all.
    EXPECT_EQ(walker.Position(), waiting);
    EXPECT_LT(Distance(waiting, System().cPos), 1.5f);
    GoTo(walker.ToWorld({1.2f, 0.05f, -4}), walker.Angles().y);
    EXPECT_GT(Distance(walker.Position(), waiting), 0.5f);

    Weather::Instance()->SetRain(Weather::HeavyRain);
    Frames(90);
    EXPECT_TRUE(walker.IsActive()) << "nobody vanishes before one's eyes";
    // Now the player is 8 metres ahead and looks the same way as the walker, who is therefore
    // behind them and free to vanish.
    GoTo(walker.ToWorld({1.2f, 0.05f, 8}), walker.Angles().y);
    Frames(60);
    EXPECT_FALSE(walker.IsActive());
}

TEST_F(BackgroundTest, EverybodyHasASeatOrRoomAndEveryFlagStandsFree) {
    for (const auto& flag : game.world.Find("Flags")->Children())
        if (!flag->name.starts_with("Bunting")) // hangs across the street
            ExpectRoomAt(flag->Position(), *flag);
    size_t guests = 0;
    for (const auto* area : game.world.FindAll<EnterTriggerResources>()) {
        if (!area->object->name.starts_with("Guests_")) continue;
        GoTo(area->Pos[0] + Vec3{0, 0.1f, 2});
        for (const Ref<Object>& guest : area->objs) {
            const GuestPlace& spot = *guest->Get<GuestPlace>();
            // Guests keep different hours, so the clock moves on for each in turn, by up to two
            // days when a Sunday falls in between.
            BeThereWith(spot);
            EXPECT_TRUE(spot.Figure->IsActive()) << guest->name;
            const auto* route = spot.Figure->Get<ObjectMovePoint>();
            if (!spot.Sits && !spot.Rides) ExpectRoomAt(guest->Position(), *guest);
            // A guest without a route has a null pointer here, which ends the loop before its
            // first step.
            for (size_t i = 0; route && i < route->MovePoints.size(); ++i)
                for (float share = 0; share < 1; share += 0.01f)
                    ExpectRoomAt(Blend(route->MovePoints[i]->Position(),
                                       route->MovePoints[(i + 1) % 4]->Position(), share),
                                 *guest);
            ++guests;
        }
    }
    EXPECT_GE(guests, 50u);
}

} // namespace
