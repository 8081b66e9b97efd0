// Who goes along with somebody.
#pragma once

#include <vector>

class Object;

bool IsCompanionOf(const Object& leader, const Object& who);
std::vector<Object*> CompanionsOf(const Object& leader);
std::vector<Object*> CompanionsNear(const Object& leader, float metres = 4.5f);
