/*
 * Looks around the player once a second and adds up, for each person and each kind of shared time,
 * how long it has lasted. Look finds the people within kAround whom no wall hides, Note tests each
 * against the conditions in kHours, and a kind that has lasted long enough is handed to Memories.
 * The conditions are independent, so one look can count for several kinds.
 */
#include "conversation/SharedHours.h"

#include "actions/Companions.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "characters/Palate.h"
#include "conversation/Memories.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Does.h"
#include "npc/CharacterAI.h"
#include "npc/school/InClass.h"
#include "npc/school/StudentManager.h"

namespace {

// Both the delay between looks and the time that each adds; the two must stay the same for the
// sums to be seconds.
constexpr float kEvery = 1;                  // seconds
constexpr float kPause = 60;                 // seconds: later it begins anew
constexpr float kAround = 6, kBeside = 2.7f; // metres; the next seat
constexpr Vec3 kEyes{0, 1.4f, 0};
constexpr double kLesson[] = {At(8, 40), At(15)}, kClub[] = {At(15, 24), At(17, 14)};

CharacterStatus& Player() { return *System().m_CharacterStatus; }

// The end is not included, so 15:00 is no longer lesson time; a day whose week() is 0 has no hours
// at all.
bool IsNow(const double (&hours)[2]) {
    const double now = System().clock->GameTime();
    return System().clock->week() != 0 && now >= hours[0] && now < hours[1];
}

bool Sits(const CharacterStatus& who) { return Does<Sit>(*who.object); }

bool IsBeside(const CharacterStatus& who) {
    return Distance(who.object->Position(), Player().object->Position()) < kBeside;
}

bool HasJustEaten(const CharacterStatus& who) {
    const auto* palate = who.object->Get<Palate>();
    return palate && palate->HasJustEaten();
}

// Not all clubs meet, and whoever comes along misses theirs.
bool IsAtClub(const CharacterStatus& who) {
    const auto* school = StudentManager::Instance();
    return school && school->AISet_Club[size_t(who.JoinedClub)] && IsNow(kClub) &&
           !IsCompanionOf(*Player().object, *who.object) &&
           who.object->Get<CharacterAI>()->isMoveMode != MoveMode::GotoHome;
}

constexpr struct {
    // The key in spent_ holds this pointer, not the text, which works because every key comes from
    // this one table.
    const char* what;
    float seconds; // that it takes
    bool (*shares)(const CharacterStatus& who);
} kHours[] = {
    {"meal", 3,
     [](const CharacterStatus& who) {
         return IsBeside(who) && HasJustEaten(who) && HasJustEaten(Player());
     }},
    {"lesson", 40,
     [](const CharacterStatus& who) {
         return who.ClassRoom > 0 && IsNow(kLesson) && IsBeside(who) && Sits(who) &&
                Sits(Player()) && TeacherAt(Player().object->Position());
     }},
    {"club", 40, IsAtClub},
    {"walk", 60,
     [](const CharacterStatus& who) {
         return IsCompanionOf(*Player().object, *who.object) && !Sits(who);
     }},
};

} // namespace

void SharedHours::Started() { After(kEvery, &SharedHours::Look); }

void SharedHours::Look() {
    // Set first, so that the return below, while there is no player, does not end the looking.
    After(kEvery, &SharedHours::Look);
    if (!System().m_CharacterStatus) return;
    const Vec3 eyes = Player().object->Position() + kEyes;
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             eyes, kAround, {.mask = Layer::Bit(Layer::Player), .ignore = Player().object.Get()})) {
        auto* who = body->object->Get<CharacterStatus>();
        const bool isPerson = who && !who->isAnimal && body->object->Get<CharacterAI>();
        if (isPerson && !IsWallBetween(eyes, body->object->Position() + kEyes)) Note(*who);
    }
}

void SharedHours::Note(CharacterStatus& who) {
    const double now = Game::Instance().time.Now;
    for (const auto& hour : kHours) {
        if (!hour.shares(who)) continue;
        Spent& spent = spent_[{who.ID, hour.what}];
        // Short gaps are bridged but not counted: a walk of 30 seconds goes on at 31 after a break
        // of 50, and at 1 after one of 70.
        if (now > spent.last + kPause) spent.seconds = 0;
        spent.last = now;
        spent.seconds += kEvery;
        if (spent.seconds < hour.seconds) continue;
        // Starts over, so that what goes on is kept again: a meal at the third look, the sixth and
        // so on, while its condition holds.
        spent.seconds = 0;
        Memories::Keep(who, hour.what);
    }
}
