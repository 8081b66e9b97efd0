// On something loose: the player hears it being knocked about, and later it is cleared away.
#pragma once

#include "engine/objects/Object.h"

class ColliderSound : public ComponentOf<ColliderSound> {
public:
    static const std::vector<NamedCall> kCalls;

    std::string soundfile = "hit1";

    void CollisionEnter(const Collision& collision) override;

private:
    void HoursPass(); // it has been cleared away meanwhile
    void DestroyObj() { object->SetActive(false); }
};
