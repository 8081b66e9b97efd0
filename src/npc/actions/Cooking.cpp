// What the cooking lesson has of its own.
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "events/cooking/AnkouAI.h"
#include "events/cooking/KateikaManager.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/school/StudentManager.h"
#include "props/items/ItemManager.h"
#include "props/shops/Meals.h"

namespace {

constexpr float kRoom = 15; // metres

} // namespace

// The cook herself is the first to have one on her head.
Then WakeFish(CharacterAI& teacher) {
    auto* kitchen = KateikaManager::Instance();
    if (!kitchen) return Then::GoOn;
    kitchen->AnkouLifeReset();
    if (!kitchen->Ankous.empty()) kitchen->Ankous.front()->Get<AnkouAI>()->Take(*teacher.object);
    return Then::GoOn;
}

Then AwaitFish(CharacterAI& /*ai*/) {
    const auto* kitchen = KateikaManager::Instance();
    return kitchen && !kitchen->AnkouClearFlag ? Then::Stay : Then::GoOn;
}

Then LayOutFish(CharacterAI& /*teacher*/) {
    if (auto* kitchen = KateikaManager::Instance()) kitchen->AnkouCookSet();
    return Then::GoOn;
}

// What the whole class has cooked. Whoever has sat down with it gets some, too.
Then LetClassEat(CharacterAI& teacher) {
    for (const Object* pupil : StudentManager::Instance()->Pupils()) {
        auto* ai = pupil->Get<CharacterAI>();
        const bool isHere = ai && ai->isRoom == Room::Kateika && ai->m_Sit->m_Active &&
                            Distance(pupil->Position(), teacher.object->Position()) < kRoom;
        if (isHere) ai->isActionMode = ActionMode::Eat02;
    }
    auto* kitchen = KateikaManager::Instance();
    if (!kitchen) return Then::GoOn;
    kitchen->KnifeForkVisible(false);
    const bool isGuest = Distance(System().cPos, teacher.object->Position()) < kRoom;
    const auto hotPot = ItemManager::Instance()->Find("Shiro_SisiNabe");
    if (isGuest && hotPot) ServeMeal(hotPot, *System().m_CharacterStatus);
    return Then::GoOn;
}
