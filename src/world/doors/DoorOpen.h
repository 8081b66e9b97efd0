// Opens a door for whoever enters its trigger, and closes it behind the last of them, and behind
// the player's view. Switched off, it opens only when it is told to. The leaves are those of the
// object's Opening, unless an animator moves them by its states "Open" and "Close".
#pragma once

#include "engine/objects/Object.h"

class Animator;

class DoorOpen : public ComponentOf<DoorOpen> {
public:
    bool ScriptAnimationON = true;
    Ref<Animator> animator;                        // none: the first at or below the object
    std::string SoundFileName, SoundFileNameClose; // effects, heard within 10 m
    std::string OpenSound, CloseSound;             // in their place, with an audio source
    bool SoundPlayerOnly = true;                   // of opening
    float hitCheckRadius = 2.5f;                   // a sphere collider gives its own
    float WaitNum = 400;                           // sixtieths of a second between two checks

    bool Open = false; // never, with an animator
    int HitCnt = 0;

    void OpenStart(const Collider* opener = nullptr);
    void DoorClose();
    void DoorCloseInstant();
    bool DoorHitObjCheck(); // closes if nobody is near: not everybody leaves with an exit

    void Created() override;
    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    bool Minds(const Collider& other) const;
    void SwingAwayFrom(Vec3 place);
    void Animate(bool open);
    void RestAnimator();
    void Play(const std::string& effect, const std::string& clip);
    bool IsLookedThrough() const;
    void CloseBehind();
    void WaitForCheck();
    void Check() { DoorHitObjCheck(); }
};
