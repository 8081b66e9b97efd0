// How a surface looks: a way of drawing and named values. Whoever shares a material changes with
// it.
#pragma once

#include "engine/render/TextureData.h"
#include "math/Vec.h"

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

// Named values: of a material, or those that one renderer puts over its material's.
class Properties {
public:
    bool Has(std::string_view name) const { return values_.contains(name); }
    bool IsEmpty() const { return values_.empty(); }
    uint32_t Version() const { return version_; } // no two have the same one with other values

    Vec4 Color(std::string_view name, Vec4 otherwise = {1, 1, 1, 1}) const; // sRGB, 0..1
    float Number(std::string_view name, float otherwise = 0) const;
    std::shared_ptr<const TextureData> Texture(std::string_view name) const;

    void Set(std::string_view name, Vec4 color) { Put(name, color); }
    void Set(std::string_view name, float number) { Put(name, number); }
    void Set(std::string_view name, std::shared_ptr<const TextureData> texture) {
        Put(name, std::move(texture));
    }
    void Remove(std::string_view name);
    void Clear();

private:
    using Value = std::variant<float, Vec4, std::shared_ptr<const TextureData>>;
    void Put(std::string_view name, Value value);
    template <class T> const T* Find(std::string_view name) const;

    std::map<std::string, Value, std::less<>> values_;
    uint32_t version_ = 0;
    static inline uint32_t lastVersion_ = 0;
};

enum class Look : uint8_t {
    Solid,
    Ground, // casts no shadow
    Glass,
    Water,
    Unlit,    // its colours as they are, whatever the light
    Additive, // glows over what is behind it
    Halo,     // around lamps at night; for its mesh see halo.mat
    Falling,  // rain and snow; for its mesh and its values see drops.mat
    Wire,     // overhead; for its mesh see wire.mat
};

// What pictures go by (other values are the game's own):
//   _Color    multiplies the mesh's colours; its alpha counts for Glass, Unlit and Additive
//   _MainTex  so does this, by the uv times _MainTexScale (not on all) plus _MainTexOffset (x, y)
//   _Outline  the width of a dark rim in metres; 0 is none
//   _Flash    0..1, fades to white
//   _Fade     0..1, dissolves; only as a value that a renderer puts over its material
//   _Inside   is drawn after what else dissolves, and so not seen through it; as _Fade
//   _Lit      0..1, Solid and Ground shine as in warm lamplight; below 0 their lamps are off
//   _Aside    for leaves: see aside.glsl
//   _Metallic, _Glossiness  0..1, how wet Solid and Ground are, and how they shine then
//   _Snow     0..1, how much of what faces the sky is white
//   _Rain     seconds for which drops have made rings on it; 0: none do
//   _Roofs    its alpha is how high something covers the ground, which stays dry below
//   _Roofed   the middle of that picture in the world, and its width; its height is 5/16 of this
class Material : public Properties {
public:
    explicit Material(std::string name, Look look = Look::Solid);
    std::shared_ptr<Material> Copy() const; // named with " (Instance)" appended, once
    uint32_t Version() const;               // of itself and its dyes

    std::string name;
    const Look look;
    // They give their _Color to parts of a mesh: its uv say how much of each is in a vertex. For
    // Solid and Ground.
    std::array<std::shared_ptr<Material>, 2> dyes;
};
