/*
 * Keeps the list of placed props and the number of the selected one in step while props fall,
 * break, are removed or copied. A removal from the list is followed by SetSelectedProps, which
 * sets a fitting number, raises the revision and marks the prop now selected. Frame does the same
 * for props that were destroyed elsewhere, whose references have become empty. Copying keeps a
 * reference to a prop and builds a new one from its number, to which size, turn and state are then
 * given.
 */
#include "editor/props/PlacedProps.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/ItemPictures.h"
#include "editor/props/PropPhysics.h"
#include "editor/props/StandAhead.h"
#include "editor/props/StepAside.h"
#include "editor/stores/StoredProp.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/models/Extent.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/SignWords.h"
#include "world/effects/ParticleManager.h"
#include "world/movers/CollisionChange.h"

namespace {

constexpr float kNear = 3;     // square metres around the player, besides the prop's own width
constexpr float kBeside = 1;   // metres to the body of a large prop, whose middle is far away
constexpr float kLowest = -60; // metres: what gets there has fallen out of the town

// Whoever uses it gets up first.
void Free(const Object& prop) {
    // The scale is taken without its sign, since a mirrored prop has a negative x. A scale of (-4,
    // 1, 1) gives a reach of 12, and small props still get 3.
    const Vec3 size = Abs(prop.LocalScale());
    const float reach = 3 * std::max({size.x, size.y, size.z, 1.f});
    const Query people{.mask = Layer::Bit(Layer::Player), .triggers = true};
    for (const Collider* found :
         Game::Instance().physics.OverlapSphere(prop.Position(), reach, people)) {
        // Somebody nearby may be using something else; only those whose seat is part of this prop
        // are got up.
        if (auto* sit = found->object->Get<Sit>();
            sit && sit->m_SitObject && sit->m_SitObject->object->IsBelow(prop))
            sit->StopAbility(true);
        if (auto* sleep = found->object->Get<Sleep>();
            sleep && sleep->m_SleepObject && sleep->m_SleepObject->object->IsBelow(prop))
            sleep->StopAbility(true);
    }
}

bool IsBeside(Vec3 point, const Object& prop) {
    // The point is turned into the prop's own directions but not scaled, so distances stay in
    // metres. Clamping it to the box gives the nearest point of the body, or the point itself
    // inside: 0.8 m beyond one side counts as beside, 1.2 m doesn't.
    const Vec3 at = Inverse(prop.Rotation()) * (point - prop.Position());
    const Bounds body = OwnSpaceOf(prop);
    return Distance(at, Min(Max(at, body.lo), body.hi)) < kBeside;
}

void End(const Ref<Object>& prop) {
    if (!prop) return;
    Free(*prop);
    prop->SetActive(false); // gone at once, also while time stands still
    prop->Destroy();
}

} // namespace

PlacedProps& PlacedProps::AddTo(Object& parent) {
    parent.Add<ItemMoves>();
    parent.Add<ItemPictures>();
    parent.Add<StepAside>();
    return parent.AddChild("PropsParent").Add<PlacedProps>();
}

// It would hang in frozen time, and it belongs into no photo.
bool PlacedProps::MayBurst() {
    return Game::Instance().time.Scale != 0 && !System().controls->isTakingPhoto;
}

void PlacedProps::ShowChosen(Object& prop) {
    auto* const effects = ParticleManager::Instance();
    if (!effects || !CanvasCharaEditManager::Instance()->IsOpen() || !MayBurst()) return;
    // One burst at a time, so choosing quickly doesn't pile them up.
    if (burst_) burst_->Destroy();
    burst_ = effects->MakeParticle(prop, ParticleManager::Ptype::Sphere1, true, false);
}

