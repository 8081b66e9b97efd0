/*
 * Keeps a table of named states, each with a function that writes into the CameraState it is
 * given; ApplyCameraState looks the name up and runs it. The states for a body replace everything,
 * while the others scale, shift or set single values of what is already there. So a body's state
 * has to be applied first, or it wipes out the changes.
 */
#include "kit/characters/camera/CameraState.h"

namespace {

// Figures are 1.2 to 1.8 m tall, giants four times and small ones a fifth of that.
constexpr struct {
    std::string_view name;
    void (*apply)(CameraState&);
} kStates[] = {
    {"Default", [](CameraState& s) { s = {}; }},
    {"Default_Child",
     [](CameraState& s) {
         // Fields not named here go back to the defaults of CameraState, as with a field of view
         // of 48.
         s = {.m_CameraOffset = {0.25f, 0, -3.2f}, .m_VerticalOffset = 0.35f};
     }},
    {"Default Horse",
     [](CameraState& s) {
         s = {.m_CameraOffset = {0.3f, 0, -5.5f}, .m_VerticalOffset = 0.35f};
     }},
    {"Default_Giant",
     [](CameraState& s) {
         s = {.m_CameraOffset = {1, 0, -14}, .m_VerticalOffset = 1.6f, .m_CollisionRadius = 0.4f};
     }},
    {"Default Small",
     [](CameraState& s) {
         s = {.m_CameraOffset = {0.08f, 0, -1.3f},
              .m_VerticalOffset = 0.12f,
              .m_CollisionRadius = 0.1f};
     }},
    // In water the view stays well above the body.
    {"Swim",
     [](CameraState& s) {
         s.m_CameraOffset.z *= 1.15f;
         s.m_VerticalOffset *= 1.5f;
         s.m_MinPitchLimit = 16;
     }},
    {"Dive",
     [](CameraState& s) {
         s.m_CameraOffset.x *= 3;
         s.m_CameraOffset.z *= 0.8f;
         s.m_VerticalOffset *= 3;
         s.m_MinPitchLimit = 7;
         s.m_FieldOfView = 64;
     }},
    {"Fly",
     [](CameraState& s) {
         s.m_CameraOffset.z *= 1.35f;
         s.m_MinPitchLimit = -60;
         s.m_MaxPitchLimit = 80;
         s.m_FieldOfView = 56;
     }},
    {"FreeFall",
     [](CameraState& s) {
         s.m_CameraOffset.z *= 1.5f;
         s.m_MoveSmoothing = 0.03f;
         s.m_MinPitchLimit = -70;
         s.m_MaxPitchLimit = 85;
         s.m_FieldOfView = 60;
     }},
    // So that both are to be seen.
    {"Beside Giant",
     [](CameraState& s) {
         s.m_CameraOffset.z *= 2.2f;
         s.m_VerticalOffset += 1.3f;
     }},
    {"Zoom",
     [](CameraState& s) {
         // On "Default" this gives 0.66 to the side and 2.31 behind; applied twice, it would
         // multiply twice.
         s.m_CameraOffset.x *= 2.2f;
         s.m_CameraOffset.z *= 0.6f;
         // A view already narrower stays so: 48 becomes 28, but the 9 of "Scope" remains.
         s.m_FieldOfView = std::min(s.m_FieldOfView, 28.f);
     }},
    {"Scope", [](CameraState& s) { s.m_FieldOfView = 9; }},
};

} // namespace

bool ApplyCameraState(std::string_view name, CameraState& to) {
    for (const auto& state : kStates)
        if (state.name == name) {
            state.apply(to);
            return true;
        }
    // An unknown name leaves the state as it was.
    return false;
}
