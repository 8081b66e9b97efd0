// One body does one thing. Whatever begins with somebody's whole body begins with one of these.
#pragma once

class Object;

void LeaveArms(const Object& who);     // whoever carries it puts it down
void PutDownFriend(const Object& who); // whom it carries
void LetGoOfHands(const Object& who);  // ends hand in hand, a hug and a high five
// All three, for seats, beds, saddles and vehicles. Whether a thing may stay in the hand there says
// `CanHaveItemEquipped`.
void LetGoOfFriends(const Object& who);
// For whoever hugs, claps hands or takes a hand: puts away what it has drawn, too.
void EmptyHands(const Object& who);
