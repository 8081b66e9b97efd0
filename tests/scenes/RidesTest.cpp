/*
 * Plays the rides of the park and the playground in the running town and checks where they carry
 * people and in what state they leave them. The usual course is to Put the player at a boarding
 * place, press the button until Sit is active, let frames pass, pull back to get off and call
 * ExpectSafeAt. What turns or flies carries its riders through the object tree, so several tests
 * compare parents before and after. Places are fixed coordinates of the town and have to follow
 * when the map changes. Times count 30 frames to the second.
 */
#include "art/machines/Rides.h"
#include "HeardSounds.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "characters/clothes/Cloth.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/camera/Cameras.h"
#include "core/menus/Menus.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/trophies/TrophyManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Panels.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/texts/Localize.h"
#include "props/PlaceAhead.h"
#include "props/items/ItemManager.h"
#include "props/items/UseItem.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "world/rides/Rattle.h"
#include "world/rides/RollingEnterTrigger.h"
#include "world/rides/SwanManager.h"
#include "world/rides/YuenchiKikyuMove.h"

namespace {

// Keeps hold of the player's body and abilities from the start of the test. Changing to another
// character does not change these members, so they go on meaning the first one.
class Rides : public TownTest {
protected:
    // Where the player gets to meanwhile.
    Bounds Watch(float seconds) {
        // Begins as a box without size around the player and grows with each frame, so the result
        // tells the extent of the way, not its length. Watch(30) looks 900 times.
        Bounds all{player.Position(), player.Position()};
        for (int i = 0; i < int(seconds * 30); ++i) {
            Frames(1);
            all = {Min(all.lo, player.Position()), Max(all.hi, player.Position())};
        }
        return all;
    }
    void ExpectSafeAt(float height) {
        EXPECT_TRUE(controller.m_Grounded);
        EXPECT_NEAR(player.Position().y, height, 0.3f);
        // Rides tip their riders; whoever gets off has to stand upright again.
        EXPECT_GT(player.Up().y, 0.999f);
        // A rider hangs below what carries them. With that parent left in place, they would still
        // be moved by the ride after getting off.
        EXPECT_EQ(player.Parent(), player.Get<CharacterStatus>()->DefaultParent.Get());
        EXPECT_EQ(player.Get<Health>()->m_CurrentHealth, health);
    }

    void SitWithViewFromBehind() {
        const auto seats = game.world.FindAll<SitObject>();
        // Any seat that asks for the view from behind will do; the member itself serves as the
        // condition.
        const auto seat = std::ranges::find_if(seats, &SitObject::CameraBehind);
        // An assertion in here leaves just this helper. Callers therefore wrap it in
        // ASSERT_NO_FATAL_FAILURE, or they would go on without a seat.
        ASSERT_NE(seat, seats.end());
        Put((*seat)->object->Position(), 0);
        sit.SetSitObject(*seat);
        sit.StartAbility();
        Frames(30);
        ASSERT_TRUE(System().cameras->IsBehind());
    }

    bool IsCheering() const {
        return std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return !bubble.IsFree() && bubble.m_Character == &player &&
                   bubble.ChatText == "Round and round! Wheee!";
        });
    }

    // Has to stay first: members are set up in the order they are declared, and the three below
    // are taken from the player.
    Object& player = *System().m_Character;
    RigidbodyCharacterController& controller = *player.Get<RigidbodyCharacterController>();
    Sit& sit = *player.Get<Sit>();
    const float health = player.Get<Health>()->m_CurrentHealth;
};

} // namespace

