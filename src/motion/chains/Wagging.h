// Brings to life what the art lets hang from animals.
#pragma once

class Object;

void LetTailSway(Object& animal); // on top of what its clips do with it; and a dog's ears
