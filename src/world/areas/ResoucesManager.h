// Keeps the things of interiors that several triggers load, so that they are there only once.
#pragma once

#include "core/Manager.h"

class ResoucesManager : public ManagerOf<ResoucesManager> {
public:
    enum class typeID { None, YakuzaNaka, Shiro };

    std::vector<Ref<Object>> YakuzaObjs, ShiroObjs;

    std::vector<Ref<Object>>* GetObj(typeID mtype) {
        return mtype == typeID::YakuzaNaka ? &YakuzaObjs
               : mtype == typeID::Shiro    ? &ShiroObjs
                                           : nullptr;
    }
};
