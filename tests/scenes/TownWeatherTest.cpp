/*
 * Plays the town through its menu, warps and weather and checks what comes of it: rain, the colour
 * of the fog, spoken praise, grass and roofs. Fog and grass are looked at 60 frames after a warp,
 * so that the scene has time to follow the player. The roofs are asked of a map directly, without
 * moving anybody.
 */
#include "Town.h"
#include "conversation/Phrases.h"
#include "core/light/Lighting.h"
#include "core/menus/Warp.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "world/weather/RoofMap.h"
#include "world/weather/Weather.h"

namespace {

using TownWeather = TownTest;

TEST_F(TownWeather, TheMenuLeadsToRainWhileTimeRunsAndTheTunnelIsDark) {
    Press("Setting");
    Click("menu.weather");
    Click("weather.rain.2");
    EXPECT_EQ(game.time.Scale, 1);
    Click("close"); // back to the menu
    Click("menu.resume");
    EXPECT_FALSE(game.layers.IsWindowOpen());
    EXPECT_TRUE(Weather::Instance()->RainObj);

    Warp(*FindWarpPoint("Tonneru_Tonarimachi"));
    Frames(60);
    EXPECT_EQ(game.visibility.environment.fog, 0x000000u);
    Warp(*FindWarpPoint("warp.school"));
    Frames(60);
    EXPECT_NE(game.visibility.environment.fog, 0x000000u);
}

TEST_F(TownWeather, NobodyPraisesTheSkyThatIsStillGreyAfterRain) {
    const auto praise = [] { return Phrases::Draw(*System().m_CharacterStatus, "ask.weather"); };
    game.JumpTo("Mon 12:00");
    // Something has to be said under a clear sky, or the silence at the end would prove nothing.
    EXPECT_NE(praise(), "");
    // The rain has to come first: going from heavy rain to wet ground leaves the sky as it is just
    // after a shower.
    Weather::Instance()->SetRain(Weather::HeavyRain);
    Weather::Instance()->SetRain(Weather::WetGround);
    Frames(150);
    EXPECT_EQ(praise(), "");
}

TEST_F(TownWeather, NoGrassGrowsInTheTunnel) {
    Warp(*FindWarpPoint("Tonneru_Tonarimachi"));
    Frames(60);
    const Bounds tunnel{{3, -1, 354}, {12, 5, 404}};
    // Counts corners and not whole meshes, since a mesh of grass may reach into these bounds
    // without having a blade there.
    size_t blades = 0;
    for (const MeshRenderer* each : game.visibility.Within(tunnel))
        for (const Vertex& corner : each->Mesh()->vertices)
            blades += each->object->name == "Grass" && tunnel.Has(corner.pos);
    EXPECT_EQ(blades, 0);
}

TEST_F(TownWeather, ItRainsInTheOpenAndIntoNoRoom) {
    const auto isRoofed = [](Vec3 place) {
        // Each place gets a map of its own, which has to be moved there before it is asked.
        RoofMap roofs;
        roofs.MoveTo(place);
        return roofs.IsRoofed(place);
    };
    EXPECT_FALSE(isRoofed({82, 1, 10}));    // the school gate
    EXPECT_FALSE(isRoofed({-24, 79, 247})); // on top of the tower house
    EXPECT_FALSE(isRoofed({286, 29, 503})); // the gang's yard, below its floating rooms
    for (const Bounds& room : System().lighting->Rooms) {
        const Vec3 middle = room.Center();
        EXPECT_TRUE(isRoofed(middle)) << middle.x << " " << middle.y << " " << middle.z;
    }
}

} // namespace
