// Fights as somebody does who has never read how: runs at the nearest foe, and strikes.
#pragma once

#include "Guide.h"
#include "actions/combat/EnemyHitTrigger.h"
#include "events/kit/Troupe.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"

#include <optional>

struct Brawler {
    Game& game;
    float sees = 1000;        // metres: waits for those farther away
    std::optional<Vec3> post; // holds it: whoever comes nearest to it is the first
    float leaps = 1000;       // metres: gets to those farther away at once, as with a jet pack

    // True: all of them are down, and the player is not.
    bool Beat(const std::function<const Troupe&()>& foes, const std::function<bool()>& isWon,
              float seconds) const {
        for (double end = game.time.Now + seconds; game.time.Now < end && !isWon();) {
            if (!System().m_Character->Get<Health>()->IsAlive()) return false;
            Go(NearestOf(foes()));
        }
        game.input.SetAxis("Vertical", 0);
        return isWon();
    }

private:
    static constexpr float kReach = 1.4f; // metres
    static constexpr int kBlow = 12;      // frames

    const Object* NearestOf(const Troupe& foes) const {
        const Object* nearest = nullptr;
        const auto away = [this](const Object& foe) {
            return Distance(foe.Position(), post.value_or(System().m_Character->Position()));
        };
        for (const Ref<Object>& foe : foes.members)
            if (foe && foe->Get<Health>()->IsAlive() && (!nearest || away(*foe) < away(*nearest)))
                nearest = foe.Get();
        return nearest && away(*nearest) < sees ? nearest : nullptr;
    }
    void Go(const Object* foe) const {
        if (foe && Distance(foe->Position(), System().m_Character->Position()) > leaps)
            System().m_Character->Get<CharacterController>()->SetPosition(
                foe->ToWorld({kReach / 2, 0, 0}));
        const Vec3 here = System().m_Character->Position(),
                   way = Level((foe ? foe->Position() : post.value_or(here)) - here);
        const bool isNear = Length(way) < kReach + (foe ? Girth(*foe) : 0);
        if (foe || !isNear)
            System().cameras->m_CameraController->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
        game.input.SetAxis("Vertical", isNear ? 0 : 1);
        if (foe && isNear) game.input.Press("Fire");
        game.Advance(1 / 30.f);
        game.input.Release("Fire");
        for (int i = 1; foe && isNear && i < kBlow; ++i) game.Advance(1 / 30.f);
    }
};
