#include "core/status/Standing.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/ui/Icons.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <limits>

namespace {

constexpr struct {
    int from; // of the liking
    const char* word;
} kRelationships[] = {{SystemManager::LikeCloseFriend, "親友"},
                      {SystemManager::LikeFriend, "友人"},
                      {SystemManager::LikeAcquaintance, "知り合い"},
                      {0, "他人"},
                      {-10, "ボコボコにしたい"},
                      {-20, "殺したい"},
                      {std::numeric_limits<int>::min(), "消したい"}};

std::string WithHeart(const char* word) {
    return ui::AsText(ui::Icon::Heart) + " " + Localize::FindKey(word);
}

constexpr int kWorst = -40; // nobody needs to know more exactly

} // namespace

Standing Standing::With(const CharacterStatus& who) {
    const int liking = who.LikingOf(System().m_CharacterStatus->ID);
    const auto fits = [&](const auto& each) { return liking >= each.from; };
    const auto* found = std::ranges::find_if(kRelationships, fits);
    const bool isBest = found == std::begin(kRelationships);
    const int from = std::max(found->from, kWorst);
    const int to = isBest ? liking : (found - 1)->from;
    return {liking > 0 ? WithHeart(found->word) : Localize::FindKey(found->word),
            isBest ? 1 : std::clamp(float(liking - from) / float(to - from), 0.f, 1.f)};
}
