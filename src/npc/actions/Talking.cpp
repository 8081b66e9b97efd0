#include "conversation/ChatEvent.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Actions.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/moods/Moods.h"
#include "npc/teaching/Lessons.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kPause = 4; // seconds from one line to the next
constexpr float kRead = 8;  // seconds that one stays, if no other comes

constexpr const char* kFarewells[] = {"じゃあね。", "バイバイ。", "さよなら。", "お疲れー。"};

// Nobody greets in the middle of a speech.
void KeepToSpeech(CharacterAI& ai, ChatEvent& chat) {
    if (ai.ComeNearTalk_Original < 0) ai.ComeNearTalk_Original = chat.ComeNearTalk;
    chat.ComeNearTalk = false;
}

// Only walls end what is said to a class, also for whoever comes late.
float ReachOf(const CharacterAI& ai) {
    constexpr float kHall = 30; // metres
    return IsIndoors(ai.object->Position() + Vec3{0, 1, 0}) ? kHall : ai.chatDistance;
}

// Each line when its time has come. After each, other things may be due.
Then Teach(CharacterAI& ai, Lesson& lesson) {
    const int due = lesson.LineDue(ai.chatstr.size());
    if (ai.m_chatEvent) KeepToSpeech(ai, *ai.m_chatEvent);
    ai.ChatCnt = 1; // its gesture is done
    if (due < 0 || due == lesson.Line) return Then::Stay;
    lesson.Line = due;
    SayLine(ai, size_t(due));
    return Then::Repeat;
}

// Whoever has come to the end, and has nothing else to do yet, does not begin anew.
void SayNextLine(CharacterAI& ai) {
    const size_t line = size_t(ai.ChatCnt++);
    auto* lesson = ai.object->Get<Lesson>();
    if (!lesson || lesson->Said.insert(ai.chatstr[line]).second) SayLine(ai, line);
}

} // namespace

void SayLine(CharacterAI& ai, size_t line) {
    if (!ai.m_chatEvent || line >= ai.chatstr.size()) return;
    KeepToSpeech(ai, *ai.m_chatEvent);
    ai.m_chatEvent->Chat(Localize::FindChat(ai.chatstr[line]), ReachOf(ai), kRead);
}

void ComeNearTalkReset(CharacterAI& ai) {
    if (ai.ComeNearTalk_Original >= 0 && ai.m_chatEvent)
        ai.m_chatEvent->ComeNearTalk = ai.ComeNearTalk_Original > 0;
    ai.ComeNearTalk_Original = -1;
}

// The lines of its job, one after the other, as long as the job lasts.
Then Talk(CharacterAI& ai) {
    if (auto* lesson = ai.object->Get<Lesson>(); lesson && lesson->End > 0)
        return Teach(ai, *lesson);
    ai.ChatWait -= ai.Seconds();
    if (ai.ChatWait > 0) return Then::Stay;
    if (!ai.m_chatEvent || ai.ChatCnt >= int(ai.chatstr.size())) return Then::Repeat;
    SayNextLine(ai);
    ai.ChatWait = kPause;
    return Then::Stay;
}

Then TalkStanding(CharacterAI& ai) {
    ai.StopMove();
    return Talk(ai);
}

Then TalkWithHands(CharacterAI& ai) {
    constexpr static HandWork kGestures[] = {
        {.state = "Hands Forward Gesture"}, {.state = "TalkArmUp"},
        {.state = "Hands Forward Gesture"}, {.state = "thinkingtime"},
        {.state = "Hands Hip Pose"},        {.state = "arm_cross_boy"}};
    TakeTurns(ai, kGestures, 1);
    return TalkStanding(ai);
}

Then StandStill(CharacterAI& ai) {
    ai.StopMove();
    return Then::GoOn;
}

Then ChangeGreeting(CharacterAI& ai) {
    if (ai.m_chatEvent && !ai.chatstr.empty()) ai.m_chatEvent->str_Aisatu = ai.chatstr.front();
    return Then::Repeat;
}

// Whoever would come along takes no leave.
Then GreetAfterSchool(CharacterAI& ai) {
    if (ai.m_chatEvent && !TagsAlong(ai))
        ai.m_chatEvent->GreetOnce(Game::Instance().random.OneOf(kFarewells));
    return Then::GoOn;
}
