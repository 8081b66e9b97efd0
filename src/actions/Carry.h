// Carries somebody until the button is pressed again: who lies in front, or who agreed to it.
//   carry.m_CarryObject = friend;
//   carry.AnimeNum = Carry::kInArms;
//   carry.StartAbility();
#pragma once

#include "actions/CarryPlaces.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/Interruption.h"

class SleepObject;

class Carry : public ComponentOf<Carry, Ability>, public Interrupter {
public:
    static constexpr int kOverShoulder = 0, kInArms = 1;

    Ref<Object> m_CarryObject;
    int AnimeNum = kOverShoulder; // how, from the next start on

    // No small child lifts one who stands, and nobody a giant.
    bool IsTooHeavy(const Object& body) const;
    bool IsSomebodyLimp() const { return m_Active && m_CarryObject && isLimp_; }

    Carry();
    bool Keeps(const CharacterAI& mind) const override;
    bool IsConcurrentAbility() const override { return true; }
    bool CanStartAbility() override { return !m_Active && WhoLiesInFront(); }
    bool CanStartAbility(Ability& other) override { return other.m_InputName != m_InputName; }
    void AbilityStarted() override;
    void AbilityStopped() override;
    void UpdateAbility() override;
    void ChangeIndicator(bool isShown) override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return false; }
    void LateFrame() override;
    void BodyChanged(); // the shoulder is a new one
    static inline const std::vector<NamedCall> kCalls = {{"BodyChanged", &Carry::BodyChanged}};

private:
    Object* WhoLiesInFront() const;
    bool MayBring(const Object& body, Vec3 there) const;
    bool CanGoOn() const;
    void Lift(Object& body);
    void KeepInHands(float fade);
    void Grip(const Animator& body) const;
    SleepObject* BedInFront(const Object& body) const; // if it is free, and for them
    void TakeInArms(Object& body) const;
    void PutDown(Object& body);
    void LayDown(Object& body, Vec3 place) const;
    void ChangeHold();

    CarryStates states_{"", ""};
    bool isLimp_ = false;
    Vec3 from_; // the last place where both of them may be
};

Ref<Object> CarriedBy(const Object& who); // whom it carries, if anybody
Carry* ArmsAround(const Object& who);     // of whoever carries it, if anybody does
