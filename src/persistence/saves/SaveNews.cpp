#include "persistence/saves/SaveNews.h"

#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "persistence/saves/SavedRecords.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kLong = 10, kShort = 1; // seconds
constexpr size_t kMostLines = 4;

// The player may send these on, so they hold neither paths nor anything that was typed.
void Tell(const char* title, const std::string& text, bool canBeSent = false) {
    CanvasSerihuLongManager::Instance()->Show(Localize::FindKey(title), text, canBeSent);
}

StoreTrouble TakeTrouble() {
    Store& store = Game::Instance().store;
    const StoreTrouble trouble = store.Trouble();
    store.ForgetTrouble();
    return trouble;
}

std::string TextOf(StoreTrouble trouble) {
    switch (trouble) {
    case StoreTrouble::None:
        return "";
    case StoreTrouble::LastCopyOpened:
        return Localize::FindKey("save.store.copy");
    case StoreTrouble::PartLost:
        return Localize::FindKey("save.store.part");
    case StoreTrouble::StartedAnew:
        return Localize::FindKey("save.store.anew");
    case StoreTrouble::CannotSave:
        return Localize::FindKey("save.store.full");
    case StoreTrouble::NoCopy:
        return Localize::FindKey("save.store.noCopy");
    }
    return "";
}

std::string LineOf(const std::string& name, int slot) {
    const std::optional<int> id = IDOfRecord(name);
    if (!id) return Localize::FindKey("save.damaged.value", name + SlotStr(slot));
    return Localize::FindEvent("キャラステータスでロードエラーが発生しました ") +
           std::to_string(*id) + SlotStr(slot);
}

} // namespace

void SaveNews::Saving() {
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("セーブ中"), kLong);
}

void SaveNews::Saved(StoreTrouble trouble) {
    if (trouble != StoreTrouble::None) {
        CanvasSystemMassageManager::Instance()->Hide();
        return Tell("save.store.title", TextOf(trouble));
    }
    const bool explains = !std::exchange(Instance()->SaveSetumei, true);
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("セーブ完了"),
                                                 explains ? kLong : kShort, explains);
}

void SaveNews::NotSaved() {
    CanvasSystemMassageManager::Instance()->Hide();
    const std::string why = TextOf(TakeTrouble());
    Tell("save.failed.title", Localize::FindKey("save.failed") + (why.empty() ? "" : "\n\n" + why),
         true);
}

void SaveNews::NotLoaded(SavedGame::State state) {
    const std::string why = TextOf(state);
    Tell("save.notLoaded.title",
         (why.empty() ? "" : why + "\n\n") + Localize::FindKey("save.notLoaded"));
}

void SaveNews::Damaged(const std::vector<std::string>& names, int slot) {
    if (names.empty()) return;
    std::string text = Localize::FindKey("save.damaged") + "\n";
    for (size_t i = 0; i < names.size(); ++i) {
        LogError("The saved value \"" + names[i] + SlotStr(slot) + "\" is damaged.");
        if (i <= kMostLines) text += "\n" + (i < kMostLines ? LineOf(names[i], slot) : "…");
    }
    Tell("save.damaged.title", text, true);
}

void SaveNews::Frame() {
    if (CanvasSerihuLongManager::Instance()->IsOpen()) return; // one thing at a time
    const StoreTrouble trouble = TakeTrouble();
    // Not again with every setting that cannot be kept.
    if (trouble != StoreTrouble::None && std::exchange(told_, trouble) != trouble)
        Tell("save.store.title", TextOf(trouble));
}
