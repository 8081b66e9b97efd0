/*
 * Lights a fire and puts it out, at each press or by the player's choice. Putting out only stops
 * the particles; the object goes a second later. In that second the fire counts as not burning, so
 * Make can light the same object again.
 */
#include "world/switches/DanroActionTrigger.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/render/ParticleSystem.h"
#include "world/effects/FirePos.h"
#include "world/sound/SoundManager.h"

void DanroActionTrigger::ONOFF() { IsBurning() ? StopFire() : Make(); }

void DanroActionTrigger::Make() {
    auto* place = object->GetBelow<FirePos>();
    if (!place || IsBurning()) return;
    // Must come before the fire is reused, or the pending call would destroy it while it burns.
    Cancel(&DanroActionTrigger::DestroyFireInvoke);
    if (!Fire) Fire = place->Make();
    if (!Fire) return;
    Fire->Get<ParticleSystem>()->Play();
    if (Glow) Glow->SetActive(true);
    // From its place: one that burns from the start is not heard all over the town.
    Game::Instance().audio.PlayAt("fireboo2", Fire->Position());
}

void DanroActionTrigger::StopFire() {
    if (!IsBurning()) return;
    Fire->Get<ParticleSystem>()->Stop();
    if (Glow) Glow->SetActive(false);
    After(1, &DanroActionTrigger::DestroyFireInvoke);
    SoundManager::PlaySe("kati4");
}

void DanroActionTrigger::DestroyFireInvoke() {
    // Fire is emptied as well, so the next Make asks the place for a new one.
    if (Fire) std::exchange(Fire, {})->Destroy();
}

void DanroActionTrigger::Act(Object&) {
    if (!ShowSelectWindow) return ONOFF();
    RestUntilNextVisit();
    ShowSentakusi(*this, "",
                  {{"Light the stove", &DanroActionTrigger::Make},
                   {"Turn off the stove", &DanroActionTrigger::StopFire}});
}
