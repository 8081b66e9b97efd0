// Tells the two pupils of each lesson as it begins, until they have its trophy.
#pragma once

#include "core/trophies/Trophy.h"
#include "engine/objects/Object.h"

#include <set>

class LessonNotices : public ComponentOf<LessonNotices> {
public:
    void Frame() override; // each one: they are told for two seconds only

private:
    void TellOwnRoom() const;

    std::set<Trophy::ID> told_; // since the last change of character
    int toldTo_ = -1;
};
