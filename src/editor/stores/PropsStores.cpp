/*
 * Saves all standing props into one of the numbered stores and loads them again, asking first when
 * something would be lost. ItemPropsSaveLoad picks the question by comparing what stands with what
 * the stores hold, and SaveLoadNow does the work, at once or after a yes. Saving splits the props
 * into four lists of equal length; Read joins them again by index and gives none if anything does
 * not fit.
 */
#include "editor/stores/PropsStores.h"

#include "core/choices/SentakuManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/props/PlacedProps.h"
#include "editor/stores/TownProps.h"
#include "engine/Game.h"
#include "engine/store/Store.h"
#include "persistence/saves/SaveNews.h"
#include "persistence/texts/Localize.h"

namespace {

std::string FileOf(int number) { return "ItemProps" + std::to_string(number); }

void Tell(const char* text, float seconds) {
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey(text), seconds);
}

} // namespace

void PropsStores::ItemPropsSaveSlotChange(bool bl) {
    // Adding kCount - 1 steps back without going negative: from 0 it gives 20 % 21 = 20.
    SaveSlotNum = (SaveSlotNum + (bl ? 1 : kCount - 1)) % kCount;
}

void PropsStores::ItemPropsSaveLoad(bool saveflag) {
    if (TownProps::Instance()->AreComing()) return;
    const char* question = saveflag ? QuestionBeforeSaving() : QuestionBeforeLoading();
    if (!question) return SaveLoadNow(saveflag);
    ShowSentakusi(*this, Localize::FindKey(question, std::to_string(SaveSlotNum)),
                  {{"いいえ"}, {"はい", &PropsStores::SaveLoadNow, saveflag}});
}

void PropsStores::SaveLoadNow(bool saveflag) {
    if (!saveflag) {
        if (!Load()) Tell("edit.store.damaged", 4);
    } else if (Save()) {
        Tell("セーブ完了", 3);
    } else {
        SaveNews::NotSaved();
    }
}

const char* PropsStores::QuestionBeforeSaving() const {
    const StoredProps standing = TownProps::Instance()->All();
    const std::optional<StoredProps> there = Read(SaveSlotNum);
    // An unused store reads as empty, and an empty list is among any other, so saving there never
    // asks. A damaged one always leads to a question, as what it held cannot be compared.
    if (there && AreAllAmong(*there, standing)) return nullptr;
    if (standing.empty()) return "edit.store.empty?"; // a slip, whatever is kept elsewhere
    return there && HasInAnother(*there) ? nullptr : "edit.store.replace?";
}

const char* PropsStores::QuestionBeforeLoading() const {
    const StoredProps standing = TownProps::Instance()->All();
    const std::optional<StoredProps> there = Read(SaveSlotNum);
    // A damaged store raises no question: Load then fails, and SaveLoadNow tells of the damage.
    if (!there || AreAllAmong(standing, *there)) return nullptr;
    if (there->empty()) return "edit.store.clear?";
    return HasInAnother(standing) ? nullptr : "edit.store.load?";
}

bool PropsStores::HasInAnother(const StoredProps& props) const {
    for (int number = 0; number < kCount; ++number) {
        if (number == SaveSlotNum) continue;
        const std::optional<StoredProps> there = Read(number);
        // A single store must hold them all; props spread over two stores do not count.
        if (there && AreAllAmong(props, *there)) return true;
    }
    return false;
}

bool PropsStores::Save() const {
    std::vector<StoredPlace> places;
    std::vector<StoredItem> items;
    std::vector<StoredColor> colors;
    std::vector<StoredProps> served;
    for (const StoredProp& prop : TownProps::Instance()->All()) {
        places.push_back(prop.place);
        items.push_back(prop.item);
        colors.push_back(prop.color);
        served.push_back(prop.served);
    }
    Store& store = Game::Instance().store;
    const std::string key = FileOf(SaveSlotNum);
    return store.SaveTogether([&] {
        SavedValues file = store.File(key);
        file.Save(key + "Transform", places);
        file.Save(key + "ItemSub", items);
        file.Save(key + "Color", colors);
        file.Save(key + "Served", served);
    });
}

std::optional<StoredProps> PropsStores::Read(int number) const {
    Store& store = Game::Instance().store;
    const std::string key = FileOf(number);
    // No file means an empty store, while the {} returned further down means a damaged one.
    if (!store.HasFile(key)) return StoredProps();
    const SavedValues file = store.File(key);
    std::vector<StoredPlace> places;
    std::vector<StoredItem> items;
    std::vector<StoredColor> colors;
    if (!file.LoadInto(key + "Transform", places) || !file.LoadInto(key + "ItemSub", items) ||
        !file.LoadInto(key + "Color", colors))
        return {};
    std::vector<StoredProps> served(items.size()); // earlier stores have none
    if (file.Has(key + "Served") && !file.LoadInto(key + "Served", served)) return {};
    // Must come before the loop, which uses one index for all four lists.
    if (places.size() != items.size() || colors.size() != items.size() ||
        served.size() != items.size() || int(items.size()) > PlacedProps::PropsMax + 1)
        return {};
    StoredProps props;
    for (size_t i = 0; i < items.size(); ++i)
        props.push_back({places[i], items[i], colors[i], served[i]});
    if (!std::ranges::all_of(props, &StoredProp::IsSound)) return {};
    return props;
}

bool PropsStores::Load() {
    // Checked here too, as the answer to a question comes later than the check in
    // ItemPropsSaveLoad. True keeps the message about damage away.
    if (TownProps::Instance()->AreComing()) return true;
    std::optional<StoredProps> props = Read(SaveSlotNum);
    if (!props) return false;
    TownProps::Instance()->Replace(std::move(*props));
    return true;
}
