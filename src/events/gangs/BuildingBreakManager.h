// Whoever tears down a building has its workers at their heels. One stands at the foot of the Momo
// gang's tower: they answer with foam rockets, and their boss looks on from the roof.
#pragma once

#include "core/Manager.h"
#include "events/kit/Troupe.h"

class BuildingBreakManager : public ManagerOf<BuildingBreakManager> {
public:
    static constexpr int MomogumiMax = 20; // of the gang, standing

    bool MomogumiShowed = false; // has begun: again only if it was not won
    bool IsBossBeaten = false;

    void StartEvent(const std::vector<Ref<Object>>& points); // workers come
    void MomogumiVisible();

    static const std::vector<NamedCall> kCalls;
    void Frame() override;

private:
    Routine AttackFromTower();
    Object& MakeMob(const char* who, Object& at);
    void DestroySagyoinInvoke();
    void DestroyMob();
    void ReceiveOnRoof();
    void LetPlayerGetUp();
    void TellTask();
    void GoHome(); // in the night, unless they fight

    Troupe workers_, gang_, boss_;
    bool isOnRoof_ = false; // the player, with him
    bool isPlayerDown_ = false;
    bool hasTask_ = false;       // the player was told to beat him
    double celebratesUntil_ = 0; // second of the game
};

// On a building that falls apart.
class DemolitionSite : public ComponentOf<DemolitionSite> {
public:
    std::vector<Ref<Object>> Points; // from which workers come
    bool IsOfMomogumi = false;

    static const std::vector<NamedCall> kCalls;

private:
    void HouseBroke();
    void SendWorkers();
    void SendGang() { BuildingBreakManager::Instance()->MomogumiVisible(); }
};
