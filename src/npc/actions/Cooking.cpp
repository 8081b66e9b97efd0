// What the cooking lesson has of its own.
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "events/cooking/AnkouAI.h"
#include "events/cooking/KateikaManager.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/school/StudentManager.h"

namespace {

using Prop = PropType;

constexpr float kRoom = 15; // metres

constexpr const char* kAtBench = "desk_write"; // the hand's small movements suit many things
constexpr HandWork kCooking[] = {
    {.state = kAtBench, .right = Prop::KitchenKnife, .table = Prop::Obj_KitchenManaita2},
    {.state = kAtBench, .right = Prop::Obj_KitchenAwadate, .table = Prop::Obj_KitchenBowl},
    {.state = kAtBench, .right = Prop::Spoon, .table = Prop::Obj_KitchenNabe},
    {.state = "thinkingtime", .table = Prop::Obj_KitchenNabe}};

} // namespace

Then CookAlong(CharacterAI& pupil) {
    if (KateikaManager::IsMealtimeAt(pupil.object->Position())) return TasteDish(pupil); // is late
    return TakeTurns(pupil, kCooking) ? Then::Repeat : Then::Stay;
}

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

// The class waits for whoever is still after them, and she says so.
Then LayOutFish(CharacterAI& teacher) {
    auto* kitchen = KateikaManager::Instance();
    if (!kitchen) return Then::GoOn;
    if (kitchen->IsPlayerAtWork()) {
        Talk(teacher);
        return Then::Stay;
    }
    kitchen->AnkouCookSet();
    return Then::GoOn;
}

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
    return Then::GoOn;
}
