// Animals are people, too: they go where their navigation agents lead them, and can stand up to do
// what people do.
//   AddCharacter(park, "Dog", {3, 0, 5});
#pragma once

class Cast;
class Models;
class Resources;
namespace art {
class Wardrobe;
}

// After the people.
void RegisterAnimals(Resources& resources, Models& models, const art::Wardrobe& wardrobe,
                     const Cast& cast);
