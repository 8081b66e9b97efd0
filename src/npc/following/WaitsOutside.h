// Where somebody does not come along: in changing rooms and baths, and in a pupil's home.
#pragma once

class Object;
struct Vec3;

bool WaitsOutside(const Object& who, const Object& leader, Vec3 place);
// Grown-ups are no guests of pupils, and don't stay while one sleeps.
bool KeepsOutOfHome(const Object& who, const Object& leader, Vec3 place);
bool LetsSleep(const Object& who, const Object& leader);
