// Places to sit and to lie: school desks, a swivel chair, a heated table, a bed and a futon.
#pragma once

#include "engine/objects/Ref.h"

#include <span>

class Content;
class Object;

void AddLounge(Object& lounge, Content& content);
// Whoever is played sees which button seats them or sends them to bed.
void ShowWhereToRest(Object& prompts, std::span<const Ref<Object>> players);
