/*
 * Fills a menu window with three tabbed pages, on which the player sets sky, rainbow and fog. The
 * rows keep no weather of their own: a press calls a setter of Weather, and Update reads the
 * result back in each frame. So a row also shows what another row has changed, as when rain puts
 * an end to snow. Build makes all pages at once, and the tabs merely show one and hide the rest.
 */
#include "world/weather/CanvasWeatherManager.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/canvas/Windows.h"
#include "engine/ui/Stepper.h"
#include "kit/characters/camera/CameraController.h"
#include "math/Numbers.h"
#include "persistence/texts/Localize.h"
#include "world/weather/Weather.h"

using namespace ui;

namespace {

constexpr Place kRow{.size = {0, 48}};
constexpr float kFogStep = 0.5f, kRainbowStep = 20;

Weather& Now() { return *Ref(Weather::Instance()); }

// Buttons that only do something, such as the one that fetches the rainbow, pass no isNow and so
// are never marked.
struct WeatherButton : Button {
    WeatherButton(
        const char* text, Icon icon, const Action& act,
        std::function<bool()> isNow = [] { return false; })
        : Button(kRow, Localize::FindKey(text), icon, [act] { PlayButtonSound(), act(); }),
          isNow(std::move(isNow)) {
        name = text;
        accent = theme.blue;
    }
    void Update(float) override { paint = isNow() ? theme.chosen : theme.plain; }

    std::function<bool()> isNow; // marks the weather at hand
};

struct SwitchRow : Toggle {
    SwitchRow(const char* text, bool (*isOn)(), void (*set)(bool))
        : Toggle(
              kRow, Localize::FindKey(text), Icon::None, isOn(),
              [set](bool on) { PlayButtonSound(), set(on); }, theme.green),
          isOn(isOn) {
        name = text;
        isSwitch = true;
        give_ = 0;
        accent = theme.blue;
    }
    // Weather holds one fog at a time: switching the drifting one on puts the even one out, and
    // that row's switch follows here without a press.
    void Update(float) override { SetSilently(isOn()); }

    bool (*isOn)();
};

struct StepsRow : Stepper {
    StepsRow(const char* text, std::function<std::string()> shown, std::function<void(int)> step)
        : Stepper(kRow, Localize::FindKey(text), [step](int way) { PlayButtonSound(), step(way); }),
          shown(std::move(shown)) {
        name = text;
        accent = theme.blue;
    }
    void Update(float seconds) override {
        value = shown();
        Stepper::Update(seconds);
    }

