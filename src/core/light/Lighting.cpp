/*
 * Works out the light of the town from the clock, the options and events. FollowTheDay switches
 * the lamps and hands mist, shadows and the sun's angle to the daylight, while Advance does what
 * changes from frame to frame. In it RoomLight has to come before Fade: it finds out whether a lit
 * room outshines the event, and Fade picks its goal and speed by that. Both use m_light unchecked,
 * so Advance returns early without one.
 */
#include "core/light/Lighting.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Visibility.h"
#include "persistence/settings/SettingManager.h"
#include "world/Daylight.h"

#include <algorithm>

namespace {

constexpr float kSunStep = 40;    // degrees
constexpr float kJump = 5;        // metres: no eye goes that far in a frame
constexpr Vec3 kChest{0, 1, 0};   // above the feet
constexpr Vec3 kRigged{0, 9, -2}; // the spotlight, above the middle of the stage

// Nobody is left at school.
bool IsSchoolDark() {
    const double now = System().clock->GameTime();
    return now < At(6) || now > At(20);
}

void Switch(const std::vector<Ref<Object>>& lights, bool on) {
    for (const Ref<Object>& light : lights)
        if (light) light->SetActive(on);
}

bool IsTimeForRoomLight() {
    const double now = System().clock->GameTime();
    return now < At(7) || now > At(16);
}

} // namespace

void Lighting::LightUpDown(Color color, float speed) {
    LightChangeColor = color;
    LightChangeSpeed = speed;
}

void Lighting::SpotLightVisible(Vec3 stage) {
    if (!SpotLightShow) {
        SpotLightShow = object->AddChild("SpotLightShow");
        SpotLightShow->Add<Light>([](Light& light) {
            light.Shines = Light::Kind::Spot;
            light.Tint = 0xfff0d0;
            light.Strength = 160;
            light.Reach = 22;
            light.Angle = 62;
        });
    }
    // From 9 metres up and 2 behind, it faces along (0, -9, 2), which leads straight back to the
    // stage.
    SpotLightShow->SetPose(stage + kRigged, Facing(-kRigged));
    SpotLightShow->SetActive(true);
}

void Lighting::SpotLightUnVisible() {
    if (SpotLightShow) SpotLightShow->SetActive(false);
}

bool Lighting::isMidnightOn() const {
    return SettingManager::Chosen().MidnightFog && System().clock->isMidnight();
}

void Lighting::FollowTheDay() {
    const Settings& chosen = SettingManager::Chosen();
    Switch(Lights_Night, System().clock->isNight());
    Switch(Lights_Midnight, isMidnightOn());
    Switch(Lights_Room, chosen.RoomLight);
    Switch(Lights_School, chosen.RoomLight && !IsSchoolDark());
    // The lamps above do not need the daylight, so they are switched even without it.
    if (!m_light) return;
    m_light->IsMisty = isMidnightOn();
    m_light->HasShadows = chosen.Shadow;
    m_light->SunAside = float(chosen.ShadowAngle) * kSunStep;
}

void Lighting::Advance() {
    if (!m_light) return;
    RoomLight();
    Fade();
}

bool Lighting::IsInRoom(Vec3 point) const {
    return std::ranges::any_of(Rooms, [&](const Bounds& room) { return room.Has(point); });
}

// The player or the eye: in a doorway one of the two is still in a room, or already.
bool Lighting::IsIn(const std::vector<Bounds>& rooms) const {
    const Camera* camera = Game::Instance().visibility.Main();
    return std::ranges::any_of(rooms, [&](const Bounds& room) {
        return room.Has(System().cPos + kChest) || (camera && room.Has(camera->object->Position()));
    });
}

void Lighting::RoomLight() {
    m_light->IsIndoors = IsIn(Rooms);
    const Camera* camera = Game::Instance().visibility.Main();
    const Vec3 eye = camera ? camera->object->Position() : System().cPos;
    // eye_ is replaced in the same step, so a jump counts in one frame only.
    if (Distance(std::exchange(eye_, eye), eye) > kJump) m_light->GetUsedAtOnce();
    m_light->AreRoomsLit =
        SettingManager::Chosen().RoomLight && !(IsSchoolDark() && IsIn(SchoolRooms));
    const bool isShow = SpotLightShow && SpotLightShow->IsActive();
    const bool isLit =
        m_light->IsIndoors && m_light->AreRoomsLit && IsTimeForRoomLight() && !isShow;
    // Only a change from lit to unlit that ends outdoors clears the event. When a show or the hour
    // puts the light out while the player is still in a room, the event's tint returns.
    if (std::exchange(LightRoomON, isLit) && !m_light->IsIndoors) LightReset(1);
}

void Lighting::Fade() {
    const Vec3 goal = Channels(LightRoomON ? kWhite : LightChangeColor);
    const float speed = LightRoomON ? 1 : LightChangeSpeed;
    Vec3& now = m_light->Filter;
    // This is a share of what remains, so the change slows towards its goal: 0.02 seconds at speed
    // 0.5 take 1 percent. The limit of 1 keeps a long frame from going past it.
    now = Blend(now, goal, std::min(Game::Instance().time.Delta * speed, 1.f));
    if (Distance(now, goal) < 0.002f) now = goal; // it would never quite arrive
}