TEST_F(Rides, OneGetsOnIsCarriedAndGetsOffOnTheWay) {
    const struct {
        const char* name;
        Vec3 stand;
        // Across is held against the longer horizontal side of the box, so it does not matter
        // which way a ride runs.
        float seconds, across, up; // the least that one travels
        Trophy::ID trophy = Trophy::ID::None;
    } kRides[] = {{"wheel", {-140, 8.04f, -118.5f}, 45, 25, 25, Trophy::ID::Yuenchi_Kanransya},
                  {"cups", {-111, 7.8f, -144.8f}, 20, 8, 0, Trophy::ID::Yuenchi_CoffeeCup},
                  {"carousel", {-111, 7.8f, -114.2f}, 12, 5, 0.2f},
                  {"free fall", {-174, 7.8f, -179.6f}, 34, 0, 30, Trophy::ID::Yuenchi_FreeFall},
                  {"ship", {-154.8f, 7.96f, -53}, 8, 8, 1},
                  {"coaster", {-197, 9.2f, -46}, 56, 140, 24, Trophy::ID::Yuenchi_JetCoaster},
                  {"swan", {-182, 7.86f, -113}, 40, 15, 0, Trophy::ID::Yuenchi_SwanBoat},
                  {"swing", {-6.5f, 0, -87.7f}, 8, 2, 0.3f},
                  {"seesaw", {-6.8f, 0, -104.4f}, 5, 0, 0.5f}};
    const TrophyManager& trophies = *TrophyManager::Instance();
    for (const auto& ride : kRides) {
        SCOPED_TRACE(ride.name);
        // Rides without a trophy ask for None, which must count as not won both here and after the
        // ride.
        EXPECT_FALSE(trophies.MissionCheck(ride.trophy));
        Put(ride.stand, -90);
        // The seat may be on its way round or not yet let in anybody, so the button is tried up to
        // 1200 times.
        for (int i = 0; i < 1200 && !sit.m_Active; ++i) Press("Action");
        ASSERT_TRUE(sit.m_Active);
        Frames(3);
        EXPECT_EQ(IsCheering(), ride.trophy == Trophy::ID::Yuenchi_CoffeeCup);
        const Bounds way = Watch(ride.seconds);
        const Vec3 size = way.hi - way.lo;
        EXPECT_GE(std::max(size.x, size.z), ride.across);
        EXPECT_GE(size.y, ride.up);
        EXPECT_TRUE(sit.isSat);
        // Things put down during a ride belong near the place where one got on, not in the air or
        // on the rails.
        EXPECT_LT(Distance(PlaceAhead(player), ride.stand), 9) << "what is put down meanwhile";
        EXPECT_EQ(trophies.MissionCheck(ride.trophy), ride.trophy != Trophy::ID::None);
        CameraController& view = *System().cameras->m_CameraController;
        // Positive pitch looks down. A view from below must be brought back to zero or more within
        // a frame, except where the camera sits behind the seat.
        view.Pitch = -35;
        Frames(1);
        EXPECT_TRUE(view.Pitch >= 0 || System().cameras->IsBehind());
        // Getting off takes a longer pull: 0.3 seconds must not do it, 0.7 must, and that while
        // the ride is moving.
        Walk(0.3f, -1);
        EXPECT_TRUE(sit.m_Active) << "that was a slip of the thumb";
        Walk(0.7f, -1);
        Frames(40);
        EXPECT_FALSE(sit.m_Active);
        // Wherever the ride was just then, one is set down near the boarding place.
        EXPECT_LT(Distance(player.Position(), ride.stand), 9);
        ExpectSafeAt(ride.stand.y);
    }
}

