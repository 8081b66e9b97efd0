/*
 * Keeps a Thing for each slot of Visibility and turns changes of slots, told by their versions,
 * into drawings. Static renderers with few vertices go into merged cells, the others stay singles,
 * and a block of the panorama may stand for either. In Advance each cell, single and ensemble gets
 * a Sight, and its likeness answers with what it needs: urgent needs are met at once, the rest
 * become wishes that share a budget of triangles. Changes have to be taken first, bodies gathered
 * before singles are followed, and figures bent last.
 */
#include "engine/render/Things.h"

#include <algorithm>

namespace {

constexpr float kBendDistance = 40; // so near, unseen figures move too: their shadows are seen
constexpr float kLeastPixels = 3;   // nobody misses what is smaller, from corner to corner
constexpr float kLeastPixelsBeyondDoors = 12;               // in a room into which one only looks
constexpr float kShadowsInRooms = 8, kShadowsOutdoors = 25; // metres: up to there people have some
constexpr float kEnsembleFrom = 10;         // metres from which figures are in one piece
constexpr float kSlack = 0.95f;             // metres around a body, for its widest poses
constexpr float kStorey = 20;               // metres around the eye in which rooms keep the sun out
constexpr float kClose = 4;                 // what is so near has all its detail at once
constexpr size_t kTrianglesAFrame = 16'000; // about a millisecond

float DistanceTo(const Bounds& box, Vec3 point) {
    // 0 inside the box. For a box from (0, 0, 0) to (2, 2, 2) the point (5, 1, 6) is 3, 0 and 4
    // off along the axes, so 5 away.
    return Length(Max(Max(box.lo - point, point - box.hi), Vec3{0}));
}

Likeness::Sight SightOf(const Bounds& box, int layer, bool isStatic, float nearDistance,
                        bool isSeen, const Things::Eye& eye) {
    const float own = eye.distance[size_t(layer)];
    float distance = DistanceTo(box, eye.at);
    // The nearer eye sets the distance. If that is the second one, the thing counts as unseen, so
    // that it is not urgent.
    if (const float other = eye.other ? DistanceTo(box, *eye.other) : distance; other < distance) {
        distance = other;
        isSeen = false;
    }
    return {.distance = distance,
            .reach = own > 0    ? own
                     : isStatic ? 1e9f
                                : eye.detail,
            .nearness = std::min({nearDistance, eye.detail, eye.nearness}),
            .size = Length(box.Size()),
            .isSeen = isSeen,
            .isClose = isSeen && distance < kClose,
            .isRoofed = eye.isRoofed,
            .cameras = eye.cameras[size_t(layer)]};
}

// Walls and ceilings keep the light of other storeys and other houses away.
bool IsOnStorey(const Bounds& room, Vec3 eye) {
    return eye.y > room.lo.y && eye.y < room.hi.y && DistanceTo(room, eye) < kStorey;
}

// Without the room for its poses. Of somebody small the middle is left.
Bounds BodyIn(const Bounds& box) {
    const Vec3 middle = box.Center();
    // A side from 0 to 3 shrinks to 0.95 to 2.05. One from 0 to 1 would turn inside out, so both
    // ends stop at 0.5.
    return {Min(box.lo + kSlack, middle), Max(box.hi - kSlack, middle)};
}

Likeness::Sight SightOf(const Merged::Cell& cell, const Things::Eye& eye) {
    const bool isSeen = std::ranges::any_of(cell.members, &MeshRenderer::IsSeen);
    return SightOf(cell.box, cell.key.layer, true, float(cell.key.nearDistance), isSeen, eye);
}

} // namespace

// Land and houses stay: the sun's maps span all that takes shadows, and these would tremble. The
// walls of other rooms may still keep the sun out of this one.
void Things::HideBehindWalls(const Thing& thing, const Outlook& outlook, Likeness::Sight& sight) {
    if (thing.renderer->IsStatic && !thing.isRoom) return;
    sight.isBehindWalls = !outlook.MayBeSeen(thing.isSkinned ? BodyIn(thing.box) : thing.box);
    sight.isShadowSeen &= thing.isRoom || !thing.room || !sight.isBehindWalls;
}

