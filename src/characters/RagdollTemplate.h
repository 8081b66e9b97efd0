// Makes templates of ragdolls: a figure gets what those who are bound to it topple with.
#pragma once

class Object;

void MakeRagdollTemplate(Object& figure, float weight); // kilograms