    std::function<std::string()> shown;
};

void AddSky(Widget& to) {
    constexpr struct {
        const char* text;
        Icon icon;
        // Setter and field belong together: the field is the one that the setter writes, so that
        // one pair of lambdas serves rain and snow alike.
        void (Weather::*set)(int);
        int Weather::*now;
        int rtype;
    } skies[] = {
        {"weather.cloudy", Icon::Weather, &Weather::SetRain, &Weather::RainNow, Weather::Cloudy},
        {"weather.wet", Icon::Sparkle, &Weather::SetRain, &Weather::RainNow, Weather::WetGround},
        {"weather.rain.1", Icon::Water, &Weather::SetRain, &Weather::RainNow, Weather::LightRain},
        {"weather.rain.2", Icon::Water, &Weather::SetRain, &Weather::RainNow, Weather::MediumRain},
        {"weather.rain.3", Icon::Water, &Weather::SetRain, &Weather::RainNow, Weather::HeavyRain},
        {"weather.snow.1", Icon::Snow, &Weather::SetSnow, &Weather::SnowNow, Weather::LightSnow},
        {"weather.snow.2", Icon::Snow, &Weather::SetSnow, &Weather::SnowNow, Weather::HeavySnow},
    };
    Stack& grid = to.Add<Stack>(Place{.size = {0, kFit}}, 2);
    // SetSnow opens the sky only if snow was falling. SetRain does so whenever no snow is left,
    // which also clears up after Cloudy, a sky without an object to remove.
    const auto clear = [] {
        Now().SetSnow(Weather::NoSnow);
        Now().SetRain(Weather::NoRain);
        Now().FogOFF();
    };
    grid.Add<WeatherButton>("weather.clear", Icon::Sun, clear, [] {
        return !Now().RainNow && !Now().SnowNow && Now().FogNow == Weather::Fog::None;
    });
    // The lambdas copy their entry, for the table is gone once this function returns, and the
    // buttons are not.
    for (const auto& sky : skies)
        grid.Add<WeatherButton>(
            sky.text, sky.icon, [sky] { (Now().*sky.set)(sky.rtype); },
            [sky] { return Now().*sky.now == sky.rtype; });
}

// Else it would mostly appear behind the player's back, or behind this window.
void LookAtRainbow() {
    CameraController* camera = System().cameras->m_CameraController.Get();
    if (!camera) return;
    const Vec3 way = Now().RainbowObj->Position() - System().cPos;
    // atan2 gives radians, and Yaw takes degrees. A rainbow just fetched lies at 0, -12.8, -204.2
    // from the player, which is 180 degrees, so the camera turns to 192 and the arch stands off
    // the middle.
    camera->Yaw = std::atan2(way.x, way.z) / Rad(1) + 12;
    camera->Pitch = -2;
}

void AddRainbow(Widget& to) {
    to.Add<SwitchRow>(
        "weather.rainbow", [] { return bool(Now().RainbowObj); },
        [](bool on) {
            // The rainbow must be there before LookAtRainbow asks for its position.
            Now().SetRainbow(on);
            if (on) LookAtRainbow();
        });
    constexpr const char* axes[] = {"weather.rainbow.x", "weather.rainbow.y", "weather.rainbow.z"};
    for (size_t i = 0; i < 3; ++i)
        to.Add<StepsRow>(
            axes[i],
            [i] {
                return Now().RainbowObj ? TextOf(Rounded(Now().RainbowObj->Position()[i])) + "m"
                                        : "-";
            },
            [i](int way) {
                Vec3 by;
                by[i] = float(way) * kRainbowStep;
                // With no rainbow in the sky, a step makes one first: one step along x then puts
                // it at 20, -12.8, -204.2.
                Now().SetRainbowPos(by.x, by.y, by.z, true);
            });
    to.Add<WeatherButton>("weather.rainbow.here", Icon::Pin,
                          [] { Now().RainbowResetPos(), LookAtRainbow(); });
}

void AddFog(Widget& to) {
    to.Add<SwitchRow>(
        "weather.fog", [] { return Now().FogNow == Weather::Fog::Even; },
        [](bool on) { Now().FogONOFF(on); });
    to.Add<StepsRow>(
        "weather.fog.distance", [] { return TextOf(Now().FogDistance) + "m"; },
        [](int way) { Now().SetFogDistance(float(way) * kFogStep); });
    to.Add<SwitchRow>(
        "weather.drift", [] { return Now().FogNow == Weather::Fog::Real; },
        [](bool on) { Now().RealFogONOFF(on); });
    to.Add<StepsRow>(
        "weather.drift.distance", [] { return TextOf(Now().RealFogDistance) + "m"; },
        [](int way) { Now().SetRealFogDistance(float(way) * kFogStep); });
    // Shown as a count of steps: the 0.06 it begins with reads as 2.
    to.Add<StepsRow>(
        "weather.drift.speed",
        [] { return TextOf(Rounded(Now().RealFogSpeed / Weather::kFogSpeedStep)); },
        [](int way) { Now().ReafFogSpeed(way > 0); });
    // The key ends in the colour's number, so the nine colours, 0 to 8, need a text each.
    to.Add<StepsRow>(
        "weather.fog.color",
        [] { return Localize::FindKey("weather.fog.color." + std::to_string(Now().FogColorNum)); },
        [](int way) { Now().SetFogColorChange(way > 0); });
}

constexpr struct {
    const char *tab, *text;
    void (*fill)(Widget&);
} kPages[] = {{"sky", "weather.sky", AddSky},
              {"rainbow", "weather.rainbow", AddRainbow},
              {"fog", "weather.fog", AddFog}};

} // namespace

void CanvasWeatherManager::Build(ui::Canvas& canvas) {
    Stack& content =
        AddWindow(canvas, CanvasOrder::Window, {kTopRight, {-28, -150}, {480, kFit}},
                  Localize::FindKey("menu.weather"), Icon::Weather, GoBack(), theme.blue);
    canvas.dim = 0;
    Group& tabs = content.Add<Group>(kRow, 0);
    canvas.onTurn = [&tabs](int way) { tabs.Turn(way); };
    for (int i = 0; i < int(std::size(kPages)); ++i) {
        Stack& page = content.Add<Stack>(Place{.size = {0, kFit}}, 1, 6);
        // Has to agree with the state that the tab's toggle gets below, or the marked tab and the
        // page shown would differ.
        page.active = i == page_;
        kPages[i].fill(page);
        // Runs for a tab that goes off as well, to hide its page. Only the one that goes on is
        // heard and remembered, so that a later Build opens where the player left.
        const auto turn = [this, i, &page](bool on) {
            page.active = on;
            if (on) page_ = i, PlayButtonSound();
        };
        Named(kPages[i].tab, tabs.Add<Toggle>(kRow, Localize::FindKey(kPages[i].text), Icon::None,
                                              i == page_, turn, theme.blue));
    }
}
