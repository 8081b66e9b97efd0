// A bubble around an invader whom no hit harms for now. Hits bounce off it, and a word says why.
#pragma once

#include "engine/objects/Object.h"

class Shield : public ComponentOf<Shield> {
public:
    const char* News = "invaders.shield"; // to who strikes it in vain

    static bool Protects(const Object& part);

    void Tell(); // once for each bubble

    void Created() override;
    void Frame() override;

private:
    bool IsUp() const;
    void TookDamage(float amount, Vec3 position, Vec3 force, Object* attacker);

    Ref<Object> bubble_;
    bool isTold_ = false;
};
