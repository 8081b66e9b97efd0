#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"

namespace {

constexpr float kRadius = 0.12f;    // metres
constexpr float kLeavesHand = 0.5f; // of the clip; at its end the ball is back

// Between the hand and the floor, in time with its player's clip.
class BouncingBall : public ComponentOf<BouncingBall> {
public:
    Ref<Animator> Player;

    void LateFrame() override {
        const Object* hand = Player ? Player->Bone(HumanBone::RightHand) : nullptr;
        if (!hand) return;
        const float time = Player->NormalizedTime(AnimationLayer::UpperBody);
        const float flies = (time - std::floor(time) - kLeavesHand) / (1 - kLeavesHand);
        const float share = flies > 0 ? std::abs(1 - 2 * flies) : 1; // of the way up to the hand
        Vec3 at = hand->Position() + Player->object->Forward() * 0.06f;
        at.y = Blend(Player->object->Position().y + kRadius, at.y - kRadius, share);
        object->SetPosition(at);
    }
};

} // namespace

Then Dribble(CharacterAI& ai) {
    const Object* original = Game::Instance().resources.Find("Scene/Basketball");
    Object* hand = ai.m_Animator ? ai.m_Animator->Bone(HumanBone::RightHand) : nullptr;
    if (!original || !hand) return Then::GoOn;
    Object& ball = Game::Instance().world.Copy(*original, {.parent = hand});
    ball.Add<BouncingBall>().Player = ai.m_Animator;
    SetWillDestroyObj(ai, ball);
    return Then::GoOn;
}
