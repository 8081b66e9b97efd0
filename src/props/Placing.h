// Puts props where their holders have them.
#pragma once

#include "props/PropPoses.h"

// Everything lies on a small palm as it does on a large one.
void PutInHand(Object& prop, const Holder& hand, const PropPose& pose);
PropPose Mirrored(const PropPose& pose, Object& prop); // the same for the other hand
PropPose Upright(Object& prop); // leans on the right palm, with its top at the thumb

// What is in a hand already.
void CutToBite(Object& prop, float widest); // a piece of what is wider on all sides
void StandOnPalm(Object& prop, Quat turn);  // in the world, however the hand is turned

void PutOnBody(Object& prop, const Holder& bone, const PropPose& pose); // a bag on a shoulder

// Where the art has put the original.
void PutOnHead(Object& prop, const Holder& head, const Object& original);

// On the table in front of whoever sits there, else on their lap. The pose is from the middle of
// their place.
void PutBefore(Object& prop, const Object& seat, const Object* eater, const PropPose& pose);
