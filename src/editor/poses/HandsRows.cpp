/*
 * Builds the rows that shift and turn two people holding hands. One row picks a target from
 * kTargets, and three more, for X, Y and Z, show and change that target's vector in
 * HoldHandsIKManager. They share the picked index through a shared_ptr, which the callbacks copy,
 * so it lives on after AddHandsRows has returned.
 */
#include "editor/poses/HandsRows.h"

#include "conversation/contact/HoldHandsIKManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/ValueRow.h"
#include "math/Numbers.h"

#include <cmath>

using namespace ui;

namespace {

struct Target {
    const char* text;
    // Returns a reference into the manager, so the same function serves for reading and writing.
    Vec3& (*of)(HoldHandsIKManager&);
    float step; // metres or degrees
};
constexpr float kStep = 0.05f, kTurn = 5, kRound = 360;
constexpr Target kTargets[] = {
    {"edit.hands.partner", [](auto& hands) -> Vec3& { return hands.HoldHands_MoveTarget; }, kStep},
    {"edit.hands.both", [](auto& hands) -> Vec3& { return hands.HandsTarget.both; }, kStep},
    {"edit.hands.turn", [](auto& hands) -> Vec3& { return hands.HandsTarget.turn; }, kTurn},
    {"edit.hands.left", [](auto& hands) -> Vec3& { return hands.HandsTarget.left; }, kStep},
    {"edit.hands.right", [](auto& hands) -> Vec3& { return hands.HandsTarget.right; }, kStep}};

using Chosen = std::shared_ptr<size_t>; // of the targets

struct TargetRow : Stepper {
    explicit TargetRow(const Chosen& chosen)
        : Stepper({.size = {0, studio::kRowHeight}}, "",
                  [chosen](int way) {
                      constexpr size_t kCount = std::size(kTargets);
                      PlayButtonSound();
                      *chosen = (*chosen + size_t(way + int(kCount))) % kCount;
                  }),
          chosen(chosen) {
        name = "edit.hands";
        valueWidth = 8;
        less.icon = Icon::Back;
        more.icon = Icon::Next;
    }
    void Update(float seconds) override {
        // Looked up on each update, so the label follows the index; the constructor leaves it
        // empty.
        label = Localize::FindKey(kTargets[*chosen].text);
        Stepper::Update(seconds);
    }

    Chosen chosen;
};

void Set(const Chosen& chosen, size_t axis, float value) {
    const Target& target = kTargets[*chosen];
    // The step tells angles from shifts, so a shift target with a step of 5 would be wrapped like
    // an angle.
    const bool isAngle = target.step == kTurn;
    target.of(*HoldHandsIKManager::Instance())[axis] =
        isAngle ? std::fmod(value + kRound, kRound) : value;
    CanvasCharaEditManager::Instance()->TimePlayInstant();
}

} // namespace

void AddHandsRows(Widget& to) {
    const auto isHolding = [] {
        const auto* hands = HoldHandsIKManager::Instance();
        return hands && hands->IsHolding();
    };
    // The value callbacks below use the manager without a test, so they depend on this condition.
    auto& rows = to.Add<studio::RowsWhile>(isHolding);
    const auto chosen = std::make_shared<size_t>(0);
    AddHeading(rows, "edit.hands");
    rows.Add<TargetRow>(chosen);
    for (const size_t axis : {0, 1, 2}) {
        const auto now = [=] {
            return kTargets[*chosen].of(*HoldHandsIKManager::Instance())[axis];
        };
        // Rounding to two digits is for display; a step adds to the unrounded value.
        AddValue(rows, {.text = "edit.hands",
                        .axis = std::string(1, "XYZ"[axis]),
                        .value = [=] { return TextOf(Rounded(now(), 2)); },
                        .step =
                            [=](int way) {
                                Set(chosen, axis, now() + float(way) * kTargets[*chosen].step);
                            },
                        .reset = [=] { Set(chosen, axis, 0); }});
    }
}
