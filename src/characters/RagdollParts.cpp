// What a body topples with: parts that its bones get, as those of its template show them.
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

constexpr float kTonedSeconds = 2; // then it lies, and is to lie still

// How large a limb is.
float SizeOf(const Animator& animator, const RagdollBones::Limb& limb) {
    // The distance to the next bone stands for the limb's length. A limb without one counts as 1,
    // so AddShape divides 1 by 1 if both figures lack it.
    const Object* next = animator.Bone(limb.next);
    return next ? Length(next->LocalPosition()) : 1;
}

void Measure(const SphereCollider& shown, SphereCollider& made, float size) {
    made.Center = shown.Center * size;
    made.Radius = shown.Radius * size;
}

void Measure(const BoxCollider& shown, BoxCollider& made, float size) {
    made.Center = shown.Center * size;
    made.Size = shown.Size * size;
}

// Lengths grow with the limb, but the axis names a direction and is taken over as it is.
void Measure(const CapsuleCollider& shown, CapsuleCollider& made, float size) {
    made.Center = shown.Center * size;
    made.Radius = shown.Radius * size;
    made.Height = shown.Height * size;
    made.Axis = shown.Axis;
}

// Returns a collider only if it has made one. A collider that the bone already had is switched on
// and yields null, so it stays out of parts_ and RemoveParts does not destroy it.
template <class T> Collider* AddLike(const Object& shown, Object& bone, float size) {
    const T* like = shown.Get<T>();
    if (!like) return nullptr;
    if (T* own = bone.Get<T>()) { // what it kicks with
        own->SetEnabled(true);
        return nullptr;
    }
    return &bone.Add<T>([&](T& made) {
        Measure(*like, made, size);
        made.SetFriction(like->Friction());
        made.SetBounce(like->Bounce());
    });
}

void Lock(const Ref<Object>& bone, uint8_t constraints) {
    auto* body = bone ? bone->Get<RigidBody>() : nullptr;
    if (!body) return;
    body->SetKinematic(true);
    body->SetConstraints(constraints);
}

} // namespace

// AddBody and AddShape follow these references unchecked, so this has to hold for all limbs before
// AddParts runs.
bool RagdollGenerater::HasTemplate() const {
    return std::ranges::all_of(kLimbs, [&](const Limb& limb) {
        return this->*limb.own && this->*limb.copy && (this->*limb.copy)->Get<Collider>();
    });
}

// A body that is only half built would tear.
bool RagdollGenerater::FindTemplate() {
    const auto* manager = RagdollManager::Instance();
    if (!manager || !m_Animator) return HasTemplate();
    const auto* status = object->Get<CharacterStatus>();
    const bool isGirl = status && status->Sex == 1;
    // A template that is already set goes before the choice by sex.
    if (!RagdollCopy) RagdollSet((isGirl ? manager->RagdollGirl : manager->RagdollBoy).Get());
    if (HasTemplate()) return true;
    // Emptied first, so that limbs found in the first template cannot make up for those that the
    // boy's lacks.
    for (const Limb& limb : kLimbs) this->*limb.copy = nullptr;
    RagdollSet(manager->RagdollBoy.Get());
    return HasTemplate();
}

// Goes over all limbs three times, since a joint needs the body of the limb it hangs on, wherever
// that stands in kLimbs.
void RagdollGenerater::AddParts() {
    m_Rigidbodies.clear();
    for (const auto add :
         {&RagdollGenerater::AddBody, &RagdollGenerater::AddShape, &RagdollGenerater::AddJoint})
        for (size_t i = 0; i < kLimbs.size(); ++i) (this->*add)(i);
    // The limbs go on at the speed that the whole body had, instead of stopping in mid-air.
    if (const auto* walker = object->Get<RigidBody>())
        for (const Ref<RigidBody>& body : m_Rigidbodies) body->SetVelocity(walker->Velocity());
    // A timer left from an earlier fall would cut this one short: started 1.5 seconds ago, it
    // would slacken the joints after half a second.
    Cancel(&RagdollGenerater::Relax);
    After(kTonedSeconds, &RagdollGenerater::Relax);
}

void RagdollGenerater::AddBody(size_t i) {
    Object& bone = *(this->*kLimbs[i].own);
    const auto* like = (this->*kLimbs[i].copy)->Get<RigidBody>();
    bone.SetLayer(object->Layer());
    auto* body = bone.Get<RigidBody>();
    // A body made here is noted in parts_, to be destroyed later; one that the bone had before
    // stays. m_Rigidbodies takes both.
    if (!body) parts_.emplace_back(body = &bone.Add<RigidBody>());
    if (like) body->SetMass(like->Mass());
    body->SetFast(true); // or hands and feet would dip into the ground
    body->SetKinematic(false);
    body->SetGravity(true);
    body->SetConstraints(Freeze::None);
    m_Rigidbodies.emplace_back(body);
}

