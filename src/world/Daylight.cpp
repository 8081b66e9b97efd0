/*
 * Works out the light of each frame from the hour, the weather and being indoors, and hands it to
 * the environment, the sun and the room materials. At mixes two rows of kDay with the room
 * colours, and Frame sends the result through FallIntoDarkRooms, Cloud and Thicken, each of which
 * changes what the one before left. The order matters: dark rooms read the night before Cloud
 * raises it, and Cloud sets the fog colour that Thicken works on.
 */
#include "world/Daylight.h"

#include "engine/Game.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/Visibility.h"
#include "math/Numbers.h"

#include <algorithm>
#include <iterator>

namespace {

using Hour = Daylight::Hour;

constexpr float kRise = 5, kSet = 19; // hours, of the sun
constexpr float kDawn = 0.5f;         // of an hour, that it is still dark

// clang-format off
// The sun goes down where the moon comes up: at those moments neither shines.
//   at      sun from               sun tint  power    zenith    horizon   ground    ambient neutral cloud  night ink
constexpr Hour kDay[] = {
    { 0.0f, {-0.40f, 0.80f, -0.40f}, 0xa8c0ff, 0.19f, {0x141c54, 0x405298, 0x2a305a, 1.50f, 0.45f, 0.25f, 1.00f, 0.65f}},
    { 4.2f, {-0.75f, 0.55f, -0.35f}, 0xa8c0ff, 0.19f, {0x141c54, 0x405298, 0x2a305a, 1.50f, 0.45f, 0.25f, 1.00f, 0.65f}},
    {kRise, {-0.85f, 0.45f, -0.30f}, 0x9db8ff, 0.00f, {0x2c3a78, 0x9a82a8, 0x4a4868, 0.80f, 0.30f, 0.35f, 0.80f, 0.70f}},
    {kRise, { 0.97f, 0.14f, -0.20f}, 0xff9c80, 0.00f, {0x2c3a78, 0x9a82a8, 0x4a4868, 0.80f, 0.30f, 0.35f, 0.80f, 0.70f}},
    { 5.8f, { 0.93f, 0.28f, -0.28f}, 0xffb494, 0.55f, {0x6a86cc, 0xffcdb4, 0xa89a98, 0.72f, 0.35f, 0.45f, 0.35f, 0.85f}},
    { 7.0f, { 0.80f, 0.52f, -0.45f}, 0xffe9c4, 0.84f, {0x6cb0f0, 0xffeedd, 0xc8bca4, 0.76f, 0.42f, 0.45f, 0.00f, 1.00f}},
    { 9.0f, { 0.68f, 0.66f, -0.52f}, 0xfff0d6, 0.78f, {0x58a4f2, 0xcde6f8, 0xccc4ac, 0.75f, 0.50f, 0.42f, 0.00f, 1.00f}},
    {12.0f, { 0.42f, 0.80f, -0.62f}, 0xfff6e4, 0.76f, {0x4094f2, 0xb6defc, 0xd0ccb0, 0.78f, 0.55f, 0.40f, 0.00f, 1.00f}},
    {15.0f, {-0.40f, 0.72f, -0.60f}, 0xfff0d4, 0.80f, {0x4898f0, 0xc6e1f7, 0xd0c8ae, 0.78f, 0.55f, 0.42f, 0.00f, 1.00f}},
    {17.3f, {-0.80f, 0.42f, -0.42f}, 0xffbc80, 1.05f, {0x6c94e8, 0xffd4a0, 0xd0b098, 0.86f, 0.35f, 0.50f, 0.45f, 0.90f}},
    {18.4f, {-0.93f, 0.20f, -0.32f}, 0xff9858, 0.60f, {0x3c58b8, 0xffa878, 0x907c88, 0.95f, 0.25f, 0.42f, 0.85f, 0.80f}},
    { kSet, {-0.97f, 0.14f, -0.28f}, 0xff8c64, 0.00f, {0x2a3474, 0x8a76a8, 0x46446a, 1.15f, 0.40f, 0.35f, 1.00f, 0.68f}},
    { kSet, { 0.75f, 0.50f, -0.40f}, 0x9db8ff, 0.00f, {0x2a3474, 0x8a76a8, 0x46446a, 1.15f, 0.40f, 0.35f, 1.00f, 0.68f}},
    {19.8f, { 0.60f, 0.65f, -0.42f}, 0xa8c0ff, 0.19f, {0x141c54, 0x405298, 0x2a305a, 1.50f, 0.45f, 0.25f, 1.00f, 0.65f}},
    {24.0f, {-0.40f, 0.80f, -0.40f}, 0xa8c0ff, 0.19f, {0x141c54, 0x405298, 0x2a305a, 1.50f, 0.45f, 0.25f, 1.00f, 0.65f}},
};
// What the eye makes of a room by day and by night.
constexpr Environment kRoomByDay   {0x84bcf4, 0xe6f2ff, 0xe0d8c4, 1.16f, 0.90f, 0.40f, 0.00f, 1.00f};
constexpr Environment kRoomByNight {0x4a5488, 0x8a86a0, 0x8a7a70, 1.15f, 1.00f, 0.25f, 1.00f, 0.80f};
// clang-format on

constexpr float kEyeSeconds = 0.5f, kMistSeconds = 3;
constexpr float kMistDensity = 0.009f, kMistFrom = 14; // metres
constexpr Color kMist = 0x141a48;                      // so dark that the town's lights stand out
constexpr float kSunInRooms = 0.3f;
constexpr float kWeatherSeconds = 1.5f;
constexpr float kHazeDensity = 0.0016f;
constexpr float kDriftRepeats = 2048; // metres
constexpr Daylight::Fog kTunnelFog{.tint = {}, .from = 0, .half = 22, .veil = 0};

// Rounds each scaled channel to the nearest whole: 0x80 by 0.5 gives 64. Nothing is clamped, so
// the filter must keep channels within 255, or they spill into their neighbours.
Color Filtered(Color color, Vec3 filter) {
    const Vec3 c = Channels(color) * filter * 255 + Vec3{0.5f};
    return Color(c.x) << 16 | Color(c.y) << 8 | Color(c.z);
}

float Brightness(Color color) { return Dot(Channels(color), {0.3f, 0.6f, 0.1f}); }

// A share of 1 puts it in place of the air that is there.
void Lay(const Daylight::Fog& fog, float share, Environment& air) {
    // Fog is lit by the horizon, so it darkens with the night; the 0.12 leaves a tinted fog some
    // light even then.
    const float light = std::min(Brightness(air.horizon) + 0.12f, 1.f);
    air.fog = Mixed(air.fog, Filtered(0xffffff, fog.tint * light), share);
    // Squaring the share lets density come in later than colour: at 0.5 it has gone a quarter of
    // the way. half must not be 0.
    air.fogDensity = Blend(air.fogDensity, 1 / fog.half, share * share);
    air.fogFrom = Blend(air.fogFrom, fog.from, share);
    air.fogMost = Blend(air.fogMost, Blend(0.8f, 1, fog.veil), share);
    air.veil = Blend(air.veil, fog.veil, share);
    air.banks = Blend(air.banks, air.isRoofed ? 0 : fog.banks, share);
}

// Mixes only what the rows of kDay fill. Fog and the rest start from their defaults, and At, Frame
// and its later steps set them.
Environment Between(const Environment& a, const Environment& b, float t) {
    Environment e;
    e.zenith = Mixed(a.zenith, b.zenith, t);
    e.horizon = Mixed(a.horizon, b.horizon, t);
    e.ground = Mixed(a.ground, b.ground, t);
    e.ambient = Blend(a.ambient, b.ambient, t);
    e.neutral = Blend(a.neutral, b.neutral, t);
    e.cloud = Blend(a.cloud, b.cloud, t);
    e.night = Blend(a.night, b.night, t);
    e.ink = Blend(a.ink, b.ink, t);
    return e;
}

Hour Between(const Hour& a, const Hour& b, float t) {
    return {.at = Blend(a.at, b.at, t),
            .sunFrom = Normalize(Blend(a.sunFrom, b.sunFrom, t)),
            .sunTint = Mixed(a.sunTint, b.sunTint, t),
            .sun = Blend(a.sun, b.sun, t),
            .environment = Between(a.environment, b.environment, t)};
}

} // namespace

