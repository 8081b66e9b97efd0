/*
 * Moves the listed objects when the main camera comes in and, if ReturnOnExit is set, puts them on
 * their return marks when it leaves. Lists may be shorter than Obj: what they don't reach is left
 * out.
 */
#include "world/areas/EnterTriggerObjWarp.h"

#include "kit/characters/camera/Noticed.h"

void EnterTriggerObjWarp::TriggerEnter(Collider& other) {
    if (!IsMainCamera(other)) return;
    for (size_t i = 0; i < Obj.size(); ++i) {
        // PutOnMark already moves the object while it is being asked, so the numbers below only
        // serve one without a mark.
        if (!Obj[i] || PutOnMark(i, MoveTrm)) continue;
        if (i < MovePos.size()) Obj[i]->SetPosition(MovePos[i]);
        if (i < MoveRotation.size()) Obj[i]->SetAngles(MoveRotation[i]);
    }
}

void EnterTriggerObjWarp::TriggerExit(Collider& other) {
    if (!ReturnOnExit || !IsMainCamera(other)) return;
    for (size_t i = 0; i < Obj.size(); ++i)
        if (Obj[i]) PutOnMark(i, ReturnTrm);
}

// Obj[index] must not be empty; both callers look first.
bool EnterTriggerObjWarp::PutOnMark(size_t index, const std::vector<Ref<Object>>& marks) {
    if (index >= marks.size() || !marks[index]) return false;
    const Object& mark = *marks[index];
    Obj[index]->SetPose(mark.Position(), mark.Rotation());
    if (ResetScale) Obj[index]->SetLocalScale(mark.LocalScale());
    return true;
}
