// What a mind remembers, a struct for each subject. CharacterAI holds them all.
#pragma once

#include "characters/clothes/Cloth.h"
#include "engine/objects/Object.h"
#include "npc/Modes.h"

#include <array>
#include <optional>

class Animator;
class CharacterAI_Time;
class CharacterIK;
class CharacterStatus;
class ChatEvent;
class GenericAnime;
class Health;
class IsRendered;
class LookAtIK;
class NavAgent;
class RagdollGenerater;
class RigidbodyCharacterController;
class Sit;
class SitObject;
class Sleep;
class SleepObject;

// What it does now, and what comes next. A timetable entry sets most of it.
struct AIJob {
    Room isRoom = Room::None; // of the entry, by its title
    std::string AItitle;
    PurposeMode isPurposeMode = PurposeMode::Student;
    PurposeMode PurposeModeOriginal = PurposeMode::None; // to return to; None: keeps the other
    MoveMode isMoveMode = MoveMode::None, nextMoveMode = MoveMode::None;
    MoveMode MoveModeOriginal = MoveMode::None; // that it began with
    ActionMode isActionMode = ActionMode::None, nextActionMode = ActionMode::None;
    std::string PlayAnimeStateName;
    bool CompliteNext = true;
    std::vector<std::string> chatstr; // keys of chat texts
    float chatDistance = 4;
    int ChatCnt = 0;    // lines said
    float ChatWait = 0; // seconds until the next one
    std::vector<Ref<Object>> SceneObjects;
    bool WaitMode = false;    // was told to wait here
    bool isSleepDiss = false; // has gone home for the night
    bool SkipStart = true;    // its first entry puts it where that begins
};

// Where it goes.
struct AIRoute {
    Ref<Object> Agent_Target, nextTarget;
    float Speed = 0.5f;
    float Speedtmp = 0;         // of its agent, while it keeps somebody else's pace; 0: has its own
    float stopDistance = 1.44f; // squared metres, as all distances here
    float distance = 0;         // to the target, the last time it looked
    bool Patrol = false;        // is on its route; nothing else moves it
    bool PatrolLoop = true;
    PatrolMode isPatrolMode = PatrolMode::NavMesh;
    bool isDetour = false;                // over the mesh to the next point, whatever the mode
    std::vector<Ref<Object>> PatrolPoint; // its own list: others keep theirs
    int isPatroled = -1;                  // the point it goes to; -1: has not set out
    bool PatrolEnd = false, MoveComplite = false;
    bool WalkStop = false; // in a place where nobody walks on
    float TimePositionSame = 0;
    Vec3 PositionSame, Agent_TargetPosOld;
};

// Whom it fights or follows.
struct AIFight {
    std::array<Ref<Object>, 4> m_Attacker; // the first one is fought
    float AttackWait = 0.3f, AttackTime = 0, waitcnt = 0, AttackOnMovingCnt = 0;
    float MeleeDistance = 2;
    float GoutouAttackCnt = 0, GoutouAttackMax = 3;
    bool isSniper = false;
    bool FriendlyFire = true;
    bool ShootableWeaponNow = false, MeleeWeaponFlag = false, HasWeapon = false;
    bool isDucking = false;
    bool RunawayEndFlag = false;
    bool DefendHuman = false, DefendReturned = false;
    Ref<Object> DefendCharacter, DefendPoint;
    bool WaitsOutside = false; // while that one is where it does not go
    bool isDefendCharaDrive = false, isDefendCharaSit = false, isDefendCharaSleep = false,
         isDefendCharaOrder = false, isDefendCharaEat = false, isDefendCharaRide = false;
    float AlertCnt = 0;
    bool IsOverBlow = false; // its fight or flight: the player may not have meant it
    int Blows = 0;           // of the player, one after another: see Slips.h
    double LastBlow = -1000; // seconds of the game
    bool IsPaidBack = false;
};

// Where it sits and lies, what it wears and holds.
struct AIThings {
    Ref<SitObject> SitEventObj; // of the next time it sits down
    Ref<SleepObject> SleepEventObj;
    Ref<SitObject> m_MySeat, m_SittingSeat; // its own in class, and the one in use
    bool SitFlag = false, SitFlagBU = false;
    bool SitDisableColFlag = false;          // touches nothing on the way to its seat
    Ref<Object> KabanTrm;                    // its bag
    std::vector<Ref<Object>> WillDestroyObj; // go when the job is over
    Cloth isClothType = Cloth::SeihukuA;     // if they are not its own
    bool isClothChanged = false;
    std::optional<Cloth> PickedCloth; // for them, by the player
    bool isClothOfPlace = false;      // swimwear, say: stays where it belongs
    float StopTalkWait = 0;           // seconds to stand still for a talk
    int ComeNearTalk_Original = -1;
    Ref<Object> m_ParticleHeart, m_ParticleAnger, m_ParticleFun;
    bool EatFlag = false; // a played one eats only when told to
    bool isHoldHands = false;
};

// Who keeps it from its day, the latest last: see Interruption.h.
struct AIInterruptions {
    struct Interruption {
        Ref<Component> by;
        MoveMode mode = MoveMode::None;
    };
    std::vector<Interruption> Interruptions;
};

// When it comes back after a night or a fall.
struct AIWakeUp {
    float WakeupTime = 0; // second of the day
    Vec3 WakeupPos;
    int WakeupDay = 0;
};

// How often it thinks, and whether it has a body just now: see npc.md.
struct AIPace {
    int frameCnt = 0;         // its step, from 0 to the highest number of a person, then anew
    int loopWait = 0;         // steps to leave out; -1: until its next movement mode
    bool LoopControl = false; // is far from the player: thinks seldom
    Vec3 pos;                 // where it was when it last looked how far that is
    Ref<Object> Mesh, Root;   // its looks and its bones: off while it is far
    bool VisibleAlways = false;
    int idSpeed = 0; // place in class, by which people spread
};

// Its other parts; any may be missing.
struct AIParts {
    Ref<CharacterStatus> m_CharacterStatus;
    Ref<CharacterAI_Time> m_CharacterAI_Time;
    Ref<ChatEvent> m_chatEvent;
    Ref<Health> m_Health;
    Ref<IsRendered> m_IsRendered;
    Ref<RagdollGenerater> m_RagdollGenerater;
    Ref<RigidbodyCharacterController> m_RigidbodyCC;
    Ref<NavAgent> m_Agent;
    Ref<Animator> m_Animator;
    Ref<CharacterIK> m_CharacterIK;
    Ref<LookAtIK> m_HeadLookAt;
    Ref<GenericAnime> m_GenericAnime;
    Ref<Sit> m_Sit;
    Ref<Sleep> m_Sleep;
};
