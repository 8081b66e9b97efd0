// Draws the running game into a window or, without one, into memory.
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

class Game;

// No display, no driver, no font: the text is for the player.
class NoPicture : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct PictureQuality {
    float resolution = 1; // share of the window's
    bool hasShadows = true, hasOcclusion = true, hasBloom = true;
    int shadowPixels = 2048; // fineness of the sun's shadows
    int samples = 4;         // of each pixel, against jagged edges; 1: only a blur; 0: nothing
    bool hasHalfTextures = false;
    bool hasSimpleSurfaces = false; // without patterns on the ground
};
inline constexpr PictureQuality kHighQuality{};
inline constexpr PictureQuality kLowQuality{.resolution = 0.5f,
                                            .hasShadows = false,
                                            .hasOcclusion = false,
                                            .hasBloom = false,
                                            .shadowPixels = 1024,
                                            .samples = 0,
                                            .hasSimpleSurfaces = true};

class Picture {
public:
    struct Options {
        int width = 1280, height = 720;
        void* window = nullptr; // a native handle; none: draws into memory
        bool isBlind = false;   // goes through all the motions without a display, for tests
        std::string letters;    // rare ones that the interface needs
    };
    explicit Picture(const Options& options); // throws NoPicture
    ~Picture();

    // The world, and the interface over it. False if the graphics card is behind and leaves this
    // picture out.
    bool Draw(Game& game);
    // Seconds that this computer has needed for the last picture, however long the game then
    // rests. Known twice a second: to find out, one has to wait for the graphics card.
    std::optional<float> Cost() const;
    void Resize(int width, int height);
    void SetQuality(const PictureQuality& quality);
    std::vector<uint8_t> Pixels(Game& game); // waits for all detail; rgba, top row first
    bool SavePng(Game& game, const std::filesystem::path& file);
    // On the graphics card.
    size_t MeshCount() const;
    size_t TriangleCount() const;

private:
    void Photograph(Game& game);

    struct Parts;
    const std::unique_ptr<Parts> parts_;
};
