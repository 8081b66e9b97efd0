// Whoever sits at this desk writes, and lays the pencil down with the next press or on getting up.
#pragma once

#include "engine/objects/Object.h"

class Homework : public ComponentOf<Homework> {
public:
    Ref<Object> Prompt; // shown to the player while there is something to write

    void Frame() override;

private:
    Ref<Object> Writer() const;
    void SetWriting(Object& writer, bool writes);

    Ref<Object> writer_;
};
