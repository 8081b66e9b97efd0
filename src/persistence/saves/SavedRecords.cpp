/*
 * Writes a person to a saved game as two entries, one for the record and one for the items, and
 * reads them back. The SavedFields overloads list the fields of each type by reference. Each read
 * is handed a mending function, which puts right or drops values that the game cannot use. The ID
 * has to be set before LoadStatus is called, since the names of both entries end in it.
 */
#include "persistence/saves/SavedRecords.h"

#include "characters/Names.h"
#include "math/Kinds.h"
#include "math/Numbers.h"
#include "persistence/saves/SavedGame.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"

namespace {

const std::string kRecord = "CharacterStatus", kItems = "CharacterStatus_items";
constexpr size_t kMostItems = 200; // far more than anybody can carry

} // namespace

// New ones go to the end.
auto SavedFields(CharacterRecord& r) {
    // Likability is tied as the object behind the pointer, so the record must have one whenever
    // this is called.
    return std::tie(r.ID, r.ActiveOnVisible, r.Sex, r.Age, r.Stature, r.Name, r.NameChange, r.HPMax,
                    r.HP, r.Sield, r.SieldMax, r.MP, r.MPMax, r.ArmStrength, r.LegStrength,
                    r.Intelligence, r.Position, r.Rotation, r.State, r.AnimeState, r.Goto, r.Hungry,
                    r.Condition, r.Money, r.WantEat, r.WantGo, r.Revenge, r.isMood, r.isPersonality,
                    r.ClassRoom, r.JoinedClub, r.LookAt, r.LookAt_HeadRotate, r.LookAt_EyeRotate,
                    r.RagdollResetTime, r.isDown, r.isSwim, r.AnimatorOFF_OnUnvisible,
                    r.AnimatorCull_OnUnvisible, r.Event_EatType, *r.Likability);
}

auto SavedFields(ItemSub& item) {
    return std::tie(item.Name, item.Amount, item.Recovery, item.type, item.value);
}

namespace {

std::vector<ItemSub> ItemsOf(const CharacterRecord& record) {
    std::vector<ItemSub> items;
    for (const std::shared_ptr<ItemSub>& item : record.items)
        if (item) items.push_back(*item);
    return items;
}

void MendItems(std::vector<ItemSub>& items) {
    if (items.size() > kMostItems) items.resize(kMostItems);
    std::erase_if(items, [](const ItemSub& item) {
        return !IsKnown(item.type) || item.Name.size() > CharacterRecord::kLongestText;
    });
}

void LoadItems(SavedGame& game, CharacterRecord& record) {
    std::vector<ItemSub> items = ItemsOf(record);
    // If the read fails, the record keeps the items it has: they are cleared only after this.
    if (!game.LoadInto(kItems + std::to_string(record.ID), items, MendItems)) return;
    record.items->clear();
    const auto* goods = ItemManager::Instance();
    for (ItemSub& item : items) {
        if (goods) goods->Complete(item);
        record.items->push_back(std::make_shared<ItemSub>(item));
    }
}

} // namespace

void SaveStatus(SavedGame& game, const CharacterRecord& record) {
    CharacterRecord sound = record; // or loading would take a slip of the game for damage
    sound.Mend({});
    game.Save(kRecord + std::to_string(record.ID), sound);
    game.Save(kItems + std::to_string(record.ID), ItemsOf(record));
}

bool LoadStatus(SavedGame& game, CharacterRecord& record) {
    LoadItems(game, record);
    // The copy is taken before the read, so that mending has the earlier values to fall back on.
    // The ID asked for replaces whatever ID was stored.
    const auto mend = [before = record](CharacterRecord& read) {
        read.ID = before.ID;
        read.Mend(before);
    };
    const bool isRead = game.LoadInto(kRecord + std::to_string(record.ID), record, mend);
    record.Name = AsName(record.Name); // which is no damage
    record.NameChange &= !record.Name.empty();
    return isRead;
}

std::optional<CharacterRecord> StatusOf(SavedGame& game, int id) {
    CharacterRecord record;
    record.ID = id;
    return LoadStatus(game, record) ? std::optional(record) : std::nullopt;
}

// An entry of either kind is enough, and the set merges the two. An empty optional compares as
// less than 0, so names without a number drop out together with negative IDs.
std::set<int> SavedIDs(const SavedGame& game) {
    std::set<int> ids;
    for (const std::string& name : game.Names())
        if (const std::optional<int> id = IDOfRecord(name); id >= 0) ids.insert(*id);
    return ids;
}

std::optional<int> IDOfRecord(const std::string& name) {
    // The longer start is tried first because kRecord is its beginning: "CharacterStatus_items12"
    // cut after kRecord would leave "_items12" instead of "12".
    for (const std::string& start : {kItems, kRecord})
        if (name.starts_with(start)) return ReadNumber<int>(name.substr(start.size()));
    return {};
}
