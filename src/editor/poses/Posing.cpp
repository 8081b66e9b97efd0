#include "editor/poses/Posing.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "editor/poses/PoseBook.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr float kWaits = 0.5f; // seconds, again and again

// Whoever sits goes on sitting, in the way of its other form.
void ChangeForm(Object& animal, void (DanceGeneric::*change)()) {
    auto* sit = animal.Get<Sit>();
    const Ref<SitObject> seat = sit && sit->m_Active ? sit->m_SitObject : Ref<SitObject>();
    if (seat) sit->StopAbility();
    (animal.Get<DanceGeneric>()->*change)();
    if (!seat) return;
    sit->SetSitObject(seat.Get());
    sit->StartAbility();
}

} // namespace

Posing& Posing::Of(Object& who) {
    auto* posing = who.Get<Posing>();
    return posing ? *posing : who.Add<Posing>();
}

void Posing::End(Object& who) {
    if (auto* posing = who.Get<Posing>()) posing->Destroy();
}

std::vector<Object*> Posing::All() {
    std::vector<Object*> all;
    for (const Posing* posing : Game::Instance().world.FindAll<Posing>(Among::All))
        all.push_back(posing->object.Get());
    return all;
}

void Posing::Created() {
    pose_.clear(); // a copy stands as it likes
    if (auto* status = object->Get<CharacterStatus>()) status->PoseMode = true;
}

void Posing::Take(std::string_view pose) {
    auto* body = object->Get<RigidbodyCharacterController>();
    if (!body) return;
    StandUp();
    pose_ = pose;
    mayWalk = false;
    const AnimationLayer layer = LayerOfPose(pose);
    const bool isWhole = layer == AnimationLayer::Base, isArm = layer == AnimationLayer::RightArm;
    body->TryStartGenericAnime(isWhole ? pose_ : "", isArm ? "" : pose_, isArm ? pose_ : "", true,
                               true, false, false);
    if (isWhole)
        HeldBody::Take(*object, *this, {.off = Hold::Limbs});
    else
        HeldBody::LetGo(*object, *this);
}

void Posing::StandUp() {
    if (IsHumanoid(*object)) return;
    wasUpright_ = false;
    ChangeForm(*object, &DanceGeneric::ChangeHumanoid);
}

void Posing::Frame() {
    if (!HasPose()) return;
    const auto* anime = object->Get<GenericAnime>();
    if (!anime || !anime->Keeps(pose_)) Destroy();
}

void Posing::Step() {
    auto* mind = object->Get<CharacterAI>();
    if (mind && HasPose() && !mayWalk && !mind->IsPlayed()) InterruptFor(*mind, kWaits);
}

void Posing::Destroyed() {
    if (auto* status = object->Get<CharacterStatus>()) status->PoseMode = false;
    if (auto* animator = object->Get<Animator>()) animator->Speed = 1;
    auto* anime = object->Get<GenericAnime>();
    if (anime && HasPose() && anime->Keeps(pose_)) anime->StopGenericAnime();
    HeldBody::LetGo(*object, *this);
    if (!wasUpright_) ChangeForm(*object, &DanceGeneric::ResetAvatar);
}
