/*
 * Picks the first picture that fits, in the order rain, snow, night, grey or clear day.
 */
#include "core/hud/SkyNow.h"

#include "engine/Game.h"
#include "engine/render/Visibility.h"
#include "world/Daylight.h"
#include "world/weather/Weather.h"

using namespace ui;

std::pair<Icon, Paint> SkyNow() {
    const Game& game = Game::Instance();
    const Weather* weather = Weather::Instance();
    // Rain and snow come before the hour, so they show at night too. Without a Weather, the hour
    // decides.
    if (weather && weather->RainNow >= Weather::LightRain) return {Icon::Water, theme.blue};
    if (weather && weather->SnowNow != Weather::NoSnow) return {Icon::Snow, theme.blue};
    if (!Daylight::IsSunUp(float(game.clock.Seconds / 3600))) return {Icon::Moon, theme.purple};
    return {game.visibility.environment.IsGrey() ? Icon::Weather : Icon::Sun, theme.yellow};
}
