// Makes the managers that live from before the first scene until the game ends.
#pragma once

namespace RuntimeInitializer {
void InitializeBeforeSceneLoad();
}
