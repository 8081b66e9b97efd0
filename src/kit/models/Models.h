// Props, machines, creatures and worn things by their paths, as templates.
//   Models models(figures);
//   models.Register(game.resources);
//   Object& cup = game.world.Copy(*game.resources.Find("Obj/TeaCup"), {.position = shelf});
//   game.world.Copy(*game.resources.Find("Obj/Crown1"), {.parent = hana.Below("head")});
#pragma once

#include "art/shapes/Model.h"
#include "engine/animation/Animator.h"
#include "engine/render/Material.h"

#include <memory>

class Figures;
class MeshRenderer;
class Object;
class Resources;

class Models {
public:
    explicit Models(Figures& figures); // reads the recipes; throws when the data are broken
    ~Models();

    // Must not outlive the models. What props have besides their looks is added to each template.
    using AddParts = void (*)(Object& prop);
    void Register(Resources& resources, AddParts toProps = nullptr);
    void Build(Object& root, art::Model model); // fills in a template, or an object of a scene

    // For a creature that is to do what people do; without states if it cannot. Its path must be
    // known.
    const Avatar& UprightAvatar(const std::string& path);

    // Something that the scene has drawn itself and that stays where it is. Solid: to stand on and
    // to bump into, too.
    MeshRenderer& AddMesh(Object& object, art::Mesh mesh, Look look = Look::Solid);
    MeshRenderer& AddSolidMesh(Object& object, art::Mesh mesh, Look look = Look::Solid);

private:
    struct Parts;
    const std::unique_ptr<Parts> parts_;
};
