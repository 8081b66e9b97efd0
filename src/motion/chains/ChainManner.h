// How a chain of bones hangs and swings. Lengths are metres, forces metres a step.
#pragma once

#include "math/Vec.h"

#include <string>

struct ChainManner {
    // The whole.
    bool FixRoot = true;        // the first joint does not turn
    int AvoidancePriority = 2;  // what the pull to the rest acts on: 0 the turn, 1 that before any
                                // contact, 2 the place of the end after it
    float AddEffect = 1;        // 0: never leaves its rest
    float MovingResistance = 1; // how much of its own way a joint stays behind
    float AddRectify = 0;       // the pull to the rest, strongest at the root

    // Degrees away from the rest, about each joint's own axes.
    bool FixX = false, FixY = false, FixZ = false;
    Vec3 MaxRange, MiniRange;

    // Forces.
    float Windage = 0;                       // the force of the usual wind on it
    Vec3 Wind, RandWind, WindPendulum{0.1f}; // as it blows now; gusts; of its way back
    float WindSpeed = 0;                     // degrees a joint and step
    bool GravityOn = true, InertiaOn = true;
    float Gravity = -0.01f, AddInertia = 1, InertiaSpeed = 0.06f, InertiaFriction = 0.92f;
    float CentrifugalForce = 1;
    Vec3 AddSpring; // along each joint's own axes, from a spring that trails behind the root
    float SpringHardness = 0.1f, SpringFriction = 0.95f;

    // What it bumps into: spheres, the world, and both between it and its neighbours.
    bool JointCollisionOn = true, EngineCollOn = false;
    bool GCollisionOn = false, EngineGCollOn = false;
    std::string NonUCollTag; // of what it passes through
    float CollisionRadiusAll = 0.005f, CollisionFriction = 0;
    float SpeedCRange = 0.05f, AddRadius = 1; // it grows thicker when it moves this far in a step

    // Its neighbours, and the side of them that it keeps to: 1 or -1.
    bool GroupOn = false;
    float AddGroup = 0.4f, OffsetGroup = 1;

    // What some of its joints hold on to.
    float IKRange = 0.1f, AddIKSpring = 1;
    bool IKRangeDecline = true; // the pull is weaker far away

    // Soft things: contacts move and squash them.
    Vec3 AddMove, AddScale;
    float AddPressure = 1, AddPressureGravity = 1, AddImpact = 1;
};
