/*
 * Moves one value between 0 and 2: the first half scales the pack up, the second opens its lid.
 * The fire starts when the value arrives at 2, and stops as soon as closing begins.
 */
#include "vehicles/flight/JetPackOpenClose.h"

#include "engine/Game.h"
#include "engine/render/MeshRenderer.h"
#include "vehicles/flight/JetPackFire.h"

namespace {

constexpr float kPace = 6; // stages a second

} // namespace

void JetPackOpenClose::Created() {
    m_skin = object->GetBelow<MeshRenderer>();
    Show();
}

void JetPackOpenClose::CloseStart() {
    isOpening_ = false;
    if (m_JetPackFire) m_JetPackFire->AnimeStop();
}

void JetPackOpenClose::Frame() {
    const float goal = isOpening_ ? 2 : 0;
    if (value == goal) return;
    value = Approach(value, goal, kPace * Game::Instance().time.Delta);
    Show();
    if (value == 2 && m_JetPackFire) m_JetPackFire->AnimeStart();
}

void JetPackOpenClose::Show() {
    // At 1.5 the pack has its full size and its lid is half open.
    object->SetLocalScale(Vec3{std::clamp(value, 0.001f, 1.f)});
    if (m_skin) m_skin->SetShape("open", 100 * std::max(value - 1, 0.f));
}
