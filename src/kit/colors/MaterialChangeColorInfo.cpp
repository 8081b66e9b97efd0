/*
 * Gives a thing materials of its own and colours them, so that other things with the same
 * materials keep theirs. TakeOwnMaterials swaps shared materials for copies, and SetStartColor
 * then writes into whatever m_mate holds; Dye does both for things that were not prepared for it.
 */
#include "kit/colors/MaterialChangeColorInfo.h"

#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <map>
#include <utility>

namespace {

using MaterialRef = std::shared_ptr<Material>;

// Everything that a thing shows.
std::vector<MaterialRef> MaterialsOf(const Object& thing) {
    std::vector<MaterialRef> all;
    for (const MeshRenderer* part : thing.GetAllBelow<MeshRenderer>(Among::All))
        if (part->SharedMaterial() && !std::ranges::count(all, part->SharedMaterial()))
            all.push_back(part->SharedMaterial());
    return all;
}

} // namespace

bool MaterialChangeColorInfo::SetStartColor() {
    if (StartColor.empty()) return false;
    // With three materials and two colours, they take the colours 0, 1 and 1.
    for (size_t i = 0; i < m_mate.size(); ++i)
        m_mate[i]->Set("_Color", StartColor[std::min(i, StartColor.size() - 1)]);
    return true;
}

// One copy serves all parts, so that they change together.
void MaterialChangeColorInfo::TakeOwnMaterials() {
    std::map<MaterialRef, MaterialRef> own;
    // The right side is evaluated first, so the old material is still the key under which its copy
    // is kept.
    for (MaterialRef& mate : m_mate) mate = own[mate] = mate->Copy();
    for (MeshRenderer* part : object->GetAllBelow<MeshRenderer>(Among::All)) {
        const MaterialRef shared = part->SharedMaterial();
        if (!shared) continue;
        // A new entry maps a material to itself, meaning no change; later parts that share it find
        // the result already worked out.
        const auto [known, isNew] = own.try_emplace(shared, shared);
        const auto isOwn = [&](const MaterialRef& dye) { return own.contains(dye); };
        // Its dyes would go on pointing to the old materials, so it needs a copy too.
        if (isNew && std::ranges::any_of(shared->dyes, isOwn)) {
            known->second = shared->Copy();
            for (MaterialRef& dye : known->second->dyes)
                if (isOwn(dye)) dye = own[dye];
        }
        if (known->second != shared) part->SetMaterial(known->second);
    }
}

void MaterialChangeColorInfo::Created() {
    if (MakeInstance) TakeOwnMaterials();
    if (SetStartColorFlag) SetStartColor();
}

void Dye(Object& thing, Color color) {
    auto* info = thing.Get<MaterialChangeColorInfo>();
    if (!info) {
        info = &thing.Add<MaterialChangeColorInfo>();
        info->m_mate = MaterialsOf(thing);
    }
    if (!std::exchange(info->MakeInstance, true)) info->TakeOwnMaterials();
    info->StartColor = {Vec4{Channels(color), 1}};
    info->SetStartColor();
}
