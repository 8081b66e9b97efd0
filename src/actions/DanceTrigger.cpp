/*
 * Runs a dance floor as a trigger sphere that puts a Dancer on each guest who enters. The first
 * entry starts the music, and the floor's Frame drops guests whose Dancer is gone. A clip that
 * ends reports through its Dancer to the floor, which then stops the music and removes itself. The
 * other dancers do not watch the floor: they go on until their own clip ends or is broken off.
 */
#include "actions/DanceTrigger.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kReach = 5;    // metres
constexpr float kSong = 27;    // seconds
constexpr float kRolls = 0.5f; // metres a second

// Rather than lying there since before, or hanging on somebody.
bool IsThrown(const Collider& thing) {
    const RigidBody* body = thing.IsTrigger() ? nullptr : thing.Body();
    return body && !body->IsKinematic() && Length(body->Velocity()) > kRolls &&
           !thing.object->GetAbove<CharacterController>();
}

} // namespace

const std::vector<NamedCall> DanceTrigger::kCalls = {{"HoursPass", &DanceTrigger::Close}};

void DanceTrigger::Begin(Object& middle) {
    // The earlier floor stops its music here, before the new one can start its own.
    if (DanceTrigger* before = Instance()) before->Close();
    middle.Add<SphereCollider>([](SphereCollider& floor) {
        floor.Radius = kReach;
        floor.SetTrigger(true);
    });
    middle.Add<DanceTrigger>();
}

void DanceTrigger::Close() {
    DanceEnd();
    object->Destroy(); // also if nobody has come yet
}

void DanceTrigger::TriggerEnter(Collider& other) {
    const auto* guest = PasserBy<RigidbodyCharacterController>(other);
    if (!guest && !IsThrown(other)) return;
    if (guest) Invite(*guest->object);
    // Testing and setting in one step keeps later arrivals from starting the song over.
    if (!std::exchange(Started, true)) BGMStart();
}

// Whoever still dances to the last song begins anew.
void DanceTrigger::Invite(Object& guest) {
    auto* before = guest.Get<Dancer>();
    // Coming in again, or with a second collider, does not restart the dance.
    if (before && before->Floor == this) return;
    if (before) before->Destroy();
    // Floor is set in the callback because Created reads it, and does nothing without it.
    dancers_.emplace_back(guest.Add<Dancer>([&](Dancer& dancer) { dancer.Floor = this; }));
}

void DanceTrigger::BGMStart() {
    System().messages->ShowEventNotice(Localize::FindEvent("DanceTime"));
    SoundManager::PlayBgm(BGMfilename);
    After(kSong, &DanceTrigger::FallSilent);
}

void DanceTrigger::FallSilent() {
    // With dancers present the floor goes on past the song's length, until they finish or leave.
    if (dancers_.empty()) DanceEnd();
}

// A menu silences it.
void DanceTrigger::Frame() {
    const auto left = std::erase_if(dancers_, [](const Ref<Dancer>& one) { return !one; });
    // Ends only when somebody has just gone. A floor started by a thrown thing has no dancers
    // either, and waits for FallSilent.
    if (left && dancers_.empty()) return DanceEnd();
    const bool isMenuOpen = !System().controls->AreGiven();
    if (!Started || isMenuOpen == isPaused_) return;
    isPaused_ = isMenuOpen;
    (isPaused_ ? SoundManager::PauseBgm : SoundManager::ResumeBgm)(BGMfilename);
}

void DanceTrigger::DanceEnd() {
    // Several dancers may report the end, but only the first call gets past this.
    if (!std::exchange(Started, false)) return;
    System().messages->TakeBack(Localize::FindEvent("DanceTime"));
    SoundManager::StopBgm();
    System().music->PlayOn();
    object->SetActive(false);
    object->Destroy();
}

const std::vector<NamedCall> Dancer::kCalls = {{"DanceEnd_AIActive", &Dancer::DanceEnd_AIActive},
                                               {"HoursPass", &Dancer::DanceEnd_AIActive}};

void Dancer::Created() {
    if (!Floor) return; // the copy of somebody who dances
    if (auto* animal = object->Get<DanceGeneric>()) animal->ChangeHumanoid();
    auto& controller = *object->Get<RigidbodyCharacterController>();
    if (auto* mind = object->Get<CharacterAI>()) Interrupt(*mind, MoveMode::Stop, this);
    // The body is already upright and the mind halted when the old abilities stop, so the clip
    // starts on the right avatar with nothing competing.
    controller.TryStopAllAbilities();
    motion_ = Floor->motion;
    controller.TryStartGenericAnime(motion_, motion_, false, false, false, false);
}

// Whoever was hidden meanwhile, overnight say, does not dance on.
void Dancer::Enabled() {
    // The first call only sets the flag; the next one means it was hidden in between.
    if (std::exchange(hasBegun_, true)) Destroy();
}

bool Dancer::Dances() const {
    const auto* anime = object->Get<GenericAnime>();
    return anime && anime->m_Active && anime->GetBaseState() == motion_;
}

// A hug or a knock ends it, too, and no clip plays where nobody looks.
void Dancer::Frame() {
    const auto* mind = object->Get<CharacterAI>();
    const bool isForgotten = mind && mind->LoopControl;
    if (!Dances() || isForgotten) Destroy();
}

void Dancer::DanceEnd_AIActive() {
    // The floor may be gone already, closed by a faster dancer.
    if (Floor) Floor->DanceEnd();
    Destroy();
}

void Dancer::Destroyed() {
    if (object->IsEnding()) return;
    // If something else has replaced the dance, that is left running.
    if (Dances()) object->Get<RigidbodyCharacterController>()->TryStopGenericAnime(false);
    if (auto* animal = object->Get<DanceGeneric>()) animal->ResetAvatar();
    if (auto* mind = object->Get<CharacterAI>()) GoOn(*mind, this);
}
