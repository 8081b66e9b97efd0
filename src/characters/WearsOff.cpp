#include "characters/WearsOff.h"

#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"

const std::vector<NamedCall> WearsOff::kCalls = {{"ClockJumped", &WearsOff::Look}};

void WearsOff::Begin(Object& who) {
    auto* wearsOff = who.Get<WearsOff>();
    if (!wearsOff) wearsOff = &who.Add<WearsOff>();
    wearsOff->until_ = System().clock->NextDawn();
}

void WearsOff::Look() {
    if (System().clock->Now() < until_ || IsOnSomebody(*object)) return;
    object->Get<CharacterStatus>()->ChangeBodySize(false);
    object->Call("RegainSize");
    Destroy();
}
