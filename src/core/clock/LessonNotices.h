// Tells the two pupils of each lesson as it begins, every day, until they have its trophy.
#pragma once

#include "engine/objects/Object.h"

#include <set>
#include <string_view>

class LessonNotices : public ComponentOf<LessonNotices> {
public:
    void Frame() override; // each one: they are told for two seconds only

private:
    void TellOwnRoom() const;

    std::set<std::string_view> told_; // today, since the last change of character
    int toldTo_ = -1, toldOn_ = -1;
};
