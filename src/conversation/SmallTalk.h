// Lines that the player can say to somebody, and how they are taken. Lines are keys of chat texts.
#pragma once

#include <string>
#include <vector>

class CharacterStatus;

std::vector<std::string> DrawTalkLines(); // three compliments and two put-downs
void ReplyTo(const std::string& line, CharacterStatus& player, CharacterStatus& partner);
