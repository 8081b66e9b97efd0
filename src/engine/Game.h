// The running game: all that an engine keeps, and the order of a frame. It has no clock of its own:
// the window advances it by real time, tests and runs without a window as fast as they can.
#pragma once

#include "engine/time/DayClock.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

#include <filesystem>
#include <memory>

class Animation;
class Audio;
class Calls;
class Input;
class Navigation;
class Physics;
class Resources;
class Routines;
class Scenes;
class Store;
class Visibility;
class World;
namespace ui {
class Layers;
}

class Game {
public:
    struct Options {
        uint64_t seed = 1;
        bool hasSound = false;            // off: everything but the sound card works
        std::filesystem::path saves = {}; // the user's data folder; none: kept in memory
    };
    Game() : Game(Options{}) {}
    explicit Game(const Options& options);
    ~Game();
    Game(const Game&) = delete;
    static Game& Instance(); // there is one at a time

    void Advance(float realSeconds);
    // Every component that lists "ClockJumped" is told.
    void Jump(double clockSeconds);
    bool JumpTo(std::string_view moment); // the next such moment of the week: "Mon 08:30"

    Time time;
    DayClock clock;
    Random random;
    bool hasQuit = false; // whoever runs the game is to end it

private:
    struct Parts;
    const std::unique_ptr<Parts> parts_;

public:
    World& world;
    Calls& calls;
    Routines& routines;
    Scenes& scenes;
    Resources& resources;
    Physics& physics;
    Navigation& navigation;
    Animation& animation;
    Visibility& visibility;
    Input& input;
    ui::Layers& layers;
    Audio& audio;
    Store& store;
};
