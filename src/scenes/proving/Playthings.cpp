#include "scenes/proving/Playthings.h"

#include "art/shapes/Palette.h"
#include "characters/MaterialManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/ItemPickup.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/proving/Rocking.h"
#include "scenes/proving/TinPile.h"

namespace pal = art::pal;

namespace {

constexpr float kTable = 0.70f, kTin = 0.15f; // heights

// Floats and turns over its mat, so that one sees it from afar.
class Floating : public ComponentOf<Floating> {
public:
    void Frame() override {
        const float now = float(Game::Instance().time.Now);
        object->SetLocalPose({0, 0.95f + 0.05f * std::sin(now * 2), 0}, Turned({0, now * 50, 20}));
    }
};

struct Offer {
    const char *item, *model;
    int amount;
    const char* ammunition;
    int rounds;
    Color mat;
    float x;
};
constexpr Offer kOffers[] = {
    {"BambooSword", "Scene/BambooSword", 1, "", 0, pal::kRoofBlue, -2.4f},
    {"Ball", "Scene/ThrowingBall", 5, "", 0, pal::kRoofRed, 0},
    {"WaterPistol", "Weapon/PistolFunny", 1, "Water", 96, pal::kRoofTeal, 2.4f},
    {"SniperRifle", "Scene/SniperRifle", 1, "SniperRifleBullet", 20, pal::kGold, 4.8f},
};

void AddOffer(Object& place, Content& content, const Offer& offer) {
    Object& spot = place.AddChild(offer.item, {offer.x, 0, -2.2f});
    art::Mesh mat;
    mat.Ink(offer.mat).Rod({0, 0.002f, 0}, {0, 0.03f, 0}, 0.5f, 0.47f, 24);
    mat.Ink(pal::kCream).Rod({0, 0.01f, 0}, {0, 0.032f, 0}, 0.36f, 0.36f, 24);
    content.models.AddMesh(spot, std::move(mat));

    Object& pile = spot.AddChild("Pickup");
    Object& thing = pile.AddChild("Thing");
    if (const Ref<Object> look = AddProp(thing, offer.model))
        for (Collider* collider : look->GetAllBelow<Collider>(Among::All)) collider->Destroy();
    pile.Add<SphereCollider>([](SphereCollider& reach) {
        reach.Center = {0, 0.8f, 0};
        reach.Radius = 0.55f;
        reach.SetTrigger(true);
    });
    thing.Add<Floating>();
    if (offer.rounds) MaterialManager::Instance()->PickupWeapons.push_back(thing);
    pile.Add<ItemPickup>([&](ItemPickup& pickup) {
        const ItemTypes& types = *content.itemTypes;
        if (offer.rounds) pickup.m_ItemList.push_back({types.Find(offer.ammunition), offer.rounds});
        pickup.m_ItemList.push_back({types.Find(offer.item), offer.amount, true});
        pickup.m_RespawnSeconds = 4;
    });
}

void AddStrawFigure(Object& place, Vec3 at, float yaw) {
    const Ref<Object> figure = AddProp(place, "Scene/StrawFigure", at, yaw);
    if (!figure) return;
    figure->ForEach([](Object& part) { part.tag = "Straw"; });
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
        for (int row = 0; row < 3; ++row)
            for (int i = 0; i < 3 - row; ++i) {
                const Vec3 spot{0.115f * (float(i) - float(2 - row) / 2),
                                kTable + kTin * float(row), 0};
                if (Object* tin = AddTin(place, at + spot, colors[(row + i) % 3]))
                    stacks.Tins.push_back(*tin);
            }
    });
}

} // namespace

void AddPlaythings(Object& place, Content& content) {
    for (const Offer& offer : kOffers) AddOffer(place, content, offer);
    AddStrawFigure(place, {-3.2f, 0, 0.6f}, 180);
    AddTins(place, content, {0.6f, 0, 2.4f});
}
