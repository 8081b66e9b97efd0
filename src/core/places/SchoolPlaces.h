// Rooms and grounds of the school: their names, and the ways there.
#pragma once

#include "core/places/TownMap.h"

#include <span>
#include <string>

struct SchoolPlace {
    const char *volume, *name; // of the town's plan, and of its words
    const char* way = nullptr; // none: it is easily found
    const char* number = "";   // of a class

    std::string Name() const;
    std::string NameAndWay() const;
    Bounds Area() const;
    bool IsRoom() const; // of the school building, below others or above them
};

std::span<const SchoolPlace> SchoolPlaces();
const SchoolPlace& SchoolPlaceIn(std::string_view volume); // throws when the school has none
const SchoolPlace* ClassroomNumbered(int classRoom);       // 21: of class 2-1; 0 has none
