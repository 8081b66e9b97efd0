// The swan boats are out while the player is near their pond.
#pragma once

#include "core/Manager.h"

class SitObject;

class SwanManager : public ManagerOf<SwanManager> {
public:
    std::vector<Ref<Object>> SwanS;

    void SwanShow();
    void SwanHide(); // but for those with somebody on board

    void Created() override;

private:
    void Check();
    Routine Launch(); // one after the other
};
