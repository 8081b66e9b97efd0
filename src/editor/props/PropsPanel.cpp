/*
 * Builds the studio's panel for props and for the one item somebody wears or holds. While props
 * are edited it has a list and a row of buttons above the pages; otherwise there are fewer pages,
 * with colour and friends below them. The rows keep functions rather than copies of values, so
 * they ask PlacedProps and ItemMoves afresh while they are shown. Where a press changes which rows
 * there are, the setting is stored first and then the tab is opened anew.
 */
#include "editor/props/PropsPanel.h"

#include "core/choices/SentakuManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/Rows.h"
#include "editor/camera/Wind.h"
#include "editor/materials/PaintPanel.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "editor/stores/StorePanel.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Lists.h"
#include "math/Numbers.h"
#include "props/ItemSub.h"
#include "world/sound/SoundManager.h"

using namespace ui;
using namespace studio;

namespace {

using Page = ItemMoves::Page;

PlacedProps& Props() { return *PlacedProps::Instance(); }
ItemMoves& Moves() { return *ItemMoves::Instance(); }
bool IsAboutProps() { return Props().itemParentType == ItemParentType::Props; }

// Opening the tab that is already open builds its rows again. Needed after a change of page or of
// EachSide, which are read just once, while building.
void ShowAnew() {
    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    studio.Open(studio.OpenTab());
}

// What the steps act on: the chosen prop, or else the edited character's item at the current
// place. Null when there is none, so callers test it first.
const Object* Item() {
    const auto* item = Props().GetItemEquip(CanvasCharaEditManager::Instance()->EditChara.Get());
    return item ? item->object.Get() : nullptr;
}

// One prop; a press chooses it, and shows it again if it is the chosen one.
struct PropRow : Toggle {
    PropRow()
        : Toggle(
              {}, "", Icon::None, false,
              [this](bool) {
                  // Whether the press switched the row on or off does not matter: the chosen row
                  // selects its prop once more, and Update puts the mark right again.
                  PlayButtonSound();
                  Props().SetSelectedProps(num);
              },
              theme.pink) {
        align = 0;
    }
    // The list hands a row the index it is to stand for. Index 0 reads "01" and is named "prop1",
    // index 9 reads "10". For an entry that is gone, the row keeps what it showed.
    void Show(int item) {
        const Object* prop = Props().PropslistObjs[size_t(item)].Get();
        if (!prop) return;
        num = item;
        name = "prop" + std::to_string(item + 1);
        label =
            (item < 9 ? "0" : "") + std::to_string(item + 1) + "  " + PlacedProps::TitleOf(*prop);
    }
    // The mark follows the selection, not the press, so it also moves when the prop is chosen in
    // the view or by another button.
    void Update(float) override { SetSilently(num == Props().SelectedPropsNum); }

    int num = 0;
};

// Follows the props wherever they come from.
struct PropsList : List {
    static constexpr float kPitch = 50;

    explicit PropsList(float height)
        : List(
              Place{.size = {-14, height}}, kPitch, 1, [](Widget& list) { list.Add<PropRow>(); },
              [](Widget& row, int item) { static_cast<PropRow&>(row).Show(item); }) {}
    void Update(float seconds) override {
        List::Update(seconds);
        // The exchange stores the current revision and gives back the one seen before. As long as
        // they are equal the list is left alone, so the player's own scrolling is not undone each
        // frame.
        if (std::exchange(seen_, Props().Revision()) == Props().Revision()) return;
        SetCount(int(Props().PropslistObjs.size()));
        // Where the chosen row lies after scrolling: index 3 with at_ at 100 gives 150 - 100, so
        // 50 below the list's upper edge.
        const Vec2 chosen = area_.min + Vec2{0, kPitch * float(Props().SelectedPropsNum) - at_};
        if (Props().Selected()) Reveal({chosen, chosen + Vec2{0, kPitch}});
    }

private:
    int seen_ = -1;
};

// A button that can be used while there is something for it.
struct ActButton : Button {
    // The text serves twice, as the button's name and as the key of its hint. Both functions are
    // plain pointers, so what they need has to come from the instances and not from captures.
    ActButton(const char* text, Icon icon, const Paint& accent, bool (*can)(), void (*act)())
        : Button(Place{.size = {0, 0}}, "", icon, [act] { PlayButtonSound(), act(); }), can(can) {
        name = text;
        hint = Localize::FindKey(text);
        this->accent = accent;
    }
    void Update(float) override { usable = can(); }

