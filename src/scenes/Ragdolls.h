// What people, robots and bears topple with.
#pragma once

class Content;
class Scene;

void AddRagdolls(Scene& scene, Content& content);
