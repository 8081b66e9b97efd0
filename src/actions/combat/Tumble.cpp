/*
 * Shows that somebody has been knocked over. Show() copies the stars, ties them to the ragdoll and
 * changes the face; from then on LateFrame() turns the stars above the head, makes dust once on
 * landing and destroys the stars when they are no longer due.
 */
#include "actions/combat/Tumble.h"

#include "actions/Die.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/items/Impact.h"

namespace {

constexpr float kLongest = 5;  // seconds: who stays down sleeps from then on, until they sit up
constexpr float kLies = 0.3f;  // metres: hips above the ground
constexpr float kOver = 0.24f; // metres above the head
constexpr Vec3 kCrown{0, 0.12f, 0};
constexpr float kTurns = 300;  // degrees a second
constexpr float kDazed = 3.5f; // seconds

} // namespace

void Tumble::Show(RagdollGenerater& who) {
    Game& game = Game::Instance();
    const Object* stars = game.resources.Find("Effect/Dizzy");
    // Without the template or a head there is nothing to put the stars on, and the face stays as
    // it is, too.
    if (!stars || !who.GetHeadTrm()) return;
    game.world.Copy(*stars, {.position = who.GetHeadTrm()->Position()})
        .Add<Tumble>([&](Tumble& tumble) { tumble.who_ = who; });
    if (auto* status = who.object->Get<CharacterStatus>()) {
        status->SetShapeEyeClose100();
        status->SetShapeAfraidEyeBrows();
        status->SetShapeSadMouth(kDazed);
    }
}

void Tumble::LateFrame() {
    Game& game = Game::Instance();
    seconds_ += game.time.Delta;
    const auto* out = who_ ? who_->object->Get<Die>() : nullptr;
    const bool isDazed = out && out->IsDazed(), lies = who_ && who_->IsHelpless();
    // The five seconds limit lying only; whoever is dazed keeps the stars for longer. If who_ is
    // gone, both conditions are false and this returns before who_ is used below.
    if (!isDazed && (!lies || seconds_ > kLongest)) return object->Destroy();
    object->SetPose(who_->GetHeadTrm()->ToWorld(kCrown) + Vec3{0, kOver, 0},
                    Turned({0, kTurns * seconds_, 0}));
    const Vec3 hips = who_->GetHipTrm()->Position();
    if (hasLanded_) return;
    // The ray is just 0.3 metres long, so it finds no ground while the body is still in the air,
    // and later frames try again.
    const auto ground = game.physics.Raycast(hips, {0, -1, 0}, kLies, {.mask = Layer::kGround});
    if (!ground) return;
    hasLanded_ = true;
    ShowEffect("Effect/Landing", ground->point, {0, 1, 0});
    game.audio.PlayAt("Thump", ground->point);
}
