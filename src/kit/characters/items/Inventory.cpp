/*
 * Keeps what a character owns in owned_ and moves things between its hands. Entries are added and
 * never removed, so the current, changing and waiting indices stay valid. A change starts in
 * EquipItem or UnequipCurrentItem, which lead to m_EquipIndex and m_UnequipIndex being set,
 * usually waits in ReachBack, and ends in Exchange, which hides the one thing and shows the other.
 * Things are made when they are first asked for. Abilities may empty the hands for a while;
 * waiting_ then holds what is to come back.
 */
#include "kit/characters/items/Inventory.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/items/Item.h"

namespace {

constexpr float kReachBack = 0.3f; // seconds, until the hand is behind the back

// Adds in 64 bits, so that one more piece on top of kEndless stays kEndless and doesn't overflow.
int Sum(int a, int b) { return int(std::clamp<int64_t>(int64_t(a) + b, 0, Inventory::kEndless)); }

} // namespace

void Inventory::Created() {
    for (Item* item : object->GetAllBelow<Item>(Among::All))
        if (item->m_ItemType) Of(*item->m_ItemType).item = item;
    if (IsChanging()) Exchange(); // a copy of somebody whose hand was behind the back
    // Entries that came with a copy or were found above mean that the default loadout is skipped.
    if (!owned_.empty()) return ListenToAbilities(true);
    for (const std::string& name : m_DefaultLoadout)
        if (const auto type = Types ? Types->Find(name) : nullptr) {
            PickupItem(type->m_ID, 1, type->IsBareHands(), true);
            if (type->ammunition) SetItemCount(*type, type->clip, kEndless);
        }
    ListenToAbilities(true);
}

void Inventory::Destroyed() { CancelAll(); }

// Amounts

int Inventory::IndexOf(const ItemType& type) const {
    const auto found = std::ranges::find(owned_, &type, [](auto& one) { return one.type.get(); });
    return found == owned_.end() ? -1 : int(found - owned_.begin());
}

// Adds an entry with a count of 0 if there is none. That may move the whole vector, so a reference
// to an entry holds only until the next type is added; an index lasts.
Inventory::Owned& Inventory::Of(const ItemType& type) {
    if (const int known = IndexOf(type); known >= 0) return owned_[size_t(known)];
    return owned_.emplace_back(Owned{Types->Find(type.m_ID)});
}

bool Inventory::Has(const ItemType& type) const {
    const int index = IndexOf(type);
    return index >= 0 && owned_[size_t(index)].count > 0;
}

void Inventory::GetAvailableItems(std::vector<std::shared_ptr<const ItemType>>& list) const {
    list.clear();
    for (const Owned& one : owned_)
        if (one.count > 0 && one.type->kind != ItemKind::Ammunition) list.push_back(one.type);
}

int Inventory::GetItemCount(const ItemType& type, bool loaded) const {
    if (loaded && type.kind == ItemKind::Ammunition) return -1;
    const int index = IndexOf(type);
    const int rounds = index < 0 ? 0 : owned_[size_t(index)].loaded;
    if (loaded) return rounds;
    // Without ammunition of its own, a type counts its pieces. Otherwise the reserve is cut so
    // that both amounts together fit an int: with 30 rounds loaded, an endless reserve is given as
    // kEndless - 30.
    if (!type.ammunition) return index < 0 ? 0 : owned_[size_t(index)].count;
    // Both together are still a number.
    return std::min(GetItemCount(*type.ammunition, false), kEndless - rounds);
}

void Inventory::SetItemCount(const ItemType& type, int loaded, int unloaded) {
    Owned& one = Of(type);
    if (!type.ammunition) {
        one.count = std::max(unloaded, 0);
        return;
    }
    // Setting rounds makes the weapon itself owned. This entry is finished before Of is asked for
    // the ammunition, which may add an entry and move this one.
    one.count = std::max(one.count, 1);
    one.loaded = std::clamp(loaded, 0, type.clip);
    Of(*type.ammunition).count = std::max(unloaded, 0);
}

void Inventory::PickupItem(int id, int amount, bool equip, bool immediate) {
    const auto type = Types ? Types->Find(id) : nullptr;
    if (!type) return LogWarningOnce("item " + std::to_string(id), "no item " + std::to_string(id));
    Owned& one = Of(*type);
    one.count = type->ammunition ? 1 : Sum(one.count, amount); // nobody needs a second one
    if (equip) EquipItem(*type, immediate);
}

