/*
 * Drives the fish through its modes: Chase walks to the target, JumpReady starts a clip, Jumping
 * flies at the head and EatHead rides on it. TriggerEnter or Take picks a target, Step moves the
 * fish, and LateFrame keeps it on the head. Named calls move it from the clip into the leap and
 * out of a missed one. Target is whom it follows or sits on, while held_ is a wearer whose body it
 * has taken over, and may outlast Target for a moment.
 */
#include "events/cooking/AnkouAI.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/cooking/KateikaManager.h"
#include "kit/Layers.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "persistence/texts/Localize.h"

namespace {

// Compared with squared distances, which saves the root: it leaps from about 1.41 metres and bites
// from about 0.71.
constexpr float kLeapsFrom = 2, kBitesFrom = 0.5f; // squared metres
// At the default Speed of 0.2 it walks at 0.4 metres a second and leaps at 6.
constexpr float kWalk = 2, kLeap = 30;             // times its speed, metres a second
constexpr float kWaits = 1;                        // seconds
constexpr float kLiesStill = 0.5f;                 // seconds after its end
constexpr float kHop = 20;                         // newtons, for one step
constexpr float kThick = 0.24f;                    // metres
constexpr float kOwnBlow = 15;                     // on one's own head
constexpr Vec3 kOnHead{-0.002f, 0.195f, -0.08f}, kHeadOver{100.2f, 0, 0};
constexpr float kStays = 16; // metres
constexpr float kFright = 4; // seconds
constexpr float kSpared = 2; // seconds: a blow too many
constexpr float kHeard = 10; // metres
constexpr const char* kThanks = "髪の毛が助かった！ありがとう！";
constexpr const char* kCries[] = {"帽子がかみついた！", "取って、取ってー！", "前が見えない！"};

void Say(const Object& who, const char* line) {
    if (auto* voice = who.Get<ChatEvent>()) voice->Chat(Localize::FindChat(line), kHeard);
}

float Squared(Vec3 way) { return Dot(way, way); }

bool IsSomebody(const Object& who) {
    const auto* health = who.Get<Health>();
    const bool isPerson =
        who.tag == "Player" || who.tag == "Character 1" || who.tag == "Character 2";
    return isPerson && health && health->IsAlive() && !LooksLikeChild(who);
}

} // namespace

const std::vector<NamedCall> AnkouAI::kCalls = {{"Jumping", &AnkouAI::Jumping},
                                                {"EatHeadCheckT", &AnkouAI::EatHeadCheckT}};

void AnkouAI::Created() {
    animator_ = object->Get<Animator>();
    health_ = object->Get<Health>();
    body_ = object->Get<RigidBody>();
    shape_ = object->Get<BoxCollider>();
    hat_ = object->Get<CapsuleCollider>();
    place_ = object->LocalPosition();
    turn_ = object->LocalRotation();
}

// Does not take the fish off a head. Whoever calls this has to have it let go first, as LayOut
// does.
void AnkouAI::ResetDeath() {
    health_->SetHealthAmount(health_->m_MaxHealth);
    isDie = false;
    DieAnimeCnt = TargetChangeWait = 0;
    body_->SetConstraints(Freeze::Rotation);
    object->SetLocalPose(place_, turn_);
    object->tag = "Enemy";
    object->SetLayer(Layer::Enemy); // touches people, and blows are meant for it
    animator_->SetEnabled(true);
    Show("AnkouAI.Walk");
}

void AnkouAI::LayOut() {
    health_->InstantDeath();
    LetGo();
    // Set here so that the next Step, which finds no health left, neither thanks anybody nor
    // reports a victory.
    isDie = true;
    // RollOver lifts the fish from where it is, so without this step it would rise by another 0.24
    // metres each time it is laid out.
    object->SetLocalPose(place_, turn_);
    RollOver();
}

void AnkouAI::TriggerEnter(Collider& other) {
    // The wait keeps the fish on its new target for a second when several people crowd around it.
    if (isDie || isMode == Mode::EatHead || TargetChangeWait > 0) return;
    if (IsSomebody(*other.object)) Take(*other.object);
}

void AnkouAI::Take(Object& who) {
    LetGo(); // of whoever wears it
    Target = who;
    isMode = Mode::Chase;
    TargetChangeWait = kWaits;
}

void AnkouAI::Step() {
    if (!health_->IsAlive()) return Die();
    if (Distance(object->LocalPosition(), place_) > kStays) return Return();
    if (!Target || !Target->IsActive()) return LetGo();
    // While the player is elsewhere the fish neither moves nor counts down its wait, but the
    // checks above still apply.
    if (System().places->m_CharaPlace != PlaceID::SchoolIn) return;
    TargetChangeWait -= Game::Instance().time.StepSeconds;
    Act();
}

// Wherever its wearer or a blow takes it, it belongs to the kitchen.
void AnkouAI::Return() {
    // Comes first: a worn fish is kinematic, and LateFrame would put it straight back on the head.
    LetGo();
    body_->SetVelocity({});
    object->SetLocalPose(place_, turn_);
}

