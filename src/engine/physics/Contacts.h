// How two shapes find where they touch. Whatever has flat sides stands on several points of the
// ground at once: on a single one it would rock until it sinks in.
#pragma once

#include <BulletCollision/CollisionDispatch/btConvexConvexAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>

class Contacts : public btDefaultCollisionConfiguration {
public:
    Contacts() {
        onGround_.m_numPerturbationIterations = 3;
        onGround_.m_minimumPointsPerturbationThreshold = 3;
    }

    btCollisionAlgorithmCreateFunc* getCollisionAlgorithmCreateFunc(int a, int b) override {
        if ((IsGround(a) && IsEdged(b)) || (IsGround(b) && IsEdged(a))) return &onGround_;
        return btDefaultCollisionConfiguration::getCollisionAlgorithmCreateFunc(a, b);
    }

private:
    static bool IsGround(int shape) { return shape == TRIANGLE_SHAPE_PROXYTYPE; }
    static bool IsEdged(int shape) {
        return shape == BOX_SHAPE_PROXYTYPE || shape == CONVEX_HULL_SHAPE_PROXYTYPE ||
               shape == CYLINDER_SHAPE_PROXYTYPE;
    }

    btConvexConvexAlgorithm::CreateFunc onGround_{m_pdSolver};
};
