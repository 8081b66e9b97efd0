// Two reins that lead from a horse's mouth to its rider's hands, and else to the saddle.
#pragma once

#include "engine/objects/Object.h"

#include <array>

class Bridle : public ComponentOf<Bridle> {
public:
    static constexpr int kOrder = 2020; // once hands are where they are to be

    Ref<Object> Rider;

    void Created() override;
    void LateFrame() override;

private:
    struct Rein {
        Ref<Object> line; // its z leads from the mouth to the other end
        Vec3 onSaddle;    // that end without a hand, in the back's bone
    };
    Vec3 EndOf(const Rein& rein, bool isRight) const;

    Ref<Object> back_;
    std::array<Rein, 2> reins_; // left, right
};
