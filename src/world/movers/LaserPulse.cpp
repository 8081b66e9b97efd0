/*
 * Works out width and texture offset from the time alone, so nothing is lost while the beam is out
 * of view and skipped.
 */
#include "world/movers/LaserPulse.h"

#include "engine/Game.h"
#include "engine/render/MeshRenderer.h"

void LaserPulse::Frame() {
    auto* beam = object->Get<MeshRenderer>();
    if (!beam || !beam->IsSeen()) return;
    const double now = Game::Instance().time.Now, swell = m_MaxWidth - m_MinWidth;
    // The remainder lies between minus and plus swell, and its absolute value goes up and down
    // evenly. With the defaults, swell is 0.4: after one second 0.5 becomes -0.3, and the width is
    // 0.6.
    if (swell > 0)
        SetWidth(m_MinWidth + float(std::abs(std::remainder(now * m_PulseSpeed, 2 * swell))));
    const auto along = float(std::fmod(now * m_ScrollSpeed, 1));
    if (const auto& material = beam->OwnMaterial())
        material->Set("_MainTexOffset", Vec4{along, 0, 0, 0});
}

void LaserPulse::SetWidth(float width) {
    object->SetLocalScale({width, width, object->LocalScale().z});
}
