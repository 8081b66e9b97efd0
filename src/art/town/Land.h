// The ground. It is a plane partition: each spot belongs to exactly one piece with one height and
// one colour, so nothing lies on top of anything else and nothing can flicker. Where two pieces
// differ in height a wall joins them.
#pragma once
#include "art/town/Plan.h"
#include "art/town/Town.h"

#include <optional>

namespace art::town {

struct Poly { // convex, on the ground plane
    int n = 0;
    Vec2 p[20];
    void Add(Vec2 q) {
        if (n < 20) p[n++] = q;
    }
    Rect Box() const;
    float Area() const;
    Vec2 Middle() const;
};

// To the right of a line at its i-th point: where the edges of both stretches meet, 1 metre off.
Vec2 SideOf(const std::vector<Vec3>& line, size_t i);

// Of the rice field with this corner: young plants stand in water.
inline bool IsFlooded(float x, float z) { return int(x * 0.37f - z * 0.23f) % 5 < 2; }

// Of the open country: trees grow where it is above 0.
inline float Woodedness(float x, float z) {
    return std::sin(x * 0.011f + 1.7f * std::sin(z * 0.007f)) +
           std::sin(z * 0.013f + 1.9f * std::sin(x * 0.009f + 2)) +
           0.7f * std::sin(x * 0.031f) * std::cos(z * 0.029f) - 0.05f;
}

class Land {
public:
    explicit Land(const Plan& plan);

    // Height of what one stands on; `paint` (if asked for) tells whether the spot is paved, painted
    // or built over.
    float Height(float x, float z, bool* paint = nullptr) const;
    bool IsRoad(float x, float z) const;
    bool IsLawn(float x, float z) const;
    bool IsSoft(Vec3 at) const;                          // grass or sand
    std::optional<float> LawnAt(float x, float z) const; // the height of one that nobody mows

    int CellsX() const { return plan_.nx - 1; }
    int CellsZ() const { return plan_.nz - 1; }
    void Draw(int i, int k, Mesh& out,
              SurfaceMesh& body) const; // one 10 m cell of the plan's raster
    float RasterHeight(float x, float z) const;

private:
    enum Rule : uint8_t { Raster, FlatRule, RoadRule, Bed, River };
    struct Form {
        Poly poly;
        Rect box;
        Rule rule;
        int index, segment;
        float lift;
    };
    struct Paint {
        Poly poly;
        Rect box;
        Color color;
        int rank;
        int path; // the one whose worn edge this is; -1: none
    };
    const Plan& plan_;
    std::vector<std::pair<Rect, float>> lakes_; // that fill a hollow, and their surfaces
    std::vector<Form> forms_;
    std::vector<Paint> paints_;
    std::vector<std::vector<uint16_t>> formBin_, paintBin_;

    void AddForm(Poly p, Rule rule, int index, int segment = 0, float lift = 0);
    void AddPaint(Poly p, Color c, int rank, int path = -1);
    void PaintRect(Rect r, Color c, int rank);
    void Strip(const std::vector<Vec3>& line, float from, float to,
               const std::vector<Vec3>& bridges, auto&& use);
    bool IsBelowBridge(float x, float z) const;
    bool GoesOnFrom(Vec3 end, const Road& path) const;
    void Roads();
    void Mendings();
    void Markings();
    void Things();
    void Houses();
    float At(const Form* f, Vec2 p, const std::vector<uint16_t>& near) const;
    std::optional<float> Kerbside(Vec2 p, const std::vector<uint16_t>& near) const;
    float OpenHeight(Vec2 p, const std::vector<uint16_t>& near) const;
    const Form* FormAt(float x, float z) const;
    Color Grass(float x, float z, float y) const;
    Color Worn(const Road& path, Vec3 at) const;
    void Hem(const Poly& piece, const float* heights, Mesh& out, SurfaceMesh& body) const;
    size_t Bin(float x, float z) const;
};

} // namespace art::town
