// What falls apart, goes off or shoots by itself, for whoever wants to try.
#pragma once

class Object;

void AddDemolition(Object& place);
