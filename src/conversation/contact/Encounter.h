// Two people close together for a moment, face to face: a high five, a hug. Then the partner steps
// back.
//   Encounter::Begin(player, partner, {.gap = 0.7f, .seconds = 1.9f, .own = "hug", ...});
#pragma once

#include "engine/objects/Object.h"
#include "npc/Interruption.h"

class Encounter : public ComponentOf<Encounter>, public Interrupter {
public:
    struct Way {
        float gap = 0, aside = 0; // metres between them, and to the player's left
        float seconds = 0;
        std::string own, partners;                           // states that they play
        void (*touch)(Object& one, Object& other) = nullptr; // one of Handclasp's
        float from = 0, to = 0;                              // seconds, of the touch
    };
    static bool CanMeet(const Object& player, const Object& partner); // not up in the air, say
    static void Begin(Object& player, Object& partner, const Way& way);

    static void LetGoOf(const Object& who); // ends whichever it is in

    bool IsOn() const { return bool(partner_); }
    void End();
    bool Keeps(const CharacterAI& mind) const override;
    static const std::vector<NamedCall> kCalls;
    void LateFrame() override;
    void Destroyed() override { End(); }

private:
    void HoursPass();
    void Meet(Object& partner, const Way& way);
    void Touch() { SetEnabled(true); }
    void EndTouch();

    Ref<Object> partner_;
    Way way_;
};
