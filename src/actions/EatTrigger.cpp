/*
 * Tells how much health a dish restores, and changes what is left on the table once somebody takes
 * it up.
 */
#include "actions/EatTrigger.h"

#include "props/ItemProp.h"

namespace {

constexpr int kHomeMade = 10; // nobody has paid for it

} // namespace

int EatTrigger::Recovery() const {
    const auto* thing = object->Get<ItemProp>();
    return thing ? thing->item->Recovery : kHomeMade;
}

void EatTrigger::TakeUp() {
    Ate = true;
    if (Object* cutlery = object->Below("Cutlery")) cutlery->SetActive(false);
    if (!IsDrink(type)) return;
    const Object* saucer = object->Child("Cover");
    // Without a saucer the whole drink disappears; otherwise the saucer is the one part that
    // stays.
    if (!saucer) return object->SetActive(false);
    for (const auto& part : object->Children()) part->SetActive(part.get() == saucer);
}
