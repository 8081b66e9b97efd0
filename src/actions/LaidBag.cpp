#include "actions/LaidBag.h"

#include "characters/CharacterMarkers.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "npc/actions/SchoolBag.h"

namespace {

// Behind them, as the lens sees it, if no wall is there.
Vec3 SpotBeside(const Object& wearer, float aside) {
    constexpr float kKnees = 0.4f; // metres
    const Game& game = Game::Instance();
    const Camera* lens = game.visibility.Main();
    if (lens && wearer.ToLocal(lens->object->Position()).x > 0) aside = -aside;
    const Vec3 from = wearer.ToWorld({0, kKnees, 0}), spot{aside, kKnees, 0};
    const bool isWall =
        game.physics.Linecast(from, wearer.ToWorld(spot), {.mask = Layer::kGround}).has_value();
    return {isWall ? -aside : aside, kKnees, 0};
}

} // namespace

void LaidBag::Begin(Object& wearer, float aside) {
    const auto* bag = wearer.GetBelow<Kaban>();
    if (!bag || bag->object->Get<LaidBag>()) return;
    bag->object->Add<LaidBag>([&](LaidBag& laid) {
        laid.wearer_ = wearer;
        laid.spot_ = SpotBeside(wearer, aside);
    });
}

void LaidBag::End(Object& wearer) {
    if (auto* bag = wearer.GetBelow<LaidBag>(Among::All)) bag->Destroy();
}

void LaidBag::Enabled() {
    place_ = object->LocalPosition();
    turn_ = object->LocalRotation();
    LayStrap(*object, Strap::Loose);
}

void LaidBag::LateFrame() { StandBag(*object, wearer_->ToWorld(spot_), wearer_->Rotation()); }

void LaidBag::Disabled() {
    object->SetLocalPose(place_, turn_);
    LayStrap(*object, Strap::Worn);
}
