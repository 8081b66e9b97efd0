/*
 * Loads the item types from two tables, items and surfaces, and registers four groups of
 * templates, which share one WeaponTemplates with the resources, the models and those item types.
 */
#include "props/Weapons.h"

#include "engine/Data.h"
#include "engine/Table.h"
#include "engine/objects/Resources.h"
#include "kit/characters/items/ItemTypes.h"
#include "props/weapons/Templates.h"

std::shared_ptr<const ItemTypes> LoadItemTypes() {
    return std::make_shared<ItemTypes>(ReadTable("items.tsv"),
                                       std::make_shared<Surfaces>(ReadTable("surfaces.tsv")));
}

void RegisterWeapons(Resources& resources, Models& models,
                     const std::shared_ptr<const ItemTypes>& types) {
    const WeaponTemplates templates{resources, models, types};
    AddSwung(templates);
    AddGuns(templates);
    AddThrown(templates);
    AddShots(templates);
}
