/*
 * Lets a character lift somebody, carry them over the shoulder or in the arms, and put them down
 * on the ground or in a bed. AbilityStarted picks the body and Lift hangs it below the carrier's
 * right shoulder. UpdateAbility then checks that it may go on and keeps the pose, while LateFrame
 * lays the hands on. AbilityStopped hands the body to PutDown and gives it back its will. isLimp_,
 * set when lifting, tells one who is down from one who agreed, and from_ is where the body can be
 * put if the present place is not allowed.
 */
#include "actions/Carry.h"

#include "actions/CarryPlaces.h"
#include "actions/DanglingBag.h"
#include "actions/Die.h"
#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "actions/PutDownPlace.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/RagdollGenerater.h"
#include "conversation/PartnerSearch.h"
#include "conversation/contact/Handclasp.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "kit/figures/Gait.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/following/Duties.h"
#include "npc/following/WaitsOutside.h"
#include "npc/homes/Bedrooms.h"

namespace {

constexpr const char* kLift = "prompt.Carry";
constexpr const char* kPutDown = "prompt.PutDown";
constexpr const char* kButtons[] = {"CarryShoulder", "CarryArms"};

constexpr float kReach = 3;                       // metres
constexpr float kFade = 0.2f, kHandsOver = 0.35f; // seconds

bool IsDown(const Object& who) {
    // Whoever has no Health does not count as down, so WhoLiesInFront passes them over.
    const auto* health = who.Get<Health>();
    return health && !health->IsAlive();
}

Object* WholeBody(const Ref<Object>& part) {
    // The part may be a limb of a ragdoll or whatever a caller has put into m_CarryObject, so the
    // character is looked up from there.
    auto* controller = part ? part->GetAbove<CharacterController>(Among::All) : nullptr;
    return controller ? controller->object.Get() : nullptr;
}

// A giant, a doll, or as usual.
int SizeOf(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    // Gives 1, -1 or 0, so two sizes can be compared directly; without a status it is 0.
    return status ? int(status->isBig) - int(status->isSmall) : 0;
}

bool CanBeCarried(const Object& body) {
    if (body.Get<GenericAnime>() && body.Get<CharacterStatus>()) return true;
    LogInfo("CarryNG " + body.name);
    return false;
}

// It touches nothing and has no will; whatever was off before stays off afterwards.
void TakeHold(Object& body, Carry& by) {
    const Animator& carrier = *by.object->Get<Animator>();
    Hold hold = HoldOfUnseen(body);
    hold.off = Hold::Weight | Hold::Freedom | Hold::Physics | Hold::Shape | Hold::Limbs |
               Hold::Falling | Hold::Control | Hold::Choice | Hold::Navigation;
    // The body becomes a child of this bone, which is why KeepInHands can place it with a local
    // pose. The carrier needs an Animator for that.
    hold.parent = carrier.Bone(HumanBone::RightShoulder);
    for (Collider* part : body.GetAllBelow<Collider>(Among::All)) hold.also.push_back(part);
    HeldBody::Take(body, by, hold);
}

void StopAbilities(Object& body, Carry& by) {
    if (auto* controller = body.Get<CharacterController>()) controller->TryStopAllAbilities(true);
    if (auto* mind = body.Get<CharacterAI>()) Interrupt(*mind, MoveMode::Stop, &by);
}

} // namespace

Carry::Carry() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
    SetIndicator(kLift);
}

Object* Carry::WhoLiesInFront() const {
    const auto* status = object->Get<CharacterStatus>();
    Object* body = status ? WholeBody(status->RagdollChara) : nullptr;
    // The distance is taken to the part of the ragdoll, not to its character, whose own position
    // may differ from where the limbs lie.
    if (!body || Distance(status->RagdollChara->Position(), object->Position()) >= kReach)
        return nullptr;
    const bool canBeLifted = IsDown(*body) && SizeOf(*body) <= SizeOf(*object);
    return canBeLifted && MayBring(*body, object->Position()) ? body : nullptr;
}

bool Carry::MayBring(const Object& body, Vec3 there) const {
    return !WaitsOutside(body, *object, there);
}

bool Carry::IsTooHeavy(const Object& body) const {
    const auto* status = body.Get<CharacterStatus>();
    const bool isAnimal = status && status->isAnimal;
    // A child may still lift an animal, as long as that is not of a larger size. WhoLiesInFront
    // asks only for the size, so this does not hold a child back from one who is down.
    return SizeOf(body) > SizeOf(*object) || (isChild(*object) && !isChild(body) && !isAnimal);
}

