#include "editor/CanvasCharaEditManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "editor/Tabs.h"
#include "editor/looks/ColorPanel.h"
#include "editor/looks/LookEditor.h"
#include "editor/materials/PaintPanel.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/PoseMode.h"
#include "editor/props/PlacedProps.h"
#include "editor/stores/PropsStores.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

using Manager = CanvasCharaEditManager;

struct Page {
    const char* text;
    Icon icon;
    void (*build)(ui::Canvas&);
};
constexpr Page kPages[] = {
    {"edit.tab.0", Icon::Face, BuildLookTab},
    {"edit.tab.1", Icon::Pose, BuildPosesTab},
    {"edit.tab.2", Icon::Gift, BuildItemsTab},
    {"edit.tab.3", Icon::Camera, BuildCameraTab},
};

void AddPages(ui::Canvas& canvas, Manager& manager) {
    Stack& row = canvas.Add<Stack>(Place{kTop, {0, -16}, {760, 50}}, 0, 8);
    for (size_t i = 0; i < std::size(kPages); ++i) {
        const auto tab = Manager::Tab(i);
        Button& button = row.Add<Button>(
            Place{.size = {0, 0}}, Localize::FindKey(kPages[i].text), kPages[i].icon,
            [&manager, tab] { PlayButtonSound(), manager.Open(tab); },
            tab == manager.OpenTab() ? theme.pink : theme.plain);
        button.name = kPages[i].text;
    }
}

void AddWaysOut(ui::Canvas& canvas, Manager& manager) {
    Stack& row = canvas.Add<Stack>(Place{kBottom, {0, 16}, {kFit, 54}}, 0, 10);
    Named("edit.freeze",
          row.Add<Toggle>(Place{.size = {230, 0}}, Localize::FindKey("edit.freeze"), Icon::Wait,
                          manager.IsFrozen(), [&manager](bool on) { manager.Freeze(on); }));
    Named("close", row.Add<Button>(Place{.size = {150, 0}}, Localize::FindKey("close"), Icon::Check,
                                   [&manager] { PlayButtonSound(), manager.Hide(); }));
}

} // namespace

CanvasCharaEditManager& CanvasCharaEditManager::AddTo(Object& parent) {
    auto& manager = CanvasOf::AddTo(parent);
    parent.Add<PoseMode>();
    parent.Add<FriendsNearby>();
    PlacedProps::AddTo(parent);
    ColorPanel::AddTo(parent);
    PaintPanel::AddTo(parent);
    parent.Add<LookEditor>();
    parent.Add<PropsMaterials>();
    parent.Add<PropsStores>();
    System().controls->On("PoseMode", manager, &CanvasCharaEditManager::ShowPlayer);
    return manager;
}

void CanvasCharaEditManager::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Menu;
    AddPages(canvas, *this);
    kPages[size_t(tab_)].build(canvas);
    AddWaysOut(canvas, *this);
}

void CanvasCharaEditManager::Show(bool isPlayer) {
    NowPlayer = isPlayer;
    EditChara = isPlayer ? System().m_Character : System().m_CharacterStatus->GiveChara;
    EditCharaStatus = EditChara->Get<CharacterStatus>();
    Refresh();
    CanvasOf::Open();
}

void CanvasCharaEditManager::Hide() {
    ColorPanel::Instance()->Close();
    Close();
    System().controls->SousaCanvasActive(true);
}

void CanvasCharaEditManager::Open(Tab tab) {
    tab_ = tab;
    ColorPanel::Instance()->Close();
    Refresh();
}

void CanvasCharaEditManager::Freeze(bool on) { Game::Instance().time.Scale = on ? 0 : 1; }

bool CanvasCharaEditManager::IsFrozen() const { return Game::Instance().time.Scale == 0; }

void CanvasCharaEditManager::TimePlayInstant() {
    if (!IsFrozen()) return;
    Freeze(false);
    AfterReal(1, &CanvasCharaEditManager::TimeScaleToZeroInvoke);
}

void CanvasCharaEditManager::TimeScaleToZeroInvoke() {
    if (IsOpen()) Freeze(true);
}
