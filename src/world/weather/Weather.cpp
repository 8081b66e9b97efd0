/*
 * Holds the weather that the player chose and passes it on to the light, the ground's materials
 * and the falling objects. The setters act at once: they record the choice, make or remove objects
 * and set sky and ground. Frame does what takes time, such as snow that settles or melts. Rain and
 * snow shut each other out, so starting one also clears the other's number and object.
 */
#include "world/weather/Weather.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "math/Numbers.h"
#include "world/Daylight.h"
#include "world/weather/Precipitation.h"
#include "world/weather/WeatherTemplates.h"

namespace {

constexpr std::string_view GlossSetMate[] = {"jimen03", "jimen04"}; // never quite matt
constexpr float kWet = 0.8f, kDimSun = 0.5f;
constexpr float kSettleSeconds = 6; // of snow, and to melt
constexpr float kRingsRepeat = 600; // seconds

// Far brighter than white: a little of one, mixed into the picture, drowns all else.
constexpr Vec3 fogcolor[] = {{130, 130, 130}, {191, 0, 0},   {0, 191, 0},
                             {0, 0, 191},     {130, 0, 130}, {130, 130, 0},
                             {0, 130, 130},   {100, 30, 30}, {0, 0, 0}};
constexpr int kFogColors = int(std::size(fogcolor)), kWhite = 0, kBlack = 8;
constexpr Color fogprofile[kFogColors] = {0xd8dde4, 0xe07870, 0x84d08c, 0x7890e4, 0xc084dc,
                                          0xe0d478, 0x7cd4d8, 0xe8b0b4, 0x30303a};

Daylight::Fog EvenFog(int color, float distance) {
    const float start = distance * 0.5f;
    // Black has no brightest channel to divide by, so it gets a reach of its own.
    if (color == kBlack)
        return {.tint = {}, .from = start, .half = (distance * 10 + 10 - start) / 2};
    const float end = distance * 200 + (color == kWhite ? 3000 : 2000);
    const Vec3 raw = fogcolor[color];
    // The brighter the colour, the shorter the reach. White at distance 1 goes from 0.5 to 3200;
    // divided by 130 and halved, that is about 12.3. The tint's strongest channel becomes 0.9, so
    // that red gives 0.9, 0.3, 0.3.
    const float overflow = std::max({raw.x, raw.y, raw.z});
    return {.tint = Vec3{0.3f} + raw * (0.6f / overflow),
            .from = start,
            .half = (end - start) / overflow / 2};
}

// From distance 0 to 5, the start moves from 2 to 17 and half from 60 to 185.
Daylight::Fog RealFog(int color, float distance, float speed) {
    return {.tint = Channels(fogprofile[color]),
            .from = 2 + distance * 3,
            .half = 60 + distance * 25,
            .banks = 0.09f / (1 + distance * 0.5f),
            .speed = speed * 30};
}

Object& Make(const char* resource) {
    Game& game = Game::Instance();
    return game.world.Copy(*Ref(game.resources.Find(resource)));
}

void Remove(Ref<Precipitation>& what) {
    if (what) what->object->Destroy();
    what = {};
}

} // namespace

void Weather::SetRain(int rtype) {
    RainNow = rtype;
    if (rtype != NoRain) {
        SnowNow = NoSnow;
        // Not through SetSnow, which would also open the sky and dry the ground.
        Remove(SnowObj);
    }
    // Relies on the order of the enum, where the kinds that fall come last.
    if (rtype >= LightRain) {
        Fall(RainObj, RainRes, rtype == LightRain ? 0.1f : rtype == MediumRain ? 0.5f : 1);
        return SetGround(kWet, kWet);
    }
    Remove(RainObj);
    if (rtype == WetGround) return SetGround(kWet, kWet);
    ResetGlossMate();
    if (rtype == Cloudy) m_light->IsOvercast = true;
    if (rtype == NoRain && !SnowObj) SetSky(false, 1);
}

void Weather::SetSnow(int rtype) {
    SnowNow = rtype;
    if (rtype != NoSnow) RainNow = NoRain;
    if (rtype != NoSnow) {
        Remove(RainObj);
        Fall(SnowObj, SnowRes, rtype == LightSnow ? 0.5f : 1);
        SetGround(0, 0.6f);
    } else if (SnowObj) {
        // Reached only if snow was there; otherwise rain keeps its clouds and wet ground.
        Remove(SnowObj);
        SetSky(false, 1);
        ResetGlossMate();
    }
}

void Weather::Fall(Ref<Precipitation>& what, const char* resource, float intensity) {
    // A change of strength keeps the object, so that drops and sound go on unbroken.
    if (!what) what = Make(resource).Get<Precipitation>();
    what->Intensity = intensity;
    SetSky(true, kDimSun);
}

void Weather::SetSky(bool isCloudy, float sun) {
    m_light->IsOvercast = isCloudy;
    m_light->SunShare = sun;
}

