// Small pictures of all that the studio offers, by number.
#pragma once

#include "core/Manager.h"
#include "core/canvas/PaintedPictures.h"
#include "core/canvas/PictureTile.h"

class ItemPictures : public ManagerOf<ItemPictures> {
public:
    std::shared_ptr<const TextureData> Find(int number, Vec2 pixels); // none until it is painted

private:
    struct Whole {
        bool operator==(const Whole&) const = default;
    };
    using Pictures = PaintedPictures<int, Whole>;
    std::shared_ptr<Pictures> pictures_ = std::make_shared<Pictures>();
};

// Offers one of them, whichever the list wants just now.
class ItemTile : public PictureTile {
public:
    explicit ItemTile(std::function<void(int number)> onChoose);
    void Offer(int number);
    void Update(float seconds) override;
    void Draw(ui::Painter& p) override;

private:
    int number_ = 0;
    std::string title_;
    ui::Icon icon_ = ui::Icon::None; // without a picture
};
