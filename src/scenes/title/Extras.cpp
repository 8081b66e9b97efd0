/*
 * Moves and poses the figures of the title scenes and fits the camera's view to the window.
 * Started picks clips and speeds, and Frame does the work that goes on: walking a line, watching
 * the chosen slot, widening the view.
 */
#include "scenes/title/Extras.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"

namespace {

constexpr float kWalks = 1.25f, kJogs = 2.8f; // metres a second
constexpr float kWavesEach = 4.5f;            // seconds
constexpr float kView = 40;                   // degrees, from bottom to top
constexpr float kAside = 0.48f;               // metres that are seen to each side, a metre away

} // namespace

void SchoolGoer::Started() {
    // Any clip other than "walk" goes at jogging speed.
    speed_ = Clip == "walk" ? kWalks : kJogs;
    for (Animator* body : object->GetAllBelow<Animator>()) {
        body->Play(Clip, Game::Instance().random.Unit());
        // Steps keep up with the ground: a body half as large has to play its clip twice as fast
        // for the same speed.
        body->SetSpeed(AnimationLayer::Base, speed_ / (body->Pace() * body->BodySize));
    }
}

void SchoolGoer::Frame() {
    // At 1 the share wraps and the figure starts again at From. From and To must differ, since
    // their distance is the divisor.
    Share = std::fmod(Share + speed_ * Game::Instance().time.Delta / Length(To - From), 1.f);
    object->SetLocalPose(Blend(From, To, Share), Facing(To - From));
    // Up the steps to the door.
    const Vec3 above = object->Position() + Vec3{0, 1.5f, 0};
    // The ray reaches from 1.5 m above the feet to 0.5 m below them; without a hit the figure
    // keeps the height of its line.
    if (const auto ground = Game::Instance().physics.Raycast(above, {0, -1, 0}, 2))
        object->SetPosition(ground->point);
}

const std::vector<NamedCall> Waver::kCalls = {{"BodyChanged", &Waver::BodyChanged}};

void Waver::Started() {
    Animator& body = *object->Get<Animator>();
    body.Play("idle", Game::Instance().random.Unit());
    Smile();
    Every(First, kWavesEach, &Waver::Wave);
}

// A helmet may hide the face.
void Waver::Smile() {
    if (auto* face = object->Below("face")->Get<MeshRenderer>()) face->SetShape("MouthSmile", 70);
}
void Waver::Wave() { object->Get<Animator>()->CrossFade("byebye"); }

void SlotWatcher::Frame() {
    const int slot = SettingManager::Chosen().Slot;
    // The old slot comes back as the new one is stored, so one change makes one call.
    if (std::exchange(slot_, slot) != slot) OnChange(slot);
}

void WideView::Frame() {
    Camera& eye = *object->Get<Camera>();
    const Vec2 pixels = eye.Pixels();
    // A window of 800 by 1600 gives atan(0.96), about 43.8 degrees, so the view opens to 87.7; at
    // 1600 by 900 it would be about 30, and kView wins. The 1 guards against a width of zero.
    const float up = std::atan(kAside * pixels.y / std::max(pixels.x, 1.f));
    eye.FieldOfView = std::max(kView, 2 * up * 180 / kPi);
}
