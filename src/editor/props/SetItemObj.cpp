// Making things by their numbers, and finding them again.
#include "actions/DanceGeneric.h"
#include "actions/EatTrigger.h"
#include "actions/GenericAction.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/light/FootShadows.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/looks/LookEditor.h"
#include "editor/materials/ItemLook.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/PoseMode.h"
#include "editor/poses/Posing.h"
#include "editor/props/HeldUp.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "editor/props/PutAside.h"
#include "editor/props/StandAhead.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/physics/Collider.h"
#include "kit/models/Opening.h"
#include "persistence/texts/Localize.h"
#include "props/DeskObjManager.h"
#include "props/Holder.h"
#include "props/ItemProp.h"
#include "props/PropParts.h"
#include "world/breaking/HouseBreak.h"
#include "world/movers/FollowTarget.h"
#include "world/sound/SoundManager.h"

namespace {

using At = ItemParentType;

constexpr float kShadowLift = 0.015f; // metres; any higher, it would blacken the foot of a tree

// What an item carries that belongs to somebody, by its place.
struct Marker {
    At at;
    std::vector<Object*> (*find)(const Object& holder);
    ItemEquipPosemode& (*add)(Object& item);
};
// Makes the table's entry for one kind of marker. The lambdas capture nothing, so they turn into
// plain function pointers and the table can be constexpr.
template <class T> constexpr Marker MarkerOf(At at) {
    return {at,
            [](const Object& holder) {
                std::vector<Object*> found;
                for (const T* item : holder.GetAllBelow<T>(Among::All))
                    found.push_back(item->object.Get());
                return found;
            },
            [](Object& item) -> ItemEquipPosemode& { return item.Add<T>(); }};
}
constexpr Marker kMarkers[] = {
    MarkerOf<ItemEquipHead>(At::Head), MarkerOf<ItemEquipHandL>(At::WristL),
    MarkerOf<ItemEquipHandR>(At::WristR), MarkerOf<ItemEquipTable>(At::Table),
    MarkerOf<ItemEquipPosemode>(At::Props)};

// Null for a place that has no marker. SetItemObj tests this before anything is made, and Make and
// ItemsOf rely on it.
const Marker* MarkerAt(At at) {
    const auto* const found = std::ranges::find(kMarkers, at, &Marker::at);
    return found == std::end(kMarkers) ? nullptr : found;
}

// Tries an animal's head first, then the "face" below the head bone, then the bone itself; null if
// there is none.
Object* HeadOf(const Animator& animator) {
    if (Object* animals = AnimalsHead(*animator.object)) return animals;
    Object* head = animator.Bone(HumanBone::Head);
    Object* face = head ? head->Child("face") : nullptr;
    return face ? face : head;
}

// Counts only while somebody really sits; after getting up there is no seat, and so no table
// either.
Object* SeatOf(const Object& who) {
    const auto* sit = who.Get<Sit>();
    return sit && sit->isSat && sit->m_SitObject ? sit->m_SitObject->object.Get() : nullptr;
}

// What an item hangs on; none: somebody has no such thing.
Object* HolderOf(const Object& who, At at) {
    const auto* animator = who.Get<Animator>();
    // Asked before the animator is tested, because a table hangs on the seat and needs no bones.
    if (at == At::Table) return SeatOf(who);
    if (!animator) return nullptr;
    if (at == At::Head) return HeadOf(*animator);
    if (at == At::WristL) return animator->Bone(HumanBone::LeftHand);
    if (at == At::WristR) return animator->Bone(HumanBone::RightHand);
    return nullptr;
}

// Several share a table; what somebody has left there is whoever's.
std::vector<Object*> ItemsOf(const Object& who, At at) {
    const Object* holder = HolderOf(who, at);
    if (!holder) return {};
    std::vector<Object*> items = MarkerAt(at)->find(*holder);
    // Takes out what belongs to another who still sits at the same seat. If A and B share it, A's
    // cup is not among B's things; once A gets up, SeatOf(A) is null and the cup counts as B's.
    // Things without an owner stay in for everybody.
    if (at == At::Table)
        std::erase_if(items, [&](const Object* item) {
            const Ref<Object>& whose = item->Get<ItemEquipPosemode>()->whose;
            return whose && whose != &who && SeatOf(*whose) == holder;
        });
    return items;
}

void LetBreak(Object& building, PropType type) {
    constexpr float kWithstands = 100; // people run into it, and it stands
    HouseBreak& its = MakeBreakable(building, DeskObjManager::PathOf(type));
    its.m_Velocity = kWithstands;
    its.m_ClearTime = 10;
    its.DestroyParent = true;
    its.BeMoved();
}

// Nobody goes on eating what is taken away.
void EndMeal(const Object& who) {
    // A meal can run in two ways: as an action with food, or as a generic animation that is known
    // only by its name. Both are looked at.
    if (auto* action = who.Get<GenericAction>(); action && action->m_Active && action->food)
        action->StopAbility(true);
    auto* anime = who.Get<GenericAnime>();
    if (!anime || !anime->m_Active) return;
    // The search minds capitals, hence both spellings of eat. Finding one word is enough, and the
    // return keeps the animation from being stopped twice.
    for (const char* meal : {"eat", "Eat", "Drink"})
        if (anime->GetUpperState().find(meal) != std::string::npos)
            return anime->StopGenericAnime();
}

// The name has to be set first: PoseAnimeSet is not told which pose to take and uses the one set
// before.
void HoldAs(std::string_view pose, Object& who) {
    PoseMode::Instance()->SetPoseAnimeNumFromName(pose);
    PoseMode::Instance()->PoseAnimeSet(true, who, false);
}

// The one that comes with the clothes is off for as long as there is another; a mask goes with
// both.
void WearInsteadOfHat(Object& who, const ItemNumber* item) {
    // Without an item the own hat comes back, and with a mask it stays on; anything else takes it
    // off.
    const bool isHatOff = item && item->type != PropType::MaskA;
    const std::string under = isHatOff ? DeskObjManager::PathOf(item->type) : "";
    auto* looks = who.Get<Looks>();
    // Nothing is shown again if both the hat and what is worn instead are the same as before.
    if (!looks || (looks->Shown.isHatOff == isHatOff && looks->Shown.under == under)) return;
    looks->Shown.under = under;
    LookEditor::Show(who, LookEditor::Thing::Hat, !isHatOff);
}

} // namespace