TEST_F(Rides, AreHeardAndTheCoasterNeverLeavesTheParksMusic) {
    const HeardSounds heard(game); // as the game has them
    Put({-175, 7.8f, -100}, 0);
    std::set<std::string> silent;
    // A set of names, so several Rattles of one name count once. The number is checked next, as an
    // empty set would pass the rest without a sound.
    for (const Rattle* ride : game.world.FindAll<Rattle>()) silent.insert(ride->object->name);
    EXPECT_EQ(silent.size(), 5u);
    // Within 40 seconds each name has to be struck out. They need not sound together, and those
    // left over are named by the failure.
    for (int i = 0; i < 30 * 40 && !silent.empty(); ++i) {
        Frames(1);
        for (const Rattle* ride : game.world.FindAll<Rattle>())
            if (ride->object->Get<AudioSource>()->IsPlaying()) silent.erase(ride->object->name);
    }
    EXPECT_EQ(silent, std::set<std::string>{});

    const Bounds park = game.world.Find("BGM_Trigger_Yuenchi")->Get<Collider>()->Bounds();
    const art::Line rails(art::CoasterPlan());
    for (float metres = 0; metres < rails.Length(); metres += 5) {
        // The fourth column of the frame on the rails is its position. The track is tested every
        // five metres.
        const Vec3 at = rails.At(metres)[3].Xyz();
        // A box without size stands for the point. Height counts too, so the trigger has to reach
        // up to the highest rails, or the music would change on the way.
        EXPECT_TRUE(park.Meets({at, at})) << at.x << " " << at.z;
    }
}

TEST_F(Rides, HoweverTheShipTipsItsRidersFeetStayWhereTheyWere) {
    Put({-154.8f, 7.96f, -53}, -90);
    for (int i = 0; i < 100 && !sit.m_Active; ++i) Press("Action");
    Frames(60);
    const Object& foot = *player.Get<Animator>()->Bone(HumanBone::LeftFoot);
    Vec3 least{9}, most{-9};
    float tipped = 0;
    for (int i = 0; i < 240; ++i) {
        Frames(1);
        // Seen from the player's own space, the swinging of the whole body drops out and what
        // remains is the foot slipping against it.
        const Vec3 at = player.ToLocal(foot.Position());
        least = Min(least, at), most = Max(most, at);
        // Wrapped, so that a small tilt backwards is not taken for one of nearly 360 degrees.
        tipped = std::max(tipped, std::abs(WrappedAngle(player.Angles().x)));
    }
    // Without a real tilt of more than 30 degrees the still feet would prove nothing.
    EXPECT_GT(tipped, 30);
    EXPECT_LT(Distance(least, most), 0.03f);
}

TEST_F(Rides, FromTheFreeFallTowerOneLooksOutAndNotIntoTheSeats) {
    Put({-174, 7.8f, -179.6f}, -90);
    for (int i = 0; i < 1200 && !sit.m_Active; ++i) Press("Action");
    Frames(30);
    const Object& eye = *game.visibility.Main()->object;
    for (const float look : {0.f, -8.f, 8.f}) {
        game.input.SetAxis("Mouse Y", look);
        Frames(10);
        // Local z points forward, so the eye may lie 10 cm behind the rider's middle at the most,
        // wherever one looks.
        EXPECT_GT(player.ToLocal(eye.Position()).z, -0.1f) << "in the seat's back";
    }
    game.input.SetAxis("Mouse Y", 0);
}

TEST_F(Rides, WhoeverLooksDownFromTheWheelOrTheCarouselSeesNoRoofFromAbove) {
    constexpr struct {
        Vec3 stand;
        float roof; // metres above the seat or the horse
    } kRoofed[] = {{{-140, 8.04f, -118.5f}, 1.43f}, {{-111, 7.8f, -114.2f}, 2.4f}};
    CameraController& view = *System().cameras->m_CameraController;
    for (const auto& [stand, roof] : kRoofed) {
        Put(stand, -90);
        for (int i = 0; i < 1200 && !sit.m_Active; ++i) Press("Action");
        Frames(40);
        ASSERT_TRUE(sit.isSat);
        for (const float down : {30.f, 50.f, 80.f}) {
            // The steeper one looks down, the more of the camera's distance turns into height. At
            // 80 degrees it is nearly all of it, so there the view has to come closest to stay
            // below the roof.
            view.Pitch = down;
            Frames(30);
            const float above = view.object->Position().y - sit.m_SitObject->object->Position().y;
            EXPECT_LT(above, roof) << "from " << stand.x << ", " << down << " degrees down";
        }
        // Gets off before the next round puts the player elsewhere.
        Walk(0.9f, -1);
        Frames(40);
    }
}

