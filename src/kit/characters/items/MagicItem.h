// A wand: as long as it is used, its magic reaches whoever it points at.
#pragma once

#include "kit/characters/items/Item.h"

class Health;

class MagicItem : public ComponentOf<MagicItem, Item> {
public:
    float m_DamageAmount = 10;
    float m_CastRate = 2;   // casts a second
    float m_CastRange = 12; // metres
    std::string m_CastState = "wand-purify", m_CastSound, m_CastEffect;
    bool m_IsContinuous = false; // goes on while the button is held

    bool TryUse() override;
    void TryStopUse() override { isHeld_ = false; }
    void EndUse() override;
    bool IsInUse() const override { return isInUse_; }
    std::string_view StateFor(AnimationLayer layer) override;

    void Frame() override;

protected:
    virtual void DoCast();
    virtual void Affect(Health& health, Vec3 point);
    virtual void PlaySound();

private:
    bool isInUse_ = false, isHeld_ = false;
    double castAt_ = -10;
};
