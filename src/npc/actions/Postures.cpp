/*
 * Starts and stops the abilities and clips that put a character into a posture, and mostly answers
 * with a Then that says whether the step is over. Sitting first chooses a seat, from an event, the
 * end of the route or the job, and leaves the rest to TakeSeat. Lying down sets a snore as the
 * greeting, and that text is also the mark by which OpenEyes knows a sleeper. Clips go through one
 * helper, which also switches the hand IK off.
 */
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "kit/characters/ik/CharacterIK.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Seats.h"
#include "npc/actions/Steps.h"

namespace {

constexpr float kSits = 2; // seconds
constexpr const char* kSnores = "zzz...";

// Where its route has led it, if one can sit there.
SitObject* SeatAtEnd(const CharacterAI& ai) {
    // isPatroled counts from one, so 3 reads PatrolPoint[2]. At 0 the index wraps to a huge
    // number, which the test for > 0 refuses before it is used.
    const size_t last = size_t(ai.isPatroled) - 1;
    const bool isThere = ai.isPatroled > 0 && last < ai.PatrolPoint.size() && ai.PatrolPoint[last];
    return isThere ? ai.PatrolPoint[last]->Get<SitObject>() : nullptr;
}

SitObject* ChooseSeat(CharacterAI& ai) {
    // An event's seat comes before all others, even for someone who sits already. It is cleared as
    // it is taken, so it serves once.
    if (ai.SitEventObj) return std::exchange(ai.SitEventObj, nullptr).Get();
    if (ai.m_Sit->m_Active || !ai.PatrolEnd) return nullptr;
    SitObject* there = SeatAtEnd(ai);
    return there ? there : SeatOfJob(ai);
}

Then Play(CharacterAI& ai, const std::string& base) {
    if (ai.m_RigidbodyCC)
        ai.m_RigidbodyCC->TryStartGenericAnime(base, ai.PlayAnimeStateName, false, true, false,
                                               false);
    return FreeHands(ai);
}

} // namespace

Then Stand(CharacterAI& ai) {
    if (ai.m_Sit) ai.m_Sit->StopAbility();
    if (ai.m_Sleep) ai.m_Sleep->StopAbility();
    ai.StopMove();
    return Then::GoOn;
}

Then LieDown(CharacterAI& ai) {
    if (!ai.m_Sleep) return Then::GoOn;
    // An event's bed replaces the one set before. With neither, the step ends without lying down.
    if (ai.SleepEventObj) ai.m_Sleep->m_SleepObject = ai.SleepEventObj;
    if (!ai.m_Sleep->m_SleepObject) return Then::GoOn;
    ai.m_Sleep->StartAbility();
    ai.m_CharacterStatus->SetShapeEyeClose();
    if (ai.m_chatEvent) ai.m_chatEvent->str_Aisatu = kSnores;
    ai.NavMeshOFF();
    return Then::GoOn;
}

void OpenEyes(CharacterAI& ai) {
    // A greeting that is no longer the snore is left alone, and so are the eyes.
    if (!ai.m_chatEvent || ai.m_chatEvent->str_Aisatu != kSnores) return;
    ai.m_chatEvent->ResetAisatu();
    ai.m_CharacterStatus->SetShapeReset(false);
}

Then SitDown(CharacterAI& ai) {
    if (!ai.m_Sit) return Then::GoOn;
    ai.NavMeshOFF();
    ai.ActiveCol(true);
    // No seat can mean two things: whoever sits already goes on, anyone else stays in this step.
    if (SitObject* seat = ChooseSeat(ai))
        TakeSeat(ai, seat);
    else if (!ai.m_Sit->m_Active)
        return Then::Stay; // it is still on its way
    ai.SitFlag = ai.m_Sit->m_Active;
    return GoOnAfter(ai, kSits);
}

Then Duck(CharacterAI& ai) {
    ai.isDucking = true;
    return Then::GoOn;
}

Then StopAnime(CharacterAI& ai) {
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->TryStopGenericAnime(false);
    return Then::GoOn;
}

Then FreeHands(CharacterAI& ai) {
    if (ai.m_CharacterIK) ai.m_CharacterIK->SetEnabled(false);
    return Then::GoOn;
}

Then PlayAnime(CharacterAI& ai) {
    if (ai.PlayAnimeStateName == "baseball") return PlayBall(ai);
    return Play(ai, ai.PlayAnimeStateName);
}
Then PlayAnimeUpper(CharacterAI& ai) {
    if (IsTrade(ai.PlayAnimeStateName)) return WorkAtPost(ai);
    if (ai.PlayAnimeStateName == "draw-bow") TakeBow(ai);
    return Play(ai, "");
}
