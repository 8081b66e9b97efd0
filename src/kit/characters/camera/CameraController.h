// The view from behind a character, in named states. The player turns it; walls push it closer.
#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/objects/Object.h"
#include "kit/characters/camera/CameraArm.h"
#include "kit/characters/camera/CameraState.h"

class CameraController : public ComponentOf<CameraController> {
public:
    static constexpr int kOrder = 100; // after everybody has moved

    float Yaw = 0, Pitch = 10; // where the player looks, in degrees; positive pitch looks down

    // Whom it follows. Anchor, death anchor and fade transform are found in the new body, and the
    // view goes behind it at once, unless CameraResetFlag is off.
    void SetCharacter(Object* character);
    Object* Character() const { return character_.Get(); }
    void SetAnchor(Object* anchor); // none: the character itself
    Object* Anchor() const { return anchor_.Get(); }
    Ref<Object> DeathAnchor;   // looked at while the character is dead
    Ref<Object> FadeTransform; // the character dissolves while the view is close to it
    Ref<Object> Around;        // what the character sits in: no wall for the view
    bool CharacterHasDied = false;
    bool CameraResetFlag = true; // off: no jump while bodies are exchanged

    // Where the player has turned it; walls may have the picture look elsewhere.
    Quat Look() const { return Turned({pitch_, yaw_, 0}); }

    void SwingTo(float yaw) { swing_ = WrappedAngle(yaw - Yaw); } // softly; the player may turn on

    // At once behind the anchor.
    void ImmediatePosition();
    void ImmediatePosition(Quat targetRotation);

    // What it holds on to; false goes back to the ordinary anchor.
    void SetAnchorNeck(bool on) { SetAnchorBone(HumanBone::Neck, on); }
    void SetAnchorUpperBody(bool on) { SetAnchorBone(HumanBone::Spine, on); }
    void SetAnchorObj(bool on, Object* seat = nullptr);
    // Looks at the place that is this high above the character's feet, whatever the body does.
    void SetStaticHeight(bool on, float height);
    // Until the next anchor it stays before what passes so many metres beside the character, and
    // below a roof so many above the feet; 0: there is none.
    void SetRoom(float aside, float above) { roomAside_ = aside, roomAbove_ = above; }

    // States. The active one is a copy: the default one, applied again, brings back all offsets.
    bool PoseModeCamera = false; // the player has placed the view: no change of state touches it
    void ChangeState(std::string_view name, bool activate);
    bool IsIn(std::string_view state) const { return std::ranges::count(on_, state) > 0; }
    void SetDefaultState(std::string_view name, bool apply = true); // and no other one
    const std::string& DefaultState() const { return default_; }
    const CameraState& ActiveState() const { return active_; }

    // Of the active state.
    void AddCameraOffset(Vec3 by); // refused as a whole where it would lead too far
    void AddCameraVerticalOffset(float by) { active_.m_VerticalOffset += by; }
    float GetCameraVerticalOffset() const { return active_.m_VerticalOffset; }
    float GetCameraDistanceX() const { return active_.m_CameraOffset.x; }
    float GetCameraDistanceZ() const { return active_.m_CameraOffset.z; }
    void LookAheadFrom(float height, float ahead); // in the world; metres before the anchor
    void SetMoveSmoothing(float seconds) { active_.m_MoveSmoothing = seconds; }
    void SetTurnSmoothing(float seconds) { active_.m_TurnSmoothing = seconds; }

    void Created() override; // adds a body, so that areas notice the view
    void LateFrame() override;

private:
    void NoteDeath() { CharacterHasDied = true; }
    void NoteReturn() { CharacterHasDied = false; }
    void SetAnchorBone(HumanBone bone, bool on);
    CameraState UnchangedState() const;
    void Apply() { active_ = UnchangedState(), taken_ = {}; }
    void Turn(float seconds);
    Vec3 AnchorPoint() const;
    void RiseWithDeck();
    void Follow(float seconds);
    Vec3 Focus() const;
    Vec3 WithinRoom(Vec3 eye, Vec3 seen) const;

    Ref<Object> character_, anchor_;
    std::string default_ = "Default";
    std::vector<std::string> on_; // states that change the default one, in this order
    CameraState active_;
    Vec3 taken_;             // by the anchor, from the active state's offset
    float staticHeight_ = 0; // 0: none
    float roomAside_ = 0;    // 0: as much as walls leave
    float roomAbove_ = 0;    // 0: there is no roof

    // What shows: it follows all of the above softly.
    bool isPlaced_ = false;
    float yaw_ = 0, pitch_ = 0;
    float swing_ = 0;    // degrees that it has yet to swing by itself
    float lying_ = 0;    // how much it looks down at the fallen
    float nod_ = 0;      // degrees that it may look down at who is near
    Vec3 turn_, turned_; // degrees towards the figure, in two steps
    Vec3 goal_, focus_;  // the height is followed in two steps
    float step_ = 0;
    Ref<Object> deck_; // what carries the character
    float deckHeight_ = 0;
    Vec3 offset_;
    CameraArm arm_;
};
