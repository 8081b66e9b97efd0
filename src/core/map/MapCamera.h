// The map: the town from above, with who and what the player may look for. The game stands still
// meanwhile.
#pragma once

#include "core/map/FloorPlan.h"
#include "core/map/Marks.h"
#include "core/menus/MenuWindowOf.h"
#include "math/Bounds.h"

class MapCamera : public MenuWindowOf<MapCamera> {
public:
    void Show(Action onBack); // around the player
    void Frame() override;
    void LateFrame() override; // once the day has its light
    void Disabled() override;

    void Pan(Vec2 screens); // to the right and up, in heights of the map
    void Zoom(int steps);   // closer
    void Draw(ui::Painter& p, const ui::Rect& area) const;

private:
    void Build(ui::Canvas& canvas) override;
    void AddPlaces();
    void AddShops();
    void AddCars();
    void AddPeople();
    void AddPlayer();
    Mark& AddSign(ui::Icon icon, const ui::Paint& paint, Vec3 at, bool isFollowed = false);
    Mark& AddName(const std::string& name, float size, Vec3 at, float farthest = 1e9f);
    void AddNamedSign(ui::Icon icon, const ui::Paint& paint, Vec3 at, const std::string& name,
                      bool isFollowed = false);
    void MakeEye();
    int& Height(); // of those one can choose
    MapView View();

    Ref<Object> eye_;
    std::shared_ptr<TextureData> picture_;
    Ref<ui::Widget> sheet_;
    Marks marks_;
    FloorPlan plan_;
    Vec3 middle_; // that the player has chosen
    Bounds land_;
    int heights_[2] = {1, 0}; // chosen under the sky, and under a roof
};
