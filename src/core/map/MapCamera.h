// The map: the town from above, with who and what the player may look for. The game stands still
// meanwhile.
#pragma once

#include "core/menus/MenuWindowOf.h"
#include "math/Bounds.h"

class MapCamera : public MenuWindowOf<MapCamera> {
public:
    void Enabled() override; // around the player
    void Frame() override;
    void LateFrame() override; // once the day has its light
    void Disabled() override;

    void Pan(Vec2 screens); // to the right and up, in heights of the map
    void Zoom(int steps);   // closer

private:
    struct Mark {
        Ref<ui::Text> widget;
        Vec3 at;
        bool isFollowed = false; // stays at the edge while it is farther away
        int farthest = 9;        // zoom from which it shows
        std::string name = {};   // of a place
        float below = 0;         // its place, in pixels
        float angle = 0;         // while its place is in the picture
    };
    struct Taken { // areas of the map
        std::vector<ui::Rect> areas, edge;
        ui::Rect player;
    };

    void Build(ui::Canvas& canvas) override;
    void AddPlaces();
    void AddShop(Vec3 at, const std::string& text);
    void AddCars();
    void AddPeople();
    void AddPlayer();
    void AddSign(ui::Icon icon, const ui::Paint& paint, Vec3 at, bool isFollowed = false);
    void MakeEye();
    void PlaceMarks();
    void PlaceMark(const Mark& mark, Taken& taken);
    Vec2 ShareAtEdge(const Mark& mark, Taken& taken) const;
    Vec3 Middle() const;            // of what shows
    Vec2 ShareOf(Vec3 place) const; // of the map, from its bottom left corner

    Ref<Object> eye_;
    std::shared_ptr<TextureData> picture_;
    Ref<ui::Widget> sheet_;
    std::vector<Mark> marks_;
    Vec3 middle_; // that the player has chosen
    Bounds land_;
    int zoom_ = 0;
};
