// What is swung, and fists and feet. While a stroke hits, it hits everything in front of its
// wielder, each thing once. A blow is one stroke or several; it ends with its state.
#pragma once

#include "kit/characters/items/Item.h"

class Collider;
struct Impact;

class MeleeWeapon : public ComponentOf<MeleeWeapon, Item> {
public:
    // One blow: the state that shows it, on the whole body or on its upper half alone.
    struct UseState {
        std::string m_Name;
        bool IsUpperBodyOnly = false;
    };
    using UseGroup = std::vector<UseState>; // blows that follow each other

    float m_DamageAmount = 10;
    float m_ImpactForce = 50;  // newton seconds
    float OriginalImpact = 50; // as it was created
    bool FinalAttackStrongImpact = false;
    bool Initialized = false;
    float m_AttackRate = 2;   // blows a second
    bool m_SingleHit = false; // a stroke hits one thing: the nearest, people first
    float Reach = 1.2f;       // metres from the middle of an adult
    Vec3 Tip;                 // that touches first, in the item
    uint32_t m_AttackLayer = ~0u;
    std::vector<UseGroup> StandingUse, MovingUse;
    std::vector<std::string> m_AttackSound;
    std::string m_DamageEvent;                       // raised on what is hit
    std::string m_DefaultDust, m_DefaultImpactSound; // where the surface has none of its own

    void SetFireSound(std::string aclip);
    void SetImpact(float power) { m_ImpactForce = power; }
    void ResetImpact() { m_ImpactForce = OriginalImpact; }
    void SetDefaultDust(std::string path) { m_DefaultDust = std::move(path); }
    void HitboxCollision(const Collision& collision); // a kick's, for example

    bool TryUse() override;
    void EndUse() override;
    bool IsInUse() const override { return isInUse_; }
    void Strike(bool isOn) override;
    std::string_view StateFor(AnimationLayer layer) override;

    void Created() override;
    void LateFrame() override;

protected:
    virtual void BeforeSwing() {}
    virtual float WindUp() const { return 0; } // seconds more, from the start to the first stroke
    virtual float Damage() const { return m_DamageAmount; }
    virtual float Force() const { return m_ImpactForce; }
    virtual Object* Target() const { return nullptr; } // whom the blow is for; none: anybody
    virtual bool MayHit(const Collider&) const { return true; }
    virtual void ShowHit(const Impact& impact);
    virtual const std::vector<UseGroup>& Groups() const { // to choose from
        return blow_.isMoving ? MovingUse : StandingUse;
    }
    bool IsLastOfGroup() const; // the blow

private:
    void SetPace(float pace) const; // of the state that shows the blow
    bool HoldBack();                // before the first stroke; false: there is none
    void LetGo();
    void Attack(Collider& hit, Vec3 point, Vec3 normal);
    void HitAround();

    struct Blow {
        bool isMoving = false; // in which of the two lists
        size_t group = 0, number = 0;
    };
    const UseState* State() const; // none of what has no states
    void ChooseBlow();

    Blow blow_;
    std::vector<Ref<Object>> victims_; // of this stroke
    double begun_ = -10, letsGo_ = 0, ended_ = -10;
    bool isInUse_ = false, isStriking_ = false, isHeldBack_ = false;
};
