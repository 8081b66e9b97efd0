// What the player sees in the creator: categories, the things to choose from, colours, the name,
// and the two ways out. Both save; who presses again when that has failed may leave without.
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
    using WayOut = void (CharaMakeCanvasManager::*)();
    bool Save(WayOut way); // false: the player stays
    void StartPlaying();
    void ReturnToTitle();
    void LeaveUnsaved();

    LookPart part_ = LookPart::Cloth;
    size_t slot_ = 0;         // of the colours that the part has
    WayOut barred_ = nullptr; // that was taken last, when nothing could be saved
    bool leavesUnsaved_ = false;
    std::shared_ptr<LookPictures> pictures_;
    Ref<ui::Widget> offers_, colors_, abilities_;
    Ref<ui::TextField> name_;
};