void Carry::AbilityStarted() {
    Object* body = m_CarryObject ? WholeBody(m_CarryObject) : WhoLiesInFront();
    // It is cleared until the checks are passed, so that a start that fails leaves nobody for
    // AbilityStopped to put down.
    m_CarryObject = nullptr;
    from_ = object->Position();
    if (!body || body == object.Get() || object->tag == "Bunshin" || !CanBeCarried(*body) ||
        !MayBring(*body, from_))
        return StopAbility(true);
    m_CarryObject = body;
    Lift(*body);
    SetIndicator(kPutDown);
    ChangeIndicator(m_ShowIndicator);
    Ability::AbilityStarted();
}

void Carry::Lift(Object& body) {
    // This is noted before anything changes the body. CanGoOn compares it with the present state,
    // so coming to or fainting ends the carrying.
    isLimp_ = IsDown(body);
    GetUp(*object);
    if (auto* anime = object->Get<GenericAnime>()) anime->StopGenericAnime();
    LetGoOfHands(*object);
    LetGoOfFriends(body);
    StopAbilities(body, *this);
    // The glide begins before TakeHold and KeepInHands move the body. Whoever is limp goes to the
    // shoulder at once.
    if (!isLimp_) Glide::Begin(body, kHandsOver);
    if (auto* mind = body.Get<CharacterAI>()) SetOut(*mind);
    TakeHold(body, *this);
    DanglingBag::Begin(body);
    if (AnimeNum == kOverShoulder) WearBagAt(Hip::Left, *object); // not in a face
    if (auto* ragdoll = body.Get<RagdollGenerater>()) ragdoll->BeLifted();
    // KeepInHands compares the body's state with this, so it has to be set first.
    states_ = StatesToCarry(body, AnimeNum, isLimp_);
    KeepInHands(isLimp_ ? 0 : kFade); // who lay there does not stand up for it
    auto& status = *body.Get<CharacterStatus>();
    status.MovedFlag = true;
    if (isLimp_) status.SetShapeEyeClose();
    const auto* own = object->Get<CharacterStatus>();
    if (own && own->GiveChara == &body) System().partners->Forget();
}

void Carry::BodyChanged() {
    if (m_Active && m_CarryObject) TakeHold(*m_CarryObject, *this);
}

bool Carry::Keeps(const CharacterAI& mind) const {
    // StopAbilities names this Carry as the one that interrupts the mind; here it answers whether
    // it still does.
    return m_Active && m_CarryObject == mind.object;
}

// Whoever comes to, faints, is played, is hidden or has to wait outside from now on is put down.
bool Carry::CanGoOn() const {
    return m_CarryObject && m_CarryObject->IsActive() && m_CarryObject->tag != "Player" &&
           IsDown(*m_CarryObject) == isLimp_ && MayBring(*m_CarryObject, object->Position());
}

void Carry::UpdateAbility() {
    if (!m_Active) return Ability::UpdateAbility();
    if (!CanGoOn()) return StopAbility(true);
    // This comes after CanGoOn, which asks MayBring for the present place, so from_ is never one
    // that the body may not enter.
    from_ = object->Position();
    ShowIndicator(IsPlayer());
    KeepInHands(kFade);
}

// Also after the clock has jumped and people have been moved.
void Carry::KeepInHands(float fade) {
    const CarryPlace place = PlaceToCarry(*object, *m_CarryObject, AnimeNum);
    m_CarryObject->SetLocalPose(place.at, Turned(place.angles));
    auto* animator = m_CarryObject->GetBelow<Animator>(Among::All);
    // This runs at each update, so the fade is started only if the state differs; otherwise it
    // would begin again each time.
    if (animator && animator->State() != states_.carried)
        animator->CrossFade(states_.carried, fade);
}

void Carry::LateFrame() {
    const auto* body = m_Active && m_CarryObject ? m_CarryObject->Get<Animator>() : nullptr;
    // Without a chest bone there is nothing to lay the other hand on, and Grip uses the bone
    // unasked.
    if (body && body->Bone(HumanBone::Chest)) Grip(*body);
}

// Whatever size they are: one hand behind a calf, and in the arms the other one below the back.
void Carry::Grip(const Animator& body) const {
    // The offsets are metres on a body of size 1 and grow with it: at 1.2, the hand lies 0.108
    // below the knee joint and 0.072 behind it.
    const float size = BodySizeOf(*body.object);
    const auto hold = [&](bool isRight, HumanBone bone, float below, float thick) {
        const Object& part = *body.Bone(bone);
        const Vec3 front = part.Forward();
        Handclasp::Lay(*object, isRight,
                       part.Position() - (part.Up() * below + front * thick) * size, front);
    };
    hold(true, HumanBone::RightLowerLeg, 0.09f, 0.06f);
    if (AnimeNum == kInArms) hold(false, HumanBone::Chest, 0, 0.1f);
}

