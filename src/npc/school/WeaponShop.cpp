// The dealer at the harbour is there for those who have something to load.
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/OwnedWeapons.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr size_t kDealer = 4;

Object* DealerOf(const StudentManager& town) {
    return kDealer < town.Clerks.size() ? town.Clerks[kDealer].Get() : nullptr;
}

} // namespace

bool StudentManager::isVisibleWeaponShop() const {
    const Object* dealer = DealerOf(*this);
    return dealer && dealer->IsOwnActive();
}

bool StudentManager::IsDealerToCome(int keeper) const {
    const Object* dealer = DealerOf(*this);
    return dealer && dealer->Get<CharacterStatus>()->ID == keeper && !isVisibleWeaponShop();
}

bool StudentManager::WeaponShopCheck() {
    const bool isOpen = OwnedWeapons::CheckWeaponShop();
    if (Object* dealer = DealerOf(*this)) dealer->SetActive(isOpen);
    return isOpen;
}

// What a save gives back is no news, nor is a dealer who comes again.
void StudentManager::AwaitWeapons() {
    const bool mayBeNews = std::exchange(knowsWeapons_, true);
    if (WeaponShopCheck() && !std::exchange(knowsDealer_, true) && mayBeNews)
        System().messages->ShowEventNotice(
            Localize::FindKey("港に武器商人が現れた！弾が切れたら行ってみよう！"),
            Messages::kForGood);
}
