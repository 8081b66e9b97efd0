// The tab "Items & props": on the left what there is, on the right what stands in the town and what
// can be done with it.
#include "actions/Sit.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/messages/Messages.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/Rows.h"
#include "editor/Tabs.h"
#include "editor/materials/PaintPanel.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/ItemPictures.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPicker.h"
#include "editor/props/PropsPanel.h"
#include "editor/props/SelectionFrame.h"
#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Lists.h"
#include "kit/characters/camera/CameraController.h"
#include "props/SignWords.h"

#include <cmath>
#include <utility>

using namespace ui;
using namespace studio;

namespace {

using At = ItemParentType;

// The toggles stand in this order.
constexpr std::pair<At, const char*> kPlaces[] = {{At::Props, "edit.at.Props"},
                                                  {At::Table, "edit.at.Table"},
                                                  {At::WristL, "edit.at.WristL"},
                                                  {At::WristR, "edit.at.WristR"},
                                                  {At::Head, "edit.at.Head"}};
// Indexed by PropsType, so the order must follow that enum. Hide comes after the last name here,
// and the arrows of AddKinds don't lead to it.
constexpr const char* kKinds[] = {
    "edit.type.Other",  "edit.type.Funiture", "edit.type.Cooking",
    "edit.type.Food",   "edit.type.Effect",   "edit.type.PrimitiveObj",
    "edit.type.Garden", "edit.type.Building", "edit.type.All"};

PlacedProps& Props() { return *PlacedProps::Instance(); }

// The view stays as the player has chosen it, unless the new one is out of the picture, or between
// the lens and whoever faces it.
void LookPast(const Object& who, const Object& prop) {
    constexpr float kAside = 28, kBeforeLens = 110; // degrees
    constexpr float kSeen = 0.3f;                   // of the picture, to both sides of its middle
    CameraController& camera = *System().cameras->m_CameraController;
    const Camera& lens = *Ref(Game::Instance().visibility.Main());
    // The heading from the person to the prop; a camera with this yaw looks the same way, with the
    // prop beyond the person.
    const float way = AnglesOf(Facing(Level(prop.Position() - who.Position()))).y;
    const Vec3 at = lens.ScreenPoint(prop.Position());
    // A positive z means that the prop is before the lens. The limit of 0.3 leaves the part from
    // 20 to 80 percent of the picture's width; height isn't considered.
    const bool isSeen = at.z > 0 && std::abs(at.x / lens.Pixels().x - 0.5f) < kSeen;
    // The remainder brings the difference between two headings to at most 180 degrees either way:
    // 350 and 10 are 20 apart, not 340. The new view is turned a little aside, so that the person
    // doesn't cover the prop.
    if (!isSeen || std::abs(std::remainder(camera.Yaw - way, 360.f)) > kBeforeLens)
        camera.Yaw = way + kAside;
}

void Choose(int number) {
    PlayButtonSound();
    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    const Object* made = Props().SetItemObj(*studio.EditChara, number);
    // Number 0 only takes something away, so the pose has to be brought in line with what is left
    // in the hands.
    if (!number) Props().HoldTheRest(*studio.EditChara);
    if (Props().itemParentType != At::Props)
        studio.TimePlayInstant();
    else if (made) {
        // Only a prop that was really made is looked at; SetItemObj may answer with none.
        LookPast(*studio.EditChara, *made);
        if (made->GetBelow<SignWords>(Among::All)) PaintPanel::Instance()->Open(); // to be written
    }
}

bool Sits() {
    // The component alone doesn't tell: somebody may have it and stand.
    const auto* sit = CanvasCharaEditManager::Instance()->EditChara->Get<Sit>();
    return sit && sit->isSat;
}

// A table is for who sits at it.
void ChoosePlace(At at) {
    if (at == At::Table && !Sits()) {
        PlayButtonSoundBu();
        System().messages->MessageAdd(Localize::FindKey("edit.at.Table.sit"), 3);
    } else {
        PlayButtonSound();
        Props().itemParentType = at;
        // Another place has another list, which begins at its top.
        ItemMoves::Instance()->ListedFrom = 0;
    }
    // Also after a refusal: the tab is built again from itemParentType, so the toggles show the
    // place that is still in force, not the one just pressed.
    CanvasCharaEditManager::Instance()->Open(CanvasCharaEditManager::Tab::Items);
}

void AddPlaces(Widget& to) {
    Group& places = to.Add<Group>(Place{.size = {0, kFit}}, 2, 6);
    for (const auto& [at, text] : kPlaces)
        Named(text, places.Add<Toggle>(Place{.size = {0, kRowHeight}}, Localize::FindKey(text),
                                       Icon::None, at == Props().itemParentType, [at](bool on) {
                                           // Only switching on chooses a place. A toggle that goes
                                           // off must not, or one press could set two places.
                                           if (on) ChoosePlace(at);
                                       }));
}

void AddKinds(Widget& to) {
    const auto turn = [](int way) {
        constexpr int kCount = int(std::size(kKinds));
        PlayButtonSound();
        ItemMoves::Instance()->ListedFrom = 0;
        // The count is added before the remainder is taken because % keeps the sign in C++. Back
        // from the first kind gives (0 - 1 + 9) % 9 = 8, the last, and on from there gives 0.
        Props().itemPropsType = PropsType((int(Props().itemPropsType) + way + kCount) % kCount);
        CanvasCharaEditManager::Instance()->Open(CanvasCharaEditManager::Tab::Items);
    };
    Stack& row = to.Add<Stack>(Place{.size = {0, kRowHeight}}, 0, 6);
    Named("kind.back", row.Add<Button>(Place{.size = {44, 0}}, "", Icon::Back, [=] { turn(-1); }));
    row.Add<Text>(Place{.size = {0, 0}}, Localize::FindKey(kKinds[size_t(Props().itemPropsType)]),
                  Ink{}, 0.5f);
    Named("kind.next", row.Add<Button>(Place{.size = {44, 0}}, "", Icon::Next, [=] { turn(1); }));
}

// Stays where it is when the panels are built anew.
struct ItemsList : List {
    // The first function makes a tile and the second fills it with the item it is to show. The
    // second keeps its own copy of the numbers, as it is still called after the constructor has
    // ended.
    explicit ItemsList(std::vector<int> numbers)
        : List(
              Place{.size = {-14, 0}}, 104, 2, [](Widget& list) { list.Add<ItemTile>(Choose); },
              [numbers](Widget& tile, int item) {
                  static_cast<ItemTile&>(tile).Offer(numbers[size_t(item)]);
              }) {
        SetCount(int(numbers.size()));
        at_ = ItemMoves::Instance()->ListedFrom;
    }
    void Update(float seconds) override {
        List::Update(seconds);
        // Once the player has turned to another place or kind, ListedFrom belongs to the new list.
        // Without this check the old one, still being updated, would write its own position over
        // it.
        if (about_ == AboutNow()) ItemMoves::Instance()->ListedFrom = at_;
    }

private:
    static std::pair<At, PropsType> AboutNow() {
        return {Props().itemParentType, Props().itemPropsType};
    }
    const std::pair<At, PropsType> about_ = AboutNow(); // it fades while the next one is there
};

void AddItems(Widget& to) {
    std::vector<int> numbers = NumbersAt(Props().itemParentType, Props().itemPropsType);
    // Leads the list with the tile that takes away what is there. Props in the world get none,
    // since choosing for them adds another.
    if (Props().itemParentType != At::Props) numbers.insert(numbers.begin(), 0);
    to.Add<ItemsList>(std::move(numbers));
}

// The colours of a thing stand in the place of the list.
struct GivesWay : Widget {
    // A widget beside the panel, not inside it, so that it isn't switched off along with the panel
    // and can bring it back. It keeps a reference, so the panel must live as long as it does; both
    // hang below the same parent.
    explicit GivesWay(Widget& panel) : Widget({.size = {0, 0}}), panel(panel) {}
    void Update(float) override { panel.active = !PaintPanel::Instance()->IsOpen(); }

    Widget& panel;
};

} // namespace

void BuildItemsTab(Widget& to) {
    const At at = Props().itemParentType;
    // Comes before all else, because the toggles, the kinds and the list below read
    // itemParentType. It corrects a place not yet chosen, and a table whose person has got up
    // since.
    if (at == At::None || (at == At::Table && !Sits())) Props().itemParentType = At::Props;
    to.Add<PropPicker>();
    // The frame gets a function instead of an object, so that it can follow the selection and do
    // without one when the item is gone.
    to.Add<SelectionFrame>([]() -> const Object* {
        const auto* item =
            Props().GetItemEquip(CanvasCharaEditManager::Instance()->EditChara.Get());
        return item ? item->object.Get() : nullptr;
    });
    Stack& panel = AddPanel(to, 0, "edit.tab.2", Icon::Gift, theme.orange);
    panel.place.size.y = 0;
    panel.padding.y = 30;
    AddPlaces(panel);
    if (Props().itemParentType == At::Props) AddKinds(panel);
    AddItems(panel);
    to.Add<GivesWay>(panel);
    AddPropsPanel(to);
}
