/*
 * Lets the player pick a slot and has the running game written into it. Show sets target_ to the
 * slot being played before the window opens, the cards made in Build change it, and Confirm and
 * Save read it. Confirm goes straight on to Save if SaveGameManager lets that slot be replaced,
 * and otherwise puts a question first.
 */
#include "persistence/saves/CanvasSelectSaveSlot.h"

#include "core/canvas/SlotCard.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakuManager.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

using namespace ui;

void CanvasSelectSaveSlot::Show(Action onBack, Action onSaved) {
    onSaved_ = std::move(onSaved);
    SoundManager::PlaySe("Crystal Reward TickS");
    target_ = SettingManager::Chosen().Slot;
    Canvas().focus = nullptr;
    MenuWindowOf::Show(std::move(onBack));
}

void CanvasSelectSaveSlot::Build(ui::Canvas& canvas) {
    const Place window{kCenter, {}, {kSlotCards.x + 2 * theme.padding, kFit}};
    Stack& content = AddWindow(canvas, CanvasOrder::Window, window, Localize::FindKey("menu.save"),
                               Icon::Save, GoBack(), theme.blue);
    content.gap = 20;
    content.Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("save.ask"), Ink{}, 0.5f);
    Group& cards = AddSlotCards(content, {.size = {0, kSlotCards.y}}, target_,
                                [this](int slot) { target_ = slot; });
    content.Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("save.hour"), Ink{}, 0.5f);
    Widget& row = content.Add<Widget>(Place{.size = {0, 56}});
    Button& save = row.Add<Button>(
        Place{kCenter, {}, {322, 0}}, Localize::FindKey("menu.save"), Icon::Check,
        [this] { Confirm(); }, theme.pink);
    save.name = "saveHere";
    canvas.focus = save;
    // The handler holds a reference to the cards, so it must not outlive them.
    canvas.onTurn = [&cards](int steps) { cards.Turn(steps); };
}

void CanvasSelectSaveSlot::Confirm() {
    PlayButtonSoundEnter();
    if (SaveGameManager::Instance()->MayReplace(target_)) return Save();
    const SlotPreview there = PreviewOf(target_);
    // MayReplace has already refused, so a slot of this game's own holds something else by now
    // than what this game left there.
    const bool isOwn = SaveGameManager::Instance()->LoadedSlot() == target_;
    // An empty slot gets this far only if it is not the one being played and characters have been
    // designed for it: those designs are what would be lost.
    const char* const what = there.state == SlotPreview::State::Empty ? "save.designs"
                             : isOwn                                  ? "save.newer"
                                                                      : "save.replace";
    const std::string slot = std::to_string(target_);
    // If the preview gives a reason, it takes the place of the question chosen above.
    const std::string question = there.why.empty()
                                     ? Localize::FindKey(what, slot)
                                     : there.why + "\n" + Localize::FindKey("save.setAside", slot);
    // The first answer has the focus: one press too many must not cost a game.
    ShowSentakusi(*this, question, {{"取消"}, {"确认", &CanvasSelectSaveSlot::Save}});
}

void CanvasSelectSaveSlot::Save() {
    Close();
    // The callback is given away here; Show sets it anew for the next time.
    SaveGameManager::Instance()->Save(target_, true, std::move(onSaved_));
}
