// On a trigger: fetches things while the main camera is inside, so that one set serves many places.
#pragma once

#include "engine/objects/Object.h"

class EnterTriggerObjWarp : public ComponentOf<EnterTriggerObjWarp> {
public:
    std::vector<Ref<Object>> Obj;
    // Where the thing of the same index goes: to its mark or, without one, by the numbers.
    std::vector<Ref<Object>> MoveTrm;
    std::vector<Vec3> MovePos, MoveRotation;
    bool ResetScale = true; // it takes the size of its mark
    bool ReturnOnExit = false;
    std::vector<Ref<Object>> ReturnTrm;

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    bool PutOnMark(size_t index, const std::vector<Ref<Object>>& marks); // false: it has none
};
