/*
 * Turns hits on a vehicle into flashes, smoke, fire and at last a breakdown, and undoes that on
 * repair. Damage lets Health take the hit, shows the state and, when no health is left, sets
 * isBroken_ and queues Breakdown. That explodes, puts everybody out, switches the vehicle off and
 * plans to hide the wreck. Heal is the way back: it clears isBroken_ and cancels whatever is still
 * waiting. Delayed calls can run after the state has changed, so they are cancelled or test
 * isBroken_ again.
 */
#include "vehicles/CarHealth.h"

#include "actions/Aboard.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Flight.h"
#include "persistence/texts/Localize.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"
#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"
#include "world/water/Water.h"

namespace {

constexpr float kSmokes = 1 / 3.f, kBurns = 0.1f;                    // of its health
constexpr float kFlash = 0.5f, kFades = 2;                           // at first, and a second
constexpr float kSwitchedOn = 0.1f, kHidden = 60, kOnCallAgain = 30; // seconds
constexpr float kHeardWithin = 4;                                    // metres

// On its place, made when it is first wanted.
void Show(Ref<Object>& effect, ParticleManager::Ptype type, Object& at) {
    // The effect is kept in the caller's field, so later hits wake the same one instead of making
    // another. Without a manager nothing is shown.
    if (!effect && ParticleManager::Instance())
        effect = ParticleManager::Instance()->MakeParticle(at, type, false, false);
    if (effect) effect->SetActive(true);
}

void Hide(const Ref<Object>& effect) {
    if (effect) effect->SetActive(false);
}

} // namespace

// HoursPass is private and is reached from outside by this name.
const std::vector<NamedCall> CarHealth::kCalls = {{"HoursPass", &CarHealth::HoursPass}};

void CarHealth::Started() {
    if (auto* cars = CarManager::Instance()) cars->AddCar(cartype, *object);
}

bool CarHealth::IsSeen() const {
    // One renderer speaks for the whole vehicle. Without any it counts as unseen, and hits are
    // then ignored unless isEnemyRobot is set.
    const auto* body = object->GetBelow<MeshRenderer>();
    return body && body->IsSeen();
}

void CarHealth::Damage(const Hit& hit) {
    if (m_Invincible || (!isEnemyRobot && !IsSeen())) return;
    // Compared afterwards, so that a hit that took nothing does not flash, and neither does the
    // one that takes the last health.
    const float before = m_CurrentHealth;
    Health::Damage(hit);
    if (m_CurrentHealth > 0 && m_CurrentHealth < before) Flash(kFlash);
    // Leaving here also skips the breakdown and the agent's answer, not just the effects.
    if (!DamagedEffectON) return;
    ShowDamage();
    if (!DamageSE.empty()) SoundManager::PlaySe(DamageSE);
    if (!DamageVOICE.empty()) SoundManager::PlayVoice(DamageVOICE);
    // The exchange lets the breakdown be queued once, however many hits follow. IsBroken is
    // already true while it waits.
    if (m_CurrentHealth <= 0 && !std::exchange(isBroken_, true))
        After(0, &CarHealth::Breakdown); // in a crash it hits back first
    auto* agent = object->Get<AgentController>();
    if (agent && hit.attacker && hit.attacker->tag == "Player" && !LooksLikeChild(*hit.attacker))
        agent->target = hit.attacker;
}

void CarHealth::ShowDamage() {
    using enum ParticleManager::Ptype;
    const auto place = [&](const Ref<Object>& own) -> Object& { return own ? *own : *object; };
    // With a full health of 200 smoke starts below about 66.7 and fire below 20, so at 15 both
    // show.
    if (m_CurrentHealth < m_MaxHealth * kSmokes) Show(smoke_, CarSmoke, place(DamageSmokeTrm));
    if (m_CurrentHealth < m_MaxHealth * kBurns) Show(fire_, Fire, place(DamageFireTrm));
}

// Whoever sits in it may get out meanwhile, and stays as they are.
void CarHealth::Flash(float strength) {
    flash_ = std::max(strength, 0.f);
    for (MeshRenderer* part : object->GetAllBelow<MeshRenderer>(Among::All)) {
        if (part->object->GetAbove<CharacterStatus>(Among::All)) continue;
        Properties values = part->Override();
        // At zero the override is taken away rather than set to 0, so that the material's own
        // value counts again.
        flash_ > 0 ? values.Set("_Flash", flash_) : values.Remove("_Flash");
        part->SetOverride(std::move(values));
    }
}

