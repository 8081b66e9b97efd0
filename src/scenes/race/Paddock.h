// The school's car park during a race: go-karts and a motorbike for everybody to try.
#pragma once

class Object;

void AddPaddock(Object& to);
