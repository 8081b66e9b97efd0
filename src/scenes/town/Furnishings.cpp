/*
 * Places props by the middle of their foot, whatever the origin of their model. The prop hangs
 * below a foot object: its bounds are measured while the foot is unturned at the world's origin,
 * the prop is shifted to fit, and only then is the foot moved to its place.
 */
#include "scenes/town/Furnishings.h"

#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "props/Props.h"

namespace {

constexpr float kTall = 0.6f; // metres

Bounds Around(const Object& prop) {
    Bounds box{Vec3{1e9f}, Vec3{-1e9f}};
    // Asks for the part's own switch, because the group of AddFurnishings is off and would make
    // every part count as hidden.
    for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>(Among::All))
        if (part->object->IsOwnActive()) box = Joined(box, part->WorldBounds());
    return box;
}

} // namespace

Object& AddFurnishing(Object& to, const Furnishing& furnishing) {
    Object& foot = to.AddChild(furnishing.path);
    // At the world's origin the world bounds are also those relative to the foot. Measured after
    // turning, the box would be that of the turned prop.
    foot.SetPose({}, {});
    if (const Ref<Object> prop = AddProp(foot, furnishing.path)) {
        const Bounds box = Around(*prop);
        prop->SetLocalPosition(-Vec3{box.Center().x, box.lo.y, box.Center().z});
        for (Collider* collider : prop->GetAllBelow<Collider>(Among::All)) {
            // Triggers and seats keep their layer and stay as they are, even on a low prop.
            if (collider->IsTrigger() || collider->object->Layer() == Layer::Sit) continue;
            collider->object->SetLayer(Layer::Prop);
            collider->SetEnabled(box.Size().y > kTall);
        }
    }
    foot.SetLocalPose(furnishing.at, Turned({0, furnishing.yaw, 0}));
    return foot;
}

Object& AddFurnishings(Object& to, std::string name, std::span<const Furnishing> furnishings) {
    Object& group = to.AddChild(std::move(name));
    group.SetActive(false);
    for (const Furnishing& furnishing : furnishings) AddFurnishing(group, furnishing);
    for (MeshRenderer* part : group.GetAllBelow<MeshRenderer>(Among::All)) part->IsStatic = true;
    return group;
}
