// No placed prop stands in photos before whoever they are of, as no leaves of the town's trees do.
#pragma once

#include "engine/objects/Object.h"

#include <vector>

class StepAside : public ComponentOf<StepAside> {
public:
    static constexpr int kOrder = 102; // after the view has moved

    void LateFrame() override;

private:
    std::vector<Ref<Object>> aside_;
};
