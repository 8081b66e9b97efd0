/*
 * Registers builders for props of cloth, each of which builds the prop's usual model and then lets
 * it sway as its fabric does.
 */
#include "scenes/Fluttering.h"

#include "engine/objects/Resources.h"
#include "kit/models/Models.h"
#include "motion/sway/Swaying.h"

namespace {

struct Cloth {
    const char* path;
    Fabric fabric;
};
constexpr Cloth kCloths[] = {
    {"Obj/Obj_Tako1", Fabric::Kite},         {"Obj/Obj_Tako2", Fabric::Kite},
    {"Scene/Flag_School", Fabric::Flag},     {"Scene/Flag_Beach", Fabric::Flag},
    {"Scene/Flag_Park", Fabric::Flag},       {"Scene/CarpStreamers", Fabric::Flag},
    {"Scene/Banner_Sale", Fabric::Banner},   {"Scene/Banner_Ice", Fabric::Banner},
    {"Scene/Banner_Shrine", Fabric::Banner}, {"Scene/Banner_Castle", Fabric::Banner},
};

} // namespace

void RegisterFluttering(Resources& resources, Models& models) {
    for (const Cloth& cloth : kCloths)
        resources.Register(cloth.path, [&](Object& root) {
            // The model comes first, as there must be something to sway. The builder refers to the
            // models, which therefore have to outlive it.
            models.Build(root, models.Prop(cloth.path));
            LetSway(root, cloth.fabric);
        });
}
