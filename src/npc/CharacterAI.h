// The mind of somebody who is not being played: it walks routes, takes seats and goes from one job
// of the day to the next. Everybody has one, those who can be played too.
//   ai.Agent_Target = gate;
//   ai.ChangeMoveMode(MoveMode::Goto);
// Subjects of their own take a mind and lie beside it: actions, senses, fights, moods.
#pragma once

#include "npc/CharacterAIState.h"

class CharacterAI : public ComponentOf<CharacterAI>,
                    public AIJob,
                    public AIRoute,
                    public AIFight,
                    public AIThings,
                    public AIWakeUp,
                    public AIPace,
                    public AIParts {
public:
    // Modes.
    void ChangeMoveMode(MoveMode movemode); // with all that belongs to entering it
    bool CheckComplite(); // a step is done: goes on to what is queued, else to the next entry
    void CheckCompliteInvoke() { CheckComplite(); } // for After
    void StopMove(bool Play);
    void StopAbilities();
    void Wait();        // here, until told otherwise
    void ResetPatrol(); // the route begins anew
    void ActiveCol(bool bl);
    void ActionLoopCheck();
    void SetSpeed(float spd);
    void SetStopDistance(float dist);
    void SitSeatAuto(bool Instant); // in the room that its job names
    void GetRoomFromAITitle(std::string_view str);

    // Walking.
    void NavMeshStart(Object* trm);
    void NavMeshSwitch();
    void NavMeshOFF();
    void NavMeshOFFCheck();
    void NavMeshWarp();
    void MoveWithNavMesh(Vec3 pos);
    void AllMove();
    void Goto();
    void PatrolStart();
    void TrmHosei(); // aside, where several come to one point

    // In sight and out of it.
    void CharaView(bool cVisible);
    void VisibleMesh(bool bl);
    void SetAISkip();
    void AnimeOFF_NoRender();
    void ResetRigidbody();

    // As a whole.
    void StartMethod();
    void DeepCopy(const CharacterAI& cai); // does what the other did; its parts stay its own
    void ResetAI(bool ResetSit);
    void BackUpAI();
    void RestoreAI();
    void HasWeaponCheck();

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Started() override;
    void Enabled() override;
    void Disabled() override;
    void Step() override;
};
