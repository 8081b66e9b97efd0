// What somebody has put down falls onto the ground, and people step over it.
#pragma once

class Object;

void LetLie(Object& thing);
