/*
 * Waits each frame, while enabled, for the choice list to be answered, then passes the number to
 * the consumer bound to the kind that Expect has set. Where none is bound, a real answer to a real
 * kind is declined, by voice if the character is near, else by a message.
 */
#include "conversation/SentakuManager.h"

#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kWithinEarshot = 5; // metres

} // namespace

void SentakuManager::Expect(Sentaku kind, Object* chara, Object* obj) {
    if (kind != Sentaku::None) sentaku = kind;
    if (chara) EventChara = chara;
    if (obj) EventObj = obj;
    SetEnabled(true);
}

void SentakuManager::Frame() {
    Choices& choices = *System().choices;
    if (choices.isWaitingSentaku) return;
    // Before the consumer is called, as it may call Expect for the next question, which enables
    // this again.
    SetEnabled(false);
    choices.SentakuClose();
    const int answer = std::max(choices.ChoiceSentakusi, 0);
    if (const auto& consumer = consumers_[sentaku])
        consumer(answer);
    else if (answer > 0 && sentaku != Sentaku::None)
        Decline();
}

void SentakuManager::Decline() const {
    const std::string words = Localize::FindChat("ごめんね、今日はお休みなんだ。");
    const Object& player = *System().m_Character;
    const bool isHere =
        EventChara && Distance(EventChara->Position(), player.Position()) < kWithinEarshot;
    if (auto* voice = isHere ? EventChara->Get<ChatEvent>() : nullptr)
        voice->Chat(words, kWithinEarshot);
    else
        System().messages->MessageAdd(Localize::FindKey("notToday"), 3);
}
