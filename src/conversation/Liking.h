// What people feel for each other. Who has no number is nothing to anybody.
#pragma once

class CharacterStatus;

int LikingOf(const CharacterStatus& who, const CharacterStatus& other);
void AddLike(CharacterStatus& who, const CharacterStatus& other, int like); // the next save has it
void ReturnFriendship(CharacterStatus& who,
                      const CharacterStatus& other); // if the other is a friend
