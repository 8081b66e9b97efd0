/*
 * Steps a value up and down by pointer or keys. Hold marks the button under the pointer, Update
 * repeats the step while it stays down, and Release makes the single step of a short press. The
 * two buttons are not children, so they are laid, animated and shown by hand.
 */
#include "engine/ui/Stepper.h"

#include "engine/ui/Handler.h"

#include <utility>

namespace ui {
namespace {
constexpr float kHalfButton = 21;
constexpr float kFirstRepeat = 0.4f, kNextRepeat = 0.06f; // real seconds
} // namespace

Stepper::Stepper(Place place, std::string label, std::function<void(int)> onStep)
    : Button(place, std::move(label)), onStep(std::move(onStep)) {
    give_ = 0;
}

void Stepper::Hold(Vec2 at) {
    for (Button* button : {&less, &more}) button->isHeld = button->Area().Grown(12, 4).Has(at);
}

void Stepper::Release(bool isInside) {
    // Read first, since the next line clears what it is made from.
    const int direction = Direction();
    less.isHeld = more.isHeld = false;
    heldFor_ = 0;
    // A hold that has repeated adds no last step.
    if (!std::exchange(hasRepeated_, false) && isInside) Step({float(direction), 0});
}

bool Stepper::Step(Vec2 direction) {
    if (direction.x == 0) return false;
    if ((direction.x > 0 ? more : less).usable) Call(onStep, direction.x > 0 ? 1 : -1);
    return true;
}

void Stepper::LayChildren() {
    more.Lay(Around({area_.max.x - 10 - kHalfButton, area_.Center().y}, kHalfButton));
    less.Lay(more.Area().Moved({-valueWidth - 2 * kHalfButton, 0}));
}

void Stepper::Update(float seconds) {
    if (repeats && Direction()) {
        heldFor_ += seconds;
        // A long frame catches up: 0.5 seconds give a step, the 0.44 left another, and 0.38 waits.
        for (; heldFor_ > kFirstRepeat; heldFor_ -= kNextRepeat) {
            hasRepeated_ = true;
            Step({float(Direction()), 0});
        }
    }
    for (Button* button : {&less, &more}) button->accent = accent, button->Animate(seconds);
}

void Stepper::Draw(Painter& p) {
    p.Box(area_, theme.buttonRadius, Faded(accent.pale, hot_));
    p.Label(label, {area_.min + Vec2{12, 0}, {less.Area().min.x - 12, area_.max.y}}, {}, 0);
    p.Label(value, {{less.Area().max.x + 6, area_.min.y}, {more.Area().min.x - 6, area_.max.y}},
            {});
    less.Show(p);
    more.Show(p);
}

} // namespace ui
