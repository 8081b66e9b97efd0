// The cherry avenue from the school's gate to its door, on a morning that never ends.
#pragma once

class Content;
class Object;
class Scene;

constexpr float kAvenueLength = 77; // to just behind the door

enum class School { InView, Behind }; // it takes longer to build than all the rest

// Answers an object that stands in the gate and looks at the door.
Object& AddAvenue(Scene& scene, Content& content, School school);
