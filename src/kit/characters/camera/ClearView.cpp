#include "kit/characters/camera/ClearView.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/ForPhoto.h"
#include "kit/models/Opening.h"

namespace {

constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Ragdoll);
constexpr float kSteps = 16;    // each one gives the figure's surfaces a new material
constexpr float kGirth = 0.25f; // from the middle of chest or head to what shows

// Before a lens that looks at somebody else, not even a shade of the followed one stays.
constexpr float kAtOnce = 0.1f; // metres

// Who stands between the lens and the followed one stays as a shade.
constexpr float kShade = 0.75f;
constexpr float kBeside = 0.5f, kWithin = 0.2f; // metres from the line of sight
constexpr float kInFront = 0.6f, kBreast = 1;   // metres from the followed one, and its height
constexpr float kFace = 0.35f;                  // metres above it
constexpr float kOnOneHorse = 0.45f;            // so near, it rides along

// From the eyes of a small rider to the middle of the horse: its neck hides the way.
constexpr float kOverNeck = 0.55f, kBehindNeck = 0.35f; // metres

constexpr float kMostly = 0.6f; // gone, and in a photo away

constexpr float kCurtain = 3; // times as wide as somebody

constexpr float kBeastsWithin = 6;            // metres from the lens
constexpr float kFades = 1.1f, kGone = 0.85f; // of their reach, from their middle

constexpr float kDoorFrom = 0.5f, kDoorTo = 0.2f;    // metres from the lens to a leaf
constexpr float kLeafBeside = 0.2f, kLeafOn = 0.05f; // metres from a leaf to the line of sight

constexpr double kGlances = 0.08;           // seconds from one look round to the next
constexpr float kMoved = 0.25f, kComes = 1; // metres: of the lens, and of others until then

void Dissolve(MeshRenderer& part, float share, bool isInside = false) {
    if (part.Override().Number("_Fade") == share) return;
    Properties values = part.Override();
    values.Remove("_Fade");
    values.Remove("_Inside");
    if (share > 0) values.Set("_Fade", share);
    if (share > 0 && isInside) values.Set("_Inside", 1.f);
    part.SetOverride(values);
}

float Hides(Vec3 lens, Vec3 seen, Vec3 body, float wide = 1) {
    const Vec3 sight = Level(seen - lens), way = Level(body - lens);
    const float far = Length(sight), along = Dot(way, sight) / std::max(far, 1e-3f);
    if (along <= 0 || along >= far) return 0;
    const float aside = Length(way - sight * (along / far));
    return kShade * Ramp(kBeside, kWithin, aside / wide) *
           Ramp(far - kOnOneHorse, far - kInFront, along);
}

bool HidesFace(const Collider& body, Vec3 lens, Vec3 face) {
    constexpr float kApart = 0.15f, kHair = 0.1f; // metres
    const int points = int(Distance(lens, face) / kApart);
    for (int i = 0; i < points; ++i) {
        const Vec3 at = Blend(lens, face, float(i) / float(points));
        if (Distance(body.ClosestPoint(at), at) < kHair) return true;
    }
    return false;
}

float Away(const Object& leaf, Vec3 point) {
    float away = kDoorFrom;
    for (const MeshRenderer* panel : leaf.GetAllBelow<MeshRenderer>()) {
        const Bounds box = panel->LocalBounds();
        const Vec3 at = panel->object->ToLocal(point);
        away = std::min(away, Distance(at, Min(Max(at, box.lo), box.hi)));
    }
    return away;
}

// Whoever walks round an open leaf stands behind it.
float LeafHides(const Object& leaf, Vec3 lens, Vec3 seen) {
    constexpr float kApart = 0.1f; // metres
    const int points = int((Distance(lens, seen) - kGirth) / kApart);
    float away = kLeafBeside;
    for (int i = 0; i < points; ++i)
        away = std::min(away, Away(leaf, lens + Normalize(seen - lens) * (kApart * float(i))));
    return kShade * Ramp(kLeafBeside, kLeafOn, away);
}

} // namespace

// In a photo all are whole, or away where they would fill it or hide whom it is of.
void ClearView::Note(std::vector<Near>& near, Object* figure, float gone) const {
    if (IsForPhoto()) gone = gone > kMostly ? 1 : 0;
    const float share = std::round(gone * kSteps) / kSteps;
    if (!figure || figure == Portrayed.Get() || share == 0) return;
    const auto known =
        std::ranges::find(near, figure, [](const Near& n) { return n.figure.Get(); });
    if (known == near.end())
        near.push_back({figure, share});
    else
        known->share = std::max(known->share, share);
}

