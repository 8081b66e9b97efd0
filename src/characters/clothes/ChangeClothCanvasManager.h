// The list of clothes from which the player picks some: in a changing room their own, one after the
// other, in a talk those of the partner.
#pragma once

#include "characters/clothes/Cloth.h"
#include "core/choices/QuestionOf.h"

class CharacterStatus;

namespace ui {
struct Button;
}

class ChangeClothCanvasManager : public QuestionOf<ChangeClothCanvasManager> {
public:
    void Show(CharacterStatus& wearer, const BoundCall<>& ifClosed = {});

    void Frame() override;

private:
    struct Offer {
        std::string whose, cloth;
        std::string name; // the key of its text
    };
    static const std::vector<Offer>& Offers();

    void Build(ui::Canvas& canvas) override;
    ui::Button& AddButton(ui::Widget& to, const std::string& label,
                          void (ChangeClothCanvasManager::*act)(Cloth), Cloth cloth = {});
    void ResetCloth(Cloth);
    void ChangeMask(Cloth);
    void ChangeCloth(Cloth cloth);
    bool NowPlayer() const; // else the partner

    Ref<CharacterStatus> wearer_;
    Ref<ui::Button> ResetButton;
};
