/*
 * Makes a character run from trouble and lets it return to its day. RunawayStart picks a goal,
 * interrupts the day and shows the fear; Runaway then takes it a step further at each call, until
 * Arrive sends it indoors or lets it hide. Two clocks carry the state: waitcnt counts from the
 * start and, once RunawayEndFlag is set, from the arrival, while AttackTime counts up to the
 * moment when fear has passed. IsOver reads both, and ResetAim ends the flight.
 */
#include "npc/fights/Flight.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/Actions.h"
#include "npc/fights/Arms.h"
#include "npc/fights/PoliceManager.h"
#include "npc/fights/Slips.h"
#include "npc/following/Following.h"
#include "npc/moods/FaceMarks.h"
#include "npc/moods/Moods.h"
#include "npc/points/AI_MovePointManager.h"
#include "npc/school/InClass.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kAghast = 1, kCalls = 2;     // seconds, before it runs: the player is to hear it
constexpr float kHides = 12, kRunsFor = 240; // seconds: to the farthest farm
constexpr float kQuiet = 10;                 // seconds, after the last blow that it has seen
constexpr float kThere = 3, kAtDoor = 1.5f;  // metres
constexpr float kTooNear = 4.5f;             // metres: no refuge from what happens here
constexpr const char* kFlats[] = {"apart", "tower"};

// Whoever was only frightened has other things to do today. Flats are too far up.
bool RunsHome(const CharacterAI& ai) {
    const CharacterStatus* who = ai.m_CharacterStatus.Get();
    const Object* home = who ? who->HomePoint.Get() : nullptr;
    if (!home || !ai.m_CharacterAI_Time) return false;
    // A small child with a home goes there whether hurt or not; the questions below are for the
    // others.
    if (who->isChild) return true;
    if (TeachesLater(*ai.object)) return false;
    // The house is the parent of the HomePoint. Only the beginning of its name counts, so "tower2"
    // is a flat as well.
    const std::string& house = home->Parent()->name;
    const bool isFlat =
        std::ranges::any_of(kFlats, [&](const char* flat) { return house.starts_with(flat); });
    const Health* health = ai.m_Health.Get();
    const bool isHurt = health && health->m_CurrentHealth < health->m_MaxHealth;
    // The chance is drawn last: of those who are hurt and live in no flat, three in four go home.
    return isHurt && !isFlat && Game::Instance().random.Chance(0.75f);
}

Object* RefugeOf(const CharacterAI& ai) {
    const auto* places = AI_MovePointManager::Instance();
    // Both of the first two points must exist, as either can be drawn or swapped in below.
    if (!places || places->RunawayPoint.size() < 2) return nullptr;
    const Vec3 here = ai.object->Position();
    // The second point comes up more often than the first. If the one drawn is nearer than 4.5
    // metres, 1 - drawn takes the other, whose distance is not asked. At the lake the draw does
    // not matter.
    size_t drawn = Game::Instance().random.Range(0, 3) == 0 ? 0 : 1;
    if (Distance(places->RunawayPoint[drawn]->Position(), here) < kTooNear) drawn = 1 - drawn;
    const auto* police = PoliceManager::Instance();
    const bool isAtLake =
        police && police->RunawayPoint_Mizuumi && NowPlace(here) == PlaceID::Mizuumi;
    return (isAtLake ? police->RunawayPoint_Mizuumi : places->RunawayPoint[drawn]).Get();
}

bool IsHome(const CharacterAI& ai, const Object& goal) {
    return ai.m_CharacterStatus && ai.m_CharacterStatus->HomePoint.Get() == &goal;
}

// Fear passes as anger does; small children stay at home all the same.
bool IsOver(const CharacterAI& ai) {
    // Three ends: the goal is gone, the time is up (240 seconds on the way, 12 in hiding), or it
    // has been quiet for more than ten seconds. The last does not stop anybody who is heading
    // home.
    return !ai.Agent_Target || ai.waitcnt > (ai.RunawayEndFlag ? kHides : kRunsFor) ||
           (ai.AttackTime > kQuiet && !IsHome(ai, *ai.Agent_Target));
}

// Also while a jolt or a fall holds it up.
bool IsFleeing(const CharacterAI& ai) {
    return std::ranges::find(ai.Interruptions, MoveMode::Runaway,
                             &CharacterAI::Interruption::mode) != ai.Interruptions.end();
}

// Nobody stops to call for help beside an enemy.
float StandsFor(const CharacterAI& ai) {
    const Object* attacker = ai.GetAttacker();
    return attacker && attacker->tag == "Player" ? kCalls : kAghast;
}

void ShowFear(CharacterAI& ai) {
    CheckMoodParticle(ai); // nobody is glad any more
    if (!ai.m_CharacterStatus) return;
    MakeSweat(*ai.m_CharacterStatus);
    ai.m_CharacterStatus->SetShapeAfraidEyeBrows(kHides);
}

void CryForHelp(CharacterAI& ai) {
    if (!ai.m_chatEvent) return;
    const CharacterStatus* who = ai.m_CharacterStatus.Get();
    // Without a CharacterStatus it counts as neither pupil nor man and gets the second text of
    // each pair.
    const bool isPupil = who && who->ClassRoom > 0, isMan = who && who->Sex == 0;
    ai.m_chatEvent->Chat(Localize::FindChat(isPupil ? "先生に言いつけちゃうから！！" : "救我!!"),
                         5);
    ai.m_chatEvent->str_Aisatu = Localize::FindChat(isMan ? "不不不!!" : "什么!?");
}

