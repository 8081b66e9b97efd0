#include "kit/characters/camera/ClearView.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/camera/CameraController.h"

namespace {

constexpr float kSteps = 16;    // each one gives the figure's surfaces a new material
constexpr float kGirth = 0.25f; // from the middle of chest or head to what shows

void Dissolve(Object* figure, float share) {
    if (!figure) return;
    for (MeshRenderer* renderer : figure->GetAllBelow<MeshRenderer>()) {
        if (renderer->Override().Number("_Fade") == share) continue;
        Properties values = renderer->Override();
        if (share > 0)
            values.Set("_Fade", share);
        else
            values.Remove("_Fade");
        renderer->SetOverride(values);
    }
}

} // namespace

void ClearView::Note(std::vector<Near>& near, Object* figure, float distance) const {
    const float share = std::round(Ramp(From, To, distance) * kSteps) / kSteps;
    if (!figure || share == 0) return;
    const auto known =
        std::ranges::find(near, figure, [](const Near& n) { return n.figure.Get(); });
    if (known == near.end())
        near.push_back({figure, share});
    else
        known->share = std::max(known->share, share);
}

// Its colliders may be off, as on a seat.
void ClearView::NoteFollowed(std::vector<Near>& near) const {
    const auto* camera = object->Get<CameraController>();
    if (!camera || !camera->Character()) return;
    for (const Ref<Object>& part : {camera->FadeTransform, camera->DeathAnchor}) {
        if (!part) continue;
        const float away = Distance(object->Position(), part->Position());
        Note(near, camera->Character(), away / camera->Character()->WorldScale().y - kGirth);
    }
}

void ClearView::LateFrame() {
    const Vec3 lens = object->Position();
    std::vector<Near> near;
    NoteFollowed(near);
    const uint32_t people = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Ragdoll);
    for (const Collider* body :
         Game::Instance().physics.OverlapSphere(lens, From, {.mask = people}))
        if (const auto* animator = body->object->GetAbove<Animator>())
            Note(near, animator->object.Get(), Distance(body->ClosestPoint(lens), lens));
    for (const Near& before : near_)
        if (std::ranges::find(near, before.figure.Get(),
                              [](const Near& n) { return n.figure.Get(); }) == near.end())
            Dissolve(before.figure.Get(), 0);
    for (const Near& now : near) Dissolve(now.figure.Get(), now.share);
    near_ = std::move(near);
}

void ClearView::Disabled() {
    for (const Near& before : near_) Dissolve(before.figure.Get(), 0);
    near_.clear();
}
