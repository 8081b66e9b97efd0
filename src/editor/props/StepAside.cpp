/*
 * Fades whatever stands between the camera and the character it follows, and brings it back once
 * the sight is free. LateFrame drives this: ten times a second, or on each frame in photos,
 * LookRound takes points on the face and trunk and tests the meshes of the things around, triangle
 * by triangle, against the line from the eye. What it finds is kept in aside_, where hides sets
 * the goal and gone follows it. An entry stays until gone is back at 0, so that Dissolve has taken
 * the fade off its parts before it is forgotten.
 */
#include "editor/props/StepAside.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "editor/props/PlacedProps.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/ForPhoto.h"

#include <algorithm>

namespace {

// Whether it goes through a triangle from the outside.
struct Sight {
    Vec3 eye, way; // to what is looked at

    // Works without a division: u, v and along are all scaled by steep, so they are compared with
    // steep instead of 1. As way is the whole line to the target, along / steep is the part of it
    // before the hit: with steep 2, along 1 is a hit halfway and along 3 lies beyond the target.
    bool Meets(Vec3 a, Vec3 b, Vec3 c) const {
        const Vec3 ab = b - a, ac = c - a, out = Cross(ab, ac);
        const float steep = -Dot(way, out);
        // Faces turned away, edge-on ones and triangles without area end here.
        if (steep <= 0) return false;
        const Vec3 from = eye - a, across = Cross(from, way);
        const float u = Dot(ac, across), v = -Dot(ab, across), along = Dot(from, out);
        return u >= 0 && v >= 0 && u + v <= steep && along >= 0 && along <= steep;
    }
};

bool IsClear(const MeshRenderer& part) {
    constexpr Look kClear[] = {Look::Glass, Look::Additive, Look::Halo, Look::Water};
    const Material* material = part.SharedMaterial().get();
    return material && std::ranges::count(kClear, material->look);
}

bool IsBetween(const MeshRenderer& part, Vec3 eye, Vec3 seen) {
    const MeshData* mesh = part.Mesh().get();
    const Bounds around{Min(eye, seen), Max(eye, seen)};
    if (!mesh || !part.IsEnabled() || IsClear(part) || !part.WorldBounds().Meets(around))
        return false;
    // Taking the line into the mesh's space spares transforming each corner, and fractions along
    // the line stay the same.
    const Vec3 from = part.object->ToLocal(eye);
    const Sight sight{from, part.object->ToLocal(seen) - from};
    const auto corner = [&](uint32_t vertex) { return mesh->VertexAt(vertex).pos; };
    for (const auto lod : {MeshData::Near, MeshData::Both}) {
        const std::vector<uint32_t>& list = mesh->lists[lod];
        for (size_t i = 0; i < list.size(); i += 3)
            if (sight.Meets(corner(list[i]), corner(list[i + 1]), corner(list[i + 2]))) return true;
    }
    return false;
}

struct Body {
    std::vector<Vec3> face, trunk; // legs may well be behind a table
};

Body BodyOf(const Object& who, Vec3 eye) {
    constexpr float kMouth = 0.08f, kBrow = 0.2f,
                    kAside = 0.12f; // metres: above the neck, and wide
    const auto* animator = who.Get<Animator>();
    const auto at = [&](HumanBone bone) {
        const Object* part = animator ? animator->Bone(bone) : nullptr;
        return (part ? *part : who).Position();
    };
    const Vec3 neck = at(HumanBone::Head);
    // Level and square to the view, so the three points for each bone spread across the picture
    // from whichever side one looks.
    const Vec3 aside = Normalize(Cross({0, 1, 0}, who.Position() - eye)) * kAside;
    Body body{{neck + Vec3{0, kMouth, 0}, neck + Vec3{0, kBrow, 0}}, {}};
    for (const HumanBone bone : {HumanBone::Chest, HumanBone::Hips})
        for (const float side : {-1, 0, 1}) body.trunk.push_back(at(bone) + aside * side);
    return body;
}

bool SitsOrLiesOn(const Object& who, const Object& prop) {
    const auto* sit = who.Get<Sit>();
    const auto* sleep = who.Get<Sleep>();
    const auto isPart = [&](const auto& place) { return place && place->object->IsBelow(prop); };
    return (sit && sit->m_Active && isPart(sit->m_SitObject)) ||
           (sleep && sleep->m_Active && isPart(sleep->m_SleepObject));
}

// It comes back only once it hides nothing, so that nobody's breath makes it flicker. In photos it
// may well hide all but the face.
bool Hides(const Object& prop, Vec3 eye, const Body& body, bool isAside) {
    const std::vector<MeshRenderer*> parts = prop.GetAllBelow<MeshRenderer>();
    const auto isHidden = [&](Vec3 at) {
        return std::ranges::any_of(
            parts, [&](const MeshRenderer* part) { return IsBetween(*part, eye, at); });
    };
    if (std::ranges::any_of(body.face, isHidden)) return true;
    // Of the six trunk points four must be hidden before a prop begins to fade, but a single one
    // keeps it faded.
    const auto most = isAside ? 0 : std::ssize(body.trunk) / 2;
    return !IsForPhoto() && std::ranges::count_if(body.trunk, isHidden) > most;
}

void Dissolve(const Object& prop, float gone) {
    for (MeshRenderer* part : prop.GetAllBelow<MeshRenderer>(Among::All)) {
        // Starts from the part's present overrides, so that all but _Fade are kept. At 0 the value
        // is removed rather than set.
        Properties values = part->Override();
        values.Remove("_Fade");
        if (gone > 0) values.Set("_Fade", gone);
        part->SetOverride(std::move(values));
    }
}

// Whom the view follows, or else whoever sits or lies where it holds on to.
const Object* SeenBy(const Camera& camera) {
    const auto* view = camera.object->Get<CameraController>();
    // In photos a disabled controller still counts, as long as it has an anchor.
    if (!view || !view->Anchor() || !(view->IsEnabled() || IsForPhoto())) return nullptr;
    const auto* animator = view->Anchor()->GetAbove<Animator>();
    return animator ? animator->object.Get() : view->Character();
}

// What the player has put up, and the town's own loose things, such as parasols: the view does not
// keep off them.
std::vector<Ref<Object>> ThingsBetween(Vec3 eye, const Object& seen) {
    constexpr float kWide = 3, kBreast = 1; // metres
    std::vector<Ref<Object>> things = PlacedProps::Instance()->PropslistObjs;
    const Vec3 way = seen.ToWorld({0, kBreast, 0}) - eye;
    if (Length(way) < kBreast) return things;
    // The box is 3 metres wide and high and reaches from the eye to the breast. Several colliders
    // can share one body, hence the search before adding.
    for (const Collider* part :
         Game::Instance().physics.OverlapBox(eye + way / 2, {kWide, kWide, Length(way)},
                                             Facing(way), {.mask = Layer::Bit(Layer::LooseProp)})) {
        const auto* body = part->object->GetAbove<RigidBody>();
        if (body && std::ranges::find(things, body->object) == things.end())
            things.push_back(body->object);
    }
    return things;
}

} // namespace

