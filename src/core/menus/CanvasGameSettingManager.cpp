/*
 * Builds the game menu from a table of tiles and the list of playable characters, and renews it
 * when what they offer changes. Build() keeps the answers of NowOffered(), one for each tile and
 * character; Frame() asks again and refreshes the window as soon as an answer differs. A tile
 * calls a member of Menus, while the hours and the time come from functions handed to LiveText. A
 * character is known throughout by the index in System().ChangeCharacter, so lists keep their
 * gaps.
 */
#include "core/menus/CanvasGameSettingManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/GoesOn.h"
#include "core/canvas/NameLine.h"
#include "core/canvas/Portraits.h"
#include "core/canvas/Windows.h"
#include "core/clock/TownClock.h"
#include "core/controls/Controls.h"
#include "core/hud/SkyNow.h"
#include "core/menus/CanvasMyCars.h"
#include "core/menus/CanvasTravel.h"
#include "core/menus/Menus.h"
#include "core/menus/Warp.h"
#include "core/television/BannerAdManager.h"
#include "core/trophies/TrophyCheckMark.h"
#include "engine/Game.h"
#include "engine/Heap.h"
#include "kit/characters/Health.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/race/AgentRaceStarter.h"
#include "world/weather/Weather.h"

using namespace ui;

namespace {

// One entry of the menu: its text key, by which AddTiles() also finds the tile again, its look,
// the member of Menus that a press calls, and whether it is offered now. Without a condition of
// its own an entry is offered at all times.
struct Tile {
    const char* text;
    Icon icon;
    const Paint& accent;
    void (Menus::*act)();
    bool (*isOffered)() = [] { return true; };
};
constexpr Tile kTiles[] = {
    {"menu.resume", Icon::Play, theme.pink, &Menus::SettingBack},
    {"race.again", Icon::Car, theme.red, &Menus::RaceAgain,
     [] { return bool(AgentRaceStarter::Instance()); }},
    {"menu.home", Icon::Home, theme.yellow, &Menus::WarpHome, [] { return bool(WarpPointHome()); }},
    {"menu.travel", Icon::Pin, theme.green, &Menus::ShowTravel, CanvasTravel::HasDestinations},
    {"menu.call", Icon::Phone, theme.pink, &Menus::ShowPhone,
     [] { return bool(StudentManager::Instance()); }},
    {"menu.cars", Icon::Car, theme.red, &Menus::ShowMyCars, CanvasMyCars::HasCars},
    {"menu.edit", Icon::Pose, theme.purple, &Menus::ShowEditor,
     [] { return System().controls->CurrentLayout() != Layout::Dead; }},
    {"menu.time", Icon::Skip, theme.orange, &Menus::NextTime},
    {"menu.weather", Icon::Weather, theme.blue, &Menus::ShowWeather,
     [] { return bool(Weather::Instance()); }},
    {"menu.trophies", Icon::Trophy, theme.yellow, &Menus::ShowTrophies},
    {"menu.status", Icon::Card, theme.purple, &Menus::ShowStatus},
    {"menu.help", Icon::Help, theme.green, &Menus::ShowHelp},
    {"menu.save", Icon::Save, theme.blue, &Menus::ShowSaveSlots},
    {"menu.settings", Icon::Gear, theme.purple, &Menus::ShowSystemSetting},
    {"menu.toTitle", Icon::Door, theme.orange, &Menus::AskBackToTitle},
};

// The time may run past midnight: a day and 3600 seconds wrap to 3600. The first four characters
// of the clock's text are cut off, so this depends on how that text begins.
std::string HourOf(double time) {
    return DayClock{.Seconds = std::fmod(time, DayClock::kDay)}.Text().substr(4);
}

std::string WhereTimeLeads() {
    return SystemManager::Instance() ? HourOf(System().clock->AfterSkipping()) : "";
}

std::string WhereHoldingLeads() {
    if (!SystemManager::Instance()) return {};
    // At kMorning exactly the next day is meant already, since this morning has come.
    const bool isNextDay = System().clock->GameTime() >= TownClock::kMorning;
    return Localize::FindKey(isNextDay ? "menu.time.hold.next" : "menu.time.hold",
                             HourOf(TownClock::kMorning));
}

// Compares whole units, so a clock that stands at kMorning and a fraction still counts; comparing
// the doubles directly would miss it.
bool IsMorning() { return std::floor(System().clock->GameTime()) == TownClock::kMorning; }

// Whoever has no Health cannot be knocked out and counts as up.
bool IsUp(const CharacterStatus& who) { return !who.m_Health || who.m_Health->IsAlive(); }

// An empty place stays in the list as null instead of being left out, because the position is the
// number that Menus::ChangeCharacter() gets. Callers have to check each entry.
std::vector<const CharacterStatus*> Played() {
    std::vector<const CharacterStatus*> played;
    for (const Ref<Object>& one : System().ChangeCharacter)
        played.push_back(one ? one->Get<CharacterStatus>() : nullptr);
    return played;
}

// In two rows, however many there are.
void AddTiles(Widget& to) {
    Stack& tiles = to.Add<Stack>(Place{.size = {0, kFit}}, 1, 12);
    for (const Tile& tile : kTiles)
        if (tile.isOffered())
            AddTile(tiles, tile.text, tile.icon, tile.accent,
                    [&tile] { (*System().menus.*tile.act)(); });
    // The tiles for trophies and time have no condition in kTiles, so both are sure to have been
    // added here. If either got one, the result of Find() would have to be checked before use.
    tiles.Find("menu.trophies")->Add<TrophyCheckMark>(Place{kTopRight, {-13, -8}}).ink.size = 11;
    Button& skip = *tiles.Find<Button>("menu.time");
    skip.Add<LiveText>(Place{kTopRight, {-8, -4}, {kFit, kFit}}, WhereTimeLeads,
                       Ink{12, theme.softInk});
    skip.Add<LiveText>(Place{kBottom, {0, 5}, {kFit, kFit}}, WhereHoldingLeads,
                       Ink{11, theme.softInk});
    // Holding the tile repeats its own press, so this has to follow AddTile(), which sets onPress;
    // IsMorning goes along as the condition.
    skip.Add<GoesOn>(skip, skip.onPress, GoesOn::Pace{0.6f, 0.4f}, IsMorning);
    // Only now is the number of tiles known. Rounding up keeps it to two rows: all 15 give 8
    // columns, with 8 and 7 tiles, and 14 give 7.
    tiles.columns = int(tiles.Children().size() + 1) / 2;
}

std::string Now() {
    // There may be no SystemManager when the text is asked for, and System() is needed below.
    if (!SystemManager::Instance()) return {};
    const TownClock& clock = *System().clock;
    return AsText(SkyNow().first) + " " +
           Localize::FindKey("weekday." + std::to_string(clock.week())) +
           Game::Instance().clock.Text().substr(3);
}

void AddTime(Panel& panel) {
    Text& time = panel.Add<LiveText>(Place{kTop, {0, -2}, {kFit, kFit}, kCenter, true}, Now,
                                     Ink{theme.body, theme.white});
    time.backing = theme.dark.top;
    time.name = "menu.now";
}

void AddMemory(Panel& panel) {
    constexpr size_t kMega = 1 << 20;
    // Measured once for each Build() and in whole megabytes, rounded down: 1.9 shows as 1.
    const std::string text = "RAM " + std::to_string(HeapInUse() / kMega) + "MB";
    panel
        .Add<Text>(Place{kBottomRight, {-24, 5}, {kFit, kFit}, kSame, true},
                   Localize::FindKey("menu.memory", text), Ink{12, theme.softInk})
        .name = "menu.memory";
}

void AddCharacter(Widget& to, const CharacterStatus& who, int index) {
    // Keeps the index and not the character, so a press does not depend on the object that the
    // card was built from.
    const auto change = [index] { PlayButtonSoundEnter(), System().menus->ChangeCharacter(index); };
    Widget& place = to.Add<Widget>(Place{.size = {0, 84}});
    Button& card = place.Add<Button>(Place{.size = {0, 0}}, "", Icon::None, change,
                                     index == System().m_CharaNum ? theme.chosen : theme.plain);
    card.name = "character" + std::to_string(index);
    card.usable = IsUp(who);
    card.Add<PortraitImage>(Place{kLeft, {10, 2}, {56, 56}}, 28.0f).Show(who);
    card.Add<NameLine>(Place{kLeft, {74, 2}, {-80, 56}}, Localize::GetName(who), Ink{theme.small});
    if (card.usable) return;
    // The mark hangs on the surrounding widget, beside the card and not inside it, as the card
    // itself is not usable now.
    Text& mark = place.Add<Text>(Place{kTopRight, {-8, 4}}, Localize::FindKey("menu.down"),
                                 Ink{12, theme.white});
    mark.backing = theme.red.bottom;
}

void AddCharacters(Widget& to) {
    to.Add<Text>(Place{}, Localize::FindKey("menu.change"), Ink{theme.small, theme.softInk});
    Stack& cards = to.Add<Stack>(Place{.size = {0, 84}}, 0, 12);
    const auto played = Played();
    // Gaps are skipped but still counted: with the second place empty, the third character keeps
    // index 2.
    for (size_t i = 0; i < played.size(); ++i)
        if (played[i]) AddCharacter(cards, *played[i], int(i));
}

// The order is fixed, first the tiles and then the characters, so that two lists can be compared
// entry by entry. Somebody who is knocked out turns one entry to false, and that alone makes
// Frame() refresh the menu.
std::vector<bool> NowOffered() {
    std::vector<bool> offered;
    for (const Tile& tile : kTiles) offered.push_back(tile.isOffered());
    for (const CharacterStatus* who : Played()) offered.push_back(who && IsUp(*who));
    return offered;
}

} // namespace

void CanvasGameSettingManager::Show(bool fromTheTop) {
    // The focus has to be cleared before the window opens; otherwise it stays on the tile used
    // last.
    if (fromTheTop) Canvas().focus = {};
    Open();
}

// Skipped hours wake whoever sees stars.
void CanvasGameSettingManager::Frame() {
    if (offered_ != NowOffered()) Refresh();
}

void CanvasGameSettingManager::Build(ui::Canvas& canvas) {
    // Taken together with the tiles, so that Frame() compares with what is on the screen. Without
    // it the lists would go on differing and the menu would be refreshed in each frame.
    offered_ = NowOffered();
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {0, 24}, {1000, kFit}},
                               Localize::FindKey("menu.title"), Icon::Menu,
                               [] { System().menus->SettingBack(); });
    // Time and memory go on the panel around the content, so they take no room in the stack of
    // rows.
    AddTime(*content.Within<Panel>());
    AddMemory(*content.Within<Panel>());
    AddMissionOrders(content);
    AddTiles(content);
    AddCharacters(content);
    BannerAdManager::Instance()->RequestBanner(canvas, {kBottom, {0, 12}, {600, 124}});
}
