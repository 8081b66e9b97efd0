/*
 * Lays soft dark spots on the ground below characters and things. Each FootShadow finds out where
 * its object rests and how far the ground is, then asks the scene's one FootShadows for a spot.
 * That one keeps a pool: Lay takes the next spot, and its LateFrame switches off those not taken
 * and starts again at the first. It must not run between the LateFrames of two FootShadows, or
 * spots laid already would be taken a second time.
 */
#include "core/light/FootShadows.h"

#include "actions/Situation.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/OneOfScene.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "math/ShortestTurn.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr Color kShade = 0x101428;
constexpr float kDarkest = 0.65f;
constexpr float kOnSteps = 0.2f;     // metres towards the eye: there, edges do not cut through it
constexpr float kRange = 35;         // metres from the camera
constexpr float kKnee = 0.5f;        // metres above the feet, from where the ground is looked for
constexpr float kLeap = 0.8f;        // metres: whoever is higher up has left the ground
constexpr float kWider = 1.25f;      // than a thing, for the edge is soft
constexpr float kBesideSuns = 0.85f; // of a spot's size, where the sun may cast a shadow, too
// Of the legs' length, from the feet up to the hips.
constexpr float kStraight = 0.72f; // who stands, walks and runs
constexpr float kKneeling = 0.3f;  // who kneels, lies, or sits on the ground

std::shared_ptr<const TextureData> SoftSpot() {
    constexpr int kSide = 32;
    auto picture = std::make_shared<TextureData>();
    picture->width = picture->height = kSide;
    // From the number of a pixel to its centre between -1 and 1: 0 gives about -0.97, and 31 about
    // 0.97.
    const auto across = [](int i) { return (float(i) + 0.5f) * 2 / kSide - 1; };
    for (int y = 0; y < kSide; ++y)
        for (int x = 0; x < kSide; ++x) {
            // Full up to 0.17 from the middle and gone at 0.97, so the border of the picture is
            // clear and no square edge shows. The picture itself is white, as the vertices bring
            // the colour.
            const float shade = Ramp(0, 0.8f, 0.97f - std::hypot(across(x), across(y)));
            picture->rgba.insert(picture->rgba.end(),
                                 {255, 255, 255, uint8_t(255 * kDarkest * shade)});
        }
    return picture;
}

const Object* HipsOf(const Object& object) {
    const auto* animator = object.Get<Animator>();
    return animator ? animator->Bone(HumanBone::Hips) : nullptr;
}

std::shared_ptr<const MeshData> Square() {
    auto mesh = std::make_shared<MeshData>();
    // The corners are 1 away from the middle, so the scale set in Lay is half the width of the
    // spot. The picture is read from 0.02 to 0.98, just inside its border.
    for (const Vec2 corner : {Vec2{-1, -1}, {1, -1}, {-1, 1}, {1, 1}})
        mesh->vertices.push_back({{corner.x, 0, corner.y},
                                  {0, 1, 0},
                                  kShade,
                                  Surface::Ink,
                                  {},
                                  corner * 0.48f + Vec2{0.5f, 0.5f}});
    mesh->lists[MeshData::Both] = {0, 2, 1, 2, 3, 1};
    return mesh;
}

} // namespace

FootShadows& FootShadows::OfScene() { return OneOfScene<FootShadows>("Foot shadows"); }

Object& FootShadows::Next() {
    // The pool grows only when all its spots are taken in this frame.
    if (laid_ == spots_.size()) {
        Object& spot = object->AddChild("Spot");
        // The first spot makes the picture, material and mesh; later ones share them.
        const MeshRenderer* first = spots_.empty() ? nullptr : spots_.front()->Get<MeshRenderer>();
        spot.Add<MeshRenderer>([&](MeshRenderer& renderer) {
            auto material = std::make_shared<Material>("Foot shadow", Look::Unlit);
            if (!first) material->Set("_MainTex", SoftSpot());
            renderer.SetMaterial(first ? first->SharedMaterial() : material);
            renderer.SetMesh(first ? first->Mesh() : Square());
            renderer.CastsShadow = false;
        });
        spots_.emplace_back(spot);
    }
    return *spots_[laid_++];
}

void FootShadows::Lay(Vec3 at, Quat rotation, Vec2 size, float lift) {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera) return;
    Object& spot = Next();
    const Vec3 toEye = Normalize(camera->object->Position() - at);
    // 0 on level ground, where the given lift is enough, and 1 where the ground leans by about 22
    // degrees, which calls for kOnSteps. Moving towards the eye, not upwards, keeps the spot at
    // the same place in the view.
    const float steepness = Ramp(1, 0.93f, (rotation * Vec3{0, 1, 0}).y);
    spot.SetPose(at + toEye * Blend(lift, kOnSteps, steepness), rotation);
    spot.SetLocalScale({size.x, 1, size.y});
    spot.SetActive(true);
}

