// Who likes the player becomes a friend by what the two do together: meals, lessons, clubs, walks.
#pragma once

class CharacterStatus;

namespace friendship {

// Once each, when liking and shared hours have come so far: a notice, and a word of theirs.
void Tell(CharacterStatus& who);
bool IsToldTo(const CharacterStatus& who); // they know that they are friends
// They have been friendly, and no longer are.
bool HasCooled(const CharacterStatus& who);

} // namespace friendship
