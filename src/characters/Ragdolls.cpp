/*
 * Builds the templates that RagdollGenerater looks up by way of RagdollManager. The one figure
 * from the resources is copied for each row of kKinds, stripped of its mesh, fitted out for the
 * weight of its kind and stored in the manager's member for it. Without that figure the scene gets
 * neither holder nor manager from here.
 */
#include "characters/Ragdolls.h"

#include "characters/RagdollManager.h"
#include "characters/RagdollTemplate.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scene.h"
#include "engine/objects/World.h"

namespace {

constexpr struct {
    const char* name;
    Ref<Object> RagdollManager::*place;
    float weight; // kilograms
} kKinds[] = {{"RagdollGirl", &RagdollManager::RagdollGirl, 52},
              {"RagdollBoy", &RagdollManager::RagdollBoy, 60},
              {"RagdollGirlRigB", &RagdollManager::RagdollGirlRigB, 52},
              {"RagdollBoyRigB", &RagdollManager::RagdollBoyRigB, 60},
              {"RagdollRobo2Hokou", &RagdollManager::RagdollRobo2Hokou, 90},
              {"RagdollTeddy", &RagdollManager::RagdollTeddy, 25}};

} // namespace

void AddRagdolls(Scene& scene) {
    Game& game = Game::Instance();
    const Object* figure = game.resources.Find("People/ragdoll");
    if (!figure) return;

    Object& holder = scene.Add("Ragdolls");
    RagdollManager& manager = holder.Add<RagdollManager>();
    Object& templates = holder.AddChild("Templates");
    templates.SetActive(false); // they are only looked at
    for (const auto& kind : kKinds) {
        Object& made = game.world.Copy(*figure, {.parent = &templates});
        made.name = kind.name;
        // Bones are enough to measure and copy from. The figure has to have a child of this name,
        // as it is followed unchecked.
        made.Child("Mesh")->DestroyNow();
        MakeRagdollTemplate(made, kind.weight);
        manager.*kind.place = made;
    }
}