TEST_F(Rides, WhoeverMakesADoubleThereSeesWithTheirOwnEyesAfterwards) {
    // The double belongs to what this dress can do, so the change comes before the button.
    CharacterBaseManager::Instance()->ChangeCloth(player, Cloth::NinjaKunoichi);
    ASSERT_NO_FATAL_FAILURE(SitWithViewFromBehind());
    Press("Bunshin");
    ASSERT_TRUE(game.world.FindTagged("Bunshin"));
    sit.StopAbility();
    Frames(30);
    // Seat and double both had a part in the view; in the end the main camera must be the player's
    // own again.
    EXPECT_EQ(game.visibility.Main()->object, System().cameras->m_CameraController->object);
}

TEST_F(Rides, WhoeverWasSomebodyElseMeanwhileLeavesTheParkBehindAllTheSame) {
    ASSERT_NO_FATAL_FAILURE(SitWithViewFromBehind());
    const int self = System().m_CharaNum;
    // Becomes character 0 and then oneself again, all while the seat is taken.
    for (const int who : {0, self}) {
        System().menus->ChangeCharacter(who);
        Live(2, 0.1f); // on a slow computer, too
    }
    // The change must not have lost the view or the music of the park. Then warping home has to
    // end that music, though one never got up in the usual way.
    ASSERT_TRUE(System().cameras->IsBehind());
    EXPECT_EQ(System().music->Sound_BGM_MainID, BGM_MainID::Yuenchi);
    System().menus->WarpHome();
    Frames(60);
    EXPECT_NE(System().music->Sound_BGM_MainID, BGM_MainID::Yuenchi);
}

TEST_F(Rides, EverySeatIsOfferedForWhatItIs) {
    const auto& prompt = *game.layers.Find<ui::Prompt>("prompt");
    const auto offerAt = [&](Vec3 place) {
        Put(place, -90);
        Frames(30); // until the last one is gone
        // A ride may be away at first, so up to 20 seconds are allowed. If nothing is offered, the
        // last text comes back and the comparison decides.
        for (int i = 0; i < 600 && !prompt.active; ++i) Frames(1);
        return prompt.wanted;
    };
    EXPECT_EQ(offerAt({99.7f, 0.8f, 90.7f}), "{Action} Sit down in your own seat");
    EXPECT_EQ(offerAt({-140, 8.04f, -118.5f}), "{Action} Ride");
    EXPECT_EQ(offerAt({-82.2f, 7.95f, -126}), "{Action} Lie down"); // in the vampire's bed
}

TEST_F(Rides, WhoeverWaitsForTheTrainIsToldThatItComes) {
    Put({-197, 9.2f, -46}, -90);
    Frames(30 * 15);
    // Held by reference, so it shows messages that arrive later.
    const auto& told = System().messages->messtr;
    // Must stop here if nothing was said, as back() of an empty list is undefined.
    ASSERT_FALSE(told.empty());
    EXPECT_EQ(told.back(), Localize::FindKey("ride.comes"));
    EXPECT_GT(System().messages->mesTime, 0);
    // Boards without the button: within 90 seconds the arriving train itself has to give the seat
    // its event.
    for (int i = 0; i < 30 * 90 && !sit.m_SitEventObject; ++i) Frames(1);
    EXPECT_TRUE(sit.m_SitEventObject);
    Frames(30 * 4);
    // The announcement may not outlast the arrival by more than four seconds.
    EXPECT_LE(System().messages->mesTime, 0) << "it is here";
}