void StepAside::LookRound(Vec3 eye, const Object* seen) {
    // Marks are cleared first and set again below only for what still hides something. With nobody
    // to look at, everything comes back.
    for (Aside& one : aside_) one.hides = false;
    if (!seen) return;
    const Body body = BodyOf(*seen, eye);
    for (const Ref<Object>& prop : ThingsBetween(eye, *seen)) {
        if (!prop || (IsForPhoto() && SitsOrLiesOn(*seen, *prop))) continue;
        const auto known = std::ranges::find(aside_, prop, &Aside::prop);
        const bool isAside = known != aside_.end();
        if (!Hides(*prop, eye, body, isAside)) continue;
        if (isAside)
            known->hides = true;
        else
            aside_.push_back({prop});
    }
}

void StepAside::LateFrame() {
    constexpr double kGlances = 0.1;                              // seconds
    constexpr float kShade = 0.75f, kSteps = 16, kSoftly = 0.25f; // seconds until it is gone
    const Time& time = Game::Instance().time;
    const bool isPhoto = IsForPhoto();
    if (isPhoto || time.RealNow >= looksAt_) {
        const Camera* camera = Game::Instance().visibility.Main();
        LookRound(camera ? camera->object->Position() : Vec3{}, camera ? SeenBy(*camera) : nullptr);
        looksAt_ = time.RealNow + kGlances;
    }
    for (Aside& one : aside_) {
        const float goal = !one.hides ? 0 : isPhoto ? 1 : kShade;
        const float before = std::round(one.gone * kSteps);
        one.gone = isPhoto ? goal : Approach(one.gone, goal, time.RealDelta / kSoftly);
        // Parts are touched only when the sixteenth changes: 0.03 * 16 rounds to 0 and does
        // nothing, 0.04 * 16 rounds to 1 and sets 1/16.
        const float now = std::round(one.gone * kSteps);
        if (one.prop && now != before) Dissolve(*one.prop, now / kSteps);
    }
    // Comes after the loop, so that the last step to 0 has reached the parts. The comparison is
    // exact, so Approach has to land on its goal.
    std::erase_if(aside_, [](const Aside& one) { return !one.prop || one.gone == 0; });
}
