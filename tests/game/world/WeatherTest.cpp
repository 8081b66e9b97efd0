/*
 * Clicks through the weather menus and checks what follows in the air, the sunlight, the road
 * material, the precipitation objects and their sound. The fixture wires Weather to a Daylight and
 * to one road material, and the environment it reads is the one used for visibility. Changes come
 * gradually, so tests let many frames pass before they measure. State carries over from one click
 * to the next, and several tests depend on exactly that.
 */
#include "world/weather/Weather.h"

#include "core/light/Lighting.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Controls.h"
#include "game/Centre.h"
#include "kit/Layers.h"
#include "world/Daylight.h"
#include "world/weather/CanvasWeatherManager.h"
#include "world/weather/FogTrigger.h"
#include "world/weather/Precipitation.h"
#include "world/weather/WeatherTemplates.h"

namespace {

class WeatherTest : public CentreTest {
protected:
    // The clock is stopped at noon so that settling does not bring on evening. The canvases must
    // be open before a test can click their buttons.
    WeatherTest() {
        RegisterWeather(game.resources);
        system.lighting->m_light = daylight;
        game.clock.Speed = 0;
        game.JumpTo("Tue 12:00");
        eye.Add<Camera>();
        CanvasWeatherManager::AddTo(game.world.Add("Canvases")).Open();
        Settle();
    }
    // Long enough for the gradual changes to come to rest; reading earlier would catch values on
    // their way.
    void Settle() { Frames(200); }
    void Choose(std::initializer_list<const char*> widgets) {
        for (const char* widget : widgets) Click(widget);
        Settle();
    }
    Object& AddBox(Vec3 at, Vec3 size, bool isTrigger = false) {
        Object& object = game.world.Add("Box", at);
        object.Add<BoxCollider>([&](BoxCollider& box) {
            box.Size = size;
            box.SetTrigger(isTrigger);
        });
        return object;
    }
    // Kinematic, so the object stays where SetPosition puts it instead of falling.
    static void GiveBody(Object& object) {
        object.Add<SphereCollider>();
        object.Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    }
    bool IsWet() const { return road->Number("_Metallic") > 0; }
    float Sight() const { return air.fogFrom + 1 / air.fogDensity; } // a half is hidden there

