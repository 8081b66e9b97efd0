/*
 * Hangs one water effect on this object while the player is inside, plays its sound and gives the
 * player a rinsing gesture; on the way out the water stops first and the gesture a little later.
 * Several showers may share the one effect, so its parent tells who has it now. HasWater asks for
 * that before the water is stopped or hidden, so that a shower does not cut off another's.
 */
#include "world/effects/ParticleParentSetStartTrigger.h"

#include "actions/GenericAnime.h"
#include "core/SystemManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/ParticleSystem.h"

namespace {

constexpr const char* kRinsing = "shower_otoko";
constexpr float kLastRub = 1; // seconds, on the way out

} // namespace

void ParticleParentSetStartTrigger::Entered(Object& player) {
    auto* guest = player.Get<GenericAnime>();
    if (!guest) return;
    const auto* effects = ParticleManager::Instance();
    if (!ParticleObj && effects && pType == ParticleManager::Ptype::Shower)
        ParticleObj = effects->Shower;
    if (!ParticleObj) return;
    ParticleObj->SetParent(object.Get());
    ParticleObj->SetLocalPose({}, {});
    ParticleObj->SetActive(true);
    ParticleObj->Get<ParticleSystem>()->Play();
    if (auto* sound = ParticleObj->Get<AudioSource>()) sound->Play();
    // Whoever comes back within the last rub would otherwise lose the new gesture to the old
    // timer. Only a change of guest ends the old one's gesture at once.
    Cancel(&ParticleParentSetStartTrigger::EndRinsing);
    if (guest_ != guest) EndRinsing();
    guest_ = guest;
    guest->SetAnimeStart("", kRinsing, "", false, true, false, false);
}

void ParticleParentSetStartTrigger::Left(Object&) {
    if (!guest_) return;
    // Set before the water is looked at: the gesture has to end even if another shower has taken
    // the effect.
    After(kLastRub, &ParticleParentSetStartTrigger::EndRinsing);
    if (!HasWater()) return;
    ParticleObj->Get<ParticleSystem>()->Stop();
    if (auto* sound = ParticleObj->Get<AudioSource>()) sound->Stop();
}

// The gesture has no end of its own. It goes on under the next shower.
void ParticleParentSetStartTrigger::EndRinsing() {
    // The guest is forgotten first. If the water still hangs here, next is this very shower, no
    // longer matches, and the gesture stops; if it hangs at another that has the same guest, the
    // gesture goes on.
    const Ref<GenericAnime> guest = std::exchange(guest_, {});
    const auto* next = ParticleObj ? ParticleObj->GetAbove<Self>() : nullptr;
    if (guest && guest->GetUpperState() == kRinsing && !(next && next->guest_ == guest))
        guest->StopGenericAnime();
}

void ParticleParentSetStartTrigger::Destroyed() {
    const auto* system = SystemManager::Instance();
    if (!system || !system->IsEnabled() || !HasWater()) return;
    // The effect is taken off this object before that is gone, for other showers may still want
    // it.
    ParticleObj->SetActive(false);
    ParticleObj->SetParent(nullptr);
}

bool ParticleParentSetStartTrigger::HasWater() const {
    return ParticleObj && ParticleObj->Parent() == object.Get();
}
