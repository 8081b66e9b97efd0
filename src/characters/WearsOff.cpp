#include "characters/WearsOff.h"

#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"

const std::vector<NamedCall> WearsOff::kCalls = {{"ClockJumped", &WearsOff::Look}};

void WearsOff::Begin(Object& who) {
    constexpr double kMorning = At(5); // before anybody sets out
    auto* wearsOff = who.Get<WearsOff>();
    if (!wearsOff) wearsOff = &who.Add<WearsOff>();
    const TownClock& clock = *System().clock;
    const int day = clock.day() + (clock.GameTime() < kMorning ? 0 : 1);
    wearsOff->until_ = At(24) * day + kMorning;
}

void WearsOff::Look() {
    if (System().clock->Now() < until_ || IsOnSomebody(*object)) return;
    object->Get<CharacterStatus>()->ChangeBodySize(false);
    object->Call("RegainSize");
    Destroy();
}
