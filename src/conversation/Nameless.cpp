/*
 * Speaks for somebody who is known only by kinds: Answer draws one line that suits them, shows it
 * in a bubble and passes the same words to Murmur.
 */
#include "conversation/Nameless.h"

#include "conversation/Murmur.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "persistence/texts/Localize.h"

std::string Nameless::Name() const { return Localize::FindKey(Title); }

void Nameless::Answer(float heardFrom) {
    constexpr float kOverHead = 0.22f, kReads = 5; // metres, seconds
    const std::string words = Phrases::DrawAs(Kinds, *object, Occasion);
    System().bubbles->Show(*object, Name(), words, kOverHead, heardFrom, kReads, nullptr);
    Murmur(*object, Voice, words);
}
