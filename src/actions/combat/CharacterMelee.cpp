#include "actions/combat/CharacterMelee.h"

#include "actions/CharacterHealth.h"
#include "actions/combat/EnemyHitTrigger.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "events/invaders/Shield.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Sides.h"
#include "npc/fights/Slips.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr float kShownSeconds = 0.4f;   // before a blow
constexpr float kArmsLength = 0.85f;    // metres, from middle to middle
constexpr float kOfWeapon = 0.7f;       // of its length beyond the fist, that comes to that
constexpr float kSlim = 0.17f;          // metres that people look narrower than they are
constexpr float kStepsFrom = 0.15f;     // more than that
constexpr float kFar = 2, kNear = 1.3f; // metres: from there they step up
constexpr float kStepSeconds = 0.13f;   // before the quickest fist arrives
constexpr float kChest = 1;             // metres, of an adult
constexpr float kLow = 0.5f;            // metres: as high as a cat and a child
constexpr float kAhead = 0.8f;          // metres, and as much around
constexpr float kTooMany = 1.5f;        // seconds: the blow after a foe's last one
constexpr float kKick = 3;              // times as hard as a fist
constexpr float kStrongest = 500;       // newton seconds

struct Costume {
    const char* clothes;
    float punch, kick;
    const char* weapon = ""; // it is for this one alone
    bool endsStrong = false; // the last blow of several
    bool spins = false;      // strikes with a pirouette
};
constexpr Costume kCostumes[] = {{"KickBoxer", 1.1f, 1.2f},
                                 {"Sentai", 1.2f, 1.1f},
                                 {"sentai", 1.2f, 1.1f},
                                 {"Hakutyo", 1.3f, 1, "Fist", false, true},
                                 {"Ninja", 1.25f, 1, "Katana", true},
                                 {"Yoroi", 1.25f, 1, "Katana", true}};

const Costume& CostumeFor(const Object& who, std::string_view weapon) {
    static constexpr Costume kEveryday{"", 1, 1};
    const auto found = std::ranges::find_if(kCostumes, [&](const Costume& each) {
        return weapon.find(each.weapon) != std::string_view::npos && Wears(who, each.clothes);
    });
    return found == std::end(kCostumes) ? kEveryday : *found;
}

bool IsPlayerOrDouble(const Object& who) { return who.tag == "Player" || who.tag == "Bunshin"; }

bool IsFree(const Object& who, Vec3 way, float length) {
    const Vec3 chest = who.Position() + Vec3{0, kChest * who.WorldScale().y, 0};
    return !Game::Instance().physics.Raycast(chest, way, length,
                                             {.mask = Layer::kGround, .ignore = &who});
}

} // namespace

const CharacterStatus* CharacterMelee::Status() const { return Wielder()->Get<CharacterStatus>(); }

bool CharacterMelee::IsKick() const { return Status() && Status()->isKickAttack; }

float CharacterMelee::WindUp() const { return Wielder()->tag == "Player" ? 0 : kShownSeconds; }

float CharacterMelee::Damage() const {
    const CharacterStatus* status = Status();
    if (!status) return m_DamageAmount;
    const Costume& costume = CostumeFor(*Wielder(), ItemName());
    return IsKick() ? status->LegStrength / 3 + m_DamageAmount * costume.kick
                    : status->ArmStrength / 3 + m_DamageAmount * costume.punch;
}

float CharacterMelee::Force() const {
    if (FinalAttackStrongImpact && IsLastOfGroup()) return kStrongest;
    return IsKick() ? m_ImpactForce * kKick * CostumeFor(*Wielder(), ItemName()).kick
                    : m_ImpactForce;
}

const std::vector<MeleeWeapon::UseGroup>& CharacterMelee::Groups() const {
    static const std::vector<UseGroup> kPirouette = {{{"Attack Spin"}}};
    return CostumeFor(*Wielder(), ItemName()).spins ? kPirouette : MeleeWeapon::Groups();
}

Object* CharacterMelee::Target() const {
    auto* reach = Wielder()->GetBelow<EnemyHitTrigger>(); // also of who is not played just now
    if (reach && IsPlayerOrDouble(*Wielder())) return reach->Target();
    const auto* hands = Wielder()->Get<ItemHandler>();
    return hands ? hands->Target.Get() : nullptr;
}

const Object* CharacterMelee::SparedAhead() const {
    const Object& wielder = *Wielder();
    if (!IsPlayerOrDouble(wielder) || Target()) return nullptr;
    for (const Collider* near : Game::Instance().physics.OverlapSphere(
             wielder.ToWorld({0, kLow, kAhead}), kAhead, {.ignore = &wielder}))
        if (const Object* spared = SparedAbove(*near->object)) return spared;
    return nullptr;
}

