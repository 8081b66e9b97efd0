// On the top of a slide: whoever steps into its trigger sits down and slides.
#pragma once

#include "engine/objects/Object.h"

class RigidbodyCharacterController;

class SuberidaiTrigger : public ComponentOf<SuberidaiTrigger> {
public:
    Ref<Object> StartTrm;

    void TriggerEnter(Collider& other) override;

private:
    Routine Slide(Ref<RigidbodyCharacterController> rider);
};
