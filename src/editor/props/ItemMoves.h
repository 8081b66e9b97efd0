// Moves, turns, sizes and mirrors the current item: the selected prop, or what somebody holds,
// wears or has on the table.
#pragma once

#include "core/Manager.h"

#include <array>

class ItemEquipPosemode;

class ItemMoves : public ManagerOf<ItemMoves> {
public:
    static constexpr float kPosStep = 0.01f, kTurnStep = 2, kSizeStep = 0.1f;
    float ItemPosSpd = kPosStep, ItemRotationSpd = kTurnStep, ItemScaleSpd = kSizeStep;
    bool PropsLocalMove = false; // along its own axes; else as the viewer sees it

    void SetItemPosAdd(Vec3 posadd);
    Vec3 PlaceOf(const Object& item) const; // from who is in the studio, by the same ways
    void SetItemRotateAdd(Vec3 qt);         // degrees about its own axes
    void SetItemScaleXYZ(int XYZ, bool bl); // -1: all sides; true: grows
    static Vec3 SizeOf(const Object& item); // as the player reads it: 1 is its usual one
    void SetItemMirror();
    void SetItemSameScale(const Object& gobj); // somebody else's, as much larger as the current one

    // What the panel shows.
    enum class Page { Move, Turn, Size, Habits, Store };
    Page OpenPage = Page::Move;
    bool EachSide = false; // has a size of its own
    float ListedFrom = 0;  // units that the list of items is scrolled down

private:
    using Axes = std::array<Vec3, 3>;
    Axes AxesOf(const Object& item) const; // to the right, up and away
    Object* Item() const;
};
