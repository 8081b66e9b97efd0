#include "actions/EatTrigger.h"

void EatTrigger::TakeUp() {
    Ate = true;
    if (Object* cutlery = object->Below("Cutlery")) cutlery->SetActive(false);
    if (IsDrink(type)) object->SetActive(false);
}
