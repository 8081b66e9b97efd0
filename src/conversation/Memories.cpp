/*
 * Keeps what characters have done with the player and lets them speak of it later. Keep leaves one
 * entry for each pair and occasion, so Find can stop at the first match and Kinds has only to
 * count. The lookups compare With to whoever is the player now, so a change of player hides the
 * other memories without losing them. Recall leaves the wording, and the choice of a line not said
 * lately, to Phrases.
 */
#include "conversation/Memories.h"

#include "actions/Companions.h"
#include "characters/CharacterStatus.h"
#include "conversation/Friendship.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

// Enough for years with everybody: whose hours fade is no longer known as a friend.
constexpr size_t kMost = 5000;

int PlayersID() {
    const auto* system = SystemManager::Instance();
    return system && system->m_CharacterStatus ? system->m_CharacterStatus->ID
                                               : CharacterRecord::kNobody;
}

// The oldest fade.
void Fade(std::vector<Memory>& memories) {
    if (memories.size() > kMost) memories.erase(memories.begin(), memories.end() - kMost);
}

} // namespace

// When is not among the SavedFields, so a loaded memory keeps -1e9 and counts as stale until the
// occasion comes again.
bool Memory::IsFresh() const { return System().clock->Now() - When < At(1); }

void Memories::Keep(CharacterStatus& who, const std::string& what, const std::string& thing) {
    if (!Instance() || who.ID == CharacterRecord::kNobody) return;
    const double now = System().clock->Now();
    // An occasion without a thing only renews the time: after "meal" with "Curry", a bare "meal"
    // leaves "Curry" to be spoken of, and friendship::Tell is not called.
    if (Memory* known = thing.empty() ? Find(who, what) : nullptr) {
        known->When = now; // and perhaps of something more exact
        return;
    }
    std::vector<Memory>& memories = Instance()->memories_;
    const int player = PlayersID();
    // The same occasion with another thing replaces the old entry. The new one goes to the end, as
    // Fade cuts from the front.
    std::erase_if(memories, [&](const Memory& each) {
        return each.Of == who.ID && each.With == player && each.What == what;
    });
    memories.push_back({who.ID, player, what, thing, now});
    Fade(memories);
    friendship::Tell(who);
}

void Memories::KeepTogether(const std::string& what) {
    constexpr float kNear = 8; // metres
    if (!Instance() || !System().m_Character) return;
    for (const Object* companion : CompanionsNear(*System().m_Character, kNear))
        if (auto* status = companion->Get<CharacterStatus>()) Keep(*status, what);
}

int Memories::Kinds(const CharacterStatus& who) {
    if (!Instance()) return 0;
    return int(std::ranges::count_if(Instance()->memories_, [&](const Memory& each) {
        return each.Of == who.ID && each.With == PlayersID();
    }));
}

const Memory* Memories::Of(const CharacterStatus& who, const std::string& what) {
    return Find(who, what);
}

Memory* Memories::Find(const CharacterStatus& who, const std::string& what) {
    // The pointer leads into the vector, so it must not be held across a Keep or a Load.
    if (!Instance()) return nullptr;
    const auto found = std::ranges::find_if(Instance()->memories_, [&](const Memory& each) {
        return each.Of == who.ID && each.With == PlayersID() && each.What == what;
    });
    return found == Instance()->memories_.end() ? nullptr : &*found;
}

std::string Memories::Recall(const CharacterStatus& who) {
    if (!Instance()) return "";
    // A copy, so that leaving out the memories of others, and "walk" during a walk, touches
    // nothing that is kept.
    std::vector<Memory> shared = Instance()->memories_;
    const bool isOnIt = IsCompanionOf(*System().m_Character, *who.object);
    std::erase_if(shared, [&, player = PlayersID()](const Memory& each) {
        return each.Of != who.ID || each.With != player || (each.What == "walk" && isOnIt);
    });
    if (shared.empty()) return "";
    const Memory& drawn = Game::Instance().random.OneOf(shared);
    return Phrases::DrawNew(who, drawn.What, Localize::FindKey(drawn.Thing));
}

void Memories::Save(SavedGame& game) const { game.Save("memories", memories_); }
void Memories::Load(SavedGame& game) { game.LoadInto("memories", memories_, Fade); }
