// What waits in the Momo gang's hideout, a surprise in each room. It is there while the player is.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/Troupe.h"

class MomogumiDungeonManager : public ManagerOf<MomogumiDungeonManager> {
public:
    enum class EventType {
        MakeSagyoin,
        FireON,
        MakeKumiinRocket,
        MakeKumiinKatana,
        MakeTire,
        MakeKumityoSP
    };

    void Fire(EventType event, const std::vector<Vec3>& points);
    void ResetBuilding();

    void Frame() override;
    void Disabled() override;

private:
    Object& MakeMob(const char* who, Vec3 at);
    Routine SpawnEnemies(); // while the boss stands
    void LetOut();          // a character whom the player has left here

    Troupe enemies_, bosses_;
    std::vector<Ref<Object>> robots_;
    std::vector<Vec3> doors_; // from which more of them come
};

// Fires once in a visit.
class MomogumiDungeonEventTrigger : public ComponentOf<MomogumiDungeonEventTrigger, PlayerTrigger> {
public:
    MomogumiDungeonManager::EventType eventType{};
    std::vector<Vec3> Points;        // where they appear
    std::vector<Ref<Object>> Things; // that begin to work
    const char* MesString = "";

    void Entered(Object& player) override;
    void Disabled() override; // the next visitor finds everything as it was

private:
    bool SwitchON = false;
};

// A jet of fire that comes and goes: one can run past.
class FlameJet : public ComponentOf<FlameJet> {
public:
    float Late = 0; // seconds behind the others

    void Frame() override;
};
