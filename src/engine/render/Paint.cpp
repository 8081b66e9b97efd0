/*
 * Turns materials into Filament material instances and keeps these up to date. Paints::Of hands
 * out a Paint, shared per material unless values are put over it; Paints itself holds only weak
 * pointers, so a Paint lives as long as its users want it. Advance compares the environment with
 * what was last applied and calls Apply on the paints that are out of date. Apply first lets
 * ChooseSurface pick an instance and then sets its parameters anew, because each instance keeps
 * its own.
 */
#include "engine/render/Paint.h"

#include "engine/render/Border.h"
#include "engine/render/Light.h"
#include "engine/render/Packages.h"

#include <filament/Engine.h>
#include <filament/Material.h>
#include <filament/MaterialInstance.h>
#include <filament/TextureSampler.h>

#include <utility>

using filament::Engine;
using filament::MaterialInstance;
using filament::TextureSampler;
namespace math = filament::math;

namespace {

// Which materials of ours have which parameters.
struct Kind {
    Look look;
    std::string_view package;
    // What the package declares: Filament refuses a parameter that a material lacks. hasInk also
    // marks the solid kinds, which alone may dissolve, have an outline or take a simple surface.
    bool hasNight, hasInk, hasTexture, hasBanks;
};
constexpr Kind kKinds[] = {
    {Look::Solid, "world", true, true, true, true},
    {Look::Ground, "world", true, true, true, true},
    {Look::Glass, "glass", true, false, false, false},
    {Look::Water, "water", false, false, false, true},
    {Look::Unlit, "plain", false, false, true, false},
    {Look::Additive, "glow", false, false, true, false},
    {Look::Halo, "halo", true, false, false, false},
    {Look::Falling, "drops", false, false, true, false},
    {Look::Wire, "wire", true, false, false, true},
};

// Counts on a row for the look: a new Look needs one in kKinds.
const Kind& KindOf(const Material& material) {
    return *std::ranges::find(kKinds, material.look, &Kind::look);
}

TextureSampler Smooth() {
    TextureSampler sampler(TextureSampler::MinFilter::LINEAR_MIPMAP_LINEAR,
                           TextureSampler::MagFilter::LINEAR, TextureSampler::WrapMode::REPEAT);
    sampler.setAnisotropy(8);
    return sampler;
}

// Cheaper than Smooth, with one mip level per sample and no anisotropy: for the simple surfaces.
TextureSampler Quick() {
    return {TextureSampler::MinFilter::LINEAR_MIPMAP_NEAREST, TextureSampler::MagFilter::LINEAR,
            TextureSampler::WrapMode::REPEAT};
}

math::float4 Four(const Material& material, std::string_view name) {
    const Vec4 v = material.Color(name, {});
    return {v.x, v.y, v.z, v.w};
}

void SetWeather(MaterialInstance& surface, const Material& material) {
    surface.setParameter("weather",
                         math::float4{material.Number("_Metallic"), material.Number("_Glossiness"),
                                      material.Number("_Snow"), material.Number("_Rain")});
    surface.setParameter("roofed", Four(material, "_Roofed"));
}

void SetDyes(MaterialInstance& surface, const Material& material) {
    constexpr const char* names[] = {"dye", "secondDye"};
    for (size_t i = 0; i < material.dyes.size(); ++i) {
        // An empty slot is set as well, or the instance would keep the dye it had before.
        const Material* dye = material.dyes[i].get();
        surface.setParameter(names[i], Plain(dye ? dye->Color("_Color").Xyz() : Vec3{}));
    }
}

} // namespace

Paint::~Paint() {
    engine_->destroy(usual_);
    engine_->destroy(simple_);
    engine_->destroy(beamed_);
    engine_->destroy(rim);
}

Paints::Paints(Engine& engine, Textures& textures)
    : engine_(engine), textures_(textures), white_(std::make_shared<Material>("white")) {}

Paints::~Paints() {
    // Filament wants a material's instances gone before the material, so every Paint must have
    // been let go by now.
    for (const auto& [name, material] : loaded_) engine_.destroy(material);
}

