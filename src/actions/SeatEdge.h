// Short legs hang over a deep seat only from nearer to its edge: else shins go through the cushion.
#pragma once

class Animator;
class Object;

float WayToEdge(const Object& seat, const Animator& sitter); // metres from there
