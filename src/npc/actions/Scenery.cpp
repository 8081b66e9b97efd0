// What people do to the things of their job, and to themselves.
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/trophies/TrophyManager.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/actions/Steps.h"
#include "world/SchoolItagakiManager.h"

namespace {

void SetVisible(CharacterAI& ai, size_t howMany, bool isVisible) {
    for (size_t i = 0; i < std::min(howMany, ai.SceneObjects.size()); ++i)
        if (ai.SceneObjects[i]) ai.SceneObjects[i]->SetActive(isVisible);
}

// The jobs whose titles are those of trophies.
constexpr std::pair<std::string_view, Trophy::ID> kTrophies[] = {
    {"SitMySeat", Trophy::ID::SitMySeat},
    {"Jugyou_Kokugo", Trophy::ID::Jugyou_Kokugo},
    {"Jugyou_Eigo", Trophy::ID::Jugyou_Eigo},
    {"Jugyou_PC", Trophy::ID::Jugyou_PC},
};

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
    if (!trophies || !sit || !sit->m_Active || !ai.m_IsRendered || !ai.m_IsRendered->_isRendered)
        return Then::GoOn;
    for (const auto& [title, trophy] : kTrophies)
        if (title == ai.AItitle) trophies->MissionClear(trophy);
    return Then::GoOn;
}

Then PutBagDown(CharacterAI& ai) {
    KabanOku(ai);
    return Then::GoOn;
}

Then TakeBag(CharacterAI& ai) {
    KabanToru(ai);
    return Then::GoOn;
}
