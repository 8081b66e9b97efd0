#include "kit/characters/camera/CameraState.h"

const std::vector<CameraState>& CameraStates() {
    static const std::vector<CameraState> states = {
        {},
        {.name = "Default_Child", .m_CameraOffset = {0.25f, 0, -3.2f}, .m_VerticalOffset = 0.35f},
        {.name = "Default Horse", .m_CameraOffset = {0.3f, 0, -5.5f}, .m_VerticalOffset = 1.2f},
        {.name = "Default_Giant",
         .m_CameraOffset = {1, 0, -14},
         .m_VerticalOffset = 1.6f,
         .m_CollisionRadius = 0.4f},
        {.name = "Default Small",
         .m_CameraOffset = {0.08f, 0, -1.3f},
         .m_VerticalOffset = 0.12f,
         .m_CollisionRadius = 0.1f},
        {.name = "Swim", .m_CameraOffset = {0, 0, -4.5f}, .m_VerticalOffset = 0.7f},
        {.name = "FreeFall",
         .m_CameraOffset = {0, 0, -6},
         .m_VerticalOffset = 0.5f,
         .m_MinPitchLimit = -70,
         .m_MaxPitchLimit = 85,
         .m_FieldOfView = 60},
        {.name = "Zoom",
         .m_CameraOffset = {0.45f, 0, -1.6f},
         .m_VerticalOffset = 0.55f,
         .m_FieldOfView = 30},
    };
    return states;
}
