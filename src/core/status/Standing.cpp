/*
 * Turns the liking that a person has for the player's character into a word and a share for a bar.
 * With looks up the liking, picks the first row of kRelationships that it reaches, and then
 * measures progress: towards the row above for a liking of zero or more, towards kWorst for one
 * below zero.
 */
#include "core/status/Standing.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/ui/Icons.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <limits>

namespace {

// Ordered from the highest liking down, because With takes the first row that fits. The last row
// starts at the smallest int, so a row is found for whatever number comes.
constexpr struct {
    int from; // of the liking
    const char* word;
    bool isSoon = false; // and not yet
} kRelationships[] = {{SystemManager::LikeBestFriend, "親友"},
                      {SystemManager::LikeCloseFriend, "親友", true},
                      {SystemManager::LikeFriend, "友人"},
                      {SystemManager::LikeAcquaintance, "知り合い"},
                      {0, "他人"},
                      {-10, "ボコボコにしたい"},
                      {-20, "殺したい"},
                      {std::numeric_limits<int>::min(), "消したい"}};

std::string WithHeart(const std::string& words) {
    return ui::AsText(ui::Icon::Heart) + " " + words;
}

constexpr int kWorst = -40; // nobody needs to know more exactly

} // namespace

Standing Standing::With(const CharacterStatus& who) {
    const int liking = who.LikingOf(System().m_CharacterStatus->ID);
    const auto fits = [&](const auto& each) { return liking >= each.from; };
    const auto* found = std::ranges::find_if(kRelationships, fits);
    const std::string word = Localize::FindKey(found->word);
    // A liking of -10 gives -10 / -40 = 0.25; from -40 down the bar is full.
    if (liking < 0) return {word, std::min(float(liking) / kWorst, 1.f), true};
    const bool isBest = found == std::begin(kRelationships);
    // The best row has none before it, so found - 1 must not be read there.
    const int to = isBest ? liking : (found - 1)->from;
    const std::string words = found->isSoon ? Localize::FindKey("standing.soon", word) : word;
    return {liking > 0 ? WithHeart(words) : words,
            isBest ? 1 : float(liking - found->from) / float(to - found->from)};
}
