#include "props/shops/ShoppingTrigger.h"

#include "actions/EatTrigger.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "persistence/texts/Localize.h"
#include "props/shops/ShopEnterTrigger.h"
#include "props/shops/ShoppingSentakuManager.h"

const std::vector<NamedCall> ShoppingTrigger::kCalls = {
    {"OrderStart", &ShoppingTrigger::OrderStart}};

void ShoppingTrigger::TriggerStay(Collider& other) {
    if (other.IsTrigger() || other.object != System().m_Character) return;
    seen_ = Game::Instance().time.Now;
    if (m_ShoppingTrigger == this) return;
    m_ShoppingTrigger = this;
    SetEnabled(true);
    System().controls->On("Buy", *this, &ShoppingTrigger::ShoppingCanvasShow);
    System().controls->SetAvailable("Buy", true);
    if (ChatEvent* keeper = ShopCharacter()) {
        keeper->ShopEnterINPoint = object->Get<ShopEnterTrigger>();
        keeper->Aisatu(other);
    }
}

// Who topples, or is no longer played, leaves without an exit.
void ShoppingTrigger::Frame() {
    const Time& time = Game::Instance().time;
    if (time.Now - seen_ < time.Delta + 3 * time.StepSeconds) return;
    SetEnabled(false);
    if (m_ShoppingTrigger != this) return; // is in another shop
    m_ShoppingTrigger = nullptr;
    System().controls->SetAvailable("Buy", false);
}

// Whoever has something in front of them has ordered.
void ShoppingTrigger::OrderStart() {
    const auto* sit = System().m_Character->Get<Sit>();
    if (sit->m_SitObject && !sit->m_SitObject->object->GetBelow<EatTrigger>()) ShoppingCanvasShow();
}

void ShoppingTrigger::ShoppingCanvasShow() { Ref(ShoppingSentakuManager::Instance())->Show(*this); }

ChatEvent* ShoppingTrigger::ShopCharacter() const {
    for (const auto* each : Game::Instance().world.FindAll<CharacterStatus>())
        if (each->ID == Keeper) return each->object->Get<ChatEvent>();
    return nullptr;
}

void ShoppingTrigger::KeeperSays(const std::string& line) const {
    if (ChatEvent* keeper = ShopCharacter()) keeper->Chat(line, ShopEnterTrigger::kEarshot);
}

void ShoppingTrigger::KeeperThanks() const {
    if (ChatEvent* keeper = ShopCharacter())
        keeper->Chat(Localize::FindChat(keeper->str_Thankyou), ShopEnterTrigger::kEarshot);
}