Likeness::Sight Things::SightOf(const Thing& thing, const Eye& eye) const {
    const MeshRenderer& renderer = *thing.renderer;
    Likeness::Sight sight =
        ::SightOf(renderer.NearTo.value_or(thing.box), thing.layer, renderer.IsStatic,
                  renderer.NearDistance, renderer.IsSeen(), eye);
    // The distance above may be that to NearTo. To be close, the thing itself has to be near as
    // well.
    sight.isClose = sight.isClose && DistanceTo(thing.box, eye.at) < kClose;
    sight.isShadowSeen = eye.shadows.MayBeSeen(thing.box);
    if (thing.isSkinned)
        sight.isShadowSeen &= sight.distance < (eye.isRoofed ? kShadowsInRooms : kShadowsOutdoors);
    // For rooms and what is in them. With the eye outdoors, the shadow counts only if the thing
    // itself is seen.
    if (const Bounds* room = thing.isRoom ? &thing.box : thing.room ? &thing.room->box : nullptr)
        sight.isShadowSeen &= IsOnStorey(*room, eye.at) && (eye.isRoofed || sight.isSeen);
    HideBehindWalls(thing, eye.outlook, sight);
    const auto isHiddenFrom = [&](Vec3 at) {
        const Rooms::Room* room = thing.room;
        // With a pixel of 0.001 at one metre, a thing 100 metres away is hidden below 3 * 0.001 *
        // 100 = 0.3 metres, and in a room without the eye below 1.2.
        const float least = room && !room->box.Has(at) ? kLeastPixelsBeyondDoors : kLeastPixels;
        return (room && DistanceTo(room->house, at) >
                            std::min({room->nearness, eye.detail, eye.nearness})) ||
               Length(thing.box.Size()) < least * eye.pixel * DistanceTo(thing.box, at);
    };
    // Hidden if something else is drawn in its place, or if it is missed from neither eye.
    sight.isHidden = (thing.block && thing.block->isShown) || gathered_.contains(&renderer) ||
                     (isHiddenFrom(eye.at) && (!eye.other || isHiddenFrom(*eye.other)));
    return sight;
}

void Things::Advance(const Visibility& world, const Eye& eye) {
    const auto& slots = world.Slots();
    things_.resize(std::max(things_.size(), slots.size()));
    versions_.resize(things_.size());
    for (uint32_t i = 0; i < slots.size(); ++i)
        if (versions_[i] != slots[i].version) {
            versions_[i] = slots[i].version;
            Take(i, slots[i].renderer);
        }
    // Things point to their rooms, so after a change each single looks for its own again.
    if (rooms_.TakeChange())
        for (const uint32_t slot : singles_) FindRoom(things_[slot]);
    merged_.Advance(world);
    const auto distanceTo = [&](const Bounds& box) {
        const float far = DistanceTo(box, eye.at);
        return eye.other ? std::min(far, DistanceTo(box, *eye.other)) : far;
    };
    panorama_.Advance(distanceTo, eye.cameras[0], isIdle_, eye.isPatient);
    for (auto& [key, cell] : merged_.Cells()) {
        Likeness::Sight sight = ::SightOf(cell, eye);
        const Panorama::Block* block = things_[cell.slots.front()].block; // the same for all
        sight.isHidden = block && block->isShown;
        sight.isShadowSeen = eye.shadows.MayBeSeen(cell.box);
        Follow(cell, sight, eye.isPatient);
    }
    // SightOf reads gathered_, so all bodies are gathered before any single is followed. Starting
    // from empty lets parts whose ensemble has fallen apart count for themselves again.
    gathered_.clear();
    for (const uint32_t slot : singles_)
        if (things_[slot].isSkinned) Gather(things_[slot], eye);
    for (const uint32_t slot : singles_) {
        Thing& thing = things_[slot];
        Follow(thing, SightOf(thing, eye), eye.isPatient);
    }
    GrantWishes();
    // After the wishes, so that a drawing made in this frame can take its pose at once.
    for (const uint32_t slot : singles_) Bend(things_[slot], eye.at);
}

void Things::Clear() {
    singles_.clear();
    things_.clear();
    // Without these the next Advance takes every slot in use anew.
    versions_.clear();
    merged_ = {};
    panorama_.Clear();
    rooms_ = {};
}

