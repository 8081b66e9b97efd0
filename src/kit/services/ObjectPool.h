// Things that come and go often, such as dust, are used again. Each original keeps its own copies.
//   Object& cloud = ObjectPool::Take(*dust, point);
//   ObjectPool::Return(cloud);
#pragma once

#include "engine/objects/Object.h"

class ObjectPool : public ComponentOf<ObjectPool> {
public:
    static Object& Take(Object& original, Vec3 position, Quat rotation = {});
    static void Return(Object& copy); // what is from no pool ends
    // Those in use end when they are returned.
    static void Delete(Object& original);

private:
    static ObjectPool& Of(Object& original);
    Object* TakeResting();

    std::vector<Ref<Object>> resting_; // some may have ended with what they stuck to
    Ref<ObjectPool> home_;             // of a copy: where it returns to
};
