// What people do to the things of their job, and to themselves.
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/trophies/TrophyManager.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/actions/Steps.h"
#include "npc/school/OwnClothes.h"
#include "world/SchoolItagakiManager.h"

namespace {

// The count is capped at the size of the list, so asking for 1 of an empty list touches nothing.
// Empty entries are skipped.
void SetVisible(CharacterAI& ai, size_t howMany, bool isVisible) {
    for (size_t i = 0; i < std::min(howMany, ai.SceneObjects.size()); ++i)
        if (ai.SceneObjects[i]) ai.SceneObjects[i]->SetActive(isVisible);
}

} // namespace

Then ShowFirst(CharacterAI& ai) {
    SetVisible(ai, 1, true);
    return Then::GoOn;
}

Then ShowAll(CharacterAI& ai) {
    SetVisible(ai, ai.SceneObjects.size(), true);
    return Then::GoOn;
}

Then HideAll(CharacterAI& ai) {
    SetVisible(ai, ai.SceneObjects.size(), false);
    return Then::GoOn;
}

// The member function to call comes from the template in Steps.h. Where there is no manager
// nothing is wiped, and the step is over all the same.
Then WipeBlackboard(CharacterAI&, void (SchoolItagakiManager::*wipe)()) {
    if (auto* boards = SchoolItagakiManager::Instance()) (boards->*wipe)();
    return Then::GoOn;
}

Then Vanish(CharacterAI& ai) {
    ai.object->SetActive(false);
    return Then::GoOn;
}

Then GiveTrophy(CharacterAI& ai) {
    const auto* sit = System().m_Character->Get<Sit>();
    auto* trophies = TrophyManager::Instance();
    // The player has to be sitting at this moment, and by their own choice. Being put on a seat
    // does not count, nor does a class whose giver is not being rendered.
    const bool hasJoined = sit && sit->m_Active && sit->isPlayersChoice;
    if (!trophies || !hasJoined || !ai.m_IsRendered || !ai.m_IsRendered->_isRendered)
        return Then::GoOn;
    // The trophy is found by comparing its name with this character's AItitle, so the two have to
    // match exactly. A title without a trophy gives none.
    const auto named = std::ranges::find(trophies->trophys, ai.AItitle,
                                         [](const Trophy& each) { return NameOf(each.tID); });
    if (named != trophies->trophys.end()) trophies->MissionClear(named->tID);
    return Then::GoOn;
}

Then PutBagDown(CharacterAI& ai) {
    // TakeSeat asks the same before it moves a bag, so whoever does not dress by the hour keeps
    // theirs where it is.
    if (DressesByTheHour(ai)) KabanOku(ai);
    return Then::GoOn;
}

Then TakeBag(CharacterAI& ai) {
    if (DressesByTheHour(ai)) KabanToru(ai);
    return Then::GoOn;
}
