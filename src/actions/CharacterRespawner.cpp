#include "actions/CharacterRespawner.h"

#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/hud/Battles.h"
#include "core/menus/CanvasPlayVideoAd.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "world/effects/HeadMarks.h"

namespace {

constexpr float kSafeSeconds = 2;
constexpr float kAnywhereElse = 1e5f; // metres

// Nobody gets up among foes who have come after them, if there is another place.
const SpawnPoint* NearestPoint(const Object& of) {
    const SpawnPoint* nearest = nullptr;
    const auto distance = [&](const SpawnPoint& point) {
        return Distance(point.object->Position(), of.Position()) +
               (Battles::DangerTo(*point.object) ? kAnywhereElse : 0);
    };
    for (const SpawnPoint* point : Game::Instance().world.FindAll<SpawnPoint>())
        if (point->Tag == of.tag && (!nearest || distance(*point) < distance(*nearest)))
            nearest = point;
    return nearest;
}

} // namespace

const std::vector<NamedCall> CharacterRespawner::kCalls = {
    {"HoursPass", &CharacterRespawner::HoursPass}};

void CharacterRespawner::Created() {
    m_StartPosition = object->Position();
    m_StartRotation = object->Rotation();
    if (isSafe_) HealthStart(); // only the original is
    EventHub::Register(*object, events::OnDeath, *this, &CharacterRespawner::OnDeath);
}

void CharacterRespawner::OnDeath() {
    if (IsEnabled() && !SleepsItOff()) After(m_RespawnTime, &CharacterRespawner::SpawnInTime);
}

bool CharacterRespawner::SleepsItOff() {
    auto* town = StudentManager::Instance();
    auto* mind = object->Get<CharacterAI>();
    if (!UntilMorning || !town || !mind || mind->IsPlayed()) return false;
    StudentManager::AwaitMorning(*mind);
    town->AddWakeUpObj(*mind);
    return true;
}

// The player is asked, and somebody else may be played meanwhile.
void CharacterRespawner::SpawnInTime() {
    if (!IsEnabled()) return;
    if (object->tag == "Player" && CanvasPlayVideoAd::Instance())
        After(m_RespawnTime, &CharacterRespawner::SpawnInTime);
    else
        Spawn();
}

// Nobody sees how others get up, and the clock is about to take them elsewhere. Whoever was left
// alone for a moment has had it.
void CharacterRespawner::HoursPass() {
    if (IsWaiting(&CharacterRespawner::HealthStart)) {
        Cancel(&CharacterRespawner::HealthStart);
        HealthStart();
    }
    if (!IsWaiting(&CharacterRespawner::SpawnInTime)) return GetWell();
    auto* ragdoll = object->Get<RagdollGenerater>();
    if (ragdoll && object->tag != "Player") ragdoll->BeLifted();
    Spawn();
}

// Else foes who were only hurt would be worse off than those who were beaten. Others get well by
// themselves, or eat and sleep for it.
void CharacterRespawner::GetWell() const {
    auto* health = object->Get<Health>();
    if (object->tag == "Enemy" && health && health->IsAlive()) health->Heal(health->m_MaxHealth);
}

void CharacterRespawner::Spawn() {
    if (const SpawnPoint* point = NearestPoint(*object))
        SpawnLocal(point->object->Position(), point->object->Rotation());
    else
        SpawnThere();
    StudentManager::GoOnIfLeft(*object); // who was played when they fell has had no day since
}

// Up first: a ragdoll gets up where its hips are.
void CharacterRespawner::SpawnLocal(Vec3 position, Quat rotation) {
    WakeUp();
    if (auto* controller = object->Get<CharacterController>()) {
        controller->SetPosition(position);
        controller->SetRotation(rotation);
        controller->StopMovement();
    } else {
        object->SetPose(position, rotation);
    }
    StandAtOnce();
    const auto* system = SystemManager::Instance();
    if (system && system->m_Character == object && system->cameras->m_CameraController)
        system->cameras->m_CameraController->ImmediatePosition();
}

// Nobody sees how it gets there. Whoever has knelt would straighten its legs through the ground.
void CharacterRespawner::StandAtOnce() const {
    auto* animator = object->Get<Animator>();
    if (!animator || !animator->IsIn("idle")) return;
    animator->Play("idle");
    animator->BlendFromBones(0.01f);
}

void CharacterRespawner::SpawnThere() { WakeUp(); }

void CharacterRespawner::FreeHands() {
    if (auto* items = object->Get<ItemHandler>()) {
        items->SetAiming(false);
        items->StopUse();
    }
    if (auto* inventory = object->Get<Inventory>()) inventory->ResetEquipStatus();
}

void CharacterRespawner::WakeUp() {
    LogInfo("Spawn " + object->name);
    Cancel(&CharacterRespawner::SpawnInTime);
    auto* mind = object->Get<CharacterAI>();
    if (auto* town = StudentManager::Instance(); town && mind) town->RemoveWakeUpObj(*mind);
    if (auto* controller = object->Get<CharacterController>())
        controller->TryStopAllAbilities(true);
    TellPlayerLeaves(*object);
    FreeHands();
    HideSleepMark(*object);
    EventHub::Execute(*object, events::OnRespawn);
    if (auto* ragdoll = object->Get<RagdollGenerater>()) ragdoll->RagdollOFF();
    if (auto* monitor = object->Get<AnimatorMonitor>()) monitor->SetEnabled(true);
    if (auto* status = object->Get<CharacterStatus>()) status->SetShapeReset();
    if (mind) mind->ResetAim();
    if (object->tag == "Player")
        ReturnToPlay();
    else if (auto* handler = object->Get<ControllerHandler>())
        handler->SetEnabled(false);
}

void CharacterRespawner::ReturnToPlay() {
    if (auto* controller = object->Get<CharacterController>()) controller->SetEnabled(true);
    if (auto* ragdoll = object->Get<RagdollGenerater>()) ragdoll->IsNAN_and_IsInfinityReset();
    auto* health = object->Get<Health>();
    if (!health) return;
    health->m_Invincible = isSafe_ = true;
    Cancel(&CharacterRespawner::HealthStart);
    After(kSafeSeconds, &CharacterRespawner::HealthStart);
}

void CharacterRespawner::HealthStart() {
    const auto* status = object->Get<CharacterStatus>();
    const bool isSmallChild = status && status->isChild && object->tag != "Player";
    isSafe_ = false;
    if (auto* health = object->Get<Health>(); health && !isSmallChild) health->m_Invincible = false;
}
