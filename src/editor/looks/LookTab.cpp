// The tab "Look": what somebody wears on the left, their face on the right.
#include "core/canvas/Windows.h"
#include "editor/Tabs.h"
#include "editor/ValueRow.h"
#include "editor/faces/FacePanel.h"
#include "editor/looks/ColorPanel.h"
#include "editor/looks/LookEditor.h"
#include "engine/ui/Lists.h"
#include "math/Numbers.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using namespace ui;

namespace {

using Thing = LookEditor::Thing;

struct Part {
    LookPart part;
    const char* text;
    Icon icon;
};
constexpr Part kParts[] = {{LookPart::Hair, "make.Hair", Icon::Hair},
                           {LookPart::Eye, "make.Eye", Icon::Eye},
                           {LookPart::Cloth, "make.Cloth", Icon::Clothes},
                           {LookPart::HairAcce, "make.HairAcce", Icon::Ribbon},
                           {LookPart::Glasses, "make.Glasses", Icon::Glasses},
                           {LookPart::Mask, "make.Mask", Icon::Mask}};

LookEditor& Editor() { return *LookEditor::Instance(); }

bool Offers(LookPart part) {
    return Editor().ColorsOf(part) || (part == LookPart::Cloth && Editor().Patterns()) ||
           (part == LookPart::HairAcce && Editor().Has(Thing::Hat)) ||
           (part == LookPart::Mask && Editor().Has(Thing::Mask));
}

void AddPlace(Widget& to, Thing thing, const char* visible, float step) {
    if (!Editor().Has(thing)) return;
    Toggle& shown = to.Add<Toggle>(Place{.size = {0, 42}}, Localize::FindKey(visible), Icon::None,
                                   Editor().IsShown(thing), [thing](bool on) {
                                       PlayButtonSound();
                                       Editor().Show(thing, on);
                                   });
    shown.isSwitch = true;
    shown.name = visible;
    if (step == 0) return;
    for (const size_t axis : {0, 1, 2}) {
        Vec3 way{};
        way[axis] = 1;
        const auto moved = [=] { return Dot(Editor().Moved(thing), way); };
        AddValue(to, {.label = Localize::FindKey("edit.position") + " " + "XYZ"[axis],
                      .value = [=] { return TextOf(Rounded(moved() * 100, 1)); },
                      .step = [=](int sign) { Editor().Move(thing, way * (float(sign) * step)); },
                      .reset = [=] { Editor().Move(thing, way * -moved()); }});
    }
}

void AddEyes(Widget& to) {
    constexpr int kEyes = 10;
    Named("eye.own", to.Add<Button>(Place{.size = {0, 40}}, Localize::FindKey("edit.color.own"),
                                    Icon::Switch, [] {
                                        PlayButtonSound();
                                        Editor().ChangeEyeMate(CharaLook::kOwn);
                                    }));
    Stack& colors = to.Add<Stack>(Place{.size = {0, kFit}}, 5, 6);
    for (int number = 1; number <= kEyes; ++number)
        Named(("eye" + std::to_string(number)).c_str(),
              colors.Add<Swatch>(
                  art::EyeColor(0, number),
                  [=] { return Editor().IsChosen(LookPart::Eye, 0, number); },
                  [=] { PlayButtonSound(), Editor().ChangeEyeMate(number); }));
}

void AddDyes(Widget& to) {
    LookEditor& editor = Editor();
    const LookPart part = editor.Part;
    const size_t count = editor.ColorsOf(part);
    editor.Slot = 0;
    if (count > 1) {
        Group& slots = to.Add<Group>(Place{.size = {0, 42}}, 0);
        for (const size_t slot : {0, 1}) {
            const char* const key = slot ? "make.Color2" : "make.Color";
            Named(key, slots.Add<Toggle>(
                           Place{.size = {0, 0}}, Localize::FindKey(key), Icon::None, !slot,
                           [slot](bool on) {
                               if (on) PlayButtonSound(), Editor().Slot = slot;
                           },
                           theme.blue));
        }
    }
    if (count)
        AddColors(
            to,
            {.isChosen =
                 [part](int number) { return Editor().IsChosen(part, Editor().Slot, number); },
             .choose = [part](int number) { Editor().ChangeColor(part, Editor().Slot, number); },
             .reset = [part] { Editor().ChangeColor(part, Editor().Slot, CharaLook::kOwn); },
             .onClose = {}});
}

void ShowPart(Widget& to) {
    to.Clear();
    Stack& column = to.Add<Scroll>(Place{.size = {0, 0}}).Add<Stack>(Place{.size = {-12, kFit}});
    const LookPart part = Editor().Part;
    if (part == LookPart::Hair)
        AddValue(column, {.label = Localize::FindKey("edit.headSize"),
                          .value = [] { return TextOf(Rounded(Editor().HeadScale(), 2)); },
                          .step = [](int way) { Editor().SetHeadScale(float(way) * 0.01f); },
                          .reset = [] { Editor().ResetHeadScale(); }});
    if (part == LookPart::HairAcce) AddPlace(column, Thing::Hat, "edit.HatVisible", 0.01f);
    if (part == LookPart::Mask) AddPlace(column, Thing::Mask, "edit.MaskVisible", 0.005f);
    if (part == LookPart::Cloth) AddPlace(column, Thing::Bag, "edit.BagVisible", 0);
    if (part == LookPart::Cloth && Editor().Patterns())
        Named("make.Pattern",
              column.Add<Button>(Place{.size = {0, 46}}, Localize::FindKey("make.Pattern"),
                                 Icon::Blossom,
                                 [] { PlayButtonSound(), Editor().ClothUVOffsetSet(); }))
            .accent = theme.purple;
    if (part == LookPart::Eye)
        AddEyes(column);
    else
        AddDyes(column);
}

} // namespace

void BuildLookTab(ui::Canvas& canvas) {
    Panel& panel = canvas.Add<Panel>(Place{kTopLeft, {16, -84}, {318, 560}},
                                     Localize::FindKey("edit.tab.0"), Icon::Face, theme.blue);
    Group& parts = panel.Add<Group>(Place{.size = {0, kFit}}, 3, 6);
    Widget& below = panel.Add<Widget>(Place{.size = {0, 0}});
    std::vector<Part> offered;
    std::ranges::copy_if(kParts, std::back_inserter(offered), Offers, &Part::part);
    LookPart& chosen = Editor().Part;
    if (!offered.empty() && !Offers(chosen)) chosen = offered.front().part;
    for (const Part& part : offered) {
        Toggle& tile =
            parts.Add<Toggle>(Place{.size = {0, 72}}, Localize::FindKey(part.text), part.icon,
                              part.part == chosen, [&below, part = part.part](bool on) {
                                  if (!on) return;
                                  PlayButtonSound();
                                  Editor().Part = part;
                                  ShowPart(below);
                              });
        tile.isTile = true;
        tile.name = part.text;
    }
    Button& forget =
        panel.Add<Button>(Place{.size = {0, 38}}, Localize::FindKey("edit.looks.delete"),
                          Icon::Trash, [] { PlayButtonSoundEnter(), Editor().DeleteSaveData(); });
    forget.name = "edit.looks.delete";
    ShowPart(below);

    Panel& face = canvas.Add<Panel>(Place{kTopRight, {-16, -84}, {330, 566}},
                                    Localize::FindKey("make.Face"), Icon::Face, theme.pink);
    AddFaces(face.Add<Scroll>(Place{.size = {0, 0}}).Add<Stack>(Place{.size = {-12, kFit}}));
}
