/*
 * Carries out what a partner offers as a service: healing, reviving, news or a job. Prepare writes
 * the label of a doctor before the talk; Serve remembers the partner in server_ and looks for
 * known words in the label to pick the method. Jobs, treatment and revival ask the player first,
 * and their answers arrive later through callbacks that go on using server_. Treatment and revival
 * are paid before anybody gets up.
 */
#include "conversation/TalkServices.h"

#include "actions/CharacterHealth.h"
#include "actions/CharacterRespawner.h"
#include "actions/EmptyHands.h"
#include "actions/SearchRagdoll.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakuManager.h"
#include "core/messages/Messages.h"
#include "core/television/AdsManager.h"
#include "persistence/texts/Localize.h"

namespace {

// The labels in Prepare spell out 3000, and Heal looks for it there: change kHealing together with
// them.
constexpr int kHealing = 3000, kRevival = 5000;    // yen
constexpr int kWage = 200, AdsMissionMoney = 2500; // yen, the second for all of the film
constexpr float kAround = 40, kWard = 20;          // metres

// Tells the player itself when the money is short, so callers just stop. Exactly the price is
// enough: 3000 yen pay for a healing and leave 0.
bool Pay(int yen) {
    if (System().m_CharacterStatus->Money < yen) {
        System().messages->MessageAdd(Localize::FindKey("You dont have enough money"), 3);
        PlayButtonSoundBu();
        return false;
    }
    System().MoneyAddPay(-yen, true, System().m_Character.Get());
    return true;
}

bool IsFallen(const Ref<Object>& who) {
    // An empty reference, or somebody without Health, does not count as fallen.
    const auto* health = who ? who->Get<Health>() : nullptr;
    return health && !health->IsAlive();
}

} // namespace

struct TalkServices::Service {
    std::string_view word; // in the key of its label
    void (TalkServices::*serve)();
};
// The words are matched with their case, and Serve does not stop at the first hit: a label with
// the words of two rows would run both. Keep new words from turning up in the labels of other
// services.
const TalkServices::Service TalkServices::kServices[] = {
    {"HEAL", &TalkServices::Heal},
    {"回復", &TalkServices::Heal},
    {"REVIVE", &TalkServices::OfferTreatment},
    {"気絶者の治療", &TalkServices::OfferTreatment},
    {"Revival", &TalkServices::OfferRevival},
    {"復活", &TalkServices::OfferRevival},
    {"Information", &TalkServices::TellNews},
    {"情報", &TalkServices::TellNews},
    {"兼职工作 ", &TalkServices::OfferJob},
    {"アルバイト", &TalkServices::OfferJob},
};

void TalkServices::Prepare(const CharacterStatus& partner) {
    auto* voice = partner.object->Get<ChatEvent>();
    if (voice && voice->isIsya)
        voice->TalkOther =
            SearchRagdoll(*partner.object, false, kWard) > 0 ? "REVIVE ￥3000" : "HEAL ￥3000";
}

void TalkServices::Serve(CharacterStatus& partner) {
    server_ = partner;
    // Needs a partner with a ChatEvent. The tile is offered only for a TalkOther that is not
    // empty, which implies one.
    const std::string label = partner.object->Get<ChatEvent>()->TalkOther;
    for (const auto& [word, serve] : kServices)
        if (label.find(word) != label.npos) (this->*serve)();
}

void TalkServices::Say(const std::string& words) const {
    server_->object->Get<ChatEvent>()->Answer(words, 5);
}

void TalkServices::Heal() {
    // A label without the price means that the healing costs nothing.
    const bool isFree =
        server_->object->Get<ChatEvent>()->TalkOther.find("3000") == std::string::npos;
    auto* health = System().m_Character->Get<CharacterHealth>();
    if (!health) return;
    // Before the payment, so that nobody pays for full health.
    if (health->m_CurrentHealth >= health->m_MaxHealth)
        return Say(Localize::FindChat("治療が必要な人がいません。"));
    if (isFree || Pay(kHealing)) health->HealWithSound(health->m_MaxHealth);
}

