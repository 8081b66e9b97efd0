// Where somebody does not come along: in changing rooms and baths, and in a pupil's home.
#pragma once

class Object;
struct Vec3;

bool WaitsOutside(const Object& who, const Object& leader, Vec3 place);
// Grown-ups go while a pupil sleeps.
bool LetsSleep(const Object& who, const Object& leader);
