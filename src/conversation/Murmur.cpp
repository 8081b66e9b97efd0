#include "conversation/Murmur.h"

#include "art/sound/Sounds.h"
#include "characters/CharacterStatus.h"
#include "characters/VoiceKind.h"
#include "core/SystemManager.h"
#include "engine/audio/AudioSource.h"

namespace {

constexpr const char* kMouth = "Voice";
constexpr float kHeard = 12, kClear = 2.5f; // metres
constexpr float kDeepest = 0.9f, kStep = 0.02f;
constexpr int kPitches = 11;

AudioSource& VoiceOf(const CharacterStatus& who) {
    if (Object* known = who.object->Child(kMouth)) return *known->Get<AudioSource>();
    return who.object->AddChild(kMouth, {0, 1.4f, 0}).Add<AudioSource>([&](AudioSource& voice) {
        voice.Group = AudioGroup::Voices;
        voice.Near = kClear;
        voice.Far = kHeard;
        voice.Pitch = kDeepest + kStep * float(std::max(who.ID, 0) % kPitches);
    });
}

} // namespace

void Murmur(const CharacterStatus& who, const std::string& words) {
    const bool isBeast = who.isCat || who.isDog || who.isHorse;
    if (isBeast || System().GetDistancePlayer(who.object->Position()) > kHeard * kHeard) return;
    AudioSource& voice = VoiceOf(who);
    voice.Clip = sound::TalkClip(VoiceKind(who), words);
    voice.Play();
}
