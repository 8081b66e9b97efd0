/*
 * Gives the playable characters who have a seat a bag each, and then moves those same objects
 * between shoulder, desk and ground. GiveTo fills bags_, which pairs each bag with its rightful
 * owner; taking up somebody else's leaves that pairing alone, so the morning can sort them out.
 * Frame watches the clock and the player, BeginDay and BringHome return what is astray, and Save
 * and Load match bags by their position in bags_.
 */
#include "props/pickups/SchoolBags.h"

#include "actions/BagAside.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "npc/CharacterAI.h"
#include "npc/actions/SchoolBag.h"
#include "persistence/saves/SavedGame.h"
#include "props/PlaceAhead.h"
#include "props/pickups/LetLie.h"
#include "props/pickups/StaysInTown.h"

namespace {

constexpr Vec3 kMiddle{0.26f, 0.14f, 0.11f}; // of a bag, which hangs beside its shoulder

// Leave does not clear KabanTrm, so the pointer alone proves nothing: the bag has to be below the
// character as well.
bool HasOne(const CharacterAI& who) { return who.KabanTrm && who.KabanTrm->IsBelow(*who.object); }

// Whoever changes into other clothes leaves it with the uniform.
bool Carries(const CharacterAI& who) { return HasOne(who) && who.KabanTrm->IsOwnActive(); }

// KabanToru is given only the character, so KabanTrm has to name the bag first. The bag ends up
// visible; callers who want it hidden with other clothes switch it off afterwards.
void Take(CharacterAI& who, Object& bag) {
    if (auto* body = bag.Get<RigidBody>()) body->Destroy();
    who.KabanTrm = bag;
    KabanToru(who);
    bag.SetActive(true);
}

// Those that hang there are in nobody's way.
void HangUp(CharacterAI& who) {
    KabanOku(who);
    who.KabanTrm->SetActive(true);
    who.KabanTrm->GetBelow<BagSpot>(Among::All)->object->Get<Collider>()->SetEnabled(true);
}

constexpr int kLost = -1; // its owner has a new one the next time
struct Whereabouts {
    int ID = 0; // of who carries it, or has it at the desk; 0: it lies about
    bool hangs = false;
    Vec3 at, turn;
    // It was carried but not shown, so Load shows it only if the owner wears the uniform.
    bool isWithUniform = false;
};
auto SavedFields(Whereabouts& bag) {
    return std::tie(bag.ID, bag.hangs, bag.at, bag.turn, bag.isWithUniform);
}

// Looks below each character first, then below their own seat. A bag found at neither is saved by
// its pose, with ID 0.
Whereabouts Find(const Object& bag) {
    const auto* aside = bag.Get<OutOfTheWay>();
    for (const Ref<Object>& one : System().ChangeCharacter) {
        const auto* status = one ? one->Get<CharacterStatus>() : nullptr;
        if (!status) continue;
        if (bag.IsBelow(*one))
            return {.ID = status->ID,
                    .isWithUniform = !(aside ? aside->isWorn : bag.IsOwnActive())};
        if (status->MySeat && bag.IsBelow(*status->MySeat->object))
            return {.ID = status->ID, .hangs = true};
    }
    return {.at = bag.Position(), .turn = bag.Angles()};
}

} // namespace

const std::vector<NamedCall> SchoolBags::kCalls = {{"WeekdayChanged", &SchoolBags::BeginDay}};

void SchoolBags::GiveTo(Object& pupil) {
    auto& mind = *pupil.Get<CharacterAI>();
    GiveSchoolBag(mind);
    if (!mind.KabanTrm) return;
    mind.KabanTrm->SetActive(true); // on Sundays, too: it is up to the player
    Object& spot = mind.KabanTrm->AddChild("Reach", kMiddle);
    spot.Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kHandy;
        reach.SetTrigger(true);
        // Off while it is worn; HangUp switches it on.
        reach.SetEnabled(false);
    });
    spot.Add<BagSpot>();
    mind.KabanTrm->Add<StaysInTown>();
    bags_.push_back({.pupil = mind, .bag = mind.KabanTrm});
}

void SchoolBags::Started() {
    System().controls->On("Put", *this, &SchoolBags::Put);
    for (const Ref<Object>& one : System().ChangeCharacter)
        if (one && Ref(one->Get<CharacterStatus>())->MySeat) GiveTo(*one);
}

