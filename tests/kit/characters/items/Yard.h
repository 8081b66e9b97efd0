// A girl with hands, a few things for them, and somebody to try them on. No camera sees them.
#pragma once

#include "Girl.h"
#include "OpenField.h"
#include "engine/Table.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/characters/items/MagicItem.h"
#include "kit/characters/items/MeleeWeapon.h"
#include "kit/characters/items/ShootableWeapon.h"
#include "kit/characters/items/ThrowableItem.h"

// Gives item tests one person, `girl`, who wears Inventory, ItemHandler and the other parts that
// AddPerson adds, plus five item makers registered under "Item/" and the name. A test takes things
// by name with Take and then looks at Hands, Bag or InHand.
class ItemsTest : public OpenField {
protected:
    ItemsTest() {
        AddThing<MeleeWeapon>("Fist", [](MeleeWeapon& fist) {
            fist.StandingUse = {{{"Attack Left"}, {"Attack Right"}}};
        });
        AddThing<MeleeWeapon>("Sword", [](MeleeWeapon& sword) {
            sword.StandingUse = {{{"slash", true}}};
        });
        AddThing<ShootableWeapon>("Blaster", [](ShootableWeapon&) {});
        AddThing<ThrowableItem>("Ball",
                                [](ThrowableItem& ball) { ball.m_ThrownObject = "Thrown"; });
        AddThing<MagicItem>("Wand", [](MagicItem& wand) { wand.m_IsContinuous = true; });
        game.resources.Register("Thrown", [](Object& ball) {
            ball.Add<SphereCollider>().Radius = 0.07f;
            ball.Add<RigidBody>().SetFast(true);
        });
        // `types` is declared further down, yet it is filled before this body runs, so AddPerson
        // can already hand it to her Inventory.
        girl = &AddPerson({});
    }

    template <class T, class F> void AddThing(const std::string& name, F setUp) {
        // `name` and `setUp` are captured by copy because the maker may run long after the
        // caller's arguments are gone. The name has to match a row of the table, whose thing
        // column must spell the same "Item/" path.
        game.resources.Register("Item/" + name, [this, name, setUp](Object& thing) {
            thing.Add<T>(setUp).m_ItemType = types->Find(name);
        });
    }
    Object& AddPerson(Vec3 at) {
        Object& person = game.world.Copy(Girl(), {.position = at});
        // She sleeps while her parts are added and wakes once all five are there and Inventory has
        // its Types.
        person.SetActive(false);
        person.Add<AnimatorMonitor>();
        person.Add<Inventory>().Types = types;
        person.Add<ItemHandler>();
        person.Add<Health>();
        person.Add<CharacterController>();
        person.SetActive(true);
        return person;
    }
    Health& AddPost(Vec3 at) { // to hit
        Object& post = game.world.Add("Post", at);
        post.Add<BoxCollider>([](BoxCollider& box) {
            // Centre 1 and height 2 make the post reach from its own position up to 2 above it.
            box.Center = {0, 1, 0};
            box.Size = {0.3f, 2, 0.3f};
        });
        return post.Add<Health>();
    }

    // The result of Find is dereferenced unchecked, so the name must be one of the table's rows.
    const ItemType& Type(std::string_view name) const { return *types->Find(name); }
    void Take(std::string_view name, int amount = 1) {
        Bag().PickupItem(Type(name).m_ID, amount, true, true);
    }
    Inventory& Bag() const { return *girl->Get<Inventory>(); }
    ItemHandler& Hands() const { return *girl->Get<ItemHandler>(); }
    std::string_view InHand() const {
        const Item* item = Bag().GetCurrentItem();
        return item ? item->ItemName() : "nothing";
    }

    // Empty cells keep their tabs so that later columns stay in place, as for Foam, which has no
    // thing. Pistol has a row but no maker in the constructor: a test that wants one calls
    // AddThing with that name.
    const std::shared_ptr<const ItemTypes> types = std::make_shared<ItemTypes>(
        Table("items.tsv", "number\tname\tkind\tthing\tammunition\tclip\n"
                           "1\tFist\tprimary\tItem/Fist\t\t\n"
                           "2\tSword\tprimary\tItem/Sword\t\t\n"
                           "3\tFoam\tammunition\t\t\t\n"
                           "4\tBlaster\tprimary\tItem/Blaster\tFoam\t12\n"
                           "5\tBall\tprimary\tItem/Ball\t\t\n"
                           "6\tWand\tprimary\tItem/Wand\t\t\n"
                           "7\tPistol\tprimary\tItem/Pistol\tFoam\t12\n"));
    Object* girl = nullptr;
};
