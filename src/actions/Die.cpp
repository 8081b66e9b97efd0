/*
 * Takes a character from the loss of its health to its respawn. OnDeath either starts the ability,
 * which turns on the ragdoll, or lays the character on a futon. Step watches the limbs until they
 * lie still, freezes them and stops the ability; some seconds later SitUp starts it again with a
 * seated clip. The ability therefore pauses while somebody is still out, so the later steps ask
 * Health whether they are alive. OnRespawn stops what is left and clears the futon away.
 */
#include "actions/Die.h"

#include "actions/Blanket.h"
#include "actions/FutonPlace.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "actions/combat/Tumble.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "conversation/Murmur.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/FirstAid.h"
#include "npc/fights/PoliceManager.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/ParticleManager.h"
#include "world/water/Water.h"

void Die::Created() {
    Ability::Created();
    if (m_RegisterDeathEvent)
        EventHub::Register(*object, events::OnDeathDetails, *this, &Die::OnDeath);
    // Respawning is heard even by those who do not register for the death.
    EventHub::Register(*object, events::OnRespawn, *this, &Die::OnRespawn);
}

namespace {

constexpr Color kQuilt = 0xf0a8b8;
constexpr int kUnforgiven = -100; // of the liking for the player
constexpr int kArmy = 100;        // opponents in a day
constexpr float kNoticed = 1.5f;  // seconds, until others understand what has happened
constexpr float kComesTo = 3;     // seconds, from lying still to sitting
constexpr const char* kDazed = "sit_04";

void Blame(CharacterStatus& dead) {
    const auto* system = SystemManager::Instance();
    if (system && system->m_CharacterStatus)
        dead.AddLike(system->m_CharacterStatus->ID, kUnforgiven);
}

// Who has no part in the events' quarrels.
bool IsPeaceful(const Object& who) { return who.tag == "Character 1" && !who.Get<Comrades>(); }

// Colleagues of an officer come to help, and officers who see it step in.
void CallPolice(const Object& fallen, Object* attacker) {
    auto* police = PoliceManager::Instance();
    if (!police || (attacker && IsOfficer(*attacker))) return;
    // Holds only when the player fells a peaceful character who was no danger. An officer's fall
    // calls the police whoever did it, unless the attacker is an officer too.
    const bool isSeen =
        IsPeaceful(fallen) && attacker && attacker->tag == "Player" && !Battles::DangerTo(fallen);
    if (IsOfficer(fallen)) police->PoliceDie(attacker);
    if (IsOfficer(fallen) || isSeen) police->KeikanChase(true, attacker);
}

void CountKnockOut() {
    auto* saves = SaveGameManager::Instance();
    auto* trophies = TrophyManager::Instance();
    // The count goes up even without a trophy manager, as that is tested last. Equality grants the
    // trophy at 100 and not again at 101.
    if (saves && ++saves->KillCnt == kArmy && trophies)
        trophies->MissionClear(Trophy::ID::Kill_100over);
}

} // namespace

void Die::OnDeath(Vec3 force, Vec3, Object* attacker) {
    auto* ragdoll = object->Get<RagdollGenerater>();
    // Has to be read before the ability starts, because that turns the ragdoll on and would hide
    // whether the blow had done so. Whoever is already thrown does not get the force a second
    // time.
    const bool isThrown = ragdoll && ragdoll->isRagDoll; // by the blow itself
    if (m_Controller) m_Controller->TryStopAllAbilities(true);
    if (SettingManager::Chosen().FunnyMode && object->tag != "Enemy") {
        FallAsleep();
    } else {
        StartAbility(true);
        if (ragdoll && !isThrown) ragdoll->Throw(force);
    }
    auto* status = object->Get<CharacterStatus>();
    if (status) status->SetShapeEyeClose100();
    // Whoever goes down by their own hand is neither blamed on the player nor counted.
    if (attacker && attacker->tag == "Player" && attacker != object.Get()) {
        if (status) Blame(*status);
        CountKnockOut();
    }
    if (auto* voice = object->Get<ChatEvent>()) voice->OnDie(attacker);
    CallPolice(*object, attacker);
    if (IsPeaceful(*object)) After(kNoticed, &Die::CallForHelp);
    auto* effects = ParticleManager::Instance();
    if (effects && SettingManager::Chosen().ZZZVisible)
        effects->MakeParticle(*object, ParticleManager::Ptype::ZZZ, true, false);
    if (!m_DieSound.empty()) CryInPain(*object, Game::Instance().random.OneOf(m_DieSound));
}

void Die::CallForHelp() {
    const auto* health = object->Get<Health>();
    // Somebody may have brought them back in the meantime.
    if (!health || health->IsAlive()) return;
    ComeAshore();
    LookAfter(*object);
}

// Nobody is left in the water.
void Die::ComeAshore() {
    auto* ragdoll = object->Get<RagdollGenerater>();
    if (!ragdoll || !ragdoll->isRagDoll || !m_Controller) return;
    const auto shore = Water::ShoreOf(ragdoll->GetHipTrm()->Position());
    if (!shore) return;
    ragdoll->BeLifted();
    // Controller and hips go to the same spot, so that body and character do not part. Starting
    // the ability then lets Step wait for the limbs to settle there.
    m_Controller->SetPosition(*shore);
    ragdoll->MoveHips(*shore);
    StartAbility(true);
}

