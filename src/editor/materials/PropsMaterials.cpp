#include "editor/materials/PropsMaterials.h"

#include "art/props/Coverings.h"
#include "engine/render/Material.h"

#include <algorithm>

namespace {

constexpr int kPixels = 256; // a metre

constexpr PropsMateName kNames[] = {
#define MATE(name)                                                                                 \
    { PropsMateType::name, #name }
    MATE(None),           MATE(InterRockA),     MATE(Concrete01),     MATE(Tile01),
    MATE(Tile02),         MATE(Tile04),         MATE(WallGaiheki01),  MATE(MarbleDairiseki),
    MATE(CarpetJuutan01), MATE(CarpetJuutan09), MATE(CarpetCotton),   MATE(GravelJari),
    MATE(WoodMokume03),   MATE(WoodMokume04),   MATE(BlockGaiheki03), MATE(BlockGaiheki03_02),
    MATE(GlassA),         MATE(GrassKakine),    MATE(GrassJimen),     MATE(SandJimen02),
    MATE(AsphaltJimen04), MATE(Metalic),        MATE(Plastic),        MATE(SolarPanel),
    MATE(Normal)
#undef MATE
};

const art::Covering& CoveringOf(PropsMateType type) {
    return *art::FindCovering(std::ranges::find(kNames, type, &PropsMateName::type)->name);
}

} // namespace

std::span<const PropsMateName> PropsMateNames() { return kNames; }

bool IsPropsMate(int number) {
    return std::ranges::count(kNames, PropsMateType(number), &PropsMateName::type);
}

Vec4 ColorOf(PropsMateType type) {
    const bool isNone = type == PropsMateType::None;
    return Vec4{isNone ? Vec3{1} : Channels(CoveringOf(type).tint), 1};
}

PropsMaterials::Pictures PropsMaterials::PaintAll() {
    Pictures pictures;
    for (const PropsMateName& mate : kNames) {
        if (mate.type == PropsMateType::None) continue;
        auto picture = std::make_shared<TextureData>();
        picture->width = picture->height = kPixels;
        picture->rgba = art::Paint(CoveringOf(mate.type), kPixels);
        pictures[mate.type] = std::move(picture);
    }
    return pictures;
}

const std::shared_future<PropsMaterials::Pictures>& PropsMaterials::Begin() {
    if (!pictures_.valid()) pictures_ = std::async(std::launch::async, PaintAll).share();
    return pictures_;
}

PropsMaterials::Picture PropsMaterials::Find(PropsMateType type) {
    const auto& pictures = Begin();
    if (pictures.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return nullptr;
    const auto found = pictures.get().find(type);
    return found == pictures.get().end() ? nullptr : found->second;
}

std::shared_ptr<Material> PropsMaterials::GetMaterialProps(PropsMateType mateType) {
    const art::Covering& covering = CoveringOf(mateType);
    auto material = std::make_shared<Material>(std::string(covering.name),
                                               covering.isClear ? Look::Glass : Look::Solid);
    material->Set("_Color", ColorOf(mateType));
    if (covering.paint) material->Set("_MainTex", Begin().get().at(mateType));
    return material;
}

std::shared_ptr<const MeshData> PropsMaterials::Covered(const std::shared_ptr<const MeshData>& mesh,
                                                        PropsMateType type) {
    std::erase_if(covered_, [](const auto& entry) { return entry.second.first.expired(); });
    const Surface surface = CoveringOf(type).surface;
    auto& [original, covered] = covered_[{mesh.get(), surface}];
    std::shared_ptr<const MeshData> made = covered.lock();
    if (!made) {
        made = std::make_shared<MeshData>(art::Uncovered(*mesh, surface));
        original = mesh;
        covered = made;
    }
    return made;
}