// Some fall to pieces, or out of the town.
void PlacedProps::Frame() {
    if (burst_ && !MayBurst()) burst_->Destroy();
    for (const Ref<Object>& prop : PropslistObjs)
        if (prop && prop->Position().y < kLowest) {
            // Physics stops first, or the prop would keep falling from its new place.
            SetItemPropsPhysics(*prop, false);
            StandAhead(*prop, *System().m_Character, RecordOf(*prop).objType);
        }
    const auto isGone = [](const Ref<Object>& prop) { return !prop; };
    // Leaves early while nothing is gone, or the revision would grow with every frame.
    if (std::ranges::none_of(PropslistObjs, isGone)) return;
    // Held by reference, since numbers shift when others are erased: if number 1 goes, a selected
    // 3 becomes 2. If the selected one is gone itself, the last is taken, or -1 from an empty
    // list.
    const Ref<Object> selected = Selected() ? *Selected() : Ref<Object>();
    std::erase_if(PropslistObjs, isGone);
    const auto at = std::ranges::find(PropslistObjs, selected);
    SetSelectedProps(selected ? int(at - PropslistObjs.begin()) : int(PropslistObjs.size()) - 1);
}

Object* PlacedProps::Selected() const {
    // As size_t, -1 becomes the largest value, so one comparison rules out both no selection and a
    // number past the end.
    const auto num = size_t(SelectedPropsNum);
    return num < PropslistObjs.size() ? PropslistObjs[num].Get() : nullptr;
}

std::string PlacedProps::TitleOf(const Object& item) {
    const auto* sign = item.GetBelow<SignWords>(Among::All);
    const std::string words = sign ? Localize::AsPlainText(sign->Text()) : "";
    return words.empty() ? Localize::FindKey(RecordOf(item).Name) : words;
}

void PlacedProps::SetSelectedProps(int num) {
    SelectedPropsNum = num;
    // Counted before the check, so that selecting nothing is noticed too.
    Changed();
    if (!Selected()) return;
    ShowChosen(*Selected());
    if (auto* watch = Selected()->Get<CollisionChange>()) watch->ChangeDetection(true);
}

void PlacedProps::AutoSelectProps() {
    int nearest = -1;
    float least = 0;
    for (size_t i = 0; i < PropslistObjs.size(); ++i) {
        const Ref<Object>& prop = PropslistObjs[i];
        if (!prop) continue;
        const float away = System().GetDistancePlayer(prop->Position());
        const bool isNear = away < prop->LocalScale().x + kNear || IsBeside(System().cPos, *prop);
        // Both tests of nearness only admit a prop; among those admitted the distance to its
        // position decides, and the earlier one wins a tie. If none is admitted, the selection
        // stays.
        if (!isNear || (nearest >= 0 && away >= least)) continue;
        nearest = int(i);
        least = away;
    }
    if (nearest >= 0) SetSelectedProps(nearest);
}

void PlacedProps::DestroyItemProps(bool All) {
    if (All) {
        // The list is emptied before the first prop ends, so whatever that sets off finds no
        // half-removed props in it.
        for (const Ref<Object>& prop : std::exchange(PropslistObjs, {})) End(prop);
        return SetSelectedProps(-1);
    }
    if (!Selected()) return;
    const auto at = PropslistObjs.begin() + SelectedPropsNum;
    End(*at);
    PropslistObjs.erase(at);
    // The one before it is selected next. After number 0 it is 0 again, now the following prop, or
    // none if the list is empty.
    SetSelectedProps(std::max(SelectedPropsNum - 1, 0));
}

void PlacedProps::DuplicatePropsItem() {
    if (!Selected()) return;
    // A reference, not a snapshot: a later change of size or turn shows in the next copy, and once
    // this prop is destroyed there is nothing to copy.
    CopyPropsObj = *Selected();
    Changed();
}

Object* PlacedProps::PutPropsCopy() {
    if (!CopyPropsObj || itemParentType != ItemParentType::Props) return nullptr;
    const Object& held = *CopyPropsObj;
    Object& who = *CanvasCharaEditManager::Instance()->EditChara;
    Object* copy = SetItemObj(who, RecordOf(held).value);
    if (!copy) return nullptr;
    copy->SetLocalScale(held.LocalScale());
    if (CopyPropsSamePosition)
        copy->SetPosition(held.Position());
    else
        StandAhead(*copy, who, RecordOf(held).objType); // it takes more room, say
    copy->SetRotation(held.Rotation());
    PropState::Of(held).GiveTo(*copy);
    return copy;
}
