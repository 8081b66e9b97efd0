/*
 * Applies each step of moving, turning, sizing or mirroring to one object, which Item() looks up
 * anew on each call; without a current item the setters do nothing. AxesOf supplies the three
 * directions for both SetItemPosAdd and PlaceOf, so the numbers shown follow the same ways as the
 * steps. Sizing holds one point in place by measuring it before and after the new scale and
 * shifting the item by the difference. After a move, a turn or a new size, TellWalkers passes the
 * change on.
 */
#include "editor/props/ItemMoves.h"

#include "actions/Situation.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/materials/ItemLook.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/models/Extent.h"
#include "motion/sway/YureManager.h"
#include "props/ItemSub.h"
#include "props/SignWords.h"

namespace {

// A step that would bring the width down to this is refused, since a scale of zero would flatten
// the item and one beyond it would mirror it.
constexpr float kSmallest = 0.0001f; // wide

const Object* EditChara() { return CanvasCharaEditManager::Instance()->EditChara.Get(); }

// The scale in which it comes.
float UnitOf(const Object& item) {
    // SetItemScaleXYZ multiplies its step by this and SizeOf divides by it, so a step of 0.1 reads
    // as 0.1 on a sign as well.
    const bool isSign = PlacedProps::RecordOf(item).objType == PropType::Obj_Text;
    return isSign ? SignWords::kScale : 1;
}

// What somebody holds or wears does not.
bool StandsOnGround(const Object& item, float foot) {
    // The ray starts this far above the foot and runs twice as far, so ground up to 3 cm above or
    // below the foot counts. The item itself is ignored, or its own underside could pass for
    // ground.
    constexpr float kNear = 0.03f; // metres
    if (PlacedProps::Instance()->itemParentType != ItemParentType::Props) return false;
    const Vec3 at = item.Position();
    const Query ground{.mask = Layer::kGround, .ignore = &item};
    return Game::Instance()
        .physics.Raycast({at.x, foot + kNear, at.z}, {0, -1, 0}, 2 * kNear, ground)
        .has_value();
}

float FootOf(const Object& item) {
    // Starting from the origin keeps the result at or below it, and gives an item without meshes a
    // foot too.
    float foot = item.Position().y;
    for (const MeshRenderer* part : item.GetAllBelow<MeshRenderer>())
        foot = std::min(foot, WorldExtentOf(*part).lo.y);
    return foot;
}

// What stays in its place as the size changes: the middle of a sign, and the foot of what stands.
Vec3 FixedPointOf(const Object& item, bool stands) {
    // Only the difference between two calls is used. The zeros therefore mean no shift along those
    // axes, and an item that doesn't stand grows about its own origin.
    if (const auto* words = item.GetBelow<SignWords>()) return words->object->Position();
    return {0, stands ? FootOf(item) : 0, 0};
}

// Whoever stands in its way goes along with it, or they would end up on top.
void TakeAlong(const Object& prop, Vec3 by) {
    constexpr float kKnees = 0.45f, kWide = 0.3f; // metres
    const Game& game = Game::Instance();
    for (auto* who : game.world.FindAll<CharacterController>()) {
        const Vec3 at = who->object->Position();
        const auto touched =
            game.physics.OverlapSphere(at + Vec3{0, kKnees, 0}, kWide, {.mask = Layer::kGround});
        // The item has already been moved, so this finds those whom it touches at its new place.
        // They get only the level part of the move: lifting a prop doesn't lift them.
        const auto isOfProp = [&](const Collider* part) { return part->object->IsBelow(prop); };
        if (HasFreeHands(*who->object) && std::ranges::any_of(touched, isOfProp))
            who->SetPosition(at + Level(by));
    }
}

} // namespace

Object* ItemMoves::Item() const {
    const ItemEquipPosemode* item = PlacedProps::Instance()->GetItemEquip(EditChara());
    return item ? item->object.Get() : nullptr;
}

