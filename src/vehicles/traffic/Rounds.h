// Keeps a car of the traffic on the road. Whoever has got out for a friend comes back to it, and
// drives on. Where nobody sees it, it begins its round anew, a minute after it got stuck, and
// on the day after somebody took or wrecked it.
#pragma once

#include "engine/objects/Object.h"

class USR_AICar;
class USR_Waypoint;

class Rounds : public ComponentOf<Rounds> {
public:
    Ref<USR_AICar> car;
    Ref<USR_Waypoint> start;

    static const std::vector<NamedCall> kCalls;
    void Started() override;

private:
    void Look();
    void BeginDay();
    bool IsLeftBesideIt() const; // the driver
    bool GetsNowhere();
    bool MayBegin() const;
    void Begin();

    Vec3 at_;          // where it was when it last moved
    double moved_ = 0; // and when
    bool isDue_ = false;
};
