/*
 * Runs a blow from its start to the end of its animation state, and hits what is near while the
 * clip says that a stroke is on. TryUse picks the blow and shows it, slowed at first if there is a
 * wind-up; Strike, called by clip events, opens and closes each stroke; LateFrame hits again in
 * every frame of it and calls EndUse when the state is over. The list of victims is shared by
 * strokes and hitboxes, so that one stroke does not hurt the same thing twice.
 */
#include "kit/characters/items/MeleeWeapon.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Impact.h"

namespace {

constexpr float kFollows = 0.8f;   // seconds after which the next blow is a first one again
constexpr float kDrawsBack = 0.6f; // of the way to the stroke; the rest is as quick as ever
constexpr float kShoulder = 1.0f, kBehind = 0.1f; // metres, of an adult

} // namespace

void MeleeWeapon::Created() {
    Item::Created();
    // ResetImpact goes back to this, so a force of the weapon's own must be set before creation.
    OriginalImpact = m_ImpactForce;
    Initialized = true;
}

void MeleeWeapon::SetFireSound(std::string aclip) {
    if (m_AttackSound.empty()) m_AttackSound.emplace_back();
    m_AttackSound.front() = std::move(aclip);
}

bool MeleeWeapon::IsLastOfGroup() const {
    const std::vector<UseGroup>& groups = Groups();
    return blow_.group < groups.size() && blow_.number + 1 == groups[blow_.group].size();
}

const MeleeWeapon::UseState* MeleeWeapon::State() const {
    const std::vector<UseGroup>& groups = Groups();
    if (blow_.group >= groups.size() || blow_.number >= groups[blow_.group].size()) return nullptr;
    return &groups[blow_.group][blow_.number];
}

void MeleeWeapon::ChooseBlow() {
    const auto* controller = Wielder()->Get<CharacterController>();
    const bool isMoving = controller && controller->m_Moving && !MovingUse.empty();
    const bool follows = Game::Instance().time.Now - ended_ < kFollows;
    // Still the list of the previous blow, since Groups may go by blow_.isMoving. The first branch
    // therefore starts afresh without using it.
    const std::vector<UseGroup>& groups = Groups();
    if (isMoving != blow_.isMoving) {
        blow_ = {isMoving};
    } else if (follows && blow_.group < groups.size() &&
               blow_.number + 1 < groups[blow_.group].size()) {
        ++blow_.number;
    } else {
        // With groups of 3 and 2 blows, quick ones run through all 3 of the first group, then
        // start the second. A pause of 0.8 seconds or more moves on to the next group at once.
        blow_ = {isMoving, groups.empty() ? 0 : (blow_.group + 1) % groups.size()};
    }
}

bool MeleeWeapon::TryUse() {
    const double now = Game::Instance().time.Now;
    if (isInUse_ || !Wielder() || now - begun_ < 1 / m_AttackRate) return false;
    BeforeSwing();
    // Must come before ShowState, as StateFor asks for the chosen blow.
    ChooseBlow();
    isInUse_ = true;
    begun_ = now;
    victims_.clear();
    ShowState();
    // After ShowState, since SetPace slows only layers that already show the blow. A blow held
    // back sounds later, in LetGo.
    if (WindUp() <= 0 || !HoldBack()) PlayOneOf(m_AttackSound);
    EventHub::Execute(*Wielder(), events::OnItemUse);
    return true;
}

void MeleeWeapon::SetPace(float pace) const {
    auto* animator = Wielder()->GetBelow<Animator>(Among::All);
    const UseState* state = State();
    if (!animator || !state) return;
    for (const AnimationLayer layer : {AnimationLayer::Base, AnimationLayer::UpperBody})
        if (animator->State(layer) == state->m_Name) animator->SetSpeed(layer, pace);
}

// The clip itself draws back before it strikes: it does so slowly.
bool MeleeWeapon::HoldBack() {
    const auto* animator = Wielder()->GetBelow<Animator>(Among::All);
    const UseState* state = State();
    const auto shown =
        animator && animator->States && state ? animator->States->Find(state->m_Name) : nullptr;
    if (!shown) return false;
    const auto& events = shown->clip->events;
    const auto stroke = std::ranges::find(events, "SetWeaponImpact", &AnimationEvent::function);
    if (stroke == events.end()) return false;
    // The event's time is a share of the clip. For a clip of 1 second with the stroke at 0.5 and a
    // wind-up of 0.3, the first 0.3 seconds play at half pace and take 0.6. The other 0.2 run at
    // full pace, so the stroke comes at 0.8, just 0.3 late.
    const float seconds = kDrawsBack * stroke->at * shown->clip->seconds;
    SetPace(seconds / (seconds + WindUp()));
    letsGo_ = begun_ + seconds + WindUp();
    return isHeldBack_ = true;
}

