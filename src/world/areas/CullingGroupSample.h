// Holds tiny things, which are only switched on in view of the main camera and near it.
#pragma once

#include "engine/objects/Object.h"

class CullingGroupSample : public ComponentOf<CullingGroupSample> {
public:
    std::vector<Ref<Object>> targets;

    void Frame() override;
};
