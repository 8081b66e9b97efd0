// Somebody of the background, who has neither a name nor a mind of their own: where one finds them,
// and at which hours.
#pragma once
#include "math/Vec.h"

#include <string>
#include <vector>

namespace art::town {

struct Guest {
    enum Doing {
        Stands,
        Sits,
        SitsAtTable,
        Strolls,
        Serves,
        FliesKite,
        Dances,
        Sunbathes,
        Bathes,
        Rides
    };
    enum Sex { Man, Woman }; // or a boy and a girl
    enum Days { Daily, NotOnSundays };

    int number; // gives them their looks, and makes them late; nobody shares it
    Doing doing;
    Vec3 at;
    Sex sex;
    float age;
    const char* outfit;
    int from, until; // hours
    float yaw = 0;   // who sits looks as the seat does
    float far = 0;   // metres that a stroll leads ahead, and back a step further left
    Days days = Daily;
    const char* words = "soldout"; // occasion of what somebody says who serves
};

struct Gathering { // they come and go with the camera
    std::string place;
    std::vector<Guest> guests;
    float seenFrom; // metres
};

} // namespace art::town
