#include "npc/crowd/MobPeopleManager.h"

#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/places/OutOfSight.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/crowd/MakeRoom.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

constexpr float kNext = 0.05f; // seconds: one after the other
constexpr float kStep = 0.5f;  // metres, which nobody notices

bool IsFree(const CharacterAI& ai) {
    return ai.IsRunning() && ai.IsAlive() && !IsInterrupted(ai) && !ai.DefendHuman;
}

// Who has a day there goes to where the hour wants them; others take up what the template does.
void TakeUp(CharacterAI& ai, const CharacterAI& from, const Object& place) {
    ai.MoveWithNavMesh(place.Position());
    ai.object->SetRotation(place.Rotation());
    auto* day = from.object->Get<CharacterAI_Set>();
    if (day && ai.m_CharacterAI_Time) {
        ai.m_CharacterAI_Time->m_CharacterAI_Set = day;
        ai.m_CharacterAI_Time->BeginDay();
        ai.SkipStart = false;
        ai.m_CharacterAI_Time->Next(false, false);
    } else {
        ai.DeepCopy(from);
    }
    auto* chat = ai.object->Get<ChatEvent>();
    const auto* words = from.object->Get<ChatEvent>();
    if (chat && words) chat->str_Aisatu = chat->str_AisatuBU = words->str_Aisatu;
}

} // namespace

void MobPeopleManager::Started() {
    mArea.assign(Mobs.size(), PlaceID::None);
    System().schedule->On(FrameSchedule::Slot::Crowd, *this, &MobPeopleManager::Check);
}

void MobPeopleManager::Check() {
    if (IsWaiting(&MobPeopleManager::Check)) return; // goes through them already
    if (i >= Mobs.size()) {
        i = 0;
        return;
    }
    const PlaceID place = System().places->m_CharaPlace;
    if (mArea[i] != place && Move(i, place)) mArea[i] = place;
    ++i;
    After(kNext, &MobPeopleManager::Check);
}

const MobPeopleManager::Templates* MobPeopleManager::TemplatesOf(PlaceID place) const {
    switch (place) {
    case PlaceID::Yuhodo:
        return &AI_Yuhodo;
    case PlaceID::Jutaku:
        return &AI_Jutaku;
    case PlaceID::Yuenchi:
        return &AI_Yuenchi;
    case PlaceID::Mizuumi:
        return &AI_Mizuumi;
    default:
        return nullptr;
    }
}

// It walks there, unless it strolls.
bool MobPeopleManager::SendBack(CharacterAI& who) const {
    const auto member = size_t(std::ranges::find(Mobs, who.object) - Mobs.begin());
    const Templates* templates = member < mArea.size() ? TemplatesOf(mArea[member]) : nullptr;
    if (!templates || member >= templates->size()) return false;
    const CharacterAI& there = *(*templates)[member];
    who.DeepCopy(there);
    if (who.Patrol) return true;
    who.SetRoute(*there.object);
    who.ChangeMoveMode(MoveMode::Goto);
    who.nextActionMode = std::exchange(who.isActionMode, ActionMode::None);
    return who.Patrol = true;
}

// False for those who are busy, or whom the player would see come or go. Their turn comes again.
bool MobPeopleManager::Move(size_t member, PlaceID place) {
    auto* ai = Mobs[member] ? Mobs[member]->Get<CharacterAI>() : nullptr;
    if (!ai || !IsFree(*ai)) return false;
    const Templates* templates = TemplatesOf(place);
    if (!templates || member >= templates->size()) return true; // has nothing to do there
    const CharacterAI& there = *(*templates)[member];
    const Vec3 from = ai->object->Position();
    const bool isThere = Distance(from, there.object->Position()) < kStep;
    const Object* to = isThere ? there.object.Get() : PlaceToCome(*templates, member);
    if (!to || !(isThere || IsOutOfSight(from))) return false;
    ai->ResetAI(true);
    TakeUp(*ai, there, *to);
    MakeRoom(*ai); // somebody else may just have come there
    return true;
}

// Its own, or that of another one if the player would see it come there.
const Object* MobPeopleManager::PlaceToCome(const Templates& templates, size_t member) {
    const bool hasDay = templates[member]->object->Get<CharacterAI_Set>();
    for (size_t k = 0; k < (hasDay ? templates.size() : 1); ++k) {
        const Object& place = *templates[(member + k) % templates.size()]->object;
        if (IsOutOfSight(place.Position())) return &place;
    }
    return nullptr;
}
