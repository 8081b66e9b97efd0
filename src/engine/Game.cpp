/*
 * Builds the engine's parts, offers them through the references of Game and runs them in a fixed
 * order for each frame. Advance takes in time and input, does the fixed steps that are due, and
 * then lets the world's frames, calls, routines, animation and late frames follow one another.
 */
#include "engine/Game.h"

#include "engine/animation/Animation.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Visibility.h"
#include "engine/store/Store.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"
#include "engine/ui/Layers.h"

#include <cassert>

namespace {
Game* theGame = nullptr;
}

// In this order, so that the world, which goes first, can still take leave of all others.
struct Game::Parts {
    Parts(const Options& options, const Time& time)
        : store(options.saves), audio(options.hasSound), calls(time), routines(time) {}

    Store store;
    Audio audio;
    Input input;
    ui::Layers layers;
    Physics physics;
    Navigation navigation;
    Animation animation;
    Visibility visibility;
    Calls calls;
    Routines routines;
    World world;
    Resources resources{world};
    Scenes scenes{world};
};

// The comma sets theGame before the parts are built, so that Instance already works in their
// constructors. The member time is declared before parts_ and is therefore ready when calls and
// routines take it.
Game::Game(const Options& options)
    : random(options.seed), parts_((theGame = this, std::make_unique<Parts>(options, time))),
      world(parts_->world), calls(parts_->calls), routines(parts_->routines),
      scenes(parts_->scenes), resources(parts_->resources), physics(parts_->physics),
      navigation(parts_->navigation), animation(parts_->animation), visibility(parts_->visibility),
      input(parts_->input), layers(parts_->layers), audio(parts_->audio), store(parts_->store) {
    layers.keyFor = [this](const std::string& button) {
        const std::string key = input.KeyFor(button, layers.device == ui::Device::Gamepad);
        // A button without a key, or any button on a touch device, goes by its own name.
        return key.empty() || layers.device == ui::Device::Touch ? button : key;
    };
}

Game::~Game() {
    // Has to happen while theGame is set and all parts live. The parts themselves are destroyed
    // after this body, when Instance no longer works.
    parts_->world.Clear();
    theGame = nullptr;
}

Game& Game::Instance() {
    assert(theGame);
    return *theGame;
}

void Game::Advance(float realSeconds) {
    time.Begin(realSeconds);
    clock.Advance(time.Delta);
    input.Advance(time.RealDelta);
    // A frame may hold no step or several, as TakeStep decides. In each, the world runs before the
    // physics, so that Step works on what the components have just done; Blend follows once, after
    // the last.
    while (time.TakeStep()) {
        physics.ShowExact();
        world.RunSteps();
        physics.Step(time.StepSeconds);
    }
    physics.Blend(time.Blend());
    navigation.Advance(time.Delta);
    world.RunFrames();
    calls.RunDue();
    routines.RunDue();
    animation.Advance(time.Delta);
    world.RunLateFrames();
    visibility.Advance();
    audio.Advance(time);
    resources.Advance();
    scenes.Advance();
    world.EndFrame();
    physics.TakeIn();
    layers.Update(time.RealDelta);
}

void Game::Jump(double clockSeconds) {
    clock.Forward(clockSeconds);
    world.CallEverywhere("ClockJumped");
}

bool Game::JumpTo(std::string_view moment) {
    const std::optional<double> wait = clock.Until(moment);
    if (wait) Jump(*wait);
    // Tells whether a moment was found, not how long the wait is: a wait of 0 seconds jumps as
    // well and gives true.
    return bool(wait);
}
