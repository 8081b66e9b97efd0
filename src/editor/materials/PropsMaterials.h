// What props can be made of. The pictures are painted in the background, all at once, when
// somebody first asks for one.
#pragma once

#include "core/Manager.h"
#include "math/MeshData.h"

#include <future>
#include <map>
#include <optional>
#include <span>

class Material;
struct TextureData;

// Stores keep the numbers.
enum class PropsMateType {
    None = 0, // what the prop came in
    InterRockA = 1,
    Concrete01,
    Tile01,
    Tile02,
    Tile04,
    WallGaiheki01,
    MarbleDairiseki,
    CarpetJuutan01,
    CarpetJuutan09,
    CarpetCotton,
    GravelJari,
    WoodMokume03,
    WoodMokume04,
    BlockGaiheki03 = 17,
    BlockGaiheki03_02,
    GlassA = 20,
    GrassKakine,
    GrassJimen,
    SandJimen02,
    AsphaltJimen04,
    Metalic,
    Plastic,
    SolarPanel,
    Normal
};

struct PropsMateName {
    PropsMateType type;
    const char* name; // "mate." before it is the key of its text
};
std::span<const PropsMateName> PropsMateNames();
bool IsPropsMate(int number);     // else there is no such material
Vec4 ColorOf(PropsMateType type); // in which it comes

class PropsMaterials : public ManagerOf<PropsMaterials> {
public:
    using Picture = std::shared_ptr<const TextureData>;

    void Prepare() { PictureOf(PropsMateType::Normal); } // somebody will want one soon
    std::shared_ptr<Material> GetMaterialProps(PropsMateType mateType); // a copy for one prop
    Picture Find(PropsMateType type);                                   // none until it is dry
    // The mesh as it has to be for that material.
    std::shared_ptr<const MeshData> Covered(const std::shared_ptr<const MeshData>& mesh,
                                            PropsMateType type);

    void Frame() override;

private:
    using Original = std::weak_ptr<const MeshData>;
    using Painted = std::vector<std::pair<PropsMateType, std::vector<uint8_t>>>;

    static Painted PaintAll();
    const std::shared_ptr<TextureData>& PictureOf(PropsMateType type);

    std::map<PropsMateType, std::shared_ptr<TextureData>>
        pictures_; // a white dot until they are dry
    std::shared_future<Painted> painting_;
    std::map<std::pair<const MeshData*, Surface>, std::pair<Original, Original>> covered_;
};
