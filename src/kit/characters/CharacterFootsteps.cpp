#include "kit/characters/CharacterFootsteps.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "kit/characters/CharacterController.h"
#include "kit/figures/Gait.h"

void CharacterFootsteps::Frame() {
    const auto* controller = object->Get<CharacterController>();
    const auto* gait = object->Get<Gait>(); // it knows who is only carried along
    if (!controller || !gait || !controller->m_Grounded) return;
    Game& game = Game::Instance();
    way_ += gait->Speed() * game.time.Delta;
    if (way_ < StepLength * std::clamp(gait->Speed() / 1.5f, 0.8f, 1.9f)) return;
    way_ = 0;
    ++Taken;
    const Object* ground = controller->Ground();
    const bool isWood = ground && ground->tag == kWood;
    game.audio.PlayAt(isWood ? "StepWood" : "StepHard", object->Position(), Volume);
}
