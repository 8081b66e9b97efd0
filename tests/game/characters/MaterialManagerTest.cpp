#include "characters/MaterialManager.h"

#include "engine/render/MeshRenderer.h"
#include "game/Centre.h"
#include "kit/characters/items/ShootableWeapon.h"
#include "persistence/settings/SettingManager.h"

namespace {

class MaterialManagerTest : public CentreTest {
protected:
    MaterialManagerTest() { player.Add<MaterialManager>(); }

    MeshRenderer& Add(Object& to, const char* name, Look look = Look::Solid) {
        return to.AddChild(name).Add<MeshRenderer>(
            [&](MeshRenderer& part) { part.SetMaterial(std::make_shared<Material>(name, look)); });
    }
    void Choose(bool Settings::*option, bool value) {
        settings.*option = value;
        Frames(SystemManager::kFrameSlots);
    }

    SettingManager& settings = game.world.Add("Settings").Add<SettingManager>();
};

TEST_F(MaterialManagerTest, OnlySolidPartsOfWhoIsPlayedHaveAnOutline) {
    const MeshRenderer &coat = Add(player, "coat"), &pupil = Add(player, "pupil"),
                       &lens = Add(player, "lens", Look::Glass),
                       &stranger = Add(game.world.Add("stranger"), "coat");
    Choose(&Settings::CharaOutline, true);
    EXPECT_GT(coat.Override().Number("_Outline"), 0);
    for (const MeshRenderer* part : {&pupil, &lens, &stranger})
        EXPECT_EQ(part->Override().Number("_Outline"), 0) << part->object->name;
    Choose(&Settings::CharaOutline, false);
    EXPECT_EQ(coat.Override().Number("_Outline"), 0);
}

TEST_F(MaterialManagerTest, GunsArePinkUnlessTheirOwnColorsAreWanted) {
    Object& hand = player.AddChild("hand");
    status.HandRtrm = hand;
    const MeshRenderer& held = Add(hand.AddChild("Pistol"), "barrel");
    held.object->Parent()->Add<ShootableWeapon>();
    Object& shelf = game.world.Add("SniperRifle");
    const MeshRenderer &offered = Add(shelf, "barrel"), &ring = Add(hand, "ring");
    MaterialManager::Instance()->PickupWeapons = {shelf};

    Choose(&Settings::WeaponColorChange, false);
    for (const MeshRenderer* gun : {&held, &offered}) {
        const Vec4 color = gun->Override().Color("_Color");
        EXPECT_GT(color.x, color.y + 0.3f);
    }
    EXPECT_FALSE(ring.Override().Has("_Color"));

    System().m_CharacterStatus = game.world.Add("Another").Add<CharacterStatus>();
    Choose(&Settings::WeaponColorChange, true);
    for (const MeshRenderer* gun : {&held, &offered}) EXPECT_FALSE(gun->Override().Has("_Color"));
}

} // namespace
