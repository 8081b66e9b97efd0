/*
 * Fits the doors of a town with what makes them work. FitDoors first sets which layers a doorway
 * may touch, then goes through every Opening; FitDoor gives those whose kind is in kSounds a
 * trigger, a CarStop, an audio source and a DoorOpen. Gates are just set open, and house doors get
 * a FrontDoor.
 */
#include "world/doors/Doors.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Physics.h"
#include "kit/models/Opening.h"
#include "world/doors/CarStop.h"
#include "world/doors/DoorOpen.h"
#include "world/doors/FrontDoor.h"
#include "world/doors/Visitors.h"

namespace {

using art::town::Mover;

// Who runs at a door finds it open.
constexpr float kReach = 1.6f, kSlidingSeconds = 0.32f;

// This table also decides which kinds open by themselves: FitDoor leaves a kind that is not listed
// alone.
constexpr struct Sounds {
    Mover::Kind kind;
    const char *open, *close;
} kSounds[] = {
    {Mover::SlidingDoor, "SlideOpen", "SlideClose"},
    {Mover::TurningDoor, "DoorOpen", "DoorClose"},
    {Mover::AutomaticDoor, "AutoDoor", "AutoDoor"},
};

float WidthOf(const Opening& leaves) {
    // At least one leaf must be there, with a box collider at or below it. A pair counts as twice
    // the left leaf.
    const Object& leaf = leaves.DoorL ? *leaves.DoorL : *leaves.DoorR;
    const bool isPair = leaves.DoorL && leaves.DoorR;
    return leaf.GetBelow<BoxCollider>(Among::All)->Size.x * (isPair ? 2.f : 1.f);
}

} // namespace

void AddDoorway(Object& door, float width, float reach) {
    door.SetLayer(Layer::Doorway);
    door.Add<BoxCollider>([&](BoxCollider& area) {
        area.Center = {0, 1, 0};
        // The reach goes to both sides, so 1.6 makes the area 3.2 deep.
        area.Size = {width, 2, 2 * reach};
        area.SetTrigger(true);
    });
}

void FitDoor(Opening& leaves) {
    const auto sounds = std::ranges::find(kSounds, leaves.Kind, &Sounds::kind);
    if (sounds == std::end(kSounds)) return;
    Object& door = *leaves.object;
    const float width = WidthOf(leaves) + 0.4f;
    // The time is fixed and the speed follows: a SlideLimit of 0.8 or -0.8 gives 0.8 / 0.32 = 2.5.
    if (leaves.openType == Opening::OpenType::Slide)
        leaves.Speed = std::abs(leaves.SlideLimit) / kSlidingSeconds;
    AddDoorway(door, width, kReach);
    // The bare width, without the 0.4 added to the trigger, since a car has to fit between the
    // posts.
    door.Add<CarStop>().Width = WidthOf(leaves);
    door.Add<AudioSource>([](AudioSource& source) {
        source.Volume = 0.6f;
        source.Near = 4;
        source.Far = 16;
    });
    door.Add<DoorOpen>([&](DoorOpen& made) {
        made.OpenSound = sounds->open;
        made.CloseSound = sounds->close;
        made.SoundPlayerOnly = false;
        // Reaches past the corners of the trigger, so nobody standing in one is missed by the
        // check: a leaf 1 wide gives hypot(0.7, 1.6) + 0.5, about 2.25.
        made.hitCheckRadius = std::hypot(width / 2, kReach) + 0.5f;
    });
}

void FitDoors(Object& town) {
    // Doorways meet visitor layers only; this is set for all 32 layers before any door is fitted.
    for (int layer = 0; layer < 32; ++layer)
        Game::Instance().physics.IgnoreLayers(Layer::Doorway, layer,
                                              !(Layer::Bit(layer) & kVisitorLayers));
    for (Opening* leaves : town.GetAllBelow<Opening>(Among::All)) {
        if (leaves->Kind == Mover::Gate) leaves->SetOpen(1);
        if (leaves->Kind == Mover::HouseDoor) leaves->object->Add<FrontDoor>();
        FitDoor(*leaves);
    }
}
