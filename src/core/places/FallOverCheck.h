// Puts somebody who has fallen through the town's floor back on the ground above.
#pragma once

class Object;

// True if it had to move them: their fall goes on until the caller stops it.
bool FallOverCheck(Object& character);
void CatchFallingPlayer(); // now and then
