// What the player can say to somebody, and how it is taken.
#pragma once

#include <string>
#include <vector>

class CharacterStatus;

struct Remark {
    std::string words; // the key of a chat text; what has a topic is in the player's language
    std::string topic; // "own", "club": people answer with their lines of data/lines.tsv

    auto operator<=>(const Remark&) const = default;
};

// Two kind words, a request for money or a question about the partner's own affairs, and two
// put-downs.
std::vector<Remark> DrawTalkLines(const CharacterStatus& partner);
std::string FoodOf(const CharacterStatus& who); // as they like it: "rice balls", "curry"
void ReplyTo(const Remark& remark, CharacterStatus& player, CharacterStatus& partner);
