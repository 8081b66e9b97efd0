// Whoever strikes somebody that wears this has its friends to deal with.
#pragma once

#include "engine/objects/Object.h"

class AttackStartAlertOnDamage : public ComponentOf<AttackStartAlertOnDamage> {
public:
    bool NotifyEnemiesAround = false;
    bool JustOnce = false;
    bool OnceFlag = false;
    std::vector<Ref<Object>> Objs; // they are sent once

    void AlertToObj(); // in a moment
    void AlertInvoke();
    void AlertCol(float radius, int layer); // tells the enemies around

    void Enabled() override;
    void Disabled() override;

private:
    void TookDamage(float, Vec3, Vec3, Object*) { AlertToObj(); }
    void SendFriends();
};
