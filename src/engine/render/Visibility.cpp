/*
 * Finds out which renderers the cameras see and tells their objects when that changes. A slot is
 * the index of a renderer in both slots_, whose versions tell of changes, and boxes_, which has
 * its place; the renderers of one object are chained through Box::next. Boxes lie in blocks, so
 * that a block wholly in or out of view settles it for its members. Advance places what has moved,
 * looks at the blocks if a view has changed, checks the moved ones singly and tells last. Join and
 * Changed leave the placing to the next Advance, while Leave takes a slot out at once.
 */
#include "engine/render/Visibility.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>

struct Visibility::View {
    Vec3 eye;
    struct Plane {
        // A point is inside if Dot(inwards, point) + offset is not negative. The length of inwards
        // need not be 1, as Seen compares only values that grow with it alike.
        Vec3 inwards;
        float offset;
        bool operator==(const Plane&) const = default;
    };
    std::array<Plane, 6> planes;
    uint32_t layers;
    std::array<float, 32> distance;
    float detail;

    explicit View(const Camera& camera);
    bool operator==(const View&) const = default;
    In Seen(Vec3 center, Vec3 half, const Block& block) const;
};

// block is null until the first Place and again after Leave.
struct Visibility::Box {
    Vec3 center, half;
    Block* block = nullptr;
    uint32_t inBlock = 0;
    uint32_t next = 0; // renderer on the same object
    bool isSeen = false;
};

struct Visibility::Block {
    int layer = 0;
    bool isStatic = false;
    Bounds around; // grows, and begins anew when the block is empty
    std::vector<uint32_t> slots;
    In seen = In::Part;
};

namespace {

constexpr float kBlockSize = 48;

// Height does not count. Floor keeps both sides of 0 apart: x = 10 is in cell 0, x = -10 in cell
// -1, which the mask turns into 0xffffff.
uint64_t KeyOf(Vec3 at, int layer, bool isStatic) {
    const auto cell = [](float x) { return uint64_t(int(std::floor(x / kBlockSize))) & 0xffffff; };
    return cell(at.x) << 40 | cell(at.z) << 16 | uint64_t(layer) << 1 | uint64_t(isStatic);
}

} // namespace

Visibility::View::View(const Camera& camera)
    : eye(camera.object->Position()), layers(camera.LayerMask), distance(camera.LayerDistance),
      detail(camera.DetailDistance) {
    const Vec3 x = camera.object->Right(), y = camera.object->Up(), z = camera.object->Forward();
    const bool isFlat = camera.OrthographicSize > 0;
    const Vec2 half = camera.HalfView(1);
    const auto plane = [&](size_t i, Vec3 inwards, float beside) {
        planes[i] = {inwards, beside - Dot(inwards, eye)};
    };
    // Most of the world is beside the view, so the sides come first.
    const Vec3 sides[] = {x / half.x, -x / half.x, y / half.y, -y / half.y};
    // In perspective the sides open with depth: with half.x = 0.5, a point 10 ahead and 6 to the
    // left gives 10 - 6 / 0.5 = -2 and is outside, at 4 to the left it gives 2. A flat view leaves
    // out depth, and isFlat adds 1 instead.
    for (size_t i = 0; i < 4; ++i) plane(i, isFlat ? sides[i] : z + sides[i], isFlat);
    plane(4, z, -camera.Near);
    plane(5, -z, camera.Far);
}

Visibility::In Visibility::View::Seen(Vec3 center, Vec3 half, const Block& block) const {
    if (!(layers >> block.layer & 1)) return In::None;
    In seen = In::All;
    for (const Plane& plane : planes) {
        const float inside = Dot(plane.inwards, center) + plane.offset;
        // How far the box extends from its center along inwards. Below -reach all of it is
        // outside, from reach on all of it is inside.
        const float reach = Dot(Abs(plane.inwards), half);
        if (inside < -reach) return In::None;
        if (inside < reach) seen = In::Part;
    }
    float far = distance[size_t(block.layer)];
    if (far <= 0 && !block.isStatic) far = detail;
    if (far > 0) {
        const Vec3 away = Abs(center - eye);
        // Nearest point first, then the farthest: centred 60 away along one axis with a half of
        // 15, a box spans 45 to 75, so with far = 50 it is seen in part.
        if (Length(Max(away - half, {})) > far) return In::None;
        if (Length(away + half) > far) seen = In::Part;
    }
    return seen;
}

