// The tab "Look": what somebody wears on the left, their face on the right.
#include "characters/CharacterStatus.h"
#include "characters/Names.h"
#include "core/canvas/Windows.h"
#include "creator/LookWidgets.h"
#include "editor/CanvasCharaEditManager.h"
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
using namespace studio;

namespace {

using Thing = LookEditor::Thing;

LookEditor& Editor() { return *LookEditor::Instance(); }

// Colours are not all that counts: a patterned outfit has none to change, yet its patterns do, and
// so does a hat or mask that can be hidden or moved.
bool Offers(LookPart part) {
    return Editor().ColorsOf(part) || (part == LookPart::Cloth && Editor().Patterns()) ||
           (part == LookPart::HairAcce && Editor().Has(Thing::Hat)) ||
           (part == LookPart::Mask && Editor().Has(Thing::Mask));
}

// Adds nothing for who lacks the thing. The switch asks the editor for its state and keeps none of
// its own.
void AddThing(Widget& to, Thing thing, const char* visible) {
    if (Editor().Has(thing))
        to.Add<SwitchRow>(
            visible, [thing] { return Editor().IsShown(thing); },
            [thing](bool on) {
                // The thing changes first and the refresh follows, since what the panels offer
                // depends on whether the face shows.
                PlayButtonSound(), Editor().Show(thing, on);
                // Hair and eyes come to light under a helmet.
                if (thing == Thing::Hat) CanvasCharaEditManager::Instance()->Refresh();
            });
}

// The step is in metres: 0.01 moves a hat by 1 cm, 0.005 a mask by 0.5 cm, hence the one decimal
// in the value.
void AddPlace(Widget& to, Thing thing, float step) {
    if (!Editor().Has(thing)) return;
    AddHeading(to, "edit.position");
    for (const size_t axis : {0, 1, 2}) {
        // A unit vector along the axis. For axis 1 it is (0, 1, 0), so the product below picks y
        // out of the position.
        Vec3 way;
        way[axis] = 1;
        const auto moved = [=] { return Dot(Editor().Moved(thing), way); };
        // The callbacks hold copies, as they run long after this function. The reset undoes its
        // own axis alone: at y = 0.03 it moves by (0, -0.03, 0) and leaves x and z.
        AddValue(to, {.text = "edit.position",
                      .axis = std::string(1, "XYZ"[axis]),
                      .value = [=] { return TextOf(Rounded(moved() * 100, 1)); }, // centimetres
                      .step = [=](int sign) { Editor().Move(thing, way * (float(sign) * step)); },
                      .reset = [=] { Editor().Move(thing, way * -moved()); }});
    }
}

void AddEyes(Widget& to) {
    constexpr int kEyes = 10;
    Named("eye.own", to.Add<Button>(Place{.size = {0, 40}}, Localize::FindKey("edit.color.own"),
                                    Icon::Close, [] {
                                        PlayButtonSound();
                                        Editor().ChangeEyeMate(CharaLook::kOwn);
                                    }));
    Stack& colors = to.Add<Stack>(Place{.size = {0, kFit}}, 5, 6);
    // Two rows of five. Their own colour has the button above and is no swatch.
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
    // The part shown before may have had a second colour that this one lacks, so the choice goes
    // back to the first. The toggles below start the same way, with the first one pressed.
    editor.Slot = 0;
    if (count > 1) {
        Group& slots = to.Add<Group>(Place{.size = {0, 42}}, 0);
        for (const size_t slot : {0, 1}) {
            const char* const key = slot ? "make.Color2" : "make.Color";
            // A toggle reports being let go, too; the test for on makes just the newly pressed one
            // set the slot.
            Named(key, slots.Add<Toggle>(
                           Place{.size = {0, 0}}, Localize::FindKey(key), Icon::None, !slot,
                           [slot](bool on) {
                               if (on) PlayButtonSound(), Editor().Slot = slot;
                           },
                           theme.blue));
        }
    }
    // None for a patterned outfit. The part is fixed when the palette is made, but the slot is
    // read at the click, so one palette serves both toggles.
    if (count)
        AddColors(
            to,
            {.isChosen =
                 [part](int number) { return Editor().IsChosen(part, Editor().Slot, number); },
             .choose = [part](int number) { Editor().ChangeColor(part, Editor().Slot, number); },
             .reset = [part] { Editor().ChangeColor(part, Editor().Slot, CharaLook::kOwn); },
             .onClose = {}});
}

void AddPatterns(Widget& to) {
    // Each press goes one pattern further and after the last comes back to the first.
    if (Editor().Patterns())
        to.Add<PressRow>("make.Pattern", Icon::Blossom, [] {
              PlayButtonSound(), Editor().ClothUVOffsetSet();
          }).accent = theme.purple;
}

// A step is a hundredth of the usual size, so two decimals show each of them. The editor holds the
// bounds.
void AddHeadSize(Widget& to) {
    AddValue(to, {.text = "edit.headSize",
                  .axis = {},
                  .value = [] { return TextOf(Rounded(Editor().HeadScale(), 2)); },
                  .step = [](int way) { Editor().SetHeadScale(float(way) * 0.01f); },
                  .reset = [] { Editor().ResetHeadScale(); }});
}

void AddHat(Widget& to) {
    AddThing(to, Thing::Hat, "edit.HatVisible");
    AddPlace(to, Thing::Hat, 0.01f);
}

void AddMask(Widget& to) {
    AddThing(to, Thing::Mask, "edit.MaskVisible");
    AddPlace(to, Thing::Mask, 0.005f);
}

void AddOutfit(Widget& to) {
    // The bag has no tile of its own in kParts and is therefore found with the clothes.
    AddThing(to, Thing::Bag, "edit.BagVisible");
    AddPatterns(to);
}

void AddName(Widget& to) {
    const auto& who = *CanvasCharaEditManager::Instance()->EditCharaStatus;
    TextField& name =
        Named("edit.name", to.Add<TextField>(Place{.size = {0, kRowHeight}}, Localize::GetName(who),
                                             Localize::FindKey("make.name.hint")));
    name.longest = kLongestName;
    // The tidied name is written back into the field before it is passed on, so the field shows
    // what is kept. An emptied field gives them their own name again. The reference holds because
    // the field itself owns the callback.
    name.onChange = [&name] { Editor().SetName(name.text = AsName(name.text)); };
}

// A part without addMore has its colours and nothing else.
struct Part {
    LookPart part;
    const char* text;
    Icon icon;
    void (*addMore)(Widget& to) = nullptr; // than its colours
};
// The order is that of the tiles, and the first part on offer is the one chosen when the last
// choice does not fit. ShowPart needs every part that can be chosen to stand here.
constexpr Part kParts[] = {{LookPart::Hair, "make.Hair", Icon::Hair},
                           {LookPart::Eye, "make.Eye", Icon::Eye},
                           {LookPart::Cloth, "make.Cloth", Icon::Clothes, AddOutfit},
                           {LookPart::HairAcce, "make.HairAcce", Icon::Ribbon, AddHat},
                           {LookPart::Glasses, "make.Glasses", Icon::Glasses},
                           {LookPart::Mask, "make.Mask", Icon::Mask, AddMask}};

std::vector<Part> OfferedParts() {
    std::vector<Part> offered;
    // The projection hands Offers the LookPart of each entry; the order of the table is kept.
    std::ranges::copy_if(kParts, std::back_inserter(offered), Offers, &Part::part);
    return offered;
}

void ShowPart(Widget& to) {
    // Runs again with each tile pressed, so what the last part has left must go first.
    to.Clear();
    Stack& column = to.Add<Scroll>(Place{.size = {0, 0}}).Add<Stack>(Place{.size = {-12, kFit}});
    // Not checked for a miss: Editor().Part has to be in kParts, which AddParts sees to before it
    // calls this.
    const Part& part = *std::ranges::find(kParts, Editor().Part, &Part::part);
    if (part.addMore) part.addMore(column);
    // Eyes have numbers of their own, those of art::EyeColor, and cannot use the palette that
    // AddDyes shows.
    if (part.part == LookPart::Eye)
        AddEyes(column);
    else
        AddDyes(column);
}

// Of all looks, only those of who is played are saved.
void AddKept(Widget& to) {
    if (!CanvasCharaEditManager::Instance()->NowPlayer) {
        to.Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("edit.looks.passing"),
                     Ink{theme.small, theme.softInk}, 0.5f);
        return;
    }
    to.Add<PressRow>("edit.looks.delete", Icon::Trash, [] {
          PlayButtonSoundEnter(), Editor().DeleteSaveData();
      }).accent = theme.red;
}