// Needs an item that came out of Make, which gives each one its ItemProp and record; neither is
// tested here.
ItemSub& PlacedProps::RecordOf(const Object& item) { return *Ref(item.Get<ItemProp>())->item; }

// The meal is ended first, while the food still exists.
void PlacedProps::TakeFrom(const Object& gobj) const {
    if (itemParentType == At::Table) EndMeal(gobj);
    for (Object* item : ItemsOf(gobj, itemParentType)) item->DestroyNow();
}

// Brings the own hat in line with the first thing on the head. With nothing there it changes
// nothing, so the hat is not put back on here.
void PlacedProps::FitHat(Object& who) {
    const std::vector<Object*> hats = ItemsOf(who, At::Head);
    if (!hats.empty()) WearInsteadOfHat(who, FindItemNumber(RecordOf(*hats[0]).value));
}

// Puts the item of this number at the current place. At a person's place the old one goes first,
// whatever comes of the new one, so a number that is unknown or belongs elsewhere just takes it
// away and gives null. Among props the others stay, and 0 removes the chosen one. SelectNumReset
// is false when friends are given something, so the player's own choice of number remains.
Object* PlacedProps::SetItemObj(Object& gobj, int num, bool SelectNumReset) {
    if (SelectNumReset) SelectItemNum = num;
    const bool isProp = itemParentType == At::Props;
    if (!isProp)
        TakeFrom(gobj);
    else if (num == 0)
        DestroyItemProps(false);
    const ItemNumber* item = FindItemNumber(num);
    // An item whose place is None fits everywhere; any other has to match the current place.
    const bool fits =
        item && (item->at == At::None || item->at == itemParentType) && MarkerAt(itemParentType);
    Object* made = !fits ? nullptr : isProp ? PlaceProp(gobj, *item) : Give(gobj, *item);
    if (itemParentType == At::Head) WearInsteadOfHat(gobj, made ? item : nullptr);
    if (made) Changed();
    return made;
}

