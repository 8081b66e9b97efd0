// Puts props where their holders have them.
#pragma once

#include "props/PropPoses.h"

// Everything lies on a small palm as it does on a large one. Without a pose it stands upright in
// the hand.
void PutInHand(Object& prop, const Holder& hand, const std::optional<PropPose>& pose);
// The same for the other hand.
PropPose Mirrored(const PropPose& pose, Object& prop);

void PutOnBody(Object& prop, const Holder& bone, const PropPose& pose); // a bag on a shoulder

// Where the art has put the original.
void PutOnHead(Object& prop, const Holder& head, const Object& original);

// On the table in front of whoever sits there, else on their lap. The pose is from the middle of
// their place.
void PutBefore(Object& prop, const Object& seat, const Object* eater, const PropPose& pose);
