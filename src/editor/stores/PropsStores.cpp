#include "editor/stores/PropsStores.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "engine/Game.h"
#include "engine/store/Store.h"
#include "persistence/saves/SaveNews.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"

#include <chrono>
#include <utility>

namespace {

constexpr size_t kInFrame = 20;
constexpr auto kPatience = std::chrono::microseconds(2500); // of a frame

std::string FileOf(int number) { return "ItemProps" + std::to_string(number); }

void Tell(const char* text, float seconds) {
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey(text), seconds);
}

bool IsSign(int number) {
    const ItemNumber* item = FindItemNumber(number);
    return item && item->type == PropType::Obj_Text;
}

} // namespace

void PropsStores::ItemPropsSaveSlotChange(bool bl) {
    SaveSlotNum = (SaveSlotNum + (bl ? 1 : kCount - 1)) % kCount;
}

void PropsStores::ItemPropsSaveLoad(bool saveflag) {
    if (IsLoading()) return;
    if (!saveflag) {
        if (!Load()) Tell("edit.store.damaged", 4);
    } else if (Save()) {
        Tell("セーブ完了", 3);
    } else {
        SaveNews::NotSaved();
    }
}

bool PropsStores::Save() const {
    if (IsLoading()) return false; // it would keep half of them
    std::vector<StoredPlace> places;
    std::vector<StoredItem> items;
    std::vector<StoredColor> colors;
    for (const Ref<Object>& prop : PlacedProps::Instance()->PropslistObjs) {
        if (!prop) continue;
        const ItemSub& record = PlacedProps::RecordOf(*prop);
        const PropState state = PropState::Of(*prop);
        StoredItem item = Noted(state, record.Name, IsSign(record.value));
        item.Recovery = record.Recovery;
        item.type = int(record.type);
        item.value = record.value;
        places.push_back(
            {prop->LocalPosition(), prop->LocalRotation(), prop->LocalScale(), prop->tag});
        items.push_back(std::move(item));
        colors.push_back({state.look.Changed, state.look.color});
    }
    Store& store = Game::Instance().store;
    const std::string key = FileOf(SaveSlotNum);
    return store.SaveTogether([&] {
        SavedValues file = store.File(key);
        file.Save(key + "Transform", places);
        file.Save(key + "ItemSub", items);
        file.Save(key + "Color", colors);
    });
}

std::optional<std::vector<PropsStores::Waiting>> PropsStores::ReadStore() const {
    Store& store = Game::Instance().store;
    const std::string key = FileOf(SaveSlotNum);
    if (!store.HasFile(key)) return std::vector<Waiting>();
    const SavedValues file = store.File(key);
    std::vector<StoredPlace> places;
    std::vector<StoredItem> items;
    std::vector<StoredColor> colors;
    if (!file.LoadInto(key + "Transform", places) || !file.LoadInto(key + "ItemSub", items) ||
        !file.LoadInto(key + "Color", colors))
        return {};
    if (places.size() != items.size() || colors.size() != items.size() ||
        int(items.size()) > PlacedProps::PropsMax + 1)
        return {};
    std::vector<Waiting> props;
    for (size_t i = 0; i < items.size(); ++i) {
        if (!IsSound(places[i], colors[i])) return {};
        props.push_back({places[i], items[i], colors[i]});
    }
    return props;
}

bool PropsStores::Load() {
    if (IsLoading()) return true;
    std::optional<std::vector<Waiting>> props = ReadStore();
    if (!props) return false;
    Begin(std::move(*props));
    return true;
}

void PropsStores::Begin(std::vector<Waiting> props) {
    PlacedProps& placed = *PlacedProps::Instance();
    placed.DestroyItemProps(true);
    if (props.empty()) return;
    waiting_ = std::move(props);
    next_ = 0;
    placed.NowLoadingFlag = true;
    scale_ = std::exchange(Game::Instance().time.Scale, 0.f);
    Tell("  加载中...", 1);
}

void PropsStores::Frame() {
    if (!IsLoading()) return;
    // Whoever lets time run meanwhile does so for afterwards.
    if (float& scale = Game::Instance().time.Scale; scale != 0) scale_ = std::exchange(scale, 0.f);
    if (next_ == waiting_.size()) return End();
    const auto start = std::chrono::steady_clock::now();
    for (size_t i = 0; i < kInFrame && next_ < waiting_.size(); ++i) {
        Make(waiting_[next_++]); // counted first: one that fails is passed over
        if (std::chrono::steady_clock::now() - start > kPatience) break;
    }
}

void PropsStores::End() {
    waiting_.clear();
    for (const Ref<Object>& prop : std::exchange(falling_, {}))
        if (prop) SetItemPropsPhysics(*prop, true);
    PlacedProps& placed = *PlacedProps::Instance();
    placed.NowLoadingFlag = false;
    placed.SetSelectedProps(int(placed.PropslistObjs.size()) - 1);
    CanvasSystemMassageManager::Instance()->Hide();
    GoOn();
}

// Behind a menu, time goes on when that is closed.
void PropsStores::GoOn() const {
    if (System().controls->AreGiven()) Game::Instance().time.Scale = scale_;
}

void PropsStores::Make(const Waiting& stored) {
    PlacedProps& placed = *PlacedProps::Instance();
    const ItemParentType at = std::exchange(placed.itemParentType, ItemParentType::Props);
    Object* const prop = placed.SetItemObj(*System().m_Character, stored.item.value, false);
    placed.itemParentType = at;
    if (!prop) return;
    prop->SetLocalPose(stored.place.position, stored.place.rotation);
    prop->SetLocalScale(stored.place.scale);
    PropState state = Read(stored.item, stored.color, IsSign(stored.item.value));
    if (std::exchange(state.falls, false)) falling_.emplace_back(*prop);
    state.GiveTo(*prop);
}
