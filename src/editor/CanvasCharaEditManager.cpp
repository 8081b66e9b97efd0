#include "editor/CanvasCharaEditManager.h"

#include "actions/Aboard.h"
#include "actions/DanceGeneric.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakuManager.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/Tabs.h"
#include "editor/camera/Lens.h"
#include "editor/camera/Petals.h"
#include "editor/camera/Shown.h"
#include "editor/looks/ColorPanel.h"
#include "editor/looks/LookEditor.h"
#include "editor/materials/PaintPanel.h"
#include "editor/photos/ScreenShotShare.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/PoseMode.h"
#include "editor/poses/Posing.h"
#include "editor/props/PlacedProps.h"
#include "editor/stores/PropsStores.h"
#include "editor/stores/TownProps.h"
#include "editor/stores/TownTables.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Following.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using namespace ui;

namespace {

using Manager = CanvasCharaEditManager;

constexpr float kGetsOn = 2.5f; // seconds from beside a chair, a car or a horse, and back

struct Page {
    const char* text;
    Icon icon;
    void (*build)(Widget&);
};
constexpr Page kPages[] = {
    {"edit.tab.0", Icon::Face, BuildLookTab},
    {"edit.tab.1", Icon::Pose, BuildPosesTab},
    {"edit.tab.2", Icon::Gift, BuildItemsTab},
    {"edit.tab.3", Icon::Camera, BuildCameraTab},
};

// To what they will sit, lie or ride on, or off a horse.
bool IsOnTheWay(const Object& who) {
    return std::ranges::any_of(who.GetAll<Aboard>(),
                               [](const Aboard* each) { return each->IsOnTheWay(); });
}

// What there is to do with somebody. People leave the town at the end of a frame, just before the
// panels look at them.
struct PageOf : Widget {
    PageOf(const Ref<Object>& who, const Page& page) : Widget({.size = {0, 0}}), who(who) {
        if (who) page.build(*this);
    }
    void Update(float) override {
        if (!who) Clear();
    }

    const Ref<Object> who;
};

// What there is to choose from stands on the left, however far away.
struct PageTab : Button {
    using Button::Button;
    bool Step(Vec2 direction) override {
        if (direction.y <= 0) return false;
        ui::Canvas& canvas = *Within<ui::Canvas>();
        Widget* first = nullptr;
        canvas.ForEach([&](Widget& w) {
            const bool isBelow = w.Area().min.y > Area().max.y;
            if (!first && isBelow && w.TakesFocus() && w.IsReachable()) first = &w;
        });
        if (first) canvas.focus = *first;
        return first;
    }
};

void AddPages(ui::Canvas& canvas, Manager& manager) {
    Stack& row = canvas.Add<Stack>(Place{kTop, {0, -16}, {760, 50}}, 0, 8);
    for (size_t i = 0; i < std::size(kPages); ++i) {
        const auto tab = Manager::Tab(i);
        Button& button = row.Add<PageTab>(
            Place{.size = {0, 0}}, Localize::FindKey(kPages[i].text), kPages[i].icon,
            [&manager, tab] { PlayButtonSound(), manager.Open(tab); },
            tab == manager.OpenTab() ? theme.pink : theme.plain);
        button.name = kPages[i].text;
        if (tab == manager.OpenTab()) canvas.focus = button;
    }
}

// Names the key that does the same.
struct KeyButton : Button {
    KeyButton(const char* text, const char* control, Icon icon, Action press,
              const Paint& paint = theme.plain)
        : Button(Place{.size = {190, 0}}, Localize::FindKey(text), icon, std::move(press), paint),
          text(label), control(control) {}
    void Update(float) override {
        const ui::Layers& layers = Game::Instance().layers;
        const bool hasKey = layers.device == Device::Mouse || layers.device == Device::Keyboard;
        label = hasKey ? layers.WithKeys(text + "  {" + control + "}") : text;
    }

