#include "core/camera/Cameras.h"

#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/CameraLookAtTargetFreeze.h"
#include "kit/characters/camera/CameraRotate.h"
#include "kit/characters/camera/Noticed.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr int kGrownUp = 13;
constexpr Vec3 kOverHead{0, 2, -3};

bool IsCatButler(const Object& character) {
    return character.name.find("nekoS") != std::string::npos;
}

const char* StateFor(const Object& character, const CharacterStatus* status) {
    const float size = character.LocalScale().y;
    if ((status && status->Age < kGrownUp) || IsCatButler(character)) return "Default_Child";
    return size > 3 ? "Default_Giant" : size < 0.5f ? "Default Small" : "Default";
}

Object& MakeBehind() {
    Object& eye = Game::Instance().world.Add("CameraBehind");
    eye.SetActive(false);
    eye.tag = "SubCamera";
    eye.Add<Camera>();
    eye.Add<CameraRotate>();
    LetAreasNotice(eye);
    return eye;
}

} // namespace

void Cameras::CameraStateReset() {
    if (!m_CameraController || !System().m_Character) return;
    CameraController& view = *m_CameraController;
    view.SetAnchorNeck(false);
    view.SetDefaultState(StateFor(*System().m_Character, System().m_CharacterStatus.Get()));
    const auto* settings = SettingManager::Instance();
    if (settings && settings->SmoothCamera) {
        view.SetMoveSmoothing(settings->SmoothCameraMove);
        view.SetTurnSmoothing(settings->SmoothCameraTurn);
    }
    if (auto* sit = System().m_Character->Get<Sit>(); sit && sit->m_Active) sit->CameraSet();
    if (auto* sleep = System().m_Character->Get<Sleep>(); sleep && sleep->m_Active)
        sleep->CameraSet();
    if (auto* body = System().m_Character->Get<RagdollGenerater>(); body && body->isRagDoll)
        view.SetAnchorNeck(true);
}

void Cameras::CameraChangeLookatTarget(Object& target) {
    if (!m_CameraController) return;
    m_CameraController->SetEnabled(false);
    Object& eye = *m_CameraController->object;
    auto* look = eye.Get<CameraLookAtTargetFreeze>();
    if (!look) look = &eye.Add<CameraLookAtTargetFreeze>();
    look->target = target;
    look->speed = 0.8f;
    look->Zoom_offset.y = 0.8f;
    look->Zoom_offset.z = -0.5f;
    look->SetEnabled(true);
}

void Cameras::CameraReset() {
    if (!m_CameraController || (m_CameraBehind && m_CameraBehind->IsActive())) return;
    m_CameraController->SetEnabled(true);
    if (auto* look = m_CameraController->object->Get<CameraLookAtTargetFreeze>())
        look->SetEnabled(false);
}

void Cameras::CameraChangeBehind(bool Zrotate) {
    if (!m_CameraController || !System().m_Character) return;
    if (!m_CameraBehind) m_CameraBehind = MakeBehind();
    Object& eye = *m_CameraBehind;
    const auto* animator = System().m_Character->GetBelow<Animator>();
    const Object* head = animator ? animator->Bone(HumanBone::Head) : nullptr;
    eye.SetPosition(System().m_Character->Position() +
                    System().m_Character->Rotation() * kOverHead);
    eye.LookAt(head ? head->Position() : System().m_Character->Position());
    eye.SetParent(System().m_Character.Get());
    const Vec3 angles = eye.LocalAngles();
    eye.SetLocalAngles({angles.x, angles.y, 0});
    eye.Get<CameraRotate>()->Zrotate = Zrotate;
    SeeFromBehind(true);
}

void Cameras::CameraResetFromBehind() {
    if (!m_CameraController || !m_CameraBehind) return;
    SeeFromBehind(false);
    m_CameraBehind->SetParent(nullptr);
    if (System().m_CharacterStatus)
        System().m_CharacterStatus->m_CameraMode = CharacterStatus::CameraMode::Main;
}

void Cameras::SeeFromBehind(bool on) {
    Object& following = *m_CameraController->object;
    m_CameraController->SetEnabled(!on);
    following.Get<Camera>()->SetEnabled(!on);
    m_CameraBehind->SetActive(on);
    following.tag = on ? "SubCamera" : "MainCamera";
    m_CameraBehind->tag = on ? "MainCamera" : "SubCamera";
}