// For the rest of the day.
void GoIn(CharacterAI& ai) {
    ai.ResetAim();
    // If something else still holds it after ResetAim, it does not go in.
    if (IsInterrupted(ai)) return;
    LeaveWork(ai);
    ActionCheck(ai, ActionMode::SleepDiss, true);
}

void Arrive(CharacterAI& ai) {
    const Object& goal = *ai.Agent_Target;
    if (IsHome(ai, goal)) return GoIn(ai);
    auto* police = PoliceManager::Instance();
    // HasToReport also makes sure that there is an attacker, which TakeReport relies on. With
    // false, officers far from the player are called too.
    if (police && goal.name.find("Kouban") != std::string::npos && HasToReport(ai))
        police->TakeReport(ai, false);
    // The flag makes IsOver measure by kHides, so waitcnt has to begin again here; a long run
    // would otherwise end the hiding at once.
    ai.RunawayEndFlag = true;
    ai.waitcnt = 0;
    ai.NavMeshOFF();
    ai.StopMove();
    DuckingON(ai);
}

} // namespace

void RunawayStart(CharacterAI& ai) {
    // From -240 AttackTime needs 250 seconds to pass kQuiet, longer than the run may last, so
    // waitcnt normally ends such a flight. From 0 it is over after ten quiet seconds.
    if (!ai.IsAlive() || ai.IsPlayed()) return;
    // Nobody forgets it on the way, but a class does not wait for its teacher.
    ai.AttackTime = TeachesLater(*ai.object) ? 0 : -kRunsFor;
    if (ai.isMoveMode == MoveMode::Runaway) {
        // Struck again on the run, it stands still no longer: 0.5 seconds become 2, while 30 stay
        // 30.
        ai.waitcnt = std::max(ai.waitcnt, kCalls);
        return;
    }
    DefendEnd(ai);
    PutAway(ai);
    EndWait(ai);                             // what it was told no longer keeps it
    // IsFleeing is asked before Interrupt enters this new flight, so it tells of an earlier one
    // that something has held up.
    ai.waitcnt = IsFleeing(ai) ? kCalls : 0; // nobody waits for a third blow
    ai.RunawayEndFlag = ai.IsOverBlow = false;
    ai.Agent_Target = RunsHome(ai) ? ai.m_CharacterStatus->HomePoint.Get() : RefugeOf(ai);
    // With nowhere to go it is not interrupted and shows no fear, though it has already stopped
    // defending and put its things away.
    if (!ai.Agent_Target) return;
    Interrupt(ai, MoveMode::Runaway);
    ShowFear(ai);
    CryForHelp(ai);
    DuckingON(ai);
}

void TakeFright(CharacterAI& ai) {
    if (ai.isMoveMode != MoveMode::Runaway) {
        RunawayStart(ai);
        // Replaces the long memory that RunawayStart has just given it. Whoever was fleeing
        // already keeps a value below zero from a blow of its own: -100 stays, but 6 goes back to
        // 0.
        ai.AttackTime = 0;
    }
    ai.AttackTime = std::min(ai.AttackTime, 0.f);
}

bool Runaway(CharacterAI& ai) {
    ai.waitcnt += ai.Seconds();
    ai.AttackTime += ai.Seconds();
    // Comes before everything else, as it also catches a missing Agent_Target, which the steps
    // below dereference.
    if (IsOver(ai)) {
        ai.ResetAim();
        return true;
    }
    if (ai.RunawayEndFlag) return true;
    // It ducks for the first second. With the player as attacker it then stands upright for
    // another one, calling, before it runs.
    if (ai.waitcnt >= kAghast) DuckingOFF(ai);
    if (ai.waitcnt < StandsFor(ai)) {
        ai.StopMove();
        return true;
    }
    if (ai.m_Agent) ai.m_Agent->Resume();
    // Home has to be reached more closely than a refuge, 1.5 metres against 3, because it goes in
    // there.
    const float there = IsHome(ai, *ai.Agent_Target) ? kAtDoor : kThere;
    if (Distance(ai.object->Position(), ai.Agent_Target->Position()) > there) return false;
    Arrive(ai);
    return true;
}

bool HasToReport(const CharacterAI& ai) {
    const Object* attacker = ai.GetAttacker();
    return attacker && attacker->tag == "Player" && !IsEven(ai, *attacker);
}

void TakeHeart(CharacterAI& ai) {
    DuckingOFF(ai);
    if (ai.m_chatEvent) ai.m_chatEvent->CalmDown();
    if (ai.m_CharacterStatus) RemoveSweat(*ai.m_CharacterStatus);
}

void DuckingON(CharacterAI& ai) {
    if (ai.m_RigidbodyCC)
        ai.m_RigidbodyCC->TryStartGenericAnime("Ducking", "Ducking", false, true, false, false);
    ai.isDucking = true;
}

void DuckingOFF(CharacterAI& ai) {
    // Runaway calls this at every step after the first second; the exchange lets the animation be
    // stopped once only.
    if (std::exchange(ai.isDucking, false) && ai.m_RigidbodyCC)
        ai.m_RigidbodyCC->TryStopGenericAnime(false);
}
