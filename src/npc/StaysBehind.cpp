/*
 * Marks a character the player leaves with a component, sends them back to work, and looks once a
 * second whether the setting is on again; then StudentManager takes over and the mark goes.
 */
#include "npc/StaysBehind.h"

#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"

void StaysBehind::Begin(Object& left) {
    auto* mind = left.Get<CharacterAI>();
    if (!mind || SettingManager::Chosen().ChangeCharaAION) return;
    // Added before the next test, so the posing and the dead carry the mark, too.
    left.Add<StaysBehind>();
    if (mind->m_CharacterStatus->PoseMode || !mind->IsAlive()) return;
    LeaveWork(*mind, false); // it may have been on its way when the player took over
    ReturnToWork(*mind);
}

void StaysBehind::End(Object& played) {
    if (auto* stays = played.Get<StaysBehind>()) stays->Destroy();
}

bool StaysBehind::Does(const Object& who) {
    return !SettingManager::Chosen().ChangeCharaAION && who.Get<StaysBehind>();
}

void StaysBehind::Look() {
    if (Does(*object)) return;
    StudentManager::GoOnIfLeft(*object);
    Destroy();
}
