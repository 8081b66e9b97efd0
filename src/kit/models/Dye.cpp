/*
 * Moves the colour of a mesh into a material whose name marks it as dyed, and later gives another
 * colour to the parts with that mark.
 */
#include "kit/models/Dye.h"

#include "engine/render/MeshRenderer.h"

#include <algorithm>

static constexpr std::string_view kDyed = "Dyed";

std::shared_ptr<Material> MakeDye(MeshData& mesh) {
    auto material = std::make_shared<Material>(std::string(kDyed));
    // The first vertex speaks for the whole mesh, so there must be at least one.
    material->Set("_Color", Vec4{Channels(mesh.vertices[0].color), 1});
    for (Vertex& vertex : mesh.vertices) vertex.color = 0xffffff;
    return material;
}

void Dye(Object& thing, Color color) {
    std::vector<MeshRenderer*> parts = thing.GetAllBelow<MeshRenderer>(Among::All);
    const auto isDyed = [](const MeshRenderer* part) {
        return part->SharedMaterial()->name.starts_with(kDyed);
    };
    // Without any marked part the list stays whole.
    if (std::ranges::any_of(parts, isDyed)) std::erase_if(parts, std::not_fn(isDyed));
    for (MeshRenderer* part : parts) part->OwnMaterial()->Set("_Color", Vec4{Channels(color), 1});
}
