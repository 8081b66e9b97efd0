/*
 * Announces that somebody has become the player's friend, and tells whether a liking has cooled.
 * Tell compares the liking and the number of shared memories with kSteps, and keeps what it has
 * announced as one more memory, so that the same step isn't announced twice while that is kept.
 */
#include "conversation/Friendship.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

constexpr const char* kTold = "friends"; // they remember it, too

struct Step {
    int liking, shared; // kinds of things done together
    const char* notice;
};
// Highest first, as Tell takes the first step that fits: a liking high enough for both, but with 4
// shared kinds, gives friend.new.
constexpr Step kSteps[] = {{SystemManager::LikeBestFriend, 5, "friend.best"},
                           {SystemManager::LikeFriend, 3, "friend.new"}};

int LikingOf(const CharacterStatus& who) { return who.LikingOf(System().m_CharacterStatus->ID); }

int SharedWith(const CharacterStatus& who) {
    // The notice is a memory itself and must not count: 3 kinds including it are 2 shared.
    return Memories::Kinds(who) - int(Memories::Of(who, kTold) != nullptr);
}

} // namespace

bool friendship::IsToldTo(const CharacterStatus& who) { return Memories::Of(who, kTold); }

// Whoever sat beside the player in class, say, is no friend yet, but knows who has hurt them.
bool friendship::HasCooled(const CharacterStatus& who) {
    const int liking = LikingOf(who);
    if (liking >= SystemManager::LikeAcquaintance) return false;
    const auto& player = *System().m_CharacterStatus;
    return player.LikingOf(who.ID) >= SystemManager::LikeAcquaintance ||
           (liking < 0 && Memories::Kinds(who) > 0);
}

void friendship::Tell(CharacterStatus& who) {
    const int liking = LikingOf(who), shared = SharedWith(who);
    const auto* const step = std::ranges::find_if(
        kSteps, [&](const Step& each) { return liking >= each.liking && shared >= each.shared; });
    if (step == std::end(kSteps) || who.isAnimal) return;
    const Memory* told = Memories::Of(who, kTold);
    // After friend.best the lower step stays unsaid, even if the liking has dropped back to it.
    if (told && (told->Thing == step->notice || told->Thing == kSteps[0].notice)) return;
    Memories::Keep(who, kTold, step->notice);
    System().messages->ShowEventNotice(Localize::FindKey(step->notice, Localize::GetName(who)),
                                       Messages::kForGood);
    SoundManager::PlaySe("Special & Powerup (33)");
    auto* voice = who.object->Get<ChatEvent>();
    const std::string words = voice ? Phrases::Draw(who, step->notice) : "";
    // Also covers a missing voice, which leaves the words empty, so voice can be used below.
    if (words.empty()) return;
    voice->GreetOnce(words);
    voice->Chat(words);
}
