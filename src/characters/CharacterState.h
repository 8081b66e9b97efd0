// What somebody's record knows besides what a save keeps, a struct for each subject.
// CharacterStatus holds them all.
#pragma once

#include "characters/SharedList.h"
#include "engine/animation/HumanBone.h"
#include "engine/objects/Object.h"

class Animator;
class Collider;
class DamageVisualization;
class Health;
class LookAtIK;
class MeleeWeapon;
class NavAgent;
class RigidBody;
class RigidbodyCharacterController;
class SitObject;

// The own parts, found at creation.
struct CharacterParts {
    Ref<Object> m_Transform;
    Ref<RigidBody> m_Rigidbody;
    Ref<Animator> m_Animator;
    Ref<Health> m_Health;
    Ref<RigidbodyCharacterController> m_RigidbodyCC;
    Ref<NavAgent> m_NavMeshAgent;
    Ref<DamageVisualization> mDamageVisualization;
    Ref<LookAtIK> lookatIK;
    HumanBone HeadBone = HumanBone::Head;
    HumanBone RightHandBone = HumanBone::RightHand, LeftHandBone = HumanBone::LeftHand;
    Ref<Object> HandRtrm, HandLtrm, Headtrm;
    bool isUseRootMotionChara = false;
};

// What it is.
struct CharacterKind {
    bool isCatB = false, isCat = false, isDog = false, isChild = false, isHorse = false;
    bool isPig = false, isCow = false, isChicken = false, isSheepBaby = false, isTeddy = false;
    bool isAnimal = false;
    bool Muteki = false;                  // nothing hurts it
    bool LoadStatusOnInstantiate = false; // made while the game runs, it takes its saved record
};

// Where it belongs.
struct CharacterHome {
    Ref<SitObject> MySeat;
    Ref<Object> HomePoint, DefaultPoint, DefaultParent;
    bool MovedFlag = false;    // away from its place: distance does not hide it
    bool HideDistance = false; // it hides from afar
};

// While it is played.
struct CharacterPlayed {
    enum class CameraMode { Main, Zoom, Swim, Dive, Car, JetCoaster };
    CameraMode m_CameraMode = CameraMode::Main;
    Ref<Object> RagdollChara; // lies in front of it
    Vec3 PosH;
};

// Together with others.
struct CharacterCompany {
    SharedList<Ref<Object>> DefenderChara;
    Ref<Object> GiveChara;
    bool FukidashiON = true;                       // its speech bubbles show
    bool EatChatEnd = false, DrinkChatEnd = false; // has praised its meal
    Ref<Object> m_ParticleArrowUp, m_ParticleArrowDown;
    Ref<Object> m_ParticleMarkFaceSmile, m_ParticleMarkFaceAngry;
};

struct CharacterFight {
    Ref<MeleeWeapon> m_MeleeWeapon; // the fist, or what it strikes with
    Ref<Collider> KickColliderL, KickColliderR;
    bool isKickAttack = false, isKickHit = false;
    bool AutoRecoverON = false, isAutoRecover = false;
};

// Each charm works up to a second of the town, counted from its first midnight; 0: there is none.
struct CharacterCharms {
    enum class CharmType { RecoverUp, DamageDown, LikabilityUp, Barrier };
    bool TimeCharmON = false;
    int64_t TimeCharmRecoverUp = 0, TimeCharmDamageDown = 0, TimeCharmLikabilityUp = 0,
            TimeCharmBarrier = 0;
};

struct CharacterSize {
    bool isSmall = false, isBig = false, beChild = false;
    bool SmallFlag = false, BigFlag = false, BigFaceFlag = false; // changes now
    bool isBigFace1 = false, isBigFace2 = false;
    float ChangeSizeScale = 1, ChangeFaceScale = 1;
    float OriginalSize = 1;
};

// The editor poses it, and holds parts of its face.
struct CharacterPose {
    bool PoseMode = false, PoseModeFace = false, PoseModeFaceEffect = false;
    bool PoseMouthOpen100 = false, PoseMouthOpen50 = false;
    bool PoseMouthSmile = false, PoseMouthSad = false, PoseMouthSad50 = false;
    bool PoseEyeSmile = false, PoseEyeSmile50 = false, PoseEyeSmall = false;
    bool PoseEyeClose50 = false, PoseEyeClose100 = false;
    bool PoseEyeBrowsSad = false, PoseEyeBrowsAngry = false, PoseEyeBrowsAfraid = false;
};
