// Whoever sits at this desk writes, and lays the pencil down with the next press or on getting up.
#pragma once

#include "core/controls/ActionSpot.h"

class Homework : public ComponentOf<Homework, ActionSpot> {
public:
    std::string Label() const override { return writer_ ? "prompt.StopWriting" : "prompt.Write"; }
    void Act(Object& player) override { SetWriting(player, !writer_); }
    void Step() override;

private:
    Ref<Object> Writer() const;
    void SetWriting(Object& writer, bool writes);

    Ref<Object> writer_;
};
