// Whoever is called by phone comes round the corner and goes along with the player.
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"

namespace {

bool IsInView(const Object& who) {
    const auto* sight = who.GetBelow<IsRendered>(Among::All);
    return who.IsActive() && sight && sight->object->IsActive() && sight->_isRendered;
}

} // namespace

bool StudentManager::CallFriend(const CharacterStatus& who) {
    auto* mind = who.object->Get<CharacterAI>();
    if (!mind || IsInView(*who.object) || !mind->IsAlive()) return false;
    who.object->SetActive(true);
    mind->isSleepDiss = false;
    RemoveWakeUpObj(*mind);
    DefendStart(*mind, *System().m_Character, true);
    ComeBehind(*mind);
    return true;
}
