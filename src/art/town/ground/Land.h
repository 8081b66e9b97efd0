// The ground. It is a plane partition: each spot belongs to exactly one piece with one height and
// one colour, so nothing lies on top of anything else and nothing can flicker. Where two pieces
// differ in height a wall joins them.
#pragma once
#include "art/town/Town.h"
#include "art/town/ground/GroundPaint.h"

#include <optional>

namespace art::town {

// Of the open country: trees grow where it is above 0.
inline float Woodedness(float x, float z) {
    return std::sin(x * 0.011f + 1.7f * std::sin(z * 0.007f)) +
           std::sin(z * 0.013f + 1.9f * std::sin(x * 0.009f + 2)) +
           0.7f * std::sin(x * 0.031f) * std::cos(z * 0.029f) - 0.05f;
}

class Land {
public:
    explicit Land(const Plan& plan);

    float Height(float x, float z) const; // of what one stands on
    Vec3 At(float x, float z) const { return {x, Height(x, z), z}; }
    bool IsPainted(float x, float z) const; // paved, painted or built over
    bool IsRoad(float x, float z) const;
    bool IsLawn(float x, float z) const;
    bool IsSoft(Vec3 at) const;                          // grass or sand
    std::optional<float> LawnAt(float x, float z) const; // the height of one that nobody mows

    int CellsX() const { return plan_.nx - 1; }
    int CellsZ() const { return plan_.nz - 1; }
    // One cell of the plan's raster: what one sees of it, and what one walks on.
    void Draw(int column, int row, Mesh& out, SurfaceMesh& body) const;
    float RasterHeight(float x, float z) const;

private:
    enum class Rule : uint8_t { Raster, Flat, Road, Pond, River };
    struct Form {
        Poly poly;
        Rect box;
        Rule rule;
        int index, segment;
        float lift;
    };
    using Indices = std::vector<uint16_t>;
    struct Drawing;

    const Plan& plan_;
    std::vector<std::pair<Rect, float>> lakes_; // that fill a hollow, and their surfaces
    std::vector<Form> forms_;
    std::vector<Paint> paints_;
    std::vector<Indices> formBin_, paintBin_; // those of each cell

    void AddForm(const Poly& poly, Rule rule, int index, int segment = 0, float lift = 0);
    void AddPond(int index);
    void AddRoads();
    std::vector<Indices> BinsOf(const auto& list) const;
    int Column(float x) const;
    int Row(float z) const;
    size_t Bin(float x, float z) const;

    const Paint* PaintAt(float x, float z) const; // the one that shows
    const Form* FormAt(float x, float z) const;
    float HeightOf(const Form* form, Vec2 at, const Indices& near) const;
    float RoadHeight(const Form& road, Vec2 at) const;
    std::optional<float> Kerbside(Vec2 at, const Indices& near) const;
    float OpenHeight(Vec2 at, const Indices& near) const;
    float BetweenRoads(Vec2 at, size_t along, const Indices& near) const;
    bool IsBelowBridge(float x, float z) const;
    Color Grass(float x, float z, float y) const;
};

} // namespace art::town