void Weather::SetRainbow(int rtype) {
    if (rtype > 0) {
        if (!RainbowObj) RainbowObj = Make(RainbowRes);
        RainbowObj->SetPosition(kRainbowPos);
        SetGround(kWet, kWet);
    } else if (rtype == 0) {
        if (RainbowObj) std::exchange(RainbowObj, {})->Destroy();
        if (!RainObj) ResetGlossMate();
    }
}

void Weather::SetRainbowPos(float x, float y, float z, bool add) {
    if (!RainbowObj) SetRainbow(1);
    RainbowObj->SetPosition(Vec3{x, y, z} + (add ? RainbowObj->Position() : Vec3{}));
}

void Weather::RainbowResetPos() {
    const Vec3 at = System().cPos + kRainbowPos;
    SetRainbowPos(at.x, at.y, at.z, false);
}

void Weather::SetAll(std::string_view name, float value) {
    // Frame comes here each time, so a material is written to only when its number changes.
    for (const auto& material : RainEffectMaterials)
        if (!material->Has(name) || material->Number(name) != value) material->Set(name, value);
}

void Weather::SetGround(float metallic, float glossiness) {
    SetAll("_Metallic", metallic);
    SetAll("_Glossiness", glossiness);
}

void Weather::ResetGlossMate() {
    SetGround(0, 0);
    for (const auto& material : RainEffectMaterials)
        if (std::ranges::count(GlossSetMate, material->name)) material->Set("_Glossiness", 0.2f);
}

void Weather::SetFog(Fog fog) {
    FogNow = fog;
    // ChosenFog is worked out from the numbers as they are now, hence the setters that change one
    // end by coming here. None leaves it empty.
    m_light->ChosenFog.reset();
    if (fog == Fog::Even) m_light->ChosenFog = EvenFog(FogColorNum, FogDistance);
    if (fog == Fog::Real) m_light->ChosenFog = RealFog(FogColorNum, RealFogDistance, RealFogSpeed);
}

void Weather::SetFogDistance(float d) {
    FogDistance = std::clamp(FogDistance + d, 0.f, kMostFogDistance);
    SetFog(Fog::Even);
}

void Weather::SetRealFogDistance(float d) {
    RealFogDistance = std::clamp(RealFogDistance + d, 0.f, kMostFogDistance);
    SetFog(Fog::Real);
}

void Weather::SetFogColorChange(bool up) {
    // Going down adds 8 instead of taking 1, so that the remainder is never negative: 0 turns to
    // 8, and 8 goes up to 0.
    FogColorNum = (FogColorNum + (up ? 1 : kFogColors - 1)) % kFogColors;
    SetFog(FogNow == Fog::None ? Fog::Even : FogNow);
}

void Weather::ReafFogSpeed(bool up) {
    // Rounded, so that the errors of many small steps do not add up. Unlike a change of distance,
    // this leaves a fog that is off as it is.
    RealFogSpeed = std::max(Rounded(RealFogSpeed + (up ? kFogSpeedStep : -kFogSpeedStep), 2), 0.f);
    SetFog(FogNow);
}

void Weather::KeepDryBelowRoofs() {
    const Visibility& seen = Game::Instance().visibility;
    // Moving the map can cost thousands of ray casts, so it rests while the ground is neither wet
    // nor snowy.
    const bool isShown = std::ranges::any_of(RainEffectMaterials, [](const auto& material) {
        return material->Number("_Metallic") > 0 || material->Number("_Snow") > 0;
    });
    if (!isShown || !seen.isLookedAt || !seen.Main()) return;
    if (!roofs_.MoveTo(seen.Main()->object->Position())) return;
    roofs_.PaintWide(*picture_);
    // PaintWide takes the lowest of a point and its next ones, which shifts the picture by half a
    // gap, here 0.6 metres.
    const Vec3 middle = roofs_.Middle() + Vec3{0.5f, 0, 0.5f} * kRoofGap;
    for (const auto& material : RainEffectMaterials) {
        material->Set("_Roofs", picture_);
        material->Set("_Roofed", Vec4{middle, roofs_.Width()});
    }
}

void Weather::Frame() {
    const float seconds = Game::Instance().time.Delta, step = seconds / kSettleSeconds;
    // Light snow settles to 0.65, heavy to 1; at 6 seconds for the whole way, that takes 3.9 and
    // 6.
    const float snow = SnowObj ? 0.3f + 0.7f * SnowObj->Intensity : 0;
    lying_ = Approach(lying_, snow, step);
    rained_ = RainObj ? std::fmod(rained_ + seconds, kRingsRepeat) : 0;
    // Set before KeepDryBelowRoofs, which reads the snow back from the materials.
    SetAll("_Snow", lying_);
    SetAll("_Rain", rained_);
    KeepDryBelowRoofs();
    m_light->Haze = RainObj ? RainObj->Intensity : SnowObj ? 2 * SnowObj->Intensity : 0;
}
