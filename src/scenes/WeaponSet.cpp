/*
 * Lays out one mat for each item type that is neither ammunition nor bare hands, with a pickup
 * above it. The names are collected first, because the length of a row depends on how many there
 * are.
 */
#include "scenes/WeaponSet.h"

#include "art/shapes/Palette.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "props/weapons/WeaponPickup.h"
#include "scenes/Content.h"

namespace pal = art::pal;

namespace {

constexpr float kApart = 1.5f, kRows = 2.2f; // metres

// Floats and turns over its mat, so that one sees it from afar.
class Floating : public ComponentOf<Floating> {
public:
    // Sets the whole local pose from the clock instead of adding to it, so nothing drifts. The
    // height swings between 0.9 and 1 m.
    void Frame() override {
        const float now = float(Game::Instance().time.Now);
        object->SetLocalPose({0, 0.95f + 0.05f * std::sin(now * 2), 0}, Turned({0, now * 50, 20}));
    }
};

void AddMat(Object& spot, Content& content, Color color) {
    art::Mesh mat;
    mat.Ink(color).Rod({0, 0.002f, 0}, {0, 0.03f, 0}, 0.5f, 0.47f, 24);
    // Ends 2 mm above the coloured disc, so that the cream shows on top of it.
    mat.Ink(pal::kCream).Rod({0, 0.01f, 0}, {0, 0.032f, 0}, 0.36f, 0.36f, 24);
    content.models.AddMesh(spot, std::move(mat));
}

// Whoever walks over the mat has it.
void AddOffer(Object& spot, Content& content, const std::string& weapon) {
    Object* pickup =
        AddWeaponPickup(spot, *content.itemTypes, weapon, {}, WeaponPickup::Shown::Always);
    if (!pickup) return;
    pickup->Get<SphereCollider>()->Center = {0, 0.8f, 0};
    pickup->Get<WeaponPickup>()->m_PickupOnTrigger = true;
    // Only the looks move; the collider stays at 0.8 m, so bobbing does not shift where the weapon
    // is picked up.
    pickup->Child("Looks")->Add<Floating>();
}

} // namespace

void AddWeaponSet(Object& place, Content& content) {
    constexpr Color colors[] = {pal::kRoofBlue, pal::kRoofRed, pal::kRoofTeal, pal::kGold};
    std::vector<std::string> weapons;
    for (const auto& type : content.itemTypes->All())
        if (type->kind != ItemKind::Ammunition && !type->IsBareHands())
            weapons.push_back(type->name);
    // Rounded up, so the first row takes the odd one: 7 weapons make rows of 4 and 3, both
    // starting at x = -2.25. With no weapons this is 0, but then the loop with its remainder does
    // not run.
    const size_t inRow = (weapons.size() + 1) / 2;
    for (size_t i = 0; i < weapons.size(); ++i) {
        const float x = kApart * (float(i % inRow) - float(inRow - 1) / 2);
        const float z = i < inRow ? -kRows / 2 : kRows / 2;
        Object& spot = place.AddChild(weapons[i], {x, 0, z});
        AddMat(spot, content, colors[i % std::size(colors)]);
        AddOffer(spot, content, weapons[i]);
    }
}
