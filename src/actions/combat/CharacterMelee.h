// What people strike with. Strong arms, strong legs and some costumes make a blow harder. It turns
// to whomever it is meant for, and steps up to them, a played one from farther off. Others draw
// back first, so that the player can step aside.
#pragma once

#include "actions/combat/Taps.h"
#include "kit/characters/items/MeleeWeapon.h"

class CharacterStatus;

class CharacterMelee : public ComponentOf<CharacterMelee, MeleeWeapon> {
public:
    bool isHideObj = false; // once drawn, it is no longer on the wielder's back

    void SetActive(bool active) override;
    bool TryUse() override;
    void Strike(bool isOn) override;

protected:
    void BeforeSwing() override;
    float WindUp() const override;
    float Damage() const override;
    float Force() const override;
    const std::vector<UseGroup>& Groups() const override;
    Object* Target() const override;
    bool MayHit(const Collider& hit) const override;
    void ShowHit(const Impact& impact) override;

private:
    const CharacterStatus* Status() const; // of the wielder
    bool IsKick() const;
    void FaceTarget(float stepsUpFrom) const;
    bool IsBystander(const Object& who) const; // at the player's fight
    const Object* SparedAhead() const;         // whom a blow would hit; none: there is a foe, too
    bool IsTap();                              // nobody is to be hit yet

    Taps taps_;
    Ref<Object> meant_;    // whom this blow is for
    int strokes_ = 0;      // of this blow
    double foeMeant_ = -9; // seconds: the last blow that was for a foe
};
