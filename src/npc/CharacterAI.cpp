/*
 * Sets up a character's mind, copies it to another and resets it. Created looks up the parts
 * beside it, many of which may be missing, and puts right what a copied object brings along from
 * its original. Started then notes the starting mode and the place and time of waking. ResetAI
 * goes back to that mode, so it counts on Started having run; DeepCopy hands over what another
 * mind is doing while the parts stay its own.
 */
#include "npc/CharacterAI.h"

#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/Health.h"
#include "kit/characters/OwnParts.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/characters/ik/LookAtIK.h"
#include "npc/IsRendered.h"
#include "npc/actions/Seats.h"
#include "npc/school/StudentManager.h"

namespace {

constexpr double kWakesFrom = At(7);
constexpr int kWakesWithin = 300; // seconds

} // namespace

void CharacterAI::Created() {
    m_CharacterStatus = object->Get<CharacterStatus>();
    m_chatEvent = object->Get<ChatEvent>();
    m_Health = object->Get<Health>();
    m_IsRendered = object->GetBelow<IsRendered>(Among::All);
    m_RagdollGenerater = object->Get<RagdollGenerater>();
    m_RigidbodyCC = object->Get<RigidbodyCharacterController>();
    m_Agent = object->Get<NavAgent>();
    m_Animator = object->Get<Animator>();
    m_CharacterIK = object->Get<CharacterIK>();
    m_HeadLookAt = object->Get<LookAtIK>();
    m_GenericAnime = object->Get<GenericAnime>();
    m_Sit = object->Get<Sit>();
    m_Sleep = object->Get<Sleep>();
    Mesh = object->Child("Mesh");
    Root = object->Child("root");
    if (const auto* bag = OwnPart<Kaban>(*object)) KabanTrm = bag->object;
    // Without a seat in the status, the one already set is kept.
    if (m_CharacterStatus && m_CharacterStatus->MySeat) m_MySeat = m_CharacterStatus->MySeat;
    const int id = m_CharacterStatus ? m_CharacterStatus->ID : CharacterRecord::kNobody;
    if (const auto place = StudentManager::PlaceOf(id)) {
        idSpeed = int(place->seat);
        // Spreads the walking speeds. The division is one of whole numbers: an ID of 30 in a class
        // of value 2 gives 30 / 3 = 10, and so 0.1 more.
        Speed += 0.01f * float(id / int(place->schoolClass + 1));
    }
    // The flag is cleared before the call, so CharaView already finds it false.
    if (std::exchange(LoopControl, false)) CharaView(true); // the copy of somebody far away
    passesAll_ = false;
    Interruptions.clear(); // nobody keeps a copy from anything
}

// A waking time above 0 is kept; otherwise a random one within kWakesWithin seconds of kWakesFrom
// keeps people from rising at the same moment. Without a home, it wakes where it stands now.
void CharacterAI::Started() {
    MoveModeOriginal = isMoveMode;
    const Object* home = m_CharacterStatus ? m_CharacterStatus->HomePoint.Get() : nullptr;
    WakeupPos = home ? home->Position() : object->Position();
    if (WakeupTime > 0) return; // school has set it
    WakeupTime = float(kWakesFrom + Game::Instance().random.Range(0, kWakesWithin));
}

// Somebody without a Health part counts as alive.
bool CharacterAI::IsAlive() const { return !m_Health || m_Health->IsAlive(); }

// Job, route and fight are copied as whole structs, so a new field there comes along by itself.
// From the other structs only the fields named here are taken; a new one that should go along has
// to be added. Bag, mesh, bones and waking time stay its own.
void CharacterAI::DeepCopy(const CharacterAI& cai) {
    static_cast<AIJob&>(*this) = cai;
    static_cast<AIRoute&>(*this) = cai;
    static_cast<AIFight&>(*this) = cai;
    SitEventObj = cai.SitEventObj;
    SleepEventObj = cai.SleepEventObj;
    m_MySeat = cai.m_MySeat;
    m_SittingSeat = cai.m_SittingSeat;
    SitFlag = cai.SitFlag;
    isClothType = cai.isClothType;
    isClothChanged = cai.isClothChanged;
    PickedCloth = cai.PickedCloth;
    isClothOfPlace = cai.isClothOfPlace;
    VisibleAlways = cai.VisibleAlways;
    idSpeed = cai.idSpeed;
    loopWait = cai.loopWait;
}

void CharacterAI::ResetAI(bool ResetSit) {
    isSleepDiss = false;
    AttackerReset();
    // One that defends somebody goes back to defending, not to the mode it began with.
    ChangeMoveMode(DefendHuman ? MoveMode::Defend : MoveModeOriginal);
    isDucking = RunawayEndFlag = WaitMode = SitFlag = false;
    // The sitting itself is ended only on request, and only if it has that part; SitFlag is
    // cleared either way.
    if (ResetSit && m_Sit) m_Sit->StopAbility(true);
    ResetPatrol();
}
