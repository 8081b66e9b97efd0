/*
 * Switches an animal between its own body and an upright one: avatar, capsule, controller height
 * and seat height change together, and a ragdoll component comes and goes with them. That
 * component is also what tells the two states apart, so no flag is kept. The original shape has to
 * be recorded on creation, because ResetAvatar restores from those fields.
 */
#include "actions/DanceGeneric.h"

#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/Murmur.h"
#include "engine/physics/Collider.h"
#include "kit/characters/AnimatorMonitor.h"

const std::vector<NamedCall> DanceGeneric::kCalls = {
    {"DanceEnd_AIActive", &DanceGeneric::DanceEnd_AIActive}};

bool IsHumanoid(const Object& character) {
    const auto* dance = character.Get<DanceGeneric>();
    return !dance || dance->CheckHumanoid();
}

void DanceGeneric::Created() {
    // A copy taken while its model stands upright would otherwise record the upright shape as its
    // own.
    if (OriginalAvatar.States) return; // copied from one that knows
    if (const auto* animator = object->Get<Animator>()) OriginalAvatar = *animator;
    if (const auto* capsule = object->Get<CapsuleCollider>()) {
        OriginalColHeight = capsule->Height;
        OriginalColYpos = capsule->Center.y;
        OriginalColRadius = capsule->Radius;
    }
}

bool DanceGeneric::CheckHumanoid() const { return object->Get<RagdollGenerater>(); }

void DanceGeneric::ChangeHumanoid() {
    if (!HumanoidAvatar.States) return;
    if (auto* anime = object->Get<GenericAnime>()) anime->ResetState();
    SetSeat(HumanoidSitID);
    Become(HumanoidAvatar);
    ChangeHumanoidCol();
    auto* ragdoll = object->Get<RagdollGenerater>();
    if (!ragdoll)
        ragdoll = &object->Add<RagdollGenerater>([](RagdollGenerater& made) {
            made.OnDeathOnly = true; // a person's limbs do not fit an animal that topples
        });
    // A ragdoll that already has a hip keeps its bones, so calling this twice does not build them
    // again.
    if (!ragdoll->GetHipTrm()) {
        ragdoll->ragdollType = RagdollManager::RagdollType::Boy;
        ragdoll->RagdollSetFromType();
    }
    auto* status = object->Get<CharacterStatus>();
    // The right hand answers for both: once it is set, neither is looked up again.
    if (!status || status->HandRtrm) return;
    const auto& animator = *object->Get<Animator>();
    status->HandLtrm = animator.Bone(status->LeftHandBone);
    status->HandRtrm = animator.Bone(status->RightHandBone);
}

void DanceGeneric::ChangeHumanoidCol() { SetCapsule(HumanoidColHeight, HumanoidColYpos, false); }

void DanceGeneric::ResetAvatar() {
    if (auto* ragdoll = object->Get<RagdollGenerater>()) {
        // Only somebody upright loses a ragdoll and has its clip stopped here. An animal that
        // already stands on all fours keeps what it is playing.
        ragdoll->Destroy();
        // Only people can do that.
        if (auto* anime = object->Get<GenericAnime>()) anime->StopGenericAnime();
    }
    Become(OriginalAvatar);
    SetCapsule(OriginalColHeight, OriginalColYpos, true);
    SetSeat(OriginalSitID);
}

void DanceGeneric::Become(const Avatar& avatar) {
    auto* animator = object->Get<Animator>();
    // The same states mean the same avatar, so a repeated change leaves the running animation
    // alone.
    if (!animator || animator->States == avatar.States) return;
    animator->SetAvatar(avatar);
    if (auto* monitor = object->Get<AnimatorMonitor>()) monitor->ResetLayerName();
}

void DanceGeneric::SetCapsule(float height, float middle, bool hasBack) {
    auto* capsule = object->Get<CapsuleCollider>();
    if (!capsule) return;
    capsule->Height = height;
    capsule->Center.y = middle;
    capsule->Radius = OriginalColRadius;
    capsule->Refresh();
    auto* controller = object->Get<CharacterController>();
    if (!controller) return;
    // From the feet to the capsule's top: a middle at 0.5 and a height of 0.8 give 0.9.
    controller->Height = middle + height / 2;
    for (const Ref<Collider>& linked : controller->m_LinkedColliders)
        if (linked) linked->SetEnabled(hasBack);
}

void DanceGeneric::SetSeat(CharacterHeightTypeID height) {
    if (auto* sit = object->Get<Sit>()) sit->SetHeight(height);
}

void DanceGeneric::Naku(NakuType nakuType) {
    if (auto* controller = object->Get<RigidbodyCharacterController>()) {
        const char* state = nakuType == NakuType::Stand1 ? "Caress_idle" : "Arm_Cat|Sit_idle_2";
        controller->TryStartGenericAnime(state, "", false, false, true, false);
    }
    // The crying does not depend on the clip: it also happens where there is no controller.
    if (const auto* status = object->Get<CharacterStatus>()) Cry(*status);
}
