#pragma once

class Collider;
class Object;

// Gives a view the body by which areas notice where the player looks from.
void LetAreasNotice(Object& view);
bool IsMainCamera(const Collider& collider);
