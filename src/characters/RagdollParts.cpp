// What makes a body topple: parts that are added to its bones, as its template shows them.
#include "actions/RigidbodyCharacterController.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"

namespace {

void Measure(const SphereCollider& from, SphereCollider& to, float size) {
    to.Center = from.Center * size;
    to.Radius = from.Radius * size;
}
void Measure(const BoxCollider& from, BoxCollider& to, float size) {
    to.Center = from.Center * size;
    to.Size = from.Size * size;
}
void Measure(const CapsuleCollider& from, CapsuleCollider& to, float size) {
    to.Center = from.Center * size;
    to.Radius = from.Radius * size;
    to.Height = from.Height * size;
    to.Axis = from.Axis;
}

template <class T> Collider* AddLike(const Object& from, Object& to, float size) {
    const T* shown = from.Get<T>();
    return shown ? &to.Add<T>([&](T& made) {
        Measure(*shown, made, size);
        made.SetFriction(shown->Friction());
        made.SetBounce(shown->Bounce());
    })
                 : nullptr;
}

} // namespace

void RagdollGenerater::RagdollON(float OffTimer, bool CarryArmON) {
    if (isRagDoll) return m_Animator->SetEnabled(false);
    if (!FindTemplate()) return;
    isRagDoll = hasFallen_ = true;
    isRagDollDestroy = false;
    AddParts();
    for (const Limb& limb : {kLimbs[Spine], kLimbs[Hips]})
        (this->*limb.own)->Get<RigidBody>()->SetKinematic(CarryArmON);
    TakeHold();
    Cancel(&RagdollGenerater::RagdollOFF);
    if (OffTimer > 0) After(OffTimer, &RagdollGenerater::RagdollOFF);
}

// A half-built body would tear: all or nothing.
bool RagdollGenerater::FindTemplate() {
    const auto* manager = RagdollManager::Instance();
    if (!RagdollCopy && manager) RagdollSet(manager->RagdollBoy.Get());
    return std::ranges::all_of(kLimbs, [&](const Limb& limb) {
        return this->*limb.own && this->*limb.copy && (this->*limb.copy)->Get<Collider>();
    });
}

void RagdollGenerater::AddParts() {
    parts_.clear();
    m_Rigidbodies.clear();
    for (size_t i = 0; i < kLimbs.size(); ++i) AddBody(i);
    for (size_t i = 0; i < kLimbs.size(); ++i) AddJoint(i);
}

void RagdollGenerater::AddBody(size_t i) {
    Object& bone = *(this->*kLimbs[i].own);
    const Object& shown = *(this->*kLimbs[i].copy);
    const float size = m_Animator->BodySize / RagdollCopy->Get<Animator>()->BodySize;
    RigidBody& body = bone.Add<RigidBody>([&](RigidBody& made) {
        if (const auto* its = shown.Get<RigidBody>()) made.SetMass(its->Mass());
    });
    m_Rigidbodies.push_back(body);
    parts_.push_back(body);
    for (Collider* collider :
         {AddLike<SphereCollider>(shown, bone, size), AddLike<BoxCollider>(shown, bone, size),
          AddLike<CapsuleCollider>(shown, bone, size)}) {
        if (!collider) continue;
        for (const Ref<Component>& part : parts_)
            if (auto* other = dynamic_cast<Collider*>(part.Get()))
                Game::Instance().physics.IgnorePair(*collider, *other);
        parts_.push_back(collider);
    }
}

void RagdollGenerater::AddJoint(size_t i) {
    Object& bone = *(this->*kLimbs[i].own);
    const auto* shown = (this->*kLimbs[i].copy)->Get<ConeTwistJoint>();
    if (!shown || kLimbs[i].hangsOn < 0) return;
    const Object& other = *(this->*kLimbs[size_t(kLimbs[i].hangsOn)].own);
    parts_.push_back(bone.Add<ConeTwistJoint>([&](ConeTwistJoint& made) {
        made.ConnectedTo = other.Get<RigidBody>();
        made.Axis = shown->Axis;
        made.SwingAxis = shown->SwingAxis;
        made.LowTwist = shown->LowTwist;
        made.HighTwist = shown->HighTwist;
        made.Swing1 = shown->Swing1;
        made.Swing2 = shown->Swing2;
        // Bones between the two stay as they are.
        made.Rest = Inverse(other.Rotation()) * bone.Parent()->Rotation();
    }));
}

void RagdollGenerater::RemoveParts() {
    for (auto part = parts_.rbegin(); part != parts_.rend(); ++part)
        if (*part) (*part)->Destroy();
    parts_.clear();
}

void RagdollGenerater::TakeHold() {
    const bool isPlayer = object->tag == "Player";
    HeldBody::Take(*object, *this,
                   {.off = Hold::Weight | Hold::Freedom | Hold::Shape | Hold::Limbs | Hold::Clips |
                           Hold::Navigation | (isPlayer ? 0u : uint32_t(Hold::Control))});
}

void RagdollGenerater::RagdollOFF() {
    if (!hasFallen_) return;
    RemoveParts();
    if (std::exchange(isRagDoll, false)) StandUp();
    isRagDollDestroy = false;
    RagdollCount = 0;
}

void RagdollGenerater::StandUp() {
    const Vec3 hips = Hip_T->Position();
    const auto ground = Game::Instance().physics.Raycast(
        hips, {0, -1, 0}, 1, {.mask = Layer::kGround, .ignore = object.Get()});
    HeldBody::LetGo(*object, *this);
    object->SetPosition(ground ? ground->point : hips);
    HipReset();
    auto* controller = object->Get<RigidbodyCharacterController>();
    if (controller && object->tag != "Player")
        controller->TryStartGenericAnime("getup_A2", "getup_A2", false, false, true, false);
}

void RagdollGenerater::RagdollFreeze() {
    if (!hasFallen_) return;
    RemoveParts();
    isRagDollDestroy = true;
}

namespace {

void Lock(const Ref<Object>& bone, uint8_t constraints) {
    auto* body = bone ? bone->Get<RigidBody>() : nullptr;
    if (!body) return;
    body->SetKinematic(true);
    body->SetConstraints(constraints);
}

} // namespace

void RagdollGenerater::FreezeRigidbody(bool /*BodyOnly*/, bool HeadFreeze, bool All) {
    if (All)
        for (const Ref<Object>& limb :
             {LegL_T, LegR_T, KneeL_T, KneeR_T, ArmL_T, ArmR_T, Arm2L_T, Arm2R_T})
            Lock(limb, Freeze::All);
    for (const Ref<Object>& bone : {Hip_T, UpperBody_T, Chest_T, Chest2_T}) Lock(bone, Freeze::All);
    if (HeadFreeze) Lock(Head_T, Freeze::Position);
}

void RagdollGenerater::UnFreezeRigidbody() {
    for (const Ref<Object>& bone : {Hip_T, UpperBody_T, Chest_T, Chest2_T, Head_T, LegL_T, LegR_T,
                                    KneeL_T, KneeR_T, ArmL_T, ArmR_T, Arm2L_T, Arm2R_T}) {
        auto* body = bone ? bone->Get<RigidBody>() : nullptr;
        if (!body) continue;
        body->SetKinematic(false);
        body->SetConstraints(Freeze::None);
    }
}

void RagdollGenerater::HeadRB_ONOFF(bool bl) {
    if (auto* head = Head_T ? Head_T->Get<RigidBody>() : nullptr) head->SetKinematic(bl);
}
