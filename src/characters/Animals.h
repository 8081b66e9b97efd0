// Animals are people, too: they go where their navigation agents lead them, and can stand up to do
// what people do.
//   AddCharacter(park, "Dog", {3, 0, 5});
#pragma once

class Cast;
class Models;
class Resources;

void RegisterAnimals(Resources& resources, Models& models, const Cast& cast); // after the people