// The common part of giving, setting on a table and placing. The kind of marker comes from
// itemParentType, which must name a place with a marker at the time of the call. Null if the
// object cannot be made.
Object* PlacedProps::Make(Object& holder, const ItemNumber& item, Object* who) {
    constexpr int kUnwrapped = 8; // the sandwich
    const bool isHeld = itemParentType != At::Props && itemParentType != At::Table;
    Object* made = DeskObjManager::Instance()->GetObj(&holder, item.type, true, 0, nullptr, who,
                                                      isHeld, item.number != kUnwrapped);
    if (!made) return nullptr;
    auto* thing = made->Get<ItemProp>();
    if (!thing) thing = &made->Add<ItemProp>();
    // Each object gets a record of its own, copied from the one it came with. Writing the name and
    // number into a shared one would change them for the others that use it.
    thing->item = std::make_shared<ItemSub>(thing->item ? *thing->item : ItemSub{});
    thing->item->Name = item.type == PropType::Obj_Text ? "Text" : NameOf(item.type);
    thing->item->value = item.number;
    thing->item->objType = item.type;
    ItemEquipPosemode& equip = MarkerAt(itemParentType)->add(*made);
    // Remembered before anybody sizes the item.
    equip.OriginalSize = made->LocalScale();
    if (who) equip.whose = *who;
    return made;
}

Object* PlacedProps::Give(Object& gobj, const ItemNumber& item) {
    const bool isForHands = itemParentType == At::WristL || itemParentType == At::WristR;
    if (isForHands && !IsHumanoid(gobj)) Posing::Of(gobj).StandUp(); // only then has it hands
    // Looked up only after StandUp, which may be what gives the character its hands.
    Object* holder = HolderOf(gobj, itemParentType);
    Object* made = holder ? Make(*holder, item, &gobj) : nullptr;
    if (made && isForHands) PutAside::Begin(gobj);
    // An empty pose means that the item asks for none, and the character goes on with what it was
    // doing.
    if (!made || !*item.pose) return made;
    if (item.isHeldUp) HeldUp::Begin(gobj, *made, item.pose);
    HoldAs(item.pose, gobj);
    return made;
}

Object* PlacedProps::PutOnTable(Object& seat, int num) {
    const ItemNumber* item = FindItemNumber(num);
    if (!item) return nullptr;
    // Make reads itemParentType, so it is set to Table for the call and put back straight after.
    // No owner is passed, so whoever sits there can use the thing, and what is already on the
    // table stays.
    const At at = std::exchange(itemParentType, At::Table);
    Object* made = Make(seat, *item, nullptr);
    itemParentType = at;
    return made;
}

// Called after something was taken away. If nothing left in the hands asks for a pose, posing
// ends. If the present pose belongs to one of the remaining items, it goes on; otherwise the first
// one's is taken, the right hand before the left. So when the right hand is emptied, the pose of
// the left one's item follows.
void PlacedProps::HoldTheRest(Object& gobj) const {
    std::vector<std::string_view> poses;
    for (const At hand : {At::WristR, At::WristL})
        for (const Object* held : ItemsOf(gobj, hand))
            if (const ItemNumber* item = FindItemNumber(RecordOf(*held).value); item && *item->pose)
                poses.push_back(item->pose);
    if (poses.empty()) return Posing::End(gobj);
    const auto* posing = gobj.Get<Posing>();
    const auto isHeld = [&](std::string_view pose) { return posing && posing->Holds(pose); };
    if (std::ranges::none_of(poses, isHeld)) HoldAs(poses[0], gobj);
}

