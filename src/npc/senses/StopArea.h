// As long as it is there, whoever walks into it stands still: before a barrier, say. The player
// does as they like, and a rage or a panic minds nothing.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI;

class StopArea : public ComponentOf<StopArea> {
public:
    void Created() override { object->tag = "WalkStop"; }
    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
    void Disabled() override; // of which nobody is told as an exit

protected:
    virtual bool Stops(const Object& /*who*/) const { return true; }

private:
    std::vector<Ref<CharacterAI>> stopped_;
};
