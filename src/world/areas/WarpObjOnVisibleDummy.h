// Beside a renderer: fetches an object to its place as soon as nobody looks at it any more.
#pragma once

#include "engine/objects/Object.h"

class WarpObjOnVisibleDummy : public ComponentOf<WarpObjOnVisibleDummy> {
public:
    Ref<Object> WarpObj;

    void Unseen() override {
        if (WarpObj) WarpObj->SetPosition(object->Position());
    }
};
