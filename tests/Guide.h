// Takes the player somewhere on foot, as somebody does who holds the stick and turns the view.
#pragma once

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/navigation/Navigation.h"
#include "kit/characters/camera/CameraController.h"

#include <functional>

struct Guide {
    Game& game;
    float stick = 1;
    std::function<void()> onFrame = [] {};

    bool LeadTo(Vec3 goal, float within = 0.5f) const {
        bool isThere = false;
        for (int frame = 0; frame < 30 * 90 && !isThere; ++frame) {
            const Vec3 here = System().m_Character->Position();
            isThere = Length(Level(goal - here)) < within && std::abs(goal.y - here.y) < 1;
            const Vec3 way = Level(NextCorner(here, goal) - here);
            System().cameras->m_CameraController->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
            game.input.SetAxis("Vertical", isThere ? 0 : stick);
            game.Advance(1 / 30.f);
            onFrame();
        }
        return isThere;
    }

private:
    Vec3 NextCorner(Vec3 here, Vec3 goal) const {
        for (const Vec3 corner : game.navigation.PathBetween(here, goal).corners)
            if (Length(Level(corner - here)) > 0.3f) return corner;
        return goal;
    }
};
