// A horse that knows its way round the paddock: whoever cannot lead it is carried about.
#pragma once

#include "engine/objects/Object.h"

class CarriesPupils : public ComponentOf<CarriesPupils> {
public:
    std::vector<Ref<Object>> Rounds;

    void Frame() override;

private:
    size_t next_ = 0;
};
