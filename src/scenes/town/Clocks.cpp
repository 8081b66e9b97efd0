/*
 * Gives two hands to every place that bears the name of a dial in the table, and a ClockHands that
 * holds them. The hands are built for a dial of size 1, and the place's scale brings them to their
 * real length.
 */
#include "engine/render/MeshRenderer.h"
#include "kit/models/Models.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/movers/ClockHands.h"

namespace {

constexpr struct {
    std::string_view place;
    float size;
} kDials[] = {{"Clock", 0.42f}, {"Large clock", 2.1f}};

// Of a dial as large as 1, which faces forward.
Object& AddHand(Object& dial, Models& models, float length, float width, float ahead) {
    Object& hand = dial.AddChild("Hand");
    art::Mesh mesh;
    // Reaches a little behind the origin, about which the hand turns, as the tail of a real one
    // does.
    mesh.Ink(0x2c3145).Box({-width / 2, -0.05f, ahead}, {width / 2, length, ahead + 0.005f});
    MeshRenderer& renderer = models.AddMesh(hand, std::move(mesh));
    renderer.IsStatic = renderer.CastsShadow = false;
    return hand;
}

void AddHands(Object& dial, float size, Models& models) {
    dial.SetLocalScale(size);
    dial.Add<ClockHands>([&](ClockHands& hands) {
        // The hour hand ends at 0.015 + 0.005 = 0.02 and the minute hand begins at 0.022, so they
        // pass without touching.
        hands.Hour = AddHand(dial, models, 0.22f, 0.04f, 0.015f);
        hands.Minute = AddHand(dial, models, 0.36f, 0.025f, 0.022f);
    });
}

} // namespace

void FitClocks(const TownSite& site) {
    for (const auto& place : site.places.Children())
        for (const auto& dial : kDials)
            if (place->name == dial.place) AddHands(*place, dial.size, site.content.models);
}
