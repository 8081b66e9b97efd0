#include "props/items/UseItem.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "kit/characters/Health.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/items/Snack.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "world/effects/FireWorksManager.h"

#include <algorithm>

namespace {

using Type = ItemSub::Type;

constexpr float kShow = 100; // seconds of fireworks

void Enjoy(CharacterStatus& user, const ItemSub& item, const char* state, const char* line) {
    Snack::Begin(*user.object, item.objType, state);
    if (user.m_Health) user.m_Health->Heal(float(item.Recovery));
    if (auto* chat = user.object->Get<ChatEvent>()) chat->Chat(Localize::FindChat(line), 4);
    user.SetShapeSmile(20);
}

void Eat(CharacterStatus& user, const ItemSub& item) {
    Enjoy(user, item, item.objType == PropType::Food_Oden ? "eat stand_Oden" : "eat_stand",
          "吧唧吧唧... 美味!");
    user.AddMood((item.value + user.Hungry) / 50);
    user.AddHungry(-item.value / 20);
}

void Drink(CharacterStatus& user, const ItemSub& item) {
    Enjoy(user, item, "drink_stand", "唔嘛唔嘛...美味!");
}

// A metre ahead.
Object* PutDown(CharacterStatus& user, const ItemSub& item) {
    if (user.m_RigidbodyCC)
        user.m_RigidbodyCC->TryStartGenericAnime("Pickup Item.Pickup", "Pickup Item.Pickup", true,
                                                 false, true, false);
    return PickupItemActiveManager::Instance()->PutDown(item, user.object->ToWorld(Vec3{0, 0, 1}),
                                                        user.object->Rotation());
}

void Lay(CharacterStatus& user, const ItemSub& item) { PutDown(user, item); }

void LightFireworks(CharacterStatus& user, const ItemSub& item) {
    Object* battery = PutDown(user, item);
    auto* show = FireWorksManager::Instance();
    if (!battery || !show) return;
    battery->Destroy(kShow);
    show->StopFire();
    show->object->SetPosition(battery->Position());
    show->StartFire();
}

constexpr struct {
    Type type;
    void (*use)(CharacterStatus&, const ItemSub&);
} kUses[] = {{Type::Eat, Eat},
             {Type::Drink, Drink},
             {Type::Medicine, Drink},
             {Type::FireWorks, LightFireworks},
             {Type::Bouquet, Lay}};

} // namespace

void UseItem(CharacterStatus& user, const std::shared_ptr<ItemSub>& item) {
    const auto owned = std::ranges::find(*user.items, item);
    if (owned == user.items->end()) return;
    user.items->erase(owned);
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(user, false);
    for (const auto& [type, use] : kUses)
        if (item->type == type) use(user, *item);
}