bool Inventory::Spend(const ItemType& type) {
    Owned& one = Of(type);
    // What uses ammunition loses a loaded round and leaves its reserve alone; anything else loses
    // a piece.
    int& rest = type.ammunition ? one.loaded : one.count;
    if (rest <= 0) return false;
    if (rest != kEndless) --rest;
    return true;
}

bool Inventory::Reload(const ItemType& type) {
    if (!type.ammunition) return false;
    int& reserve = Of(*type.ammunition).count;
    int& loaded = Of(type).loaded;
    // With a clip of 30, 12 loaded and 10 in reserve, 10 go over and 22 are loaded. An endless
    // reserve fills the clip and stays as it is.
    const int rounds = std::min(type.clip - loaded, reserve);
    if (rounds <= 0) return false;
    loaded += rounds;
    if (reserve != kEndless) reserve -= rounds;
    return true;
}

// Hands

int& Inventory::Current(ItemKind kind) {
    return kind == ItemKind::OffHand ? m_CurrentOffHandIndex : m_CurrentPrimaryIndex;
}

Item* Inventory::GetCurrentItem(ItemKind kind) const {
    const int index = kind == ItemKind::OffHand ? m_CurrentOffHandIndex : m_CurrentPrimaryIndex;
    return index < 0 ? nullptr : owned_[size_t(index)].item.Get();
}

Item* Inventory::Make(const ItemType& type) {
    Game& game = Game::Instance();
    const Object* original = type.thing.empty() ? nullptr : game.resources.Find(type.thing);
    const auto* animator = object->GetBelow<Animator>(Among::All);
    if (!original || !animator) return nullptr;
    const auto* held = original->Get<Item>();
    Object* hand =
        animator->Bone(held && held->IsLeftHanded ? HumanBone::LeftHand : HumanBone::RightHand);
    if (!held || !hand) return nullptr;
    Object& thing = game.world.Copy(*original, {.parent = hand});
    // Stays hidden until Show turns it on, as Find may make it long before it is in the hand.
    thing.SetActive(false);
    // Otherwise it would be a part of the body, and push things about.
    for (Collider* collider : thing.GetAllBelow<Collider>(Among::All)) collider->SetEnabled(false);
    return thing.Get<Item>();
}

Item* Inventory::ItemAt(int index) {
    Owned& one = owned_[size_t(index)];
    if (!one.item) one.item = Make(*one.type);
    return one.item.Get();
}

bool Inventory::IsEmptyHanded() const {
    const bool isBare = m_CurrentPrimaryIndex < 0 || m_CurrentPrimaryIndex == BareHands();
    return isBare && m_CurrentOffHandIndex < 0;
}

Item* Inventory::Find(const ItemType& type) {
    const int index = IndexOf(type);
    return index < 0 ? nullptr : ItemAt(index);
}

int Inventory::BareHands() const {
    for (size_t i = 0; i < owned_.size(); ++i)
        if (owned_[i].type->IsBareHands()) return int(i);
    return -1;
}

// True means accepted, not yet in the hand: the change may take kReachBack seconds, or wait in
// waiting_ until abilities free the hands.
bool Inventory::EquipItem(const ItemType& type, bool immediate) {
    if (!Has(type) || !Find(type)) return false;
    const int index = IndexOf(type);
    if (!areHandsFree_)
        waiting_ = index;
    else if (Current(type.kind) != index || IsChanging())
        Change(index, immediate);
    return true;
}

void Inventory::Change(int to, bool immediate) {
    ResetEquipStatus();
    const ItemKind kind = owned_[size_t(to)].type->kind;
    m_EquipIndex = to;
    m_UnequipIndex = Current(kind);
    const auto isBare = [&](int index) {
        return index < 0 || owned_[size_t(index)].type->IsBareHands();
    };
    if (immediate || (isBare(m_EquipIndex) && isBare(m_UnequipIndex))) return Exchange();
    ReachBack();
}

void Inventory::ReachBack() {
    After(kReachBack, &Inventory::Exchange);
    if (auto* monitor = object->Get<AnimatorMonitor>()) monitor->DetermineStates();
}

void Inventory::Exchange() {
    // Clears both before anything else, so that the change counts as over when the monitor
    // determines its states.
    const int to = std::exchange(m_EquipIndex, -1), from = std::exchange(m_UnequipIndex, -1);
    // Hiding goes before showing. Whoever chooses the current thing again in mid-change has the
    // same index in both, and it must end up visible.
    if (from >= 0) {
        Current(owned_[size_t(from)].type->kind) = -1;
        Show(from, false);
    }
    if (to >= 0) {
        Current(owned_[size_t(to)].type->kind) = to;
        Show(to, true);
    }
    if (auto* monitor = object->Get<AnimatorMonitor>()) monitor->DetermineStates();
}

