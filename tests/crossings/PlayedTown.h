// The whole town in a player's hands, who does whatever can be done in it. What cannot be done just
// now does nothing, as for any player.
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/models/TownPieces.h"
#include "scenes/Content.h"

#include <future>
#include <initializer_list>
#include <string>

class PlayedTown {
public:
    PlayedTown();

    Game game;
    Content content;

    Object& Me() const;
    Object& One(const std::string& name) const; // throws if there is nobody of that name

    void Frames(int count);
    void Live(float seconds); // in longer frames
    void Press(const char* button);
    bool Click(std::string_view widget); // false: there is none to click
    void Push(const char* axis, float amount, int frames);

    void GoTo(Vec3 at, float yaw = 0);          // gets up for it
    void WalkTo(Vec3 at);                       // straight on, with whomever she leads or carries
    void Board(const Object* thing, Vec3 side); // from there, as its action button does
    void Use(const char* prop, Vec3 side);      // the same, of a new one that stands right there
    void GetUp();
    bool IsAboard() const;
    template <class T> const Object* Any() const { // some are only there while the player is near
        const T* first = game.world.FindFirst<T>(Among::All);
        return first ? first->object.Get() : nullptr;
    }

    void Meet(const std::string& name, int liking = 100); // face to face
    void Ask(const std::string& name, const char* tile);  // of the talk menu
    void Give(const std::string& name, const char* what); // to somebody
    void WalkUpTo(const Object& who);                     // who goes on with what they do
    void StopBefore(const Object& who);                   // who lies there
    void Choose(const char* tile);                        // of whoever can be talked to
    void TakeAlong(std::initializer_list<const char*> names);
    void PoseInStudio(std::initializer_list<Object*> whom, const char* pose);
    void StrikeDown(Object& whom, float amount);

    void Play(int who);
    void SkipTo(double time); // hour by hour, as the menu does
    void SaveAndLoad();
    void CloseWindows(); // all of them, also of who has been knocked out
    bool CanWalk();

private:
    void GetOn(int tries);

    std::future<ReadyTown> next_; // for whoever loads a game
};
