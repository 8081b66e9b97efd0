// Small things that keep the town moving, and the bodies that stand on its places.
#include "art/machines/Ornaments.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "props/KotatsuScript.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/movers/AnimatedUVs.h"
#include "world/movers/BillBoard.h"
#include "world/movers/CharaMove.h"
#include "world/movers/IsRenderEnableON.h"

namespace {

// In the space of the town or of a building, depending on the table that holds it.
struct Spot {
    Vec3 at;
    float yaw = 0;
};
constexpr Spot kPinwheels[] = {{{-143.4f, 7.8f, -26}, 90}, {{-141.5f, 7.8f, -23}, 20},
                               {{-121, 7.8f, -106}, -60},  {{-121, 7.8f, -110}, -100},
                               {{-8.4f, 0, -96.6f}, -60},  {{-4.6f, 0, -96.6f}, -20}};
// Measured from the kindergarten's origin; AddWindToys turns these into places of the town.
constexpr Spot kOfKindergarten[] = {{{8.6f, 0, -0.8f}, 170}, {{13.4f, 0, -0.8f}, 195}};
constexpr struct {
    const char* building;
    Spot roof;
} kVanes[] = {{"coaster_st", {{17, 7.8f, 4}, 40}}, {"farm", {{4.18f, 8.5f, 5.07f}, 60}}};
constexpr Spot kFrogs[] = {
    {{-18.6f, 0.1f, -103.5f}, 180}, {{-27, 0.1f, -108.6f}, 90}, {{-25, 0.1f, -89.6f}, -90}};
constexpr Vec3 kLantern{243.5f, 12.4f, -301.5f};
constexpr Vec3 kHeatedTable{4.35f, 0, 4.6f}; // in the living room
constexpr Vec3 kDanceFloor{-108, 7.8f, -192};

// While the mesh on it is in view. The axis is 0 x, 1 y, 2 z.
AnimeRotate& Spin(Object& part, int axis, float speed) {
    AnimeRotate& turn = part.Add<AnimeRotate>();
    turn.KaitenJiku = axis;
    turn.speed = speed;
    // Ties the turn to the sight of the part, so the part needs a mesh of its own or a movement
    // that may stop unseen.
    part.Add<IsRenderEnableON>([&](IsRenderEnableON& sight) { sight.mAnimeRotate = turn; });
    return turn;
}

// A Spin that goes back and forth, softly at the ends. It inherits the rule that the part must be
// in view.
AnimeRotate& Swing(Object& part, int axis, float speed, float degrees) {
    AnimeRotate& turn = Spin(part, axis, speed);
    turn.reverse = turn.ReverseSoft = true;
    turn.RotateV = degrees;
    return turn;
}

Object& Add(const TownSite& site, Object& parent, const char* name, art::Model model, Spot spot) {
    Object& thing = parent.AddChild(name, spot.at, {0, spot.yaw, 0});
    site.content.models.Build(thing, std::move(model));
    return thing;
}

void AddWindToys(const TownSite& site, Object& all) {
    // Each pinwheel is 0.15 faster than the one before, so that they don't turn in step: the first
    // gets 1.75 and the eighth 2.8.
    float speed = 1.6f;
    const auto addPinwheel = [&](Spot spot) {
        speed += 0.15f;
        Spin(*Add(site, all, "Pinwheel", art::Pinwheel(), spot).Child("Turn"), 2, speed);
    };
    for (const Spot& spot : kPinwheels) addPinwheel(spot);
    for (const auto& [at, yaw] : kOfKindergarten) addPinwheel({site.In("kinder", at), yaw});
    for (const auto& [building, roof] : kVanes) {
        // Only the place is converted from the building's space; the yaw is used as it stands, as
        // with the pinwheels of the kindergarten.
        const Spot spot{site.In(building, roof.at), roof.yaw};
        Swing(*Add(site, all, "Weather vane", art::WeatherVane(), spot).Child("Turn"), 1, 0.12f,
              30);
    }
}

// They hop in small circles, and so stay out of the pond.
void AddFrogs(const TownSite& site, Object& all) {
    // Intervals of 1.55, 1.9 and 2.25 keep the three frogs from hopping together.
    float interval = 1.2f;
    for (const Spot& spot : kFrogs) {
        Object& frog = Add(site, all, "Frog", art::Frog(), spot);
        frog.SetLocalScale(Vec3{1.4f});
        frog.SetLayer(Layer::LooseProp);
        // Physics may not tip or turn the frog; its turning is left to CharaMove.
        frog.Add<RigidBody>().SetConstraints(Freeze::Rotation);
        CharaMove& move = frog.Add<CharaMove>();
        move.AutoJump = move.JellyAnime = move.WalkForward = true;
        interval += 0.35f;
        move.JumpInterval = interval;
        move.JumpForce = 140;
        move.WalkSpeed = 3;
        move.Rotate = 0.8f;
    }
}

// The mesh is marked as not static because its users turn it after it is built.
Object& AddGlow(const TownSite& site, Object& glow, art::Mesh mesh) {
    site.content.models.AddMesh(glow, std::move(mesh), Look::Additive).IsStatic = false;
    glow.SetLayer(Layer::Landmark);
    return glow;
}

void AddLighthouseBeam(const TownSite& site, Object& night) {
    // Beams and halo share the lantern's position, but only the beams spin. The halo is a
    // billboard instead.
    Spin(AddGlow(site, night.AddChild("Lighthouse beams", kLantern), art::LighthouseBeams(90)), 1,
         0.25f);
    AddGlow(site, night.AddChild("Halo", kLantern), art::Halo(3.2f)).Add<BillBoard>().YFixed =
        false;
}

// Large ones wave along the sides of the dance floor.
void AddGlowSticks(Object& night) {
    for (int i = 0; i < 12; ++i) {
        // Even sticks stand on one side and odd ones on the other. Each pair shares a row, as i /
        // 2 drops the remainder: rows 0 to 5 lie at z = -7 to 7, 2.8 metres apart.
        const Vec3 at{i % 2 ? -8.3f : 8.3f, 0, 2.8f * float(i / 2) - 7};
        Object& stick = *AddProp(night, "Obj/Obj_PsylliumLight", kDanceFloor + at);
        stick.SetLocalScale(Vec3{5});
        // Both sticks of a pair get the same value, from -15 for the first row to 15 for the last.
        // The steps of 6 make the waving run along the floor instead of being in unison.
        Swing(stick, 0, 0.4f, 22).Kaiten = 6 * float(i / 2) - 15;
    }
}

// Draws a grey, opaque pattern of crossed waves, row by row, to be scrolled over the water.
std::shared_ptr<const TextureData> Streaks() {
    constexpr int kSize = 64;
    const auto texture = std::make_shared<TextureData>();
    texture->width = texture->height = kSize;
    for (int i = 0; i < kSize * kSize; ++i) {
        // One side of the texture is one full turn, and the waves below use whole multiples of x
        // and y. That makes opposite edges meet, so the texture repeats without a seam; a factor
        // such as 1.5 would show one.
        const float x = 2 * kPi * float(i % kSize) / kSize, y = 2 * kPi * float(i / kSize) / kSize;
        const float wave = std::sin(7 * x + std::sin(2 * y)) * std::sin(y + 3 * std::sin(2 * x));
        const auto shade = uint8_t(255 * Ramp(0.7f, 1, wave));
        texture->rgba.insert(texture->rgba.end(), {shade, shade, shade, 255});
    }
    return texture;
}

void AddCurrent(const TownSite& site, Object& all) {
    Object& current = all.AddChild("Current", {291, -0.42f, 74});
    art::Mesh sheet;
    sheet.Ink(0x607078).Quad({4, 0, -44}, {-4, 0, -44}, {-4, 0, 44}, {4, 0, 44}, {0, 0, 2, 22});
    // Additive, so the black parts of the pattern add nothing and just the streaks show.
    MeshRenderer& renderer = site.content.models.AddMesh(current, std::move(sheet), Look::Additive);
    renderer.IsStatic = false;
    renderer.OwnMaterial()->Set("_MainTex", Streaks());
    current.Add<AnimatedUVs>().speedY = 0.2f;
}

// The table below it is drawn with its room.
void AddQuilt(const TownSite& site, Object& all) {
    Game& game = Game::Instance();
    // The template must be registered by now, with a child named "Quilt", as both are used at
    // once.
    const Object& table = *Ref<Object>(game.resources.Find("Obj/Obj_Kotatsu"));
    // Only the quilt is copied out of the template, or there would be a second table in the room's
    // place.
    Object& quilt = game.world.Copy(*Ref<Object>(table.Child("Quilt")), {.parent = &all});
    quilt.SetPosition(site.In("home_a_living", kHeatedTable));
    std::vector<Ref<SitObject>>& seats = quilt.Get<KotatsuScript>()->sitObjs;
    // The copy's own list is dropped in favour of the room's four seats, "home_a_living.0" to
    // "home_a_living.3", which are the ones people sit on.
    seats.clear();
    for (const char* seat : {"0", "1", "2", "3"})
        seats.emplace_back(site.Seat("home_a_living." + std::string(seat)));
}

} // namespace

void FitOrnaments(const TownSite& site) {
    Object& all = site.town.AddChild("Ornaments");
    Object& night = all.AddChild("At night");
    // The list refers to the group, so what is added below it afterwards goes on and off with it.
    site.system.lighting->Lights_Night.emplace_back(night);
    AddLighthouseBeam(site, night);
    AddGlowSticks(night);
    // These four share a signature. The beam and the glow sticks are called apart, since they
    // belong below the night group and not beside it.
    for (const auto add : {AddWindToys, AddFrogs, AddCurrent, AddQuilt}) add(site, all);
}
