// What teachers say in class: the rows of data/lessons.tsv, another lesson each day. A timetable
// names a part, such as "Eigo.begin"; the lines of "Eigo.more" last as long as the lesson does.
#pragma once

#include "core/Manager.h"

#include <map>
#include <set>

class CharacterAI;
struct NextMove;

// On a teacher.
class Lesson : public ComponentOf<Lesson> {
public:
    double HourEnds = 0;        // second of all days
    std::set<std::string> Said; // in this hour: the next class is greeted, too
    float Begin = 0, End = 0;   // seconds of the day that the lines last; 0: one follows the other
    int Line = -1;              // said last

    int LineDue(size_t lines) const; // -1: not yet
};

class Lessons : public ManagerOf<Lessons> {
public:
    static int Today(); // from 1 on
    static void Prepare(CharacterAI& teacher, const NextMove& entry,
                        const std::vector<NextMove>& day);

    void Created() override;

private:
    struct Words {
        std::string key,
            hour; // of a chat text, and when it is said: "morning", "afternoon", always
    };
    using Part = std::map<int, std::vector<Words>>; // by day; 0: any day
    std::map<std::string, Part, std::less<>> parts_;
};
