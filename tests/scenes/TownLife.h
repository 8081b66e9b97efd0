// What players do in the town, by its buttons.
#pragma once

#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/start/LoadGameManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/moths/GaAI_Conveni.h"
#include "npc/school/StudentManager.h"
#include "vehicles/CarHealth.h"
#include "vehicles/DriveVehicle.h"

// Puts the player somewhere, presses a button and lets some frames pass, since abilities and menus
// take their time. Where a helper checks its own success it does so with EXPECT, so a test runs on
// after a failure. TakeSeat alone starts its ability without a button.
class TownLifeTest : public TownTest {
protected:
    using TownTest::TownTest;

    // Looked up at each call instead of being kept, so it also finds the right player after
    // SaveAndLoad has loaded the scene again.
    static Object& Player() { return *System().m_Character; }
    static bool HasWon(Trophy::ID trophy) {
        return TrophyManager::Instance()->MissionCheck(trophy);
    }

    // The game goes on from there.
    void SaveAndLoad() {
        Press("Save");
        Click("saveHere");
        // Has to be set before the scene is loaded, so that the new town finds it when it starts.
        LoadGameManager::Instance()->LoadFlag = true;
        game.scenes.Load("velmaren");
        Frames(3);
    }

    // The id must name a place below Seats that has a seat. Neither step is checked before it is
    // followed.
    SitObject& Seat(const std::string& id) {
        return *game.world.Find("Seats")->Child(id)->GetBelow<SitObject>(Among::All);
    }
    void GoToSeat(const SitObject& seat) {
        Put(seat.object->Parent()->Position() + Vec3{0, 0, 0.8f}, 180);
    }
    // Somebody may still sit there, or the bag lie in front of it.
    void SitDownOn(const SitObject& seat) {
        GoToSeat(seat);
        const Sit& sit = *Player().Get<Sit>();
        // One press may go to the bag or fail because of a guest, so it tries up to 100 times and
        // stops at the first that seats the player. A further press could mean something else to
        // somebody who already sits.
        for (int i = 0; i < 100 && !sit.m_Active; ++i) Press("Action");
        EXPECT_TRUE(sit.m_Active) << seat.object->Parent()->name;
        Frames(60);
    }
    // Where nobody of the class does.
    void SitDownIn(const std::string& room) {
        const Sit& sit = *Player().Get<Sit>();
        // Tries the room's seats in their order, leaving out places without a seat and those
        // taken. Ten presses without success lead on to the next place, so one blocked chair does
        // not fail the test.
        for (const auto& place : game.world.Find("Seats")->Children()) {
            const auto* seat = place->GetBelow<SitObject>(Among::All);
            if (!place->name.starts_with(room) || !seat || seat->isSitting()) continue;
            GoToSeat(*seat);
            for (int i = 0; i < 10 && !sit.m_Active; ++i) Press("Action");
            if (sit.m_Active) break;
        }
        EXPECT_TRUE(sit.m_Active) << room;
        Frames(60);
    }
    // Hands the seat over first, as StartAbility gets no seat of its own. Nothing here asks
    // whether it is free or near.
    void TakeSeat(SitObject& seat) {
        Sit& sit = *Player().Get<Sit>();
        sit.SetSitObject(&seat);
        sit.StartAbility();
    }

    // Before the shelves of the school's changing room.
    void Dress(std::string_view cloth) {
        System().cameras->m_CameraController->Yaw = 180;
        Put({138.6f, 0.8f, 90}, 180);
        Press("Action");
        Click(cloth);
    }
    // Stands in the volume, then 15 further along x, so that it is both entered and left. For a
    // volume at x 40 the player is put at 40 and at 25. The height is always 0.5, whatever the
    // volume's own.
    void RunThrough(const char* volume) {
        const Vec3 place = game.world.Find("Volumes")->Child(volume)->Position();
        Put({place.x, 0.5f, place.z}, 0);
        Put({place.x - 15, 0.5f, place.z}, 0);
    }
    // Passes the gates in the order given, 6 along z out of one before the next. Gate 3 is looked
    // up as "SuiroTukaTrigger.3".
    void Wade(std::initializer_list<int> gates) {
        for (const int gate : gates) {
            const std::string name = "SuiroTukaTrigger." + std::to_string(gate);
            const Vec3 place = game.world.Find("Volumes")->Child(name)->Position();
            Put({place.x, -0.6f, place.z}, 0);
            Put({place.x, -0.6f, place.z + 6}, 0);
        }
    }
    void TalkTo(const char* name) {
        const Object& partner = *game.world.Find(name, Among::All);
        // Stands 1.1 before the partner and turns to face them: a partner at yaw 90 gets a player
        // at 270.
        Put(partner.ToWorld({0, 0, 1.1f}), partner.Angles().y + 180);
        if (!partner.IsActive()) Frames(SystemManager::kFrameSlots); // is only there from near
        Press("Talk");
    }

    // As a player does it: goes up to one that rests within reach, and slaps. False: it is quicker.
    bool SlapMoth() {
        // Takes the first moth that rests low enough and away from the clerk, and strikes once.
        // False can therefore mean a miss as well as no moth to strike.
        for (const GaAI_Conveni* moth : game.world.FindAll<GaAI_Conveni>()) {
            const Vec3 at = moth->object->Position();
            const Object& clerk = *StudentManager::Instance()->Clerks[5];
            if (Distance(Level(at), Level(clerk.Position())) < 1.8f) continue; // who minds blows
            if (moth->isMoveMode != GaAI_Conveni::MoveMode::Stop || at.y > 2.4f) continue;
            const Vec3 inwards = Level(Vec3{-16.2f, 0, -21} - at);
            // Stands 0.7 from the moth on the side towards the point (-16.2, -21), looking back at
            // it. For a moth at x -18.2, z -21 that is x -17.5 with yaw -90.
            const Vec3 place = Level(at + Normalize(inwards) * 0.7f) + Vec3{0, 0.12f, 0};
            Put(place, std::atan2(-inwards.x, -inwards.z) * 180 / kPi);
            Press("Fire");
            Frames(15);
            return moth->isDie;
        }
        // Lets as much time pass as a strike does, so that a caller who tries again meets moths
        // that have moved on.
        Frames(15);
        return false;
    }

    Object& Car(std::string_view name) {
        // A part of the name is enough, and the first match wins. A name that fits no car throws,
        // which ends the test instead of returning nothing.
        for (const CarHealth* car : game.world.FindAll<CarHealth>())
            if (car->object->name.find(name) != std::string::npos) return *car->object;
        throw std::runtime_error("no " + std::string(name));
    }
    DriveVehicle& Drive() { return *Player().Get<DriveVehicle>(); }
    void GetIn(Object& car) {
        Put(car.ToWorld({1.6f, 0, 0}), 0);
        Press("Action");
        Frames(15);
    }
    // Lets go of both axes at the end. They hold their value between frames, so the car would
    // otherwise drive on during the steps that follow.
    void GiveGas(int frames, float steer = 0) {
        game.input.SetAxis("Steer", steer);
        game.input.SetAxis("Gas", 1);
        Frames(frames);
        game.input.SetAxis("Steer", 0);
        game.input.SetAxis("Gas", 0);
    }
};
