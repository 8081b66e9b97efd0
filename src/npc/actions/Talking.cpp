#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Actions.h"
#include "npc/actions/Steps.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kPause = 4; // seconds from one line to the next

constexpr const char* kFarewells[] = {"じゃあね。", "バイバイ。", "さよなら。", "お疲れー。"};

void SayLine(CharacterAI& ai, ChatEvent& chat) {
    if (ai.ComeNearTalk_Original < 0) ai.ComeNearTalk_Original = chat.ComeNearTalk;
    chat.ComeNearTalk = false; // nobody greets in the middle of a speech
    chat.Chat(Localize::FindChat(ai.chatstr[size_t(ai.ChatCnt)]), ai.chatDistance);
}

} // namespace

void ComeNearTalkReset(CharacterAI& ai) {
    if (ai.ComeNearTalk_Original >= 0 && ai.m_chatEvent)
        ai.m_chatEvent->ComeNearTalk = ai.ComeNearTalk_Original > 0;
    ai.ComeNearTalk_Original = -1;
}

// The lines of its job, one after the other, as long as the job lasts.
Then Talk(CharacterAI& ai) {
    ai.ChatWait -= ai.Seconds();
    if (ai.ChatWait > 0) return Then::Stay;
    if (!ai.m_chatEvent || ai.ChatCnt >= int(ai.chatstr.size())) return Then::Repeat;
    SayLine(ai, *ai.m_chatEvent);
    ++ai.ChatCnt;
    ai.ChatWait = kPause;
    return Then::Stay;
}

Then TalkStanding(CharacterAI& ai) {
    ai.StopMove();
    return Talk(ai);
}

Then StandStill(CharacterAI& ai) {
    ai.StopMove();
    return Then::GoOn;
}

Then ChangeGreeting(CharacterAI& ai) {
    if (ai.m_chatEvent && !ai.chatstr.empty()) ai.m_chatEvent->str_Aisatu = ai.chatstr.front();
    return Then::Repeat;
}

Then GreetAfterSchool(CharacterAI& ai) {
    if (ai.m_chatEvent) ai.m_chatEvent->str_Aisatu = Game::Instance().random.OneOf(kFarewells);
    return Then::GoOn;
}
