// The list of clothes from which the player picks some: in a changing room their own, in a talk
// those of the partner.
#pragma once

#include "characters/clothes/Cloth.h"
#include "core/Manager.h"

#include <vector>

class CharacterStatus;

class ChangeClothCanvasManager : public ManagerOf<ChangeClothCanvasManager> {
public:
    void Show(const CharacterStatus& wearer);

    void Created() override;

private:
    void ChangeCloth(int answer);

    struct Offer {
        Cloth cloth;
        int Sex;
        std::string name; // the key of its text
    };
    std::vector<Offer> offers_;
};
