// Sparks, fire, steam, marks and fireworks as templates, and the managers that make them.
#pragma once

class Object;
class Resources;

void RegisterEffects(Resources& resources); // under "Effect/..." and "Particle/FireWorks/..."
void AddParticleManager(Object& centre);
