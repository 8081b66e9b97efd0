// The solid look of a building, on an object beside its loose pieces: a hard hit, a blast or a
// giant makes it fall apart, and calls "HouseBroke" on its components. It stands again on another
// day.
#pragma once

#include "engine/objects/Object.h"
#include "math/Bounds.h"

class HouseBreak : public ComponentOf<HouseBreak> {
public:
    std::string ObjRigidbodyResPath; // the loose pieces
    Ref<Object> ObjRigidbody;        // as they lie
    float m_Velocity = 20;           // square of the metres a second that it withstands
    float m_ClearTime = 60;          // seconds for which the pieces lie
    bool hasBreak = false;
    bool DestroyParent = false; // the building does not come back

    void Break(Vec3 from);  // away from there
    void BeMoved();         // by its builder: whoever is pushed out of its way does it no harm
    void DestroyRigidObj(); // the pieces
    void StandAgain();      // if it is another day, and as soon as there is room

    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    void CollisionEnter(const Collision& collision) override;

private:
    void FeelBlast(float amount, Vec3 place, Vec3 force, Object* originator);
    void Scatter(Vec3 from);
    void SinkPieces();
    bool IsAnybodyInTheWay() const;

    double settles_ = 0; // in the game's time
    int brokenOn_ = 0;   // the day
    Bounds room_;        // that it takes
};

// The building is a copy of that resource, with a Whole and its Pieces.
HouseBreak& MakeBreakable(Object& building, std::string path);