// Slot 0 is never given out: it means none and ends the chains.
Visibility::Visibility() : slots_(1), boxes_(1) {}
// Stands here because View, Box and Block are complete only in this file.
Visibility::~Visibility() = default;

void Visibility::Advance() {
    TakeMoved();
    if (LookAround())
        for (auto& [key, block] : blocks_) Look(block);
    for (const uint32_t slot : moved_)
        if (const Box& box = boxes_[slot]; box.block)
            Show(slot, Seen(box.center, box.half, *box.block) != In::None);
    moved_.clear();
    Tell();
}

Camera* Visibility::Main() const {
    const auto found = std::ranges::find(cameras_, nullptr, [](Camera* c) { return c->Target; });
    return found == cameras_.end() ? nullptr : *found;
}

Camera* Visibility::Filming() const {
    const auto found = std::ranges::find_if(
        cameras_, [](const Camera* c) { return c->Target && c->OrthographicSize <= 0; });
    return found == cameras_.end() ? nullptr : *found;
}

std::vector<const MeshRenderer*> Visibility::Within(const Bounds& space) const {
    std::vector<const MeshRenderer*> found;
    const auto take = [&](uint32_t slot) {
        const MeshRenderer* renderer = slots_[slot].renderer;
        if (renderer && renderer->WorldBounds().Meets(space)) found.push_back(renderer);
    };
    for (const auto& [key, block] : blocks_)
        if (block.around.Meets(space)) std::ranges::for_each(block.slots, take);
    for (const uint32_t slot : moved_)
        if (!boxes_[slot].block) take(slot); // new since the last look
    return found;
}

void Visibility::Join(MeshRenderer& renderer) {
    if (free_.empty()) {
        free_.push_back(uint32_t(slots_.size()));
        slots_.emplace_back();
        boxes_.emplace_back();
    }
    const uint32_t slot = renderer.place_.slot = free_.back();
    free_.pop_back();
    slots_[slot].renderer = &renderer;
    boxes_[slot] = {};
    const Id id = renderer.object.id();
    if (holders_.size() <= id.index) holders_.resize(id.index * 3 / 2 + 1);
    Holder& holder = holders_[id.index];
    if (holder.told != id.generation) holder.told = 0; // another one had this place before
    boxes_[slot].next = std::exchange(holder.first, slot);
    renderer.object->Watch(Watcher::Picture);
    Changed(renderer);
}

void Visibility::Leave(MeshRenderer& renderer) {
    const uint32_t slot = std::exchange(renderer.place_.slot, 0);
    if (!slot) return;
    uint32_t* at = &holders_[renderer.object.id().index].first;
    while (*at != slot) at = &boxes_[*at].next;
    *at = boxes_[slot].next;
    // While the renderer is still known, as Show writes into it and notes its object for Tell.
    Show(slot, false);
    TakeOut(slot);
    slots_[slot].renderer = nullptr;
    // The count goes on for the next renderer in this slot, so that readers notice the change.
    ++slots_[slot].version;
    free_.push_back(slot);
}

void Visibility::Changed(MeshRenderer& renderer) {
    ++slots_[renderer.place_.slot].version;
    moved_.push_back(renderer.place_.slot);
}

void Visibility::TakeMoved() {
    ++frame_;
    const auto take = [&](Object& object) {
        for (uint32_t slot = holders_[object.id().index].first; slot; slot = boxes_[slot].next) {
            ++slots_[slot].version;
            moved_.push_back(slot);
        }
    };
    Game::Instance().world.TakeMoved(Watcher::Picture, take,
                                     [&](Id object) { return CanWait(object.index); });
    for (const uint32_t slot : moved_)
        if (slots_[slot].renderer) Place(slot);
}

// Most of the town's people walk where nobody looks. They take turns, but for those whose shadows
// may be in sight. Unlike an object's index, the slot does not tell what has been there before.
bool Visibility::CanWait(uint32_t object) const {
    constexpr uint32_t turns = 8;
    constexpr float nearby = 40;
    const uint32_t slot = holders_[object].first;
    // Slot 13 has its turn when frame_ is 3, 11, 19 and so on. What has not been placed yet cannot
    // wait, as it is in no block.
    if ((slot + frame_) % turns == 0 || !slot || !boxes_[slot].block) return false;
    for (uint32_t at = slot; at; at = boxes_[at].next)
        if (boxes_[at].isSeen) return false;
    return std::ranges::all_of(views_, [&](const View& view) {
        const Vec3 away = boxes_[slot].center - view.eye;
        return Dot(away, away) > nearby * nearby;
    });
}

