// Every weapon of the game, in the player's hand.
#include "HeardSounds.h"
#include "Player.h"

#include "actions/CharacterRespawner.h"
#include "actions/Die.h"
#include "characters/People.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/messages/Messages.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/characters/items/ItemPickup.h"
#include "kit/characters/items/ShootableWeapon.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "props/weapons/WeaponManager.h"
#include "props/weapons/WeaponPickup.h"

namespace {

class WeaponsTest : public PlayerTest {
protected:
    Inventory& Bag() { return *player->Get<Inventory>(); }
    // Puts 50 pieces of ammunition in the bag first, if the type uses any, then five of the type
    // itself. What comes back is whatever the hand holds 0.2 seconds later, so a caller that needs
    // the weapon should check it.
    const Item* Take(const std::string& name) {
        const ItemTypes& types = *content.itemTypes;
        const auto type = types.Find(name);
        if (type->ammunition) Bag().PickupItem(type->ammunition->m_ID, 50, false, false);
        Bag().PickupItem(type->m_ID, 5, true, true);
        Live(0.2f);
        return Bag().GetCurrentItem();
    }
    // The box is centred 1.5 above the wall's origin and is 3 high, so the origin lies at the foot
    // and the top at 3. It is 0.3 thick along z, which the tests rely on when they shoot from
    // smaller z.
    Object& AddWall() {
        Object& wall = game.world.Add("Wall", {75, 0, -35});
        wall.Add<BoxCollider>([](BoxCollider& box) {
            box.Center = {0, 1.5f, 0};
            box.Size = {3, 3, 0.3f};
        });
        return wall;
    }
    // Changing the setting is followed by a call that carries it over to the weapons; tests should
    // switch through here to get both.
    static void SetToyMode(bool isOn) {
        SettingManager::Instance()->FunnyMode = isOn;
        WeaponManager::ChangeFunnyModeWeapon();
    }
};

TEST_F(WeaponsTest, ANinjaHasTheSwordInTheHandOrOnTheBack) {
    // Asks anew on every call, since changing clothes may change what is worn on the back.
    const auto back = [&] { return player->Get<MaterialChangeColorInfo>()->BodyAcce; };
    System().ChangeSelectCharacter(0, true);
    // The character has just been changed, so player has to be looked up again before it is
    // dressed.
    FindPlayer();
    ASSERT_TRUE(player->Get<CharacterAI>()->ChangeCloth(Cloth::NinjaKunoichi, false));
    Live(1);
    ASSERT_TRUE(back());
    EXPECT_TRUE(back()->IsActive());
    // Another weapon in the hand leaves the sword on the back; only the Katana itself takes it
    // away.
    Take("Pistol");
    EXPECT_TRUE(back()->IsActive());
    Take("Katana");
    EXPECT_FALSE(back()->IsActive());
    Bag().UnequipCurrentItem();
    Live(1);
    EXPECT_TRUE(back()->IsActive());
}

// Water and balls hurt nobody.
TEST_F(WeaponsTest, EachReachesWhoStandsInFront) {
    // The boy is a friend, so without this setting the blows could not be expected to hurt him.
    SettingManager::Instance()->FriendlyFire = true;
    Object& boy = *System().ChangeCharacter[0];
    boy.Get<CharacterAI>()->SetEnabled(false); // or he would strike back
    auto& health = *boy.Get<Health>();
    for (const auto& type : content.itemTypes->All()) {
        if (type->kind == ItemKind::Ammunition || type->name == "WaterPistol" ||
            type->name == "Ball")
            continue;
        SCOPED_TRACE(type->name);
        boy.Get<CharacterController>()->SetPosition({40, 0, -17});
        PutPlayer({40, 0, -18.2f}, {40, 0, -17});
        Live(type->ammunition ? 1 : 0.1f);
        const Item* item = Take(type->name);
        ASSERT_TRUE(item);
        // Bare hands have nothing to show; any other item must have a mesh somewhere below its
        // object.
        EXPECT_TRUE(item->IsBareHands() || item->object->GetBelow<MeshRenderer>());
        // Starts at 80 and not at full health, so that healing can be seen as well as harm.
        health.SetHealthAmount(80);
        player->Get<Health>()->SetHealthAmount(100);
        player->Get<ItemHandler>()->Target = boy;
        // Up to six tries, since one may miss; the first change of health in either direction ends
        // them.
        for (int i = 0; i < 6 && health.m_CurrentHealth == 80; ++i) {
            player->Get<ItemHandler>()->TryUse();
            Live(0.7f);
        }
        if (type->name == "MagicStick")
            EXPECT_GT(health.m_CurrentHealth, 80) << "it does friends good";
        else
            EXPECT_LT(health.m_CurrentHealth, 80);
        // Ends the use and waits, so that what is still going on does not reach into the next
        // weapon's turn.
        player->Get<ItemHandler>()->EndUse();
        Live(4);
    }
}

TEST_F(WeaponsTest, ReachesWhoIsAimedAtBehindThePlayersBack) {
    SettingManager::Instance()->FriendlyFire = true;
    Object& boy = *System().ChangeCharacter[0];
    boy.Get<CharacterAI>()->SetEnabled(false);
    // As an enemy he is harmed by the MagicStick too, which heals him as a friend in the test
    // above.
    boy.tag = "Enemy";
    auto& health = *boy.Get<Health>();
    for (const char* weapon : {"Syuriken", "MagicStick", "Pistol"}) {
        SCOPED_TRACE(weapon);
        Take(weapon);
        boy.Get<CharacterController>()->SetPosition({40, 0, -14});
        // The player stands at z -18 and looks towards -22, while the boy is at -14, straight
        // behind.
        PutPlayer({40, 0, -18}, {40, 0, -22});
        health.SetHealthAmount(100);
        player->Get<ItemHandler>()->Target = boy;
        player->Get<ItemHandler>()->TryUse();
        player->Get<ItemHandler>()->StopUse();
        Live(1.5f);
        EXPECT_LT(health.m_CurrentHealth, 100);
        // Forward has length 1, so a z above 0.9 means that the player has turned to within about
        // 26 degrees of the boy.
        EXPECT_GT(player->Forward().z, 0.9f) << "looks there";
        Live(2);
    }
}

TEST_F(WeaponsTest, AShotSoundsByWhatItHits) {
    SettingManager::Instance()->FriendlyFire = true;
    Object& boy = *System().ChangeCharacter[0];
    boy.Get<CharacterAI>()->SetEnabled(false);
    boy.Get<CharacterController>()->SetPosition({40, 0, -14});
    Object& wall = game.world.Add("Wall", {40, 1.5f, -22});
    wall.Add<BoxCollider>().Size = {3, 3, 0.3f};
    Object& straw = *AddProp(game.world.Add("Gym"), "Scene/StrawFigure", {45, 0, -14});
    Take("Pistol");
    for (const auto& [goal, sound] :
         {std::pair{&wall, "BulletHit"}, {&boy, "hit1"}, {&straw, "StrawHit"}}) {
        // A new listener for each goal, so that the sounds of the shot before are not counted
        // again.
        const HeardSounds heard(game);
        PutPlayer({40, 0, -18}, goal->Position());
        player->Get<ItemHandler>()->Target = *goal;
        player->Get<ItemHandler>()->TryUse();
        player->Get<ItemHandler>()->StopUse();
        Live(1.5f);
        // All three sounds are asked for each time: the right one must be heard and the other two
        // must not. The string_view makes this a comparison of text and not of pointers.
        for (const char* each : {"BulletHit", "hit1", "StrawHit"})
            EXPECT_EQ(heard.Has(each), std::string_view(each) == sound) << goal->name;
    }
}

TEST_F(WeaponsTest, ShotsAndStarsLeaveTheirMarkOnWalls) {
    Object& wall = AddWall();
    // Shoots once at the wall and counts the particle systems that stick within 2 units of its
    // origin.
    const auto marks = [&](const char* weapon) {
        Take(weapon);
        PutPlayer({75, 0, -39}, wall.Position());
        player->Get<ItemHandler>()->Target = wall;
        player->Get<ItemHandler>()->TryUse();
        player->Get<ItemHandler>()->StopUse();
        Live(1.5f);
        int count = 0;
        for (const ParticleSystem* each : game.world.FindAll<ParticleSystem>())
            count += each->Sticks && Distance(each->object->Position(), wall.Position()) < 2;
        // Waits for the mark to fade before the next weapon is tried. Otherwise the Syuriken would
        // find the Pistol's mark still there and count 2.
        Live(10);
        return count;
    };
    EXPECT_EQ(marks("Pistol"), 1);
    EXPECT_EQ(marks("Syuriken"), 1);
    EXPECT_EQ(marks("Bow"), 1);
    // With this setting on, the same shots must leave nothing behind.
    SettingManager::Instance()->MemorySave = true;
    EXPECT_EQ(marks("Shotgun"), 0);
    EXPECT_EQ(marks("Syuriken"), 0);
}

TEST_F(WeaponsTest, AStarSticksInTheWallAndCanBeTakenAgain) {
    Object& wall = AddWall();
    const ItemType& star = *Take("Syuriken")->m_ItemType;
    // Counted before the throw, so that one less and then the same again can be expected below.
    const int had = Bag().GetItemCount(star, false);
    PutPlayer({75, 0, -39}, wall.Position());
    player->Get<ItemHandler>()->Target = wall;
    player->Get<ItemHandler>()->TryUse();
    Live(2);
    const auto flown = game.world.FindAll<ItemPickup>();
    EXPECT_TRUE(std::ranges::any_of(flown, [&](const ItemPickup* each) {
        // In the wall's own space its faces lie at z -0.15 and 0.15, so less than 0.3 means in or
        // right at the wall. A height above 0.5 rules out a star that dropped to the ground.
        const Vec3 at = wall.ToLocal(each->object->Position());
        return each->object->Get<RigidBody>() && at.y > 0.5f && std::abs(at.z) < 0.3f;
    }));
    EXPECT_EQ(Bag().GetItemCount(star, false), had - 1);
    // One unit from the wall, near enough to reach the star with the action key.
    PutPlayer({75, 0, -36}, wall.Position());
    Press("Action");
    Live(2);
    EXPECT_EQ(Bag().GetItemCount(star, false), had);
}

TEST_F(WeaponsTest, ShootsOverWhoSitsThereOutCold) {
    const auto place = [&](Vec3 at) -> Object& {
        Object& bear = AddCharacter(game.world.Add("Guests"), "TeddyBearSS_Evil", at, 180);
        bear.tag = "Enemy";
        bear.Get<CharacterAI>()->SetEnabled(false);
        // A long respawn time keeps the one who is beaten from coming back while the test waits
        // and aims.
        bear.Get<CharacterRespawner>()->m_RespawnTime = 1000;
        return bear;
    };
    Object &first = place({40, 0, -14}), &second = place({40, 0, -11});
    first.Get<Health>()->Damage({.amount = 1000, .attacker = player.Get()});
    // Being dazed follows some time after the blow, so this looks once a second, for up to 20
    // seconds.
    for (int i = 0; i < 20 && !first.Get<Die>()->IsDazed(); ++i) Live(1);
    ASSERT_TRUE(first.Get<Die>()->IsDazed());
    // The blow may have moved him. He goes back onto the line between the player at z -18 and the
    // second bear at -11, or the shot would have nobody to pass over.
    first.Get<CharacterController>()->SetPosition({40, 0, -14});
    PutPlayer({40, 0, -18}, second.Position());
    Take("Pistol");
    game.input.Press("Zoom");
    // Turning the camera also shifts where it stands, so the direction is worked out again in each
    // of the 30 short steps until it settles.
    for (int i = 0; i < 30; ++i) { // to the chest
        const Vec3 way = second.ToWorld({0, 0.95f, 0}) - game.visibility.Main()->object->Position();
        // Yaw is measured from the z axis towards x: a way of 1 in both gives 45 degrees. Pitch is
        // negative upwards, so a goal as high as it is far away gives -45.
        camera->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
        camera->Pitch = -std::atan2(way.y, Length(Level(way))) * 180 / kPi;
        Live(0.05f);
    }
    const Health& health = *second.Get<Health>();
    Press("Fire");
    Live(1);
    EXPECT_LT(health.m_CurrentHealth, health.m_MaxHealth);
}

TEST_F(WeaponsTest, WhoAimsSeesWhatIsLeft) {
    // Three rounds loaded and 20 in reserve, which the display must show in that order.
    Bag().SetItemCount(*Take("Pistol")->m_ItemType, 3, 20);
    game.input.Press("Zoom");
    Live(0.5f);
    const auto* rounds = dynamic_cast<const ui::Text*>(game.layers.Find("rounds"));
    ASSERT_TRUE(rounds);
    EXPECT_EQ(rounds->text, "3 / 20");
    game.input.Release("Zoom");
    Live(0.5f);
    // The same text object is looked at again: it is switched off when the aiming ends.
    EXPECT_FALSE(rounds->active);
}

TEST_F(WeaponsTest, AnEmptyOneSaysWhereThereIsMore) {
    for (const auto& [weapon, words] :
         {std::pair{"Pistol", "weapon.empty"}, {"Bow", "weapon.empty.bow"}}) {
        // One round loaded and none in reserve: the first use spends it without a word, the second
        // finds the weapon empty and must give the hint.
        Bag().SetItemCount(*Take(weapon)->m_ItemType, 1, 0);
        // Messages left from the weapon before would otherwise be taken for the latest one.
        System().messages->messtr.clear();
        for (const char* expected : {"", words}) {
            player->Get<ItemHandler>()->TryUse();
            Live(1.5f);
            const auto& told = System().messages->messtr;
            EXPECT_EQ(told.empty() ? "" : told.back(), Localize::FindKey(expected)) << weapon;
        }
    }
}

// They know how to aim it. Whoever changes clothes or is played no more has put it away.
TEST_F(WeaponsTest, StaysWithWhoDressesAsAnOfficerAndHitsHarder) {
    SettingManager::Instance()->FriendlyFire = true;
    Object& boy = *System().ChangeCharacter[0];
    // Sets the boy up afresh with 100 health, shoots once from three units away and returns what
    // he lost, so that the results before and after dressing can be compared.
    const auto lostByOneDart = [&] {
        boy.Get<CharacterController>()->SetPosition({75, 0, -37});
        PutPlayer({75, 0, -40}, {75, 0, -37});
        auto& health = *boy.Get<Health>();
        health.SetHealthAmount(100);
        player->Get<ItemHandler>()->Target = boy;
        player->Get<ItemHandler>()->TryUse();
        player->Get<ItemHandler>()->StopUse();
        Live(1.2f);
        return 100 - health.m_CurrentHealth;
    };
    const ItemType& type = *Take("Pistol")->m_ItemType;
    EXPECT_EQ(lostByOneDart(), 10);
    // Read after the first dart is spent, because changing clothes must keep exactly what is left.
    const int rounds = Bag().GetItemCount(type, true);
    ASSERT_TRUE(player->Get<CharacterAI>()->ChangeCloth(Cloth::Keikan, false));
    Live(1);
    EXPECT_TRUE(Bag().IsEmptyHanded());
    EXPECT_EQ(Bag().GetItemCount(type, true), rounds);
    // Changing clothes has emptied the hand, so the weapon must be taken up again before the
    // second dart.
    Bag().EquipItem(type, true);
    EXPECT_EQ(lostByOneDart(), 100);
    // Bag() follows whoever is player, so the bag of the one who is about to be left is held on to
    // here.
    const Inventory& bag = Bag();
    ChangeCharacter();
    Live(1);
    EXPECT_TRUE(bag.IsEmptyHanded());
}

TEST_F(WeaponsTest, ToyModeChangesWhatLiesReadyAndWhatEverybodyHoldsAndBack) {
    // The first child of the held object is its model, whose name tells the toy from the real one.
    const auto looks = [&] { return Bag().GetCurrentItem()->object->Children()[0]->name; };
    const auto sound = [&] {
        return Bag().GetCurrentItem()->object->Get<ShootableWeapon>()->m_FireSound.at(0);
    };
    // Finds the first pickup whose last entry is a Pistol and gives the name of its model, or an
    // empty string if none lies about.
    const auto offered = [&] {
        for (const auto* pickup : game.world.FindAll<WeaponPickup>())
            if (pickup->m_ItemList.back().type->name == "Pistol")
                return pickup->object->Child("Looks")->Children().at(0)->name;
        return std::string();
    };
    Take("Pistol");
    const std::string blaster = looks(), pop = sound();
    // Goes there and back twice, and switches the toys on twice in a row. Neither may pile up
    // models, so the held object must still have one child.
    for (int i = 0; i < 2; ++i) {
        SetToyMode(true);
        SetToyMode(true);
        EXPECT_NE(looks().find("Funny"), std::string::npos);
        EXPECT_EQ(Bag().GetCurrentItem()->object->Children().size(), 1);
        EXPECT_EQ(sound(), "toyShot");
        // Compares only the beginning, so a longer name on the pickup passes too.
        EXPECT_TRUE(offered().starts_with(looks())) << offered();
        SetToyMode(false);
        EXPECT_EQ(looks(), blaster);
        EXPECT_TRUE(offered().starts_with(blaster)) << offered();
        EXPECT_EQ(sound(), pop);
    }
    SetToyMode(true);
    EXPECT_NE(Take("RocketLauncher")->object->Children()[0]->name.find("Funny"), std::string::npos)
        << "also what is taken up later";
}

TEST_F(WeaponsTest, WhoCannotHitBackIsAskedOnce) {
    Object& boy = *System().ChangeCharacter[0];
    boy.tag = "Character 1";
    // Lets the boy hit the player for 1 and tells whether the question is up a moment later.
    const auto strike = [&] {
        player->Get<Health>()->Damage({.amount = 1, .attacker = &boy});
        game.Advance(0.02f);
        return SentakuManager::IsAsking();
    };
    EXPECT_FALSE(strike()) << "she can hit back";
    SettingManager::Instance()->FriendlyFire = false;
    EXPECT_TRUE(strike());
    // This answer turns friendly fire on, which the check below reads back from the settings.
    game.layers.Find("answer1")->Press();
    Live(0.1f);
    EXPECT_TRUE(SettingManager::Instance()->FriendlyFire);
    // Switched off again, so that the state is the one that brought the question before. It now
    // stays away because it has been asked already.
    SettingManager::Instance()->FriendlyFire = false;
    EXPECT_FALSE(strike());
    // All three blows count, the one that raised the question too: from 100 they leave 97, while
    // two would leave 98 and fail.
    EXPECT_LT(player->Get<Health>()->m_CurrentHealth, 98);
}

} // namespace
