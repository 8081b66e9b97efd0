/*
 * Moves through the programmes by time and films the current one with a camera of its own into
 * picture_, which the screens share. Watch sets a flag that Frame reads and clears, so a screen
 * must call it in every frame, and filming stops by itself once nobody does. The clock runs on
 * unwatched, but whoever starts watching gets a new look from its beginning.
 */
#include "core/television/Television.h"

#include "core/menus/Warp.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"

namespace {

constexpr int kWide = 480, kHigh = 270; // pixels
constexpr float kRate = 12;             // pictures a second
constexpr float kDetail = 60;           // metres: how far people are seen
constexpr float kGlide = 1.8f;          // metres that the camera moves aside during a look
constexpr float kFaces = 1.7f;          // metres over the ground

const Object* CounterOf(const Programme& programme) { return FindWarpPoint(programme.counter); }

} // namespace

void Television::Created() {
    picture_ = std::make_shared<TextureData>();
    picture_->width = kWide, picture_->height = kHigh;
}

// Without the counter in the world there is nothing to film, and null tells the screens to keep to
// the card.
std::shared_ptr<const TextureData> Television::Picture() const {
    return CounterOf(Now()) ? picture_ : nullptr;
}

void Television::Frame() {
    const bool isWatched = std::exchange(isWatched_, false);
    const bool wasWatched = std::exchange(wasWatched_, isWatched);
    seconds_ += Game::Instance().time.RealDelta;
    if (seconds_ > kLook || (isWatched && !wasWatched)) Next();
    if (isWatched && CounterOf(Now()))
        Film();
    else if (eye_)
        eye_->SetActive(false);
}

void Television::Next() {
    now_ = (now_ + 1) % Programmes().size();
    seconds_ = 0;
}

// It glides past the shop's front.
void Television::Film() {
    // Made only at the first filming and kept from then on. It stays inactive until it has its
    // position and rotation below.
    if (!eye_) {
        eye_ = Game::Instance().world.Add("Television camera");
        eye_->SetActive(false);
        eye_->Add<Camera>([&](Camera& camera) {
            camera.Target = picture_;
            camera.Order = -1; // drawn before the window that shows it
            camera.Rate = kRate;
            camera.DetailDistance = kDetail;
        });
    }
    const Object& counter = *CounterOf(Now());
    // The glide is centred on the programme's own value: with aside at 4, the camera goes from 3.1
    // to 4.9 metres during a look.
    const float aside = Now().aside + kGlide * (seconds_ / kLook - 0.5f);
    const Vec3 front = counter.Position() + counter.Forward() * Now().front;
    const Vec3 from =
        front + counter.Forward() * Now().away + counter.Right() * aside + Vec3{0, Now().up, 0};
    eye_->SetPosition(from);
    // The aim stays on one point above the shop's front while the camera moves, so the view turns
    // slightly.
    eye_->SetRotation(Facing(front + Vec3{0, kFaces, 0} - from));
    eye_->SetActive(true);
}
