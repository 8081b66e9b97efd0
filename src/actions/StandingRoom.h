// Where somebody can stand: before they take a seat, after they got up, off a ride, after a warp.
//   const Vec3 place = StandingRoom{bed, hana, hana.Position()}.Find({{beside, 2}, {behind, 1}});
#pragma once

#include "engine/objects/Object.h"

#include <optional>
#include <span>

class StandingRoom {
public:
    using Places = std::span<const Vec3>; // as seen from a point, for an adult

    // Of places that are as good, the nearest one to somebody counts. Who steps out keeps off
    // others, but for whoever is the point; who is on the way to a seat is given way.
    StandingRoom(const Object& point, const Object& who, Vec3 nearTo, bool keepsOffPeople = false);
    StandingRoom& SeenFrom(Vec3 feet); // where they are on that point, which may be a high seat

    std::optional<Vec3> Among(Places places) const; // with ground and room
    // Always finds one: of the first of these that has any, else farther off, else lower down. A
    // gap from which nobody can walk on is no place while there is any other as high.
    Vec3 Find(std::span<const Places> rows) const;

private:
    struct Ground;
    enum class Then { WalksOn, Stays };

    std::optional<Vec3> Among(Places places, float deepest, Then then) const;
    std::optional<Vec3> Farther(float deepest, Then then) const;
    std::optional<Ground> GroundAt(Vec3 place, float deepest) const;
    bool HasRoom(const Ground& ground) const;

    const Object& point_;
    const Object& who_;
    Vec3 from_, nearTo_;
    bool keepsOffPeople_;
    float size_;
    Quat turn_;
};
