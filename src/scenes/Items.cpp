/*
 * Loads the item tables and makes what characters hold and strike with. The builders for fist and
 * katana fill in a MeleeWeapon, and AddHands gives a character the Inventory and ItemHandler.
 */
#include "scenes/Items.h"

#include "art/machines/Weapons.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/characters/items/MeleeWeapon.h"
#include "math/Rotation.h"
#include "scenes/Content.h"

namespace {

void Hold(Object& item, const char* model) {
    Game& game = Game::Instance();
    const Mat4 grip = art::InHand();
    // The pose goes on the item and the model hangs below it, so the look follows the grip. An
    // unknown model leaves the item without a look, but the weapon is still added.
    item.SetLocalPose(grip[3].Xyz(), RotationOf(grip));
    if (const Object* look = game.resources.Find(model)) game.world.Copy(*look, {.parent = &item});
}

void BuildFist(Object& item) {
    // No Hold here: the bare hand has no model.
    item.Add<MeleeWeapon>([](MeleeWeapon& fist) {
        fist.StandingUse = {{{"Attack Left"}, {"Attack Right"}, {"Attack Combo"}}};
        fist.MovingUse = {{{"Punch", true}}};
        fist.m_AttackSound = {"Swing"};
    });
}

void BuildKatana(Object& item) {
    Hold(item, "Scene/Katana");
    item.Add<MeleeWeapon>([](MeleeWeapon& sword) {
        sword.StandingUse = {{{"slash", true}}};
        sword.HoldState = "carry-on-shoulder";
        sword.m_AttackSound = {"Swing"};
    });
}

} // namespace

std::shared_ptr<const ItemTypes> LoadItemTypes() {
    // Both tables are read anew at each call; Content keeps the one result, which inventories then
    // share.
    return std::make_shared<ItemTypes>(Table(ReadData("items.tsv")),
                                       std::make_shared<Surfaces>(Table(ReadData("surfaces.tsv"))));
}

void RegisterItems(Game& game) {
    game.resources.Register("Item/Fist", BuildFist);
    game.resources.Register("Item/Katana", BuildKatana);
}

void AddHands(Object& character, const Content& content) {
    character.Add<Inventory>([&](Inventory& inventory) { inventory.Types = content.itemTypes; });
    character.Add<ItemHandler>();
}