void Visibility::Place(uint32_t slot) {
    const MeshRenderer& renderer = *slots_[slot].renderer;
    const Bounds bounds = renderer.WorldBounds();
    Box& box = boxes_[slot];
    box.center = bounds.Center();
    box.half = bounds.Half();
    const int layer = renderer.object->Layer();
    // Boxes keep pointers to blocks, so blocks_ must not move its elements.
    Block& block = blocks_[KeyOf(box.center, layer, renderer.IsStatic)];
    if (box.block != &block) {
        TakeOut(slot);
        if (block.slots.empty())
            block = {.layer = layer, .isStatic = renderer.IsStatic, .around = bounds};
        box.block = &block;
        box.inBlock = uint32_t(block.slots.size());
        block.slots.push_back(slot);
    }
    block.around = Joined(block.around, bounds);
    block.seen = In::Part; // until its members are looked at again
}

void Visibility::TakeOut(uint32_t slot) {
    Box& box = boxes_[slot];
    if (!box.block) return;
    std::vector<uint32_t>& slots = box.block->slots;
    // The last one fills the gap: taking 7 out of 4, 7, 9 leaves 4, 9, and the box of 9 has to
    // learn its new index 1.
    slots[box.inBlock] = slots.back();
    boxes_[slots.back()].inBlock = box.inBlock;
    slots.pop_back();
    box.block = nullptr;
}

bool Visibility::LookAround() {
    // Views are compared in this order, so cameras that change places count as a change too.
    std::ranges::stable_sort(cameras_, {}, &Camera::Order);
    std::vector<View> views;
    for (const Camera* camera : cameras_) views.emplace_back(*camera);
    const bool hasTurned = views != views_;
    views_ = std::move(views);
    return hasTurned;
}

Visibility::In Visibility::Seen(Vec3 center, Vec3 half, const Block& block) const {
    In seen = In::None;
    // Relies on In rising from None over Part to All. Without cameras nothing is seen.
    for (const View& view : views_) seen = std::max(seen, view.Seen(center, half, block));
    return seen;
}

void Visibility::Look(Block& block) {
    if (block.slots.empty()) return;
    const In seen = Seen(block.around.Center(), block.around.Half(), block);
    // An unchanged All or None still holds for each member, as Place sets Part whenever one is
    // added or moves. Under Part each has its own answer, which may have changed.
    if (seen == block.seen && seen != In::Part) return;
    block.seen = seen;
    for (const uint32_t slot : block.slots) {
        const Box& box = boxes_[slot];
        const bool isSeen =
            seen == In::Part ? Seen(box.center, box.half, block) != In::None : seen == In::All;
        if (isSeen != box.isSeen) Show(slot, isSeen);
    }
}

void Visibility::Show(uint32_t slot, bool isSeen) {
    if (boxes_[slot].isSeen == isSeen) return;
    boxes_[slot].isSeen = isSeen;
    MeshRenderer& renderer = *slots_[slot].renderer;
    renderer.place_.isSeen = isSeen;
    turned_.push_back(renderer.object);
}

// An object is seen while any of its renderers is.
void Visibility::Tell() {
    std::vector<Ref<Component>> telling;
    // Swapped for an empty list, since telling may make others turn. Those are told next time.
    for (const Ref<Object>& turned : std::exchange(turned_, {})) {
        if (!turned) continue;
        Holder& holder = holders_[turned.id().index];
        bool isSeen = false;
        for (uint32_t slot = holder.first; slot; slot = boxes_[slot].next)
            isSeen |= boxes_[slot].isSeen;
        // 0 stands for unseen. Turns that cancel out, or a second renderer coming into sight,
        // leave this as it was, and nobody is told.
        const uint32_t told = isSeen ? turned.id().generation : 0;
        if (holder.told == told) continue;
        holder.told = told;
        // Collected before any is told, as a component may change the list or remove another. A
        // Join in there may also move holders_, so holder is not used after this.
        for (const auto& component : turned->Components())
            if (component->Class().hasSight) telling.emplace_back(*component);
        for (const Ref<Component>& component : std::exchange(telling, {}))
            if (component)
                World::Guarded(*component, isSeen ? "Seen" : "Unseen",
                               [&] { isSeen ? component->Seen() : component->Unseen(); });
    }
}