std::shared_ptr<Paint> Paints::Of(const std::shared_ptr<Material>& material) {
    if (!material) return Of(white_);
    // The address will do as a key because a living Paint holds its material. Once the Paint has
    // expired, lock gives null and a new one is made, even if another material has that address by
    // then.
    std::weak_ptr<Paint>& known = shared_[material.get()];
    std::shared_ptr<Paint> paint = known.lock();
    if (!paint) known = paint = Make(material, {});
    return paint;
}

std::shared_ptr<Paint> Paints::Of(const std::shared_ptr<Material>& material,
                                  const Properties& over) {
    return over.IsEmpty() ? Of(material) : Make(material ? material : white_, over);
}

std::shared_ptr<Paint> Paints::Make(const std::shared_ptr<Material>& material,
                                    const Properties& over) {
    auto paint = std::make_shared<Paint>(material, over);
    paint->engine_ = &engine_;
    const Kind& kind = KindOf(*material);
    const bool dissolves = kind.hasInk && over.Has("_Fade");
    // Chosen once for the Paint's life. Dissolving goes before leaves: a solid material with
    // "_Aside" and a "_Fade" over it gets "fading".
    paint->usual_ = Loaded(dissolves                 ? "fading"
                           : material->Has("_Aside") ? "leaves"
                                                     : kind.package)
                        ->createInstance();
    Apply(*paint);
    all_.push_back(paint);
    return paint;
}

// The map keeps only views of the names, so their text must outlive it, as literals do.
filament::Material* Paints::Loaded(std::string_view name) {
    filament::Material*& material = loaded_[name];
    if (!material) material = LoadMaterial(engine_, name);
    return material;
}

void Paints::Advance(const Environment& environment, double now, bool areSimple,
                     const Light* beam) {
    now_ = float(now);
    const bool hasBeam = areSimple && beam;
    // Compares with the old values, so it must come before they are overwritten. Of the banks only
    // their coming or going matters here, since that decides whether a simple surface will do.
    const bool choosesAnew =
        areSimple_ != areSimple || hasBeam_ != hasBeam || (environment.banks > 0) != (banks_.x > 0);
    areSimple_ = areSimple, hasBeam_ = hasBeam;
    if (hasBeam) {
        beam_ = {beam->object->Position(), beam->Reach};
        // An Angle of 90 degrees gives the tangent of 45, which is 1: the beam's radius grows as
        // fast as the distance.
        beamWay_ = {beam->object->Forward(), std::tan(Rad(beam->Angle / 2))};
    }
    const float hidden = std::max(environment.gloom, environment.veil);
    // Refresh stands first so that it runs every time; behind a true condition it would be
    // skipped. The others are measured from the values last applied, so slow changes add up: with
    // night_ at 0.5, 0.506 is passed over and 0.512 is applied.
    const bool isNew =
        textures_.Refresh() || choosesAnew || std::abs(lamps_ - environment.lamplight) > 0.01f ||
        std::abs(night_ - environment.night) > 0.01f || std::abs(ink_ - environment.ink) > 0.01f ||
        std::abs(hidden_ - hidden) > 0.01f;
    if (isNew) {
        night_ = environment.night, ink_ = environment.ink;
        lamps_ = environment.lamplight, hidden_ = hidden;
    }
    const Vec2 banks{environment.banks, environment.drift};
    const bool hasDrifted = banks.x != banks_.x || banks.y != banks_.y;
    banks_ = banks;
    // Updates the paints while sweeping out those that nobody holds any more. Beam and waves are
    // sent each time, as they move without a new version of the material.
    std::erase_if(all_, [&](const std::weak_ptr<Paint>& one) {
        const std::shared_ptr<Paint> paint = one.lock();
        if (paint && (isNew || paint->version_ != paint->material->Version())) Apply(*paint);
        if (paint && hasDrifted) SetBanks(*paint);
        if (paint && hasBeam) SetBeam(*paint);
        if (paint) MoveWaves(*paint);
        return !paint;
    });
    std::erase_if(shared_, [](const auto& entry) { return entry.second.expired(); });
}

void Paints::SetBanks(Paint& paint) const {
    if (KindOf(*paint.material).hasBanks && paint.surface == paint.usual_)
        paint.surface->setParameter("banks", math::float2{banks_.x, banks_.y});
}

void Paints::SetBeam(Paint& paint) const {
    if (paint.surface != paint.beamed_) return;
    paint.surface->setParameter("beam", math::float4{Mirrored(beam_.Xyz()), beam_.w});
    paint.surface->setParameter("beamWay", math::float4{Mirrored(beamWay_.Xyz()), beamWay_.w});
}

