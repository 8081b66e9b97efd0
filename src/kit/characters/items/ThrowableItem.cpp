/*
 * Carries a throw from the start of the swing to its end. TryUse starts the animation, Strike lets
 * go of the item in the middle of it, and Frame ends the use when the animation is over. isInUse_
 * spans the whole swing, while isInHand_ is off from the release to the end, which keeps a swing
 * to one throw and hides the item in the hand.
 */
#include "kit/characters/items/ThrowableItem.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Events.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

constexpr Vec3 kHand{0.2f, 1.5f, 0.35f}; // of an adult, when it lets go
constexpr float kAhead = 8;              // metres

// How to throw something with this speed so that it comes down there; as far as it goes.
Vec3 ThrowAt(Vec3 from, Vec3 to, float speed, float gravity) {
    const Vec3 way = to - from, level = Level(way);
    const float far = std::max(Length(level), 0.01f), square = speed * speed;
    // With speed 10, gravity 10 and a level way of 8 m this is 3600, and the slope is 40 / 80 =
    // 0.5. Below 0 the goal is out of reach; 0 is taken instead, and it flies towards the goal at
    // full speed.
    const float root = square * square - gravity * (gravity * far * far + 2 * way.y * square);
    // The flatter of the two ways; at the end of its reach there is only one.
    const float slope = (square - std::sqrt(std::max(root, 0.f))) / (gravity * far);
    return Normalize(level / far + Vec3{0, slope, 0}) * speed;
}

} // namespace

bool ThrowableItem::TryUse() {
    if (isInUse_ || !Owner() || !Owner()->Has(*m_ItemType)) return false;
    isInUse_ = true;
    begun_ = Game::Instance().time.Now;
    ShowState();
    EventHub::Execute(*Wielder(), events::OnItemUse);
    return true;
}

void ThrowableItem::Strike(bool isOn) {
    // Spend comes last, so that a call that is not to release anything costs nothing.
    if (!isOn || !isInUse_ || !isInHand_ || !Owner()->Spend(*m_ItemType)) return;
    Game& game = Game::Instance();
    SetInHand(false);
    const Object* original = game.resources.Find(m_ThrownObject);
    if (!original) return;
    Object& wielder = *Wielder();
    const Vec3 from = wielder.ToWorld(kHand);
    Object& thing = game.world.Copy(*original, {.position = from});
    if (auto* body = thing.Get<RigidBody>()) {
        const auto* handler = wielder.Get<ItemHandler>();
        const Vec3 to = handler ? handler->AimPoint(from) : from + wielder.Forward() * kAhead;
        // Gravity points down along y, so its sign is turned: ThrowAt counts on a positive
        // strength and divides by it.
        body->SetVelocity(ThrowAt(from, to, m_ThrowSpeed, -game.physics.Gravity().y));
    }
    if (!m_ThrowSound.empty()) game.audio.PlayAt(m_ThrowSound, from);
    Thrown(thing);
}

void ThrowableItem::SetInHand(bool isInHand) {
    isInHand_ = isInHand;
    for (const auto& part : object->Children()) part->SetActive(isInHand);
}

void ThrowableItem::Frame() {
    if (!isInUse_) return;
    if (isInHand_) TurnToAim();
    if (IsOver(m_ThrowState, begun_)) EndUse();
}

void ThrowableItem::EndUse() {
    if (!isInUse_) return;
    // Cleared before the rest, so that an EndUse that comes in during the unequipping returns at
    // once.
    isInUse_ = false;
    LookAhead();
    SetInHand(true);
    if (!Owner()) return;
    if (!Owner()->Has(*m_ItemType)) Owner()->UnequipCurrentItem();
    ShowState();
    EventHub::Execute(*Wielder(), events::OnItemStopUse);
}

std::string_view ThrowableItem::StateFor(AnimationLayer layer) {
    if (!isInUse_) return Item::StateFor(layer);
    return layer == AnimationLayer::UpperBody ? std::string_view(m_ThrowState) : std::string_view();
}
