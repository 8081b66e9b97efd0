// Those who lie knocked out around somebody.
#pragma once

class Object;

// How many there are, not counting that one, but also whom the player carries there. With the flag
// they are stood up where they lie.
int SearchRagdoll(const Object& trm, bool RespawnFlag, float radius);
