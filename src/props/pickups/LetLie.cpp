/*
 * Lets a thing drop as a loose body that people walk through. Collisions are ignored between whole
 * layers, so each solid part has to move to Belongings for that to count.
 */
#include "props/pickups/LetLie.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

void LetPeoplePass(Object& thing) {
    for (const int people : {Layer::Player, Layer::Enemy})
        Game::Instance().physics.IgnoreLayers(Layer::Belongings, people);
    for (Collider* part : thing.GetAllBelow<Collider>(Among::All)) {
        part->SetEnabled(true);
        // Triggers keep their layer, so they still notice people.
        if (!part->IsTrigger()) part->object->SetLayer(Layer::Belongings);
    }
}

void LetLie(Object& thing) {
    LetPeoplePass(thing);
    thing.Add<RigidBody>([](RigidBody& body) { body.SetDrag(0.2f, 2); });
}