    const std::string text, control;
};

// In the middle, or near the thumb that presses.
struct WaysOut : Stack {
    WaysOut() : Stack(Place{kBottom, {0, 16}, {kFit, 54}}, 0, 10) {}
    void Update(float) override {
        const bool isTouch = Game::Instance().layers.device == Device::Touch;
        place.anchor = isTouch ? kBottomRight : kBottom;
        place.offset.x = isTouch ? -16 : 0;
    }
};

void AddWaysOut(ui::Canvas& canvas, Manager& manager) {
    Stack& row = canvas.Add<WaysOut>();
    Named("edit.freeze",
          row.Add<Toggle>(
              Place{.size = {230, 0}}, Localize::FindKey("edit.freeze"), Icon::Wait,
              manager.IsFrozen(), [&manager](bool on) { PlayButtonSound(), manager.Freeze(on); },
              theme.blue));
    Named("photo", row.Add<KeyButton>(
                       "button.Camera", "Camera", Icon::Camera,
                       [] { Ref(ScreenShotShare::Instance())->TakePhoto(); }, theme.pink));
    Named("close", row.Add<KeyButton>("close", "PoseMode", Icon::Check, canvas.onBack));
}

// Whoever is hidden is so in pictures, not in play; and the view goes from a partner to the player.
void LetGo(const Manager& manager) {
    if (const Object* chara = manager.EditChara.Get()) ShowAgain(*chara);
    if (!manager.NowPlayer) System().cameras->CameraStateReset();
}

// In the studio one turns the view about whoever drives, too. It is placed anew for the car, and
// neither the road nor whoever gets out is seen from there.
void SeeDriver() {
    const bool isThere =
        System().cameras && System().cameras->m_CameraController; // or the town ends
    if (isThere && System().DriveModeNow()) Lens::Instance()->ResetDistanceCamera();
}

constexpr float kStays = 0.5f; // seconds that a partner waits, again and again

void ShowAtOnce(CameraController& view, float yaw) {
    view.ImmediatePosition(Turned({view.Pitch, yaw, 0}));
    if (view.IsRunning()) view.LateFrame();
}

// The lens comes round to the face of who cannot turn, unless it shows it already. Walls and large
// things may keep it from one side.
void ComeBefore(const CharacterStatus& who, CameraController& view) {
    constexpr float kEnough = 2; // metres before the face
    const float now = view.Yaw, ahead = AnglesOf(Facing(-Level(who.Headtrm->Forward()))).y;
    const auto shows = [&](float yaw) {
        ShowAtOnce(view, yaw);
        return std::min(who.Headtrm->ToLocal(view.object->Position()).z, kEnough);
    };
    const float ways[] = {now,        ahead - 25, ahead + 25, ahead - 50,
                          ahead + 50, ahead - 75, ahead + 75};
    ShowAtOnce(view, *std::ranges::max_element(ways, {}, shows));
}

void PutAwayWeapon(const Object& character) {
    auto* hands = character.Get<Inventory>();
    const Item* item = hands ? hands->GetCurrentItem() : nullptr;
    if (item && item->object->name.find("Fist") == std::string::npos) hands->UnequipCurrentItem();
}

} // namespace

CanvasCharaEditManager& CanvasCharaEditManager::AddTo(Object& parent) {
    auto& manager = CanvasOf::AddTo(parent);
    parent.Add<PoseMode>();
    parent.Add<FriendsNearby>();
    parent.Add<Lens>();
    PlacedProps::AddTo(parent);
    ColorPanel::AddTo(parent);
    PaintPanel::AddTo(parent);
    parent.Add<LookEditor>();
    parent.Add<PropsMaterials>();
    parent.Add<PropsStores>();
    parent.Add<TownProps>();
    parent.Add<TownTables>();
    parent.Add<ScreenShotShare>();
    parent.AddChild("PropsParent of petals").Add<Petals>();
    System().controls->On("PoseMode", manager, &CanvasCharaEditManager::ShowPlayer);
    return manager;
}

void CanvasCharaEditManager::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Menu;
    canvas.isBeside = true;
    canvas.onBack = [this] { PlayButtonSound(), Hide(); };
    canvas.onTurn = [this](int steps) {
        const int count = int(std::size(kPages));
        PlayButtonSound(), Open(Tab((int(tab_) + steps + count) % count));
        Canvas().focus = Canvas().Find(kPages[size_t(tab_)].text);
    };
    AddPages(canvas, *this);
    Named("EditCharaName",
          canvas.Add<LiveText>(
              Place{kBottom, {0, 74}, {kFit, kFit}},
              [this] { return EditCharaStatus ? Localize::GetName(*EditCharaStatus) : ""; },
              Outlined(theme.body)));
    canvas.Add<PageOf>(EditChara, kPages[size_t(tab_)]);
    AddWaysOut(canvas, *this);
}

void CanvasCharaEditManager::ShowPlayer() {
    if (IsOpen()) return Hide();
    Show(true);
}

