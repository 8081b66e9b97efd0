// A door, a gate, a curtain: its leaves slide along one axis or turn about it, the right one
// against the left. They are solid only while they are shut, so that they never shove anybody.
#pragma once

#include "art/town/Town.h"
#include "engine/objects/Object.h"

class Opening : public ComponentOf<Opening> {
public:
    enum class OpenType { Rotate, Slide };
    enum class XYZ { X, Y, Z };

    art::town::Mover::Kind Kind = art::town::Mover::TurningDoor;
    std::string Id, Building; // as the plan has them

    Ref<Object> DoorL, DoorR; // shut as they are made; either may be missing
    OpenType openType = OpenType::Slide;
    XYZ moveXYZ = XYZ::X;                   // of their parent
    float RotateLimit = 95, SlideLimit = 1; // degrees and metres, of the left one
    float Speed = 1.6f;                     // metres a second, or 200 times as many degrees

    void SetOpen(float share); // at once: 0 shut, 1 open
    void MoveTo(bool open);
    float Share() const { return share_; }
    bool IsShut() const { return share_ == 0 && goal_ == 0; }
    void SetSolid(bool solid); // false: not even while they are shut
    bool IsSolid() const { return isSolid_; }

    void Created() override;
    void Frame() override; // only while the leaves move

private:
    struct Leaf {
        Ref<Object> object;
        Vec3 place;
        Quat turn;
        float side = 1;
    };
    void Place(float share);
    void Harden();

    std::vector<Leaf> leaves_;
    float share_ = 0, goal_ = 0;
    bool isSolid_ = true;
};
