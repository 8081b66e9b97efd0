/*
 * Lets one character speak. Most calls make a line and pass it to Speak, which asks speech_
 * whether it is its turn; Show then draws the bubble, tells speech_ how long it takes to read, and
 * moves the mouth. SayNext shows what has been waiting. The greeting in str_Aisatu can be replaced
 * for a while, and str_AisatuBU is what it returns to.
 */
#include "conversation/ChatEvent.h"

#include "characters/CharacterStatus.h"
#include "conversation/Murmur.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Hearsay.h"
#include "engine/Game.h"
#include "kit/characters/Events.h"
#include "math/Words.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr float kLong = 15, kUsual = 5; // seconds that a bubble stays
constexpr float kPlayersCry = 2;
constexpr float kAround = 400; // squared metres
constexpr float kPained = 7;   // seconds, of a face
constexpr int kOffended = 5;   // of the mood, by a blow

// A Japanese letter is a whole syllable.
float SecondsToSay(const std::string& line) {
    // Twenty letters take 4 seconds in Japanese and 2 in other languages.
    return float(LetterCount(line)) / (Localize::IsJapanese() ? 5 : 10);
}

float SecondsToRead(const std::string& line) {
    constexpr float kShortest = 1.5f;
    // Reading is quicker than speaking: 40 letters take 5 seconds in Japanese and 2.5 otherwise,
    // and a short cry still gets 1.5.
    return std::max(kShortest, float(LetterCount(line)) / (Localize::IsJapanese() ? 8 : 16));
}

// The player's own bubble hangs over whoever stands before them.
float CriesFor(const Object& who) { return who.tag == "Player" ? kPlayersCry : kLong; }

const std::string& AnyOf(const ChatEvent::Lines& lines) {
    return Game::Instance().random.OneOf(lines);
}

} // namespace

const std::vector<NamedCall> ChatEvent::kCalls = {{"MinutesPass", &ChatEvent::MinutesPass}};

void ChatEvent::Created() {
    // The greeting set by now is the one that ResetAisatu brings back.
    str_AisatuBU = str_Aisatu;
    m_CharacterStatus = object->Get<CharacterStatus>();
    EventHub::Register(*object, events::OnRespawn, *this, &ChatEvent::Revive);
}

void ChatEvent::Chat(const std::string& words, float cdistance, float ctime, float cyadd) {
    Speak({words, cdistance, ctime, cyadd});
}

void ChatEvent::Answer(const std::string& words, float cdistance, float ctime, bool MouthTalk) {
    AisatuWait = 1; // they have met
    Speak({words, cdistance, ctime, 0, MouthTalk, Speech::Kind::Answer});
}

void ChatEvent::AddToAnswer(const std::string& words) {
    // Put into the queue without asking for a turn, so it does not break into what is being said.
    if (!words.empty()) speech_.Add({.words = words, .kind = Speech::Kind::Answer});
}

void ChatEvent::SayTyped(const std::string& words, float cdistance) {
    constexpr float kForLong = 1000; // seconds
    Speak({words, cdistance, kForLong, 0, false, Speech::Kind::Typed});
}

bool ChatEvent::Remark(const std::string& words, float cdistance, float ctime, float cyadd) {
    // Empty or untimely remarks are dropped, not kept for later, and the caller learns of it by
    // false.
    if (words.empty() || !HasTimeToChat()) return false;
    Speak({words, cdistance, ctime, cyadd, true, Speech::Kind::Remark});
    return true;
}

bool ChatEvent::ChatIfNew(const std::string& words, float cdistance, float ctime, float cyadd) {
    return !Hearsay::IsEcho(*object, words) && Remark(words, cdistance, ctime, cyadd);
}

void ChatEvent::Reply(const std::string& words, float cdistance, float ctime) {
    Speak({words, cdistance, ctime, 0, true, Speech::Kind::Reply});
}

bool ChatEvent::HasTimeToChat() const {
    constexpr size_t kAtOnce = 3;
    // Remarks wait for nobody: they need a living speaker who has finished, and fewer than three
    // bubbles being heard.
    return !isDied && speech_.IsOver() && System().bubbles->Heard() < kAtOnce;
}

void ChatEvent::SayNext() {
    if (const auto next = speech_.Next()) Show(*next);
}

