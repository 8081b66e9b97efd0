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
#include "editor/poses/PoseMode.h"
#include "editor/props/Extent.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/ItemPictures.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropsPanel.h"
#include "editor/props/SelectionFrame.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Lists.h"
#include "kit/characters/camera/CameraController.h"

#include <cmath>
#include <limits>
#include <utility>

using namespace ui;
using namespace studio;

namespace {

using At = ItemParentType;

constexpr std::pair<At, const char*> kPlaces[] = {{At::Props, "edit.at.Props"},
                                                  {At::Table, "edit.at.Table"},
                                                  {At::WristL, "edit.at.WristL"},
                                                  {At::WristR, "edit.at.WristR"},
                                                  {At::Head, "edit.at.Head"}};
constexpr const char* kKinds[] = {
    "edit.type.Other",  "edit.type.Funiture", "edit.type.Cooking",
    "edit.type.Food",   "edit.type.Effect",   "edit.type.PrimitiveObj",
    "edit.type.Garden", "edit.type.Building", "edit.type.All"};

PlacedProps& Props() { return *PlacedProps::Instance(); }

// Whoever faces the lens would have it between themselves and the viewer.
void LookPast(const Object& who, const Object& prop) {
    constexpr float kAside = 28, kMost = 60; // degrees
    CameraController& camera = *System().cameras->m_CameraController;
    const float way = AnglesOf(Facing(Level(prop.Position() - who.Position()))).y;
    if (std::abs(std::remainder(camera.Yaw - way, 360.f)) > kMost) camera.Yaw = way + kAside;
}

void Choose(int number) {
    PlayButtonSound();
    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    const Object* made = Props().SetItemObj(*studio.EditChara, number);
    if (!number) PoseMode::Instance()->ResetPose();
    if (Props().itemParentType != At::Props)
        studio.TimePlayInstant();
    else if (made)
        LookPast(*studio.EditChara, *made);
}

bool Sits() {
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
        ItemMoves::Instance()->ListedFrom = 0;
    }
    CanvasCharaEditManager::Instance()->Open(CanvasCharaEditManager::Tab::Items);
}

void AddPlaces(Widget& to) {
    Group& places = to.Add<Group>(Place{.size = {0, kFit}}, 2, 6);
    for (const auto& [at, text] : kPlaces)
        Named(text, places.Add<Toggle>(Place{.size = {0, kRowHeight}}, Localize::FindKey(text),
                                       Icon::None, at == Props().itemParentType, [at](bool on) {
                                           if (on) ChoosePlace(at);
                                       }));
}

void AddKinds(Widget& to) {
    const auto turn = [](int way) {
        constexpr int kCount = int(std::size(kKinds));
        PlayButtonSound();
        ItemMoves::Instance()->ListedFrom = 0;
        Props().itemPropsType = PropsType((int(Props().itemPropsType) + way + kCount) % kCount);
        CanvasCharaEditManager::Instance()->Open(CanvasCharaEditManager::Tab::Items);
    };
    Stack& row = to.Add<Stack>(Place{.size = {0, kRowHeight}}, 0, 6);
    Named("kind.back", row.Add<Button>(Place{.size = {44, 0}}, "", Icon::Back, [=] { turn(-1); }));
    row.Add<Text>(Place{.size = {0, 0}}, Localize::FindKey(kKinds[size_t(Props().itemPropsType)]),
                  Ink{}, 0.5f);
    Named("kind.next", row.Add<Button>(Place{.size = {44, 0}}, "", Icon::Next, [=] { turn(1); }));
}

// How far it is to the box around a prop. One that the eye is in hides nothing.
std::optional<float> Reach(const Object& prop, const Camera::Ray& ray) {
    const Quat back = Inverse(prop.Rotation());
    const Vec3 eye = back * (ray.from - prop.Position()), way = back * ray.direction;
    const Bounds box = OwnSpaceOf(prop);
    float enters = 0, leaves = std::numeric_limits<float>::max();
    for (const size_t axis : {0, 1, 2}) {
        const float a = (box.lo[axis] - eye[axis]) / way[axis];
        const float b = (box.hi[axis] - eye[axis]) / way[axis];
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    return enters > 0 && enters < leaves ? std::optional(enters) : std::nullopt;
}

// What lies beside the panels: a click chooses the prop there, and a drag looks around as always.
class Town : public Control {
public:
    Town() : Control({.size = {0, 0}}) {}
    bool TakesFocus() const override { return false; }
    void Hold(Vec2 at) override {
        from_ = last_ = at;
        if (Game::Instance().layers.typing) Within<ui::Canvas>()->focus = {};
    }
    void Drag(Vec2 at) override {
        Game& game = Game::Instance();
        const bool isTouch = game.layers.device == Device::Touch;
        const Vec2 way = (at - std::exchange(last_, at)) * (isTouch ? 1 : Scale());
        game.input.Move(isTouch ? "Touch X" : "Mouse X", way.x);
        game.input.Move(isTouch ? "Touch Y" : "Mouse Y", -way.y);
    }
    void Release(bool) override {
        constexpr float kStill = 6; // units
        if (Length(last_ - from_) < kStill) Choose();
    }

protected:
    void LayChildren() override { // between the tabs above and the buttons below
        area_.min.y += 76;
        area_.max.y -= 90;
    }

private:
    static float Scale() { return PixelsPerUnit(Game::Instance().layers.pixels); }
    void Choose() const {
        const Camera* camera = Game::Instance().visibility.Main();
        if (!camera || Props().itemParentType != At::Props) return;
        const Camera::Ray ray = camera->RayThrough(last_ * Scale());
        const auto& props = Props().PropslistObjs;
        float nearest = std::numeric_limits<float>::max();
        int chosen = -1;
        for (size_t i = 0; i < props.size(); ++i)
            if (const auto reach = props[i] ? Reach(*props[i], ray) : std::nullopt;
                reach && *reach < nearest)
                nearest = *reach, chosen = int(i);
        if (chosen >= 0) PlayButtonSound(), Props().SetSelectedProps(chosen);
    }

    Vec2 from_, last_;
};

// Stays where it is when the panels are built anew.
struct ItemsList : List {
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
    if (Props().itemParentType != At::Props) numbers.insert(numbers.begin(), 0);
    to.Add<ItemsList>(std::move(numbers));
}

// The colours of a thing stand in the place of the list.
struct GivesWay : Widget {
    explicit GivesWay(Widget& panel) : Widget({.size = {0, 0}}), panel(panel) {}
    void Update(float) override { panel.active = !PaintPanel::Instance()->IsOpen(); }

    Widget& panel;
};

} // namespace

void BuildItemsTab(ui::Canvas& canvas) {
    const At at = Props().itemParentType;
    if (at == At::None || (at == At::Table && !Sits())) Props().itemParentType = At::Props;
    canvas.Add<Town>();
    canvas.Add<SelectionFrame>([]() -> const Object* {
        const auto* item =
            Props().GetItemEquip(CanvasCharaEditManager::Instance()->EditChara.Get());
        return item ? item->object.Get() : nullptr;
    });
    Stack& panel = AddPanel(canvas, 0, "edit.tab.2", Icon::Gift, theme.orange);
    panel.place.size.y = 0;
    panel.padding.y = 30;
    AddPlaces(panel);
    if (Props().itemParentType == At::Props) AddKinds(panel);
    AddItems(panel);
    canvas.Add<GivesWay>(panel);
    AddPropsPanel(canvas);
}
