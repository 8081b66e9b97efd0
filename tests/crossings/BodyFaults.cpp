/*
 * Reads people's bodies at two moments and tells which rules of a table are broken at both.
 * BodyFaults lets the town run, takes the bodies of the company and of whoever is near, and asks
 * the rules about pairs of them, both ways round. A fault is a plain sentence, and it has lasted
 * if the same sentence comes up both times. Only when time has passed and somebody has not moved
 * does it wait longer, to see who is really frozen. The town has moved on when it returns, by 14
 * frames or by 64.
 */
#include "BodyFaults.h"
#include "Body.h"
#include "PlayedTown.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/ReservedRoom.h"
#include "engine/animation/Animator.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/homes/Bedrooms.h"

#include <algorithm>

namespace {

// Unless it lies there, knocked out or thrown, or is a statue by day.
bool ShouldMove(const Body& body) {
    // Whoever has no health at all counts as alive, but everybody here needs an animator.
    const auto* health = body.who->Get<Health>();
    const auto& animator = *body.who->Get<Animator>();
    return animator.IsEnabled() && (!health || health->IsAlive()) &&
           !animator.State().starts_with("bronz_pose");
}

// Closer than on two chairs side by side, one before the other.
bool AreFaceToBack(const Body& one, const Body& other) {
    // Both limits count: somebody 0.5 m straight ahead or behind is told, somebody 0.5 m to the
    // side is not, as that is more than 0.25.
    constexpr float kNear = 0.58f, kAside = 0.25f; // metres
    const Vec3 way = other.hips - one.hips;
    return Length(way) < kNear && std::abs(Dot(way, one.who->Right())) < kAside;
}

// Of both ways round, one is told.
bool IsFirst(const Body& one, const Body& other) { return one.who->name < other.who->name; }

// Asked both ways round, so a rule says what the first does to the second. Where both have the
// same part in it, it asks IsFirst as well, or one thing would be told twice.
struct Rule {
    const char* fault; // between their names
    bool (*isBroken)(const Body& one, const Body& other);
};
constexpr Rule kOfTwo[] = {
    {"rests while carrying",
     [](const Body& one, const Body& other) { return other.IsCarriedBy(one) && one.Rests(); }},
    {"rests hand in hand with",
     [](const Body& one, const Body& other) {
         return one.Rests() && !one.IsCarriedBy(other) && one.HandIn(other) >= 0;
     }},
    {"has something else in the hand that holds",
     [](const Body& one, const Body& other) {
         const int hand = one.HandIn(other);
         // The hand is also the index into isFull, so the test for less than 0, which means no
         // hand, has to come first.
         return hand >= 0 && one.isFull[hand];
     }},
    {"has something in the hands that hold",
     [](const Body& one, const Body& other) {
         // Carrying and hugging take both hands, so one full hand is enough.
         return (other.IsCarriedBy(one) || one.Hugs(other)) && (one.isFull[0] || one.isFull[1]);
     }},
    {"is in the same place as",
     [](const Body& one, const Body& other) {
         constexpr float kSame = 0.2f; // metres
         return IsFirst(one, other) && Distance(one.chest, other.chest) < kSame;
     }},
    {"lies in one bed with",
     [](const Body& one, const Body& other) {
         constexpr float kBed = 0.6f; // metres, also of who lies across the other
         // Level and height are measured apart: hips 0.5 m aside and 0.5 m higher still share the
         // bed, though they are 0.71 m from each other.
         const Vec3 way = one.hips - other.hips;
         return IsFirst(one, other) && one.lies && other.lies && !one.Holds(other) &&
                !other.Holds(one) && Length(Level(way)) < kBed && std::abs(way.y) < kBed;
     }},
    {"is a grown-up too close to",
     [](const Body& one, const Body& other) {
         // Twice the limit for one bed, so that beds next to each other count too.
         constexpr float kBeds = 1.2f; // metres
         const bool areInBed = one.lies && other.lies && Distance(one.hips, other.hips) < kBeds;
         const bool areOnOneSeat = one.sits && AreFaceToBack(one, other);
         return IsGrownUp(*one.who) && KeepDistance(*one.who, *other.who) &&
                !one.IsCarriedBy(other) && (areInBed || areOnOneSeat || one.Hugs(other));
     }},
    {"is a grown-up at home with",
     [](const Body& one, const Body& other) {
         return IsGrownUp(*one.who) && KeepDistance(*one.who, *other.who) && IsInAHome(one.chest) &&
                IsInAHome(other.chest) && AreInOneRoom(one.chest, other.chest); // not in the yard
     }},
    {"sleeps in one room with",
     [](const Body& one, const Body& other) {
         return IsFirst(one, other) && one.lies && other.lies && IsBedtime(*one.who) &&
                AreGirlAndBoy(*one.who, *other.who) &&
                AreInOneRoom(one.who->Position(), other.who->Position());
     }},
};

// Those of the company are at distance 0 from themselves, so they are found too if they have a
// mind and a body. Empty references are passed over.
std::vector<const Object*> WhoIsNear(const PlayedTown& town, const Company& company) {
    constexpr float kNear = 3; // metres
    std::vector<const Object*> found;
    for (const CharacterAI* mind : town.game.world.FindAll<CharacterAI>())
        if (HasBody(*mind->object) && std::ranges::any_of(company, [&](const Ref<Object>& each) {
                return each && Distance(each->Position(), mind->object->Position()) < kNear;
            }))
            found.push_back(mind->object.Get());
    return found;
}

std::vector<Body> BodiesOf(const PlayedTown& town, const Company& company) {
    std::vector<Body> bodies;
    for (const Object* who : WhoIsNear(town, company)) bodies.emplace_back(*who);
    return bodies;
}

bool IsOf(const Company& company, const Body& body) {
    return std::ranges::find(company, body.who, &Ref<Object>::Get) != company.end();
}

std::set<std::string> FaultsNow(const std::vector<Body>& bodies, const Company& company) {
    std::set<std::string> faults;
    for (const Body& one : bodies) {
        std::string held;
        int count = 0;
        for (const Body& other : bodies) {
            // Nothing is told of two strangers, but they stay in the list, since a stranger can be
            // the other half of a fault.
            if (one.who == other.who || !(IsOf(company, one) || IsOf(company, other))) continue;
            for (const Rule& rule : kOfTwo)
                if (rule.isBroken(one, other))
                    faults.insert(one.who->name + " " + rule.fault + " " + other.who->name);
            // The first name gets a space before it and later ones get " and ", which makes "holds
            // A and B". One alone is no fault.
            if (one.Holds(other)) held += (count++ ? " and " : " ") + other.who->name;
        }
        if (count > 1) faults.insert(one.who->name + " holds" + held);
        const RoomForSome* room = FindRoomForSome(one.who->Position());
        if (room && IsOf(company, one) && !IsFor(*room, *one.who))
            faults.insert(one.who->name + " is in " + room->name);
    }
    return faults;
}

// Compares two readings of the same people; whoever is in just one of them has come or gone and is
// passed over. ShouldMove asks how they are at this moment, so no frame may run between the later
// reading and this call.
std::set<std::string> WhoIsFrozen(const std::vector<Body>& before, const std::vector<Body>& now,
                                  const Company& company) {
    std::set<std::string> faults;
    for (const Body& body : now) {
        const auto old = std::ranges::find(before, body.who, &Body::who);
        if (old != before.end() && IsOf(company, body) && ShouldMove(body) &&
            body.IsFrozenSince(*old))
            faults.insert(body.who->name + " is frozen in " +
                          std::string(body.who->Get<Animator>()->State()));
    }
    return faults;
}

} // namespace

