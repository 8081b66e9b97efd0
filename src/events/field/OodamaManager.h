// The big-ball game on the school's field: the player's team wants the ball in the red goal, the
// others in the blue one. Whoever runs into a goal scores as well. After that it goes on by itself,
// until the player leaves the pitch.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/field/FieldGame.h"

class RigidBody;

class OodamaManager : public ManagerOf<OodamaManager, FieldGame> {
public:
    enum Team { A, B };

    int scoreA = 0, scoreB = 0;
    Ref<RigidBody> Ball;
    std::array<Ref<Object>, 2> Goals; // of each team, to score in

    void GameStart() override;
    void Goal(int AB);
    bool HasPlayer(const Object& who) const; // of either team
    void RestartAfterGoal();
    void End() override;

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Frame() override;
    void Step() override;

private:
    void Refresh(); // the ball lies there, and waits for somebody
    bool StaysInMiddle() const;
    void Hide();
    void PlaceBall();
    void KickOff();
    void SendPlayers();
    Vec3 PlaceOf(size_t pupil, Team team, bool isNear) const; // where it wants to be
    Vec3 WayFor(Team team) const;                             // from the ball to its goal
    std::vector<size_t> NearestOf(Team team) const;
    void Push(const Object& who, Vec3 velocity, float grip);
    void ShowScore() const;

    std::vector<Ref<Object>> aims_; // where each pupil runs
    bool isHere_ = false;           // the player is on the field
    bool isOver_ = false;           // and has not left the middle since the last game
    bool isPlayerNear_ = true;      // was, at the last goal: takes part in the kick-off
};

class OodamaStartTrigger : public ComponentOf<OodamaStartTrigger, PlayerTrigger> {
public:
    void Entered(Object& player) override;
};
