// Takes people through the front door of their home. No way of the mesh leads there, so their minds
// wait until they are through.
#pragma once

#include "engine/objects/Object.h"

#include <vector>

class CharacterAI;
class FrontDoor;

class Threshold : public ComponentOf<Threshold> {
public:
    // Of their home, and may take it. While the player is in the hall, and sees nobody on the
    // doorstep, they come and go out there.
    static bool IsBeforeDoor(const CharacterAI& who);
    // From within to where they stand, or from there into the house. False if they are not before
    // such a door.
    static bool ComeOut(CharacterAI& who);
    static bool GoIn(CharacterAI& who); // to sleep; in a hall, once nobody looks
    // Whoever is called away meanwhile stands outside at once.
    static void Interrupt(CharacterAI& who);

    void Frame() override;

private:
    bool Begin(bool isLeaving);
    void End();

    std::vector<Vec3> way_;
    float wait_ = 0, walked_ = 0; // seconds, metres
    bool isLeaving_ = false;
    bool isInHall_ = false; // where the player may be, too
};

// On a doorstep: the door behind it.
class HomeEntrance : public ComponentOf<HomeEntrance> {
public:
    Ref<FrontDoor> Door;
    // Seen from the door, where one is out of sight from there. None: nobody else gets into the
    // house.
    std::optional<Vec3> Hall;

    bool IsWatched() const; // from within: they would appear and vanish before the player's eyes
};
