#include "conversation/Nameless.h"

#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "persistence/texts/Localize.h"

std::string Nameless::Name() const { return Localize::FindKey(Title); }

void Nameless::Answer(float heardFrom) {
    constexpr float kOverHead = 0.22f, kReads = 5; // metres, seconds
    System().bubbles->Show(*object, Name(), Phrases::DrawAs(Kinds, *object, Occasion), kOverHead,
                           heardFrom, kReads, nullptr);
}
