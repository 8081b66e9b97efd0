/*
 * Builds the settings window: a column of tabs and beside it one sheet, whose rows are thrown away
 * and made anew for each page. Show remembers whom to tell and opens the window; Build and the
 * tabs call ShowPage, which has AddRows fill the sheet with the options offered where the player
 * is now. Leave closes the window, saves, and only then tells the opener. The page is remembered
 * apart from the widgets, so a window built again comes back to it.
 */
#include "persistence/settings/SystemSettingManager.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Lists.h"
#include "persistence/settings/CanvasCredit.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/SettingRows.h"
#include "persistence/texts/Localize.h"

using namespace ui;
using Page = Option::Page;

namespace {

constexpr struct Tab {
    Page page;
    const char* text;
    Icon icon;
    const Paint& accent;
} kTabs[] = {{Page::General, "set.general", Icon::Gear, theme.purple},
             {Page::Sound, "set.sound", Icon::Sound, theme.pink},
             {Page::Picture, "set.screen", Icon::Screen, theme.blue},
             {Page::Controls, "set.controls", Icon::Gamepad, theme.green},
             {Page::Camera, "set.camera", Icon::Camera, theme.purple},
             {Page::People, "set.people", Icon::People, theme.orange},
             {Page::Vehicles, "title.vehicles", Icon::Car, theme.red},
             {Page::Buttons, "set.buttons", Icon::Action, theme.yellow}};

// An option shows on its own page only, and there either in both places or in one: a SystemManager
// means the town, none means the title.
bool IsOffered(const Option& option, Page on) {
    using enum Option::Offered;
    const Option::Offered here = SystemManager::Instance() ? InTown : OnTitle;
    return option.page == on && (option.offered == Always || option.offered == here);
}

// The volumes are no options, so the page of sounds has rows even if no option is offered there.
bool HasRows(Page page) {
    return page == Page::Sound ||
           std::ranges::any_of(AllOptions(), [&](const Option& o) { return IsOffered(o, page); });
}

std::string KeysOfPages() {
    const Device device = Game::Instance().layers.device;
    // This relies on the order of Device: what comes before Keyboard gets no words about turning
    // pages.
    if (device < Device::Keyboard) return {};
    return (device == Device::Gamepad ? "\1LB\2 \1RB\2 " : "\1Tab\2 ") +
           Localize::FindKey("set.turn");
}

// Handed to LiveText as a function rather than as a text, so that the caution can come and go with
// the switch.
std::string MemorySaveCaution() {
    return SettingManager::Chosen().MemorySave ? Localize::FindKey("set.MemorySave.caution") : "";
}

// Goes through all the controls but holds on to the first; null if there is none.
Widget* FirstControlIn(Widget& rows) {
    Widget* first = nullptr;
    rows.ForEach<Control>([&](Control& control) { first = first ? first : &control; });
    return first;
}

} // namespace

void SystemSettingManager::Show(std::function<void()> onClosed) {
    onClosed_ = std::move(onClosed);
    Canvas().focus = {}; // it begins with the first row
    Open();
}

void SystemSettingManager::Build(ui::Canvas& canvas) {
    Stack& window = AddWindow(
        canvas, CanvasOrder::Window, {kCenter, {0, 6}, {1000, 590}}, Localize::FindKey("set.title"),
        Icon::Gear, [this] { Leave(); }, theme.purple);
    canvas.Add<LiveText>(Place{kBottomLeft, {24, 12}}, KeysOfPages, Outlined(theme.small));
    Stack& halves = window.Add<Stack>(Place{.size = {0, 0}}, 0, 24);
    AddTabs(canvas, halves);
    sheet_ = halves.Add<Widget>(Place{.size = {-14, 0}});
    AddHint(window);
    // Comes last, because it clears and fills the sheet that was made just above.
    ShowPage(canvas, page_);
}

void SystemSettingManager::AddTabs(ui::Canvas& canvas, Widget& to) {
    Group& tabs = to.Add<Group>(Place{.size = {230, kFit}}, 1, 8);
    canvas.onTurn = [&tabs](int steps) { tabs.Turn(steps); };
    for (const Tab& tab : kTabs) {
        if (!HasRows(tab.page)) continue;
        // The handler may hold a reference to the tab, as kTabs lasts as long as the program.
        // Being switched off is ignored, so only the tab that comes on changes the page.
        const auto turn = [this, &canvas, &tab](bool on) {
            if (on) PlayButtonSound(), ShowPage(canvas, tab.page);
        };
        // The tab of page_ starts switched on, to agree with the page that Build shows next.
        Toggle& toggle = tabs.Add<Toggle>(Place{.size = {0, 52}}, Localize::FindKey(tab.text),
                                          tab.icon, tab.page == page_, turn, theme.purple);
        toggle.name = tab.text;
        toggle.accent = tab.accent;
        toggle.align = 0;
    }
}

void SystemSettingManager::ShowPage(ui::Canvas& canvas, Page page) {
    page_ = page;
    sheet_->Clear();
    Stack& rows =
        sheet_->Add<Scroll>(Place{.size = {0, 0}}).Add<Stack>(Place{.size = {-6, kFit}}, 1, 6);
    AddRows(rows);
    // The old focus may have gone with the old rows, so the first control of the new page takes
    // it.
    canvas.focus = FirstControlIn(rows);
}

void SystemSettingManager::AddRows(Widget& to) {
    if (page_ == Page::General) AddLanguageRow(to);
    if (page_ == Page::Sound) AddVolumeRows(to);
    // The rows stand in the order of AllOptions, after the language or the volumes and before the
    // credits.
    for (const Option& option : AllOptions())
        if (IsOffered(option, page_)) AddOptionRow(to, option);
    if (page_ == Page::General)
        AddButtonRow(to, "title.credits", Icon::Star, [this] { ShowCredit(); }).name = "credits";
    if (page_ != Page::General && page_ != Page::Picture) return; // it touches those
    to.Add<LiveText>(Place{.size = {0, 60}}, MemorySaveCaution, Ink{theme.small, theme.red.edge},
                     0.5f);
}

void SystemSettingManager::ShowCredit() {
    PlayButtonSoundEnter();
    // Credits that are found are opened again; new ones are added only where there are none.
    auto* credit = object->GetBelow<CanvasCredit>(Among::All);
    (credit ? *credit : CanvasCredit::AddTo(*object)).Open();
}

void SystemSettingManager::Leave() {
    Close();
    SettingManager::Instance()->SaveSystem(); // SaveNews tells of a failure
    // Emptied before the call, so that it runs once and may itself call Show with another handler
    // without losing that one.
    if (const auto onClosed = std::exchange(onClosed_, {})) onClosed();
}
