// Whoever comes by a show stops now and then, watches it and claps.
//   LookOn(dancer, 15); // once a second or so
#pragma once

class Object;

void LookOn(const Object& star, float around);
