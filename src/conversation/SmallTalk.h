// Lines that the player can say to somebody, and how they are taken. Lines are keys of chat texts.
#pragma once

#include <string>
#include <vector>

class CharacterStatus;

// Two compliments, a third or a request for money, and two put-downs.
std::vector<std::string> DrawTalkLines();
void ReplyTo(const std::string& line, CharacterStatus& player, CharacterStatus& partner);
