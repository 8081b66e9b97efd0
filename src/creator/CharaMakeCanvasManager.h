// What the player sees in the creator: categories, the things to choose from, colours, the name,
// and the two ways out. Both save.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "creator/CharaLook.h"

class CharaMakeManager;
class LookPictures;
namespace ui {
struct TextField;
}

class CharaMakeCanvasManager : public CanvasOf<CharaMakeCanvasManager> {
public:
    static CharaMakeCanvasManager& AddTo(Object& parent); // open, with the windows that it needs

private:
    void Build(ui::Canvas& canvas) override;
    void AddTurning(ui::Canvas& canvas);
    void AddCategories(ui::Canvas& canvas);
    void AddColumn(ui::Canvas& canvas);
    void AddWaysOut(ui::Widget& column);

    void Show(LookPart part);
    void ShowOffers();
    void ShowColors();
    void ShowAbilities(); // of the clothes
    void Choose(const LookOffer& offer);
    void ChangeGender();
    void NextPattern();
    bool Save();
    void StartPlaying();
    void ReturnToTitle();

    LookPart part_ = LookPart::Cloth;
    size_t slot_ = 0; // of the colours that the part has
    std::shared_ptr<LookPictures> pictures_;
    Ref<ui::Widget> offers_, colors_, abilities_;
    Ref<ui::TextField> name_;
};
