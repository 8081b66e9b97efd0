// Materials as Filament knows them.
#pragma once

#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Textures.h"

#include <map>
#include <vector>

class Light;

namespace filament {
class Engine;
class Material;
class MaterialInstance;
} // namespace filament

// One material, with or without the values that one renderer puts over it.
class Paint {
public:
    Paint(std::shared_ptr<const Material> material, Properties over)
        : material(std::move(material)), over(std::move(over)) {}
    ~Paint();
    Paint(const Paint&) = delete;

    const std::shared_ptr<const Material> material;
    const Properties over;
    filament::MaterialInstance* surface = nullptr; // another one after some changes
    filament::MaterialInstance* rim = nullptr;     // none: no outline

private:
    friend class Paints;
    const Properties& Holding(std::string_view name) const {
        return over.Has(name) ? over : *material;
    }
    filament::Engine* engine_ = nullptr;
    // Surfaces to choose from.
    filament::MaterialInstance *usual_ = nullptr, *simple_ = nullptr, *beamed_ = nullptr;
    uint32_t version_ = 0;
};

class Paints {
public:
    Paints(filament::Engine& engine, Textures& textures);
    ~Paints();
    std::shared_ptr<Paint> Of(const std::shared_ptr<Material>& material); // none: plain white
    std::shared_ptr<Paint> Of(const std::shared_ptr<Material>& material, const Properties& over);
    // Takes over what has changed. Simple surfaces are for slow computers: of all lamps outdoors
    // only one beam, if any, lights them.
    void Advance(const Environment& environment, double now, bool areSimple, const Light* beam);

private:
    std::shared_ptr<Paint> Make(const std::shared_ptr<Material>& material, const Properties& over);
    void ChooseSurface(Paint& paint);
    void Apply(Paint& paint);
    void SetBanks(Paint& paint) const;
    void SetBeam(Paint& paint) const;
    void MoveWaves(Paint& paint) const;
    filament::Material* Loaded(std::string_view name);

    filament::Engine& engine_;
    Textures& textures_;
    const std::shared_ptr<Material> white_;
    std::map<std::string_view, filament::Material*> loaded_;
    std::map<const Material*, std::weak_ptr<Paint>> shared_;
    std::vector<std::weak_ptr<Paint>> all_;
    float night_ = 0, ink_ = 1;
    float lamps_ = 0;  // of the room one is in
    float hidden_ = 0; // the sun, by clouds or fog
    float now_ = 0;    // seconds
    Vec2 banks_;
    Vec4 beam_, beamWay_; // its place and reach, its direction and how fast it widens
    bool areSimple_ = false, hasBeam_ = false;
};
