/*
 * Builds the title screen around the chosen save slot. Build reads the state of each slot into
 * slots_, adds cards and buttons, and lets ShowButtonsOfSlot decide which button stands out;
 * SelectSlot stores another choice and runs the same step again. The choice itself lives in the
 * settings and not here, so it outlasts this screen. The other buttons hand over to windows and
 * scenes of their own.
 */
#include "core/title/TitleManager.h"

#include "core/canvas/SlotCard.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakusiCommandManager.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "core/start/NewGame.h"
#include "core/start/VersionGetText.h"
#include "core/title/Logo.h"
#include "engine/Game.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/SystemSettingManager.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

using namespace ui;
using Slot = SlotPreview::State;

namespace {

Button& AddButton(Widget& row, const char* key, Icon icon, float width, Action onPress,
                  const Paint& accent = theme.pink) {
    Button& button = row.Add<Button>(Place{.size = {width, 0}}, Localize::FindKey(key), icon,
                                     std::move(onPress));
    button.name = key;
    button.accent = accent;
    return button;
}

} // namespace

// The settings window and NewGame go on the same parent, because the buttons look for them later:
// NewGame is searched for from this object upwards. The title opens last, when both are there.
TitleManager& TitleManager::AddTo(Object& parent) {
    TitleManager& title = CanvasOf::AddTo(parent);
    SystemSettingManager::AddTo(parent);
    NewGame::AddTo(parent);
    title.Open();
    return title;
}

// Nothing of the last game goes on here.
void TitleManager::Started() {
    Time& time = Game::Instance().time;
    time.Scale = 1;
    // A fresh Time supplies the default step, so whatever a game has set does not carry over.
    time.StepSeconds = Time().StepSeconds;
    SoundManager::StopSe();
    SoundManager::StopVoice();
    SoundManager::PlayBgm("BGM_Title");
    LoadGameManager::Instance()->LoadFlag = false;
    SettingManager::Instance()->EndGame();
}

void TitleManager::Build(ui::Canvas& canvas) {
    // Must come first: the size of the cards and ShowButtonsOfSlot both depend on these states.
    // They are read only here, so a slot that changes later shows it after the next Build.
    for (size_t i = 0; i < slots_.size(); ++i) slots_[i] = PreviewOf(int(i)).state;
    canvas.isModal = true;
    canvas.dim = 0;
    canvas.Add<Logo>(Place{kTop, {0, -34}, {0, 76}}, Localize::FindKey("title.name"));
    // True only if every slot is empty; then the cards get the size for empty ones, while the row
    // of buttons keeps its width.
    const bool isNew = std::ranges::count(slots_, Slot::Empty) == std::ssize(slots_);
    Group& cards = AddSlotCards(canvas, {kBottom, {0, 108}, isNew ? kEmptySlotCards : kSlotCards},
                                SettingManager::Chosen().Slot, [this](int n) { SelectSlot(n); });
    AddButtons(canvas.Add<Stack>(Place{kBottom, {0, 34}, {kSlotCards.x, 60}}, 0, 16));
    canvas.Add<VersionGetText>();
    // Needs the buttons from AddButtons, and has to run before the focus is set, which depends on
    // whether LoadButton is active.
    ShowButtonsOfSlot();
    canvas.focus = LoadButton->active ? *LoadButton : *NewButton;
    // The cards belong to this canvas, so the reference lasts as long as the handler that uses it.
    canvas.onTurn = [&cards](int steps) { cards.Turn(steps); };
    canvas.onBack = [this] { AskToQuit(); };
}

void TitleManager::AddButtons(Widget& row) {
    LoadButton = AddButton(row, "title.load", Icon::Play, 0, [this] { ButtonLoad1GameOnTitle(); });
    LoadButton->paint = theme.pink;
    NewButton = AddButton(row, "title.new", Icon::Blossom, 0,
                          [this] { object->GetAbove<NewGame>()->Ask(); });
    AddButton(
        row, "title.creator", Icon::Clothes, 0, [this] { ButtonCharaMake(); }, theme.green);
    AddButton(
        row, "title.settings", Icon::Gear, 153, [this] { ShowSystemSetting(); }, theme.blue);
    AddButton(
        row, "title.quit", Icon::Door, 153, [this] { AskToQuit(); }, theme.purple);
}

// Where there is a game to continue, a new one steps back.
void TitleManager::ShowButtonsOfSlot() {
    const bool canLoad = ChosenSlot() == Slot::Saved;
    LoadButton->active = canLoad;
    NewButton->paint = canLoad ? theme.plain : theme.pink;
    NewButton->scale = canLoad ? 0.9f : 1;
}

// A slot number outside the array throws here; a negative one becomes huge in the cast and throws
// too.
Slot TitleManager::ChosenSlot() const { return slots_.at(size_t(SettingManager::Chosen().Slot)); }

// Slot is written first because ShowButtonsOfSlot reads the choice back from the settings. It is
// saved at once, so that it still holds at the next start.
void TitleManager::SelectSlot(int num) {
    SettingManager& settings = *SettingManager::Instance();
    settings.Slot = num;
    settings.SaveSystem();
    ShowButtonsOfSlot();
}

void TitleManager::ButtonCharaMake() {
    PlayButtonSoundEnter();
    FadeManager::Instance()->LoadScene("CharaMake", 0.5f);
}

void TitleManager::ButtonLoad1GameOnTitle() { ContinueGame(1); }

void TitleManager::ShowSystemSetting() {
    PlayButtonSound();
    SystemSettingManager::Instance()->Show();
}

// Reached from the quit button and from going back alike. The first answer has no action and just
// declines; the second calls Quit, which only raises a flag for the game to act on.
void TitleManager::AskToQuit() {
    PlayButtonSound();
    ShowSentakusi(*this, "title.quit.ask", {{"取消"}, {"确认", &TitleManager::Quit}});
}

void TitleManager::Quit() { Game::Instance().hasQuit = true; }
