/*
 * Fills the camera tab: the left panel places the view and handles the petals, the right one
 * decides what of the character is seen and said. Step and switch rows get one function that reads
 * the present state and another that changes it, through Lens, Petals, the settings or the
 * functions of Shown.h. The character and the managers are looked up at each call, so the rows go
 * on working when another character is edited.
 */
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/Rows.h"
#include "editor/Tabs.h"
#include "editor/camera/Lens.h"
#include "editor/camera/Petals.h"
#include "editor/camera/Shown.h"
#include "editor/poses/HandsRows.h"
#include "kit/characters/camera/CameraController.h"
#include "math/Numbers.h"
#include "persistence/settings/SettingManager.h"

using namespace ui;
using namespace studio;

namespace {

constexpr float kFine = 0.1f; // of a step
constexpr float kTouch = 0.01f;

const CameraState& Now() { return System().cameras->m_CameraController->ActiveState(); }

Object& Chara() { return *CanvasCharaEditManager::Instance()->EditChara; }

// The step is multiplied by way, so the sign of way gives the direction. The row shows what now
// returns, rounded to two decimals, and so also follows moves made elsewhere.
void AddLensRow(Widget& to, const char* text, float (*now)(), Vec3 step) {
    const auto move = [step](int way) {
        // Read at each press, so the switch acts on rows that are already built: a distance step
        // of 0.5 becomes 0.5 * 0.1 = 0.05 metres.
        const bool isFine = CanvasCharaEditManager::Instance()->CameraDistanceSpdDown;
        PlayButtonSound(), Lens::Instance()->Move(step * float(way) * (isFine ? kFine : 1));
    };
    to.Add<StepsRow>(
        text, [now] { return TextOf(Rounded(now(), 2)); }, move);
}

struct FollowRow : PressRow {
    FollowRow()
        : PressRow("edit.petals.follow", Icon::None,
                   [] { PlayButtonSound(), Petals::Instance()->CameraPirelChange(); }) {}
    void Update(float) override {
        // The target changes while the row stands, so the label is put together anew at each
        // update from the row's own text and that of the target.
        label = Localize::FindKey(name) + " " + Localize::FindKey(Petals::Instance()->Target());
    }
};

void AddPetalRows(Widget& to) {
    // pirelsel keeps its number after the petals are gone, so the object decides between the
    // number and a dash.
    const auto kind = [] {
        const Petals& petals = *Petals::Instance();
        return petals.PirelObj ? std::to_string(petals.pirelsel) : "-";
    };
    // Up brings the next kind; down takes the petals away and does not go back a kind.
    to.Add<StepsRow>("edit.petals", kind,
                     [](int way) { PlayButtonSound(), Petals::Instance()->PirelChange(way > 0); });
    // Without petals Target() is an empty string, whose first character is zero, and the row is
    // hidden.
    to.Add<RowsWhile>([] { return *Petals::Instance()->Target() != 0; }).Add<FollowRow>();
}

void AddCamera(Widget& to) {
    Stack& panel = AddPanel(to, 0, "edit.tab.3", Icon::Camera, theme.purple);
    AddLensRow(panel, "edit.camera.distance", [] { return Now().m_CameraOffset.z; }, {0, 0, 0.5f});
    AddLensRow(panel, "edit.camera.side", [] { return Now().m_CameraOffset.x; }, {0.1f, 0, 0});
    // Height is read from m_VerticalOffset and not from m_CameraOffset.y, because Lens::Move hands
    // the y of a step to AddCameraVerticalOffset.
    AddLensRow(panel, "edit.camera.height", [] { return Now().m_VerticalOffset; }, {0, 0.1f, 0});
    panel.Add<SwitchRow>(
        "edit.camera.fine",
        [] { return CanvasCharaEditManager::Instance()->CameraDistanceSpdDown; },
        [](bool on) {
            PlayButtonSound(), CanvasCharaEditManager::Instance()->CameraDistanceSpdDown = on;
        });
    panel.Add<PressRow>("edit.camera.eyes", Icon::Eye,
                        [] { PlayButtonSound(), Lens::Instance()->SetCameraPresetFPS(); });
    panel.Add<PressRow>("edit.camera.reset", Icon::Back,
                        [] { PlayButtonSound(), Lens::Instance()->ResetDistanceCamera(); });
    AddPetalRows(panel);
}

void AddLine(Widget& to) {
    TextField& line =
        Named("edit.line", to.Add<TextField>(Place{.size = {0, kRowHeight}},
                                             SettingManager::Chosen().CharaEditChatStr,
                                             Localize::FindKey("set.chatLine.none")));
    // Each change goes to the settings at once, so the button below says what stands in the field.
    line.onChange = [&line] { SettingManager::Instance()->CharaEditChatStr = line.text; };
    Stack& buttons = to.Add<Stack>(Place{.size = {0, kRowHeight}}, 0, 8);
    buttons.Add<PressRow>("edit.say", Icon::None, [] {
        // For a blank line AskForLine only shows a notice; SetCharaEditChat still runs and then
        // takes back what was being said.
        PlayButtonSound(), AskForLine();
        SetCharaEditChat(Chara());
    });
    buttons.Add<PressRow>("edit.hush", Icon::None,
                          [] { PlayButtonSound(), ResetCharaEdit(Chara()); });
}

void AddShown(Widget& to) {
    Stack& panel = AddPanel(to, 1, "edit.inPicture", Icon::Eye, theme.green);
    // VisibleChara switches the jet pack as well, so the pack's switch below follows this one and
    // can be set apart afterwards.
    panel.Add<SwitchRow>(
        "edit.show", [] { return IsCharaVisible(Chara()); },
        [](bool on) { PlayButtonSound(), VisibleChara(Chara(), on); });
    panel.Add<RowsWhile>([] { return HasJetpack(Chara()); })
        .Add<SwitchRow>(
            "edit.JetpackVisible", [] { return IsJetpackVisible(Chara()); },
            [](bool on) { PlayButtonSound(), JetpackVisibleONOFF(Chara(), on); });
    panel.Add<SwitchRow>(
        "edit.SpeechBubble",
        [] { return CanvasCharaEditManager::Instance()->EditCharaStatus->FukidashiON; },
        [](bool on) {
            PlayButtonSound();
            CanvasCharaEditManager::Instance()->EditCharaStatus->FukidashiON = on;
            if (!on) ResetCharaEdit(Chara());
        });
    AddLine(panel);
    panel.Add<StepsRow>(
        "edit.contact", [] { return TextOf(Rounded(SettingManager::Chosen().ContactDistance, 2)); },
        [](int way) {
            float& distance = SettingManager::Instance()->ContactDistance;
            // Rounding keeps small float errors from adding up over many steps. From 0.01 a step
            // down gives 0, which is accepted; from 0 it gives -0.01, which is refused and leaves
            // the setting as it was.
            const float wanted = Rounded(distance + kTouch * float(way), 2);
            if (wanted < 0) return PlayButtonSoundBu(); // they touch already
            PlayButtonSound();
            distance = wanted;
        });
    AddHandsRows(panel);
}

} // namespace

void BuildCameraTab(Widget& to) {
    AddCamera(to);
    AddShown(to);
}
