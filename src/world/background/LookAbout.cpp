/*
 * Moves the neck and eyelids of a figure while its face is seen. It looks at a player close by,
 * else idly about; from 20 metres on the eyes are kept open and the neck is left alone. A random
 * start within the shared round of 430 seconds keeps figures out of step.
 */
#include "world/background/LookAbout.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"

namespace {

constexpr float kNoticed = 20 * 20, kNear = 3.5f * 3.5f; // metres squared from the player
constexpr float kMost = 50, kIdly = 24, kBehind = 100;   // degrees
constexpr float kSmoothing = 0.3f;                       // seconds
constexpr float kBlinkEvery = 4.3f, kBlink = 0.16f;      // seconds
constexpr double kRound = 430;                           // seconds after which it all repeats

} // namespace

void LookAbout::Created() {
    neck_ = object->Get<Animator>()->Bone(HumanBone::Neck);
    face_ = object->Below("face")->Get<MeshRenderer>();
    ahead_ = Game::Instance().random.Unit() * float(kRound);
}

void LookAbout::Frame() {
    if (!face_->IsSeen()) return;
    const Time& time = Game::Instance().time;
    // The remainder is taken in double, so the float keeps its fine steps however long the game
    // runs.
    const auto seconds = float(std::fmod(time.Now + double(ahead_), kRound));
    const bool isNoticed = System().GetDistancePlayer(object->Position()) < kNoticed;
    // Shut for the first 0.16 of every 4.3 seconds: at 8.7 the remainder is 0.1, so the eyes are
    // closed.
    face_->SetShape("EyeClose", isNoticed && std::fmod(seconds, kBlinkEvery) < kBlink ? 100 : 0);
    if (!isNoticed) return;
    turn_ = Blend(turn_, WantedTurn(seconds), Covered(time.Delta, kSmoothing));
    neck_->SetLocalAngles({2 * std::sin(seconds * 1.3f), turn_, 0});
}

float LookAbout::WantedTurn(float seconds) const {
    const Vec3 player = object->ToLocal(System().cPos);
    const float towards = std::atan2(player.x, player.z) / Rad(1);
    // A player at 70 degrees is followed as far as 50; one beyond 100 is ignored.
    if (Dot(player, player) < kNear && std::abs(towards) < kBehind)
        return std::clamp(towards, -kMost, kMost);
    // Rounding leaves only -1, 0 or 1, so the head rests at -24, 0 or 24 degrees. A product of 0.5
    // gives 0.6 and thus 24, one of 0.4 gives 0.48 and thus 0.
    return kIdly * std::round(1.2f * std::sin(seconds * 0.5f) * std::cos(seconds * 0.19f));
}
