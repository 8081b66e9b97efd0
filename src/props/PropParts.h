// What things have besides their looks: one can sit on any chair, whoever makes it, lamps shine,
// fires burn, flags wave and doors open. The recipes say where, by the names of their nodes.
#pragma once

class Object;

void AddPropParts(Object& prop); // to a template that has its looks
void Kindle(Object& campFire);   // flames, their crackle, and a glow at night
