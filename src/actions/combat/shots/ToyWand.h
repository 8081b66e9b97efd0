// A magic stick, which may do good, too.
#pragma once

#include "kit/characters/items/MagicItem.h"

class ToyWand : public ComponentOf<ToyWand, MagicItem> {
public:
    bool Heal = false;              // friends, by m_DamageAmount
    bool CastSoundOnce = false;     // in each use
    bool CastSoundDontStop = false; // that of the stick's own source goes on after the use
    int CastCount = 0;              // sounds of this use

    void EndUse() override;

protected:
    void Affect(Health& health, Vec3 point) override;
    void PlaySound() override;

private:
    bool IsFriend(const Object& who) const;
};
