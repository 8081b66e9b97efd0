// A developer's switch: takes the houses away for good, and with them what they cost.
#pragma once

class Object;

void AddTownRemoval(Object& place, Object& town);
