// A camera that goes in and out of a volume.
#pragma once

#include "game/Centre.h"
#include "kit/characters/camera/Noticed.h"
#include "kit/services/Volumes.h"
#include "scenes/Streaming.h"

// The volume reaches two units from its middle, so kOutside, 20 units along x, is well clear of
// it.
class VisitingTest : public CentreTest {
protected:
    static constexpr Vec3 kInside{0, 0, 0}, kOutside{20, 0, 0};

    VisitingTest() {
        camera.tag = "MainCamera";
        LetAreasNotice(camera);
    }
    Object& VolumeAround(Vec3 middle) {
        return AddVolume(volumes, "Volume", {middle - Vec3{2}, middle + Vec3{2}});
    }
    void Stay(Vec3 at, int frames = 10) {
        camera.SetPosition(at);
        Frames(frames);
    }

    // Declared first because VolumeAround already uses it to build the next member. The
    // constructor's body runs after all three exist.
    Object& volumes = game.world.Add("Volumes");
    Object& volume = VolumeAround(kInside);
    Object& camera = game.world.Add("Camera", kOutside);
};