constexpr float kAll = 428; // units below the title of a panel

// The list must not be empty, as its first part may be needed; BuildLookTab tests that.
void AddParts(Widget& panel, const std::vector<Part>& offered) {
    constexpr float kTile = 72, kName = kRowHeight + 10;
    constexpr int kInRow = 3;
    // Rounded up, so four parts take two rows as six do. Two rows take 2 * (72 + 6) = 156 units
    // from the space below.
    const float rows = std::ceil(float(offered.size()) / kInRow);
    Group& tiles = panel.Add<Group>(Place{.size = {0, kFit}}, kInRow, 6);
    Widget& below = panel.Add<Widget>(Place{.size = {0, kAll - rows * (kTile + 6) - kName}});
    // A reference, so the next line changes the editor's own choice. That choice outlasts the
    // panel and may be a part that this character does not have.
    LookPart& chosen = Editor().Part;
    if (!Offers(chosen)) chosen = offered.front().part;
    for (const Part& part : offered) {
        // The part is copied and the widget held by reference. Part is set before ShowPart, which
        // reads it from the editor.
        const auto choose = [&below, part = part.part](bool on) {
            if (on) PlayButtonSound(), Editor().Part = part, ShowPart(below);
        };
        Toggle& tile = tiles.Add<Toggle>(Place{.size = {0, kTile}}, Localize::FindKey(part.text),
                                         part.icon, part.part == chosen, choose);
        tile.isTile = true;
        tile.name = part.text;
    }
    // Fills the space for the first time; after that the tiles do it.
    ShowPart(below);
}