void Die::FallAsleep() {
    const Object* bed = Game::Instance().resources.Find("Obj/Obj_Futon1");
    auto* sleep = object->Get<Sleep>();
    // Without a futon to copy, or without the ability to sleep, they fall in the ordinary way.
    if (!bed || !sleep) return StartAbility(true);
    if (auto* ragdoll = object->Get<RagdollGenerater>(); ragdoll && ragdoll->isRagDoll)
        ragdoll->BeLifted();
    const FutonPlace laidOut = FindFutonPlace(object->Position(), object->Angles().y);
    futon_ = Game::Instance().world.Copy(*bed, {.position = laidOut.at, .rotation = laidOut.turn});
    auto& place = *futon_->GetBelow<SleepObject>();
    place.object->Add<Blanket>().Cloth = kQuilt;
    sleep->BeLaidIn(place);
}

void Die::OnRespawn() {
    // Forced, since m_CanStop is still false while somebody falls or sits dazed.
    StopAbility(true);
    if (futon_) futon_->Destroy();
}

void Die::AbilityStarted() {
    m_CanStop = false;
    stillSteps_ = 0;
    // With nothing to compare against, the first step counts as movement.
    lastPlaces_.clear();
    // SitUp has just ended the ragdoll, so a dazed start must not turn it on again. A separate
    // body that lies there instead makes it needless, too.
    if (!RagdollObj && !isDazed_) EnableRagdoll(true);
    Ability::AbilityStarted();
    SwapWith(RagdollObj.Get(), true);
}

void Die::AbilityStopped() {
    SwapWith(RagdollObj.Get(), false);
    isDazed_ = false;
    HeldBody::LetGo(*object, *this);
    EnableRagdoll(false);
    Ability::AbilityStopped();
}

void Die::SwapWith(Object* other, bool isDown) {
    if (!other) return;
    // The pose is handed over only on the way down; afterwards the character reappears where it
    // was itself.
    if (isDown) other->SetPose(object->Position(), object->Rotation());
    other->SetActive(isDown);
    object->SetActive(!isDown);
}

void Die::EnableRagdoll(bool enable) {
    auto* ragdoll = object->Get<RagdollGenerater>();
    if (!m_RagdollDeath || !ragdoll) return;
    if (enable)
        ragdoll->RagdollON();
    else
        ragdoll->RagdollOFF();
}

std::string_view Die::GetDestinationState(AnimationLayer layer) {
    const auto* ragdoll = object->Get<RagdollGenerater>();
    const bool isRagdoll = ragdoll && ragdoll->isRagDoll;
    // A ragdoll gets no clip on any layer, since physics moves its limbs. Otherwise the base layer
    // alone shows the seated or the falling clip.
    if (isDazed_ && !isRagdoll) return layer == AnimationLayer::Base ? kDazed : "";
    return layer == AnimationLayer::Base && !isRagdoll ? "Die.Die" : "";
}

void Die::Step() {
    auto* ragdoll = m_Active ? object->Get<RagdollGenerater>() : nullptr;
    if (!ragdoll || !ragdoll->isRagDoll) return;
    stillSteps_ = IsStill(*ragdoll) ? stillSteps_ + 1 : 0;
    // With a count of 5 it takes six still steps in a row; one that moves starts again from 0.
    m_CanStop = stillSteps_ > m_SettledFrameCount;
    if (!m_CanStop) return;
    ragdoll->RagdollFreeze();
    // Needs no force, as m_CanStop has just become true.
    StopAbility();
    After(kComesTo, &Die::SitUp);
}

// Unless somebody has carried it off meanwhile.
void Die::SitUp() {
    auto* ragdoll = object->Get<RagdollGenerater>();
    const auto* health = object->Get<Health>();
    // An active ability means that it has started anew since, and another wait will follow once
    // that fall has settled.
    if (m_Active || !ragdoll || !ragdoll->isRagDoll || !health || health->IsAlive()) return;
    // From the shore the whole course runs again: fall, rest, and then sitting up.
    if (Water::At(ragdoll->GetHipTrm()->Position())) return ComeAshore();
    ragdoll->SitUp();
    // Must be set before the ability starts, which reads it to leave the ragdoll off.
    // AbilityStopped clears it and lets go of the body taken here.
    isDazed_ = true;
    HeldBody::Take(*object, *this,
                   {.off = Hold::Freedom | Hold::Limbs | Hold::Falling | Hold::Navigation});
    StartAbility(true);
    Tumble::Show(*ragdoll);
}

bool Die::IsStill(const RagdollGenerater& ragdoll) {
    std::vector<Vec3> places;
    for (const Ref<RigidBody>& limb : ragdoll.m_Rigidbodies)
        if (limb) places.push_back(limb->object->Position());
    float moved = 0;
    // A different number of limbs counts as movement, and also keeps the loop from comparing
    // places that have no counterpart.
    if (places.size() != lastPlaces_.size()) moved = 1;
    for (size_t i = 0; i < places.size() && moved < 1; ++i)
        moved += Dot(places[i] - lastPlaces_[i], places[i] - lastPlaces_[i]);
    lastPlaces_ = std::move(places);
    // The limbs count together: two that move 0.006 and 0.009 metres give about 0.0108, which is
    // not still at a threshold of 0.01.
    return std::sqrt(moved) < m_SettledThreshold;
}
