/*
 * Keeps the list of materials and makes what a prop needs to wear one: its material, its picture
 * and a fitting mesh. The first request for a picture starts the painting of them all on another
 * thread and leaves a white dot in its place. Frame later fills that same object, so whoever
 * already holds it gets the finished picture.
 */
#include "editor/materials/PropsMaterials.h"

#include "art/props/Coverings.h"
#include "engine/render/Material.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int kPixels = 256; // a metre

// Name and number come from one word, so they cannot drift apart. A new material belongs here too,
// because CoveringOf looks it up in this list.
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

// The type has to be in kNames, with a covering of the same name. PaintAll and ColorOf leave None
// out before they call.
const art::Covering& CoveringOf(PropsMateType type) {
    return *art::FindCovering(std::ranges::find(kNames, type, &PropsMateName::type)->name);
}

} // namespace

std::span<const PropsMateName> PropsMateNames() { return kNames; }

bool IsPropsMate(int number) {
    // The numbers have gaps: 18 and 20 are materials, 19 is not. None counts as one.
    return std::ranges::count(kNames, PropsMateType(number), &PropsMateName::type);
}

Vec4 ColorOf(PropsMateType type) {
    const bool isNone = type == PropsMateType::None;
    return Vec4{isNone ? Vec3{1} : Channels(CoveringOf(type).tint), 1};
}

// Touches no member, as it runs beside the main thread; the result travels through the future.
PropsMaterials::Painted PropsMaterials::PaintAll() {
    Painted painted;
    for (const PropsMateName& mate : kNames)
        if (mate.type != PropsMateType::None)
            painted.emplace_back(mate.type, art::Paint(CoveringOf(mate.type), kPixels));
    return painted;
}

const std::shared_ptr<TextureData>& PropsMaterials::PictureOf(PropsMateType type) {
    // An empty map means that nothing was asked for yet. The entry added below keeps the painting
    // from starting twice.
    if (pictures_.empty()) painting_ = std::async(std::launch::async, PaintAll).share();
    std::shared_ptr<TextureData>& picture = pictures_[type];
    if (!picture) {
        picture = std::make_shared<TextureData>();
        picture->width = picture->height = 1;
        picture->rgba.assign(4, 255);
    }
    return picture;
}

void PropsMaterials::Frame() {
    if (!painting_.valid() ||
        painting_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return;
    // Leaves painting_ empty, so this happens once, while done keeps the pixels alive during the
    // loop.
    const std::shared_future<Painted> done = std::exchange(painting_, {});
    for (const auto& [type, rgba] : done.get()) {
        TextureData& picture = *PictureOf(type);
        picture.width = picture.height = kPixels;
        picture.rgba = rgba;
        ++picture.version;
    }
}

PropsMaterials::Picture PropsMaterials::Find(PropsMateType type) {
    const Picture& picture = PictureOf(type);
    // A width of 1 is the white dot.
    return picture->width > 1 ? picture : nullptr;
}

std::shared_ptr<Material> PropsMaterials::GetMaterialProps(PropsMateType mateType) {
    const art::Covering& covering = CoveringOf(mateType);
    auto material = std::make_shared<Material>(std::string(covering.name),
                                               covering.isClear ? Look::Glass : Look::Solid);
    material->Set("_Color", ColorOf(mateType));
    if (covering.paint) material->Set("_MainTex", Picture(PictureOf(mateType)));
    return material;
}

std::shared_ptr<const MeshData> PropsMaterials::Covered(const std::shared_ptr<const MeshData>& mesh,
                                                        PropsMateType type) {
    // Keys are bare addresses, which another mesh could get later, so entries of vanished meshes
    // go first.
    std::erase_if(covered_, [](const auto& entry) { return entry.second.first.expired(); });
    const Surface surface = CoveringOf(type).surface;
    // Materials with the same surface share one mesh. Both pointers are weak: the caller has to
    // keep the result, else it is made again.
    auto& [original, covered] = covered_[{mesh.get(), surface}];
    std::shared_ptr<const MeshData> made = covered.lock();
    if (!made) {
        made = std::make_shared<MeshData>(art::Uncovered(*mesh, surface));
        original = mesh;
        covered = made;
    }
    return made;
}
