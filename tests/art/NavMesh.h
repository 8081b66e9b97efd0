// A tiled navigation mesh of the town (Recast and Detour), for asking what can be reached on foot.
#pragma once
#include "art/town/Town.h"

#include <recastnavigation/DetourNavMeshQuery.h>

#include <set>

class rcContext;
struct rcHeightfield;

namespace art {

class NavMesh {
public:
    explicit NavMesh(const town::Town& town); // doors stand open
    ~NavMesh();
    NavMesh(const NavMesh&) = delete;

    dtPolyRef PolygonAt(Vec3 p, float wide, float high,
                        float* out = nullptr) const; // 0 when there is none near by
    void Flood(dtPolyRef from);             // adds everything that can be reached from there
    bool Reaches(Vec3 p, float wide) const; // ... and asks for it
    bool Reaches(dtPolyRef polygon) const { return polygon && reached_.contains(polygon); }
    double WayLength(Vec3 from, Vec3 to) const; // metres; negative when there is no way
    int Tiles() const { return across_ * along_; }

private:
    struct Solid {
        Vec3 at, half;
        float yaw;
        uint8_t area;
    };
    struct Tile {
        unsigned char* data = nullptr;
        int size = 0;
    };
    dtNavMesh* mesh_;
    dtNavMeshQuery query_;
    dtQueryFilter filter_;
    std::set<dtPolyRef> reached_;
    int across_ = 0, along_ = 0;
    Vec3 lo_{1e9f}, hi_{-1e9f};
    std::vector<float> points_;
    std::vector<int> triangles_;
    std::vector<Solid> solids_;
    std::vector<std::vector<int>> triangleBins_, solidBins_;

    void Fill(const town::Town& town);
    void Sort();
    template <class F> void EachTile(Vec3 from, Vec3 to, F use) const;
    Tile BuildTile(int x, int z) const;
    void AddColumn(rcContext& context, rcHeightfield& field, const Solid& s) const;
};

} // namespace art
