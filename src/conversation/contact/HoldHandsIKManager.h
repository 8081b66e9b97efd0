// The player leads somebody by the hand: the partner walks beside, behind where it is narrow, and
// both hands meet in between.
//   HoldHandsIKManager::Instance()->SetHoldHands(player, partner);
#pragma once

#include "conversation/contact/Handclasp.h"
#include "core/controls/ActionSpot.h"
#include "npc/Interruption.h"

class HoldHandsIKManager : public ComponentOf<HoldHandsIKManager, ActionSpot>, public Interrupter {
public:
    static constexpr int kOrder = 900; // after those who move the leader, before the gaits
    static HoldHandsIKManager* Instance() { return instance_.Get(); }

    // The first one gives the right hand, the other one the left.
    void SetHoldHands(Object& charaA, Object& charaB);
    static bool CanLead(const Object& leader, const Object& partner); // where they are now
    void EndHoldHands();
    static void LetGoOf(const Object& who); // whoever holds their hand
    bool IsHolding() const { return isHolding_; }
    bool Keeps(const CharacterAI& mind) const override;

    // How the player has arranged them for a picture, until hands are taken anew: see KeptApart.
    Vec3 HoldHands_MoveTarget;    // the partner, in metres as the leader sees it
    Handclasp::Moved HandsTarget; // and where the hands meet

    // The action button lets go, if the settings say so and there is nothing else to do.
    Rank GetRank() const override { return Rank::LetGo; }
    std::string Label() const override { return "prompt.LetGo"; }
    bool CanAct(const Object& player) const override;
    void Act(Object&) override { EndHoldHands(); }

    void Created() override { instance_ = this; }
    void Frame() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    bool CanGoOn() const;
    void Hold(Object& partner);
    void Release(Object& partner);
    void JumpAlong();
    void WalkBeside();
    float FreeSide() const;
    Vec3 At(float bearing) const;

    static inline Ref<HoldHandsIKManager> instance_;
    Ref<Object> leader_, partner_;
    bool isHolding_ = false;
    float turnedBefore_ = 0; // the leader, in degrees a second
    float bearing_ = 0;      // degrees, from the leader to the partner
    float apart_ = 0;        // metres between them
    float height_ = 0;       // of the partner's ground above the leader's, who may be in a lift
    bool isLeaping_ = false; // both of them, until they have landed
};
