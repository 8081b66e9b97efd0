/*
 * Gathers the swaying bones and the balls below its object and moves the bones in fixed steps.
 * Sway first lets the tips follow the place they hang from, then collects what they may meet, and
 * then steps each bone with its own wind. Bones lie in the list with parents before children, an
 * order that the stepping relies on. After a leap or a change of size they return to their rest
 * and are measured anew.
 */
#include "motion/sway/YureManager.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "kit/characters/CharacterController.h"
#include "motion/sway/YureCollider.h"

#include <utility>

namespace {

// About 1 along z. Gusts cross the town, and ripples run from the pole to the end.
Vec3 BreezeAt(Vec3 place, double seconds) {
    // The remainder is taken in double, before the cast: a float of a long running time would be
    // too coarse for a smooth wave.
    const auto wave = [&](double pace, float shift) {
        return std::sin(float(std::fmod(seconds * pace, 2 * double(kPi))) - shift);
    };
    const float across = place.x + place.z, along = 3.1f * (across - place.y);
    // Stays between 0.5 and 1.5, as the two waves add up to 0.5 at most.
    const float gust = 1 + 0.3f * wave(0.7, 0.05f * across) + 0.2f * wave(1.9, 0.4f * across);
    return Vec3{0.5f * wave(6.5, along) + 0.2f * wave(1.3, across), 0.1f * wave(4.1, along), 1} *
           gust;
}

} // namespace

template <class F> void YureManager::ForEachBone(F use) const {
    for (const Ref<YureBone>& each : springBones)
        if (YureBone* bone = each.Get()) use(*bone);
}

void YureManager::Created() {
    springBones.clear(); // of the original, in a copy
    colliders.clear();
    SettingSpringSub(*object, true);
    BeginAnew();
}

// Bones below another manager are left to that one, but balls are taken from the whole tree. Once
// ownsBones is false it stays so further down.
void YureManager::SettingSpringSub(const Object& trm, bool ownsBones) {
    if (ownsBones)
        for (YureBone* bone : trm.GetAll<YureBone>()) springBones.emplace_back(bone);
    for (YureCollider* collider : trm.GetAll<YureCollider>()) colliders.emplace_back(collider);
    for (const auto& child : trm.Children())
        SettingSpringSub(*child, ownsBones && !child->Get<YureManager>());
}

void YureManager::Rest() {
    ForEachBone([](YureBone& bone) { bone.Reset(); });
}

// The bones are measured a moment later instead of at once, by RefreshAllInvoke.
void YureManager::RefreshAll() {
    StopYure(false);
    After(0.01f, &YureManager::RefreshAllInvoke);
}

// Two passes, because a tip's place depends on the rotations above it: all bones must be back at
// rest before the first is measured.
void YureManager::RefreshAllInvoke() {
    ForEachBone([](YureBone& bone) { bone.Reset(); });
    ForEachBone([](YureBone& bone) { bone.Refresh(); });
}

void YureManager::Sway(int steps, float seconds) {
    const auto first = std::ranges::find_if(springBones, [](auto& bone) { return bool(bone); });
    if (first == springBones.end()) return;
    // Follow answers in metres a second; times kStep, that is the way for one step.
    const Vec3 felt = Follow(*(*first)->object, seconds) * kStep;
    YureSurroundings around = Surroundings();
    const Quat downwind = Downwind();
    const float force = Windage * WindStrength();
    // Counts down so that the wind is taken at each step's own time: of three steps, the first
    // sees the breeze of two steps ago and the last that of now.
    for (int left = steps - 1; left >= 0; --left) {
        const double now = Game::Instance().time.Now - double(float(left) * kStep);
        ForEachBone([&](YureBone& bone) {
            if (force != 0) around.wind = downwind * BreezeAt(bone.Tip(), now) * force;
            // Holds the tip back against the movement without adding to its speed; UpdateSpring
            // then restores the length.
            bone.Carry(-felt);
            bone.UpdateSpring(around);
        });
    }
}

// Takes the tips along with what they hang on, and answers how fast that seems to them.
Vec3 YureManager::Follow(const Object& anchor, float seconds) {
    // Stores the new place even when the bones are reset below, so that a leap is not felt again
    // the next time.
    const Vec3 way = anchor.Position() - std::exchange(anchor_, anchor.Position());
    if (HasTurnedAtOnce(anchor)) {
        RefreshAllInvoke();
        return {};
    }
    ForEachBone([&](YureBone& bone) { bone.Carry(way); });
    // Needs seconds above 0. A way of 0.1 m in 0.05 s with a share of 0.5 feels like 1 m a second.
    return way * (FeltShare(way, seconds) / seconds);
}

YureSurroundings YureManager::Surroundings() {
    balls_.clear();
    for (const Ref<YureCollider>& each : colliders)
        if (const YureCollider* ball = each.Get())
            balls_.push_back({ball->object->Position(), ball->radius});
    YureSurroundings around;
    // A view into balls_, which must not change until the steps are done.
    around.balls = balls_;
    if (!isKite) return around;
    const auto* rigidbodyCC = object->GetAbove<CharacterController>();
    if (rigidbodyCC && rigidbodyCC->m_Grounded) around.ground = rigidbodyCC->object->Position().y;
    const SystemManager* system = SystemManager::Instance();
    // A kite carried by the player does not shy away from its own carrier.
    if (system && system->m_Character && !object->IsBelow(*system->m_Character))
        around.player = system->m_Character->Position();
    return around;
}