ItemMoves::Axes ItemMoves::AxesOf(const Object& item) const {
    const Camera* camera = Game::Instance().visibility.Main();
    if (PropsLocalMove || !camera) return {item.Right(), item.Up(), item.Forward()};
    const Object& lens = *camera->object;
    // Levelling shortens the forward direction when the lens looks down, to half at 60 degrees, so
    // it is brought back to length one. Otherwise steps away from the viewer would shrink with the
    // tilt.
    return {lens.Right(), {0, 1, 0}, Normalize(Level(lens.Forward()))};
}

Vec3 ItemMoves::PlaceOf(const Object& item) const {
    const Vec3 way = item.Position() - EditChara()->Position();
    const Axes axes = AxesOf(item);
    return {Dot(way, axes[0]), Dot(way, axes[1]), Dot(way, axes[2])};
}

void ItemMoves::SetItemPosAdd(Vec3 posadd) {
    Object* item = Item();
    if (!item) return;
    const Axes axes = AxesOf(*item);
    const Vec3 by = axes[0] * posadd.x + axes[1] * posadd.y + axes[2] * posadd.z;
    item->SetPosition(item->Position() + by);
    if (PlacedProps::Instance()->itemParentType == ItemParentType::Props) TakeAlong(*item, by);
    TellWalkers(*item);
}

void ItemMoves::SetItemRotateAdd(Vec3 qt) {
    Object* item = Item();
    if (!item) return;
    item->SetLocalRotation(item->LocalRotation() * Turned(qt));
    TellWalkers(*item);
}

void ItemMoves::SetItemScaleXYZ(int XYZ, bool bl) {
    Object* item = Item();
    if (!item) return;
    const float size = (bl ? ItemScaleSpd : -ItemScaleSpd) * UnitOf(*item);
    Vec3 step = XYZ < 0 ? Vec3{size} : Vec3{};
    if (XYZ >= 0) step[size_t(XYZ)] = size;
    const Vec3 old = item->LocalScale();
    // A mirrored item has a negative x, so its step is reversed to lead away from zero when it
    // grows: from -1, a step of 0.1 gives -1.1, and shrinking gives -0.9.
    if (old.x < 0) step.x = -step.x;
    if (!bl && (old.x + step.x) * (old.x < 0 ? -1 : 1) <= kSmallest) return;
    // Asked once, before the size changes. Both calls of FixedPointOf need the same answer, or
    // their difference would be a jump instead of a correction.
    const bool stands = StandsOnGround(*item, FootOf(*item));
    const Vec3 fixed = FixedPointOf(*item, stands);
    item->SetLocalScale(old + step);
    // With the origin 1 m above the foot, growing from 1 to 1.1 sinks the foot by 0.1 m, so the
    // item is raised by 0.1 m and stands on the ground again.
    item->SetPosition(item->Position() + fixed - FixedPointOf(*item, stands));
    if (auto* sway = item->GetBelow<YureManager>()) sway->RefreshAll();
    // What it is made of keeps its grain.
    if (LookOf(*item).MateChanged) ChangeMaterialUV(*item, {step.x, step.y});
    TellWalkers(*item);
}

Vec3 ItemMoves::SizeOf(const Object& item) { return item.LocalScale() / UnitOf(item); }

void ItemMoves::SetItemMirror() {
    Object* item = Item();
    if (!item) return;
    const Vec3 size = item->LocalScale();
    item->SetLocalScale({-size.x, size.y, size.z});
}

void ItemMoves::SetItemSameScale(const Object& gobj) {
    const PlacedProps& props = *PlacedProps::Instance();
    const ItemEquipPosemode* mine = props.GetItemEquip(EditChara());
    const ItemEquipPosemode* theirs = props.GetItemEquip(&gobj);
    // Without the last check the item would be scaled by its own growth.
    if (!mine || !theirs || mine == theirs) return;
    // If the current item grew from 1 to 1.5, one of size 2 becomes 3. The factor goes onto the
    // present scale, so a second call enlarges it again, to 4.5.
    theirs->object->SetLocalScale(theirs->object->LocalScale() * mine->object->LocalScale() /
                                  mine->OriginalSize);
}
