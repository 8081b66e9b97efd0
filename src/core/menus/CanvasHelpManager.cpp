/*
 * Shows the help one page at a time from a fixed table. Both the canvas's onTurn and the stepper
 * lead to Turn(), which moves NowPage and refreshes the window. Build() then reads the page from
 * NowPage, the only state kept here.
 */
#include "core/menus/CanvasHelpManager.h"

#include "engine/ui/Stepper.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

// Pages come in the order of this table, not of their numbers: help.4 stands before help.3, and
// help.14 is fifth.
constexpr struct Page {
    const char *title, *text;
    Icon icon;
} kPages[] = {
    {"help.1.title", "help.1", Icon::Blossom},  {"help.2.title", "help.2", Icon::Follow},
    {"help.4.title", "help.4", Icon::Car},      {"help.3.title", "help.3", Icon::Dive},
    {"help.14.title", "help.14", Icon::Play},   {"help.5.title", "help.5", Icon::People},
    {"help.6.title", "help.6", Icon::Clock},    {"help.7.title", "help.7", Icon::Yen},
    {"help.8.title", "help.8", Icon::Star},     {"help.9.title", "help.9", Icon::Sun},
    {"help.10.title", "help.10", Icon::Trophy}, {"help.11.title", "help.11", Icon::Switch},
    {"help.12.title", "help.12", Icon::Camera}, {"help.13.title", "help.13", Icon::Save},
};
constexpr int kCount = int(std::size(kPages));

} // namespace

void CanvasHelpManager::Turn(int pages) {
    PlayButtonSound();
    // Adding kCount keeps the remainder from being negative: from page 0, one back gives 13 of 14.
    // It holds for steps back of up to kCount.
    NowPage = (NowPage + pages + kCount) % kCount;
    Refresh();
}

void CanvasHelpManager::Build(ui::Canvas& canvas) {
    const Page& page = kPages[NowPage];
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {0, 6}, {820, 510}},
                               Localize::FindKey(page.title), Icon::Help, GoBack(), theme.blue);
    canvas.onTurn = [this](int pages) { Turn(pages); };
    Widget& sheet = content.Add<Widget>(Place{.size = {0, 0}});
    sheet.Add<Text>(Place{kBottomRight, {-10, -70}}, AsText(page.icon), Ink{130, theme.blue.pale});
    // The function may keep page by reference after Build() has ended, since it refers to an entry
    // of the static kPages.
    sheet
        .Add<LiveText>(
            Place{kTop, {0, -10}, {-24, kFit}}, [&page] { return Localize::FindKey(page.text); },
            Ink{20})
        .name = "help";
    AddPages(content);
}

void CanvasHelpManager::AddPages(Widget& to) {
    Stepper& pages = to.Add<Stepper>(Place{.anchor = kTop, .size = {290, 52}}, "",
                                     [this](int pages) { Turn(pages); });
    pages.name = "pages";
    pages.accent = theme.blue;
    pages.less.icon = Icon::Back;
    pages.more.icon = Icon::Next;
    pages.value = std::to_string(NowPage + 1) + " / " + std::to_string(kCount);
    // Each Build() makes a new stepper, so it gets the focus again and one can go on turning.
    to.Within<ui::Canvas>()->focus = pages;
}
