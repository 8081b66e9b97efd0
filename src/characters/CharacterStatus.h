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
class MeleeWeapon;
class NavAgent;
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
    Ref<LookAtIK> lookatIK;
    HumanBone HeadBone = HumanBone::Head;
    HumanBone RightHandBone = HumanBone::RightHand, LeftHandBone = HumanBone::LeftHand;
    Ref<Object> HandRtrm, HandLtrm, Headtrm;
    bool isUseRootMotionChara = false;

    // What it is.
    bool isCatB = false, isCat = false, isDog = false, isChild = false, isHorse = false;
    bool isPig = false, isCow = false, isChicken = false, isSheepBaby = false, isTeddy = false;
    bool isAnimal = false;
    bool Muteki = false;                  // nothing hurts it
    bool LoadStatusOnInstantiate = false; // made while the game runs, it takes its saved record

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
    Ref<MeleeWeapon> m_MeleeWeapon; // the fist, or what it strikes with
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

    // Another body of the same person, or what a save kept of it. Own parts stay own ones. LoadON:
    // only for the same ID; kyousei: also takes over that it is nobody.
    void DeepCopy(const CharacterStatus& cst, bool FaceCopyON, bool LoadON, bool kyousei);
    void DeepCopy(const CharacterRecord& saved, bool LoadON, bool kyousei);
    void SetMuteki(bool bl);
    bool IsCat() const;
    void HandleDeathNotification(Vec3 force, Vec3 position, Object* attacker);

    // Finds the face; again after its parts have moved.
    void GetShape();
    void BodyChanged(); // all of them are new
    static const std::vector<NamedCall> kCalls;

    // Expressions. With a reset time the whole face is neutral again after so many seconds; those
    // that take one and have nothing to reset ignore it.
    void SetShapeMouthOpen(float ResetTime = 0);
    void SetShapeMouthOpen100(float ResetTime = 0);
    void SetShapeMouthOpenBig(float ResetTime = 0);
    void SetShapeMouthClose(float ResetTime = 0);
    void SetShapeMouthSmile(float ResetTime = 0);
    void SetShapeMouthSmilePose(float ResetTime = 0);
    void SetShapeSadMouth(float ResetTime = 0);
    void SetShapeSadMouth50(float ResetTime = 0);
    void SetShapeSmile(float ResetTime = 0); // for a moment
    void SetShapeSmilePose(float ResetTime = 0);
    void SetShapeSmilePose50(float ResetTime = 0);
    void SetShapeEyeOpen(float ResetTime = 0);
    void SetShapeEyeClose();
    void SetShapeEyeClose50();
    void SetShapeEyeClose100();
    void SetShapeEyeResetSize();
    void SetShapeEyeAnger(float ResetTime = 0);
    void SetShapeEyeSadness(float ResetTime = 0);
    void SetShapeEyeSmall(float ResetTime = 0);
    void SetShapeEyeWhite(bool bl); // false: no pupils
    void SetShapeAnger(float ResetTime = 0);
    void SetShapeSadEyeBrows(float ResetTime = 0);
    void SetShapeAfraidEyeBrows(float ResetTime = 0);
    void SetEyeBlink();
    void SetShapeSkirtReset();

    // Back to the everyday face.
    void SetShapeReset() { SetShapeReset(true); }
    void SetShapeReset(bool ResetEffect);
    void SetShapeResetFalse() { SetShapeReset(false); }
    void SetShapeResetEyeMood();
    void SetShapeResetMouthMood();
    void SetShapeResetEyeBrowsMood();
    void ResetFaceEffect(); // no blush, shadow, sweat, tears or tongue

    // Speech, and where it looks.
    void MouthTalk(float ttime);
    void MouthTalkStopInvoke();
    void SetLookAtTarget(Object* target);
    void SetLookAtBodyWeight(float w);
    void SetLookAtHeadWeight(float w);
    void SetLookAtEyesWeight(float w);

    static constexpr int kOrder = 1; // the controller makes the body first
    void Created() override;
    void Started() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    static constexpr int kRecoverySlot = 8;

    struct Feature {
        ShapeKey key;
        float weight;
    };
    void SetUp();
    void FindParts();
    void FindSkirt(Object* mesh);
    Object* FindFace(Object* mesh);
    void FindEyes(Object* mesh, Object* face);
    void FindLook();
    void Show(std::initializer_list<Feature> features, float ResetTime = 0);
    void Play(std::string_view state);
    void SmileWithEyes(float weight);
    void HoldFace();
    void Recover();
    bool CanTakeOver(const CharacterRecord& other, bool LoadON) const;
    void CopyCharms(const CharacterStatus& cst);
    void CopySize(const CharacterStatus& cst);
    void CopyFace(const CharacterStatus& cst);

    bool hasOriginalSize_ = false;
};