void ChatEvent::Speak(const Speech::Line& line) {
    // Show needs the system, so nothing is said before it exists or after it is gone.
    if (!line.words.empty() && SystemManager::Instance() && speech_.AskForTurn(line)) Show(line);
}

void ChatEvent::Show(const Speech::Line& line) {
    SystemManager& system = System();
    // Typed words appear letter for letter, as do those of whoever has no status; all others may
    // be changed by Phrases. From here on str counts, also for the times.
    const bool isAsItIs = !m_CharacterStatus || line.kind == Speech::Kind::Typed;
    const std::string str = isAsItIs ? line.words : Phrases::OrCry(*m_CharacterStatus, line.words);
    // A negative distance or time stands for the usual one.
    system.bubbles->ChatNewText(object.Get(), str, ChatOffsetY + line.raised,
                                line.distance < 0 ? distance : line.distance,
                                line.seconds < 0 ? kUsual : line.seconds, ChatTrm.Get());
    // The limit is squared, so near means within 20 metres. Farther away no time to read is set
    // aside, and the line is not noted as hearsay.
    const bool isNear = system.GetDistancePlayer(object->Position()) < kAround;
    speech_.Begin(line, isNear ? SecondsToRead(str) : 0);
    if (isNear && object->tag != "Player")
        Hearsay::Note(*object, str); // the player may be about to hear it
    if (!line.movesMouth || !m_CharacterStatus) return;
    m_CharacterStatus->MouthTalk(SecondsToSay(str));
    if (system.bubbles->IsHeard(*object)) Murmur(*m_CharacterStatus, str);
}

// A blow of 7.8 costs the attacker 7 points of liking, as the fraction is cut off. The mood
// suffers from any attacker, with a status or without, but not from harm that nobody did.
void ChatEvent::OnDamage(Object* Attacker, float amount, DamageVisualization::DamageType dtype) {
    if (object->tag == "Car" || !m_CharacterStatus) return;
    if (Attacker) {
        if (const auto* attacker = Attacker->Get<CharacterStatus>())
            m_CharacterStatus->AddLike(attacker->ID, -int(amount));
        m_CharacterStatus->isMood -= kOffended;
    }
    m_CharacterStatus->SetShapeEyeSmall(kPained);
    const bool isHot = dtype == DamageVisualization::DamageType::Fire;
    const Lines& cries = isHot ? str_DamageHot : str_Damage;
    if (cries.empty()) return;
    // The cry takes the place of the greeting until ResetAisatu.
    str_Aisatu = Localize::FindDamage(AnyOf(cries));
    Answer(str_Aisatu, 4, CriesFor(*object), false);
}

void ChatEvent::OnDie(Object*) {
    isDied = true;
    // Empties the queue first, so that the last words neither wait behind older lines nor are
    // followed by them. Answer does not ask HasTimeToChat, so the dead can still say them.
    speech_ = {};
    const bool isToy = SettingManager::Chosen().FunnyMode;
    if (!str_Die.empty())
        Answer(isToy ? Localize::FindAisatu("晚安!!") : Localize::FindDie(AnyOf(str_Die)), 4,
               CriesFor(*object), false);
    if (!m_CharacterStatus) return;
    if (Game::Instance().random.Chance(0.5f))
        m_CharacterStatus->SetShapeEyeClose();
    else
        m_CharacterStatus->SetShapeEyeWhite(false);
}

void ChatEvent::Reset() {
    ResetAisatu();
    isSaw = isOrdered = isCharacterSitSaw = isDied = false;
}

// Both get the same words, so that IsOnceHeard can tell later whether another greeting, such as a
// cry of pain, has come in between.
void ChatEvent::GreetOnce(const std::string& words) { str_Aisatu = once_ = words; }

// Also by a player who comes through the door while it is said.
bool ChatEvent::IsOnceHeard() const {
    // What is spoken may differ from once_ by the hour, so it is compared with the form for this
    // hour.
    return !once_.empty() && str_Aisatu == once_ && System().bubbles->IsHeard(*object) &&
           speech_.Words() == Phrases::AtThisHour(once_);
}

void ChatEvent::ResetAisatu() { str_Aisatu = str_AisatuBU; }

// Goes further than ResetAisatu: speech_ forgets, too.
void ChatEvent::CalmDown() {
    ResetAisatu();
    speech_.Forget();
}