const Object* ClearView::Followed() const {
    const auto* camera = object->Get<CameraController>();
    return camera ? camera->Character() : nullptr;
}

// Through the rider's eyes one sees the horse below.
const Object* ClearView::Mount() const {
    const Object* rider = Followed();
    const auto* mount = rider && rider->Parent() ? rider->Parent()->GetAbove<Animator>() : nullptr;
    const auto* camera = object->Get<CameraController>();
    return mount && camera->ActiveState().m_CameraOffset.z >= 0 ? mount->object.Get() : nullptr;
}

void ClearView::LookRound() {
    const Game& game = Game::Instance();
    const Vec3 lens = object->Position();
    if (game.time.RealNow < looksAt_ && Distance(lens, lookedFrom_) < kMoved) return;
    looksAt_ = game.time.RealNow + kGlances;
    lookedFrom_ = lens;
    const Object* followed = Followed();
    const Vec3 seen = followed ? followed->ToWorld({0, kBreast, 0}) : lens;
    const float far = Distance(lens, seen);
    const auto within = [&](float radius, const Query& query) {
        const auto found = game.physics.OverlapSphere(lens, radius, query);
        return std::vector<Ref<Collider>>(found.begin(), found.end());
    };
    around_.close = within(From + kComes, {.mask = kPeople});
    around_.beasts = within(kBeastsWithin + kComes, {.mask = Layer::Bit(Layer::Enemy)});
    around_.doorways = within(std::max(kDoorFrom, far) + kMoved,
                              {.mask = Layer::Bit(Layer::Doorway), .triggers = true});
    around_.between.clear();
    around_.riders.clear();
    const Object* seat = followed ? followed->Parent() : nullptr;
    if (seat && seat->Parent())
        for (HeldBody* rider : seat->Parent()->GetAllBelow<HeldBody>())
            if (rider->object != followed) around_.riders.emplace_back(rider->object);
    if (far < 1e-3f) return;
    const auto between =
        game.physics.OverlapBox((lens + seen) / 2, {2 * (kBeside + kComes), 2 * kBeside, far},
                                Facing(seen - lens), {.mask = kPeople});
    around_.between.assign(between.begin(), between.end());
}

// Its colliders may be off, as on a seat.
void ClearView::NoteFollowed(std::vector<Near>& near) const {
    const auto* camera = object->Get<CameraController>();
    if (!camera || !camera->Character()) return;
    const float gone = camera->IsEnabled() ? To : std::max(From - kAtOnce, To);
    for (const Ref<Object>& part : {camera->FadeTransform, camera->DeathAnchor}) {
        if (!part) continue;
        const float away = Distance(object->Position(), part->Position());
        const float girth = away / camera->Character()->WorldScale().y - kGirth;
        Note(near, camera->Character(), Ramp(From, gone, girth));
    }
}

// In the studio everybody is to be seen.
void ClearView::NoteInBetween(std::vector<Near>& near) const {
    if (Game::Instance().layers.IsBeside()) return;
    const auto* camera = object->Get<CameraController>();
    const Object* followed = camera && camera->IsEnabled() ? camera->Character() : nullptr;
    if (!followed) return;
    const Vec3 lens = object->Position(), seen = followed->ToWorld({0, kBreast, 0});
    const Vec3 face = (camera->FadeTransform ? camera->FadeTransform->Position() : seen) +
                      Vec3{0, kFace * followed->WorldScale().y, 0};
    const Object* above = followed->Parent();
    const Object* horse = above && above->Get<CharacterController>() ? above : followed;
    for (const Ref<Collider>& body : around_.between) {
        const auto* animator = body ? body->object->GetAbove<Animator>() : nullptr;
        if (!animator || animator->object->IsBelow(*horse)) continue; // who rides along stays
        if (IsForPhoto() && !HidesFace(*body, lens, face)) continue;
        Note(near, animator->object.Get(), Hides(lens, seen, animator->object->Position()));
    }
}

