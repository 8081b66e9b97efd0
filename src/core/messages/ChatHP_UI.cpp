#include "core/messages/ChatHP_UI.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Nameless.h"
#include "core/SystemManager.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/ClearView.h"
#include "kit/models/Extent.h"

namespace {

constexpr float kEarshot = 5;      // metres
constexpr float kTimeToRead = 1.5; // seconds that a subtitle needs
constexpr float kFresh = 4;        // seconds, until who passes by has heard it
constexpr float kEarHeight = 1.2f; // metres

bool IsInPicture(const Camera& camera, Vec3 point) {
    const Vec3 at = camera.ScreenPoint(point);
    const Vec2 pixels = Game::Instance().visibility.pixels;
    return at.z > 0 && at.x >= 0 && at.x <= pixels.x && at.y >= 0 && at.y <= pixels.y;
}

// How high above the head's joint whatever is worn there ends.
float TopOf(const Object& head) {
    float top = 0;
    for (const MeshRenderer* part : head.GetAllBelow<MeshRenderer>())
        if (part->IsEnabled()) top = std::max(top, WorldExtentOf(*part).hi.y - head.Position().y);
    return top;
}

// How high above the head the legs of whoever stands on it are in the picture.
float LegsAbove(const Object& speaker, const Object& head, Vec3 up) {
    constexpr float kTurnsOver = 0.3f; // metres from the head up to the hips
    const auto* animator = speaker.Get<Animator>();
    const auto above = [&](HumanBone bone) {
        const Object* part = animator ? animator->Bone(bone) : nullptr;
        return part ? Dot(part->Position() - head.Position(), up) : 0;
    };
    const float hips = above(HumanBone::Hips);
    const float top = std::max({hips, above(HumanBone::LeftFoot), above(HumanBone::RightFoot)});
    return top * Ramp(0, kTurnsOver, hips);
}

// Over a shade before the lens, words would seem to be of whoever stands behind it.
bool IsShade(const Camera& camera, const Object& speaker) {
    const auto* view = camera.object->Get<ClearView>();
    return view && view->IsShade(speaker);
}

} // namespace

void ChatHP_UI::ShowUI(float offsetY, float distance, Object* target) {
    distance_ = distance;
    target_ = target;
    const bool hangsLow = offsetY < 0; // so that what is ahead of the speaker stays free
    offsetY_ = target || hangsLow ? offsetY : std::max(offsetY, TopOf(Anchor()));
    age_ = 0;
    Listen();
}

void ChatHP_UI::Advance(float seconds) {
    if (IsFree()) return;
    ChatVisibleTime -= seconds;
    age_ += seconds;
    Listen();
}

void ChatHP_UI::Listen() {
    isBehindWall_ = false;
    isBehindWall_ = IsHeard() && IsBehindWall();
}

// Sought each time: the speaker may have another body by now.
const Object& ChatHP_UI::Anchor() const {
    if (target_) return *target_;
    const auto* animator = m_Character->Get<Animator>();
    const Object* head = animator ? animator->Bone(HumanBone::Head) : nullptr;
    const auto* status = m_Character->Get<CharacterStatus>();
    if (!head && status) head = status->Headtrm.Get(); // an animal's
    return head ? *head : *m_Character;
}

// Around a giant people speak up from farther away, and its own mouth is high over the ground.
bool ChatHP_UI::IsWithin(float metres) const {
    const Ref<Object>& player = System().m_Character;
    return !IsFree() && m_Character->IsActive() && player &&
           Distance(Anchor().Position(), player->Position()) <=
               metres * std::max(player->LocalScale().y, 1.f);
}

bool ChatHP_UI::IsBehindWall() const {
    const Vec3 ear = System().m_Character->Position() + Vec3{0, kEarHeight, 0};
    return IsWallBetween(ear, Anchor().Position());
}

std::optional<Vec2> ChatHP_UI::Tip() const {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera || isBehindWall_ || !IsWithin(distance_) ||
        !IsInPicture(*camera, Anchor().Position()) || IsShade(*camera, *m_Character))
        return {};
    // Over the head in the picture, even where that stands on its head.
    const Vec3 up = camera->object->Up();
    const float legs = target_ ? 0 : LegsAbove(*m_Character, Anchor(), up);
    const Vec3 tip = camera->ScreenPoint(Anchor().Position() + up * (legs + offsetY_));
    return Vec2{tip.x, tip.y};
}

// Who serves the player is heard on each floor of the shop.
bool ChatHP_UI::IsHeard() const {
    if (!IsWithin(std::max(distance_, kEarshot))) return false;
    const auto* voice = m_Character->Get<ChatEvent>();
    return !isBehindWall_ || (voice && voice->HasGuest());
}

bool ChatHP_UI::IsSubtitle() const {
    return age_ < kFresh && ChatVisibleTime > kTimeToRead && IsHeard() && !Tip();
}

std::optional<float> ChatHP_UI::Life() const {
    const auto* health = m_Character ? m_Character->Get<Health>() : nullptr;
    if (!health || health->m_MaxHealth <= 0 || m_Character->Get<Nameless>()) return {};
    return std::clamp(health->m_CurrentHealth / health->m_MaxHealth, 0.f, 1.f);
}
