// The floor of the house in which the player is, from above and without what lies over it.
#pragma once

#include "core/map/Marks.h"
#include "math/Bounds.h"

class Object;
struct TextureData;

class FloorPlan {
public:
    void Open(Vec3 feet); // none under the sky
    void Show(const MapView& view, bool on);
    void Draw(ui::Painter& p, const ui::Rect& map) const; // over the roof

    bool IsOpen() const { return isOpen_; }
    bool HasFloor(const Bounds& room) const; // on which it lies
    int StoreysTo(Vec3 place) const; // 1 up, -1 down, however many; 0 on its floor and outside

private:
    Ref<Object> eye_;
    std::shared_ptr<TextureData> picture_;
    Bounds house_; // from the feet up to what is cut off
    MapView view_;
    bool isOpen_ = false, isShown_ = false;
};
