/*
 * Decides whether a click on somebody is a tap or a blow. Tap() counts the taps on one target in a
 * row, has the target answer the first two and lets the third through as a blow. Another target,
 * or ten seconds without a counted click, starts the count again.
 */
#include "actions/combat/Taps.h"

#include "characters/CharacterStatus.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Slips.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr const char* kAnswers[] = {"tapped", "poked"}; // occasions of what they say
constexpr float kOneTap = 0.8f;                         // seconds, however often one clicks
constexpr float kRemembered = 10;                       // seconds
constexpr float kToldFor = 5;                           // seconds

bool HasDoneNothing(const Object& who) {
    const auto* mind = who.Get<CharacterAI>();
    return mind && mind->m_CharacterStatus && mind->IsAlive() && IsPeaceful(who);
}

} // namespace

bool Taps::Tap(Object& player, Object& target) {
    const auto* own = player.Get<CharacterAI>();
    if (!own || !HasDoneNothing(target) || MeansBlows(*own) || Battles::IsOn()) return false;
    const double now = Game::Instance().time.Now, since = now - last_;
    const bool goesOn = tapped_ == &target && since < kRemembered;
    // A click within 0.8 seconds is part of the same tap. It leaves last_ alone, so quick clicking
    // does not put off the next tap. Once blows are meant, nothing is held back.
    if (goesOn && !isMeant_ && since < kOneTap) return true;
    if (!goesOn) taps_ = 0;
    tapped_ = target;
    last_ = now;
    // taps_ is 0 and then 1 for the two answers; at 2 it stays there, so further clicks are blows
    // as well.
    isMeant_ = taps_ == std::size(kAnswers);
    if (isMeant_) return false;
    Talker::Of(player).Gesture("Give01");
    const CharacterStatus& who = *target.Get<CharacterStatus>();
    Talker::Of(target).Answer(player, Phrases::Draw(who, kAnswers[taps_]));
    if (++taps_ == std::size(kAnswers))
        System().messages->JimakuNewText(Localize::FindKey("tap.talk"), kToldFor);
    return true;
}
