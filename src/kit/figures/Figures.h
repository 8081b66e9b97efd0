// Makes people: the art's meshes on a tree of objects, with bones that clips move.
//   figures.Register(game.resources, "People/hana", person);
//   Object& hana = game.world.Copy(*game.resources.Find("People/hana"), {.position = gate});
#pragma once

#include "art/people/Figure.h"
#include "kit/figures/FigureStates.h"

class Material;
class Object;
class Resources;

class Figures {
public:
    Figures(); // reads the wardrobe and the clips; throws when the data are broken

    const art::Wardrobe wardrobe;
    FigureStates states;

    // From now on the person is to be had by this path. Must not outlive the figures.
    void Register(Resources& resources, std::string path, const art::Person& person);
    // Fills in a template. Whoever never changes colours or clothes is quicker to draw.
    enum class Wearer { Changes, NeverChanges };
    void Build(Object& root, const art::Person& person, Wearer wearer = Wearer::Changes);
    // Gives the figure the body of another one, such as a template in other clothes. It goes on
    // with what it does. What hung on its bones is gone; components that list BodyChanged in their
    // kCalls are told.
    static void ChangeBody(Object& figure, const Object& other);
    // Only what it looks like, from one with the same bones. All that hangs on them stays.
    static void TakeMeshes(Object& figure, const Object& other);

private:
    const std::shared_ptr<Material> material_;
};
