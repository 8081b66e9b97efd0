#include "npc/crowd/MobPeopleManager.h"

#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/places/OutOfSight.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr float kNext = 0.05f; // seconds: one after the other
constexpr float kStep = 0.5f;  // metres, which nobody notices

bool IsFree(const CharacterAI& ai) {
    return ai.IsRunning() && ai.IsAlive() && !IsInterrupted(ai) && !ai.DefendHuman;
}

void TakeUp(CharacterAI& ai, const CharacterAI& from) {
    ai.MoveWithNavMesh(from.object->Position());
    ai.object->SetRotation(from.object->Rotation());
    ai.DeepCopy(from);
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
    const Vec3 from = ai->object->Position(), to = there.object->Position();
    if (Distance(from, to) > kStep && !(IsOutOfSight(from) && IsOutOfSight(to))) return false;
    ai->ResetAI(true);
    TakeUp(*ai, there);
    return true;
}
