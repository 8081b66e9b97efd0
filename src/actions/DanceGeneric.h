// Lets an animal stand up and do what people do: dance, wave, hold hands. Then it is an animal
// again.
//   dance.ChangeHumanoid();
//   controller.TryStartGenericAnime("Dancing", "Dancing", false, false, false, false);
//   dance.ResetAvatar();
#pragma once

#include "actions/SizePoints.h"
#include "engine/animation/Animator.h"

class DanceGeneric : public ComponentOf<DanceGeneric> {
public:
    enum class NakuType { Stand1, Sit1 };

    Avatar OriginalAvatar;
    Avatar HumanoidAvatar;                              // without states it stays on its four legs
    float OriginalColHeight = 0, HumanoidColHeight = 0; // of its capsule
    float OriginalColYpos = 0, HumanoidColYpos = 0;     // of the capsule's middle
    float OriginalColRadius = 0;                        // either way
    CharacterHeightTypeID OriginalSitID = CharacterHeightTypeID::Small2;
    CharacterHeightTypeID HumanoidSitID = CharacterHeightTypeID::Small1;

    bool CheckHumanoid() const; // whoever can topple like a person is taken for one
    void ChangeHumanoid();
    void ChangeHumanoidCol();
    void ResetAvatar();
    void Naku(NakuType nakuType); // cries, standing or seated
    void DanceEnd_AIActive() { ResetAvatar(); } // says the clip
    static const std::vector<NamedCall> kCalls;

    static constexpr int kOrder = 1; // the controller makes the body first
    void Created() override;

private:
    void Become(const Avatar& avatar);
    // What else there is of its shape lies along an animal's back.
    void SetCapsule(float height, float middle, bool hasBack);
    void SetSeat(CharacterHeightTypeID height);
};

// People have no such component.
bool IsHumanoid(const Object& character);
