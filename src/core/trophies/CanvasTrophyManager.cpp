/*
 * Lists the trophies with the share that is won, and offers the invasions where there are any.
 * Build works on one filtered copy from Listed, so the bar, the count and the rows agree with each
 * other. AddRow makes an empty row of named parts, and Fill finds them by these names and sets
 * them for one trophy. Showing the window also tells TrophyManager that the list has been seen.
 */
#include "core/trophies/CanvasTrophyManager.h"

#include "core/SystemManager.h"
#include "core/menus/Menus.h"
#include "core/trophies/TrophyManager.h"
#include "engine/ui/Lists.h"
#include "events/invaders/UFOMissionManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr float kRow = 70;

// Works on a copy, so erasing the skipped trophies leaves the manager's own list whole. They count
// neither as won nor towards the total.
std::vector<Trophy> Listed() {
    std::vector<Trophy> all = Ref(TrophyManager::Instance())->trophys;
    std::erase_if(all, &Trophy::Skip);
    return all;
}

// Seven won out of 28 fill a quarter of the bar and read "7 / 28".
void AddProgress(Widget& to, const std::vector<Trophy>& trophies) {
    const auto won = std::ranges::count_if(trophies, &Trophy::Clear);
    Stack& line = to.Add<Stack>(Place{.size = {0, 26}}, 0, 20);
    line.Add<Bar>(Place{.anchor = kLeft, .size = {0, 14}}, float(won) / float(trophies.size()),
                  theme.yellow)
        .track = theme.line;
    line.Add<Text>(Place{.anchor = kLeft},
                   std::to_string(won) + " / " + std::to_string(trophies.size()))
        .name = "trophies won";
}

// One at a time, and only where there is something to invade.
void AddInvasions(Widget& to) {
    if (!UFOMissionManager::Instance()) return;
    Stack& line = to.Add<Stack>(Place{.size = {0, 44}}, 0, 12);
    // Read once while building: if a mission is running, both buttons are unusable and its orders
    // stand below them.
    const bool isOne = TrophyManager::Instance()->UFOmission2Running;
    for (const auto& [label, number] : {std::pair{"trophies.ufo", 1}, {"trophies.octopus", 2}}) {
        Button& button =
            line.Add<Button>(Place{.anchor = kLeft, .size = {0, 40}}, Localize::FindKey(label));
        button.name = "invasion" + std::to_string(number);
        button.usable = !isOne;
        // The number is captured by value, since the button outlives the loop. The menu is left
        // before the question about the invasion is asked.
        button.onPress = [number] {
            System().menus->SettingBack();
            UFOMissionManager::Instance()->AskForInvasion(number);
        };
    }
    if (isOne) AddMissionOrders(to, {theme.small, theme.softInk});
}

// The names given here are those that Fill searches for, so a change has to be made in both.
void AddRow(Widget& rows) {
    Button& row = rows.Add<Button>(Place{}, "");
    Named("cup", row.Add<Text>(Place{kLeft, {18, 2}}, AsText(Icon::Trophy), Ink{28}));
    Named("name", row.Add<Text>(Place{kTopLeft, {66, -8}}));
    Named("how",
          row.Add<Text>(Place{kTopLeft, {66, -33}, {680, kFit}}, "", Ink{14, theme.softInk}));
    Named("clear",
          row.Add<Text>(Place{kRight, {-20, 2}}, AsText(Icon::Check), Ink{24, theme.green.bottom}));
}

// A secret trophy shows neither name nor way until it is won; from then on it looks like the
// others. Each part is set in both cases, so a row that is filled again keeps nothing of the
// trophy before.
void Fill(Widget& row, const Trophy& trophy) {
    const bool isHidden = trophy.Secret && !trophy.Clear;
    const std::string key(NameOf(trophy.tID));
    row.Find<Text>("name")->text = isHidden ? " ? ? ? " : Localize::FindKey(key);
    row.Find<Text>("how")->text = isHidden ? "" : Localize::FindKey(key + ".how");
    row.Find<Text>("cup")->ink.color = trophy.Clear ? theme.yellow.bottom : theme.line;
    row.Find<Text>("clear")->active = trophy.Clear;
}

} // namespace

void CanvasTrophyManager::Enabled() { Ref(TrophyManager::Instance())->NoteListSeen(); }

void CanvasTrophyManager::Build(ui::Canvas& canvas) {
    Stack& content =
        AddWindow(canvas, CanvasOrder::Window, {kCenter, {0, 6}, {860, 600}},
                  Localize::FindKey("trophies.title"), Icon::Trophy, GoBack(), theme.yellow);
    const std::vector<Trophy> trophies = Listed();
    AddProgress(content, trophies);
    AddInvasions(content);
    // The function that fills the rows has its own copy of the trophies, because the local one
    // ends with Build while the list still asks for rows.
    List& list =
        content.Add<List>(Place{.size = {-12, 0}}, kRow, 1, AddRow,
                          [trophies](Widget& row, int i) { Fill(row, trophies[size_t(i)]); });
    list.name = "trophies";
    list.SetCount(int(trophies.size()));
    canvas.focus = list;
}
