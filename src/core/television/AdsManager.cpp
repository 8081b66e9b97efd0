/*
 * Runs a timed stay in front of the television and reports how it ended. PlayMovieReward takes the
 * controls away and opens the window, Frame counts the time, and all three ways out, time up,
 * player down or window closed, meet in End. The window's bar reads the same seconds_ that Frame
 * counts.
 */
#include "core/television/AdsManager.h"

#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "core/television/Screens.h"
#include "core/television/Television.h"
#include "engine/Game.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

// Ten looks of 6 seconds each make 60.
constexpr float kFilm = 10 * Television::kLook; // seconds

struct Progress : Bar {
    // Keeps a reference to the manager's count, so the bar follows it without being told.
    Progress(Place place, const float& seconds) : Bar(place, 0), seconds_(seconds) {}
    void Update(float) override { value = seconds_ / kFilm; }

private:
    const float& seconds_;
};

bool IsPlayerDown() {
    const auto* health = System().m_Character ? System().m_Character->Get<Health>() : nullptr;
    return health && !health->IsAlive();
}

} // namespace

void AdsManager::PlayMovieReward(BoundCall<bool> onEnd) {
    onEnd_ = std::move(onEnd);
    seconds_ = 0;
    System().controls->TakeAway(*this, 1);
    Open();
}

void AdsManager::Frame() {
    seconds_ += Game::Instance().time.Delta;
    if (seconds_ >= kFilm || IsPlayerDown()) End(!IsPlayerDown());
}

void AdsManager::End(bool isComplete) {
    Close();
    System().controls->GiveBack(*this);
    // Empties onEnd_ before the call, so a callback that starts the next film can set a new one
    // without losing it.
    std::exchange(onEnd_, {})(isComplete);
}

void AdsManager::Build(ui::Canvas& canvas) {
    Stack& window = AddWindow(canvas, CanvasOrder::Window, {kCenter, {0, -6}, {800, 628}},
                              Localize::FindKey("tv.job"), Icon::Shop, [this] { End(false); });
    canvas.Find("close")->isPassedBy = true; // one press too many would cost the pay
    window.gap = 18;
    window.Add<TvScreen>(Place{.size = {0, 0}});
    AddKeeper(window, 72, theme.title);
    window.Add<Progress>(Place{.size = {0, 10}}, seconds_);
    window.Add<Text>(Place{.size = {0, 24}}, Localize::FindKey("tv.pay"),
                     Ink{theme.small, theme.softInk}, 0.5f);
}