void Paints::MoveWaves(Paint& paint) const {
    if (paint.material->look == Look::Water) paint.surface->setParameter("seconds", now_);
}

// The simple one knows neither weather nor fog in banks.
void Paints::ChooseSurface(Paint& paint) {
    const Material& material = *paint.material;
    const bool isSimple = areSimple_ && KindOf(material).hasInk && !paint.over.Has("_Fade") &&
                          banks_.x <= 0 && material.Number("_Metallic") <= 0 &&
                          material.Number("_Snow") <= 0;
    const bool isLeaf = material.Has("_Aside"), isBeamed = isSimple && hasBeam_ && !isLeaf;
    // A reference, so that an instance made below stays in the Paint for the next switch. usual_
    // exists since Make, hence only simple packages are named.
    MaterialInstance*& surface = isBeamed ? paint.beamed_ : isSimple ? paint.simple_ : paint.usual_;
    if (!surface)
        surface = Loaded(isBeamed ? "simplebeamed"
                         : isLeaf ? "simpleleaves"
                                  : "simple")
                      ->createInstance();
    paint.surface = surface;
}

void Paints::Apply(Paint& paint) {
    ChooseSurface(paint);
    const Kind& kind = KindOf(*paint.material);
    MaterialInstance& surface = *paint.surface;
    const Vec4 color = paint.Holding("_Color").Color("_Color");
    const bool isSolid = kind.hasInk;
    const float fade = paint.over.Number("_Fade");
    // Solid kinds carry their flash here, the others their opacity: alpha 0.8 with a fade of 0.25
    // gives 0.6.
    const float fourth = isSolid ? paint.Holding("_Flash").Number("_Flash") : color.w * (1 - fade);
    surface.setParameter("tint", math::float4{Plain(Linear(color.Xyz())), fourth});
    if (kind.hasNight) surface.setParameter("night", night_);
    if (kind.hasInk) {
        surface.setParameter("ink", ink_);
        surface.setParameter("lit", paint.material->Number("_Lit"));
        surface.setParameter("aside", paint.material->Number("_Aside"));
        const Vec4 repeats = paint.material->Color("_MainTexScale");
        surface.setParameter("repeats", math::float2{repeats.x, repeats.y});
        SetDyes(surface, *paint.material);
        // Usual and simple packages differ in their parameters, so each branch sets only its own.
        if (paint.surface == paint.usual_) {
            surface.setParameter("fade", fade);
            SetWeather(surface, *paint.material);
            surface.setParameter("hidden", hidden_);
            surface.setParameter(
                "roofs", textures_.Of(paint.material->Texture("_Roofs")),
                {TextureSampler::MinFilter::LINEAR, TextureSampler::MagFilter::LINEAR});
        } else {
            surface.setParameter("lamps", paint.material->Has("_Outdoors") ? 0 : lamps_);
        }
    }
    SetBanks(paint);
    SetBeam(paint);
    MoveWaves(paint);
    if (kind.look == Look::Water) surface.setParameter("hidden", hidden_);
    if (kind.look == Look::Falling) {
        surface.setParameter("fallen", Four(*paint.material, "_Fallen"));
        surface.setParameter("drop", Four(*paint.material, "_Drop"));
    }
    if (kind.hasTexture) {
        const Vec4 shift = paint.Holding("_MainTexOffset").Color("_MainTexOffset", {});
        surface.setParameter("atlas", textures_.Of(paint.Holding("_MainTex").Texture("_MainTex")),
                             paint.surface == paint.usual_ ? Smooth() : Quick());
        surface.setParameter("shift", math::float2{shift.x, shift.y});
    }
    // What has begun to dissolve loses its outline.
    const float width = isSolid && fade == 0 ? paint.Holding("_Outline").Number("_Outline") : 0;
    if (width > 0 && !paint.rim) paint.rim = Loaded("outline")->createInstance();
    // Without a width the rim stays, unseen: somebody may still be drawn with it.
    if (paint.rim) {
        paint.rim->setParameter("width", width);
        paint.rim->setParameter("ink", math::float3{0.10f, 0.07f, 0.09f});
    }
    // From here on Advance can tell whether the material has changed since.
    paint.version_ = paint.material->Version();
}
