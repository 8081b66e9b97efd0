/*
 * Points arrows at those who have struck the player from out of view. Watch keeps the damage
 * handler registered with whoever is played now, and TookDamage notes the attacker and a time in
 * one of three slots. Fill counts these times down and turns, places and fades the arrows, so a
 * blow shows at the next Fill.
 */
#include "core/hud/CanvasBlows.h"

#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/Events.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr float kShown = 1.5f, kFades = 0.5f; // seconds
constexpr float kArrow = 64;
constexpr Vec2 kRound{300, 230}; // units around the middle
constexpr float kPicture = 0.8f; // half of its width, a metre before the eye
constexpr float kBeside = 0.4f;  // metres

// Whoever comes between the player and the eye fades away.
bool IsSeen(const Object& eye, Vec3 player, Vec3 who) {
    const Vec3 at = eye.ToLocal(who);
    // Ten metres ahead, up to 8 aside is in view; behind the eye the first test always fails. With
    // the player 3 metres ahead, whoever is nearer than 2.6 counts as unseen.
    return std::abs(at.x) < at.z * kPicture && at.z > eye.ToLocal(player).z - kBeside;
}

// In units, from the middle of the picture.
float AsideOf(const Object& eye, Vec3 player) {
    const Vec3 at = eye.ToLocal(player);
    // A metre aside at 5 metres ahead is 1 / (5 * 0.8), a quarter of half the width. Close to the
    // eye or behind it, the division would give huge or reversed values.
    return at.z > kBeside ? at.x / (at.z * kPicture) * kUnits.x / 2 : 0;
}

} // namespace

void CanvasBlows::Lay(Widget& sheet) {
    for (Blow& blow : blows_)
        blow.arrow = Named("blow", sheet.Add<Text>(Place{kCenter, {}, {kFit, kFit}, kCenter},
                                                   AsText(Icon::Up),
                                                   Ink{kArrow, theme.red.bottom, theme.white}));
}

void CanvasBlows::Watch(Object* player) {
    // Fill calls this each time; without the test the handler would be registered again and again.
    if (watched_ == player) return;
    if (watched_)
        EventHub::Unregister(*watched_, events::OnHealthDamageDetails, *this,
                             &CanvasBlows::TookDamage);
    watched_ = player;
    if (player)
        EventHub::Register(*player, events::OnHealthDamageDetails, *this, &CanvasBlows::TookDamage);
}

// The oldest one makes room.
void CanvasBlows::TookDamage(float, Vec3, Vec3, Object* attacker) {
    if (!attacker || watched_ == attacker) return;
    const auto known =
        std::ranges::find(blows_, attacker, [](const Blow& b) { return b.by.Get(); });
    // Someone who strikes again renews their own arrow. Otherwise the least time left goes first:
    // of 0.9, -2 and 0.3 it is -2, so spent slots are used before an arrow still showing.
    Blow& blow =
        known != blows_.end() ? *known : *std::ranges::min_element(blows_, {}, &Blow::left);
    blow.by = *attacker;
    blow.left = kShown;
}

void CanvasBlows::Fill() {
    Watch(System().m_Character.Get());
    const Camera* camera = Game::Instance().visibility.Main();
    const float aside = camera && watched_ ? AsideOf(*camera->object, watched_->Position()) : 0;
    for (Blow& blow : blows_) {
        blow.left -= Game::Instance().time.Delta;
        // Tested anew each time: an arrow hides when the attacker comes into view and returns if
        // they leave it before the time is up.
        blow.arrow->active = camera && watched_ && blow.left > 0 && blow.by &&
                             !IsSeen(*camera->object, watched_->Position(), blow.by->Position());
        if (!blow.arrow->active) continue;
        const Vec3 way = blow.by->Position() - watched_->Position();
        const Vec3 ahead = Normalize(Level(camera->object->Forward()));
        // Zero is straight ahead of the camera and positive is to the right: someone directly to
        // the right gives 90 degrees and an offset of (300, 0), before the shift to the player.
        const float angle = std::atan2(way.x * ahead.z - way.z * ahead.x, Dot(way, ahead));
        blow.arrow->angle = angle / Rad(1);
        blow.arrow->place.offset = Vec2{std::sin(angle), std::cos(angle)} * kRound + Vec2{aside, 0};
        // Full for the first second, then fading: 0.25 seconds left give a half.
        blow.arrow->opacity = std::min(blow.left / kFades, 1.f);
    }
}
