/*
 * Sets out weapons, a straw figure and a stack of tins with a bell beside it. Props may fail to
 * appear, so the helpers check what AddProp returns before they add to it. The tins are children
 * of the place, while TinBell holds a list of them.
 */
#include "scenes/proving/Playthings.h"

#include "art/shapes/Palette.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/WeaponSet.h"
#include "scenes/proving/Rocking.h"
#include "scenes/proving/TinPile.h"

namespace pal = art::pal;

namespace {

// The first is where the lowest row of tins stands, the second how much higher the next row is.
constexpr float kTable = 0.70f, kTin = 0.15f; // heights

void AddStrawFigure(Object& place, Vec3 at, float yaw) {
    const Ref<Object> figure = AddProp(place, "Scene/StrawFigure", at, yaw);
    if (!figure) return;
    figure->Add<Health>().m_Muteki = true;
    figure->Add<Rocking>().Body = figure->Child("Body");
}

Object* AddTin(Object& place, Vec3 at, Color color) {
    const Ref<Object> tin = AddProp(place, "Scene/Tin", at, 180);
    if (!tin) return nullptr;
    tin->tag = "Tin";
    tin->SetLayer(Layer::LooseProp);
    Dye(*tin, color);
    tin->Add<RigidBody>([](RigidBody& body) {
        body.SetMass(0.15f);
        body.SetFast(true);
    });
    tin->Add<Clatter>();
    return tin.Get();
}

void AddTins(Object& place, Content& content, Vec3 at) {
    AddProp(place, "Scene/TinStand", at);
    constexpr Color colors[] = {pal::kRoofRed, pal::kGold, pal::kRoofTeal};
    Object& bell = place.AddChild("Bell", at + Vec3{1.15f, 0, 0});
    art::Mesh post;
    post.Ink(pal::kWood).Rod({}, {0, 0.95f, 0}, 0.05f, 0.045f, 10);
    post.Ink(pal::kCream, Surface::Gloss).Ball({0, 0.97f, 0}, {0.10f, 0.05f, 0.10f}, 16, 8);
    post.Ink(pal::kRoofRed, Surface::Gloss).Ball({0, 1.02f, 0}, {0.05f, 0.035f, 0.05f}, 12, 6);
    content.models.AddSolidMesh(bell, std::move(post));
    bell.Add<TinBell>([&](TinBell& stacks) {
        // Rows of 3, 2 and 1 make a pyramid of six tins.
        for (int row = 0; row < 3; ++row)
            for (int i = 0; i < 3 - row; ++i) {
                // Centres a row on the stand: the lowest lies at -0.115, 0 and 0.115, the next at
                // -0.0575 and 0.0575, so its tins rest over the gaps. Heights are 0.70, 0.85 and
                // 1.00.
                const Vec3 spot{0.115f * (float(i) - float(2 - row) / 2),
                                kTable + kTin * float(row), 0};
                // A tin that could not be made is left out of the list, so the list holds no null.
                if (Object* tin = AddTin(place, at + spot, colors[(row + i) % 3]))
                    stacks.Tins.push_back(*tin);
            }
    });
}

} // namespace

void AddPlaythings(Object& place, Content& content) {
    AddWeaponSet(place.AddChild("Weapons", {-3.6f, 0, -3.7f}), content);
    AddStrawFigure(place, {-3.2f, 0, 0.6f}, 180);
    AddTins(place, content, {0.6f, 0, 2.4f});
}