void CarHealth::Frame() {
    // From 0.5 at 2 a second the flash is gone after a quarter of a second. The last call arrives
    // at zero and removes the override.
    if (flash_ > 0) Flash(flash_ - kFades * Game::Instance().time.Delta);
    // A doused effect is hidden but kept, and the next hit below its threshold shows it again.
    for (const Ref<Object>& effect : {smoke_, fire_})
        if (effect && effect->IsOwnActive() && Water::At(effect->Position())) Hide(effect);
}

// It stays where it happens, whatever becomes of the vehicle.
void CarHealth::ExplosionStart(bool instantiate) {
    const ParticleManager* effects = ParticleManager::Instance();
    const Object& place = BrokenFireTrm ? *BrokenFireTrm : DamageFireTrm ? *DamageFireTrm : *object;
    // The copy belongs to the world and is used again for the next explosion. With instantiate a
    // new one takes its place in the field, and the former is left as it is.
    if (effects && effects->ExplosiveShare && (!explosion_ || instantiate))
        explosion_ = Game::Instance().world.Copy(*effects->ExplosiveShare);
    if (explosion_) {
        Vec3 at = place.Position();
        // Under water the explosion is lifted to the FogHeight of that water.
        if (const Water* water = Water::At(at)) at.y = water->FogHeight;
        explosion_->SetPosition(at);
        // Switching it off first makes it start afresh when it is still active from the last time.
        explosion_->SetActive(false);
        explosion_->SetActive(true);
    }
    Game::Instance().audio.PlayAt(BrokenSE, place.Position());
    if (!BrokenVOICE.empty()) SoundManager::PlayVoice(BrokenVOICE);
}

void CarHealth::Breakdown() {
    ExplosionStart(false);
    ThrowOut();
    Switch(false);
    // The player's own car (MyCar) is not hidden and waits for repair. Others go after 60 seconds,
    // those with an agent after 30.
    if (cartype != CarType::MyCar)
        After(object->Get<AgentController>() ? kOnCallAgain : kHidden, &CarHealth::HideCar);
}

void CarHealth::ThrowOut() {
    std::vector<Ref<Object>> drivers;
    // Gathered before LeaveVehicle, since a driver who has got out no longer has a speed to tell.
    // The test is whether there is a speed at all: 0 km/h still marks the driver, while a
    // passenger has none.
    for (const Aboard* each : object->GetAllBelow<Aboard>(Among::All))
        if (each->m_Active && each->CarSpeedInt()) drivers.push_back(each->object);
    LeaveVehicle(*object);
    for (const Ref<Object>& driver : drivers) {
        auto* mind = driver->Get<CharacterAI>();
        if (mind && !object->Get<AgentController>()) RunawayStart(*mind); // others have orders
        if (auto* voice = driver->Get<ChatEvent>())
            voice->Answer(Localize::FindChat("哦!我的车坏了!"), kHeardWithin);
    }
}

void CarHealth::Switch(bool isMended) {
    if (auto* controller = object->Get<VehicleController>()) {
        controller->BrokenFlag = !isMended;
        if (!isMended) controller->SetDriven(false);
    }
    if (auto* ramming = object->Get<CarAttack>()) ramming->SetEnabled(isMended);
    object->Call(isMended ? "Mended" : "Wrecked");
}

void CarHealth::HideCar() {
    if (isBroken_) object->SetActive(false);
}

void CarHealth::HoursPass() {
    if (!isBroken_) return;
    for (const Ref<Object>& effect : {smoke_, fire_, explosion_}) Hide(effect);
    // Brings the waiting HideCar forward. Where none is waiting, as with MyCar, the wreck stays in
    // sight.
    if (IsWaiting(&CarHealth::HideCar)) HideCar();
}

void CarHealth::Heal(float amount) {
    Health::Heal(amount);
    if (m_CurrentHealth > m_MaxHealth * kSmokes) Hide(smoke_);
    if (m_CurrentHealth > m_MaxHealth * kBurns) Hide(fire_);
    Hide(explosion_);
    // A repair that leaves no health does not mend. Heal also does not show a wreck that HideCar
    // has already hidden.
    if (!isBroken_ || m_CurrentHealth <= 0) return;
    isBroken_ = false;
    // A repair may come in the same moment as the last hit, before the queued breakdown has run.
    Cancel(&CarHealth::Breakdown);
    Cancel(&CarHealth::HideCar);
    Switch(true);
}

void CarHealth::EnabledONlate() {
    // Repeated calls start the wait again instead of adding a second one.
    Cancel(&CarHealth::EnabledONInvoke);
    After(kSwitchedOn, &CarHealth::EnabledONInvoke);
}

void CarHealth::EnabledONInvoke() {
    // The vehicle may have broken down during the wait, and then it has to stay off.
    if (auto* controller = object->Get<VehicleController>(); controller && !isBroken_)
        controller->SetEnabled(true);
}
