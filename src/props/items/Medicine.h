// What some drinks do to whoever has drunk them.
#pragma once

#include "props/PropType.h"

class Object;

void TakeEffect(Object& drinker, PropType drink);
