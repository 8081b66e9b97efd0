/*
 * Turns the outcome of saving and loading into messages for the player. Short notices go to
 * CanvasSystemMassageManager, and longer texts pass through Tell. Failures and damaged values are
 * made into lines, logged, and cut to a few by TellOf. Trouble in the store is fetched by NotSaved
 * or by Frame, and fetching clears it, so that the two do not tell of the same one.
 */
#include "persistence/saves/SaveNews.h"

#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "engine/Checksum.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "persistence/saves/SavedRecords.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr float kLong = 10, kShort = 1; // seconds
constexpr size_t kMostLines = 4;

void Tell(const char* title, const std::string& text, bool canBeSent = false) {
    CanvasSerihuLongManager::Instance()->Show(Localize::FindKey(title), text, canBeSent);
}

// Whoever calls this has to tell of the trouble, since the store has forgotten it afterwards.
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
    // Reached only by a value outside the enumeration. Without a default label a compiler can warn
    // when a new kind of trouble has no text.
    return "";
}

// The player may send these on: ProblemReport takes out what is nobody's business.
void TellOf(const std::vector<std::string>& parts, const std::string& key) {
    if (parts.empty()) return;
    std::string text = Localize::FindKey(key) + "\n";
    // With 4 parts i runs from 0 to 3 and all are shown; with 7 it runs to 4, and the last turn
    // adds only the dots. An empty list has to be turned away above, because size() - 1 would wrap
    // around.
    for (size_t i = 0; i <= std::min(parts.size() - 1, kMostLines); ++i)
        text += "\n" + (i < kMostLines ? parts[i] : "…");
    Tell((key + ".title").c_str(), text, true);
}

std::vector<std::string> LinesOf(const Failures& failures, const char* key) {
    std::vector<std::string> lines;
    for (const auto& [name, why] : failures) {
        lines.push_back(Localize::FindKey(key, name + ": " + why));
        LogError(lines.back());
    }
    return lines;
}

// What cannot be read may lie there for as long as there is nothing new for it.
std::map<std::string, std::string> NotYetTold(std::map<std::string, std::string> texts) {
    constexpr const char* kTold = "DamageTold";
    Store& store = Game::Instance().store;
    std::vector<std::string> told = store.Load(kTold, std::vector<std::string>{});
    std::erase_if(texts, [&](const auto& text) {
        // The sum covers name and text, so a value that is damaged in another way later is told of
        // again, and so is the same text under another name.
        std::string sum = std::to_string(ChecksumOf(text.second, ChecksumOf(text.first)));
        const bool isKnown = std::ranges::find(told, sum) != told.end();
        if (!isKnown) told.push_back(std::move(sum));
        return isKnown;
    });
    // Written only if something new was found; otherwise the list is unchanged.
    if (!texts.empty()) store.Save(kTold, told);
    return texts;
}

std::string LineOf(const std::string& name, int slot) {
    // Records of people are told by their ID, other values by their name.
    const std::optional<int> id = IDOfRecord(name);
    if (!id) return Localize::FindKey("save.damaged.value", name + SlotStr(slot));
    return Localize::FindEvent("キャラステータスでロードエラーが発生しました ") +
           std::to_string(*id) + SlotStr(slot);
}

} // namespace

void SaveNews::Saving() {
    // How long saving takes is not known, so the notice gets the long time; Saved and NotSaved
    // replace or hide it.
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("セーブ中"), kLong);
}

void SaveNews::Saved(StoreTrouble trouble, const Failures& failures) {
    if (trouble == StoreTrouble::None && failures.empty()) {
        // True only for the first complete save in the life of this object, whose notice explains
        // and stays for 10 seconds. Later ones stay for 1.
        const bool explains = !std::exchange(Instance()->SaveSetumei, true);
        return CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("セーブ完了"),
                                                            explains ? kLong : kShort, explains);
    }
    CanvasSystemMassageManager::Instance()->Hide();
    // Without failures there must be trouble here, as the case with neither has returned above.
    if (failures.empty()) return Tell("save.store.title", TextOf(trouble));
    std::vector<std::string> lines = LinesOf(failures, "save.part.value");
    // Put first, so that a long list of failures does not push it beyond the lines that are shown.
    if (trouble != StoreTrouble::None) lines.insert(lines.begin(), TextOf(trouble));
    TellOf(lines, "save.part");
}

void SaveNews::NotSaved() {
    CanvasSystemMassageManager::Instance()->Hide();
    // Taken from the store for its reason, which also keeps Frame from telling of it a second
    // time.
    const std::string why = TextOf(TakeTrouble());
    Tell("save.failed.title", Localize::FindKey("save.failed") + (why.empty() ? "" : "\n\n" + why),
         true);
}

void SaveNews::NotLoaded(SavedGame::State state) {
    const std::string why = TextOf(state);
    Tell("save.notLoaded.title",
         (why.empty() ? "" : why + "\n\n") + Localize::FindKey("save.notLoaded"));
}

void SaveNews::NotAllLoaded(const std::map<std::string, std::string>& damaged,
                            const Failures& failures, int slot) {
    // Sorted out before LinesOf, so that what is already known is not logged again either.
    // Failures and damaged values then share one message and its limit of lines.
    std::vector<std::string> lines = LinesOf(NotYetTold(failures), "save.damaged.value");
    for (const auto& [name, text] : NotYetTold(damaged)) {
        LogError("The saved value \"" + name + SlotStr(slot) + "\" is damaged.");
        lines.push_back(LineOf(name, slot));
    }
    TellOf(lines, "save.damaged");
}

void SaveNews::Frame() {
    // The trouble stays in the store meanwhile and is fetched once the text is closed.
    if (CanvasSerihuLongManager::Instance()->IsOpen()) return; // one thing at a time
    // told_ holds the last kind only, and a frame without trouble does not reset it. NoCopy,
    // NoCopy, CannotSave, NoCopy would be told three times.
    const StoreTrouble trouble = TakeTrouble();
    // Not again with every setting that cannot be kept.
    if (trouble != StoreTrouble::None && std::exchange(told_, trouble) != trouble)
        Tell("save.store.title", TextOf(trouble));
}
