// Tells the two pupils of each lesson as it begins, every day, until they have its trophy;
// before that, where the first one is, and in P.E., what is missing or to be done.
#pragma once

#include "engine/objects/Object.h"

#include <set>
#include <string>
#include <string_view>
#include <vector>

class LessonNotices : public ComponentOf<LessonNotices> {
public:
    void Frame() override; // each one: they are told for two seconds only

private:
    void Tell(std::string notice, double until); // second of the day

    std::set<std::string_view> told_;  // today, since the last change of character
    std::vector<std::string> notices_; // today's, for who is played
    int toldTo_ = -1, toldOn_ = -1;
};
