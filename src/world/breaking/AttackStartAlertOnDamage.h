// Whoever strikes somebody that wears this has its friends to deal with. Its damage event calls
// AlertToObj.
#pragma once

#include "engine/objects/Object.h"

class AttackStartAlertOnDamage : public ComponentOf<AttackStartAlertOnDamage> {
public:
    bool NotifyEnemiesAround = false;
    bool JustOnce = false;
    bool OnceFlag = false;
    std::vector<Ref<Object>> Objs; // they are sent once

    void AlertToObj();
    void AlertInvoke();
    void AlertCol(float radius, int layer); // tells the enemies around

    static inline const std::vector<NamedCall> kCalls = {
        {"AlertToObj", &AttackStartAlertOnDamage::AlertToObj}};

private:
    void SendFriends();
};