void Carry::AbilityStopped() {
    Handclasp::LetGo(*object);
    // The exchange empties m_CarryObject first, so CarriedBy and ArmsAround no longer report the
    // body while it is put down. Its mind goes on only after it has its place.
    if (const Ref<Object> body = std::exchange(m_CarryObject, nullptr)) {
        WearBagAt(Hip::Right, *object);
        PutDown(*body);
        if (auto* mind = body->Get<CharacterAI>()) GoOn(*mind, this);
    }
    ShowIndicator(false);
    SetIndicator(kLift);
    Ability::AbilityStopped();
}

// In a hospital patients lie side by side at night, too.
SleepObject* Carry::BedInFront(const Object& body) const {
    const auto* own = object->Get<Sleep>();
    // No bed is given for a body without Sleep, so PutDown can use that component without asking.
    SleepObject* bed = own && body.Get<Sleep>() ? own->m_SleepEventObject.Get() : nullptr;
    if (!bed || !bed->CanSleep()) return nullptr;
    const Vec3 there = bed->object->Position();
    const bool suits = !IsInAHome(there) || MaySleepAt(there, body, WhoSleeps());
    return suits && MayBring(body, there) ? bed : nullptr;
}

// Whoever hung over the shoulder would swing their legs through the air.
void Carry::TakeInArms(Object& body) const {
    body.SetLocalAngles(PlaceToCarry(*object, body, kInArms).angles);
    if (auto* animator = body.GetBelow<Animator>(Among::All))
        animator->CrossFade(StatesToCarry(body, kInArms, true).carried, 0);
}

void Carry::PutDown(Object& body) {
    SleepObject* bed = IsDown(body) ? BedInFront(body) : nullptr;
    // This has to come before the yaw is read below, as it turns the body.
    if (bed) TakeInArms(body);
    if (MayBring(body, object->Position())) from_ = object->Position(); // the clock may have jumped
    const Vec3 place = PlaceToPutDown(body, *object, from_, isLimp_);
    // Only the yaw is kept, so the body does not stay tilted as it hung. It is read while the body
    // is still held.
    const float yaw = body.Angles().y;
    // The reach grows with the carrier: one of twice the height still hands over at just under 6
    // metres.
    const bool isNear = Distance(place, body.Position()) < kReach * object->WorldScale().y;
    if (!IsDown(body) && isNear) Glide::Begin(body, kHandsOver); // else she has travelled on
    HeldBody::LetGo(body, *this);
    DanglingBag::End(body);
    auto& controller = *body.Get<CharacterController>();
    controller.SetPosition(place);
    controller.SetRotation(Turned({0, yaw, 0}));
    // There are three ends: a bed takes the body, or it lies down on the ground, or it stands and
    // goes on by itself.
    if (bed) return body.Get<Sleep>()->BeLaidIn(*bed);
    if (IsDown(body)) return LayDown(body, place);
    if (auto* gait = body.Get<Gait>()) gait->GoOn(kFade);
    if (auto* mind = body.Get<CharacterAI>()) mind->CharaView(true);
}

void Carry::LayDown(Object& body, Vec3 place) const {
    if (auto* ragdoll = body.Get<RagdollGenerater>()) ragdoll->MoveHips(place);
    if (auto* die = body.Get<Die>()) die->StartAbility(true);
}

std::string_view Carry::GetDestinationState(AnimationLayer layer) {
    // Only the upper body has a state of its own, so carrying leaves the other layers to whatever
    // else plays there.
    return layer == AnimationLayer::UpperBody ? states_.carrier : "";
}

// The button shows how somebody would be lifted, and changes it.
void Carry::ChangeIndicator(bool isShown) {
    Ability::ChangeIndicator(isShown);
    auto* system = SystemManager::Instance();
    if (!system || !IsPlayer()) return;
    // The index is also the value of AnimeNum: 0 is the shoulder, 1 the arms. At most one of the
    // two buttons is available, and none while somebody is carried.
    for (int i = 0; i < 2; ++i) {
        if (isShown) system->controls->On(kButtons[i], *this, &Carry::ChangeHold);
        system->controls->SetAvailable(kButtons[i], isShown && !m_Active && i == AnimeNum);
    }
}

void Carry::ChangeHold() {
    AnimeNum = AnimeNum == kInArms ? kOverShoulder : kInArms;
    // Showing the indicator again swaps the available button.
    ChangeIndicator(m_ShowIndicator);
}

Ref<Object> CarriedBy(const Object& who) {
    const auto* carry = who.Get<Carry>();
    return carry && carry->m_Active ? carry->m_CarryObject : nullptr;
}

Carry* ArmsAround(const Object& who) {
    // The search starts at the parent, since whoever is carried may have a Carry of their own. The
    // check below makes sure that the one found holds this very body.
    auto* arms = who.Parent() ? who.Parent()->GetAbove<Carry>(Among::All) : nullptr;
    return arms && arms->m_CarryObject == &who ? arms : nullptr;
}
