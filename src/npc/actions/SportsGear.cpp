// What pupils play with.
#include "actions/RigidbodyCharacterController.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "events/gym/BasketManager.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/school/StudentManager.h"

namespace {

constexpr float kRadius = 0.12f;         // metres
constexpr Vec3 kPalm{-0.07f, -0.03f, 0}; // of the left hand
constexpr float kLeavesHand = 0.5f;      // of the clip; at its end the ball is back

// It follows the hand in which it was put, in time with the clip.
class Gear : public ComponentOf<Gear> {
public:
    // The animator of whoever holds the thing. It is set right after the component is added, and
    // until then LateFrame does nothing.
    Ref<Animator> Player;

    void LateFrame() override {
        if (!Player) return;
        const float time = Player->NormalizedTime(AnimationLayer::UpperBody);
        // The time counts whole rounds of the clip as well, so 2.3 becomes 0.3. The parent is
        // taken for the hand, so the thing has to stay attached to it.
        Follow(*object->Parent(), time - std::floor(time));
    }

protected:
    virtual void Follow(const Object& /*hand*/, float /*time: 0..1*/) {}
};

// Between the hand and the floor.
class BouncingBall : public ComponentOf<BouncingBall, Gear> {
    void Follow(const Object& hand, float time) override {
        // Up to half of the clip this is not above 0 and the ball stays at the hand. At 0.625 it
        // is 0.25 and the share 0.5, halfway down; at 0.75 the share is 0, on the floor; at 1 it
        // is back at 1.
        const float flies = (time - kLeavesHand) / (1 - kLeavesHand);
        const float share = flies > 0 ? std::abs(1 - 2 * flies) : 1; // of the way up to the hand
        Vec3 at = hand.Position() + Player->object->Forward() * 0.06f;
        // The radius keeps the ball on top of the floor at the lowest point and below the hand at
        // the highest. The floor is taken to be at the height of the holder's own position.
        at.y = Blend(Player->object->Position().y + kRadius, at.y - kRadius, share);
        object->SetPosition(at);
    }
};

// Upright, towards the target.
class DrawnBow : public ComponentOf<DrawnBow, Gear> {
    void Follow(const Object& hand, float) override {
        // The place comes from the hand but the rotation from the whole body, so a turn of the
        // wrist does not tilt the bow.
        object->SetPose(hand.ToWorld(kPalm), Player->object->Rotation());
    }
};

Object* HandOf(const CharacterAI& ai, HumanBone bone) {
    return ai.m_Animator ? ai.m_Animator->Bone(bone) : nullptr;
}

// The shapes are switched off, those of children included, so that a thing in the hand collides
// with nothing. Returns the same object, so that a component can be added in one go.
Object& UntilNextJob(CharacterAI& ai, Object& thing) {
    for (Collider* shape : thing.GetAllBelow<Collider>(Among::All)) shape->SetEnabled(false);
    SetWillDestroyObj(ai, thing);
    return thing;
}

// Null if the path leads to nothing or there is no such hand. The copy becomes a child of the
// hand, which Gear relies on.
Object* Give(CharacterAI& ai, HumanBone bone, const char* path) {
    const Object* original = Game::Instance().resources.Find(path);
    Object* hand = HandOf(ai, bone);
    if (!original || !hand) return nullptr;
    return &UntilNextJob(ai, Game::Instance().world.Copy(*original, {.parent = hand}));
}

template <class Kind> void Give(CharacterAI& ai, HumanBone bone, const char* path) {
    if (Object* thing = Give(ai, bone, path)) thing->Add<Kind>().Player = ai.m_Animator;
}

// ------------------------------------------------------------------ baseball

constexpr std::string_view kPitches = "pitch", kCatches = "Crouch.Idle";

// The places of the diamond, and what one does there.
constexpr struct Position {
    // Catcher() reads the place of entry 2, so the order of the table matters. The state kPitches
    // is also what decides who gets the ball.
    std::string_view place, state;
    bool bats = false;
} kPositions[] = {{"Diamond_0", "swing", true},
                  {"Diamond_1", kPitches},
                  {"Diamond_2", kCatches},
                  {"Diamond_3", "training02"},
                  {"Diamond_4", kCatches}};

// From the pitcher to the catcher and back.
class PitchedBall : public ComponentOf<PitchedBall, Gear> {
    void Follow(const Object& hand, float time) override {
        const Vec3 from = hand.ToWorld(kThrows);
        const Object* mitt = Catcher();
        // Without a catcher the ball simply stays in the pitcher's hand.
        object->SetPosition(mitt ? On(time, from, mitt->ToWorld(kMitt)) : from);
    }

