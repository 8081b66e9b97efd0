/*
 * Decides which shop serves the player and who speaks for it. Stays claims the static
 * m_ShoppingTrigger, which all shops share, binds the buy button and has the keeper greet; Left
 * gives both up again. The list opens by that button or, through OrderStart, on sitting down at a
 * table.
 */
#include "props/shops/ShoppingTrigger.h"

#include "actions/EatTrigger.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"
#include "props/shops/Purchase.h"
#include "props/shops/ShopEnterTrigger.h"
#include "props/shops/ShoppingSentakuManager.h"

#include <algorithm>

constexpr float kEarshot = ShopEnterTrigger::kEarshot;

const std::vector<NamedCall> ShoppingTrigger::kCalls = {
    {"OrderStart", &ShoppingTrigger::OrderStart}};

void ShoppingTrigger::Started() {
    // Without a keeper keeper_ stays empty: nobody greets or thanks, and Entered does not report
    // the shop as unattended.
    if (Keeper == CharacterRecord::kNobody) return;
    for (auto* each : Game::Instance().world.FindAll<CharacterStatus>(Among::All))
        if (each->ID == Keeper) keeper_ = each;
}

// At night people buy and pay by themselves.
void ShoppingTrigger::Entered(Object& player) {
    if (!keeper_ || !IsOpen()) return;
    const Object& keeper = *keeper_->object;
    // A keeper 20 metres away counts as absent, one at exactly 18 does not.
    if (!keeper.IsActive() || Distance(keeper.Position(), player.Position()) > kEarshot)
        System().messages->MessageAdd(Localize::FindKey("shop.unattended"), 4);
}

// Of two shops in one room, the first one serves until the player has left it.
void ShoppingTrigger::Stays(Object& player) {
    // A shop can close while the player stands in it, and then has to give up its claim and the
    // button.
    if (!IsOpen()) return Left(player);
    // Also keeps the keeper from greeting again as long as the player stays.
    if (m_ShoppingTrigger) return;
    m_ShoppingTrigger = this;
    // Bound anew with each claim, since the shop before this one used the same name for its own
    // list.
    System().controls->On("Buy", *this, &ShoppingTrigger::ShoppingCanvasShow);
    System().controls->SetAvailable("Buy", true);
    if (ChatEvent* keeper = ShopCharacter()) {
        keeper->ShopEnterINPoint = object->Get<ShopEnterTrigger>();
        keeper->Aisatu(*player.Get<CapsuleCollider>());
    }
}

void ShoppingTrigger::Left(Object&) {
    // Leaving a shop that has no claim must not take the button from the one that has.
    if (m_ShoppingTrigger != this) return;
    m_ShoppingTrigger = nullptr;
    System().controls->SetAvailable("Buy", false);
}

// Whoever has something in front of them has ordered.
void ShoppingTrigger::OrderStart() {
    const auto* sit = System().m_Character->Get<Sit>();
    if (!IsOpen()) return;
    if (sit->m_SitObject && !sit->m_SitObject->object->GetBelow<EatTrigger>()) ShoppingCanvasShow();
}

void ShoppingTrigger::ShoppingCanvasShow() { Ref(ShoppingSentakuManager::Instance())->Show(*this); }

// Nobody serves who is down, angry or afraid.
ChatEvent* ShoppingTrigger::ShopCharacter() const {
    // Also null if the keeper has no ChatEvent. One without a CharacterAI cannot be upset and
    // serves.
    if (!keeper_ || !keeper_->object->IsActive()) return nullptr;
    const auto* mind = keeper_->object->Get<CharacterAI>();
    const bool isUpset = mind && (!mind->IsAlive() || mind->GetAttacker() || mind->isDucking);
    return isUpset ? nullptr : keeper_->object->Get<ChatEvent>();
}

// With only ammunition on offer and no weapon for it, a shop without a keeper is closed; with one
// it is open, so that Show can have the reason told.
bool ShoppingTrigger::IsOpen() const {
    const CharacterStatus& player = *System().m_CharacterStatus;
    return ShopCharacter() ||
           std::ranges::any_of(itemsub, [&](const auto& item) { return IsForSale(*item, player); });
}

void ShoppingTrigger::KeeperSays(const std::string& line) const {
    // Asked anew for each line, as the keeper may have left or taken fright since the list opened.
    if (ChatEvent* keeper = ShopCharacter()) keeper->Answer(line, kEarshot);
}

void ShoppingTrigger::KeeperThanks() const {
    if (ChatEvent* keeper = ShopCharacter())
        keeper->Answer(Localize::FindChat(keeper->str_Thankyou), kEarshot);
}
