/*
 * Makes somebody act confused once a delay has passed. StartInvoke adds the component if need be
 * and sets the timer; Begin then draws between staggering and flapping, plays it for kPasses
 * seconds, and says a line of gibberish.
 */
#include "npc/moods/Confusion.h"

#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "kit/characters/abilities/Does.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kPasses = 12;  // seconds
constexpr float kPace = 0.15f; // of the usual one, of whoever staggers
constexpr float kHeard = 30;   // metres
constexpr const char* kGibberish[] = {"くぇぽあぴぷしゅじこ▽！？", "×◎ぷげひこ！？",
                                      "ぷぇひっ？！ぷあうぇぴっぴ！！", "ふじこっ！？"};

} // namespace

void Confusion::StartInvoke(Object& who, float seconds) {
    auto* confusion = who.Get<Confusion>();
    if (!confusion) confusion = &who.Add<Confusion>();
    confusion->After(seconds, &Confusion::Begin);
}

void Confusion::Begin() {
    Random& chance = Game::Instance().random;
    // Asked only now, as they may have sat down during the delay. Whoever sits never staggers, but
    // flaps their arms.
    const bool staggers = chance.Range(0, 2) == 1 && !Does<Sit>(*object);
    const char *legs = staggers ? "walk_poison" : "",
               *arms = staggers ? legs : "HakutyouAttack_loop";
    if (auto* anime = object->Get<GenericAnime>()) {
        anime->PlayFor(kPasses, legs, arms, false, true);
        if (staggers) anime->m_SpeedMultiplier = kPace;
    }
    // Apart from the animation: who has no GenericAnime still talks.
    if (auto* voice = object->Get<ChatEvent>())
        voice->Chat(Localize::FindChat(chance.OneOf(kGibberish)), kHeard);
}
