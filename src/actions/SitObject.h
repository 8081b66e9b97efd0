// A place to sit, or several side by side: who sits where, and how.
#pragma once

#include "actions/ActionType.h"
#include "actions/SizePoints.h"
#include "core/EventSelect.h"

class Cameras;

// What happens to the sitter's body.
struct SeatHold {
    bool MoveInstant = false;           // put there at once, without a walk
    bool IsKinematicON = false;         // moved by its parent alone
    bool Freeze = false;                // whatever pushes it
    bool ParentSet = false;             // hangs on the seat
    bool ParentSet_SitPosition = false; // hangs on its own seat point
    bool ColliderON = true;             // can be touched
    bool FallON = true;                 // may fall off
    bool HairPhysicsOFF = false;        // the player's hair and clothes rest
};

// How it sits; none of these: on a chair. The first one counts.
struct SeatPose {
    bool FreeFallPose = false;
    bool SeizaPose = false;
    bool ObakeMokubaPose = false, ObakeIsuPose = false, ObakeKanokePose = false,
         ObakeKagamiPose = false;
    bool DrivePassengerSeatPose = false; // in a car; its first place is the driver's
    bool SisoPose = false;
    bool TaiikuZuwariPoze = false;
    bool HorsePose = false;
    bool KyukyuSya = false; // in an ambulance
    bool Bike = false;      // behind the driver of one
    bool FuroLie = false;
};

// What the player looks from; none of these: from above the seat. The first one counts.
struct SeatCamera {
    bool CameraBehind = false;
    float RoomBehind = 3; // metres, for that camera
    // The same for all others, where something passes, and above the feet, to a roof; 0: enough.
    float RoomAside = 0, RoomAbove = 0;
    bool CameraAnchorSitObj = false, CameraAnchorUpperBody = false, CameraAnchorNeck = false;
    bool CameraYup = false, CameraYdown = false, CameraYdown2 = false;
    bool CameraAhead = false; // at first it looks where the sitter does, as to a blackboard
};

class SitObject : public ComponentOf<SitObject>,
                  public SizePoints,
                  public SeatHold,
                  public SeatPose,
                  public SeatCamera {
public:
    Ref<Object> SitPosition; // what the sitter's hips lie on; none: the seat itself
    Ref<Object> Keeper;      // whose chair at work it is; none: anybody's
    int HowManyChair = 1;
    std::vector<Ref<Object>> SitPoints; // of several places, in the order in which they fill
    Ref<SitObject> Opposite;            // companions prefer it; none: they sit down beside
    Ref<Object> Furniture;              // sitters pass through it; none: the seat itself
    Ref<Object> Exit;                   // where sitters get off a ride; none: beside the seat
    std::optional<float> TableTop;      // above the seat's own place; 0: none; else as one sees it
    ::ActionType ActionType = ::ActionType::None; // what one can do here
    bool RotateChair = false;                     // the sitter turns the ChairParent
    Ref<Object> ChairParent;
    bool SitNearDefender = false; // companions sit down, too
    EventSelect m_Event;
    bool TrophySitCheck = false;    // sitting here may win a trophy
    bool SitEventON = false;        // for the player, once seated
    bool SitEventInstantON = false; // as soon as the player sits down

    std::vector<bool> Sitting, SittingON; // places taken, and those whose sitter knows the number

    bool CanSit() const;         // one is free
    bool WelcomesGuests() const; // the same, and nobody works there
    bool isSitting() const;
    bool IsInRoomWith(Vec3 place) const; // out of doors it is all one
    // Face to face, there, on another seat of the same vehicle, or on the nearest one of the same
    // ride or around.
    SitObject* FreeWith();
    // Takes a place. When somebody begins to sit, it is the first free one from `spoint` on.
    // None: they are all taken.
    Object* GetSitPosition(CharacterHeightTypeID chID, bool begin, int spoint);
    int GetSittingNum(); // of the place just taken
    void ResetSittingNum(int num);
    Object* PosAdjust(CharacterHeightTypeID tID, int spoint); // of several: the place, for the size
    void SitEventStart() { m_Event.Invoke(0); }
    const char* StateFor(int place) const; // that its sitter plays
    bool HasFloor() const;                 // for the feet, as chairs do that stand still
    void SetCamera(Cameras& cameras);      // the player's, while sitting here
    Object& Around() { return Furniture ? *Furniture : *object; }

    void Created() override;

private:
    void NotePlaces();

    std::vector<Vec3> SitPointsBU; // of each place
    std::vector<Vec3> Pos;         // from there, of each size
};
