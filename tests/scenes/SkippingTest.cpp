// The player skips ahead by the button of the menu, and everybody is where the day has them.
#include "Town.h"
#include "actions/DanceTrigger.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "core/clock/TownClock.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "events/wedding/ChapelBellFallTriger.h"
#include "npc/CharacterAI.h"
#include "npc/actions/SchoolBag.h"
#include "npc/school/ChairManager.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "props/items/ItemManager.h"
#include "props/items/UseItem.h"
#include "vehicles/CarHealth.h"
#include "world/breaking/HouseBreak.h"
#include "world/effects/FireWorksManager.h"
#include "world/rides/RollingEnterTrigger.h"

namespace {

constexpr Vec3 kCrossing{82, 0, -60};

class SkippingTest : public TownTest {
protected:
    void SkipTo(double time) {
        Press("Setting");
        do Click("menu.time");
        while (!HasFailure() && std::abs(System().clock->GameTime() - time) > 30);
        Click("close");
    }
    static bool HasDay(const CharacterAI& mind, const std::vector<NextMove>& day) {
        return std::ranges::equal(mind.m_CharacterAI_Time->nextMove, day, {}, &NextMove::title,
                                  &NextMove::title);
    }
    // Who has another day's jobs, no bag, or is not at their desk though the lesson is given there?
    std::string Missing() const {
        const StudentManager& school = *StudentManager::Instance();
        std::string missing;
        for (const Object* pupil : school.Pupils()) {
            const auto& mind = *pupil->Get<CharacterAI>();
            const bool isToday = HasDay(mind, school.GetAI_School(*mind.m_CharacterStatus));
            const bool isAtDesk =
                mind.m_Sit->isSat || mind.AItitle.find("Seat") == std::string::npos;
            if (!pupil->IsActive() || !isToday || !isAtDesk || !mind.KabanTrm)
                missing += ' ' + pupil->name + " (" + mind.AItitle + ")";
        }
        return missing;
    }
};

TEST_F(SkippingTest, ThroughTheNightToAFullClass) {
    SkipTo(At(16));
    Live(5, 0.1f);
    const auto plates = [&] { return game.world.FindAll<RollingEnterTrigger>(Among::All).size(); };
    const size_t stages = plates();
    Put({84, 0, 12}, 0); // on the way to school
    for (const char* name : {"DanceMist", "RollingPlate"}) {
        const auto thing = ItemManager::Instance()->Find(name);
        System().m_CharacterStatus->items->push_back(thing);
        UseItem(*System().m_CharacterStatus, thing);
        Frames(30);
    }
    EXPECT_TRUE(DanceTrigger::Instance());
    EXPECT_GT(plates(), stages);
    SettingManager::Instance()->BoysON = false;
    SkipTo(At(8, 40));
    SettingManager::Instance()->BoysON = true;
    EXPECT_FALSE(DanceTrigger::Instance()) << "pupils dance on their way to school";
    EXPECT_EQ(plates(), stages);
    Live(25, 0.1f);
    EXPECT_EQ(Missing(), "");
    for (const Object* pupil : StudentManager::Instance()->Pupils()) {
        const auto& voice = *pupil->Get<ChatEvent>();
        EXPECT_EQ(voice.str_Aisatu, voice.str_AisatuBU) << "says goodbye in the morning";
    }
}

// Their first morning is when they are shown, also if the clock has stopped them at their doors.
TEST_F(SkippingTest, WhoWasHiddenSinceTheStartLivesTheDay) {
    Settings& chosen = *SettingManager::Instance();
    chosen.BoysON = false;
    game.scenes.Load("velmaren");
    Frames(10);
    chosen.NumberOfStudents = Settings::HowMany::VeryLittle;
    Frames(2);
    SkipTo(At(8, 40));
    Live(2, 0.1f);
    chosen.BoysON = true;
    chosen.NumberOfStudents = Settings::HowMany::Max;
    Live(40, 0.1f);
    EXPECT_EQ(Missing(), "");
}

// Else they would go on through their front doors as soon as they are shown, and stay there.
TEST_F(SkippingTest, WhoeverWasHiddenOnTheWayToBedLivesTheNextDay) {
    game.JumpTo("Mon 23:00");
    Frames(60);
    SettingManager::Instance()->GirlsON = false;
    SkipTo(At(8, 40));
    SettingManager::Instance()->GirlsON = true;
    Live(40, 0.1f);
    EXPECT_EQ(Missing(), "");
}

TEST_F(SkippingTest, PastTheEndOfSchoolToTheClubs) {
    SkipTo(At(16));
    Live(15, 0.1f);
    const StudentManager& school = *StudentManager::Instance();
    for (const Object* pupil : school.Pupils()) {
        const auto& mind = *pupil->Get<CharacterAI>();
        if (!StudentManager::IsInClub(*mind.m_CharacterStatus)) continue;
        EXPECT_TRUE(HasDay(mind, school.GetAI_Club(*mind.m_CharacterStatus))) << pupil->name;
    }
}

TEST_F(SkippingTest, FromTheKitchenToTheComputersAlsoWhileThePlayerLooks) {
    game.JumpTo("Mon 13:12");
    Put({22, 4.1f, 89.5f}, 70);
    Frames(90);
    System().clock->JumpBy(At(1, 3));
    Frames(60);
    for (const auto& pupil : StudentManager::Instance()->Classes[0].pupils) {
        if (!pupil.object) continue;
        const int id = pupil.object->Get<CharacterStatus>()->ID;
        EXPECT_EQ(pupil.object->Get<Sit>()->m_SitObject.Get(),
                  ChairManager::Instance()->IDCheck(id, Room::PC))
            << pupil.object->name;
    }
}

TEST_F(SkippingTest, FromALessonPastBalletToLunchInUniformAndOnTheChairs) {
    SkipTo(At(8, 40));
    Live(25, 0.1f);
    SkipTo(At(12, 30));
    Live(25, 0.1f);
    std::string others, hovering;
    for (const Object* pupil : StudentManager::Instance()->Pupils()) {
        if (!pupil->Get<CharacterAI>()->WearsUniform()) others += ' ' + pupil->name;
        const Sit& sit = *pupil->Get<Sit>();
        if (!sit.SatOnFlag) continue;
        SitObject& seat = *sit.m_SitObject;
        const Vec3 feet = FeetBelow(*seat.GetSitPosition(sit.GetHeight(), false, sit.Sitting),
                                    *pupil->Get<Animator>(), seat.StateFor(sit.Sitting));
        if (std::abs(pupil->Position().y - feet.y) > 0.05f) hovering += ' ' + pupil->name;
    }
    EXPECT_EQ(others, "");
    EXPECT_EQ(hovering, "");
}

// Time stands still in the menu: what glides after somebody would stay there, like heads in an
// empty classroom.
TEST_F(SkippingTest, LooksAreWhereTheirOwnersAre) {
    game.JumpTo("Mon 09:00");
    Put({103.8f, 7.4f, 97.4f}, -120); // class 3-1
    for (const double time : {At(12, 30), At(14, 10), At(15)}) {
        SkipTo(time);
        std::string others;
        for (Object* pupil : StudentManager::Instance()->Pupils())
            if (Length(pupil->Below("center")->LocalPosition()) > 0.05f)
                others += ' ' + pupil->name;
        EXPECT_EQ(others, "") << time / 3600;
        Live(5, 0.1f);
    }
}

// Classes wash their hands, run and go home together, and families share a door.
TEST_F(SkippingTest, ANinjasDoubleHasNoLessonsOfItsOwn) {
    System().m_Character->Get<CharacterAI>()->ChangeCloth(Cloth::NinjaKunoichi, false);
    Put({82, 0, 34}, 0);
    Press("Bunshin");
    for (const double time : {At(10, 40), At(11, 40), At(20)}) {
        SkipTo(time);
        Frames(90);
        const Object* other = game.world.FindTagged("Bunshin");
        ASSERT_TRUE(other && other->IsActive());
        EXPECT_TRUE(Wears(*other, "Ninja"));
        EXPECT_LT(Distance(other->Position(), System().m_Character->Position()), 1);
    }
}

TEST_F(SkippingTest, NobodyStandsInSomebodyElse) {
    constexpr float kTouching = 0.4f; // metres
    for (const int hour : {7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19}) {
        System().clock->NextTime();
        std::vector<const Object*> standing;
        for (const CharacterAI* mind : game.world.FindAll<CharacterAI>())
            if (HasFreeHands(*mind->object)) standing.push_back(mind->object.Get());
        std::string heap;
        for (const Object* one : standing)
            for (const Object* other : standing)
                if (one < other && Distance(one->Position(), other->Position()) < kTouching)
                    heap += ' ' + one->name + '+' + other->name;
        EXPECT_EQ(heap, "") << "after " << hour;
        Live(2, 0.1f);
    }
}

TEST_F(SkippingTest, ASchoolBagLeftOutOrAtTheDeskIsBackInTheMorning) {
    const Object& girl = *System().m_Character;
    auto& mind = *girl.Get<CharacterAI>();
    const Object& bag = *mind.KabanTrm;
    for (const bool hangs : {false, true}) {
        SCOPED_TRACE(hangs);
        Put({84, 0, 12}, 0);
        hangs ? KabanOku(mind) : Press("Put");
        for (const double time : {At(20), TownClock::kMorning}) {
            SkipTo(time);
            Frames(90);
            EXPECT_EQ(bag.IsBelow(girl), time == TownClock::kMorning);
        }
        EXPECT_TRUE(bag.IsActive());
    }
}

TEST_F(SkippingTest, BagsOfAClassThatBeganWithSportsHangAtTheirDesksAfterwards) {
    constexpr int kClass = 31;
    SkipTo(At(8, 40));
    SkipTo(At(9, 40));
    Frames(90);
    for (const Object* pupil : StudentManager::Instance()->Pupils()) {
        const auto& mind = *pupil->Get<CharacterAI>();
        if (StudentManager::GetClassroomFromID(mind.m_CharacterStatus->ID) != kClass) continue;
        EXPECT_TRUE(mind.KabanTrm && mind.KabanTrm->IsActive()) << pupil->name;
    }
}

// Two classes cook on Mondays, and the player is in one of them.
TEST_F(SkippingTest, WhoeverWouldHaveEatenMeanwhileHas) {
    constexpr int kCross = -30, kMeal = 10;
    std::vector<CharacterStatus*> all{System().m_CharacterStatus.Get()};
    for (const Object* pupil : StudentManager::Instance()->Pupils())
        all.push_back(pupil->Get<CharacterStatus>());
    for (CharacterStatus* each : all) {
        each->isMood = kCross;
        each->Hungry = 60;
    }
    const auto hunger = [&] { return std::ranges::max(all, {}, &CharacterStatus::Hungry)->Hungry; };
    SkipTo(At(12, 30));
    EXPECT_EQ(hunger(), 100);
    SkipTo(At(13, 10));
    EXPECT_LT(hunger(), 30) << "has had no lunch";
    SkipTo(At(20));
    for (const CharacterStatus* each : all) {
        const int room = StudentManager::GetClassroomFromID(each->ID);
        EXPECT_EQ(each->isMood, room == 11 || room == 21 ? kCross + kMeal : kCross)
            << each->object->name;
    }
}

TEST_F(SkippingTest, WhatHasBurntOrFallenApartIsPutRightByTheNextMorning) {
    Put(kCrossing, 0);
    auto& wreck = *AddProp(game.world.Add("Street"), "Car/Car_SUV", kCrossing + Vec3{0, 0, 6})
                       ->Get<CarHealth>();
    wreck.cartype = CarType::MobCar;
    Frames(30);
    wreck.Damage({.amount = 1e5f, .position = wreck.object->Position()});
    auto& bell = *game.world.FindFirst<ChapelBellFallTriger>();
    bell.Damage({.amount = 1e5f});
    const std::vector<HouseBreak*> houses = game.world.FindAll<HouseBreak>();
    for (HouseBreak* house : houses) house->Break(house->object->Position());
    FireWorksManager& fireworks = *FireWorksManager::Instance();
    fireworks.StartFire();
    Frames(30 * 8);
    EXPECT_TRUE(wreck.object->IsActive() && bell.Fall && !fireworks.Hanabis.empty());
    System().clock->JumpBy(*game.clock.Until("Tue 07:30"));
    Frames(1);
    EXPECT_FALSE(wreck.object->IsActive());
    EXPECT_FALSE(bell.Fall);
    EXPECT_TRUE(fireworks.Hanabis.empty());
    for (const HouseBreak* house : houses) {
        EXPECT_TRUE(house->object->IsActive()) << house->ObjRigidbodyResPath;
        EXPECT_FALSE(house->ObjRigidbody);
    }
}

TEST_F(SkippingTest, TwiceAndNobodyWritesInTheAir) {
    for (const int hour : {16, 17}) SkipTo(At(hour));
    for (int i = 0; i < 100; ++i) {
        game.Advance(0.1f);
        for (const CharacterAI* mind : game.world.FindAll<CharacterAI>()) {
            const GenericAnime* anime = mind->m_GenericAnime.Get();
            const bool writes = anime && anime->m_Active &&
                                anime->GetUpperState().starts_with("desk") &&
                                anime->GetUpperState() != "desk_smapho"; // a phone needs no desk
            ASSERT_TRUE(!writes || mind->m_Sit->m_Active)
                << mind->object->name << ": " << mind->AItitle;
        }
    }
}

TEST_F(SkippingTest, WhoeverWouldBeHomeOrOnTheWayByNowIsNotAtTheDoor) {
    const auto& one = *game.world.Find("MobGirl_05")->Get<CharacterStatus>();
    const Object& home = *one.HomePoint; // of several neighbours, too
    Put(home.ToWorld({0, 0, 5}), AnglesOf(home.Rotation()).y + 180);
    for (const double time : {At(18), At(7, 30), At(18), At(7, 30)}) {
        SkipTo(time);
        Frames(10);
        for (const CharacterAI* mind : game.world.FindAll<CharacterAI>())
            EXPECT_TRUE(mind->IsPlayed() || Distance(mind->object->Position(), home.Position()) > 4)
                << mind->object->name << " at " << time;
        EXPECT_EQ(one.object->Get<CharacterAI>()->isSleepDiss, time == At(18));
    }
}

} // namespace
