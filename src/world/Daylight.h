// The light of the town through the day: it moves the sun, the sky and the air with the clock.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Environment.h"

#include <optional>

class Light;
class Material;

class Daylight : public ComponentOf<Daylight> {
public:
    bool IsIndoors = false;  // the eye takes a moment to get used to a room, and to the street
    bool AreRoomsLit = true; // else they are as dark as the night outside
    bool IsMisty = false;    // it takes a moment to rise and to lift
    Vec3 Filter{1};          // over sun and daylight, not over the sky: red, green and blue, 0..1
    float SunAside = 0;      // degrees from its course
    bool HasShadows = true;
    std::vector<std::shared_ptr<Material>> RoomMaterials;

    // The weather. Each takes a moment to come and to go.
    struct Fog {
        Vec3 tint;                  // by day: red, green and blue, 0..1
        float from, half;           // metres: where it begins, and how much of it hides a half
        float veil = 1;             // of the sky
        float banks = 0, speed = 0; // their density, and metres a second
    };
    bool IsOvercast = false;
    float SunShare = 1;
    float Haze = 0; // 1 in a downpour
    std::optional<Fog> ChosenFog;
    bool IsPitchDark = false; // in a tunnel

    void GetUsedAtOnce() { indoors_ = IsIndoors; } // to what a jump shows

    void Created() override;
    void Frame() override;

    struct Hour {
        float at; // of the day; 0..24
        Vec3 sunFrom;
        Color sunTint;
        float sun; // its strength
        Environment environment;
    };
    static Hour At(float hour, float indoors = 0); // 1: in a room
    static bool IsSunUp(float hour);

private:
    void FollowWeather(float seconds);
    void FallIntoDarkRooms(Hour& now) const;
    void Cloud(Hour& now) const;
    void Thicken(Environment& air) const;
    void LightWindows(float night);
    void Shine(const Hour& now);

    Ref<Light> sun_;
    float indoors_ = 0, mist_ = 0;
    float overcast_ = 0, sunShare_ = 1, haze_ = 0, fogged_ = 0, dark_ = 0, drift_ = 0;
    Fog fog_{{}, 0, 1}; // the last one chosen
};
