#include "characters/clothes/WearerView.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"

#include <array>

namespace {

constexpr float kAway = 1.4f, kCrown = 0.35f; // in heights of the figure; metres over its head
constexpr float kNearer[] = {1, 0.8f, 0.6f};  // where there is less room
constexpr float kStep = 15;                   // degrees round the figure
constexpr float kBeside = 0.38f;              // of the way from the middle of the picture
constexpr float kSwing = 0.12f;               // seconds

float HeightOf(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    const float head = status && status->Headtrm ? status->Headtrm->Position().y : 0;
    return std::max(head - who.Position().y, 0.5f) + kCrown;
}

// From head to knees, with both arms, and room for the lens itself.
bool IsFree(const Object& who, Vec3 middle, float height, Vec3 lens) {
    const Query query{.mask = Layer::kGround | Layer::Bit(Layer::Player), .ignore = &who};
    const Physics& physics = Game::Instance().physics;
    const Vec3 side = Normalize(Cross({0, 1, 0}, Level(lens - middle))) * (height * 0.2f);
    const Vec3 up{0, height * 0.35f, 0};
    return physics.OverlapSphere(lens, 0.15f, query).empty() &&
           std::ranges::none_of(std::array{up, -up, side, -side}, [&](Vec3 part) {
               return physics.Linecast(lens, middle + part, query).has_value();
           });
}

// The one that is nearest to where one looks from now.
Vec3 FreeLens(const Object& who, Vec3 middle, float height, Vec3 now) {
    const Vec3 way = Normalize(Level(now - middle)) * (height * kAway);
    for (const float near : kNearer)
        for (float turn = 0; turn <= 180; turn += kStep)
            for (const float side : {1.f, -1.f}) {
                const Vec3 lens = middle + Turned({0, side * turn, 0}) * way * near;
                if (IsFree(who, middle, height, lens)) return lens;
            }
    return middle + way * kNearer[2];
}

Vec3 MiddleOf(const Object& who) { return who.Position() + Vec3{0, HeightOf(who) / 2, 0}; }

} // namespace

void WearerView::Show(Object& wearer) {
    CameraController& follower = *System().cameras->m_CameraController;
    const Vec3 middle = MiddleOf(wearer);
    wearer_ = wearer;
    lens_ = FreeLens(wearer, middle, HeightOf(wearer), follower.object->Position());
    follower.Yaw = AnglesOf(Facing(Level(middle - lens_))).y; // it goes on from there
    System().cameras->SeeFace();
}

void WearerView::LateFrame() {
    if (!wearer_) return;
    CameraController& follower = *System().cameras->m_CameraController;
    follower.SetEnabled(false); // whoever closes a window switches it on
    Object& eye = *follower.object;
    const float aside = std::atan(eye.Get<Camera>()->HalfView(kBeside).x) * 180 / kPi;
    const float share = Covered(Game::Instance().time.RealDelta, kSwing);
    eye.SetPosition(Blend(eye.Position(), lens_, share));
    eye.SetRotation(Turned({0, aside, 0}) * Facing(MiddleOf(*wearer_) - eye.Position()));
}
