// Hands out the basketball club's balls.
//   Object& ball = BasketManager::Instance()->Add(*hand);
#pragma once

#include "core/Manager.h"

class BasketManager : public ManagerOf<BasketManager> {
public:
    Ref<Object> BasketBall; // the template

    Object& Add(Object& trm); // one more; it ends with whoever destroys it
};
