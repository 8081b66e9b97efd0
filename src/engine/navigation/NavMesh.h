// The ground that people can walk on, in square tiles.
#pragma once

#include "engine/navigation/NavGeometry.h"

#include <filesystem>
#include <future>
#include <map>
#include <utility>

class dtNavMesh;

struct NavSettings {
    float cell = 0.2f, cellHeight = 0.1f; // metres; the mesh is as exact as this
    float radius = 0.3f, height = 1.7f;   // of who walks
    float climb = 0.4f;                   // at least twice the highest step
    float slope = 42;                     // degrees
    int tileCells = 192;
    int openCells = 1; // so many make one on open land, where nothing stands but trees and posts
};

class NavMesh {
public:
    // With a file, tiles that have not changed since the last time are taken from there, and what
    // is new is saved.
    explicit NavMesh(const NavGeometry& geometry, const NavSettings& settings = {},
                     const std::filesystem::path& file = {});
    ~NavMesh();
    NavMesh(const NavMesh&) = delete;

    // What stands on that first ground, in place of what stood there before. Builds the tiles anew
    // in which something differs, and answers how many these are.
    int Update(const NavGeometry& added);
    // The same in two steps: another thread builds, and nothing changes until the caller wants it.
    void BeginUpdate(NavGeometry added);
    bool IsUpdating() const { return next_.valid(); }
    int EndUpdate(); // waits for the thread
    void SetDoor(uint64_t id, NavKinds mayPass);

    const NavSettings& Settings() const { return settings_; }
    size_t TileCount() const { return tiles_.size(); }
    int Revision() const { return revision_; } // grows whenever a way may have changed
    const dtNavMesh& Detour() const { return *mesh_; }

private:
    using Place = TilePlace;
    struct Tile {
        uint64_t key = 0; // a hash of all that decides the result
        std::vector<unsigned char> data;
    };
    struct Job {
        Place place;
        Tile tile;
    };
    struct Next { // ground, as far as it differs
        std::vector<Job> jobs;
        std::vector<Place> places;
        std::vector<NavDoorway> doorways;
    };
    std::vector<Job> Build(const std::map<Place, TileGeometry>& wanted, size_t threads) const;
    Next Prepare(const NavGeometry& added, size_t threads) const;
    int Take(std::vector<Job> jobs);
    int Take(Next next);
    void Set(Place place, Tile tile);
    void Apply(const NavDoorway& doorway);
    void Load(const std::filesystem::path& file);
    void Save(const std::filesystem::path& file) const;

    NavSettings settings_;
    dtNavMesh* mesh_;
    std::map<Place, Tile> tiles_;
    const std::map<Place, TileGeometry> lasting_;
    std::vector<Place> added_;         // where something stands on it
    std::vector<NavDoorway> doorways_; // the lasting ones first
    const size_t lastingDoorways_;
    int revision_ = 0;
    std::future<Next> next_; // reads the tiles
};
