// The edge of the world: a low fence that nobody and nothing gets over.
#pragma once

#include "art/town/Rect.h"

class Content;
class Object;

void AddBorder(Object& land, Content& content, const art::town::Rect& area);
