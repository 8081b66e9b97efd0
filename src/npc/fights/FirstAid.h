// Goes to somebody who has been knocked out, asks how they are, and then on with its day.
#pragma once

#include "engine/objects/Object.h"
#include "npc/Interruption.h"

void LookAfter(Object& fallen); // a teacher and a friend who see it come; else somebody calls out

class FirstAid : public ComponentOf<FirstAid>, public Interrupter {
public:
    static void Give(Object& helper, Object& patient, const char* words);

    bool Keeps(const CharacterAI&) const override { return bool(patient_); }
    static const std::vector<NamedCall> kCalls;
    void Frame() override;
    void Destroyed() override { End(); }

private:
    void Ask();
    void End();

    Ref<Object> patient_;
    const char* words_ = "";
    float seconds_ = 0; // on the way
};
