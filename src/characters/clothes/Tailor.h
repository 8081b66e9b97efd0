// Gives the town what it takes to dress its people.
#pragma once

class Figures;
class Object;

void AddWardrobe(Object& centre, Figures& figures);