void CanvasCharaEditManager::Show(bool isPlayer) {
    if (IsOpen()) LetGo(*this);
    NowPlayer = isPlayer;
    EditChara = isPlayer ? System().m_Character : System().m_CharacterStatus->GiveChara;
    EditCharaStatus = EditChara->Get<CharacterStatus>();
    isFree_ = HasFreeHands(*EditChara);
    if (EditChara->Get<DanceGeneric>())
        CanvasSystemMassageManager::Instance()->Show(
            Localize::FindKey("動物は表情、セリフの操作はできません"), 3);
    PutAwayWeapon(*EditChara);
    AnimalHumanoid();
    CanvasOf::Open();
    if (ui::Widget* stop = Canvas().Find("edit.pose.stop"); stop && IsPosing(*EditChara))
        Canvas().focus = *stop; // what its key promises
    FaceTheLens();
    if (NowPlayer) LineUp(*EditChara);
}

// Who is photographed is in the middle, and turns to the lens: the player with companions at both
// sides, a partner beside the player. Whoever lies in a bed is seen over their quilt. In a narrow
// room the lens is not where the player looks from.
void CanvasCharaEditManager::FaceTheLens() const {
    constexpr float kAside = 100, kOntoBed = 38; // degrees
    const Ref<CameraController>& view = System().cameras->m_CameraController;
    if (!view) return;
    const Vec3 way = EditChara->Position() - System().m_Character->Position();
    if (!NowPlayer) {
        view->Yaw = AnglesOf(Facing(Level(way))).y + kAside;
        view->SetAnchor(EditChara.Get());
    }
    if (const auto* sleep = EditChara->Get<Sleep>(); sleep && sleep->m_Active)
        view->Pitch = std::max(view->Pitch, kOntoBed);
    ShowAtOnce(*view, view->Yaw);
    if (!HasFreeHands(*EditChara) && EditCharaStatus->Headtrm) ComeBefore(*EditCharaStatus, *view);
    auto* body = EditChara->Get<CharacterController>();
    if (body && HasFreeHands(*EditChara) && !EditCharaStatus->PoseMode)
        body->SetRotation(Facing(Level(view->object->Position() - EditChara->Position())));
}

// Poses are those of people.
void CanvasCharaEditManager::AnimalHumanoid() const {
    if (tab_ == Tab::Poses && EditChara && !IsHumanoid(*EditChara))
        Posing::Of(*EditChara).StandUp();
}

void CanvasCharaEditManager::Hide() {
    ColorPanel::Instance()->Close();
    Close();
    Lens::Instance()->StayInTown();
}

void CanvasCharaEditManager::Open(Tab tab) {
    tab_ = tab;
    AnimalHumanoid();
    ColorPanel::Instance()->Close();
    Refresh();
}

void CanvasCharaEditManager::Enabled() {
    System().controls->inStudio = true;
    SeeDriver();
    Freeze(false);
}

void CanvasCharaEditManager::Frame() {
    if (SentakuManager::IsAsking() || System().menus->IsOpen()) return;
    if (!EditChara || (NowPlayer && EditChara != System().m_Character)) return Show(true);
    if (System().controls->CurrentLayout() == Layout::Dead) return Hide();
    const bool wasFree = std::exchange(isFree_, HasFreeHands(*EditChara));
    if (isFree_ != wasFree || IsOnTheWay(*EditChara)) TimePlayInstant(kGetsOn);
    auto* mind = NowPlayer ? nullptr : EditChara->Get<CharacterAI>();
    if (mind) InterruptFor(*mind, kStays);
}

void CanvasCharaEditManager::Disabled() {
    if (!SystemManager::Instance()) return; // the town has gone
    System().controls->inStudio = false;
    LetGo(*this);
    SeeDriver();
    isFrozen_ = false;
    System().controls->GiveBack(*this);
}

void CanvasCharaEditManager::Freeze(bool on) {
    isFrozen_ = on;
    LetRun(false);
}

void CanvasCharaEditManager::LetRun(bool on) {
    isRunning_ = on;
    System().controls->SlowDown(*this, isFrozen_ && !isRunning_ ? 0 : 1);
}

void CanvasCharaEditManager::TimePlayInstant(float seconds) {
    if (!isFrozen_) return;
    LetRun(true);
    Cancel(&CanvasCharaEditManager::TimeScaleToZeroInvoke);
    AfterReal(seconds, &CanvasCharaEditManager::TimeScaleToZeroInvoke);
}
