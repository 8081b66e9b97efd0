/*
 * Lets the player change clothes at a spot in the world. CanAct checks size, looks and age, and
 * Act relies on that when it follows the status unchecked. It then either opens the list of
 * clothes or swaps straight between the offered cloth and the player's own.
 */
#include "characters/clothes/ChangeClothTrigger.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/school/OwnClothes.h"
#include "world/sound/SoundManager.h"

// The first two who can be played are pupils, the others small children and a cat.
bool ChangeClothTrigger::IsFor(const Object& player) const {
    const bool isSmall = isChild(player);
    // ChildOnly outweighs the rest. Without it the first two characters may always change, and a
    // small child only where ChildOK is set.
    return ChildOnly ? isSmall : System().m_CharaNum < 2 || (ChildOK && isSmall);
}

bool ChangeClothTrigger::CanAct(const Object& player) const {
    const auto* status = player.Get<CharacterStatus>();
    const bool hasOwnSize =
        status && !status->isSmall && !status->isBig && !status->SmallFlag && !status->BigFlag;
    return hasOwnSize && player.Get<Looks>() && IsFor(player);
}

bool ChangeClothTrigger::IsInUse() const { return Game::Instance().time.Now < free_; }

void ChangeClothTrigger::Act(Object& player) {
    constexpr double kChanging = 1; // seconds
    if (IsInUse()) return;
    // Blocks further use for a second, so that a repeated press does not swap the clothes straight
    // back.
    free_ = Game::Instance().time.Now + kChanging;
    SoundManager::PlaySe("se_shield2");
    const bool hasNothingThere = isChild(player) || !HasOtherClothes(player); // in the lockers
    if (!Offer || hasNothingThere)
        return ChangeClothCanvasManager::Instance()->Show(*player.Get<CharacterStatus>());
    auto& mind = *player.Get<CharacterAI>();
    // Using the same spot twice thus leads back to the player's own clothes.
    if (mind.Worn() == *Offer)
        WearOwnClothes(mind);
    else
        WearHere(mind, *Offer);
    System().cameras->SeeFace();
}
