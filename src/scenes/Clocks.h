// Hands for the dials that the town's art has drawn.
#pragma once

#include "art/town/Town.h"

class Models;
class Object;

void AddClockHands(Object& to, const art::town::Town& town, Models& models);
