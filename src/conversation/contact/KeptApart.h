// However the player arranges two who are hand in hand for a picture, whatever their sizes: nobody
// comes closer than hand in hand, and no hand touches anything but the other.
#pragma once

#include "conversation/contact/Handclasp.h"

// What is left of it, given the way from the leader to the partner.
Vec3 PartnerKeptApart(Vec3 moved, Vec3 between);
Handclasp::Moved HandsKeptApart(const Handclasp::Moved& moved, Vec3 between);
