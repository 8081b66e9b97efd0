#include "characters/clothes/ChangeClothTrigger.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/messages/Messages.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kToldFor = 3.5f; // seconds

} // namespace

// The first two who can be played are pupils, the others small children and a cat.
bool ChangeClothTrigger::IsFor(const Object& player) const {
    const bool isSmall = isChild(player);
    return ChildOnly ? isSmall : System().m_CharaNum < 2 || (ChildOK && isSmall);
}

bool ChangeClothTrigger::IsOthers(const Object& player) const {
    const auto* status = player.Get<CharacterStatus>();
    return Sex && status && status->Sex != *Sex;
}

void ChangeClothTrigger::Entered(Object& player) {
    if (IsOthers(player))
        System().messages->JimakuNewText(
            Localize::FindKey(Sex == 0 ? "changingRoom.boys" : "changingRoom.girls"), kToldFor);
}

bool ChangeClothTrigger::CanAct(const Object& player) const {
    const auto* status = player.Get<CharacterStatus>();
    const bool hasOwnSize =
        status && !status->isSmall && !status->isBig && !status->SmallFlag && !status->BigFlag;
    return hasOwnSize && player.Get<Looks>() && IsFor(player) && !IsOthers(player);
}

void ChangeClothTrigger::Act(Object& player) {
    SoundManager::PlaySe("se_shield2");
    if (!Offer || isChild(player)) // who finds nothing of their size in the lockers
        return ChangeClothCanvasManager::Instance()->Show(*player.Get<CharacterStatus>());
    auto& mind = *player.Get<CharacterAI>();
    if (!mind.ChangeCloth(*Offer, false)) mind.ResetCloth(false);
    System().cameras->SeeFace();
}
