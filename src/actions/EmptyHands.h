// One body does one thing. Whatever begins with somebody's whole body begins with one of these.
#pragma once

class Object;

void PutDownFriend(const Object& who); // whom it carries
void LeaveArms(const Object& who);     // whoever carries it puts it down
void LetGoOfHands(const Object& who);  // ends hand in hand, a hug and a high five

// For whoever eats, or puts something down: whom it carries or hugs. Hand in hand it takes the
// other's hand again afterwards.
void FreeArms(const Object& who);
// For seats, beds, saddles, vehicles and exercise: puts down whom it carries, and lets go of whom
// it leads or who leads or carries it. Whether a thing may stay in the hand there says
// `CanHaveItemEquipped`.
void LetGoOfFriends(Object& who);
// For whoever hugs, claps hands or takes a hand: puts away what it has drawn, too, and stands up
// if it crouches.
void EmptyHands(Object& who);
