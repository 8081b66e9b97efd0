/*
 * Derives the texture's offset from the time and keeps only the fraction, so that it stays small:
 * 3 seconds at 0.5 give 1.5, hence 0.5.
 */
#include "world/movers/AnimatedUVs.h"

#include "engine/Game.h"
#include "engine/render/MeshRenderer.h"

void AnimatedUVs::Frame() {
    const auto gone = [](float speed) {
        return float(std::fmod(Game::Instance().time.Now * speed, 1));
    };
    if (const auto& material = object->Get<MeshRenderer>()->OwnMaterial())
        material->Set("_MainTexOffset", Vec4{gone(speedx), gone(speedY), 0, 0});
}
