#include "conversation/Murmur.h"

#include "art/sound/Sounds.h"
#include "characters/CharacterStatus.h"
#include "characters/VoiceKind.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"

namespace {

constexpr const char* kMouth = "Voice";
constexpr float kHeard = 12, kClear = 2.5f; // metres
constexpr float kPause = 4;                 // seconds
constexpr float kDeepest = 0.9f, kStep = 0.02f;
constexpr int kPitches = 11;

// The player hears whoever stands close. The others take turns: a teacher talks all lesson long.
class Chatter : public ComponentOf<Chatter> {
public:
    static bool MaySpeak(Vec3 from) {
        Object& town = *System().object;
        auto* turns = town.Get<Chatter>();
        if (!turns) turns = &town.Add<Chatter>();
        const double now = Game::Instance().time.Now;
        const bool isClose = System().GetDistancePlayer(from) <= kClear * kClear;
        if (!isClose && now < turns->next_) return false;
        turns->next_ = now + kPause;
        return true;
    }

private:
    double next_ = 0;
};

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
    if (isBeast || !Chatter::MaySpeak(who.object->Position())) return;
    AudioSource& voice = VoiceOf(who);
    voice.Clip = sound::TalkClip(VoiceKind(who), words);
    voice.Play();
}