void FootShadows::LateFrame() {
    for (size_t i = laid_; i < spots_.size(); ++i) spots_[i]->SetActive(false);
    laid_ = 0;
}

bool FootShadow::IsNear() const {
    const Visibility& visibility = Game::Instance().visibility;
    // These tests spare distant or unseen objects the look at the bones and the ray. A thing
    // without an Animator is judged by distance alone.
    if (!visibility.isLookedAt) return false;
    const auto* animator = object->Get<Animator>();
    const Camera* camera = visibility.Main();
    return camera && (!animator || animator->IsSeen()) &&
           Distance(camera->object->Position(), object->Position()) < kRange;
}

// By the legs: what somebody does has many names. Hips beside the feet are on the ground as well.
std::optional<Vec3> FootShadow::Rests() const {
    const Object* hips = HipsOf(*object);
    // Things such as wheels have no hips and rest at their own position.
    if (!hips) return object->Position();
    const auto* animator = object->Get<Animator>();
    const Vec3 leg = animator->Bone(HumanBone::LeftUpperLeg)->Position(),
               knee = animator->Bone(HumanBone::LeftLowerLeg)->Position(),
               ankle = animator->Bone(HumanBone::LeftFoot)->Position(),
               feet = (ankle + animator->Bone(HumanBone::RightFoot)->Position()) / 2;
    // The height of the hips as a share of the left leg's length, so body size does not matter.
    // Hips 0.85 above the feet on a leg of 0.9 give 0.94: upright.
    const float bent =
        (hips->Position().y - feet.y) / (Distance(leg, knee) + Distance(knee, ankle));
    if (bent > kStraight) return feet;
    // Somebody lying down gets the spot below the hips, but at the height of the feet. Anything
    // between the two limits, such as 0.5, gets none.
    if (bent < kKneeling && !IsAway(*object))
        return Vec3{hips->Position().x, feet.y, hips->Position().z};
    return std::nullopt;
}

void FootShadow::AddBelow(Object& thing) {
    // Inside out, so that the first part replaces it. Without parts the half stays negative, and
    // no shadow is added.
    Bounds box{Vec3{1e9f}, Vec3{-1e9f}};
    for (const MeshRenderer* part : thing.GetAllBelow<MeshRenderer>(Among::All))
        if (part->object->IsOwnActive()) box = Joined(box, part->BoundsIn(thing));
    const Vec3 half = box.Half();
    if (half.x > 0) thing.Add<FootShadow>().Size = Vec2{half.x, half.z} * kWider;
}

// Below feet and wheels that rest there is seldom anything new.
bool FootShadow::IsOnGround(Vec3 feet, float scale) {
    constexpr float kRests = 0.005f; // metres
    constexpr double kGlances = 0.1; // seconds
    const Game& game = Game::Instance();
    // Within a tenth of a second and 5 millimetres the last answer holds, together with its
    // ground_ and normal_. A longer step casts a new ray at once.
    if (game.time.Now < feelsAt_ && Distance(feet, felt_) < kRests * scale) return isOnGround_;
    feelsAt_ = game.time.Now + kGlances;
    felt_ = feet;
    // Starts above the feet, so ground is found even if they have sunk in a little; at scale 1 the
    // ray is 1.3 metres long. The object's own colliders must not stop it.
    const auto ground =
        game.physics.Raycast(feet + Vec3{0, kKnee * scale, 0}, {0, -1, 0}, (kKnee + kLeap) * scale,
                             {.mask = Layer::kGround, .ignore = object.Get()});
    if (ground) ground_ = ground->point, normal_ = ground->normal;
    const Object* hips = HipsOf(*object);
    const bool isInTub = ground && hips && hips->Position().y < ground_.y; // below its rim
    return isOnGround_ = ground && !isInTub;
}

void FootShadow::LateFrame() {
    if (!IsNear()) return;
    const std::optional<Vec3> lowest = Rests();
    if (!lowest) return;
    const float scale = object->WorldScale().y;
    if (!IsOnGround(*lowest, scale)) return;
    const float shade = SettingManager::Chosen().Shadow ? kBesideSuns : 1;
    const float height = std::max(lowest->y - ground_.y, 0.f) / scale;
    // Full size up to 0.15 metres above the ground, half at 0.475, nothing at 0.8. The height was
    // divided by the scale, so a giant may leap higher in proportion.
    const Vec2 size = Size * (scale * shade * Ramp(kLeap, 0.15f, height));
    if (size.x <= 0) return;
    if (!all_) all_ = FootShadows::OfScene();
    // The heading is applied first and the tilt to the ground's normal after it, so a long spot
    // points the way its object does and still lies flat on a slope.
    all_->Lay(ground_, ShortestTurn({0, 1, 0}, normal_) * Turned({0, object->Angles().y, 0}), size,
              Lift);
}