    static constexpr Vec3 kThrows{0.09f, -0.07f, 0}, kMitt{-0.1f, -0.08f, 0}; // of the hands
    // Shares of the clip.
    static constexpr float kLeaves = 0.26f, kArrives = 0.42f, kReturns = 0.55f, kIsBack = 0.8f;
    // Height of the arc at its middle.
    static constexpr float kPitchRises = 0.5f, kReturnRises = 2.5f; // metres

    static Vec3 On(float time, Vec3 from, Vec3 mitt) {
        const bool returns = time > kReturns;
        // 0 is at the pitcher and 1 at the mitt. The way back runs from 1 to 0, so one formula
        // serves both throws.
        const float way =
            returns ? 1 - Ramp(kReturns, kIsBack, time) : Ramp(kLeaves, kArrives, time);
        const float rise = returns ? kReturnRises : kPitchRises;
        // The added height is 0 at both ends and greatest halfway: 4 * 0.5 * 0.5 * 0.5 = 0.5
        // metres for the pitch, and 2.5 for the slower return.
        return Blend(from, mitt, way) + Vec3{0, 4 * rise * way * (1 - way), 0};
    }

    static const Object* Catcher() {
        for (const Object* pupil : StudentManager::Instance()->Pupils()) {
            const auto* ai = pupil->Get<CharacterAI>();
            // The state alone would not do, since Diamond_4 crouches in the same one. The place
            // alone would not either: whoever is still on the way there does not catch yet.
            const bool catches = ai && ai->Agent_Target &&
                                 ai->Agent_Target->name == kPositions[2].place && ai->m_Animator &&
                                 ai->m_Animator->State() == kCatches;
            if (catches) return ai->m_Animator->Bone(HumanBone::LeftHand);
        }
        return nullptr;
    }
};

} // namespace

Then Dribble(CharacterAI& ai) {
    auto* club = BasketManager::Instance();
    Object* hand = HandOf(ai, HumanBone::RightHand);
    // Without a club or a hand there is no ball, and the step is over just the same.
    if (club && hand) UntilNextJob(ai, club->Add(*hand)).Add<BouncingBall>().Player = ai.m_Animator;
    return Then::GoOn;
}

void TakeBow(CharacterAI& ai) { Give<DrawnBow>(ai, HumanBone::LeftHand, "Scene/Bow"); }

// As its place on the diamond wants it.
Then PlayBall(CharacterAI& ai) {
    if (!ai.Agent_Target) return Then::GoOn;
    const auto* const position =
        std::ranges::find(kPositions, ai.Agent_Target->name, &Position::place);
    // A target that is no place of the diamond ends the step before any clip starts or anything is
    // handed out.
    if (position == std::end(kPositions)) return Then::GoOn;
    const bool pitches = position->state == kPitches;
    const std::string state(position->state);
    // Only the pitcher gets an empty first name, as in PlayAnimeUpper; the others pass their state
    // twice.
    ai.m_RigidbodyCC->TryStartGenericAnime(pitches ? "" : state, state, false, false, false, false);
    if (position->bats)
        Give(ai, HumanBone::RightHand, "Scene/Bat");
    else
        Give(ai, HumanBone::LeftHand, "Scene/Glove");
    // The ball comes on top of the glove, which the pitcher has in the other hand.
    if (pitches) Give<PitchedBall>(ai, HumanBone::RightHand, "Scene/Baseball");
    return TurnAtOnce(ai, ai.Agent_Target->Angles().y);
}
