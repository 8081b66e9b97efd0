// Lets a character topple: its animator rests, and physics moves its bones, until it gets up.
//   ragdoll.RagdollON(3);                                    // gets up after three seconds
//   ragdoll.Throw({0, 3, -4});                               // flies off backwards
//   ragdoll.AddExplosionForceRigidbodies(2000, blast, 6, 1); // the same by a blast: 7 m/s
#pragma once

#include "characters/RagdollBones.h"
#include "characters/RagdollManager.h"
#include "npc/Interruption.h"

class Animator;
class RigidBody;

class RagdollGenerater : public ComponentOf<RagdollGenerater>,
                         public RagdollBones,
                         public Interrupter {
public:
    // What scenes and templates may say.
    Ref<Object> RagdollCopy; // the template; else that of the type, else that of the sex
    RagdollManager::RagdollType ragdollType = RagdollManager::RagdollType::None;
    bool OnDeathOnly = false; // the living stay on their feet

    // How it is now.
    std::vector<Ref<RigidBody>> m_Rigidbodies; // of the last fall
    float RagdollCount = 0;                    // how long the dead have lain, on a futon, too
    bool isRagDoll = false;
    bool IsHelpless() const { return isRagDoll && !isRising_; } // has not begun to get up
    bool isRagDollDestroy = false; // it lies, and physics has let it go
    bool Initialized = false;
    Vec3 HipPos; // of the hips, at rest

    // The template.
    bool RagdollSet(Object* obj);
    void RagdollSetFromType();

    // Down and up.
    void RagdollON(float OffTimer = 0); // 0: until somebody calls OFF
    void RagdollOFF();                  // the dead stay down
    bool Keeps(const CharacterAI&) const override;
    void RagdollFreeze(); // stays as it lies, and costs nothing
    void SitUp();         // from where it lies into what clips show, whether it lives or not
    void BeLifted();      // somebody carries it: clips move it, whether it lives or not

    // While it lies.
    void Throw(Vec3 velocity);    // added to what it has
    void BowlOver(Vec3 velocity); // the same, heels over head
    void AddExplosionForceRigidbodies(float Impact, Vec3 Pos, float Radius, float upmod);
    void ResetVelocity();
    void FistColOFF(); // ends blows and kicks

    // Its place.
    void MoveHips(Vec3 over); // the whole character, so that they are over that place
    void IsNAN_and_IsInfinityReset();

    Object* GetHipTrm() const { return Hip_T.Get(); }
    Object* GetUpperBodyTrm() const { return UpperBody_T.Get(); }
    Object* GetNeckTrm() const { return Neck_T.Get(); }
    Object* GetHandRTrm() const { return HandR_T.Get(); }
    Object* GetHandLTrm() const { return HandL_T.Get(); }
    Object* GetHeadTrm() const { return Head_T.Get(); }
    Object* GetFootLTrm() const { return FootL_T.Get(); }
    Object* GetFootRTrm() const { return FootR_T.Get(); }

    void BodyChanged(); // whoever lies falls anew
    void HoursPass();
    static inline const std::vector<NamedCall> kCalls = {
        {"BodyChanged", &RagdollGenerater::BodyChanged},
        {"HoursPass", &RagdollGenerater::HoursPass}};

    void Created() override;
    void Started() override { RagdollSetFromType(); }
    void Frame() override;
    void LateFrame() override;

private:
    bool IsDead() const;
    bool HasFallen() const { return isRagDoll || isBlending_ || isRising_; } // and is not up yet
    bool IsPlayer() const { return object->tag == "Player"; }
    void SetView(bool isDown) const; // the player's

    // Parts that the bones get, as the template shows them.
    bool FindTemplate();
    bool HasTemplate() const;
    void AddParts();
    void AddBody(size_t limb);
    void AddShape(size_t limb);
    void AddJoint(size_t limb);
    void RemoveParts();
    void Relax();
    void ShowDead() const; // to those who look for somebody who lies

    void EndFall(); // physics has no part in it any more
    void ForgetFall();
    void StandAtOnce();
    void ShowBody(bool isShown) const;
    void Interrupt(); // what it does
    void GoOn();      // with its day
    void TakeHold();
    bool IsOnBack() const;
    void PutFeetBelow();
    void GetUp();
    void BeginState(const char* state);
    void KeepAboveGround();
    Vec3 PlaceToStand(Vec3 hips) const;
    void Rise();
    void FinishRising();
    void HideFar();

    Ref<Animator> m_Animator;
    std::vector<Ref<Component>> parts_; // that the last fall has added to the bones
    bool hasFallen_ = false;
    std::optional<Vec3> beside_;     // the seat or bed that it fell from
    std::array<float, 5> grounds_{}; // over the feet: below head, hands and feet of who gets up
    bool isBlending_ = false, isRising_ = false; // from how it lay; then the state goes on
};
