/*
 * Counts visitors in HitCnt: each entry opens the door and adds one, each exit takes one off, and
 * at zero CloseBehind shuts it, unless the camera still looks through. As exits can be missed, a
 * timer started by OpenStart runs DoorHitObjCheck, which looks for visitors itself and resets the
 * count if there are none. With ScriptAnimationON the Opening's leaves move and Open keeps their
 * state; an animator, if there is one, is driven beside that through Animate.
 */
#include "world/doors/DoorOpen.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/models/Opening.h"
#include "world/doors/Visitors.h"
#include "world/sound/Earshot.h"

namespace {

constexpr float kSlidingHaste = 100; // of WaitNum
constexpr float kGlances = 0.1f;     // seconds
constexpr float kLongestClosing = 2; // seconds, of an animator's

} // namespace

void DoorOpen::Created() {
    if (const auto* sphere = object->Get<SphereCollider>()) hitCheckRadius = sphere->Radius;
    if (!animator && !ScriptAnimationON) animator = object->GetBelow<Animator>(Among::All);
    if (animator) RestAnimator();
}

bool DoorOpen::Minds(const Collider& other) const { return IsEnabled() && IsVisitor(other); }

void DoorOpen::TriggerEnter(Collider& other) {
    if (Minds(other)) OpenStart(&other);
}

void DoorOpen::TriggerExit(Collider& other) {
    if (!Minds(other)) return;
    // The check may have set the count to 0 already, so a late exit must not take it below.
    HitCnt = std::max(HitCnt - 1, 0);
    if (HitCnt == 0) CloseBehind();
}

// The view follows the player through: a door that shut before it would throw it forward.
bool DoorOpen::IsLookedThrough() const {
    const Camera* camera = Game::Instance().visibility.Main();
    const auto* view = camera ? camera->object->Get<CameraController>() : nullptr;
    if (!object->Get<Opening>() || !view || !view->IsEnabled() || !view->Character()) return false;
    const Vec3 eye = object->ToLocal(camera->object->Position()),
               player = object->ToLocal(view->Character()->Position());
    // The door lies at z = 0, so a product below 0 means that eye and player are on different
    // sides of it.
    if (eye.z * player.z >= 0) return false;
    // The point where the line of sight crosses the door: with the eye at z = -2 and the player at
    // 1 the share is -2 / -3, two thirds of the way, where z is 0.
    const Vec3 between = Blend(eye, player, eye.z / (eye.z - player.z));
    return Length(between) < hitCheckRadius;
}

void DoorOpen::CloseBehind() {
    Cancel(&DoorOpen::CloseBehind);
    // Somebody may have come in while this waited for the view to pass.
    if (HitCnt > 0) return;
    if (IsLookedThrough())
        After(kGlances, &DoorOpen::CloseBehind);
    else
        DoorClose();
}

void DoorOpen::OpenStart(const Collider* opener) {
    ++HitCnt;
    WaitForCheck();
    Animate(true);
    const bool isPlayer = opener && opener->object->tag == "Player";
    // Open is still the old state here, so whoever enters a door already open makes no second
    // sound.
    if (!Open && (isPlayer || !SoundPlayerOnly)) Play(SoundFileName, OpenSound);
    // Without script animation Open stays false, and DoorClose therefore stops after the animator,
    // without a closing sound.
    if (!ScriptAnimationON) return;
    Open = true;
    if (opener) SwingAwayFrom(opener->object->Position());
    if (auto* leaves = object->Get<Opening>()) leaves->MoveTo(true);
}

void DoorOpen::DoorClose() {
    Cancel(&DoorOpen::Check);
    Animate(false);
    if (!std::exchange(Open, false)) return;
    Play(SoundFileNameClose, CloseSound);
    if (auto* leaves = object->Get<Opening>()) leaves->MoveTo(false);
}

void DoorOpen::DoorCloseInstant() {
    Open = false;
    if (auto* leaves = object->Get<Opening>()) leaves->SetOpen(0);
}

bool DoorOpen::DoorHitObjCheck() {
    if (!Game::Instance()
             .physics.OverlapSphere(object->Position(), hitCheckRadius, {.mask = kVisitorLayers})
             .empty()) {
        WaitForCheck();
        return true;
    }
    // Whoever is still counted has left without an exit; with the count kept, CloseBehind would
    // return at once.
    HitCnt = 0;
    CloseBehind();
    return false;
}

void DoorOpen::WaitForCheck() {
    const auto* leaves = object->Get<Opening>();
    const bool slides = leaves && leaves->openType == Opening::OpenType::Slide;
    // Every entry starts the wait anew, so the check does not run in between.
    Cancel(&DoorOpen::Check);
    // With the usual 400, a sliding door is checked after 300 / 60 = 5 seconds and others after
    // about 6.7.
    After((WaitNum - (slides ? kSlidingHaste : 0)) / 60, &DoorOpen::Check);
}

// The left leaf hangs on the side of -x, so that a positive angle takes it to -z.
void DoorOpen::SwingAwayFrom(Vec3 place) {
    auto* leaves = object->Get<Opening>();
    // Only a shut door may change sides, or a leaf half open would swing through its frame. An
    // opener at z = 1 makes the limit positive, one at z = -1 negative.
    if (leaves && leaves->IsShut())
        leaves->RotateLimit = std::copysign(leaves->RotateLimit, object->ToLocal(place).z);
}

void DoorOpen::Animate(bool open) {
    if (!animator || open == animator->IsIn("Open")) return;
    animator->SetEnabled(true);
    animator->CrossFade(open ? "Open" : "Close", 0.1f);
    // A door opened again within 2 seconds of closing would otherwise have its animator switched
    // off on the way.
    Cancel(&DoorOpen::RestAnimator);
    if (!open) After(kLongestClosing, &DoorOpen::RestAnimator);
}

void DoorOpen::RestAnimator() { animator->SetEnabled(false); }

void DoorOpen::Play(const std::string& effect, const std::string& clip) {
    auto* source = object->Get<AudioSource>();
    // Without an audio source the named effect is played instead of the clip.
    if (!source) return PlayWithinEarshot(effect, *object);
    source->Clip = clip;
    if (!clip.empty()) source->Play();
}
