/*
 * Hands the mesh only the weights that changed since the last frame, so that a shape the animator
 * leaves alone keeps what the game gave it.
 */
#include "kit/models/ShapePlayer.h"

#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"

void ShapePlayer::LateFrame() {
    MeshRenderer* mesh = object->Get<MeshRenderer>();
    if (!mesh || !Mover) return;
    const std::span<const float> now = Mover->Shapes();
    last_.resize(now.size());
    for (size_t i = 0; i < now.size(); ++i)
        if (now[i] != std::exchange(last_[i], now[i]))
            mesh->SetShape(Mover->States->shapes[i], now[i]);
}
