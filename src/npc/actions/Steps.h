// One step of each action that is more than a pose. Actions.cpp says which is whose.
#pragma once

#include "actions/ActionType.h"
#include "characters/clothes/Cloth.h"

class CharacterAI;
class SchoolItagakiManager;

enum class Then {
    GoOn,   // it is over, and so is that part of the job
    Wait,   // it is over, but the job goes on a little later, by itself
    Repeat, // that part of the job is over, but it goes on until the next one begins
    Stay    // it goes on, or has seen to everything itself
};

Then GoOnAfter(CharacterAI& ai, float seconds);

// Postures and poses.
Then Stand(CharacterAI& ai);
Then LieDown(CharacterAI& ai);
void OpenEyes(CharacterAI& ai); // whoever has got up again
Then SitDown(CharacterAI& ai);
Then Duck(CharacterAI& ai);
Then StopAnime(CharacterAI& ai);
Then FreeHands(CharacterAI& ai); // leaves them to the pose
Then PlayAnime(CharacterAI& ai); // that its job names
Then PlayAnimeUpper(CharacterAI& ai);
Then WorkAtPost(CharacterAI& ai); // as its trade has it, which its job names like a state
bool IsTrade(std::string_view name);

// Turning. The yaw is that of a direction of the compass.
Then FaceTarget(CharacterAI& ai);
Then ChatWithNeighbour(CharacterAI& ai); // in gestures
Then FacePlayer(CharacterAI& ai);
Then TargetPlayer(CharacterAI& ai); // as its foe
Then TurnLikeTarget(CharacterAI& ai);
bool TurnTowards(CharacterAI& ai, float yaw); // a little; true once it looks there
Then TurnSlowly(CharacterAI& ai, float yaw);
Then TurnAtOnce(CharacterAI& ai, float yaw);
template <int kYaw> Then TurnSlowly(CharacterAI& ai) { return TurnSlowly(ai, kYaw); }
template <int kYaw> Then TurnAtOnce(CharacterAI& ai) { return TurnAtOnce(ai, kYaw); }

// Talking.
Then Talk(CharacterAI& ai);
void SayLine(CharacterAI& ai, size_t line); // of its job
Then TalkStanding(CharacterAI& ai);
Then TalkWithHands(CharacterAI& ai); // standing, too
Then StandStill(CharacterAI& ai);    // for a gesture
Then ChangeGreeting(CharacterAI& ai);
Then GreetAfterSchool(CharacterAI& ai);

// On a seat.
Then WriteNotes(CharacterAI& ai);
Then FollowLesson(CharacterAI& ai); // more or less
Then ReadBook(CharacterAI& ai);
Then TasteDish(CharacterAI& ai);
Then EatLunch(CharacterAI& ai);
Then DrinkTea(CharacterAI& ai);
Then Do(CharacterAI& ai, ActionType type);
template <ActionType kType> Then Do(CharacterAI& ai) { return Do(ai, kType); }

// On horseback.
Then SearchHorse(CharacterAI& ai); // walks to a free one
Then RideHorse(CharacterAI& ai);
void Dismount(CharacterAI& ai, bool atOnce = false);

// In the cooking lesson.
Then CookAlong(CharacterAI& pupil);
Then WakeFish(CharacterAI& teacher);
Then AwaitFish(CharacterAI& ai); // until somebody has beaten them all
Then LayOutFish(CharacterAI& teacher);
Then LetClassEat(CharacterAI& teacher);

// Things.
Then Dribble(CharacterAI& ai);
void TakeBow(CharacterAI& ai);
Then PlayBall(CharacterAI& ai);
Then PutBagDown(CharacterAI& ai);
Then TakeBag(CharacterAI& ai);
Then ShowFirst(CharacterAI& ai); // of the things of its job
Then ShowAll(CharacterAI& ai);
Then HideAll(CharacterAI& ai);
Then WipeBlackboard(CharacterAI& ai, void (SchoolItagakiManager::*wipe)());
template <auto kWipe> Then WipeBlackboard(CharacterAI& ai) { return WipeBlackboard(ai, kWipe); }
Then Vanish(CharacterAI& ai);
Then GiveTrophy(CharacterAI& ai); // to the player, who has sat in its class

// Parts of the day.
Then BeginSchool(CharacterAI& ai);
Then BeginAfterSchool(CharacterAI& ai); // with the club
Then GoToSleep(CharacterAI& ai);        // through the front door
void SleepAtHome(CharacterAI& ai);      // at once, until the morning
Then StopEverything(CharacterAI& ai);

// Clothes.
Then ChangeInto(CharacterAI& ai, Cloth cloth);
Then ChangeBack(CharacterAI& ai);
template <Cloth kCloth> Then ChangeInto(CharacterAI& ai) { return ChangeInto(ai, kCloth); }
