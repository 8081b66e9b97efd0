// Templates of the people of the background.
#pragma once

#include "art/town/Guest.h"

class Content;
class Object;

void BuildGuest(Object& root, Content& content, const art::town::Guest& guest);
