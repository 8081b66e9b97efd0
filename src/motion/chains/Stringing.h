// Brings to life what is strung up between two houses.
#pragma once

class Object;

void LetStringSwing(Object& prop); // held at both ends
