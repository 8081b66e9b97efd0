// Officers come when somebody makes trouble: those of the town, and help for them when one is down.
#pragma once

#include "core/Manager.h"
#include "engine/time/Routine.h"

class CharacterAI;

class PoliceManager : public ManagerOf<PoliceManager> {
public:
    Ref<Object> PoliceParent;              // of the officers on call
    Ref<Object> RunawayPoint_Mizuumi;      // a refuge at the lake
    int PoliceCntMax = 4, PoliceCnt = 4;   // at the last one of the day nobody comes any more
    int PolicePoolCnt = 0, PoolMax = 3;    // how often officers were called up
    std::vector<Ref<Object>> PoliceObjs;   // who were; they are the first to come again
    Ref<Object> Attacker;                  // of the last one who went down
    std::vector<Ref<Object>> PatoCars;     // those that are switched off wait to be sent
    std::vector<Ref<Object>> PatoCarHomes; // a car for each

    // Sends the town's officers after somebody; near: those around the player alone. False: nobody
    // can come.
    bool KeikanChase(bool near, Object* attacker);
    void TakeReport(const CharacterAI& victim, bool near);
    void PoliceDie(Object* attacker); // one of them is down
    static void ChangeChaseMode(Object& officer, Object& attacker);
    void GetPatoCarsReady();                          // made when they are first needed
    void GoOnFoot(Object& officer, Object* attacker); // whose car is a wreck
    void CallOff(const Object& forgiven);             // once no officer is angry any more
    std::vector<Object*> CarsAfter(const Object& prey) const;
    void ResetPoliceMaxCnt() { PoliceCnt = PoliceCntMax; }
    void ClearPolice(); // those off duty, and the fallen of whom the player is far
    void BeginDay();

    void Started() override;

    static const std::vector<NamedCall> kCalls;

private:
    bool AreAngryWith(const Object& who) const; // officers on foot
    void Watch();
    void Dismiss(bool isSeen); // also those whom the player sees
    void DismissAll() { Dismiss(true); }
    void HoursPass();
    void TellEnd();
    bool PatoCarMake(Object& attacker, const std::string& from);
    static void RepairPatoCar(Object& car);
    bool CallBack(const std::string& from);
    Routine StartPoliceMake(std::string from);
    void MakeOfficer(const char* who, Object& point);

    Ref<Object> chased_; // who is played, while the police are after them
};
