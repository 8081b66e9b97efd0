// Where steam rises, as widely as the object is scaled.
#pragma once

#include "engine/objects/Object.h"

class YugePos : public ComponentOf<YugePos> {
public:
    bool AutoMake = false;
    bool YugeFuro = false; // of a bath

    void Started() override;
};
