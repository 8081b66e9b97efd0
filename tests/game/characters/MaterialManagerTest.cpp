/*
 * Checks which mesh renderers MaterialManager gives an outline or a tint, and when it takes them
 * off again. The results are read from the renderer's own override, not from its material. The
 * tests hang parts on the player, on guests or in a hand, switch one option through Choose and
 * then read "_Outline" or "_Color" back. In both outline tests the option is switched on and off
 * again on the same parts, so clearing is covered as well as setting.
 */
#include "characters/MaterialManager.h"

#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "game/Centre.h"
#include "kit/characters/items/ShootableWeapon.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"

namespace {

class MaterialManagerTest : public CentreTest {
protected:
    // The settings member is built before this body runs, so the SettingManager already exists
    // when MaterialManager joins the player.
    MaterialManagerTest() { player.Add<MaterialManager>(); }

    MeshRenderer& Add(Object& to, const char* name, Look look = Look::Solid) {
        return to.AddChild(name).Add<MeshRenderer>(
            [&](MeshRenderer& part) { part.SetMaterial(std::make_shared<Material>(name, look)); });
    }
    void Choose(bool Settings::*option, bool value) {
        settings.*option = value;
        // The option is a plain bool written from outside, so frames have to pass before the
        // effect can be read.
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
    // Each of the three differs from the coat in one respect: the pupil in its name, the lens in
    // its look, the stranger's coat in its owner.
    for (const MeshRenderer* part : {&pupil, &lens, &stranger})
        EXPECT_EQ(part->Override().Number("_Outline"), 0) << part->object->name;
    Choose(&Settings::CharaOutline, false);
    EXPECT_EQ(coat.Override().Number("_Outline"), 0);
}

TEST_F(MaterialManagerTest, NewClothesOfOthersHaveAnOutlineButForUniformsAndSportswear) {
    const auto add = [&](Cloth cloth, Vec3 at) -> MeshRenderer& {
        Object& who = game.world.Add("guest", at);
        MeshRenderer& body = Add(who, "Body");
        who.Add<Animator>().Body = body;
        auto& mind = who.Add<CharacterAI>();
        mind.isClothChanged = true;
        mind.isClothType = cloth;
        // The guest is registered while no test code has switched the option yet; the outline is
        // expected later, once Choose turns it on.
        MaterialManager::Instance()->AddOutline(who);
        return body;
    };
    // The far guest wears the same yukata as the near one, so distance alone (40 against 1) rules
    // it out. The hair hangs on the yukata guest but is not the Body its Animator names.
    const MeshRenderer &yukata = add(Cloth::Yukata, {1, 0, 0}), &gym = add(Cloth::Gym, {1, 0, 0}),
                       &far = add(Cloth::Yukata, {40, 0, 0}),
                       &hair = Add(*yukata.object->Parent(), "hair");
    Choose(&Settings::CharaOutline, true);
    EXPECT_GT(yukata.Override().Number("_Outline"), 0);
    for (const MeshRenderer* other : {&gym, &far, &hair})
        EXPECT_EQ(other->Override().Number("_Outline"), 0);
    Choose(&Settings::CharaOutline, false);
    // Stricter than reading a zero: nothing at all may be left in the override.
    EXPECT_TRUE(yukata.Override().IsEmpty());
}

TEST_F(MaterialManagerTest, WeaponsInEitherHandArePinkUnlessTheirOwnColorsAreWanted) {
    Object &hand = player.AddChild("hand"), &left = player.AddChild("left hand");
    const MeshRenderer &held = Add(hand.AddChild("Katana"), "blade"),
                       &bow = Add(left.AddChild("Bow"), "grip");
    held.object->Parent()->Add<Item>();
    bow.object->Parent()->Add<ShootableWeapon>();
    Object& shelf = game.world.Add("SniperRifle");
    // The rifle lies in no hand and is reached through PickupWeapons alone. The ring hangs right
    // in the hand but belongs to no Item, so it must keep its color.
    const MeshRenderer &offered = Add(shelf, "barrel"), &ring = Add(hand, "ring");
    MaterialManager::Instance()->PickupWeapons = {shelf};

    Choose(&Settings::WeaponColorChange, false);
    for (const MeshRenderer* weapon : {&held, &bow, &offered}) {
        const Vec4 color = weapon->Override().Color("_Color");
        // Pink is taken as red exceeding green by more than 0.3: 1.0 against 0.5 passes, 0.8
        // against 0.6 does not.
        EXPECT_GT(color.x, color.y + 0.3f);
    }
    EXPECT_FALSE(ring.Override().Has("_Color"));

    // The current character is swapped before the option changes, so the tint has to come off
    // weapons that were colored under the previous one.
    System().m_CharacterStatus = game.world.Add("Another").Add<CharacterStatus>();
    Choose(&Settings::WeaponColorChange, true);
    for (const MeshRenderer* weapon : {&held, &bow, &offered})
        EXPECT_FALSE(weapon->Override().Has("_Color"));
}

} // namespace
