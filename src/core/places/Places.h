// Where in the town the player is, and how much of it is worth drawing from there.
#pragma once

#include "core/places/TownMap.h"

class Camera;
class CharacterStatus;

class Places : public ComponentOf<Places> {
public:
    // What is only there while the camera is in one part of the town.
    struct Area {
        std::vector<Ref<Object>> shown;
        std::vector<Ref<Object>> goods; // can be knocked over; they get their bodies one a frame
        bool isVisible = false;
        std::optional<bool> isShown; // as its objects have it
        size_t looseGoods = 0;
    };

    PlaceID m_CharaPlace = PlaceID::None;
    std::vector<Ref<CharacterStatus>> HideDistanceCharas; // who is not shown from afar
    std::vector<Ref<Object>> Trees;
    std::map<std::string, Area, std::less<>> Areas; // by the names of their triggers

    void VisibleArea(std::string_view AreaName, bool bl); // an unknown one changes nothing

    void Advance();

private:
    void SetView(Camera& camera, Vec3 player) const;
    void HideOneFarAway(Vec3 eye);
};