void SchoolBags::Frame() {
    // Before anything about the player, since the day also begins when there is none.
    LookAtClock();
    const Object* player = System().m_Character.Get();
    auto* mind = player ? player->Get<CharacterAI>() : nullptr;
    const bool carries = mind && Carries(*mind);
    System().controls->SetAvailable("Put", carries && HasFreeHands(*player));
    if (!carries || !System().isCharacterSat()) return;
    const SitObject* seat = player->Get<Sit>()->m_SitObject.Get();
    if (seat && seat == player->Get<CharacterStatus>()->MySeat.Get()) HangUp(*mind);
}

void SchoolBags::Put() {
    const Object& player = *System().m_Character;
    auto& mind = *player.Get<CharacterAI>();
    if (!Carries(mind)) return;
    const Quat turn = player.Rotation();
    // The bag's middle, not its origin, goes 0.1 above the place ahead: unturned, the origin lies
    // at -0.26, 0.1 - 0.14 = -0.04 and -0.11 from that place.
    Leave(*mind.KabanTrm, PlaceAhead(player) + Vec3{0, 0.1f, 0} - turn * kMiddle, turn);
}

// Below the manager's object it belongs to no character any more, which is what BagSpot::CanAct
// asks for.
void SchoolBags::Leave(Object& bag, Vec3 at, Quat turn) const {
    bag.SetParent(object.Get());
    bag.SetPose(at, turn);
    bag.SetLocalScale(Vec3{1});
    bag.SetActive(true); // its owner may wear other clothes meanwhile, and be without one
    LayStrap(bag, Strap::Loose);
    LetLie(bag);
}

// No pupil leaves theirs out overnight, nor at the desk, nor with a friend.
void SchoolBags::BeginDay() {
    // Runs at the change of weekday and again at dawn. The second time does no harm, as a bag
    // already below its owner is not due.
    for (Owned& own : bags_) {
        own.isDue = own.bag && !own.bag->IsBelow(*own.pupil->object);
        if (!own.isDue || !own.bag->GetAbove<CharacterStatus>()) continue;
        own.bag->SetParent(object.Get()); // nobody wears two
        own.bag->SetActive(false);
    }
    BringHome();
}

// Some are still up after midnight.
void SchoolBags::LookAtClock() {
    constexpr double kDawn = At(5);
    const bool isNight = System().clock->GameTime() < kDawn;
    // True only in the first frame of the day: at 4:59 isNight_ becomes true, at 5:00 the old
    // value is still true and the new one false.
    if (std::exchange(isNight_, isNight) && !isNight) BeginDay();
}

// Whoever is asleep has it once they are up.
void SchoolBags::BringHome() {
    Cancel(&SchoolBags::BringHome); // of the day before
    bool isAwaited = false;
    for (Owned& own : bags_) {
        if (!own.isDue || !own.bag) continue;
        // Of three bags due with one owner asleep, two are handed over now and the third stays due
        // for the next try.
        own.isDue = !HasFreeHands(*own.pupil->object);
        isAwaited |= own.isDue;
        if (own.isDue) continue;
        Take(*own.pupil, *own.bag);
        // Has to follow Take, which shows the bag in any case.
        own.bag->SetActive(own.pupil->WearsUniform());
    }
    if (isAwaited) After(1, &SchoolBags::BringHome);
}

void SchoolBags::Save(SavedGame& game) const {
    std::vector<Whereabouts> all;
    // A bag that is gone still gets an entry, or all after it would go to the wrong pupil.
    for (const Owned& own : bags_)
        all.push_back(own.bag ? Find(*own.bag) : Whereabouts{.ID = kLost});
    game.Save("SchoolBags", all);
}

void SchoolBags::Load(SavedGame& game) {
    std::vector<Whereabouts> all;
    game.LoadInto("SchoolBags", all, [](auto&) {});
    for (size_t i = 0; i < std::min(all.size(), bags_.size()); ++i) {
        if (all[i].ID == kLost) continue;
        Object& bag = *bags_[i].bag;
        Object* owner = System().GetCharacterObjFromID(all[i].ID);
        if (!owner) {
            Leave(bag, InTown(all[i].at), Turned(all[i].turn));
            continue;
        }
        auto& mind = *owner->Get<CharacterAI>();
        Take(mind, bag); // also from the desk: the day begins at home
        bag.SetActive(!all[i].isWithUniform || mind.WearsUniform());
    }
}

bool BagSpot::CanAct(const Object& player) const {
    const auto* mind = player.Get<CharacterAI>();
    // HasOne instead of Carries: a bag hidden with other clothes counts too, so nobody gets a
    // second.
    return mind && !HasOne(*mind) && !object->GetAbove<CharacterStatus>() && HasFreeHands(player);
}

// The parent is the bag itself, as GiveTo added the spot as its child.
void BagSpot::Act(Object& player) { Take(*player.Get<CharacterAI>(), *object->Parent()); }
