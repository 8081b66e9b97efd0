#include "conversation/ChatEvent.h"

#include "characters/CharacterStatus.h"
#include "conversation/Murmur.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Hearsay.h"
#include "engine/Game.h"
#include "kit/characters/Events.h"
#include "math/Words.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kLong = 15, kUsual = 5; // seconds that a bubble stays
constexpr float kPlayersCry = 2;
constexpr float kAround = 400; // squared metres
constexpr float kPained = 7;   // seconds, of a face
constexpr int kOffended = 5;   // of the mood, by a blow

// A Japanese letter is a whole syllable.
float SecondsToSay(const std::string& line) {
    return float(LetterCount(line)) / (Localize::IsJapanese() ? 5 : 10);
}

// The player's own bubble hangs over whoever stands before them.
float CriesFor(const Object& who) { return who.tag == "Player" ? kPlayersCry : kLong; }

const std::string& AnyOf(const ChatEvent::Lines& lines) {
    return Game::Instance().random.OneOf(lines);
}

} // namespace

void ChatEvent::Created() {
    str_AisatuBU = str_Aisatu;
    m_CharacterStatus = object->Get<CharacterStatus>();
    EventHub::Register(*object, events::OnRespawn, *this, &ChatEvent::Revive);
}

void ChatEvent::Chat(const std::string& words, float cdistance, float ctime, float cyadd,
                     bool MouthTalk) {
    auto* system = SystemManager::Instance();
    if (words.empty() || !system) return;
    const std::string str = m_CharacterStatus ? Phrases::OrCry(*m_CharacterStatus, words) : words;
    const bool isPlayer = object->tag == "Player";
    system->bubbles->ChatNewText(object.Get(), str, ChatOffsetY + cyadd,
                                 cdistance < 0 ? distance : cdistance, ctime < 0 ? kUsual : ctime,
                                 ChatTrm.Get());
    const bool isHeard = system->bubbles->IsHeard(*object);
    if (!isPlayer && system->GetDistancePlayer(object->Position()) < kAround)
        Hearsay::Note(*object, str); // the player may be about to hear it
    if (!MouthTalk || !m_CharacterStatus) return;
    m_CharacterStatus->MouthTalk(SecondsToSay(str));
    if (isHeard) Murmur(*m_CharacterStatus, str);
}

void ChatEvent::ChatIfNew(const std::string& words, float cdistance, float ctime, float cyadd) {
    if (!Hearsay::IsEcho(*object, words)) Chat(words, cdistance, ctime, cyadd);
}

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
    str_Aisatu = Localize::FindDamage(AnyOf(cries));
    Chat(str_Aisatu, 4, CriesFor(*object), 0, false);
}

void ChatEvent::OnDie(Object*) {
    isDied = true;
    const bool isToy = SettingManager::Chosen().FunnyMode;
    if (!str_Die.empty())
        Chat(isToy ? Localize::FindAisatu("晚安!!") : Localize::FindDie(AnyOf(str_Die)), 4,
             CriesFor(*object), 0, false);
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

void ChatEvent::ResetAisatu() { str_Aisatu = str_AisatuBU; }
