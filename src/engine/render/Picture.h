// Draws the running game into a window or, without one, into memory.
#pragma once

#include <filesystem>
#include <memory>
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
    int samples = 4; // each pixel's, against jagged edges; 1: none
};

class Picture {
public:
    struct Options {
        int width = 1280, height = 720;
        void* window = nullptr; // a native handle; none: draws into memory
        bool isBlind = false;   // goes through all motions without a display, for tests
        std::string letters;    // texts of the interface with rare letters
    };
    explicit Picture(const Options& options); // throws NoPicture
    ~Picture();

    void Draw(Game& game); // the world, and the interface over it
    void Resize(int width, int height);
    void SetQuality(const PictureQuality& quality);
    void SavePng(const std::filesystem::path& file); // what the next Draw shows

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
