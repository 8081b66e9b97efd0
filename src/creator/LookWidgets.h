// The creator's own widgets.
#pragma once

#include "core/canvas/PictureTile.h"
#include "creator/LookPictures.h"

// In the player's language; nothing for those that have numbers alone.
std::string TitleOf(LookPart part, const LookOffer& offer);

// A thing that can be worn, as it looks on the figure.
class LookTile : public PictureTile {
public:
    explicit LookTile(LookPictures& pictures) : pictures_(pictures) {}
    void Offer(LookPart part, const LookOffer& offer);

    void Update(float seconds) override;

private:
    CharaLook Offered() const;

    LookPictures& pictures_;
    LookPart part_{};
    int number_ = 0;
};

// A color to choose; a check mark stands on the chosen one.
class Swatch : public ui::Button {
public:
    Swatch(Color color, std::function<bool()> isChosen, std::function<void()> onPress);
    void Draw(ui::Painter& p) override;

private:
    std::function<bool()> isChosen_;
};

// Behind all other widgets: a drag on the left third of the window turns the figure there.
class TurnArea : public ui::Control {
public:
    explicit TurnArea(std::function<void(float degrees)> onTurn)
        : Control({.size = {0, 0}}), onTurn_(std::move(onTurn)) {}
    bool TakesFocus() const override { return false; }
    void Hold(Vec2 at) override { last_ = at.x; }
    void Drag(Vec2 at) override;

private:
    std::function<void(float)> onTurn_;
    float last_ = 0;
};

// As wide as the left third of the window.
struct LeftThird : ui::Widget {
    LeftThird() : Widget({.size = {0, 0}}) {}
    void LayChildren() override;
};

// The way back from whatever has been chosen there.
void AddOwnColor(ui::Widget& to, const std::function<void()>& reset);

// The palette in rows: the same shade of each hue, from dark to light, and then the single colours.
// Fingers need larger ones: for them each row has a hue. Numbers are those of Palette().
ui::Stack& AddPalette(ui::Widget& to, const std::function<bool(int number)>& isChosen,
                      const std::function<void(int number)>& choose);