Object* PlacedProps::PlaceProp(Object& gobj, const ItemNumber& item) {
    if (int(PropslistObjs.size()) > PropsMax) {
        CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("これ以上置けません"), 3);
        SoundManager::PlaySe("buis");
        return nullptr;
    }
    // Hangs below this object and belongs to nobody.
    Object* prop = Make(*object, item, nullptr);
    if (!prop) return nullptr;
    // A placed meal is only to look at, so what would start the eating is removed.
    if (auto* meal = prop->Get<EatTrigger>()) meal->Destroy();
    if (auto* follows = prop->Get<FollowTarget>()) follows->Destroy(); // petals fall where they are
    if (prop->Child("Whole") && prop->Child("Pieces")) LetBreak(*prop, item.type);
    if (item.type == PropType::Obj_BreakCampFire) Kindle(*prop);
    // What has an opening or breakable parts counts as built: it cannot fall and gets no shadows
    // of its own here.
    const bool isBuilt = prop->GetBelow<Opening>() || prop->GetBelow<HouseBreak>(Among::All);
    GiveBody(*prop, !isBuilt);
    if (!isBuilt) FootShadow::AddBelow(*prop);
    if (auto* shadow = prop->Get<FootShadow>()) shadow->Lift = kShadowLift;
    PropslistObjs.push_back(*prop);
    prop->Add<NavigationArea>(); // people walk round it
    // While loading, the prop is in the list already, but it is neither set before somebody nor
    // selected, and the lens setting is left alone, too.
    if (NowLoadingFlag) return prop;
    StandAhead(*prop, gobj, item.type);
    // The lens looks past furniture, or it would jump over whoever faces it, but not through walls.
    // Giants step over what it does not look past, and a camp fire is to go out under their feet.
    const bool isWall =
        item.kind == PropsType::Building && item.type != PropType::Obj_BreakCampFire;
    SetItemPropsHitCamera(*prop, isWall);
    // The new prop was added at the end, so the last index is its own.
    SetSelectedProps(int(PropslistObjs.size()) - 1);
    return prop;
}

// Among props the selection decides and gobj is not looked at. Elsewhere it is the first item at
// that place; null for nobody or for empty hands.
ItemEquipPosemode* PlacedProps::GetItemEquip(const Object* gobj) const {
    if (itemParentType == At::Props)
        return Selected() ? Selected()->Get<ItemEquipPosemode>() : nullptr;
    const std::vector<Object*> items =
        gobj ? ItemsOf(*gobj, itemParentType) : std::vector<Object*>();
    return items.empty() ? nullptr : items[0]->Get<ItemEquipPosemode>();
}

void PlacedProps::SetSameItemPosemode(bool bl) {
    const Object& mine = *CanvasCharaEditManager::Instance()->EditChara;
    const ItemEquipPosemode* item = GetItemEquip(&mine);
    // Giving needs something of one's own to give, while putting away works without.
    if (itemParentType == At::Props || (bl && !item)) return;
    const int num = bl ? RecordOf(*item->object).value : 0;
    FriendsNearby& friends = *FriendsNearby::Instance();
    for (const CharacterStatus* who : bl ? friends.Tell() : friends.FindAllTold()) {
        // Oneself is left out: SetItemObj would destroy the very item whose look is copied below.
        if (who->object == &mine) continue;
        Object* theirs = SetItemObj(*who->object, num, false);
        // Needed only for taking away, as giving sets the item's pose itself.
        if (!bl) HoldTheRest(*who->object);
        // Null after putting away, and also for a friend who has no place for it, such as one who
        // is not seated when it belongs on a table.
        if (!theirs) continue;
        SetLook(*theirs, LookOf(*item->object));
        ItemMoves::Instance()->SetItemSameScale(*who->object);
    }
}
