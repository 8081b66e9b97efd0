// A kick hits with the foot, from OnKickAttackStart to OnKickAttackEnd of its clip.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;
class Collider;

// Notices what is in the foot's way. It keeps to the body, for nobody poses those whom no camera
// sees.
class KickAttackHitCollider : public ComponentOf<KickAttackHitCollider> {
public:
    static void AddTo(CharacterStatus& status);

    void TriggerEnter(Collider& other) override;
    void Created() override;

private:
    Ref<CharacterStatus> m_CharacterStatus;
};

// Ends a kick with its state, also one that something else interrupts.
class KickAttackStartEnd : public ComponentOf<KickAttackStartEnd> {
public:
    void StateEnded(const std::string& state);
    static const std::vector<NamedCall> kCalls;
};