TEST_F(Rides, FriendsRideTheNextHorseTheOtherSwingAndTheSameBalloon) {
    Put({-111, 7.8f, -114.2f}, -90);
    // Placed from the player's own position, so the player has to be put there first.
    Object& mate =
        AddCharacter(game.world.Add("Mates"), "MobGirl_01", player.ToWorld(Vec3{1, 0, 0}), 0);
    DefendStart(*mate.Get<CharacterAI>(), player, true);
    for (const Vec3 stand : {Vec3{-111, 7.8f, -114.2f}, Vec3{-6.5f, 0, -87.7f}}) {
        Put(stand, -90);
        // The friend starts three metres behind and gets no seat from the test: following the
        // player, she has to find one within 60 frames.
        mate.Get<CharacterController>()->SetPosition(player.ToWorld(Vec3{0, 0, -3}));
        for (int i = 0; i < 1200 && !sit.m_Active; ++i) Press("Action");
        Frames(60);
        EXPECT_TRUE(mate.Get<Sit>()->m_Active);
        EXPECT_LT(Distance(mate.Position(), player.Position()), 4);
        Walk(0.7f, -1);
        Frames(40);
    }
    Put({-140.2f, 8.1f, -118.5f}, -90);
    mate.Get<CharacterController>()->SetPosition(player.ToWorld(Vec3{0, 0, -1}));
    for (int i = 0; i < 1200 && !sit.m_Active; ++i) Press("Action");
    Frames(60);
    // Minus one would be exactly opposite. Below -0.9 the two directions are more than 154 degrees
    // apart.
    EXPECT_LT(Dot(mate.Forward(), player.Forward()), -0.9f) << "face to face in a gondola";
    Walk(0.9f, -1);
    Frames(40);

    Put({-82, 7.8f, -203}, 180);
    mate.Get<CharacterController>()->SetPosition(player.ToWorld(Vec3{0, 0, -2}));
    Walk(1.6f);
    Frames(600);
    EXPECT_GT(player.Position().y, 30);
    // Thirty metres up, two metres between them mean that she is in the same basket and was not
    // left on the ground.
    EXPECT_LT(Distance(mate.Position(), player.Position()), 2);
}

TEST_F(Rides, TheWheelIsSeenFromAfarWithUprightGondolasAndShinesAtNight) {
    Put({82, 0, 9.8f}, -120);
    const Object& gondola = *game.world.Find("Gondola[12]");
    const Vec3 before = gondola.Position();
    Live(20);
    EXPECT_TRUE(gondola.Get<MeshRenderer>()->IsSeen());
    EXPECT_GT(Distance(gondola.Position(), before), 10);
    // The gondola travels with the wheel but must not turn over with it.
    EXPECT_GT(gondola.Up().y, 0.999f);
    EXPECT_FALSE(game.world.Find("YuenchiKanranLight"));
    // Jumps eleven hours, given in seconds, from the daytime the test begins in. The light does
    // not exist by day and is there some frames later.
    game.Jump(11 * 3600);
    Frames(40);
    EXPECT_TRUE(game.world.Find("YuenchiKanranLight"));
}

TEST_F(Rides, TheBalloonFliesItsRoundAndNobodyWalksOutOfIt) {
    const Vec3 pad{-82, 8, -208};
    Put(pad + Vec3{0, -0.2f, 5}, 180);
    Walk(1.6f);
    EXPECT_GT(Watch(30).hi.y, 45);
    // Walks two seconds one way and two the other in mid-air; the basket has to hold the player
    // both times.
    for (const float stick : {-1.f, 1.f}) Walk(2, stick);
    EXPECT_GT(Watch(105).hi.y, 54);
    // Height counts in this distance, so the balloon must be down again with its passenger after
    // 30, 4 and 105 seconds, 139 in all.
    EXPECT_LT(Distance(player.Position(), pad), 2);
    Put(pad + Vec3{0, 0.2f, 0}, 0);
    Walk(1.8f);
    Frames(90);
    ExpectSafeAt(7.9f);
    // Whoever walks straight out leaves it empty, and within these three seconds it must not have
    // taken off.
    EXPECT_LT(game.world.FindFirst<YuenchiKikyuMove>()->object->Position().y, 8.01f);
}

