// What restaurants serve: dishes that come to the table and are eaten there.
//   ServeMeal(ItemManager::Instance()->Find("Cafe_Curry"), status);
#pragma once

#include "math/Vec.h"

#include <memory>

class CharacterStatus;
class EatTrigger;
class Object;
class SitObject;
struct ItemSub;

bool IsMeal(const ItemSub& goods);
std::shared_ptr<ItemSub> AnotherMeal(const ItemSub& meal); // by chance, from the same kitchen
bool HasMeal(const CharacterStatus& guest);                // on the table, and untouched
SitObject& SeatNearest(Vec3 place);
EatTrigger* LayTable(SitObject& seat, const std::shared_ptr<ItemSub>& meal,
                     Object* eater = nullptr);
// None: does not sit.
EatTrigger* ServeMeal(const std::shared_ptr<ItemSub>& meal, CharacterStatus& eater);
void LetCompanionsOrder(const CharacterStatus& guest); // from the same kitchen
