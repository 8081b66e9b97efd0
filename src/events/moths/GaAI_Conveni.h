// A moth: it rests on a wall, flutters under the ceiling, and lands somewhere else. A slap makes it
// spin and drop.
#pragma once

#include "engine/objects/Object.h"

class Collider;
class Health;

class GaAI_Conveni : public ComponentOf<GaAI_Conveni> {
public:
    enum class MoveMode { Stop, TakeOff, Fly, Landing, Die, None };

    MoveMode isMoveMode = MoveMode::Stop;
    float speed = 1;     // share of the way that it covers in a second
    Ref<Object> GotoPos; // where it flies to
    float CntTime = 0;   // seconds since it last thought of something
    Ref<Collider> Reach; // whoever slaps at it need not aim well
    bool isDie = false;

    void Created() override;
    void Frame() override;

private:
    void Decide();
    void SetOut(MoveMode mode);
    void Fly();
    void Cling(); // to the wall
    void Spin();
    void RigidbodyON();

    Ref<Health> m_Health;
};
