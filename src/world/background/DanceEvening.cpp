/*
 * Looks once a second at the hour and fits the music and the dance floor to it. A floor is only
 * made if no DanceTrigger exists, the rest is over and the player is within 60 metres.
 */
#include "world/background/DanceEvening.h"

#include "actions/DanceTrigger.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "world/sound/PlaceMusic.h"

namespace {

constexpr int kRest = 60;         // seconds: nobody has to dance on and on
constexpr float kHeard = 60 * 60; // metres squared

} // namespace

void DanceEvening::Created() {
    music_ = object->Add<PlaceMusic>([](PlaceMusic& music) {
        music.Clip = "BGM_Dance";
        music.SetEnabled(false);
    });
    Every(1, 1, &DanceEvening::KeepGoing);
}

void DanceEvening::KeepGoing() {
    const double now = Game::Instance().clock.Seconds;
    const bool isOn = now >= From && now < Until;
    const auto* dance = DanceTrigger::Instance();
    music_->SetEnabled(isOn);
    // A dance that has already started is not cut short by the end of the evening.
    if (!isOn && floor_ && !floor_->Started) floor_->object->Destroy(); // closes for the night
    // Set to 60 again as long as the dance runs, so the countdown of one a second starts when it
    // is over.
    rest_ = dance && dance->Started ? kRest : std::max(rest_ - 1, 0);
    if (!isOn || dance || rest_ > 0 || System().GetDistancePlayer(object->Position()) > kHeard)
        return;
    DanceTrigger::Begin(object->AddChild("Dance"));
    floor_ = DanceTrigger::Instance();
}
