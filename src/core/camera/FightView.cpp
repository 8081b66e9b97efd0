#include "core/camera/FightView.h"

#include "actions/combat/EnemyHitTrigger.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"

#include <algorithm>

namespace {

constexpr float kNear = 3, kPatience = 0.5f; // metres, seconds
constexpr float kAside = 35;                 // degrees from the way to the foe
constexpr float kTurns = 80;                 // degrees a second
constexpr const char* kBeside = "Beside Giant";
constexpr float kWide = 1.2f;                    // metres from its middle to its side
constexpr float kRoomBehind = 4;                 // metres, for the view
constexpr float kMeets = 6, kLeaves = 10;        // metres from its side
constexpr float kGiant = 1.4f, kUpAtGiant = -14; // times as big; degrees: its face is to be seen

// Whoever aims looks where they want to shoot.
bool Aims(const Object& player) {
    const auto* hands = player.Get<Inventory>();
    const Item* item = hands ? hands->GetCurrentItem() : nullptr;
    return item && item->m_CanAim;
}

} // namespace

// Farther away than a moment ago it still counts, and so does its wreck.
const Object* FightView::GiantBeside(const Object& player, bool wasThere) {
    const auto* battles = Battles::Instance();
    if (!battles) return nullptr;
    const auto giant = std::ranges::find_if(battles->EnemyObjs, [&](const Ref<Object>& foe) {
        const auto* health = foe ? foe->Get<Health>() : nullptr; // treasures and exits have none
        const float girth = health ? Girth(*foe) : 0;
        return girth > kWide && foe->IsActive() &&
               Distance(foe->Position(), player.Position()) < girth + (wasThere ? kLeaves : kMeets);
    });
    return giant == battles->EnemyObjs.end() ? nullptr : giant->Get();
}

// Behind the player it would be all around the lens. When it rushes over the player, it is there
// for a moment only.
void FightView::LookAtGiant(CameraController& view, const Object& player, const Object& giant) {
    const Vec3 way = Level(giant.Position() - player.Position());
    const bool hasRoom = !Game::Instance().physics.Raycast(
        player.ToWorld({0, 1, 0}), Normalize(-way), kRoomBehind, {.mask = Layer::kGround});
    if (Length(way) < Girth(giant) || !hasRoom) return;
    const float step = kTurns * Game::Instance().time.Delta;
    const float aside = WrappedAngle(view.Yaw - std::atan2(way.x, way.z) / Rad(1));
    view.Yaw += std::clamp(std::clamp(aside, -kAside, kAside) - aside, -step, step);
}

void FightView::Advance(CameraController& view) {
    const Game& game = Game::Instance();
    const auto* battles = Battles::Instance();
    const Object* player = System().m_Character.Get();
    if (!battles || !player) return;
    const bool wasBack = view.IsIn(kBeside);
    const Object* giant = GiantBeside(*player, wasBack);
    if (wasBack != bool(giant)) view.ChangeState(kBeside, giant);
    constexpr const char* kPlayers[] = {"Mouse X", "Horizontal", "Vertical"}; // looks and ways
    const bool isLeft =
        std::ranges::all_of(kPlayers, [&](const char* axis) { return game.input.Axis(axis) == 0; });
    stillFor_ = isLeft ? stillFor_ + game.time.Delta : 0;
    if (stillFor_ < kPatience || Aims(*player)) return;
    if (giant) return LookAtGiant(view, *player, *giant);
    const Object* foe = battles->FoeWithin(kNear);
    if (!foe) return;
    const Vec3 way = foe->Position() - player->Position();
    const float step = kTurns * game.time.Delta;
    if (foe->WorldScale().y > kGiant)
        view.Pitch += std::clamp(kUpAtGiant - view.Pitch, -step, step);
    const float aside = WrappedAngle(view.Yaw - std::atan2(way.x, way.z) / Rad(1));
    if (std::abs(aside) >= kAside) return; // both are to be seen, or the player runs away
    // The figure stands left of the middle: there is more room to its right.
    const float goal = aside > kAside / 2 ? kAside : -kAside;
    view.Yaw += std::clamp(goal - aside, -step, step);
}
