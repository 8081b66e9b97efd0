// The rooms of the school, and what several of them share.
#pragma once
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

#include <string>

namespace art::town::school {

// Classrooms.cpp
void Classroom(In& in);
void DeskWithChair(Mesh& m); // the pupil sits at the origin, looking to +z

// SpecialRooms.cpp: lessons that need more than a desk
void ScienceRoom(In& in);
void CookingRoom(In& in);
void ComputerRoom(In& in);
void ArtRoom(In& in);
void MusicRoom(In& in);
void CalligraphyRoom(In& in);

// ClubRooms.cpp: where pupils meet after lessons
void TeaRoom(In& in);
void CouncilRoom(In& in);
void ClubRoom(In& in);
void Library(In& in);

// StaffRooms.cpp
void StaffRoom(In& in);
void Infirmary(In& in);
void BroadcastingRoom(In& in);

// Corridors.cpp
void Corridor(In& in);
void EntranceHall(In& in);
void TrophyHall(In& in);
void UpperHall(In& in);

// WashRooms.cpp
void Toilets(In& in);
void BoysChangingRoom(In& in);
void GirlsChangingRoom(In& in);

// Roof.cpp, Front.cpp
void Roof(Outside& out);
void Front(Outside& out);
Rect RampOf(const Outside& out); // by which cars get onto the roof

// Lessons.cpp: what rooms share
void NameOverDoor(In& in, const std::string& name);                 // to be read along the corridor
void Blackboard(In& in, float z, Sign writing);                     // on the west wall
void Brushwork(In& in, float z, float pitch, float up, float size); // on the east wall

// What a pupil has in lessons. They sit at the origin and look to +z.
struct Workplace {
    void (*draw)(Mesh& m, int pupil);
    float seat;     // its height
    Vec3 half = {}; // of what is solid `ahead` of them
    float ahead = 0;
    bool isFaceToFace = false; // the first in each row look back
};
void SeatPupils(In& in, const Workplace& workplace); // where the plan has seats

SeatGrid SeatsOf(const In& in);                         // in the room's own metres
float TableBefore(const SeatGrid& seats, int row);      // its middle
void LongTables(In& in, float z0, float z1, Color top); // one before each row of seats
void MetalLegs(Mesh& m, float back);                    // of a chair; those behind carry its back

constexpr Vec3 kChair{0.2f, 0.23f, 0.2f}; // half its size

} // namespace art::town::school
