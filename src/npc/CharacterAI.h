// The mind of somebody who is not being played: it walks routes, takes seats and goes from one job
// of the day to the next. Everybody has one, those who can be played too.
//   ai.Agent_Target = gate;
//   ai.ChangeMoveMode(MoveMode::Goto);
// Subjects of their own take a mind and lie beside it: actions, senses, moods. See npc.md.
#pragma once

#include "characters/clothes/Cloth.h"
#include "npc/CharacterAIState.h"

Room RoomIn(std::string_view title, Room otherwise); // of a job, by a word of its title

class CharacterAI : public ComponentOf<CharacterAI>,
                    public AIJob,
                    public AIRoute,
                    public AIFight,
                    public AIThings,
                    public AIInterruptions,
                    public AIWakeUp,
                    public AIPace,
                    public AIParts {
public:
    static constexpr int kOrder = -5; // after the bridge, before the controllers

    // Modes.
    void ChangeMoveMode(MoveMode movemode); // with all that belongs to leaving and entering one
    struct Movement;                        // a mode: see MoveModes.cpp
    static const Movement kMovements[];
    static bool Knows(MoveMode mode);
    bool CheckComplite(); // a step is done: goes on to what is queued, else to the next entry
    void CheckCompliteInvoke() { CheckComplite(); } // for After
    void StopMove();                                // until it sets out again
    void StopAbilities();
    void StopGestures();
    void Wait();             // here, until told otherwise
    void ActiveCol(bool bl); // false: touches nothing
    void SetSpeed(float spd);
    float PaceAt(float spd) const; // metres a second
    void SetStopDistance(float dist);

    // Ways.
    void ResetPatrol();             // the route begins anew
    void SetRoute(Object& point);   // this point alone, once
    void ReturnToRoute();           // to the point it was on its way to, or else to the end
    void NavMeshStart(Object* trm); // sets out for it
    void NavMeshOFF();
    void MoveWithNavMesh(Vec3 at); // is there at once
    void TrmHosei();               // aside, where several come to one point

    void GetRoomFromAITitle(std::string_view str);
    void SitSeatAuto(bool Instant); // in the room that its job names
    void GoSit(SitObject* seat);
    void SitAtOnce(SitObject* seat);
    SitObject* SeatOf(MoveMode mode); // to which the mode leads; none for other modes

    // Whom it is angry with, or afraid of.
    void AttackerAdd(Object* attacker);
    void AttackerReset();
    Object* GetAttacker() const { return m_Attacker[0].Get(); }
    bool isAttacker() const; // fights
    void ResetAim();         // and goes on with its day

    void CharaView(bool cVisible); // has looks and a body
    void LookHowFar();             // and has them only while the player is near

    // Clothes. False if it wears them already, or does not want to.
    bool ChangeCloth(Cloth ClothType, bool AItimeStop); // picked for it
    bool ResetCloth(bool AItimeStop);                   // its usual ones instead
    bool CanResetCloth() const;
    bool Wear(std::optional<Cloth> cloth); // for now; none: as it came
    std::optional<Cloth> Worn() const;
    bool WearsUniform() const; // or whatever else it came in: it carries its bag

    // As a whole.
    void DeepCopy(const CharacterAI& cai); // does what the other did; its parts stay its own
    void ResetAI(bool ResetSit);           // as it began

    bool IsAlive() const;
    bool IsPlayed() const { return object->tag == "Player"; }
    float Seconds() const; // that one thought stands for

    void BodyChanged();                         // it has another one now
    static const std::vector<NamedCall> kCalls; // mostly of clips: see HeldProps.cpp
    void Created() override;
    void Started() override;
    void Step() override;

private:
    // Thinking.
    int Turn() const;
    bool ThinksSeldom() const; // nobody sees it, and the player lets such people rest
    void StandForTalk();
    void Think();
    void DoRounds();
    bool Move();
    void FollowQueue();
    void GoOnWithDay();

    static const Movement* Find(MoveMode mode);
    void StopAll();
    void LeaveOwnPace(float stopsAt);
    void Hurry(); // to its target
    void KeepOwnPace();

    // Modes that lead somewhere.
    SitObject* SeatInRoom();
    void GoToSeat() { GoSit(SeatOf(isMoveMode)); }
    void GotoHome();

    // Ways.
    void WalkRoute();
    void PatrolStart();
    void SetOut();
    bool WalksStraight() const;
    void GoStraight(float stick);
    bool HasArrived() const;
    bool StepsAside();
    void GoOn();
    void EndRoute();
    void SamePositionCheck();
    void AllMove();

    // The body, while the player is far.
    float BoxSize(Vec3 viewpoint) const;
    void HoldBody();

    bool passesAll_ = false; // touches nothing
    int turn_ = 0;           // as when it last looked how far the player is
};
