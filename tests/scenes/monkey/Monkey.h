// Plays like somebody who tries everything: walks up to each thing and uses it, pushes the sticks
// about, presses whatever there is to press. It does so through the game's input alone.
//   Monkey monkey(game, seed);
//   monkey.Play(60);
#pragma once

#include "engine/objects/Ref.h"
#include "engine/time/Random.h"
#include "math/Vec.h"

#include <string>
#include <vector>

class Game;
class Object;

int MonkeySetting(const char* variable, int otherwise); // from the environment

class Monkey {
public:
    Monkey(Game& game, uint64_t seed, float range = 1000); // it tries things within so many metres

    void Play(float seconds);
    // Like somebody who wants to get there: stands up, goes round things, jumps where it is stuck.
    // False if it takes too long.
    bool WalkTo(Vec3 place, float mostSeconds);

    const std::string& Doing() const { return doing_; }
    double SlowestFrame() const { return slowestFrame_; } // milliseconds

private:
    void Advance();
    void AnswerOrClose();
    void ThinkOfSomething();
    void LookRound();
    void GoToThing();
    void Stroll();
    void PushStick();
    void PressButtons();
    void GoTo(Vec3 place);
    void FollowWay();
    void WriggleFree();
    void Arrive();
    void Push(Vec3 way); // the stick, so that the player goes there wherever the camera looks
    std::vector<Ref<Object>> Things() const;
    const Object& Player() const;

    Game& game_;
    Random random_;
    const float range_;
    std::vector<std::string> buttons_;
    std::vector<Ref<Object>> things_; // still to be tried
    Ref<Object> thing_;               // that it goes to
    std::vector<Vec3> way_;           // corners still to come
    float left_ = 0;                  // seconds, until it thinks of something else
    float frame_ = 1 / 30.f;
    double slowestFrame_ = 0;
    std::string doing_;
};
