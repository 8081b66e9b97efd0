// A loud barbecue on the beach. Those who dance there stand together against whoever spoils it, and
// dance on when they have got up again.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class BeachBBQManager : public ManagerOf<BeachBBQManager, TimedEvent> {
public:
    std::vector<Ref<Object>> HumanTrm;            // points, at most twelve
    std::vector<Ref<Object>> ParasolSet, KusiSet; // stand as they are to stand
    Ref<Object> Festive;                          // light, music and smoke

    void Created() override;

protected:
    const Plan& ItsPlan() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    void Won() override;

private:
    struct Standing {
        Ref<Object> thing;
        Vec3 position;
        Quat rotation;
    };
    void SetUp(const Standing& each);
    void Dance();
    void Shout();
    void DanceOn() { cast.GetUp(); }

    std::vector<Standing> standing_; // parasols and grills, as they were at first
};
