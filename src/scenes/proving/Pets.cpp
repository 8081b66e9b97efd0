/*
 * Adds two animals that wander within 5 of their starting point and can dance.
 */
#include "scenes/proving/Pets.h"

#include "characters/People.h"
#include "scenes/Wanderer.h"
#include "scenes/proving/GladDancer.h"

void AddPets(Object& to, Vec3 at) {
    for (const char* path : {"Scene/Kitten_Mikan", "Scene/Dog"}) {
        Object& pet = AddCharacter(to, path, at);
        pet.Add<GladDancer>();
        pet.Add<Wanderer>([&](Wanderer& wanderer) {
            wanderer.Middle = at;
            wanderer.Range = 5;
            wanderer.LikesToSit = 0;
        });
        // Shifted last, so that a pet starts in the middle of its own round.
        at.x += 2;
    }
}