std::set<std::string> BodyFaults(PlayedTown& town, const Company& company) {
    // At 30 frames a second these are 0.4 and about 1.7 seconds.
    constexpr int kMoment = 12, kGesture = 50; // frames; some are held for a while
    // The rules go by bones, so whoever is out of sight has to be posed as well. This comes before
    // the two frames, which put the bones in place for the first reading.
    for (const Object* who : WhoIsNear(town, company)) who->Get<Animator>()->PosesUnseen = true;
    // WhoIsNear may not find all of the company, so they are set by themselves.
    for (const Ref<Object>& who : company) who->Get<Animator>()->PosesUnseen = true;
    town.Frames(2);
    const std::vector<Body> before = BodiesOf(town, company);
    const double then = town.game.time.Now;
    const std::set<std::string> first = FaultsNow(before, company);
    town.Frames(kMoment);
    const std::vector<Body> now = BodiesOf(town, company);
    std::set<std::string> faults = FaultsNow(now, company);
    // The whole sentence is compared, with its names: whoever is in the same place as one person
    // at first and as another later is not told of.
    std::erase_if(faults, [&](const std::string& each) { return !first.contains(each); });
    if (town.game.time.Now == then) return faults; // a question waits for its answer
    if (WhoIsFrozen(before, now, company).empty()) return faults;
    town.Frames(kGesture);
    // Whoever kept still for 12 frames may only be holding a gesture. These 50 decide, and the
    // whole company is looked at anew.
    faults.merge(WhoIsFrozen(now, BodiesOf(town, company), company));
    return faults;
}
