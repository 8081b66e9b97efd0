// A button that shows what it offers; a check mark stands on the chosen one.
#pragma once

#include "engine/render/TextureData.h"
#include "engine/ui/Controls.h"

class PictureTile : public ui::Button {
public:
    explicit PictureTile(std::function<void()> onPress = {})
        : Button({}, "", ui::Icon::None, std::move(onPress)) {}
    void Draw(ui::Painter& p) override;

protected:
    Vec2 Pixels() const; // of its picture

    std::shared_ptr<const TextureData> picture_;
    bool isChosen_ = false;

private:
    ui::Rect Frame() const { return {area_.min + Vec2{5, 5}, area_.max - Vec2{5, 9}}; }
};
