// What the palace's rooms share. Music is in the west wing, books are in the east one, pictures and
// a winter garden in the passages, and behind them the great hall with the ball room above it.
#pragma once
#include "art/town/rooms/Decor.h"

namespace art::town::palace {

constexpr Color kIvory = 0xfffaf0, kBlue = 0x3f5fa0, kGreen = 0x3f7f5a;

void Ceiling(In& in);
void Portraits(In& in); // on both long walls

void MusicWing(In& in);
void Library(In& in);
void Gallery(In& in);
void WinterGarden(In& in);
void GreatHall(In& in);
void BallRoom(In& in);

} // namespace art::town::palace
