// The cherry avenue from the school's gate to its door, on a morning that never ends.
#pragma once

class Content;
class Object;
class Scene;

constexpr float kAvenueLength = 77; // to just behind the door

Object& AddAvenue(Scene& scene, Content& content); // stands in the gate and looks at the door
