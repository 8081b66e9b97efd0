// As much of a mesh as the graphics card has: all of it around the camera, and of a static one the
// far triangles everywhere.
#pragma once

#include "engine/render/Drawing.h"

#include <optional>

enum class Detail { Coarse, Whole };

MeshData CoarseOf(const MeshData& mesh); // without the near triangles and their vertices

class Likeness {
public:
    struct Sight {
        float distance;        // to where its detail is measured
        float reach, nearness; // up to where it is drawn at all, and with its near triangles
        float size;            // from corner to corner
        bool isSeen, isClose;
        bool isRoofed; // one looks from a room, where there is little sun
        uint8_t cameras;
        bool isHidden = false; // by something else, or too small
        bool isShadowSeen = true;
        bool isBehindWalls = false; // only its shadow may be seen
    };
    struct Need {
        Detail detail;
        size_t triangles;
        bool isUrgent; // or there would be a gap in the picture
    };

    Likeness() = default;
    explicit Likeness(bool isStatic) : isStatic_(isStatic) {}
    void Count(const MeshData& mesh); // one of those that it stands for

    // Shows what it has, lets go of what lies far behind, and tells what it lacks most.
    std::optional<Need> Follow(const Sight& sight);
    void Take(Detail detail, std::unique_ptr<Drawing> drawing);

    Drawing* Whole() const { return whole_.get(); }
    void MoveTo(const Mat4& at);

private:
    void Show(const Sight& sight);
    std::optional<Need> Lack(const Sight& sight) const;
    bool IsTwofold() const { return isStatic_ && nearOnly_ > 0; }
    float WholeUpTo(const Sight& sight) const;

    bool isStatic_ = false;
    size_t nearOnly_ = 0, far_ = 0; // triangles
    std::unique_ptr<Drawing> coarse_, whole_;
};
