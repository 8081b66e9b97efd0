/*
 * Checks how the hour, rooms, events and settings together decide the light. The fixture hands its
 * own sun, lamps and one room to the Lighting of the system and stops the clock, so that the hour
 * changes by jumps alone. Tests change one condition, let the light settle, and compare
 * brightness, fog, lamps or sun with values taken earlier.
 */
#include "core/light/Lighting.h"

#include "engine/render/Light.h"
#include "engine/render/Visibility.h"
#include "game/Centre.h"
#include "persistence/settings/SettingManager.h"
#include "world/Daylight.h"

namespace {

class LightingTest : public CentreTest {
protected:
    LightingTest() {
        lighting.m_light = daylight;
        // The empty first entry makes sure that a lamp missing from the list is passed over and
        // the next one still switched.
        lighting.Lights_Night = {{}, streetLamp};
        lighting.Lights_Midnight = {glow};
        lighting.Lights_Room = {roomLamp};
        lighting.Rooms = {{{10, 0, 10}, {20, 3, 20}}};
        game.clock.Speed = 0;
    }
    void Settle() { Frames(240); }
    void JumpTo(const std::string& time) {
        // A failed ASSERT leaves just this function, so the test would go on with the old hour and
        // without settling.
        ASSERT_TRUE(game.JumpTo("Tue " + time));
        Settle();
    }
    void Go(Vec3 to) {
        player.SetPosition(to);
        Settle();
    }
    bool IsFoggy() const { return air.fogDensity > 0.005f; }
    float Brightness() const { return air.ambient * Linear(air.horizon).y; }

    static constexpr Vec3 kRoom{15, 0, 15}, kStreet{};
    Lighting& lighting = *system.lighting;
    Settings& chosen = *SettingManager::Instance();
    // Members are set up in this order, so the daylight must stand before the sun, which is looked
    // up on its object.
    Daylight& daylight = game.world.Add("Daylight").Add<Daylight>();
    const Light& sun = *daylight.object->Get<Light>();
    const Environment& air = game.visibility.environment;
    Object& glow = game.world.Add("Glow");
    Object &streetLamp = game.world.Add("Street lamp"), &roomLamp = game.world.Add("Room lamp");
};

} // namespace

TEST_F(LightingTest, LampsAndFogAreRightAfterAnyJump) {
    // Lamps burn from 18:00 to 4:00, fog and glow from 20:00 to 4:00, tested close to the limits.
    // The hours are out of order, so the state must follow from the hour itself and not from
    // having passed a limit.
    const struct {
        const char* time;
        bool hasLamps, hasFog;
    } kHours[] = {{"02:00", true, true},   {"17:59", false, false}, {"19:30", true, false},
                  {"20:01", true, true},   {"12:00", false, false}, {"03:59", true, true},
                  {"04:01", false, false}, {"18:01", true, false}};
    for (const auto& hour : kHours) {
        JumpTo(hour.time);
        EXPECT_EQ(streetLamp.IsActive(), hour.hasLamps) << hour.time;
        EXPECT_EQ(IsFoggy(), hour.hasFog) << hour.time;
        EXPECT_EQ(glow.IsActive(), hour.hasFog) << hour.time;
    }
    chosen.MidnightFog = false;
    JumpTo("22:00");
    EXPECT_TRUE(streetLamp.IsActive());
    EXPECT_FALSE(IsFoggy());
}

TEST_F(LightingTest, AnEventDimsTheLightButNotTheSkyAndNotWhilePaused) {
    JumpTo("12:00");
    const Color tint = sun.Tint, sky = air.zenith;
    const float bright = Brightness();
    // Each channel 0x33 is 51 of 255, or 0.2, hence the brightness times 0.2 and a sun below 0.21
    // further down.
    lighting.LightUpDown(0x333333, 1);
    game.time.Scale = 0;
    Frames(10);
    EXPECT_EQ(sun.Tint, tint);
    game.time.Scale = 1;
    Settle();
    EXPECT_NEAR(Brightness(), bright * 0.2f, 0.001f);
    EXPECT_LT(Channels(sun.Tint).x, 0.21f);
    EXPECT_EQ(air.zenith, sky);

    lighting.LightReset(1);
    Settle();
    EXPECT_EQ(sun.Tint, tint);
    EXPECT_EQ(Brightness(), bright);
}

TEST_F(LightingTest, RoomsAreLitAtNightUnlessThePlayerWantsThemDark) {
    JumpTo("22:00");
    const float street = Brightness();
    Go(kRoom);
    EXPECT_GT(Brightness(), street * 1.5f);
    EXPECT_GT(air.lamplight, 0.5f);
    EXPECT_TRUE(roomLamp.IsActive());

    chosen.RoomLight = false;
    Settle();
    EXPECT_EQ(Brightness(), street);
    EXPECT_EQ(air.lamplight, 0);
    EXPECT_FALSE(roomLamp.IsActive());
    // Switching the room light off changes the lighting but not the fact that the player is under
    // a roof.
    EXPECT_TRUE(air.isRoofed);
}

TEST_F(LightingTest, WhoeverTravelsNeedsNoTimeToGetUsedToTheNight) {
    JumpTo("22:00");
    const float street = Brightness();
    Go(kRoom);
    player.SetPosition(kStreet);
    // Two frames instead of 240: a move of about 21 units at once must skip the slow adjustment
    // and give the street's exact value.
    Frames(2);
    EXPECT_EQ(Brightness(), street);
}

TEST_F(LightingTest, TheSchoolIsDarkAtNight) {
    lighting.SchoolRooms = lighting.Rooms;
    JumpTo("22:00");
    const float street = Brightness();
    Go(kRoom);
    EXPECT_EQ(Brightness(), street);
    // The player is still in the room. At this hour it must look the same with and without being a
    // school room, so the darkness belongs to later hours.
    JumpTo("18:30");
    const float evening = Brightness();
    lighting.SchoolRooms.clear();
    Settle();
    EXPECT_EQ(Brightness(), evening);
}

TEST_F(LightingTest, ALitRoomOutshinesAnEventAndLeavingItEndsIt) {
    JumpTo("22:00");
    const float street = Brightness();
    lighting.LightUpDown(0x333333, 1);
    Go(kRoom);
    EXPECT_GT(Brightness(), street);
    EXPECT_TRUE(lighting.LightChanged());
    // Leaving ends the event without LightReset, so the street is back at the brightness it had
    // before the dimming.
    Go(kStreet);
    EXPECT_EQ(Brightness(), street);
    EXPECT_FALSE(lighting.LightChanged());
}

TEST_F(LightingTest, ShadowsCanBeTurnedAndSwitchedOff) {
    JumpTo("12:00");
    const Vec3 before = sun.object->Forward();
    chosen.ShadowAngle = 2;
    chosen.Shadow = false;
    Settle();
    // A ShadowAngle of 2 means 80 degrees about the upright axis. The clock stands still, so the
    // setting alone can have turned the sun.
    EXPECT_LT(Distance(sun.object->Forward(), Turned({0, 80, 0}) * before), 0.001f);
    EXPECT_FALSE(sun.CastsShadow);
}
