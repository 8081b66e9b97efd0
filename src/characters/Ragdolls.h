// What people, robots and bears topple with.
#pragma once

class Scene;

void AddRagdolls(Scene& scene);
