// What else the player does by the action button: eat what lies there, write, read, train. The
// seat decides, and the food on its table; or, for who stands, an ActionTrigger.
#pragma once

#include "actions/ActionType.h"
#include "actions/NamedStates.h"
#include "actions/Situation.h"

class CharacterAI;
class EatTrigger;
class Sit;

class GenericAction : public ComponentOf<GenericAction, NamedStates>, public Situation {
public:
    using Type = ActionType;
    static constexpr int kRested = 5;

    Type type = Type::None;   // that can be done here
    Type ofZone = Type::None; // the same, for who stands
    Ref<EatTrigger> food;     // that lies there
    int DeskActionNum = 0;    // what comes next at a desk
    int LifeArmCnt = kRested, LifeLegCnt = kRested, LifeInteliCnt = kRested; // of today

    void ResetTired();  // a new day
    void MinutesPass(); // skipped: it is over by now
    static const std::vector<NamedCall> kCalls;

    GenericAction();
    using Ability::CanStartAbility;
    const Object* Aim() const override;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    void PlayerLeaves() override { StopAbility(true); } // or the piano would play on
    bool CanHaveItemEquipped() override { return false; }

private:
    const Sit* Seated() const;
    EatTrigger* MealAhead() const;
    void LookAround();
    void Begin();
    void Serve(CharacterAI& mind);
    void Train();
    void ShowDumbbells(bool bl) const;

    bool isSeated_ = false;
    bool isLunch_ = false; // the whole class eats
};
