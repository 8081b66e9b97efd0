// Asks for a colour of the palette, which shows at once: for clothes, props and cars alike.
//   ColorPanel::Instance()->Ask("edit.props.color", {
//       .isChosen = [](int number) { return ColorOf(*car) == PaletteColor(number); },
//       .choose = [](int number) { Paint(*car, PaletteColor(number)); },
//       .reset = [] { PaintAsBought(*car); }});
#pragma once

#include "core/canvas/CanvasOf.h"
#include "creator/LookWidgets.h"

class ColorPanel : public CanvasOf<ColorPanel> {
public:
    struct Question {
        std::function<bool(int number)> isChosen; // of Palette()
        std::function<void(int number)> choose;
        std::function<void()> reset;   // to the thing's own colour; none: there is no way back
        std::function<void()> onClose; // whoever closes it
    };
    void Ask(const std::string& title, Question question); // the title is a key of words

    void Disabled() override;

private:
    void Build(ui::Canvas& canvas) override;

    std::string title_;
    Question question_;
};

// The colours alone, for a panel that asks for more.
void AddColors(ui::Widget& to, const ColorPanel::Question& question);
