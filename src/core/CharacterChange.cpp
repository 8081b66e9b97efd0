// Another character takes the lead.
#include "actions/EmptyHands.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "actions/Unplayed.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Playing.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/StaysBehind.h"
#include "npc/following/GuestBeds.h"
#include "npc/homes/Bedrooms.h"
#include "npc/school/StudentManager.h"

namespace {

// Nobody may have seen it for long, and it has been busy, or asleep.
void Embody(Object& character) {
    LeaveArms(character);
    LetGoOfHands(character);
    character.SetActive(true);
    Unplayed::End(character);
    if (auto* mind = character.Get<CharacterAI>()) {
        if (auto* school = StudentManager::Instance()) school->RemoveWakeUpObj(*mind);
        mind->isSleepDiss = false;
        mind->EatFlag = false; // what it has is the player's
        if (!WaitsForPlayer(*mind)) LeaveWork(*mind, false);
        StaysBehind::End(character);
        mind->CharaView(true);
    }
    if (auto* body = character.Get<RigidbodyCharacterController>()) body->TryStopGenericAnime(true);
    if (auto* sight = character.GetBelow<IsRendered>(Among::All)) sight->StopBecame();
}

// In the evening people come to their door, about to go to bed.
bool GoesInToSleep(const CharacterAI& mind) {
    constexpr float kNear = 2.5f; // metres
    const Object* home = mind.m_CharacterStatus->HomePoint.Get();
    const bool isTired =
        mind.isActionMode == ActionMode::SleepDiss || mind.nextActionMode == ActionMode::SleepDiss;
    return isTired && home && Distance(home->Position(), mind.object->Position()) < kNear;
}

bool IsAsleepAtHome(const Object& character) {
    const auto* mind = character.Get<CharacterAI>();
    return mind && (mind->isSleepDiss || GoesInToSleep(*mind)) && IsBedtime(character);
}

// Whoever is asleep was out of sight, and would else stand at their door. Their own room comes
// first: the bed nearest to the door may be a guest's, or the sister's. Who has left them theirs
// may still sleep there.
void LieInOwnBed(Object& character, int number) {
    constexpr float kHouse = 24; // metres
    constexpr std::string_view kRooms[] = {"home_a_boku.", "home_b_girl.", "home_c_boys.",
                                           "home_c_girls."};
    const Object* home = character.Get<CharacterStatus>()->HomePoint.Get();
    auto* sleep = character.Get<Sleep>();
    if (!home || !sleep) return;
    const auto away = [&](const SleepObject* bed) {
        return Distance(bed->object->Position(), home->Position());
    };
    const auto isOwn = [&](const SleepObject* bed) {
        return number < std::ssize(kRooms) &&
               bed->object->Parent()->name.starts_with(kRooms[number]);
    };
    const Sleepers others = WhoSleeps();
    std::vector<SleepObject*> beds = Game::Instance().world.FindAll<SleepObject>();
    std::erase_if(beds, [&](const SleepObject* bed) {
        return !bed->CanSleep() || away(bed) > kHouse ||
               (!isOwn(bed) && !MaySleepAt(bed->object->Position(), character, others));
    });
    const auto rank = [&](const SleepObject* bed) { return std::pair(!isOwn(bed), away(bed)); };
    SleepObject* bed = beds.empty() ? MakeBedInLivingRoom(character, home->Position())
                                    : std::ranges::min(beds, {}, rank);
    if (bed) sleep->BeLaidIn(*bed);
}

} // namespace

void SystemManager::ChangeSelectCharacter(int index, bool change) {
    if (index < 0 || size_t(index) >= ChangeCharacter.size() || !ChangeCharacter[size_t(index)])
        return;
    const bool isAsleep = change && IsAsleepAtHome(*ChangeCharacter[size_t(index)]);
    if (change) {
        CharaChange(index);
    } else {
        m_Character = ChangeCharacter[size_t(index)];
        m_CharaNum = index;
    }
    m_CharacterStatus = m_Character->Get<CharacterStatus>();
    cameras->Follow(*m_Character);
    if (isAsleep) LieInOwnBed(*m_Character, index);
}

void SystemManager::CharaChange(int index) {
    messages->ForgetWords();
    if (m_Character) {
        HandBack(*m_Character);
        Unplayed::Begin(*m_Character);
        StaysBehind::Begin(*m_Character);
        if (m_CharacterStatus) m_CharacterStatus->ProtectChild(true);
        if (auto* sight = m_Character->GetBelow<IsRendered>(Among::All)) sight->StartBecame();
        auto* school = StudentManager::Instance();
        auto* mind = m_Character->Get<CharacterAI>();
        if (school && mind) school->GoOnWithDay(*mind);
    }
    m_Character = ChangeCharacter[size_t(index)];
    m_CharaNum = index;
    Embody(*m_Character);
    TakeOver(*m_Character);
    // Whom it was angry with or afraid of is for the player to say.
    if (auto* mind = m_Character->Get<CharacterAI>()) mind->ResetAim();
    if (auto* status = m_Character->Get<CharacterStatus>()) status->ProtectChild(false);
}
