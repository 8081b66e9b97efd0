/*
 * Builds the town's centre and runs its share of each frame. AddTo puts the concerns on one object
 * and keeps references to those that Frame and callers of System() reach. Frame first notes the
 * player's position in cPos, which InSusiya and GetDistancePlayer read, then advances the concerns
 * in a fixed order. The static FrameCnt runs from 0 to 30 and decides which frames do the work
 * that can wait.
 */
#include "core/SystemManager.h"

#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/PartnerSearch.h"
#include "conversation/Sayings.h"
#include "core/camera/Cameras.h"
#include "core/choices/SentakuManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/clock/LessonNotices.h"
#include "core/clock/TownClock.h"
#include "core/controls/ActionPrompts.h"
#include "core/controls/Controls.h"
#include "core/hud/Battles.h"
#include "core/hud/Popularity.h"
#include "core/light/Lighting.h"
#include "core/menus/Menus.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Hearsay.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/places/FallOverCheck.h"
#include "core/places/Places.h"
#include "core/places/Visits.h"
#include "core/population/Population.h"
#include "engine/Game.h"

#include <algorithm>

// Going through a Ref makes a missing instance throw here, instead of handing out a null
// reference.
SystemManager& System() { return *Ref<SystemManager>(SystemManager::Instance()); }

// The centre comes first, as its constructor sets Instance: System() works while the concerns are
// being added, though the references further down are still empty then.
SystemManager& SystemManager::AddTo(Object& object) {
    FrameCnt = 0; // whatever the town before has left
    SystemManager& system = object.Add<SystemManager>();
    system.clock = object.Add<TownClock>();
    system.schedule = object.Add<FrameSchedule>();
    system.places = object.Add<Places>();
    system.lighting = object.Add<Lighting>();
    system.music = object.Add<Music>();
    system.messages = object.Add<Messages>();
    system.bubbles = object.Add<Bubbles>();
    system.popularity = object.Add<Popularity>();
    system.partners = object.Add<PartnerSearch>();
    system.controls = object.Add<Controls>();
    system.prompts = object.Add<ActionPrompts>();
    system.menus = object.Add<Menus>();
    system.cameras = object.Add<Cameras>();
    object.Add<Hearsay>();
    object.Add<Sayings>();
    object.Add<SentakuManager>();
    object.Add<LessonNotices>();
    object.Add<Population>();
    object.Add<Battles>();
    object.Add<Visits>();
    object.Add<TownMap>();
    return system;
}

// Each step sees what those before it have done.
void SystemManager::Frame() {
    if (m_Character) cPos = m_Character->Position();
    places->Advance();
    partners->Advance();
    // Two checks in 31 frames, 14 and 17 frames apart.
    if (m_Character && (FrameCnt == 4 || FrameCnt == 18)) CatchFallingPlayer();
    clock->RingChimes();
    // At normal speed the light and music follow the day once in 31 frames; at any other speed
    // that would be too coarse, so they do it in each.
    if (FrameCnt == 0 || Game::Instance().time.Scale != 1) {
        music->FollowTheDay();
        lighting->FollowTheDay();
    }
    // After 30 comes 0. The steps above have seen the old slot, those below see the new one.
    FrameCnt = (FrameCnt + 1) % kFrameSlots;
    schedule->EventShowCheck();
    lighting->Advance();
    controls->Advance();
    prompts->Advance();
    cameras->Advance();
    messages->Advance();
    popularity->PopCalc();
}

// Goes by name, not by object. If nobody matches, the search ends at the array's end, and that
// index, 5, is kNoPlayer.
int SystemManager::GetPlayerNum(const Object& character) const {
    const auto isNamedSo = [&](const Ref<Object>& one) {
        return one && one->name == character.name;
    };
    return int(std::ranges::find_if(ChangeCharacter, isNamedSo) - ChangeCharacter.begin());
}

// Empty places and objects without a status are passed over; null if nobody has the number.
Object* SystemManager::GetCharacterObjFromID(int id) const {
    for (const Ref<Object>& one : ChangeCharacter)
        if (const auto* status = one ? one->Get<CharacterStatus>() : nullptr)
            if (status->ID == id) return one.Get();
    return nullptr;
}

bool SystemManager::isCharacterSitting() const {
    const auto* sit = m_Character ? m_Character->Get<Sit>() : nullptr;
    return sit && sit->SatOnFlag;
}

bool SystemManager::isCharacterSat() const {
    const auto* sit = m_Character ? m_Character->Get<Sit>() : nullptr;
    return sit && sit->isSat;
}

bool SystemManager::DriveModeNow() const { return controls->CurrentLayout() == Layout::Car; }

// Uses the position from the start of the frame, so a step made since then does not count yet.
bool SystemManager::InSusiya() const { return IsIn("Susiya", cPos); }
