#include "actions/combat/CharacterMelee.h"

#include "actions/CharacterHealth.h"
#include "actions/combat/EnemyHitTrigger.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/physics/Collider.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/ItemHandler.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr float kShownSeconds = 0.4f;  // before a blow
constexpr float kArmsLength = 0.95f;   // metres, from middle to middle
constexpr float kStepsFrom = 0.15f;    // more than that
constexpr float kFar = 2;              // metres
constexpr float kSpeedPerMetre = 5.5f; // of a push that carries somebody so far
constexpr float kKick = 3;             // times as hard as a fist
constexpr float kStrongest = 500;      // newton seconds

struct Costume {
    const char* clothes;
    float punch, kick;
    const char* weapon = ""; // it is for this one alone
};
constexpr Costume kCostumes[] = {{"KickBoxer", 1.1f, 1.2f},
                                 {"Sentai", 1.2f, 1.1f},
                                 {"sentai", 1.2f, 1.1f},
                                 {"Ninja", 1.25f, 1, "Katana"},
                                 {"Yoroi", 1.25f, 1, "Katana"}};

const Costume& CostumeFor(const Object& who, std::string_view weapon) {
    static constexpr Costume kEveryday{"", 1, 1};
    const auto found = std::ranges::find_if(kCostumes, [&](const Costume& each) {
        return weapon.find(each.weapon) != std::string_view::npos && Wears(who, each.clothes);
    });
    return found == std::end(kCostumes) ? kEveryday : *found;
}

bool IsPlayerOrDouble(const Object& who) { return who.tag == "Player" || who.tag == "Bunshin"; }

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
    return IsKick() ? m_ImpactForce * kKick * CostumeFor(*Wielder(), ItemName()).kick
                    : m_ImpactForce;
}

Object* CharacterMelee::Target() const {
    if (auto* reach = Wielder()->GetBelow<EnemyHitTrigger>()) return reach->Target();
    const auto* hands = Wielder()->Get<ItemHandler>();
    return hands ? hands->Target.Get() : nullptr;
}

void CharacterMelee::BeforeSwing() {
    strokes_ = 0;
    FaceTarget(Wielder()->tag == "Player");
}

// Whom the first stroke of several has pushed away, the next one follows.
void CharacterMelee::Strike(bool isOn) {
    if (isOn && IsInUse() && strokes_++ > 0) FaceTarget(true);
    MeleeWeapon::Strike(isOn);
}

void CharacterMelee::FaceTarget(bool stepsUp) const {
    const Object &wielder = *Wielder(), *target = Target();
    auto* controller = wielder.Get<CharacterController>();
    if (!target || !controller || controller->m_Moving) return;
    const Vec3 way = Level(target->Position() - wielder.Position());
    const float distance = Length(way), gap = distance - kArmsLength * wielder.WorldScale().y;
    if (distance < 0.01f) return;
    controller->SetRotation(Facing(way));
    if (stepsUp && gap > kStepsFrom && distance < kFar)
        controller->BePushed(way / distance * gap * kSpeedPerMetre);
}

// A fight is between those who have one: whoever else stands there is left alone, but by the
// player.
bool CharacterMelee::MayHit(const Collider& hit) const {
    if (IsKick() && !Status()->isKickHit) return false; // the foot has not touched it
    const auto* victim = hit.object->GetAbove<CharacterStatus>();
    if (!victim) return true;
    const Object &wielder = *Wielder(), &who = *victim->object;
    if (IsPlayerOrDouble(wielder)) return !IsPlayerOrDouble(who);
    const auto* hands = wielder.Get<ItemHandler>();
    return !hands || !hands->Target || hands->Target == &who;
}

void CharacterMelee::ShowHit(const Impact& impact) {
    const auto* health = impact.on.GetAbove<CharacterHealth>();
    if (health && impact.attacker && health->IsSparedBy(*impact.attacker)) return;
    MeleeWeapon::ShowHit(impact);
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(impact.point, Facing(impact.normal),
                              ParticleManager::Ptype::AttackSpark);
}
