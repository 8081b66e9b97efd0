// Everything about one person or animal of the town. Nearly everybody reads it:
//   if (auto* status = object->Get<CharacterStatus>()) status->Money += 100;
#pragma once

#include "characters/CharacterRecord.h"
#include "characters/CharacterState.h"
#include "characters/FaceRig.h"

struct Collision;

class CharacterStatus : public ComponentOf<CharacterStatus>,
                        public CharacterRecord,
                        public FaceRig,
                        public CharacterParts,
                        public CharacterKind,
                        public CharacterHome,
                        public CharacterPlayed,
                        public CharacterCompany,
                        public CharacterFight,
                        public CharacterCharms,
                        public CharacterSize,
                        public CharacterPose {
public:
    bool LookAt_BodyRotate = false;

    // Another body of the same person, or what a save kept of it. Own parts stay own ones. LoadON:
    // only for the same ID; kyousei: also takes over that it is nobody.
    void DeepCopy(const CharacterStatus& cst, bool FaceCopyON, bool LoadON, bool kyousei);
    void DeepCopy(const CharacterRecord& saved, bool LoadON, bool kyousei);
    void SetMuteki(bool bl);
    void ProtectChild(bool isSafe); // small ones come to no harm while nobody plays them
    bool IsCat() const;

    // What it gains and loses. All of it keeps within bounds, and the next save has it.
    void AddLike(int id, int like);                     // for whoever has that number
    void ReturnLiking(const CharacterStatus& friendly); // of whom it is liked more than it knew
    void AddMood(int num, bool UpperZero = false);
    void CheckMoodSoon(); // and shows it
    void AddMoney(int num);
    void AddMoney(int num, int max); // up to there
    void AddHungry(int num);
    bool AddItem(std::shared_ptr<ItemSub> item); // false: no room, which the player is told
    void AddIntelligence(float num, bool MessageON);
    void AddArmStrength(float num, bool MessageON);
    void AddLegStrength(float num, bool MessageON);
    bool IsOnScreen() const;

    // Charms.
    void TimeCharmStart(CharmType type, int ctime); // seconds of the town's clock
    void TimeBarrierStart();                        // once a day, at the shrine

    // Little by little, to a fifth or four times their size, and back again from there.
    void ChangeSizeSmall();
    void ChangeSizeBig(bool Kyosei); // Kyosei: whoever is big gets even bigger
    void RegainSize(bool atOnce);
    void BigFaceStart();             // twice
    void ChangeBodySize(bool child); // into the proportions of a child, or back

    // Kicks: their clips say when, and the foot what it touches.
    void OnKickAttackStart();
    void OnKickAttackEnd();
    void Kick(const Collision& KickCol);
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
    void SetShapeSkirtReset();

    // Back to the everyday face.
    void SetShapeReset() { SetShapeReset(true); }
    void SetShapeReset(bool ResetEffect);
    void EndExpression(); // that has a reset time, at once
    void SetShapeResetFalse() { SetShapeReset(false); }
    void SetShapeResetEyeMood();
    void SetShapeResetMouthMood();
    void SetShapeResetEyeBrowsMood();
    void ResetFaceEffect(); // no blush, shadow, sweat, tears or tongue

    // Speech, and where it looks.
    void MouthTalk(float ttime);
    void MouthTalkStopInvoke();
    void SetLookAtTarget(Object* target);
    void SetLookAtHeadWeight(float w);
    void SetLookAtEyesWeight(float w);

    static constexpr int kOrder = 1; // the controller makes the body first
    void Created() override;
    void Started() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    static constexpr int kCharmSlot = 7, kRecoverySlot = 8;

    struct Feature {
        ShapeKey key;
        float weight;
    };
    void ChangeLiking(int id, int like);
    void CheckMoodParticleInvoke();
    void QueueForSaving();
    void AddStrength(float& strength, float num, const char* message);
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
    void TimeMinusCharm();
    void ChangeSize();
    void TakeSize(); // with all that goes with it
    void ShapeBody();
    void ShareSize() const; // with whoever it carries
    bool CanTakeOver(const CharacterRecord& other, bool LoadON) const;
    void CopyCharms(const CharacterStatus& cst);
    void CopySize(const CharacterStatus& cst);
    void CopyFace(const CharacterStatus& cst);

    bool hasOriginalSize_ = false;
};
