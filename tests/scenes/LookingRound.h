// Takes the player about, turns the view as players do, and notes for how long it loses them.
#pragma once

#include "Sight.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"

class LookingRound {
public:
    explicit LookingRound(Game& game) : game_(game) {}

    void Put(Vec3 at, float yaw) {
        auto& body = *Player().Get<CharacterController>();
        body.SetPosition(at);
        body.SetRotation(Turned({0, yaw, 0}));
        body.StopMovement();
        View().ImmediatePosition();
        Run(0.1f);
        Longest(), Quickest();
    }
    void Run(float seconds) { Turn(0, seconds); }
    void Turn(float degrees, float seconds) {
        for (float t = 0; t < seconds - 1e-3f; t += kFrame) {
            Player().Get<Health>()->Heal(1000); // the fallen are looked at in another way
            const float before = View().object->Angles().y, turn = degrees * kFrame / seconds;
            View().Yaw += turn;
            game_.Advance(kFrame);
            const float turned = WrappedAngle(View().object->Angles().y - before);
            quickest_ = std::max(quickest_, std::abs(turned - turn) / kFrame);
            Note();
        }
    }
    void Note() { // after each frame
        const bool isLost = IsTooNear() || IsFromAbove() || ShareSeen() < 0.25f;
        lost_ = isLost ? lost_ + kFrame : 0;
        longest_ = std::max(longest_, lost_);
    }
    // Seconds without a sight of the player, since it was last asked.
    float Longest() { return lost_ = 0, std::exchange(longest_, 0); }
    // Degrees a second that the picture turned by itself, since it was last asked.
    float Quickest() { return std::exchange(quickest_, 0); }

    static CameraController& View() { return *System().cameras->m_CameraController; }
    static Object& Player() { return *System().m_Character; }

private:
    static constexpr float kFrame = 1 / 30.f;

    static bool IsTooNear() { // half of the figure has dissolved
        return Distance(View().object->Position(), View().FadeTransform->Position()) < 0.75f;
    }
    static bool IsFromAbove() { // little but the crown of the head
        return View().object->Angles().x < 90 && View().object->Angles().x > View().Pitch + 35;
    }
    float ShareSeen() {
        const Object& eye = *View().object;
        const auto& camera = *eye.Get<Camera>();
        const Vec2 pixels = camera.Pixels();
        int seen = 0, all = 0;
        for (const float height : {0.5f, 0.8f, 1.1f, 1.35f})
            for (const float side : {-0.12f, 0.f, 0.12f}) {
                const Vec3 point = Player().Position() + Vec3{0, height, 0} + eye.Right() * side;
                const Vec3 on = camera.ScreenPoint(point);
                const bool isInView =
                    on.z > 0.1f && on.x > 0 && on.y > 0 && on.x < pixels.x && on.y < pixels.y;
                seen += isInView && sight_.IsFree(eye.Position(), point);
                ++all;
            }
        return float(seen) / float(all);
    }

    Game& game_;
    Sight sight_{game_};
    float lost_ = 0, longest_ = 0, quickest_ = 0;
};
