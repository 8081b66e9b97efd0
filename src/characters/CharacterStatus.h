// Everything about one person or animal of the town. Nearly everybody reads it:
//   if (auto* status = object->Get<CharacterStatus>()) status->Money += 100;
#pragma once

#include "characters/CharacterRecord.h"
#include "characters/FaceRig.h"
#include "engine/animation/HumanBone.h"
#include "engine/objects/Object.h"

class Animator;
class Collider;
class DamageVisualization;
class Health;
class LookAtIK;
class NavAgent;
class RagdollGenerater;
class RigidBody;
class RigidbodyCharacterController;
class SitObject;

class CharacterStatus : public ComponentOf<CharacterStatus>,
                        public CharacterRecord,
                        public FaceRig {
public:
    enum class CameraMode { Main, Zoom, Swim, Dive, Car, JetCoaster };
    enum class CharmType { RecoverUp, DamageDown, LikabilityUp, Barrier };

    // The own parts, found at creation.
    Ref<Object> m_Transform;
    Ref<RigidBody> m_Rigidbody;
    Ref<Animator> m_Animator;
    Ref<Health> m_Health;
    Ref<RigidbodyCharacterController> m_RigidbodyCC;
    Ref<NavAgent> m_NavMeshAgent;
    Ref<DamageVisualization> mDamageVisualization;
    Ref<RagdollGenerater> m_RagdollG;
    Ref<LookAtIK> lookatIK;
    HumanBone HeadBone = HumanBone::Head;
    HumanBone RightHandBone = HumanBone::RightHand, LeftHandBone = HumanBone::LeftHand;
    Ref<Object> HandRtrm, HandLtrm, Headtrm;
    bool isUseRootMotionChara = false;

    // What it is.
    bool isCatB = false, isCat = false, isDog = false, isChild = false, isHorse = false;
    bool isPig = false, isCow = false, isChicken = false, isSheepBaby = false, isTeddy = false;
    bool isAnimal = false;
    bool Muteki = false; // nothing hurts it
    bool LoadStatusOnInstantiate = false;
    bool AddedSaveTarget = false; // waits for the next save

    // Where it belongs.
    Ref<SitObject> MySeat;
    Ref<Object> HomePoint, DefaultPoint, DefaultParent;
    bool MovedFlag = false;    // away from its place: distance does not hide it
    bool HideDistance = false; // it hides from afar

    // While it is played.
    CameraMode m_CameraMode = CameraMode::Main;
    Ref<Object> RagdollChara; // lies in front of it
    Vec3 PosH;

    // Together with others.
    SharedList<Ref<Object>> DefenderChara;
    Ref<Object> GiveChara;
    std::shared_ptr<ItemSub> GiveItem;
    std::vector<Ref<Object>> DeleteItem, GetItem;
    bool FukidashiON = true; // its speech bubbles show
    bool EatChatEnd = false, DrinkChatEnd = false, ByebyeEndON = false;
    int Event_SusiyaZutuki = 0;
    Ref<Object> m_ParticleArrowUp, m_ParticleArrowDown;
    Ref<Object> m_ParticleMarkFaceSmile, m_ParticleMarkFaceAngry;

    // Fights.
    Ref<Collider> KickColliderL, KickColliderR;
    bool isKickAttack = false, isKickHit = false;
    bool AutoRecoverON = false, isAutoRecover = false;

    // Charms, each up to a second of the day; 0: none.
    bool TimeCharmON = false;
    int TimeCharmRecoverUp = 0, TimeCharmDamageDown = 0, TimeCharmLikabilityUp = 0,
        TimeCharmBarrier = 0;

    // Size.
    bool isSmall = false, isBig = false, beChild = false;
    bool SmallFlag = false, BigFlag = false, BigFaceFlag = false; // changes now
    bool isBigFace1 = false, isBigFace2 = false;
    float ChangeSizeScale = 1, ChangeFaceScale = 1;
    float OriginalSize = 1;

    // The editor poses it, and holds parts of its face.
    bool PoseMode = false, PoseModeFace = false, PoseModeFaceEffect = false;
    bool PoseMouthOpen100 = false, PoseMouthOpen50 = false;
    bool PoseMouthSmile = false, PoseMouthSad = false, PoseMouthSad50 = false;
    bool PoseEyeSmile = false, PoseEyeSmile50 = false, PoseEyeSmall = false;
    bool PoseEyeClose50 = false, PoseEyeClose100 = false;
    bool PoseEyeBrowsSad = false, PoseEyeBrowsAngry = false, PoseEyeBrowsAfraid = false;

    bool LookAt_BodyRotate = false;
    bool KutiOpenFlag = false;
    float Kutipaku = 0;
};