TEST_F(Rides, TheCarouselTurnsWhoStandsOnItAndRailingsKeepPeopleOut) {
    Put({-109, 8.2f, -121}, 0);
    const Bounds way = Watch(20);
    EXPECT_NEAR(way.hi.z - way.lo.z, 4, 0.6f);
    const Object& carousel = *game.world.Find("Scene/Carousel");
    // Even at fifty times the speed, the floor must not throw back or hold whoever walks off it.
    carousel.Get<Animator>()->Speed = 50;
    Put({-109, 8.2f, -121}, 0);
    Walk(5);
    EXPECT_GT(Distance(player.Position(), carousel.Position()), 8) << "nobody gets off it";
    Put({-174, 8, -182}, 0); // below the free fall's cage
    Frames(20);
    // Put below the cage, the player has to be moved out by more than a metre and a half without
    // walking.
    EXPECT_GT(player.Position().z, -180.4f);
    ExpectSafeAt(7.8f);
    Put({-199, 8, -44}, 0); // between the coaster's rails
    Frames(40);
    // Put in at a height of 8, the player ends up on the platform at 9.2, unharmed.
    ExpectSafeAt(9.2f);
}

TEST_F(Rides, HoweverFastTheCarouselTurnsItTakesAlongWhoStandsOnItAndAHorseWithItsRider) {
    const Vec3 floor{-109, 8.2f, -121};
    const Object& carousel = *game.world.Find("Scene/Carousel");
    const Object& horse =
        AddCharacter(game.world.Add("Guests"), "Animal/Blitz", floor + Vec3{8, 0, 0});
    Ride& ride = *player.Get<Ride>();
    Put(floor, 0);
    Frames(60); // until it runs
    // On foot first, then mounted; the ride is not ended, so the order cannot be turned round.
    for (const bool isMounted : {false, true}) {
        if (isMounted) {
            Put(horse.ToWorld({1.2f, 0, 0}), 0);
            ride.SetRideableObject(horse.Get<RideableObject>());
            ride.StartAbility(true);
            Frames(90);
        }
        for (const float speed : {1.f, 5.f, 20.f}) {
            SCOPED_TRACE(testing::Message() << "mounted " << isMounted << ", speed " << speed);
            carousel.Get<Animator>()->Speed = speed;
            (isMounted ? horse : player).Get<CharacterController>()->SetPosition(floor);
            // Ten frames to be taken up by the floor, before the turning is measured.
            Frames(10);
            const Quat before = player.Rotation();
            Frames(3);
            // Three frames turn by 1.8 degrees at speed 1, which makes 18 a second, and by 36 at
            // speed 20, give or take a sixth. Both are far from half a turn, where the angle
            // between two rotations would begin to shrink again.
            EXPECT_NEAR(AngleBetween(before, player.Rotation()), 1.8f * speed, 0.3f * speed);
        }
    }
}

TEST_F(Rides, RailingsKeepOutWhoeverComesOnHorseback) {
    const Object& horse = AddCharacter(game.world.Add("Guests"), "Animal/Blitz", {-174, 8, -165});
    Put(horse.ToWorld({1.2f, 0, 0}), 0);
    Ride& ride = *player.Get<Ride>();
    ride.SetRideableObject(horse.Get<RideableObject>());
    ride.StartAbility(true);
    Frames(90);
    constexpr struct {
        const char* where;
        // The place is the middle of the floor and the size the whole extent: below the cage one
        // is out when more than 3.5 m away in x or z, or more than 9 m up.
        Vec3 place, size;
    } kTabu[] = {{"below the free fall's cage", {-174, 8, -183.4f}, {7, 9, 7}},
                 {"between the coaster's rails", {-199, 8, -44}, {16, 1, 2.4f}}};
    for (const auto& [where, place, size] : kTabu) {
        SCOPED_TRACE(where);
        // Puts the horse right into the middle, past the railings, so that it has to be moved out
        // rather than merely stopped.
        horse.Get<CharacterController>()->SetPosition(place);
        Frames(40);
        const Vec3 away = horse.Position() - place;
        EXPECT_TRUE(std::abs(away.x) > size.x / 2 || std::abs(away.z) > size.z / 2 ||
                    away.y > size.y);
        // The rider has to come along, still mounted, and not stay behind where the horse was.
        EXPECT_LT(Distance(player.Position(), horse.Position()), 1.5f);
        EXPECT_TRUE(ride.m_Active);
    }
}

