// What is thrown: the hand lets go of it in the middle of the swing, and it flies to where its
// wielder aims.
#pragma once

#include "kit/characters/items/Item.h"

class ThrowableItem : public ComponentOf<ThrowableItem, Item> {
public:
    std::string m_ThrownObject; // a resource with a body
    float m_ThrowSpeed = 11;    // metres a second
    std::string m_ThrowState = "throw", m_ThrowSound;

    bool TryUse() override;
    void EndUse() override;
    bool IsInUse() const override { return isInUse_; }
    void Strike(bool isOn) override; // lets go
    std::string_view StateFor(AnimationLayer layer) override;

    void Frame() override;

protected:
    virtual void Thrown(Object& /*thing*/) {}

private:
    void SetInHand(bool isInHand);

    bool isInUse_ = false, isInHand_ = true;
    double begun_ = 0;
};
