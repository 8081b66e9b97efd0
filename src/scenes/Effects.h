// Dust, drops and sparks: what flies about for a moment where something hits.
#pragma once

class Game;
class Models;

void RegisterEffects(Game& game, Models& models); // under "Effect/..."; must not outlive the models