TEST_F(Rides, OneClimbsTheSlideSlidesDownAndWalksOnWithAFriendByTheHand) {
    Put({-6, 0, -66}, 180);
    HoldHandsIKManager& hands = *HoldHandsIKManager::Instance();
    Object& mate = *System().ChangeCharacter[0];
    mate.Get<CharacterController>()->SetPosition(player.ToWorld({0.6f, 0, 0}));
    hands.SetHoldHands(player, mate);
    // Walks in tiny steps and stops as soon as the slide takes over, so that the 2.7 seconds below
    // count from the beginning of the sliding.
    for (int i = 0; i < 150 && !controller.Suberi; ++i) Walk(0.04f);
    ASSERT_TRUE(controller.Suberi);
    EXPECT_EQ(player.Get<GenericAnime>()->GetBaseState(), "action_suberidai");
    Live(2.7f);
    EXPECT_LT(Distance(player.Position(), game.world.Find("Slide end")->Position()), 1.5f);
    // The pose has to end by itself at the bottom, or the player could not walk on.
    EXPECT_FALSE(player.Get<GenericAnime>()->m_Active);
    const Vec3 end = player.Position();
    Walk(1);
    EXPECT_GT(Distance(player.Position(), end), 1.5f);
    // Neither climbing nor sliding may part the hands.
    EXPECT_TRUE(hands.IsHolding());
    ExpectSafeAt(0);
}

TEST_F(Rides, TrampolineAndCatapultThrowWithoutHarm) {
    Put({-8.5f, 0, -112.5f}, 90);
    Walk(0.7f);
    // Three stretches of 1.5 seconds each reach about three metres, so the bouncing neither dies
    // down nor grows.
    for (int bounce = 0; bounce < 3; ++bounce) EXPECT_NEAR(Watch(1.5f).hi.y, 3, 0.6f);
    Walk(3);
    Frames(40);
    ExpectSafeAt(0);

    // Two starting points, 0.6 m apart, so the throw does not depend on the exact step. Landing
    // beyond -125 means some seven metres from either.
    for (const float from : {-117.6f, -118.2f}) {
        Put({-5.5f, 0, from}, 180);
        Walk(0.5f);
        const Bounds flight = Watch(3);
        EXPECT_GT(flight.hi.y, 3);
        EXPECT_LT(flight.lo.z, -125);
        ExpectSafeAt(0);
    }
}

TEST_F(Rides, TheStageTurnsOthersThanThePlayerEachOnAPlaceOfTheirOwn) {
    Object& stage = *game.world.FindFirst<RollingEnterTrigger>()->object;
    const auto send = [&](size_t who, Vec3 to) -> Object& {
        System().ChangeCharacter[who]->Get<CharacterController>()->SetPosition(to);
        // Gives the stage's trigger time to notice who came or left.
        Frames(5);
        return *System().ChangeCharacter[who];
    };
    const auto turns = [&] {
        // More than one degree in ten frames counts as turning.
        const Quat before = stage.Rotation();
        Frames(10);
        return AngleBetween(before, stage.Rotation()) > 1;
    };
    const Vec3 edge = stage.Position() + Vec3{0, 0, 1.6f}, beside = edge + Vec3{0, 0, 6};
    Put(stage.Position() - Vec3{0, 0, 1.6f}, 0);
    // The player alone does not set it going; it takes somebody else.
    EXPECT_FALSE(turns());
    // Both are sent to the same point and have to be given places by the stage.
    const Object &first = send(0, edge), &second = send(2, edge);
    EXPECT_TRUE(turns());
    EXPECT_EQ(second.Parent(), &stage);
    send(0, beside);
    // Off the stage one hangs where the player does, and not below the stage any more.
    EXPECT_EQ(first.Parent(), player.Parent());
    // Held by a Ref, as the horse is destroyed further down while the stage still has it.
    const Ref<Object> horse = AddCharacter(game.world.Add("Guests"), "Animal/Blitz", edge);
    Frames(5);
    EXPECT_EQ(horse->Parent(), &stage);
    EXPECT_FALSE(horse->Get<GenericAnime>()->m_Active) << "a horse has no pose for it";
    horse->Destroy();
    // With the first one and the horse gone, the newcomer gets the middle. Height is left out of
    // the distance.
    EXPECT_LT(Length(Level(send(3, edge).LocalPosition())), 0.2f);
    send(3, beside + Vec3{2, 0, 0});
    Put(beside + Vec3{4, 0, 0}, 0);
    // Number 2 is the last one on the stage. Once chosen as the player, they have to be let go,
    // and the stage comes to rest.
    System().ChangeSelectCharacter(2, true);
    Frames(20);
    EXPECT_EQ(second.Parent(), first.Parent());
    EXPECT_FALSE(turns());
}

