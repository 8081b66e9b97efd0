/*
 * Changes the strength and direction of the wind in the settings and offers two rows for them. An
 * accepted change is stored before TimePlayInstant is called.
 */
#include "editor/camera/Wind.h"

#include "editor/CanvasCharaEditManager.h"
#include "editor/Rows.h"
#include "motion/sway/YureManager.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr int kStrongest = 6, kTurn = 15, kLastDegree = 359;

SettingManager& Chosen() { return *SettingManager::Instance(); }

bool FeelsWind(const Object& prop) {
    // One piece of cloth with a Windage other than zero is enough.
    return std::ranges::any_of(prop.GetAllBelow<YureManager>(),
                               [](const YureManager* cloth) { return cloth->Windage != 0; });
}

} // namespace

void WindPowerAdd(int add) {
    const int power = Chosen().windPower + add;
    // Strength stays between 0 and 6; a step beyond is refused before anything is stored.
    if (power < 0 || power > kStrongest) return PlayButtonSoundBu();
    PlayButtonSound();
    Chosen().windPower = power;
    CanvasCharaEditManager::Instance()->TimePlayInstant();
}

void WindRotation(int add) {
    PlayButtonSound();
    const int degrees = Chosen().windRotation + add;
    // Stepping up from 345 gives 360, which is above 359 and becomes 0.
    Chosen().windRotation = degrees > kLastDegree ? 0 : degrees;
    CanvasCharaEditManager::Instance()->TimePlayInstant();
}

void AddWindRows(ui::Widget& to, std::function<const Object*()> prop) {
    using studio::StepsRow;
    // The condition keeps prop and asks it anew each time, so the rows follow the choice and hide
    // when it is null.
    auto& rows = to.Add<studio::RowsWhile>([prop = std::move(prop)] {
        const Object* chosen = prop();
        return chosen && FeelsWind(*chosen);
    });
    rows.Add<StepsRow>(
        "edit.wind", [] { return std::to_string(Chosen().windPower); }, WindPowerAdd);
    rows.Add<StepsRow>(
        "edit.wind.direction", [] { return std::to_string(Chosen().windRotation); },
        [](int way) { WindRotation(way * kTurn); });
}
