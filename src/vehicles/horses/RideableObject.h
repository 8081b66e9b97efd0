// The back of a horse: who sits there, where, and what the horse does meanwhile.
#pragma once

#include "actions/SizePoints.h"
#include "npc/Interruption.h"

class Bridle;
class Reins;
class SitObject;

class RideableObject : public ComponentOf<RideableObject>, public SizePoints, public Interrupter {
public:
    static constexpr int kOrder = 60; // once glides have placed the riders, before the camera

    Ref<Object> SitPosition; // for whom there is no point of their size
    bool isRiding = false;   // somebody rides or is mounting it

    const Object& GetSitPosition(CharacterHeightTypeID height) const;
    SitObject* Pillion() const; // the place behind the rider
    float Speed() const;

    void WaitFor(Object& rider); // stands until it is led
    void BeLed();                // by the player's hands; other riders are carried about
    void Halt();
    void Jump();
    void LetGo(); // waits for its rider, and finds home where nobody looks
    bool Keeps(const CharacterAI&) const override;

    void Created() override;
    void Started() override;
    void LateFrame() override;

private:
    void AddPillion();
    void Ram(Object* rider); // none: harmless
    void GoHomeUnseen();
    void LetComeNear();
    float LeapHere(float weight) const; // metres a second
    void Swing(Object& rider) const;    // as the saddle does

    Ref<Reins> reins_;
    Ref<Bridle> bridle_;
    Ref<Object> rider_, back_, body_;
    Ref<SitObject> pillion_;
    Vec3 saddle_; // in the back's bone
    Vec3 behind_; // in the body, which lies along the ground
    Vec3 home_;
};
