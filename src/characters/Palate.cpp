/*
 * Turns events from eating clips into words, mood and health. Ordinary meals and drinks go through
 * Enjoy, which may praise them. Sushi goes through OnAnimeEat: good pieces end at once, while bad
 * ones first play a state whose own events lead on to End. There the meal stops and the row of
 * kTastes for Event_EatType takes effect, so that value must stay the same from the bite to the
 * end.
 */
#include "characters/Palate.h"

#include "actions/GenericAction.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Phrases.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "world/effects/ParticleManager.h"

#include <algorithm>

namespace {

using enum CharacterRecord::SushiType;

// Counted together from the bite: three blows with the head, then three with the fists make six.
constexpr int kHeadButts = 3, kAllBangs = 6;
constexpr size_t kAtOnce = 2; // who praise their food
constexpr double kMeal = 20;  // seconds that a bite is part of

struct Taste {
    CharacterRecord::SushiType type;
    float heal;
    int mood;
    const char* line;
    const char* state = nullptr; // that comes first
};
constexpr Taste kTastes[] = {
    {Tokujou, 100, 10, "美味!"},
    {Jou, 80, 6, "美味!"},
    {Nami, 60, 3, "美味!"},
    {WasabiYamamori, 10, -3, "哇!", "Fist.HeadButt"},
    {WasabiGunkan, 7, -2, "哇!", "Fist.HeadButt"},
    {SakanaHone, 10, -4, "唷!!", "Agony"},
};

const Taste& TasteOf(const CharacterStatus& eater) {
    // The result is used as found, so each type that can be on a plate needs its row in kTastes.
    return *std::ranges::find(kTastes, eater.Event_EatType, &Taste::type);
}

} // namespace

const std::vector<NamedCall> Palate::kCalls = {
    {"OnEatChat", &Palate::OnEatChat},
    {"OnDrinkChat", &Palate::OnDrinkChat},
    {"OnSnack", &Palate::Bite}, // praised as it began: the next meal is still to be
    {"OnAnimeEat", &Palate::OnAnimeEat},
    {"OnAnimeAttackEffect_HeadButt", &Palate::OnAnimeAttackEffect_HeadButt},
    {"OnAnimeAttackEffect_TukueBanban", &Palate::OnAnimeAttackEffect_TukueBanban},
    {"OnAnimeAgonyEnd", &Palate::OnAnimeAgonyEnd},
};

CharacterStatus& Palate::Eater() const { return *Ref(object->Get<CharacterStatus>()); }

void Palate::Play(const char* state) const {
    if (auto* controller = Eater().m_RigidbodyCC.Get())
        controller->TryStartGenericAnime("", state, false, false, false, false);
}

void Palate::Bite() {
    bite_ = Game::Instance().time.Now;
    Eater().SetShapeSmile();
}

// Not all at one table at once: the others do with their next bite.
void Palate::Enjoy(bool& hasPraised, const char* occasion) {
    Bite();
    auto* chat = object->Get<ChatEvent>();
    const bool isTurn = object->tag == "Player" || System().bubbles->Heard() < kAtOnce;
    // The order matters: whoever has to wait for a turn keeps hasPraised as it was and can still
    // speak at a later bite. The player need not wait.
    if (chat && isTurn && !std::exchange(hasPraised, true))
        chat->Chat(Phrases::Draw(Eater(), occasion), 4);
}

void Palate::OnEatChat() { Enjoy(Eater().EatChatEnd, "eat"); }
void Palate::OnDrinkChat() { Enjoy(Eater().DrinkChatEnd, "drink"); }
// Before the first bite bite_ lies so far back that this is false.
bool Palate::HasJustEaten() const { return Game::Instance().time.Now < bite_ + kMeal; }

void Palate::OnAnimeEat() {
    const Taste& taste = TasteOf(Eater());
    // Blows from a meal that was broken off must not count towards this one.
    bangs_ = 0;
    if (taste.state)
        Play(taste.state);
    else
        End();
}

void Palate::Bang() {
    // With the count at rest neither limit is reached, so the clip's events never lead to the next
    // state or to End.
    if (!Eater().PoseMode) ++bangs_; // a pose goes on
    Game::Instance().audio.PlayAt("hit1", object->Position());
    // The spark needs a place: the eyes, or else the head. Without both there is only the sound.
    const Object* face = Eater().eyes ? Eater().eyes.Get() : Eater().Headtrm.Get();
    if (auto* effects = ParticleManager::Instance(); effects && face)
        effects->MakeParticle(face->Position(), {}, ParticleManager::Ptype::AttackSpark);
}

void Palate::OnAnimeAttackEffect_HeadButt() {
    Bang();
    if (bangs_ >= kHeadButts) Play("TukueBanban");
}

void Palate::OnAnimeAttackEffect_TukueBanban() {
    Bang();
    if (bangs_ >= kAllBangs) End();
}

void Palate::OnAnimeAgonyEnd() { End(); }

void Palate::End() {
    CharacterStatus& eater = Eater();
    // Wasabi on a gunkan, for one, heals 7 and takes 2 from the mood.
    const Taste& taste = TasteOf(eater);
    bangs_ = 0;
    if (eater.m_RigidbodyCC) eater.m_RigidbodyCC->TryStopGenericAnime(false);
    if (auto* meal = object->Get<GenericAction>()) meal->StopAbility();
    if (eater.m_Health) eater.m_Health->Heal(taste.heal);
    eater.AddMood(taste.mood);
    if (auto* chat = object->Get<ChatEvent>()) chat->Chat(Localize::FindChat(taste.line), 4);
}