void Things::Take(uint32_t slot, const MeshRenderer* renderer) {
    if (!renderer || !renderer->Mesh() || !renderer->Mesh()->Triangles()) return Drop(slot);
    Thing& thing = things_[slot];
    // Cells and blocks learn of a member only through Add and Remove, so a move there needs both.
    // A single that looks the same only needs its new matrix.
    const bool hasOnlyMoved = !thing.cell && !thing.block && thing.mesh == renderer->Mesh() &&
                              thing.material == renderer->SharedMaterial() &&
                              thing.shaper == renderer->GetShaper() &&
                              thing.over == renderer->Override().Version();
    if (!hasOnlyMoved) {
        Drop(slot);
        Begin(slot, *renderer);
    }
    thing.renderer = renderer;
    thing.box = renderer->WorldBounds();
    thing.layer = renderer->object->Layer();
    if (!thing.cell) FindRoom(thing);
    thing.likeness.MoveTo(renderer->object->Matrix());
}

// Houses themselves are seen from outside, too.
void Things::FindRoom(Thing& thing) const {
    thing.room = thing.renderer->IsStatic ? nullptr : rooms_.Around(thing.box.Center());
}

void Things::Drop(uint32_t slot) {
    Thing& thing = things_[slot];
    rooms_.Remove(slot);
    if (thing.block) Panorama::Remove(slot, *thing.block);
    // Begin lists a slot in singles_ unless a cell takes it, and a slot that was never begun has
    // no mesh. The pointers are needed up to here, so the Thing is emptied last.
    if (thing.cell)
        merged_.Remove(slot, *thing.cell);
    else if (thing.mesh)
        std::erase(singles_, slot);
    thing = {};
}

// Expects the Thing as Drop leaves it, empty. A static renderer may get both a block and a cell.
// With a cell it is no single and needs no likeness, as the cell has one for all its members.
void Things::Begin(uint32_t slot, const MeshRenderer& renderer) {
    Thing& thing = things_[slot];
    thing.mesh = renderer.Mesh();
    thing.material = renderer.SharedMaterial();
    thing.shaper = renderer.GetShaper();
    thing.over = renderer.Override().Version();
    thing.isSkinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    const bool isStatic = renderer.IsStatic && !thing.isSkinned && !thing.shaper;
    if (isStatic && renderer.Override().IsEmpty() && Panorama::Suits(renderer))
        thing.block = &panorama_.Add(slot, renderer, paints_.Of(thing.material));
    if (isStatic && !renderer.NearTo && renderer.Override().IsEmpty() &&
        thing.mesh->VertexCount() <= Merged::kMostVertices) {
        thing.cell = &merged_.Add(slot, renderer, paints_.Of(thing.material));
        return;
    }
    thing.isRoom = Rooms::IsOne(renderer);
    if (thing.isRoom) rooms_.Add(slot, renderer);
    thing.likeness = Likeness(isStatic);
    thing.likeness.Count(*thing.mesh);
    singles_.push_back(slot);
}

// Meets one need after another until the likeness is content or what is left can wait. T is a
// Thing, a cell or an ensemble, each with its own Draw.
template <class T> void Things::Follow(T& drawn, const Likeness::Sight& sight, bool isPatient) {
    std::optional<Likeness::Need> need = drawn.likeness.Follow(sight);
    for (; need && (need->isUrgent || isPatient); need = drawn.likeness.Follow(sight)) {
        drawn.likeness.Take(need->detail, Draw(drawn, need->detail));
        handedOver_ += need->triangles;
    }
    if (!need) return;
    // Need and sight are copied, but drawn is only referred to: it has to stay where it is until
    // GrantWishes in the same Advance. The answer of the last Follow is dropped, as the next frame
    // asks again.
    wishes_.push_back({sight.distance, need->triangles, [=, this, &drawn] {
                           drawn.likeness.Take(need->detail, Draw(drawn, need->detail));
                           drawn.likeness.Follow(sight);
                       }});
}

// Its parts are drawn one by one until the whole is ready.
void Things::Gather(Thing& body, const Eye& eye) {
    std::unique_ptr<Ensemble>& ensemble = body.ensemble;
    Likeness::Sight sight = SightOf(body, eye);
    const bool isAfar =
        sight.isSeen && sight.distance > kEnsembleFrom && sight.distance <= sight.reach;
    if (!isAfar || (ensemble && !ensemble->IsAsBefore())) ensemble.reset();
    if (isAfar && !ensemble) ensemble = Ensemble::Of(*body.renderer);
    // One that is not worth it is kept all the same, or it would be built again each frame.
    if (!ensemble || !ensemble->IsWorthIt()) return;
    sight.isSeen = false; // there is no hurry
    Follow(*ensemble, sight, eye.isPatient);
    if (ensemble->likeness.Whole())
        for (const Ensemble::Part& part : ensemble->Parts()) gathered_.insert(part.renderer.Get());
}

