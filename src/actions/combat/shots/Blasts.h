// What goes off, and what flies by itself, as templates.
#pragma once

class Resources;

// "Blast/Bomb", "Blast/Confetti", "Shot/Star".
void RegisterBlasts(Resources& resources);