    bool (*can)();
};

bool IsChosen() { return Item(); }
bool IsAny() { return !Props().PropslistObjs.empty(); }

// Says what it would make.
struct PasteButton : ActButton {
    PasteButton()
        : ActButton(
              "edit.props.paste", Icon::Paste, theme.blue,
              [] { return bool(Props().CopyPropsObj); }, [] { Props().PutPropsCopy(); }) {}
    // The hint is made from its key each time before the title is added, or the titles would pile
    // up frame after frame. The copied object is looked into only after can() has said that there
    // is one.
    void Update(float seconds) override {
        ActButton::Update(seconds);
        hint = Localize::FindKey(name);
        if (usable) hint += ": " + PlacedProps::TitleOf(*Props().CopyPropsObj);
    }
};

// Only the second answer carries an action; the first just leaves everything as it is.
void AskToRemoveAll() {
    ShowSentakusi(Props(), "edit.props.clear?", {{"いいえ"}, {"はい", &PlacedProps::RemoveAll}});
}

// Asked for the colour of nothing, it refuses aloud.
struct ColorButton : ActButton {
    static constexpr float kPale = 0.45f;

    ColorButton()
        : ActButton("edit.props.color", Icon::Palette, theme.purple, IsChosen,
                    [] { PaintPanel::Instance()->Open(); }) {
        // The capture copies the old onPress before it is replaced, so open() is the press the
        // base class made, with its click, and not this function calling itself.
        onPress = [open = onPress] { IsChosen() ? open() : SoundManager::PlaySe("bus"); };
    }
    // Leaves out the base's Update on purpose of the sound: usable is not touched, so a pale
    // button still takes the press and can refuse it.
    void Update(float) override { opacity = can() ? 1 : kPale; }
};

// Finding the nearest and clearing need some prop to exist, copying, colouring and deleting need a
// chosen one, and pasting needs a copy.
void AddActs(Widget& to) {
    Stack& row = to.Add<Stack>(Place{.size = {0, 46}}, 0, 5);
    row.Add<ActButton>("edit.props.nearest", Icon::Pin, theme.orange, IsAny,
                       [] { Props().AutoSelectProps(); });
    row.Add<ActButton>("edit.props.copy", Icon::Copy, theme.blue, IsChosen,
                       [] { Props().DuplicatePropsItem(); });
    row.Add<PasteButton>();
    row.Add<ColorButton>();
    row.Add<ActButton>("edit.props.delete", Icon::Trash, theme.red, IsChosen,
                       [] { Props().DestroyItemProps(false); });
    row.Add<ActButton>("edit.props.clear", Icon::Close, theme.red, IsAny, AskToRemoveAll);
}

// Of what is far away, nobody counts centimetres.
std::string Shown(float value) { return TextOf(Rounded(value, std::abs(value) < 100 ? 2 : 0)); }

// By a step of one axis: what it shows, and what it does.
struct Axis {
    const char* text;
    size_t axis;
};

// Without an item the row cannot be used, and the text AddSteps gives it is empty.
struct ItemRow : StepsRow {
    using StepsRow::StepsRow;
    void Update(float seconds) override {
        usable = IsChosen();
        StepsRow::Update(seconds);
    }
};

// Adds a row for each axis. The axis and both functions are captured by value, because the list of
// axes is gone once this returns while the rows live on.
void AddSteps(Widget& to, std::initializer_list<Axis> axes, Vec3 (*now)(const Object&),
              void (*step)(size_t axis, int way)) {
    for (const Axis& row : axes)
        to.Add<ItemRow>(
            row.text,
            [=, axis = row.axis] { return Item() ? Shown(now(*Item())[axis]) : std::string(); },
            [=, axis = row.axis](int way) { PlayButtonSound(), step(axis, way); });
}

Vec3 Along(size_t axis, float by) {
    Vec3 way;
    way[axis] = by;
    return way;
}

// The row keeps a reference, so the value has to outlive the panel. The callers pass members of
// the ItemMoves and PlacedProps instances, not locals.
void AddSwitch(Widget& to, const char* text, bool& value) {
    to.Add<SwitchRow>(
        text, [&value] { return value; }, [&value](bool on) { PlayButtonSound(), value = on; });
}

// The switch has no state of its own: whatever differs from slow counts as fast. Switching off
// writes slow itself back, so the comparison is exact. As in AddSwitch, the value must outlive the
// row.
void AddFast(Widget& to, float& value, float slow, float fast) {
    to.Add<SwitchRow>(
        "edit.props.fast", [=, &value] { return value != slow; },
        [=, &value](bool on) { PlayButtonSound(), value = on ? fast : slow; });
}

void AddMoving(Widget& to) {
    AddSteps(
        to, {{"edit.camera.side", 0}, {"edit.camera.height", 1}, {"edit.props.far", 2}},
        [](const Object& item) { return Moves().PlaceOf(item); },
        [](size_t axis, int way) {
            // The step's length is read at the press, so the fast switch below works at once,
            // without building the page again.
            Moves().SetItemPosAdd(Along(axis, Moves().ItemPosSpd * float(way)));
        });
    AddFast(to, Moves().ItemPosSpd, ItemMoves::kPosStep, 0.1f);
    AddSwitch(to, "edit.props.own", Moves().PropsLocalMove);
}

void AddTurning(Widget& to) {
    // The second number is the axis, not the row's position: turning about the upright axis 1
    // comes first.
    AddSteps(
        to, {{"edit.props.turn", 1}, {"edit.props.tilt", 0}, {"edit.props.roll", 2}},
        [](const Object& item) { return item.LocalAngles(); },
        [](size_t axis, int way) {
            Moves().SetItemRotateAdd(Along(axis, Moves().ItemRotationSpd * float(way)));
        });
    AddFast(to, Moves().ItemRotationSpd, ItemMoves::kTurnStep, 15);
    to.Add<PressRow>("edit.props.mirror", Icon::Switch,
                     [] { PlayButtonSound(), Moves().SetItemMirror(); });
}

// One row for all sides, or three for width, height and depth. Axis -1 tells SetItemScaleXYZ to
// size the whole, and that single row shows the size along axis 1. Only the sign of way is used
// here; how far a step goes is left to ItemMoves.
void AddSizing(Widget& to) {
    if (Moves().EachSide)
        AddSteps(to, {{"edit.props.width", 0}, {"edit.camera.height", 1}, {"edit.props.depth", 2}},
                 ItemMoves::SizeOf,
                 [](size_t axis, int way) { Moves().SetItemScaleXYZ(int(axis), way > 0); });
    else
        AddSteps(to, {{"edit.props.size", 1}}, ItemMoves::SizeOf,
                 [](size_t, int way) { Moves().SetItemScaleXYZ(-1, way > 0); });
    to.Add<SwitchRow>(
        "edit.props.eachSide", [] { return Moves().EachSide; },
        [](bool on) {
            // Stored before ShowAnew, since the new page reads it to decide between one row and
            // three.
            PlayButtonSound(), Moves().EachSide = on;
            ShowAnew();
        });
    AddFast(to, Moves().ItemScaleSpd, ItemMoves::kSizeStep, 0.5f);
}

// What only some props can do.
struct HabitRow : SwitchRow {
    using Ask = bool (*)(const Object&);
    // Asks the selected prop rather than Item(), as the page of habits is offered only while props
    // are edited. The prop is looked up at each call, so the row goes on working when another one
    // is chosen.
    HabitRow(const char* text, Ask can, Ask is, void (*set)(Object&, bool))
        : SwitchRow(
              text, [is] { return Props().Selected() && is(*Props().Selected()); },
              [set](bool on) {
                  if (Props().Selected()) set(*Props().Selected(), on);
              }),
          can(can) {}
    // A habit the prop cannot have still shows its state, but the row cannot be used.
    void Update(float seconds) override {
        SwitchRow::Update(seconds);
        usable = Props().Selected() && can(*Props().Selected());
    }

