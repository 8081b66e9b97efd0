/*
 * Draws a button's face, then its picture if there is one, then the check mark, so that each layer
 * lies over the one before.
 */
#include "core/canvas/PictureTile.h"

#include "engine/Game.h"
#include "engine/ui/Layers.h"

using namespace ui;

Vec2 PictureTile::Pixels() const {
    return Frame().Size() * PixelsPerUnit(Game::Instance().layers.pixels);
}

void PictureTile::Draw(Painter& p) {
    DrawFace(p, isChosen_ ? theme.pink : theme.plain);
    if (picture_) p.Picture(picture_.get(), Frame(), theme.buttonRadius - 5);
    if (isChosen_)
        p.Sign(Icon::Check, Frame().max - Vec2{14, 14}, 26, theme.white, theme.pink.edge);
}
