// What somebody has put down falls onto the ground, and people step over it.
#pragma once

class Object;

void LetLie(Object& thing);
void LetPeoplePass(Object& thing); // blows and shots hit it all the same
