// Walks its object over the navigation mesh, past others. A position that somebody else gives the
// object is respected.
#pragma once

#include "engine/navigation/NavRoute.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Object.h"

class NavAgent : public ComponentOf<NavAgent> {
public:
    float Speed = 1.4f, Acceleration = 8; // metres a second, and that a second
    float AngularSpeed = 360;             // degrees a second
    float Radius = 0.3f;
    float StoppingDistance = 0.1f;
    // Off: somebody else moves or turns the object as DesiredVelocity tells.
    bool MovesObject = true, TurnsObject = true;
    bool Avoids = true;    // gives way to others
    bool IsUnseen = false; // it need not move at each frame
    bool Floats = false;   // on water: the mesh is the ground far below
    int Kind = 0;          // of walker, 0 to 15

    // The way is found within the next frames; until then an older one is followed.
    void SetDestination(Vec3 point);
    Vec3 Destination() const { return destination_; }
    void ForgetPath();
    void Stop() { isStopped_ = true; } // and keeps the path
    void Resume() { isStopped_ = false; }
    bool IsStopped() const { return isStopped_; }
    // Puts the object on the ground near the point, without a path. False if there is none.
    bool Warp(Vec3 point);

    bool HasPath() const { return hasPath_; } // ends on arrival
    bool IsPending() const { return isPending_; }
    NavStatus PathStatus() const; // of the last request; invalid also beside the mesh
    std::vector<Vec3> Corners() const;
    float RemainingDistance() const; // along the path; 0 without one
    bool IsOnMesh() const;
    bool Squeezes() const { return squeezes_; } // others have been in its way for long

    Vec3 Velocity() const { return velocity_; }
    void SetVelocity(Vec3 velocity) { velocity_ = desired_ = velocity; }
    Vec3 DesiredVelocity() const { return desired_; }

    void Enabled() override;
    void Disabled() override;

private:
    friend class Walkers;
    static constexpr float kReach = 1; // metres from the mesh at which one still stands on it
    void Lose();                       // to be looked up on the mesh anew

    NavRoute route_;
    Vec3 destination_, velocity_, desired_;
    Vec3 place_;                         // where the object was left
    Vec3 beside_;                        // from the spot on the mesh to there
    Vec3 corner_, lookedFrom_, heading_; // the next corner, from where that was found, the way
    float beyondCorner_ = 0;             // metres to the goal, as far as one has looked
    NavStatus status_ = NavStatus::Complete;
    bool hasPath_ = false, isPending_ = false, isStopped_ = false;
    bool isOnMesh_ = false;
    float behind_ = 0;                     // seconds for which it has not been moved
    bool isLost_ = true, isStale_ = false; // stale: the ground has changed
    float pushing_ = 0;                    // seconds without getting on
    bool squeezes_ = false;                // past others, wherever they stand
};
