/*
 * Draws a line for a keeper who has served and shows it in a bubble over the attendant, under one
 * translated name for all.
 */
#include "conversation/Attendant.h"

#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "persistence/texts/Localize.h"

std::string Attendant::Name() { return Localize::FindKey("talk.attendant"); }

void Attendant::Answer() {
    constexpr float kOverHead = 0.22f, kAcross = 5, kReads = 5; // metres, seconds
    System().bubbles->Show(*object, Name(), Phrases::DrawAs("keeper", *object, "served"), kOverHead,
                           kAcross, kReads, nullptr);
}
