#include "conversation/TalkView.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/choices/SentakuManager.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "kit/Layers.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/ClearView.h"

namespace {

constexpr float kAway = 1.2f, kOverFace = 0.06f; // metres, for the usual size
constexpr float kBeside = 24;                    // degrees, from the middle of the picture
constexpr float kInNarrow = 0.56f;               // of half its width, where that sees less
constexpr float kTurnsHead = 50;                 // degrees, to the player
constexpr float kSwing = 0.12f;                  // seconds
// Degrees from where the partner looks, and how near. In a group the lens rather comes closer than
// it looks at somebody's ear.
constexpr struct {
    float angle, near = 1;
} kSides[] = {{35}, {-35}, {35, 0.65f}, {-35, 0.65f}, {10, 0.65f}, {70}, {-70}, {110}, {-110}};

// Giants are seen from further away.
float SizeOf(const Object& who) { return std::max(who.WorldScale().y, 1.f); }

Vec3 FaceOf(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    return (status && status->Headtrm ? *status->Headtrm : who).Position() +
           Vec3{0, kOverFace * SizeOf(who), 0};
}

float Beside(const Camera& eye) {
    return std::min(kBeside, std::atan(kInNarrow * eye.HalfView(1).x) * 180 / kPi);
}

bool IsFree(Vec3 face, Vec3 lens, const Object& partner) {
    const Query query{.mask = Layer::kGround | Layer::Bit(Layer::Player), .ignore = &partner};
    return !Game::Instance().physics.Linecast(face, lens, query);
}

} // namespace

void TalkView::Show(const Object& partner) {
    partner_ = partner;
    SetEnabled(true);
}

// The player is to stand on the right, too: behind the window.
Vec3 TalkView::Lens(Vec3 face) const {
    const Vec3 body = Level(partner_->Forward()), player = System().m_Character->Position() - face;
    const float round = WrappedAngle(AnglesOf(Facing(Level(player))).y - partner_->Angles().y);
    const Vec3 ahead = Turned({0, std::clamp(round, -kTurnsHead, kTurnsHead), 0}) * body;
    const float side = round > 0 ? -1 : 1, away = kAway * SizeOf(*partner_);
    for (const auto& [angle, near] : kSides) {
        const Vec3 lens = face + Turned({0, angle * side, 0}) * ahead * (away * near);
        if (IsFree(face, lens, *partner_)) return lens;
    }
    return face + ahead * away;
}

void TalkView::LateFrame() {
    const bool isOver = !partner_ || !SentakuManager::IsAsking();
    CameraController& follower = *System().cameras->m_CameraController;
    Object& eye = *follower.object;
    if (auto* view = eye.Get<ClearView>()) view->Portrayed = isOver ? nullptr : partner_.Get();
    if (isOver) return SetEnabled(false);
    follower.SetEnabled(false); // whoever closes a window switches it on
    const Vec3 face = FaceOf(*partner_), lens = Lens(face);
    const float share = Covered(Game::Instance().time.RealDelta, kSwing);
    eye.SetPosition(Blend(eye.Position(), lens, share));
    eye.SetRotation(Turned({0, Beside(*eye.Get<Camera>()), 0}) * Facing(face - eye.Position()));
}
