// Takes along every body that stands in its trigger. Where it spins too fast to walk on, whoever
// walks gets off.
#pragma once

#include "engine/objects/Object.h"

class Carrier : public ComponentOf<Carrier> {
public:
    void TriggerStay(Collider& other) override;
    void TriggerExit(Collider& other) override;
    void Frame() override;
    void Step() override;

private:
    struct Rider {
        Ref<Object> body;
        double seen = 0;
        Vec3 place{}; // on the carrier, then
    };
    bool StandsUnseen(const Rider& rider) const;
    bool StepsOff(const Object& body) const;
    template <class Which> void LetOff(Which which);

    std::vector<Rider> riders_;
    Quat before_; // its rotation, a frame ago
    bool isTooFast_ = false;
};
