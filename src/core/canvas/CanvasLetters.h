// Letters to press, for whoever writes into a field without a keyboard. They stand there at once;
// who goes back gets the old text again.
#pragma once

#include "core/canvas/CanvasOf.h"

namespace ui {
struct TextField;
}

class CanvasLetters : public CanvasOf<CanvasLetters> {
public:
    static CanvasLetters& AddTo(Object& parent); // opens for every field

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
    void AddPages(ui::Canvas& canvas, ui::Widget& to);
    void ShowPage(size_t page);
    void Show(ui::TextField& field);
    void Type(std::string_view typed);
    void GoBack();

    Ref<ui::TextField> field_;
    Ref<ui::Widget> sheet_; // the letters of the page
    std::string before_;
    size_t page_ = 0;
};
