// A cat and a dog that stroll about. Whoever asks them gets a dance.
#pragma once

#include "engine/objects/Ref.h"
#include "math/Vec.h"

#include <span>

class Content;
class Object;

void AddPets(Object& to, Content& content, Vec3 at);
// Whoever is played can ask for a dance.
void LetAskForDances(Object& prompts, std::span<const Ref<Object>> players);