void AnkouAI::Die() {
    // Step calls this again and again once health is gone; the exchange lets the thanks and the
    // report happen once. held_ is empty if the player wore the fish, so nobody speaks then.
    if (!std::exchange(isDie, true)) {
        if (held_) Say(*held_, kThanks);
        LetGo(kSpared);
        KateikaManager::Instance()->CheckClear(KateikaManager::EventName::Ankou);
    }
    // RollOver switches the animator off, which also marks the fish as done: it turns over and
    // hops a single time.
    if (!animator_->IsEnabled()) return;
    DieAnimeCnt += Game::Instance().time.StepSeconds;
    if (DieAnimeCnt <= kLiesStill) return;
    RollOver();
    body_->AddForce({0, kHop, 0});
}

void AnkouAI::Act() {
    const Vec3 way = Target->Position() - object->Position();
    switch (isMode) {
    case Mode::Chase:
        Show("AnkouAI.Walk");
        Approach(Target->Position(), Speed * kWalk, false);
        if (Squared(way) <= kLeapsFrom) isMode = Mode::JumpReady;
        break;
    case Mode::JumpReady:
        // With None the clip is started once and the fish waits in place until the named call
        // Jumping comes.
        isMode = Mode::None;
        Show("AnkouAI.JumpReady");
        break;
    case Mode::Jumping:
        Approach(Aim(), Speed * kLeap, true);
        EatHeadCheck(false);
        break;
    case Mode::None:
    case Mode::EatHead:
        break;
    }
}

void AnkouAI::Approach(Vec3 to, float speed, bool flies) {
    const Vec3 way = to - object->Position(), level = Level(way);
    if (Squared(level) > 0.01f) object->SetRotation(Facing(level));
    Vec3 velocity = Normalize(flies ? way : level) * speed;
    // A walking fish keeps its vertical speed, so that it still falls; a leaping one heads
    // straight for its aim, height included.
    if (!flies) velocity.y = body_->Velocity().y;
    body_->SetVelocity(velocity);
}

void AnkouAI::Jumping() {
    isMode = Mode::Jumping;
    Show("AnkouAI.Jump");
}

void AnkouAI::EatHeadCheck(bool bl) {
    // A leap may bite before its clip ends. The clip's own call then finds EatHead and must not
    // bite again.
    if (!Target || isMode == Mode::EatHead) return;
    if (Squared(Aim() - object->Position()) < kBitesFrom)
        Bite();
    else if (bl)
        isMode = Mode::Chase;
}

// Blows at the head hit the hat alone, and nobody has to bear with it who can strike.
void AnkouAI::Bite() {
    isMode = Mode::EatHead;
    Show("AnkouAI.EatHead");
    body_->SetKinematic(true);
    shape_->SetEnabled(false);
    hat_->SetEnabled(true);
    EventHub::Register(*Target, events::OnItemUse, *this, &AnkouAI::BeKnocked);
    if (Target->tag == "Player") return object->SetLayer(Layer::Belongings);
    // Frees an earlier wearer who is still being spared, and cancels that timer, which would
    // otherwise let go of the new one too soon.
    Release();
    held_ = Target;
    HeldBody::Take(*held_, *this, {.off = Hold::Weight | Hold::Shape});
    if (auto* status = held_->Get<CharacterStatus>()) status->SetShapeAfraidEyeBrows(kFright);
    Say(*held_, Game::Instance().random.OneOf(kCries));
}

void AnkouAI::LetGo(float spares) {
    spares > 0 ? After(spares, &AnkouAI::Release) : Release();
    const Ref<Object> wearer = std::exchange(Target, nullptr);
    // What follows undoes Bite, so it must run only if there was one. Target and mode are already
    // cleared by then, hence the copy in wearer.
    if (std::exchange(isMode, Mode::None) != Mode::EatHead) return;
    object->SetLayer(Layer::Enemy);
    object->SetLocalRotation(turn_);
    body_->SetKinematic(false);
    shape_->SetEnabled(true);
    hat_->SetEnabled(false);
    if (wearer) EventHub::Unregister(*wearer, events::OnItemUse, *this, &AnkouAI::BeKnocked);
}

void AnkouAI::Release() {
    Cancel(&AnkouAI::Release);
    if (const Ref<Object> freed = std::exchange(held_, nullptr)) HeldBody::LetGo(*freed, *this);
}

void AnkouAI::BeKnocked() { health_->Damage({.amount = kOwnBlow, .position = object->Position()}); }

void AnkouAI::LateFrame() {
    if (isMode != Mode::EatHead) return;
    // The body is kinematic while worn, so physics does not pull against this pose.
    if (const Object* head = Head())
        object->SetPose(head->ToWorld(kOnHead), head->ToWorld(Turned(kHeadOver)));
}

void AnkouAI::RollOver() {
    animator_->SetEnabled(false);
    object->tag.clear();
    object->SetLayer(Layer::Belongings);
    object->SetPose(object->Position() + Vec3{0, kThick, 0}, Turned({0, object->Angles().y, 180}));
}

void AnkouAI::Show(const char* state) const { animator_->CrossFade(state, 0.1f); }

const Object* AnkouAI::Head() const {
    const auto* animator = Target ? Target->Get<Animator>() : nullptr;
    return animator ? animator->Bone(HumanBone::Head) : nullptr;
}

// Needs a Target; Step and EatHeadCheck make sure of one before they get here.
Vec3 AnkouAI::Aim() const {
    const Object* head = Head();
    return head ? head->Position() : Target->Position();
}
