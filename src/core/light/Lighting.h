// What the hour, the options and events do to the town's light: lamps, fog, and the light of rooms.
// All but an event's fade follows from the clock, so that it is right after any jump in time.
#pragma once

#include "engine/objects/Object.h"
#include "math/Bounds.h"
#include "math/Color.h"

class Daylight;

class Lighting : public ComponentOf<Lighting> {
public:
    Ref<Daylight> m_light;
    std::vector<Ref<Object>> Lights_Night;    // shine from 18:00 to 04:00
    std::vector<Ref<Object>> Lights_Midnight; // shine in the night's fog
    std::vector<Ref<Object>> Lights_Room;     // shine unless the player wants rooms dark
    std::vector<Ref<Object>> Lights_School;   // likewise, but not at night
    std::vector<Bounds> Rooms, SchoolRooms;
    Ref<Object> SpotLightShow; // of whatever show the player is at; there is one for the town

    // An event tints and dims the light of the hour, which white leaves as it is. The speed is the
    // share of the way that is gone in a second. A lit room outshines it, and leaving one ends it.
    void LightUpDown(Color color, float speed);
    void LightReset(float speed) { LightUpDown(kWhite, speed); }
    bool LightChanged() const { return LightChangeColor != kWhite; }
    void SpotLightVisible(Vec3 stage); // onto that place; the lamps of the room are out meanwhile
    void SpotLightUnVisible();

    bool isMidnightOn() const; // the night's fog lies over the town
    bool IsInRoom(Vec3 point) const;

    void FollowTheDay();
    void Advance();

private:
    static constexpr Color kWhite = 0xffffff;

    bool IsIn(const std::vector<Bounds>& rooms) const;
    void RoomLight();
    void Fade();

    Color LightChangeColor = kWhite;
    float LightChangeSpeed = 1;
    bool LightRoomON = false;
    Vec3 eye_; // a frame ago
};