// One that is larger than a frame's share has a frame to itself.
void Things::GrantWishes() {
    // Urgent drawings have used part of the share already. Of wishes for 9,000, 6,000 and 3,000
    // triangles the first two make 15,000; the third would make 18,000 and has to wait. A first
    // wish for 20,000 is granted if any of the share is left, but then nothing else.
    std::ranges::sort(wishes_, {}, &Wish::distance);
    for (const Wish& wish : wishes_) {
        const bool isFirst = &wish == &wishes_.front() && handedOver_ < kTrianglesAFrame;
        handedOver_ += wish.triangles;
        if (handedOver_ > kTrianglesAFrame && !isFirst) break;
        wish.grant();
    }
    // False even if every wish was granted. Those that were not are dropped here and made again in
    // the next frame, with new distances.
    isIdle_ = wishes_.empty();
    wishes_.clear();
    handedOver_ = 0;
}

void Things::Bend(Thing& thing, Vec3 eye) {
    if (thing.ensemble) thing.ensemble->Bend();
    if (gathered_.contains(thing.renderer)) return;
    Drawing* const drawing = thing.likeness.Whole();
    if (!drawing || (!thing.isSkinned && !thing.shaper)) return;
    const MeshRenderer& renderer = *thing.renderer;
    if (!renderer.IsSeen() && DistanceTo(thing.box, eye) > kBendDistance) return;
    if (thing.isSkinned)
        drawing->Bend(static_cast<const SkinnedMeshRenderer&>(renderer).Skinning());
    if (thing.shaper && !std::ranges::equal(thing.weights, renderer.Shapes())) {
        thing.weights.assign(renderer.Shapes().begin(), renderer.Shapes().end());
        // Starts from the mesh at rest, or the weights would add up from change to change.
        MeshData bent = *thing.mesh;
        thing.shaper->Shape(thing.weights, bent);
        drawing->shape->Update(bent);
    }
}

std::unique_ptr<Drawing> Things::Draw(Thing& thing, Detail detail) {
    const MeshRenderer& renderer = *thing.renderer;
    // Forgets the weights of the old drawing, so that Bend shapes the new one even if they are
    // still the same.
    thing.weights.clear();
    // Bend writes into the shape of a thing with a shaper, so that one is made for it alone.
    auto drawing = std::make_unique<Drawing>(
        engine_, scene_,
        detail == Detail::Coarse ? shapes_.Make(CoarseOf(*thing.mesh))
        : thing.shaper           ? shapes_.Make(*thing.mesh, thing.isSkinned)
                                 : shapes_.Of(thing.mesh, thing.isSkinned),
        paints_.Of(thing.material, renderer.Override()),
        Drawing::Manner{.box = renderer.LocalBounds(),
                        .castsShadow = renderer.CastsShadow,
                        .receivesShadow = renderer.ReceivesShadow,
                        .bones = thing.isSkinned ? SkinnedMeshRenderer::kMaxBones : 0});
    drawing->MoveTo(renderer.object->Matrix());
    return drawing;
}

std::unique_ptr<Drawing> Things::Draw(const Merged::Cell& cell, Detail detail) {
    // The box is that of the cell in the world, and no matrix follows as for a single: the joined
    // mesh is already in its place.
    return std::make_unique<Drawing>(engine_, scene_, shapes_.Make(Merged::Join(cell, detail)),
                                     cell.paint,
                                     Drawing::Manner{.box = cell.box,
                                                     .castsShadow = cell.key.castsShadow,
                                                     .receivesShadow = cell.key.receivesShadow});
}

std::unique_ptr<Drawing> Things::Draw(const Ensemble& ensemble, Detail) {
    // The first part lends the whole its material, box and shadows. Detail makes no difference
    // here.
    const MeshRenderer& body = *ensemble.Parts().front().renderer;
    return std::make_unique<Drawing>(engine_, scene_, shapes_.Make(ensemble.Mesh(), true),
                                     paints_.Of(body.SharedMaterial()),
                                     Drawing::Manner{.box = body.LocalBounds(),
                                                     .castsShadow = body.CastsShadow,
                                                     .receivesShadow = body.ReceivesShadow,
                                                     .bones = ensemble.Bones()});
}