Hour Daylight::At(float hour, float indoors) {
    // Finds the first row after the hour. The clamp keeps 24 below the last row, so there is
    // always a next one, and the row at 0 makes next[-1] valid. Rows that share a time are never
    // mixed: at 5.0 the second kRise row is already the last one passed, so the direction jumps
    // from moon to sun while the power is 0.
    const Hour* next =
        std::ranges::upper_bound(kDay, std::clamp(hour, 0.f, 23.999f), {}, &Hour::at);
    const Hour& last = next[-1];
    // At 6.4 the share is 0.6 / 1.2, which puts the sun's power half way from 0.55 to 0.84, at
    // 0.695.
    Hour now = Between(last, *next, (hour - last.at) / (next->at - last.at));
    const float night = now.environment.night;
    Environment& e = now.environment;
    if (indoors > 0) e = Between(e, Between(kRoomByDay, kRoomByNight, night), indoors);
    e.night = night;
    e.fog = Mixed(e.horizon, e.zenith, 0.25f);
    e.fogDensity = Blend(0.0005f, 0.0003f, indoors);
    return now;
}

bool Daylight::IsSunUp(float hour) { return hour >= kRise + kDawn && hour < kSet; }

void Daylight::Created() {
    sun_ = object->Get<Light>();
    if (!sun_) sun_ = object->Add<Light>([](Light& sun) { sun.Shines = Light::Kind::Sun; });
    // Starts at its goal, so that the first frames show no fade.
    indoors_ = IsIndoors;
}

