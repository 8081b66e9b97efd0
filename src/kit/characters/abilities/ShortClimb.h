// Climbs onto something that is too high for a step: with both hands on its edge.
#pragma once

#include "kit/characters/abilities/Ability.h"

#include <optional>

struct RayHit;

class ShortClimb : public ComponentOf<ShortClimb, Ability> {
public:
    float m_MaxHeight = 1.15f; // metres, of an adult
    float m_Seconds = 1;       // for the highest; a lower one takes less
    std::string m_StateName = "climb-up";
    float Afloat = 0; // metres of water above the feet of a swimmer, who reaches up from there

    ShortClimb();
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    bool CanStartAbility(Ability& other) override { return other.IsConcurrentAbility(); }
    bool CanStopAbility() override { return share_ >= 1; }
    bool CanHaveItemEquipped() override { return false; }
    std::string_view GetDestinationState(AnimationLayer layer) override;
    using Ability::CanStartAbility;

private:
    struct Ledge {
        Vec3 edge, top; // where hands and feet go
        Vec3 ahead;
        float highest = 0; // that was in reach
    };
    std::optional<RayHit> FindWall() const;
    bool Find(Ledge& ledge) const;
    void HoldOn(bool on);

    Ledge ledge_;
    Vec3 from_;
    float share_ = 0;
};
