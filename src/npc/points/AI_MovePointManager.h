// Places that people find by themselves: lecterns, the school's gates, and where to flee to.
#pragma once

#include "core/Manager.h"

class AI_MovePointManager : public ManagerOf<AI_MovePointManager> {
public:
    // Of the classes of one grade: 1 and 2.
    struct Kyodan {
        std::array<Ref<Object>, 3> trm;
    };
    using Grades = std::array<Kyodan, 4>; // 1 to 3

    std::vector<Ref<Object>> RunawayPoint, SchoolGates;
    Grades KyodanPosC, KyodanPosL, KyodanPosR, KyodanPosRotate; // middle, sides, facing the board
};