TEST_F(Rides, WhoeverHasBeenOnASpinningPlateStaysWhenItIsGone) {
    Put({86, 0, 2}, 0);
    const auto plate = ItemManager::Instance()->Find("RollingPlate");
    auto& user = *player.Get<CharacterStatus>();
    user.items->push_back(plate);
    // Taken before the plate is used, as the riders are sent to the spot where it will lie.
    const Vec3 place = PlaceAhead(player);
    UseItem(user, plate);
    // Refs, so that the end of the test can tell whether somebody was destroyed along with the
    // plate.
    const Ref<Object> riders[] = {System().ChangeCharacter[2], System().ChangeCharacter[0]};
    for (const Ref<Object>& rider : riders) rider->Get<CharacterController>()->SetPosition(place);
    Frames(10);
    for (const Ref<Object>& rider : riders) EXPECT_EQ(rider->Parent()->name, "Turn");
    auto& carry = *player.Get<Carry>();
    // One of the two is lifted off the plate and set down ten metres away, the other stays on it.
    // Neither may keep the plate's "Turn" as parent.
    carry.m_CarryObject = riders[1];
    carry.StartAbility();
    Frames(10);
    Put({96, 0, 2}, 0);
    carry.StopAbility(true);
    // 1000 steps of 0.1 seconds, long enough for the plate to go. Whoever still hung below it
    // would go with it.
    Live(100, 0.1f);
    for (const Ref<Object>& rider : riders) {
        ASSERT_TRUE(rider);
        EXPECT_EQ(rider->Parent(), player.Parent());
    }
}

TEST_F(Rides, SwanBoatsAreOutForSwimmersAndAllComeBack) {
    const std::vector<Ref<Object>>& boats = SwanManager::Instance()->SwanS;
    const auto outAt = [&](Vec3 place) {
        Put(place, 0);
        Frames(60);
        // Counts the boats by their own switch, two seconds after the move, so that the manager
        // has had time to act on it.
        return std::ranges::count_if(boats, [](auto& boat) { return boat->IsOwnActive(); });
    };
    constexpr Vec3 kPond{-203, 7, -113}, kTown{82, 0, -60};
    EXPECT_EQ(outAt(kPond), 5);
    EXPECT_TRUE(player.Get<Swim>()->IsSwimming());
    auto& friendly = *System().ChangeCharacter[0]->Get<Sit>();
    friendly.SetSitObject(boats.back()->GetBelow<SitObject>());
    friendly.StartAbility();
    // Far from the pond the boats are put away, but not the one with somebody in it. Near the pond
    // it is back to five, and once the friend has got up, none stays out.
    EXPECT_EQ(outAt(kTown), 1) << "somebody sits there";
    EXPECT_EQ(outAt(kPond), 5);
    friendly.StopAbility(true);
    EXPECT_EQ(outAt(kTown), 0);
}
