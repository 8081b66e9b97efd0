// Brings to life what is soft all through.
#pragma once

class Object;

void LetGiveWay(Object& toy); // whatever touches it squashes it, and it wobbles when it lands
