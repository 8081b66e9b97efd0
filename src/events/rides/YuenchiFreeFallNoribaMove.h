// The platform of the free-fall tower, as the tower's motion wants it: its gate, and what happens
// to whoever stands below when it comes down.
#pragma once

#include "engine/objects/Object.h"

class CarAttack;

class YuenchiFreeFallNoribaMove : public ComponentOf<YuenchiFreeFallNoribaMove> {
public:
    Ref<Object> NoribaA; // the gate, with its bar
    Ref<CarAttack> m_CarAttack;
    Ref<Object> KeepOut; // puts back whoever gets below, but for the fall

    void AttackSwitch(int bl); // 1: it hurts
    void NoribaClose(int bl);  // 0: shut, 1: open

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Frame() override; // the bar

private:
    float turned_ = 0, wanted_ = 0; // degrees
};