void Inventory::Show(int index, bool isShown) {
    if (Item* item = ItemAt(index)) item->SetActive(isShown);
}

void Inventory::SwitchItem(bool next) {
    const int count = int(owned_.size());
    const int from = m_EquipIndex >= 0 ? m_EquipIndex : m_CurrentPrimaryIndex;
    for (int i = 1; i <= count; ++i) {
        // Goes round in either direction: with 4 entries, one back from 0 gives -1, which becomes
        // 3. EquipItem refuses what is used up or can't be made, and then the search goes on.
        const int index = ((from + (next ? i : -i)) % count + count) % count;
        const Owned& one = owned_[size_t(index)];
        if (one.type->kind == ItemKind::Primary && EquipItem(*one.type)) return;
    }
}

void Inventory::UnequipCurrentItem() {
    ResetEquipStatus();
    // Otherwise the thing set aside for the abilities would come back once they end.
    if (!areHandsFree_) waiting_ = BareHands();
    const bool isOffHand = m_CurrentOffHandIndex >= 0;
    const int from = isOffHand ? m_CurrentOffHandIndex : m_CurrentPrimaryIndex;
    if (from < 0 || owned_[size_t(from)].type->IsBareHands()) return;
    m_UnequipIndex = from;
    if (!isOffHand) m_EquipIndex = BareHands();
    if (owned_[size_t(from)].count <= 0) return Exchange(); // it has left the hand already
    ReachBack();
}

void Inventory::UnequipCurrentItem(bool) { UnequipCurrentItem(); }

void Inventory::UnequipCurrentItemLocal() {
    ResetEquipStatus();
    // The list holds copies of both indices, as Exchange sets the members to -1 on the way.
    for (const int index : {m_CurrentOffHandIndex, m_CurrentPrimaryIndex}) {
        if (index < 0) continue;
        m_UnequipIndex = index;
        Exchange();
    }
}

void Inventory::PutAway() {
    if (!areHandsFree_ || (IsEmptyHanded() && !IsChanging())) return;
    UnequipCurrentItemLocal();
    // The call before took even bare hands away; this puts them back. If none are owned, the index
    // is -1 and nothing appears.
    m_EquipIndex = BareHands();
    Exchange();
}

void Inventory::ResetEquipStatus() {
    // An Exchange left pending would carry out the next change too early.
    Cancel(&Inventory::Exchange);
    m_EquipIndex = m_UnequipIndex = -1;
}

void Inventory::BodyChanged() {
    for (const int index : {m_CurrentPrimaryIndex, m_CurrentOffHandIndex})
        if (index >= 0) Show(index, true);
}

void Inventory::MakeItemsAnew() {
    // Destroys at once, because BodyChanged goes by the same references right afterwards and makes
    // anew what the hands hold. The rest is made when it is needed.
    for (const Owned& one : owned_)
        if (one.item) one.item->object->DestroyNow();
    BodyChanged();
}

// Abilities

void Inventory::ListenToAbilities(bool listen) {
    constexpr auto& event = events::OnAbilityToggleEquippedItem;
    if (!listen) return EventHub::Unregister(*object, event, *this, &Inventory::AdaptToAbilities);
    EventHub::Register(*object, event, *this, &Inventory::AdaptToAbilities);
    AdaptToAbilities(); // some may have begun or ended meanwhile
}

void Inventory::AdaptToAbilities() {
    const auto* controller = object->Get<CharacterController>();
    const bool areFree = !controller || controller->AllLet(&Ability::CanHaveItemEquipped);
    // Only a change of state counts, so that repeated events don't overwrite waiting_ with the
    // emptied hands.
    if (areFree == areHandsFree_) return;
    // Set before EquipItem below, which would otherwise only put the thing into waiting_ again.
    areHandsFree_ = areFree;
    if (!areFree) {
        // Something on its way to the hand goes before what is still in it.
        waiting_ = m_EquipIndex >= 0 ? m_EquipIndex : m_CurrentPrimaryIndex;
        UnequipCurrentItemLocal();
    } else if (waiting_ >= 0) {
        EquipItem(*owned_[size_t(waiting_)].type);
    }
}

bool IsArmed(const Object& who) {
    const auto* items = who.Get<Inventory>();
    return items && !items->IsEmptyHanded();
}
