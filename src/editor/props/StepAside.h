// No placed prop or loose thing hides whom the view follows: in play it becomes a shade. In photos
// it is gone where it hides the face, as are the leaves of the town's trees, and else it is whole.
#pragma once

#include "engine/objects/Object.h"

#include <vector>

class StepAside : public ComponentOf<StepAside> {
public:
    static constexpr int kOrder = 102; // after the view has moved

    void LateFrame() override;

private:
    struct Aside {
        Ref<Object> prop;
        float gone = 0;
        bool hides = true;
    };
    void LookRound(Vec3 eye, const Object* seen);

    std::vector<Aside> aside_;
    double looksAt_ = 0; // real seconds
};