void RagdollGenerater::AddShape(size_t i) {
    Object& bone = *(this->*kLimbs[i].own);
    const Object& shown = *(this->*kLimbs[i].copy);
    // If the limb is 0.3 long and the template's 0.25, size is 1.2, and a radius of 0.05 becomes
    // 0.06. Among::All is asked because AddRagdolls keeps its templates under an inactive object.
    const float size =
        SizeOf(*m_Animator, kLimbs[i]) / SizeOf(*shown.GetAbove<Animator>(Among::All), kLimbs[i]);
    for (Collider* made :
         {AddLike<SphereCollider>(shown, bone, size), AddLike<BoxCollider>(shown, bone, size),
          AddLike<CapsuleCollider>(shown, bone, size)}) {
        if (!made) continue;
        // Compared with those made before it, limb after limb, so that in the end all pairs of
        // made colliders are covered. It joins parts_ afterwards and never meets itself.
        for (const Ref<Component>& part : parts_) // a body does not get in its own way
            if (auto* other = dynamic_cast<Collider*>(part.Get()))
                Game::Instance().physics.IgnorePair(*made, *other);
        parts_.emplace_back(made);
    }
}

void RagdollGenerater::AddJoint(size_t i) {
    Object& bone = *(this->*kLimbs[i].own);
    const auto* shown = (this->*kLimbs[i].copy)->Get<ConeTwistJoint>();
    // A limb that hangs on no other, or whose template shows no joint, gets none.
    if (!shown || kLimbs[i].hangsOn < 0) return;
    const Object& other = *(this->*kLimbs[size_t(kLimbs[i].hangsOn)].own);
    // The template's rest is relative to the bone's parent, while the joint wants it relative to
    // the limb it hangs on. If that limb is the parent, the first two rotations cancel out and the
    // template's rest remains.
    parts_.emplace_back(bone.Add<ConeTwistJoint>([&](ConeTwistJoint& made) {
        made.ConnectedTo = other.Get<RigidBody>();
        made.Axis = shown->Axis;
        made.SwingAxis = shown->SwingAxis;
        made.LowTwist = shown->LowTwist;
        made.HighTwist = shown->HighTwist;
        made.Swing1 = shown->Swing1;
        made.Swing2 = shown->Swing2;
        made.Strength = shown->Strength;
        // Bones between the two stay as they are.
        made.Rest =
            Inverse(other.Rotation()) * bone.Parent()->Rotation() * shown->Rest.value_or(Quat{});
    }));
}

// The joints stay and go on holding the limbs together, but without strength of their own. After
// RemoveParts no joint is left in parts_, so a late call changes nothing.
void RagdollGenerater::Relax() {
    for (const Ref<Component>& part : parts_)
        if (auto* joint = dynamic_cast<Joint*>(part.Get())) joint->Strength = 0;
}

void RagdollGenerater::RemoveParts() {
    for (const Limb& limb : kLimbs)
        if (this->*limb.own && this->*limb.copy)
            (this->*limb.own)->SetLayer((this->*limb.copy)->Layer());
    // Backwards, so that joints go before the colliders and bodies that were added ahead of them.
    // Parts that are gone already are passed over.
    for (auto part = parts_.rbegin(); part != parts_.rend(); ++part)
        if (*part) (*part)->Destroy();
    parts_.clear();
}

// Each of them is found by one collider, also once physics has let go.
void RagdollGenerater::ShowDead() const {
    if (IsDead()) Hip_T->SetLayer(Layer::Ragdoll);
}

void RagdollGenerater::RagdollFreeze() {
    if (!hasFallen_) return;
    auto* hips = Hip_T->Get<BoxCollider>();
    // Taken off the list so that RemoveParts spares the box at the hips, then listed again below
    // for a later removal.
    std::erase_if(parts_, [&](const Ref<Component>& part) { return part == hips; });
    RemoveParts();
    // Has to come after RemoveParts, which gives the hips the layer of their template.
    ShowDead();
    if (hips) parts_.emplace_back(hips);
    isRagDollDestroy = true;
}

void RagdollGenerater::FistColOFF() {
    if (auto* hands = object->Get<ItemHandler>()) hands->EndUse();
    auto* shin = KneeR_T ? KneeR_T->Get<CapsuleCollider>() : nullptr;
    // A shin collider listed in parts_ belongs to the fall and is left alone; otherwise it is the
    // one for kicking, which is switched off and its body held still.
    if (!shin || std::ranges::find(parts_, shin, &Ref<Component>::Get) != parts_.end()) return;
    shin->SetEnabled(false);
    Lock(KneeR_T, Freeze::All);
}
