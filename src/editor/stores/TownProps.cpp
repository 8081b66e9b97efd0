/*
 * Turns the props that stand in the town into records and makes them again from records. Load or
 * Replace fills coming_, and MakeNext works through it with next_ as its mark: Started does so in
 * one go, Frame in portions while time stands still. Both finish with End. As long as coming_
 * holds anything, All answers with it, since the town may then be only partly built.
 */
#include "editor/stores/TownProps.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/menus/Destinations.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/places/OutOfSight.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/texts/Localize.h"
#include "world/breaking/HouseBreak.h"

#include <algorithm>
#include <chrono>
#include <utility>

namespace {

constexpr size_t kInFrame = 20;
constexpr auto kPatience = std::chrono::microseconds(2500); // of a frame

const Destination& PlaceNear(Vec3 point) {
    return *std::ranges::min_element(Destinations(), {}, [point](const Destination& place) {
        const std::optional<Vec3> middle = place.Middle();
        // A destination without a middle counts as 1e9 away, so it is chosen only when no other
        // has one. Destinations must hold at least one, as the result is dereferenced.
        return middle ? Distance(*middle, point) : 1e9f;
    });
}

// Its pieces lie about for a while, and are not put together by saving it.
bool IsBroken(const Object& prop) {
    const auto* house = prop.GetBelow<HouseBreak>(Among::All);
    return house && house->hasBreak;
}

// What a store has kept comes back to where it stood, which may be anywhere in the town.
void TellWhereTheyAre() {
    constexpr float kShown = 6; // seconds
    const auto& props = PlacedProps::Instance()->PropslistObjs;
    const auto isHidden = [](const Ref<Object>& prop) { return IsOutOfSight(prop->Position()); };
    // The empty list has to be ruled out first: all_of is true for it, and front below needs an
    // element. One prop in sight is enough to say nothing.
    if (props.empty() || !std::ranges::all_of(props, isHidden)) return;
    const std::string place = Localize::FindKey(PlaceNear(props.front()->Position()).text);
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("edit.store.where", place),
                                                 kShown);
}

} // namespace

StoredProps TownProps::All() const {
    if (AreComing()) return coming_;
    StoredProps props;
    for (const Ref<Object>& prop : PlacedProps::Instance()->PropslistObjs)
        if (prop && !IsBroken(*prop)) props.push_back(StoredProp::Of(*prop));
    return props;
}

void TownProps::Save(SavedGame& game) const { game.Save("Props", All()); }

void TownProps::Load(SavedGame& game) {
    game.LoadInto("Props", coming_, [](StoredProps& read) {
        // Unsound records go before the cut, so that they take no room from sound ones. The cut
        // keeps the front of the list, the props that were placed first.
        std::erase_if(read, [](const StoredProp& prop) { return !prop.IsSound(); });
        if (read.size() > PlacedProps::PropsMax + 1) read.resize(PlacedProps::PropsMax + 1);
    });
}

void TownProps::Started() {
    if (!AreComing()) return;
    PlacedProps::Instance()->NowLoadingFlag = true;
    while (next_ < coming_.size()) MakeNext();
    End();
}

void TownProps::Replace(StoredProps by) {
    PlacedProps& placed = *PlacedProps::Instance();
    placed.DestroyItemProps(true);
    // With nothing to come, Frame would return at once and never give the time back, so it must
    // not be slowed down here.
    if (by.empty()) return;
    coming_ = std::move(by);
    placed.NowLoadingFlag = true;
    System().controls->SlowDown(*this, 0);
    CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("  加载中..."), 1);
}

void TownProps::Frame() {
    if (!AreComing()) return;
    // Reached one frame after the last prop was made. End empties coming_, so this happens once
    // for each Replace.
    if (next_ == coming_.size()) {
        End();
        CanvasSystemMassageManager::Instance()->Hide();
        TellWhereTheyAre();
        return System().controls->GiveBack(*this);
    }
    const auto start = std::chrono::steady_clock::now();
    // The time is looked at only after a prop is made, so each frame gets at least one done,
    // however slow. At 1 ms each, the third passes 2.5 ms and ends the portion; quick ones stop at
    // 20.
    for (size_t i = 0; i < kInFrame && next_ < coming_.size(); ++i) {
        MakeNext();
        if (std::chrono::steady_clock::now() - start > kPatience) break;
    }
}

void TownProps::End() {
    coming_.clear();
    next_ = 0;
    for (const Ref<Object>& prop : std::exchange(falling_, {}))
        if (prop) SetItemPropsPhysics(*prop, true);
    PlacedProps& placed = *PlacedProps::Instance();
    placed.NowLoadingFlag = false;
    // Selects the last prop in the list; with no props this is -1.
    placed.SetSelectedProps(int(placed.PropslistObjs.size()) - 1);
}

void TownProps::MakeNext() {
    const StoredProp& stored = coming_[next_++]; // counted first: one that fails is passed over
    PlacedProps& placed = *PlacedProps::Instance();
    const ItemParentType at = std::exchange(placed.itemParentType, ItemParentType::Props);
    Object* const prop = placed.SetItemObj(*System().m_Character, stored.item.value, false);
    // Put back before the null check, so that a failed prop does not leave the parent type
    // changed.
    placed.itemParentType = at;
    if (!prop) return;
    prop->SetLocalPose(stored.place.position, stored.place.rotation);
    prop->SetLocalScale(stored.place.scale);
    PropState state = StateOf(stored);
    // Taken out of the state before GiveTo sees it, so that the prop does not fall while what it
    // stands on may still be missing. End turns its physics on.
    if (std::exchange(state.falls, false)) falling_.emplace_back(*prop);
    state.GiveTo(*prop);
    stored.Serve(*prop);
}