void MeleeWeapon::LetGo() {
    // Both LateFrame and Strike call this; the flag lets the sound play once.
    if (!std::exchange(isHeldBack_, false)) return;
    SetPace(1);
    PlayOneOf(m_AttackSound);
}

void MeleeWeapon::EndUse() {
    if (!isInUse_) return;
    isInUse_ = isStriking_ = isHeldBack_ = false;
    ended_ = Game::Instance().time.Now;
    ShowState();
    if (Object* wielder = Wielder()) EventHub::Execute(*wielder, events::OnItemStopUse);
}

std::string_view MeleeWeapon::StateFor(AnimationLayer layer) {
    const UseState* state = isInUse_ ? State() : nullptr;
    if (!state) return Item::StateFor(layer);
    const bool isShown = layer == AnimationLayer::UpperBody ||
                         (layer == AnimationLayer::Base && !state->IsUpperBodyOnly);
    return isShown ? std::string_view(state->m_Name) : std::string_view();
}

void MeleeWeapon::LateFrame() {
    if (!isInUse_) return;
    if (Game::Instance().time.Now >= letsGo_) LetGo();
    if (isStriking_) HitAround();
    const UseState* state = State();
    // Last, because EndUse also ends the stroke, which should hit in this frame still.
    if (IsOver(state ? std::string_view(state->m_Name) : std::string_view(), begun_)) EndUse();
}

void MeleeWeapon::Strike(bool isOn) {
    isStriking_ = isOn && isInUse_;
    // Cleared at both ends, so that the next stroke of the same blow can hit the same victims
    // again.
    victims_.clear();
    if (!isStriking_) return;
    LetGo();
    HitAround(); // the stroke may be shorter than a frame
}

// In front of the body, wherever the clip has the hand: nobody poses those whom no camera sees.
// Giants strike down at those who are smaller. Neither a desk nor whoever is down shields anybody.
void MeleeWeapon::HitAround() {
    const Object& wielder = *Wielder();
    const Game& game = Game::Instance();
    // For an adult of size 1 and a reach of 1.2 the radius is 0.65 and the middle 0.55 ahead: from
    // 0.1 behind to 1.2 in front. At size 2 these double, but the height stays at 1 metre.
    const float size = wielder.WorldScale().y, radius = (Reach + kBehind) / 2 * size;
    const Vec3 ahead = wielder.Forward();
    const Vec3 middle = wielder.Position() + Vec3{0, kShoulder * std::min(size, 1.f), 0} +
                        ahead * (radius - kBehind * size);
    auto near =
        game.physics.OverlapSphere(middle, radius, {.mask = m_AttackLayer, .ignore = &wielder});
    // False sorts before true: the target first, then the living, then the nearest. Attack accepts
    // the first that MayHit allows and turns down the rest.
    if (m_SingleHit)
        std::ranges::sort(near, {}, [&, target = Target()](const Collider* each) {
            const auto* health = each->object->GetAbove<Health>();
            return std::tuple{!(health && health->object == target), !(health && health->IsAlive()),
                              Distance(each->Bounds().Center(), middle)};
        });
    for (Collider* hit : near) Attack(*hit, hit->ClosestPoint(object->ToWorld(Tip)), -ahead);
}

void MeleeWeapon::HitboxCollision(const Collision& collision) {
    // Needs a use but no open stroke, unlike HitAround.
    if (isInUse_ && m_AttackLayer >> collision.other.object->Layer() & 1)
        Attack(collision.other, collision.point, collision.normal);
}

void MeleeWeapon::Attack(Collider& hit, Vec3 point, Vec3 normal) {
    if (!MayHit(hit) || (m_SingleHit && !victims_.empty())) return;
    const auto* health = hit.object->GetAbove<Health>();
    // Several colliders of one person or one body count as one victim.
    Object& victim = health ? *health->object : hit.Body() ? *hit.Body()->object : *hit.object;
    if (std::ranges::find(victims_, &victim, &Ref<Object>::Get) != victims_.end()) return;
    victims_.push_back(victim);
    // The normal points out of what is hit, so the push is turned round to go into it.
    const Impact impact{*hit.object, point, normal, Damage(), normal * -Force(), Wielder()};
    Hurt(impact, m_DamageEvent);
    ShowHit(impact);
}

void MeleeWeapon::ShowHit(const Impact& impact) {
    ShowImpact(impact, m_ItemType.get(), {.dust = m_DefaultDust, .sound = m_DefaultImpactSound});
}
