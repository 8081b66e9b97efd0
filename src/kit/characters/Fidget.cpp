/*
 * Plays a random gesture after a random wait while a human figure idles. Frame counts patience_
 * down only in the gait's idle state with nothing on the upper body; Begin draws the next wait and
 * picks a gesture that suits what the hands hold.
 */
#include "kit/characters/Fidget.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/items/Inventory.h"
#include "kit/figures/Gait.h"

namespace {

constexpr float kShortest = 6, kLongest = 20; // seconds
constexpr float kBegin = 0.3f, kEnd = 0.15f;  // of a cross-fade
// The first ones need no hands.
constexpr const char* kStates[] = {"Fidget.LookRound", "Fidget.RollShoulders", "Fidget.HairRight",
                                   "Fidget.StretchUp", "Fidget.LookAtWrist"};
// Has to match the order of kStates: this many from the front are open to somebody with full
// hands.
constexpr size_t kHandless = 2;

} // namespace

void Fidget::Created() { patience_ = Game::Instance().random.Range(kShortest, kLongest); }

void Fidget::Frame() {
    auto* animator = object->GetBelow<Animator>();
    const auto* gait = object->Get<Gait>();
    if (!animator || !gait || !animator->States || !animator->States->isHuman) return;
    const std::string_view gesture = animator->State(AnimationLayer::UpperBody);
    if (animator->State() != gait->Idle) {
        // Moving lifts a short wait but does not restart a long one: 2 seconds become 6, while 15
        // stay 15.
        patience_ = std::max(patience_, kShortest);
        if (gesture.starts_with("Fidget.")) animator->Stop(AnimationLayer::UpperBody, kEnd);
        return;
    }
    if (!gesture.empty()) return;
    patience_ -= Game::Instance().time.Delta;
    if (patience_ <= 0) Begin();
}

void Fidget::Begin() {
    Random& random = Game::Instance().random;
    patience_ = random.Range(kShortest, kLongest);
    const auto* inventory = object->Get<Inventory>();
    const bool hasHands = !inventory || inventory->IsEmptyHanded();
    const auto states = std::span(kStates).first(hasHands ? std::size(kStates) : kHandless);
    // Relies on Frame having found an Animator.
    object->GetBelow<Animator>()->CrossFade(random.OneOf(states), kBegin);
}
