// Templates of the people of the background, who have no name and no mind of their own.
#pragma once

#include "math/Vec.h"

#include <cstdint>

class Content;
class Object;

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

// The same number gives the same looks.
void BuildGuest(Object& root, Content& content, const Guest& guest, uint32_t number);
