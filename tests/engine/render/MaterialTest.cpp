/*
 * Checks that colouring through one renderer leaves the other users of its material alone, and
 * that a property can be asked for before and after it is set.
 */
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"

TEST(Material, ARendererRecoloursItsOwnCopyOnly) {
    Game game;
    const auto cloth = std::make_shared<Material>("cloth");
    Object& first = game.world.Add("first");
    first.Add<MeshRenderer>().SetMaterial(cloth);
    MeshRenderer& a = *first.Get<MeshRenderer>();

    a.OwnMaterial()->Set("_Color", Vec4{1, 0, 0, 1});
    EXPECT_EQ(a.SharedMaterial()->name, "cloth (Instance)");
    EXPECT_EQ(a.OwnMaterial(), a.SharedMaterial());
    // Red has y 0, so a 1 here means that cloth itself was not touched.
    EXPECT_EQ(cloth->Color("_Color").y, 1);

    MeshRenderer& b = *game.world.Copy(first).Get<MeshRenderer>();
    EXPECT_EQ(b.SharedMaterial(), a.SharedMaterial());
    // The copied object shares a's instance until this call gives it its own; otherwise a would
    // turn blue too and its x drop from 1 to 0.
    b.OwnMaterial()->Set("_Color", Vec4{0, 0, 1, 1});
    EXPECT_EQ(a.SharedMaterial()->Color("_Color").x, 1);
    EXPECT_EQ(b.SharedMaterial()->name, "cloth (Instance)");
}

TEST(Material, KnowsWhatItHas) {
    Material glass("glass", Look::Glass);
    EXPECT_TRUE(glass.Has("_Color"));
    EXPECT_FALSE(glass.Has("_Hue"));
    glass.Set("_Hue", 20.f);
    EXPECT_TRUE(glass.Has("_Hue"));
    EXPECT_EQ(glass.Number("_Hue"), 20);
    EXPECT_EQ(glass.Color("_Hue", {0, 0, 0, 0}).x, 0) << "a number is no colour";
}
