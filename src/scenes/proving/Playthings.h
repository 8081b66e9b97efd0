// Things to play with: a straw figure to fence with, tins to knock over and a water pistol.
#pragma once

#include "engine/objects/Ref.h"

#include <span>

class Content;
class Object;

void AddPlaythings(Object& place, Content& content);
// Whoever is played can pick up and press things, and sees with which button.
void LetPlay(Object& prompts, std::span<const Ref<Object>> players);
