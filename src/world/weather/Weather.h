// The weather as the player sets it: sky, rain, snow, rainbow and fog. Nothing of it is saved.
#pragma once

#include "core/Manager.h"
#include "engine/render/Material.h"
#include "world/weather/RoofMap.h"

class Daylight;
class Precipitation;

class Weather : public ManagerOf<Weather> {
public:
    enum Rain { NoRain, WetGround, Cloudy, LightRain, MediumRain, HeavyRain };
    enum Snow { NoSnow, LightSnow, HeavySnow };
    static constexpr Vec3 kRainbowPos{0, -12.8f, -204.2f};
    static constexpr float kMostFogDistance = 5, kFogSpeedStep = 0.03f;

    Ref<Daylight> m_light;
    std::vector<std::shared_ptr<Material>> RainEffectMaterials; // of all under the open sky

    Ref<Precipitation> RainObj, SnowObj;    // never both
    int RainNow = NoRain, SnowNow = NoSnow; // as it was set last
    Ref<Object> RainbowObj;
    void SetRain(int rtype);
    void SetSnow(int rtype);
    void SetRainbow(int rtype); // 0 takes it away, 1 makes it
    void SetRainbowPos(float x, float y, float z, bool add);
    void RainbowResetPos(); // as far from the player as it is at first from the world's middle

    // There is one fog at a time: the even one, or the "real" one, which drifts. They share the
    // colour, and changing a distance switches that fog on.
    enum class Fog { None, Even, Real };
    Fog FogNow = Fog::None;
    int FogColorNum = 0;
    float FogDistance = 0, RealFogDistance = 0; // steps, from 0
    float RealFogSpeed = 2 * kFogSpeedStep;
    void FogOFF() { SetFog(Fog::None); }
    void FogONOFF(bool on) { on ? SetFog(Fog::Even) : FogOFF(); }
    void RealFogONOFF(bool on) { on ? SetFog(Fog::Real) : FogOFF(); }
    void SetFogDistance(float d);
    void SetRealFogDistance(float d);
    void SetFogColorChange(bool up);
    void ReafFogSpeed(bool up);

    void Created() override { ResetGlossMate(); }
    void Frame() override;

private:
    void Fall(Ref<Precipitation>& what, const char* resource, float intensity);
    void SetSky(bool isCloudy, float sun);
    void SetGround(float metallic, float glossiness);
    void ResetGlossMate();
    void SetAll(std::string_view name, float value);
    void SetFog(Fog fog);
    void KeepDryBelowRoofs();

    float lying_ = 0;  // snow, 0..1
    float rained_ = 0; // seconds
    static constexpr float kRoofGap = 1.2f;
    RoofMap roofs_{128, kRoofGap};
    const std::shared_ptr<TextureData> picture_ = std::make_shared<TextureData>(); // of them
};
