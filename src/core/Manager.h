// A manager that everybody reaches through its Instance. There is none where a scene has none.
#pragma once

#include "engine/objects/Object.h"

template <class T, class Base = Component> class ManagerOf : public ComponentOf<T, Base> {
public:
    static T* Instance() { return static_cast<T*>(instance_.Get()); }

protected:
    ManagerOf() { instance_ = this; } // the last one made counts

private:
    static inline Ref<ManagerOf> instance_;
};
