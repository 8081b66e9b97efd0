// The player presses a walking key that was not held before. That ends dances, prayers, exercises
// and whatever else the body plays; what the arms do alone goes on along the way. A hug or a slide
// is not left halfway, and seats, beds and rides have ways out of their own.
#pragma once

class Object;

void WalkOn(Object& player);