    Ask can;
};

void AddHabits(Widget& to) {
    to.Add<HabitRow>("edit.props.physics", CanFall, IsMovedByPhysics, SetItemPropsPhysics);
    // With nothing chosen these two rows stay, though unusable. They go only for a prop without
    // solid parts.
    Widget& solid =
        to.Add<RowsWhile>([] { return !Props().Selected() || HasSolidParts(*Props().Selected()); });
    solid.Add<HabitRow>("edit.props.collision", HasSolidParts, IsSolid, SetItemPropsCollision);
    solid.Add<HabitRow>("edit.props.avoidCamera", HasSolidParts, IsHitByCamera,
                        SetItemPropsHitCamera);
    AddSwitch(to, "edit.props.samePlace", Props().CopyPropsSamePosition);
    AddWindRows(to, Item);
}

// The same button as in the row of acts, made into a full row: it takes the row's height and shows
// its hint as a label. The constructor has already filled the hint.
void AddColorRow(Widget& to) {
    ColorButton& row = to.Add<ColorButton>();
    row.place.size.y = kRowHeight;
    row.label = row.hint;
}

// They get what somebody holds or wears, too, or put it away.
void AddFriends(Widget& to) {
    to.Add<PressRow>("edit.friends.item", Icon::People,
                     [] { PlayButtonSound(), Props().SetSameItemPosemode(true); });
    to.Add<PressRow>("edit.friends.noItem", Icon::PutDown, [] {
        PlayButtonSound(), Props().SetSameItemPosemode(false);
        CanvasCharaEditManager::Instance()->TimePlayInstant();
    });
}

struct PageOfPanel {
    Page page;
    const char* text;
    Icon icon;
    void (*add)(Widget& to);
};
// The buttons of AddPages keep references into this table, which is fine because it lasts as long
// as the program. The order here is the order of the buttons.
constexpr PageOfPanel kPages[] = {{Page::Move, "edit.props.move", Icon::Steer, AddMoving},
                                  {Page::Turn, "edit.props.turn", Icon::Switch, AddTurning},
                                  {Page::Size, "edit.props.size", Icon::Grow, AddSizing},
                                  {Page::Habits, "edit.props.habits", Icon::Gear, AddHabits},
                                  {Page::Store, "edit.store", Icon::Save, AddStores}};

void AddPages(Widget& to) {
    // Habits and Store are for props alone. If one of them was open and somebody's item is edited
    // now, Move is shown instead, but OpenPage keeps its value, so the old page is back when props
    // are edited again.
    const Page open =
        IsAboutProps() || Moves().OpenPage < Page::Habits ? Moves().OpenPage : Page::Move;
    Group& pages = to.Add<Group>(Place{.size = {0, 44}}, 0, 5);
    for (const auto& page : kPages) {
        if (page.page >= Page::Habits && !IsAboutProps()) continue;
        Toggle& button = pages.Add<Toggle>(Place{.size = {0, 0}}, "", page.icon, page.page == open,
                                           [&page](bool on) {
                                               // The button that is switched off reports too; only
                                               // the one switched on may change the page.
                                               if (!on) return;
                                               PlayButtonSound(), Moves().OpenPage = page.page;
                                               ShowAnew();
                                           });
        button.name = std::string("page.") + page.text;
        button.hint = Localize::FindKey(page.text);
    }
    // The result is used without a test, so whatever page can be open needs an entry in kPages.
    const auto& shown = *std::ranges::find(kPages, open, &PageOfPanel::page);
    // What the player looks at, or else the open page, or what it waits for.
    to.Add<LiveText>(
        Place{.size = {0, 24}},
        [&shown] {
            const std::string& seen = Game::Instance().layers.hint;
            if (!seen.empty()) return seen;
            const bool waits = IsAboutProps() && IsAny() && !IsChosen();
            return waits ? AsText(Icon::Pin) + " " + Localize::FindKey("edit.props.nearest")
                         : Localize::FindKey(shown.text);
        },
        Ink{theme.small, theme.softInk}, 0.5f);
    shown.add(to);
}

} // namespace

void AddPropsPanel(Widget& to) {
    Stack& panel = AddPanel(to, 1, IsAboutProps() ? "edit.props.list" : "edit.props.chosen",
                            Icon::Pin, theme.blue);
    panel.padding.y = 30;
    if (IsAboutProps()) {
        panel.place.size.y = 0; // its buttons stay where they are, whatever the page shows
        // 50 * 2.2 = 110 units: two rows and a fifth of the third.
        constexpr float kHeight = PropsList::kPitch * 2.2f;
        Widget& room = panel.Add<Widget>(Place{.size = {0, kHeight}});
        room.Add<PropsList>(kHeight);
        room.Add<LiveText>(
            Place{.anchor = kCenter, .size = {-10, kFit}},
            [] { return IsAny() ? "" : Localize::FindKey("edit.props.none"); },
            Ink{theme.small, theme.softInk}, 0.5f);
        AddActs(panel);
    }
    AddPages(panel);
    // Colour has its button among the acts above when props are edited, so a row of its own is
    // added only for somebody's item. Friends are for such items, too.
    if (IsAboutProps()) return;
    AddColorRow(panel);
    AddFriends(panel);
}
