/*
 * Gives speakers a voice: a clip is played by an AudioSource on a child of the speaker, which
 * VoiceOf makes at first use and later finds by name. Speech and cries share one child, so a new
 * clip takes the place of the last, while pain has a child of its own. Both Murmurs ask Chatter
 * for a turn first; Cry, CryOut and CryInPain, called directly, do not.
 */
#include "conversation/Murmur.h"

#include "art/sound/Sounds.h"
#include "characters/CharacterStatus.h"
#include "characters/VoiceKind.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"

namespace {

constexpr struct Voice {
    const char* name;
    float clear, heard; // metres
} kTalk{"Voice", 2.5f, 12}, kPain{"Pain", 5, 50};
constexpr float kPause = 4; // seconds
constexpr float kDeepest = 0.9f, kStep = 0.02f;
// Eleven pitches from 0.9 to 1.1, chosen by ID: 14 % 11 is 3, which gives 0.96 each time.
constexpr int kPitches = 11;

constexpr struct {
    bool CharacterStatus::*of;
    const char* clip;
} kCries[] = {{&CharacterStatus::isCat, "nekonyaakawaii"}, {&CharacterStatus::isDog, "DogBarking"},
              {&CharacterStatus::isHorse, "Horse"},        {&CharacterStatus::isPig, "Pig"},
              {&CharacterStatus::isCow, "CowMoo"},         {&CharacterStatus::isChicken, "Chicken"},
              {&CharacterStatus::isSheepBaby, "SheepBaby"}};

// The player hears whoever stands close. The others take turns: a teacher talks all lesson long.
class Chatter : public ComponentOf<Chatter> {
public:
    // A yes also starts the next pause, even for a speaker close by, so ask once for each
    // utterance and only when about to speak. The time is kept in the town's object, for all
    // speakers together.
    static bool MaySpeak(Vec3 from) {
        Object& town = *System().object;
        auto* turns = town.Get<Chatter>();
        if (!turns) turns = &town.Add<Chatter>();
        const double now = Game::Instance().time.Now;
        const bool isClose = System().GetDistancePlayer(from) <= kTalk.clear * kTalk.clear;
        if (!isClose && now < turns->next_) return false;
        turns->next_ = now + kPause;
        return true;
    }

private:
    double next_ = 0;
};

AudioSource& VoiceOf(Object& who, const Voice& voice) {
    if (Object* known = who.Child(voice.name)) return *known->Get<AudioSource>();
    return who.AddChild(voice.name, {0, 1.4f, 0}).Add<AudioSource>([&](AudioSource& source) {
        source.Group = AudioGroup::Voices;
        source.Near = voice.clear;
        source.Far = voice.heard;
    });
}

} // namespace

void Murmur(const CharacterStatus& who, const std::string& words) {
    if (!Chatter::MaySpeak(who.object->Position())) return;
    if (who.isAnimal) return Cry(who);
    const float pitch = kDeepest + kStep * float(std::max(who.ID, 0) % kPitches);
    CryOut(*who.object, sound::TalkClip(VoiceKind(who), words), pitch);
}

void Murmur(Object& nameless, std::string_view voice, const std::string& words) {
    if (Chatter::MaySpeak(nameless.Position())) CryOut(nameless, sound::TalkClip(voice, words));
}

void Cry(const CharacterStatus& animal) {
    // The first flag that is set decides; an animal that has none of them stays silent.
    for (const auto& [of, clip] : kCries)
        if (animal.*of) return CryOut(*animal.object, clip);
}

void CryOut(Object& who, std::string clip, float pitch) {
    AudioSource& voice = VoiceOf(who, kTalk);
    voice.Clip = std::move(clip);
    // Set each time, as the source still has the pitch of its last clip.
    voice.Pitch = pitch;
    voice.Play();
}

void CryInPain(Object& who, std::string clip) {
    AudioSource& voice = VoiceOf(who, kPain);
    voice.Clip = std::move(clip);
    voice.Play();
}
