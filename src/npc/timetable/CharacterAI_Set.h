// A day: jobs that many people have in common, each in its window of time. Somebody gets entries of
// their own from it, with their own home, post and lectern.
#pragma once

#include "engine/objects/Object.h"
#include "npc/timetable/NextMove.h"

class CharacterStatus;

class CharacterAI_Set : public ComponentOf<CharacterAI_Set> {
public:
    struct Routine {
        std::string name;
        std::vector<NextMove> moves; // their windows are the set's
    };
    struct CharacterAI_TimeExt {
        Times BeginTimeE, EndTimeE;
        std::shared_ptr<const Routine> AItime;
        bool Skip = false; // is passed over
    };
    std::vector<CharacterAI_TimeExt> AItime;

    std::vector<NextMove> GetNextMove(const CharacterStatus& whose) const;
    const Times& GetBeginTime(size_t i) const { return AItime.at(i).BeginTimeE; }

    static int GetClassRoomNum(std::string_view text); // "Goto_2_1" is 21; 0 without a class
};
