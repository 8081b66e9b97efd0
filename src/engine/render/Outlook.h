// What is seen from within a room: all that is in it, and else only what lies behind its doors and
// windows.
#pragma once

#include "engine/objects/Object.h"
#include "math/Bounds.h"

#include <array>
#include <vector>

// The rooms of a scene.
class Walls : public ComponentOf<Walls> {
public:
    struct Room {
        Bounds box;
        std::vector<Bounds> openings;
    };
    std::vector<Room> Rooms;
};

class Outlook {
public:
    Outlook() = default; // everywhere
    Outlook(Vec3 eye, const Walls& walls);
    bool MayBeSeen(const Bounds& thing) const;

private:
    // Seen along one axis, an opening lets a wedge of light through.
    struct Wedge {
        size_t across, along;
        Vec2 right, left; // of its edges, inwards
        bool Meets(Vec3 eye, const Bounds& thing) const;
    };
    static std::vector<Wedge> Through(Vec3 eye, const Bounds& opening);

    Vec3 eye_;
    bool isInRoom_ = false;
    Bounds room_;
    std::vector<std::vector<Wedge>> openings_;
};
