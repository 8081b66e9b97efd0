// What pupils play with.
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"

namespace {

constexpr float kRadius = 0.12f;         // metres
constexpr Vec3 kPalm{-0.07f, -0.03f, 0}; // of the left hand
constexpr float kLeavesHand = 0.5f;      // of the clip; at its end the ball is back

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

// Upright in the left hand, towards the target.
class DrawnBow : public ComponentOf<DrawnBow> {
public:
    Ref<Animator> Player;

    void LateFrame() override {
        const Object* hand = Player ? Player->Bone(HumanBone::LeftHand) : nullptr;
        if (hand) object->SetPose(hand->ToWorld(kPalm), Player->object->Rotation());
    }
};

// It follows its player until the next job begins.
template <class Gear> void Give(CharacterAI& ai, HumanBone bone, const char* path) {
    const Object* original = Game::Instance().resources.Find(path);
    Object* hand = ai.m_Animator ? ai.m_Animator->Bone(bone) : nullptr;
    if (!original || !hand) return;
    Object& thing = Game::Instance().world.Copy(*original, {.parent = hand});
    for (Collider* shape : thing.GetAllBelow<Collider>(Among::All)) shape->SetEnabled(false);
    thing.Add<Gear>().Player = ai.m_Animator;
    SetWillDestroyObj(ai, thing);
}

} // namespace

Then Dribble(CharacterAI& ai) {
    Give<BouncingBall>(ai, HumanBone::RightHand, "Scene/Basketball");
    return Then::GoOn;
}

void TakeBow(CharacterAI& ai) { Give<DrawnBow>(ai, HumanBone::LeftHand, "Scene/Bow"); }