void Daylight::Frame() {
    Game& game = Game::Instance();
    indoors_ = Approach(indoors_, IsIndoors, game.time.RealDelta / kEyeSeconds);
    mist_ = Approach(mist_, IsMisty, game.time.RealDelta / kMistSeconds);
    FollowWeather(game.time.RealDelta);
    const float hour = float(game.clock.Seconds / 3600);
    // In unlit rooms the room colours give way as night comes: at midnight night is 1, the share
    // 0, and the outdoor row is used as it stands.
    Hour now = At(hour, AreRoomsLit ? indoors_ : indoors_ * (1 - At(hour).environment.night));
    Environment& air = now.environment;
    // Has to be set before Thicken, where Lay reads it to keep fog banks out of rooms.
    air.isRoofed = indoors_ > 0.5f;
    if (!AreRoomsLit) FallIntoDarkRooms(now);
    Cloud(now);
    Thicken(air);
    air.ambient *= Dot(Filter, Vec3{1}) / 3;
    air.lamplight = air.isRoofed && AreRoomsLit ? air.night : 0;
    game.visibility.environment = air;
    Shine(now);
    LightWindows(air.night);
}

// Blue moonlight, and panes of it on the floor.
void Daylight::FallIntoDarkRooms(Hour& now) const {
    // Fully indoors at midnight the share is 1: neutral falls to 0.45 of itself, and the moon's
    // power rises from 0.19 to 0.19 * 3.5 = 0.665.
    const float share = indoors_ * now.environment.night;
    now.environment.neutral *= 1 - 0.55f * share;
    now.sun *= 1 + 2.5f * share;
}

// From the street, rooms are bright beyond the reach of the few lamps that are drawn.
void Daylight::LightWindows(float night) {
    // Rounding spares the materials a write for tiny changes of night. Lit rooms never give less
    // than 0, so -1 stays apart from them.
    const float lit = AreRoomsLit ? Rounded(night * Blend(0.6f, 0.3f, indoors_), 2) : -1;
    for (const auto& material : RoomMaterials)
        if (material->Number("_Lit") != lit) material->Set("_Lit", lit);
}

void Daylight::FollowWeather(float seconds) {
    const float step = seconds / kWeatherSeconds;
    overcast_ = Approach(overcast_, IsOvercast, step);
    fogged_ = Approach(fogged_, ChosenFog.has_value(), step);
    dark_ = Approach(dark_, IsPitchDark, step);
    sunShare_ = Approach(sunShare_, SunShare, step);
    haze_ = Approach(haze_, Haze, step);
    // Keeps the last fog once ChosenFog is empty, because fogged_ needs its values while it fades
    // out.
    fog_ = ChosenFog.value_or(fog_);
    if (ChosenFog)
        drift_ = std::fmod(drift_ + fog_.speed * Game::Instance().time.Delta, kDriftRepeats);
}

// The sky keeps a little of the hour's colour, and gives some of the light that it takes from the
// sun.
void Daylight::Cloud(Hour& now) const {
    Environment& e = now.environment;
    // Cloud colours are scaled by the brightness of the horizon, so that they do not glow at
    // night.
    const float light = Brightness(e.horizon) * Blend(0.68f, 1, sunShare_);
    e.zenith = Mixed(e.zenith, Filtered(0xa8bce0, Vec3{light}), overcast_ * 0.9f);
    e.horizon = Mixed(e.horizon, Filtered(0xd0def4, Vec3{light}), overcast_ * 0.85f);
    e.fog = Mixed(e.horizon, e.zenith, Blend(0.25f, 0.4f, overcast_));
    e.cloud = Blend(e.cloud, 1, overcast_);
    e.gloom = overcast_;
    e.ambient *= 1 + Blend(0.5f, 0.15f, indoors_) * overcast_;
    // People switch their lamps on.
    e.night = std::max(e.night, (1 - sunShare_) * 1.3f * (1 - indoors_));
    // The larger of the two counts: cloud and fog together leave 0.35 of the sun, no less than one
    // alone.
    now.sun *= sunShare_ * Blend(1, 0.35f, std::max(overcast_, fogged_));
}

void Daylight::Thicken(Environment& air) const {
    // Each layer goes over those before it. The tunnel's comes last, and at a full share it
    // replaces the colour and density of mist, haze and weather.
    air.fog = Mixed(air.fog, kMist, 0.8f * mist_);
    air.fogDensity = Blend(air.fogDensity, kMistDensity, mist_) + haze_ * kHazeDensity;
    air.fogFrom = Blend(air.fogFrom, kMistFrom, mist_);
    air.fogMost = Blend(air.fogMost, 0.97f, overcast_);
    Lay(fog_, fogged_, air);
    Lay(kTunnelFog, dark_, air);
    air.drift = drift_;
}

void Daylight::Shine(const Hour& now) {
    sun_->Tint = Filtered(now.sunTint, Filter);
    // Without shadows no roof keeps it out.
    sun_->Strength = now.sun * (HasShadows ? 1 : Blend(1, kSunInRooms, indoors_));
    sun_->CastsShadow = HasShadows;
    // sunFrom points towards the sun, so the light has to face the opposite way before SunAside
    // turns it about the vertical.
    object->SetRotation(Turned({0, SunAside, 0}) * Facing(-now.sunFrom));
}