    // Members are built in the order they are declared, so road and daylight have to stand above
    // weather, whose setup uses both, and sun needs daylight.
    const std::shared_ptr<Material> road = std::make_shared<Material>("jimen03");
    Object& eye = game.world.Add("Eye", {0, 1.5f, 0});
    Daylight& daylight = game.world.Add("Daylight").Add<Daylight>();
    Weather& weather = game.world.Add("Weather").Add<Weather>([&](Weather& made) {
        made.m_light = daylight;
        made.RainEffectMaterials = {road};
    });
    const Light& sun = *daylight.object->Get<Light>();
    const Environment& air = game.visibility.environment;
};

TEST_F(WeatherTest, EachSkyFollowsTheOneBefore) {
    const float clearSun = sun.Strength;
    // The order of the rows is part of the test. Wet keeps the sky it finds: it is clear in the
    // first row but overcast after snow or rain, until clear resets it.
    const struct {
        const char* button;
        bool isOvercast, isWet;
        float rain, snow;
        const char* sound;
    } kSteps[] = {
        {"weather.wet", false, true, 0, 0, ""},
        {"weather.cloudy", true, false, 0, 0, ""},
        {"weather.rain.1", true, true, 0.1f, 0, "Rain"},
        {"weather.snow.1", true, false, 0, 0.5f, "Wind"},
        {"weather.cloudy", true, false, 0, 0, ""},
        {"weather.snow.1", true, false, 0, 0.5f, "Wind"},
        {"weather.wet", true, true, 0, 0, ""},
        {"weather.clear", false, false, 0, 0, ""},
        {"weather.snow.2", true, false, 0, 1, "Wind"},
        {"weather.rain.2", true, true, 0.5f, 0, "Rain"},
        {"weather.rain.3", true, true, 1, 0, "RainHard"},
        {"weather.wet", true, true, 0, 0, ""},
        {"weather.clear", false, false, 0, 0, ""},
    };
    for (const auto& step : kSteps) {
        SCOPED_TRACE(step.button);
        Choose({step.button});
        EXPECT_EQ(air.cloud > 0.9f, step.isOvercast);
        EXPECT_EQ(sun.Strength < clearSun, step.isOvercast);
        EXPECT_EQ(IsWet(), step.isWet);
        EXPECT_EQ(road->Number("_Snow") > 0, step.snow > 0);
        // The rain and snow objects may not exist yet, which counts as an intensity of zero.
        EXPECT_EQ(weather.RainObj ? weather.RainObj->Intensity : 0, step.rain);
        EXPECT_EQ(weather.SnowObj ? weather.SnowObj->Intensity : 0, step.snow);
        // Clips are strung together, so rain and wind sounding at once would read as a longer name
        // and fail.
        std::string heard;
        for (const Precipitation* falling : game.world.FindAll<Precipitation>())
            if (const auto* source = falling->object->Get<AudioSource>(); source->IsPlaying())
                heard += source->Clip;
        EXPECT_EQ(heard, step.sound);
    }
    EXPECT_EQ(road->Number("_Glossiness"), 0.2f);
    // Clear weather chosen on the sky page has to take the fog away as well.
    Choose({"fog", "weather.fog"});
    EXPECT_EQ(weather.FogNow, Weather::Fog::Even);
    Choose({"sky", "weather.clear"});
    EXPECT_EQ(weather.FogNow, Weather::Fog::None);
}

TEST_F(WeatherTest, RainIsMuffledUnderARoofAndLoudOnTopOfIt) {
    // The roof covers x from -103 to -97 with its top at 70.15, so x = -96 is in the open, -98 is
    // beneath it, and y = 72 is above it.
    AddBox({-100, 70, -50}, {6, 0.3f, 6});
    Choose({"weather.rain.3"});
    const auto volumeAt = [&](Vec3 place) {
        eye.SetPosition(place);
        Settle();
        EXPECT_LT(Distance(weather.RainObj->object->Position(), place), 1);
        return weather.RainObj->object->Get<AudioSource>()->Volume;
    };
    const float open = volumeAt({-96, 68, -50});
    EXPECT_LT(volumeAt({-98, 68, -50}), open / 2);
    EXPECT_NEAR(volumeAt({-98, 72, -50}), open, 0.01f);
    // One map width away the same texel would come round again if lookups wrapped, and the roof
    // would muffle open ground.
    EXPECT_NEAR(volumeAt({-98 + RoofMap::kWidth, 68, -50}), open, 0.01f);
    // The box spans y from 67.5 to 68.5 and z from -51 to -49, so the first listener sits inside
    // and the second stands two units behind it.
    AddBox({-96, 68, -50}, {1.6f, 1, 2}).SetLayer(Layer::Vehicle);
    EXPECT_LT(volumeAt({-96, 68.2f, -50}), open / 2) << "in a car";
    EXPECT_NEAR(volumeAt({-96, 69, -53}), open, 0.01f) << "behind it";
}

TEST_F(WeatherTest, GroundBelowARoofStaysDryButNotBesideAPole) {
    AddBox({-20, 5, 10}, {8, 0.3f, 8});
    // A pole 0.3 wide and 6 high, too thin to shelter the ground around it.
    AddBox({40, 3, -20}, {0.3f, 6, 0.3f});
    Choose({"weather.wet"});
    const Vec4 roofed = road->Color("_Roofed");
    const auto roofs = road->Texture("_Roofs");
    // Reads the roof map back as a height. A place in the middle of the map falls on texel width /
    // 2, and w is the width of the map in world units.
    const auto heightAt = [&](float x, float z) {
        const auto texel = [&](float at, float middle) {
            return int(((at - middle) / roofed.w + 0.5f) * float(roofs->width));
        };
        const int place = texel(z, roofed.z) * roofs->width + texel(x, roofed.x);
        // Alpha holds the height: one half means roofed.y, and 0 to 255 spans 5/16 of the map's
        // width, so 255 lies w * 5 / 32 above the middle.
        const float share = float(roofs->rgba[size_t(place * 4 + 3)]) / 255;
        return roofed.y + (share - 0.5f) * roofed.w * 5 / 16;
    };
    EXPECT_NEAR(heightAt(-20, 10), 5.15f, 0.4f);
    // The samples from 39.5 to 40.5 straddle the pole, whose top at 6 must not show in the map.
    for (const float x : {-30.f, 0.f, 39.5f, 40.f, 40.5f}) EXPECT_LT(heightAt(x, -20), 1) << x;
}

TEST_F(WeatherTest, MovingARainbowMakesItAndTakingItAwayLeavesRainWet) {
    // No rainbow exists yet, so the button that raises it by 20 has to create it first.
    Choose({"rainbow", "weather.rainbow.y"});
    EXPECT_EQ(weather.RainbowObj->Position(), (Vec3{0, -12.8f + 20, -204.2f}));
    EXPECT_TRUE(IsWet());
    player.SetPosition({500, 0, 900});
    Choose({"sky", "rainbow", "weather.rainbow.here"});
    // The rainbow keeps its offset of -204.2 from the player, giving z = 695.8, and the earlier
    // lift is dropped.
    EXPECT_EQ(weather.RainbowObj->Position(), (Vec3{500, -12.8f, 900 - 204.2f}));
    Choose({"weather.rainbow"});
    EXPECT_FALSE(weather.RainbowObj || IsWet());

    // Here rain begins while the rainbow is out, so removing the rainbow must not dry the road.
    Choose({"weather.rainbow", "sky", "weather.rain.1", "rainbow", "weather.rainbow"});
    EXPECT_FALSE(weather.RainbowObj);
    EXPECT_TRUE(IsWet());
}

TEST_F(WeatherTest, FogOfEveryColourIsSeenNearByAndItsDistanceHasEnds) {
    Choose({"fog", "weather.fog"});
    // The click comes after each colour is checked, so nine clicks lead back to colour 0.
    for (int color = 0; color < 9; ++color, Click("weather.fog.color")) {
        // Both -7 and 7 lie beyond the range; the distance stops at its ends, where the fog begins
        // at 0 and at 2.5.
        weather.SetFogDistance(-7);
        Settle();
        const float nearest = Sight();
        EXPECT_EQ(air.fogFrom, 0);
        weather.SetFogDistance(7);
        Settle();
        EXPECT_EQ(air.fogFrom, 2.5f);
        EXPECT_TRUE(3 < nearest && nearest < Sight() && Sight() < 40) << color;
    }
    EXPECT_EQ(weather.FogColorNum, 0);
    // One step back from colour 0 wraps round to the last one, which is black.
    weather.SetFogColorChange(false);
    Settle();
    EXPECT_EQ(air.fog, 0x000000u);
}

TEST_F(WeatherTest, OneFogTakesThePlaceOfTheOtherAndTheNightKeepsItsOwn) {
    game.JumpTo("Tue 23:00");
    Settle();
    const float atNight = Sight();
    Choose({"fog", "weather.fog", "weather.drift"});
    EXPECT_FALSE(game.layers.Find<ui::Toggle>("weather.fog")->IsOn());
    EXPECT_GT(air.banks, 0);
    EXPECT_GT(air.drift, 0);

    for (int i = 0; i < 5; ++i) weather.ReafFogSpeed(false);
    // Taken before another frame runs: settling must not alter the speed any further.
    const float drift = air.drift;
    Settle();
    EXPECT_EQ(air.drift, drift);

    Choose({"weather.drift"});
    EXPECT_EQ(air.banks, 0);
    EXPECT_EQ(Sight(), atNight);
}

TEST_F(WeatherTest, ATunnelIsDarkOnlyForThePlayerAndNoLongerThanTheyStay) {
    // The boxes span z from 22 to 38 and from 42 to 58. The farther one turns the darkness on, the
    // nearer one turns it off.
    for (const float z : {30.f, 50.f})
        AddBox({0, 0, z}, {10, 10, 16}, true).Add<FogTrigger>([&](FogTrigger& trigger) {
            trigger.m_light = daylight;
            trigger.FogON = z > 40;
        });
    const auto isDarkWith = [&](Object& who, float z) {
        who.SetPosition({0, 0, z});
        Settle();
        return air.fog == 0;
    };
    Object& car = game.world.Add("Car", {0, 0, -10});
    GiveBody(car);
    EXPECT_FALSE(isDarkWith(car, 50));
    EXPECT_FALSE(isDarkWith(car, 0));
    // The car now carries the player, so its body sets off the triggers on the player's behalf.
    player.SetParent(&car);
    EXPECT_TRUE(isDarkWith(car, 50));
    EXPECT_FALSE(isDarkWith(car, 36));

    player.SetParent(nullptr);
    // Out of the car, the player needs a body of its own to be noticed.
    GiveBody(player);
    car.Destroy();
    Choose({"fog", "weather.fog"});
    const float chosen = Sight();
    EXPECT_TRUE(isDarkWith(player, 50));
    // The jump to 500 skips the box that turns the darkness off, so leaving the dark one has to be
    // enough, and the chosen fog must return.
    EXPECT_FALSE(isDarkWith(player, 500)); // travels away
    EXPECT_EQ(Sight(), chosen);
}

} // namespace