// Who sits in the same gondola touches nothing, either. The view out of it leads past them. A
// driver's own eyes look straight ahead: who sits beside them is in nobody's way.
void ClearView::NoteRiders(std::vector<Near>& near) const {
    if (Game::Instance().layers.IsBeside()) return;
    const auto* camera = object->Get<CameraController>();
    const bool drives = camera && !camera->IsEnabled();
    const float from = drives ? To : From, to = drives ? 0 : To;
    const Vec3 lens = object->Position();
    const Object* mount = Mount();
    for (const Ref<Object>& rider : around_.riders) {
        if (!rider) continue;
        const float away = Distance(rider->ToWorld({0, kBreast, 0}), lens) - kGirth;
        Note(near, rider.Get(),
             rider == mount ? Ramp(kOverNeck, kBehindNeck, away) : Ramp(from, to, away));
    }
}

// Their arms and wings reach about as far again as their bodies.
void ClearView::NoteBeasts(std::vector<Near>& near) const {
    const auto* camera = object->Get<CameraController>();
    const Object* followed = camera && camera->IsEnabled() ? camera->Character() : nullptr;
    if (!followed) return;
    const Vec3 lens = object->Position(), seen = followed->ToWorld({0, kBreast, 0});
    for (const Ref<Collider>& body : around_.beasts) {
        const auto* animator = body ? body->object->GetAbove<Animator>() : nullptr;
        if (!animator) continue;
        const Bounds box = body->Bounds();
        const float reach = box.Size().x;
        const float isAround = Ramp(reach * kFades, reach * kGone, Distance(box.Center(), lens));
        Note(near, animator->object.Get(),
             std::max(isAround, Hides(lens, seen, box.Center(), reach / (2 * kBeside))));
    }
}

// An open leaf is not solid, so the lens may pass through it. A doorway without a leaf has a
// curtain.
void ClearView::NoteDoors(std::vector<Near>& near) const {
    const Object* followed = Followed();
    const Vec3 lens = object->Position();
    const Vec3 seen = followed ? followed->ToWorld({0, kBreast, 0}) : lens;
    for (const Ref<Collider>& doorway : around_.doorways) {
        if (!doorway) continue;
        Object& place = *doorway->object;
        const auto* door = place.Get<Opening>();
        if (!door) Note(near, &place, Hides(lens, seen, place.Position(), kCurtain));
        if (!door || door->IsShut()) continue;
        for (const Ref<Object>& leaf : {door->DoorL, door->DoorR})
            if (leaf)
                Note(near, leaf.Get(),
                     std::max(Ramp(kDoorFrom, kDoorTo, Away(*leaf, lens)),
                              LeafHides(*leaf, lens, seen)));
    }
}

void ClearView::LateFrame() {
    const Vec3 lens = object->Position();
    std::vector<Near> near;
    LookRound();
    NoteRiders(near); // first the horse, then who sits on it
    NoteFollowed(near);
    NoteInBetween(near);
    NoteBeasts(near);
    NoteDoors(near);
    const Object* mount = Mount();
    for (const Ref<Collider>& body : around_.close)
        if (const auto* animator = body ? body->object->GetAbove<Animator>() : nullptr;
            animator && animator->object != mount)
            Note(near, animator->object.Get(),
                 Ramp(From, To, Distance(body->ClosestPoint(lens), lens)));
    near_ = std::move(near);
    DissolveNear();
}

// Who has gone elsewhere meanwhile is whole again, too, and so is what somebody has put down.
void ClearView::DissolveNear() {
    for (const Ref<MeshRenderer>& part : dissolved_)
        if (part && std::ranges::none_of(near_, [&](const Near& near) {
                return near.figure && part->object->IsBelow(*near.figure);
            }))
            Dissolve(*part, 0);
    dissolved_.clear();
    for (const auto& [figure, share] : near_) {
        if (!figure) continue;
        const auto* animator = figure->Get<Animator>();
        for (MeshRenderer* part : figure->GetAllBelow<MeshRenderer>(Among::All)) {
            const bool isBody = animator && animator->Body == part;
            Dissolve(*part, share, isBody); // nobody's skull shows through their hair
            dissolved_.emplace_back(part);
        }
    }
}

bool ClearView::IsShade(const Object& figure) const {
    constexpr float kHardly = 0.5f;
    return std::ranges::any_of(near_, [&](const Near& near) {
        return near.figure.Get() == &figure && near.share >= kHardly;
    });
}

void ClearView::Disabled() {
    near_.clear();
    DissolveNear();
}
