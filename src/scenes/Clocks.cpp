/*
 * Gives each of the town's clocks an hour and a minute hand and passes both to ClockHands.
 */
#include "scenes/Clocks.h"

#include "engine/render/MeshRenderer.h"
#include "kit/models/Models.h"
#include "world/movers/ClockHands.h"

namespace {

// Of a dial as large as 1, which faces forward.
Object& AddHand(Object& dial, Models& models, float length, float width, float ahead) {
    Object& hand = dial.AddChild("Hand");
    art::Mesh mesh;
    mesh.Ink(0x2c3145).Box({-width / 2, -0.05f, ahead}, {width / 2, length, ahead + 0.005f});
    MeshRenderer& renderer = models.AddMesh(hand, std::move(mesh));
    renderer.IsStatic = renderer.CastsShadow = false;
    return hand;
}

} // namespace

void AddClockHands(Object& to, const art::town::Town& town, Models& models) {
    for (const art::town::Spot& clock : town.clocks) {
        Object& dial = to.AddChild("Clock", clock.at, {0, clock.yaw, 0});
        // Hands are measured on a dial of size 1: at a height of 2, the minute hand's 0.36 becomes
        // 0.72.
        dial.SetLocalScale(clock.height);
        dial.Add<ClockHands>([&](ClockHands& hands) {
            // This hand ends at 0.020 ahead and the other begins at 0.022, so they cross without
            // touching.
            hands.Hour = AddHand(dial, models, 0.22f, 0.04f, 0.015f);
            hands.Minute = AddHand(dial, models, 0.36f, 0.025f, 0.022f);
        });
    }
}