bool CharacterMelee::IsTap() {
    Object &wielder = *Wielder(), *target = Target();
    const auto* hands = wielder.Get<Inventory>();
    const bool isTap = !IsInUse() && wielder.tag == "Player" && target && hands &&
                       hands->IsEmptyHanded() && taps_.Tap(wielder, *target);
    if (isTap) FaceTarget(kFar);
    return isTap;
}

void CharacterMelee::SetActive(bool active) {
    MeleeWeapon::SetActive(active);
    const Object* wielder = isHideObj ? Wielder() : nullptr;
    const auto* outfit = wielder ? wielder->Get<MaterialChangeColorInfo>() : nullptr;
    if (outfit && outfit->BodyAcce) outfit->BodyAcce->SetActive(!active);
}

// At small children and animals nobody as much as aims.
bool CharacterMelee::TryUse() {
    const Object* spared = IsInUse() ? nullptr : SparedAhead();
    if (!spared) return !IsTap() && MeleeWeapon::TryUse();
    SayStop(*spared, *Wielder());
    return false;
}

void CharacterMelee::BeforeSwing() {
    strokes_ = 0;
    meant_ = Target();
    const auto* reach = Wielder()->GetBelow<EnemyHitTrigger>();
    if (reach && meant_ && reach->IsFoe(*meant_)) foeMeant_ = Game::Instance().time.Now;
    FinalAttackStrongImpact = CostumeFor(*Wielder(), ItemName()).endsStrong;
    FaceTarget(Wielder()->tag == "Player" ? kFar : kNear);
}

// Whom the first stroke of several has pushed away, the next one follows.
void CharacterMelee::Strike(bool isOn) {
    if (isOn && IsInUse() && strokes_++ > 0) FaceTarget(kFar);
    MeleeWeapon::Strike(isOn);
}

void CharacterMelee::FaceTarget(float stepsUpFrom) const {
    const Object &wielder = *Wielder(), *target = Target();
    auto* controller = wielder.Get<CharacterController>();
    if (!target || !controller || controller->m_Moving) return;
    const float length = kArmsLength + kOfWeapon * Tip.y;
    const Vec3 way = Level(target->Position() - wielder.Position());
    const float distance = Length(way) - Girth(*target);
    const float gap = distance - length * wielder.WorldScale().y;
    if (Length(way) < 0.01f) return;
    controller->SetRotation(Facing(way));
    if (gap > kStepsFrom && distance < stepsUpFrom && IsFree(wielder, way, gap)) {
        Glide::Begin(*Wielder(), kStepSeconds);
        controller->SetPosition(wielder.Position() + Normalize(way) * gap);
    }
}

bool CharacterMelee::IsBystander(const Object& who) const {
    const auto* reach = Wielder()->GetBelow<EnemyHitTrigger>();
    return reach && Game::Instance().time.Now - foeMeant_ < kTooMany && !reach->IsFoe(who) &&
           !who.Get<Comrades>();
}

// A fight is between those who have one: whoever else stands there is left alone, also when the one
// a blow was meant for has gone, or is forgiven in the middle of it. Where there is none, the
// player spares those on their side alone.
bool CharacterMelee::MayHit(const Collider& hit) const {
    if (IsKick() && !Status()->isKickHit) return false; // the foot has not touched it
    const Object& wielder = *Wielder();
    const auto* victim = hit.object->GetAbove<CharacterStatus>();
    const Object* spared = SparedAbove(*hit.object);
    if (!victim && !spared) return true;
    const Object& who = spared ? *spared : *victim->object;
    if (IsPlayerOrDouble(wielder)) {
        if (IsPlayerOrDouble(who) || IsOnSideOf(who, wielder) || IsBystander(who)) return false;
        if (spared) SayStop(who, wielder);
        return !spared;
    }
    if (LooksLikeChild(who)) return false; // also one who is played and stands in the way
    const auto* mind = wielder.Get<CharacterAI>();
    return meant_ == &who && !(mind && IsEven(*mind, who));
}

void CharacterMelee::ShowHit(const Impact& impact) {
    if (Shield::Protects(impact.on)) return;
    const auto* health = impact.on.GetAbove<CharacterHealth>();
    if (health && impact.attacker && health->IsSparedBy(*impact.attacker)) return;
    Impact shown = impact;
    if (health) shown.point -= impact.normal * kSlim;
    MeleeWeapon::ShowHit(shown);
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(shown.point, Facing(shown.normal),
                              ParticleManager::Ptype::AttackSpark);
}