// Stay where they are when the panels are built anew.
struct FacesScroll : Scroll {
    // The position lives in the editor, which outlasts this widget.
    explicit FacesScroll(Place place) : Scroll(place) { at_ = Editor().FacesFrom; }
    void Update(float seconds) override {
        // Goes first, so that the position noted is the one after this frame's scrolling.
        Scroll::Update(seconds);
        Editor().FacesFrom = at_;
    }
};

} // namespace

// Name and saved looks are there for everybody, the tiles just for who has a part to change. Names
// and sizes are laid out anew on each build; choices come from the editor.
void BuildLookTab(Widget& to) {
    Stack& panel = AddPanel(to, 0, "edit.tab.0", Icon::Clothes, theme.blue);
    AddName(panel);
    // Animals have nothing of all that.
    if (const std::vector<Part> offered = OfferedParts(); !offered.empty())
        AddParts(panel, offered);
    AddKept(panel);

    Stack& face = AddPanel(to, 1, "make.Face", Icon::Face, theme.pink);
    // One row taller than kAll, to match the row that AddKept puts at the foot of the left panel.
    Stack& rows = face.Add<FacesScroll>(Place{.size = {0, kAll + kRowHeight}})
                      .Add<Stack>(Place{.size = {-12, kFit}});
    AddHeadSize(rows);
    AddFaces(rows);
}