void TalkServices::TellNews() {
    const auto& news = server_->object->Get<ChatEvent>()->str_Info;
    // Only the first piece of news is told, and without any the partner stays silent.
    if (!news.empty()) Say(Localize::FindChat(news.front()));
}

void TalkServices::OfferJob() {
    ShowSentakusi(*this, Localize::FindChat("店番頼んでいい？テレビ見てていいから。（広告表示）"),
                  {{"OK", &TalkServices::Work}, {"Cancel", &TalkServices::Regret}});
}

void TalkServices::Regret() { Say(Localize::FindChat("そうか、残念。")); }

void TalkServices::Work() {
    AdsManager::Instance()->PlayMovieReward({*this, &TalkServices::AdsPlayComplete});
}

void TalkServices::AdsPlayComplete(bool completed) {
    // Paid before server_ is checked, so the money comes even if the partner is gone: 2500 yen for
    // the whole film, 200 for a part of it.
    System().MoneyAddPay(completed ? AdsMissionMoney : kWage, true, System().m_Character.Get());
    if (!server_) return;
    if (completed) return Say(Localize::FindChat("おう！"));
    Say(Localize::FindChat("時給安くてごめんな！経営苦しいんだ！") + "\n" +
        Localize::FindChat("通信状態が良ければ、いい仕事が入りそうなんだが…。"));
}

void TalkServices::OfferRevival() {
    // One playable character down anywhere is enough, or anybody within 40 metres of the partner.
    // ReviveAll covers the same two groups.
    const bool isNeeded = std::ranges::any_of(System().ChangeCharacter, IsFallen) ||
                          SearchRagdoll(*server_->object, false, kAround) > 0;
    if (!isNeeded) return Say(Localize::FindChat("復活させるやつがいないぞ。"));
    ShowSentakusi(*this, Localize::FindChat("倒れたやつを5000円で復活させてやろう！"),
                  {{"OK", &TalkServices::Revive}, {"Cancel", &TalkServices::Regret}});
}

void TalkServices::OfferTreatment() {
    const int fallen = SearchRagdoll(*server_->object, false, kWard);
    if (fallen == 0) return Say(Localize::FindChat("治療が必要な人がいません。"));
    // Two fallen cost 6000 yen. The sum travels with the answer, so the player pays what was shown
    // even if the number has changed since.
    const int price = fallen * kHealing;
    ShowSentakusi(*this,
                  Localize::FindChat("倒れた人を") + std::to_string(price) +
                      Localize::FindChat("円で治療しましょう！"),
                  {{"OK", &TalkServices::Treat, price}, {"Cancel", &TalkServices::Regret}});
}

// Not a mere question: it takes the money, thanks the player and has them put down whom they
// carry. Call it once for each purchase.
bool TalkServices::IsPaid(int price) const {
    if (!Pay(price)) return false;
    Say(Localize::FindChat("おう！"));
    PutDownFriend(*System().m_Character);
    return true;
}

void TalkServices::Revive() {
    if (IsPaid(kRevival)) After(0.5f, &TalkServices::ReviveAll);
}

void TalkServices::Treat(int price) {
    if (IsPaid(price)) After(0.5f, &TalkServices::ReviveNear);
}

void TalkServices::ReviveNear() {
    // Half a second has passed since the payment, so the partner may be gone.
    if (server_) SearchRagdoll(*server_->object, true, kWard);
}

void TalkServices::ReviveAll() {
    // The playable ones return to their starting place, however far away they fell. Only the
    // search below is bound to the partner.
    for (const Ref<Object>& one : System().ChangeCharacter)
        if (IsFallen(one))
            if (auto* respawner = one->Get<CharacterRespawner>()) respawner->SpawnStartPosition();
    if (server_) SearchRagdoll(*server_->object, true, kAround);
}
