// Draws dark rims around those who can be played, if the player likes that.
#pragma once

#include "core/Manager.h"

class MaterialManager : public ManagerOf<MaterialManager> {
public:
    void OutlineCharaONOFF(bool bl) const;

    void Frame() override;
};
