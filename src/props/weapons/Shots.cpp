// What flies out of guns, bows and the hands of magicians.
#include "actions/DamageVisualization.h"
#include "actions/combat/shots/SeekingShot.h"
#include "actions/combat/shots/ToyBlast.h"
#include "art/shapes/Palette.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Models.h"
#include "props/Props.h"
#include "props/pickups/LetLie.h"
#include "props/weapons/Templates.h"

namespace {

// The tip is at the origin and the rest lies behind it on negative z: a length of 0.16 reaches
// from -0.16 to 0. The shaft ends at -0.015 and the cup begins at -0.018, so they overlap and
// leave no gap.
void DartOf(art::Mesh& m, float length) {
    m.Ink(art::pal::kRoofRed, Surface::Satin)
        .Rod({0, 0, -length}, {0, 0, -0.015f}, 0.011f, 0.011f, 10);
    m.Ink(art::pal::kGold, Surface::Gloss).Rod({0, 0, -0.018f}, {}, 0.007f, 0.02f, 12); // its cup
}
void Dart(art::Mesh& m) { DartOf(m, 0.075f); }
void LongDart(art::Mesh& m) { DartOf(m, 0.16f); }
void Drop(art::Mesh& m) { m.Ink(0x9fdcff, Surface::Gloss).Ball({}, {0.028f, 0.028f, 0.07f}, 9, 6); }
void Bubble(art::Mesh& m) { m.Ink(0xc8f0ff, Surface::Gloss).Ball({}, Vec3{0.09f}, 12, 8); }
void FoamBall(art::Mesh& m) { m.Ink(0xffd45c, Surface::Satin).Ball({}, Vec3{0.02f}, 9, 6); }

// A shot is either drawn by draw or takes its looks from model; with both set, draw wins. A row
// needs one of them.
struct Shot {
    const char* name;
    void (*draw)(art::Mesh&) = nullptr;
    const char* model = ""; // where it is not drawn here
    float damage = 0, push = 0;
    float gravity = 0, seconds = 8;
    bool sticks = false;
    const char* blast = "";
    const char* tag = ""; // by which triggers know it; none: they don't notice it
    bool seeks = false;
    bool isMagic = false; // bursts into stars, and does nothing to friends
    bool isHot = false;
};
constexpr Shot kShots[] = {
    {"Water", Drop, "", 0, 1.5f, 6, 3},
    {"Bubble", Bubble, "", 4, 2.5f, 0.4f, 3, false, "", "", true},
    {"Dart", Dart, "", 10, 1, 0, 8, true},
    {"LongDart", LongDart, "", 40, 2, 0, 8, true},
    {"ShortDart", Dart, "", 6, 2, 2, 3},
    {"FoamBall", FoamBall, "", 6, 2, 2, 3},
    {"Rocket", nullptr, "Scene/Shot_Rocket", 0, 0, 0, 8, false, "Blast/Rocket", "", true},
    {"RocketFunny", nullptr, "Scene/Shot_Rocket", 0, 0, 0, 8, false, "Blast/RocketFunny", "", true},
    {"Beam", nullptr, "Scene/Shot_Beam", 20, 5, 0, 3},
    {"Arrow", nullptr, "Scene/Shot_Arrow", 20, 2, 3, 8, true, "", "Arrow"},
    {.name = "Magic_FireAttack",
     .model = "Obj/Magic_FireAttack",
     .damage = 5,
     .isMagic = true,
     .isHot = true},
    {.name = "Magic_EnergyballAttack",
     .model = "Obj/Magic_EnergyballAttack",
     .damage = 5,
     .isMagic = true},
};

constexpr float kTip = 0.02f; // metres
// Goes to seekRate, so it matters to shots with seeks alone.
constexpr float kFollows = 7; // shares of the way round in a second: it is fast

// The body is kinematic, so physics doesn't pull at it while the flight moves it. BuildShot calls
// this for shots with a tag, such as Arrow; the others get no body here.
void LetTriggersNotice(Object& flying, const char* tag) {
    flying.tag = tag;
    flying.Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    flying.Add<SphereCollider>([](SphereCollider& tip) { tip.Radius = kTip; });
    LetPeoplePass(flying);
}

void BuildShot(Object& flying, const Shot& kind, Models& models) {
    if (kind.draw) {
        art::Mesh m;
        kind.draw(m);
        models.AddMesh(flying, std::move(m)).IsStatic = false;
    } else {
        AddProp(flying, kind.model);
        // The model's own colliders have to go before LetTriggersNotice adds its sphere, or that
        // one would be destroyed with them.
        for (Collider* part : flying.GetAllBelow<Collider>(Among::All)) part->Destroy();
    }
    // One setup for both kinds of flight, since a SeekingShot can be passed as a Projectile. It
    // runs while the component is being added.
    const auto fly = [&](Projectile& flight) {
        flight.m_DamageAmount = kind.damage;
        // The table holds push as a positive number and the flight gets it with the sign turned: 5
        // for Beam becomes -5.
        flight.m_ImpactForce = -kind.push;
        flight.m_Explosion = kind.blast;
        flight.Gravity = kind.gravity;
        flight.Sticks = kind.sticks;
        flight.m_Lifespan = kind.seconds;
        flight.FriendlyFire = !kind.isMagic;
        // What isn't hot keeps the flight's own damage event, just as what isn't magic keeps its
        // own dust.
        if (kind.isHot) flight.m_DamageEvent = kOnFire.name;
        if (kind.isMagic) flight.m_DefaultDust = "Effect/Stars";
    };
    if (kind.seeks)
        flying.Add<SeekingShot>([&](SeekingShot& flight) {
            fly(flight);
            flight.seekRate = kFollows;
        });
    else
        flying.Add<Projectile>(fly);
    if (*kind.tag) LetTriggersNotice(flying, kind.tag);
}

// Adds the sound and the blast to looks that are a template themselves, so that one has to be
// registered by the time a blast is built.
void BuildBlast(Object& blast, const char* looks) {
    Game::Instance().resources.Build(looks, blast);
    blast.Add<ToyBlast>([](ToyBlast& explosion) { explosion.m_Sound = "Explosion"; });
}

} // namespace

void AddShots(const WeaponTemplates& to) {
    // The names have to match what guns ask for: the row "Dart" becomes "Shot/Dart", which Pistol
    // names as its shot. The lambda keeps a reference into kShots, which lasts as long as the
    // program.
    for (const Shot& kind : kShots)
        to.resources.Register(
            "Shot/" + std::string(kind.name),
            [&kind, &models = to.models](Object& flying) { BuildShot(flying, kind, models); });
    // The list of pairs is gone after the loop, so each lambda copies looks, a pointer to a
    // literal that stays. The names are those in the blast column of kShots.
    for (const auto& [name, looks] : {std::pair{"Blast/Rocket", "Effect/Explosion"},
                                      {"Blast/RocketFunny", "Effect/ToyExplosion"}})
        to.resources.Register(name, [looks = looks](Object& blast) { BuildBlast(blast, looks); });
}
