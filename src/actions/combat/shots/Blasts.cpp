/*
 * Registers blasts and turret shots as templates, each built from a row of a table. The builders
 * run when a template is made into an object, and fill in a ToyBlast or a SeekingShot. A new kind
 * of blast or shot needs no more than another row.
 */
#include "actions/combat/shots/Blasts.h"

#include "actions/combat/shots/SeekingShot.h"
#include "actions/combat/shots/ToyBlast.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "props/Props.h"

namespace {

constexpr struct Blast {
    const char* path;
    float radius, damage, force; // metres, newton seconds; 280 topple people in the middle
    const char *effect, *sound;
} kBlasts[] = {
    {"Blast/Bomb", 3.5f, 20, 350, "Effect/Explosion", "Explosion"},
    {"Blast/Confetti", 2, 1, 150, "Effect/Confetti", "paan"},
};

// From turrets; they can be dodged.
constexpr struct Shot {
    const char *path, *looks, *dust;
} kShots[] = {{"Shot/Star", "Scene/Shot_Star", "Effect/Stars"},
              {"Shot/Ink", "Scene/Shot_Ink", "Effect/Splash"}};

void BuildShot(Object& root, const Shot& shot) {
    // The prop is there for its looks alone. Its colliders are destroyed, or they would be in the
    // way of the shot that carries them.
    if (const Ref<Object> look = AddProp(root, shot.looks))
        for (Collider* collider : look->GetAllBelow<Collider>(Among::All)) collider->Destroy();
    root.Add<SeekingShot>([&](SeekingShot& flight) {
        flight.m_DamageAmount = 2;
        flight.m_ImpactForce = -60;
        flight.m_Lifespan = 5;
        flight.m_DefaultDust = shot.dust;
    });
}

} // namespace

void RegisterBlasts(Resources& resources) {
    // The builders keep references to the rows and may be called long after this returns. That
    // works because the tables last as long as the program; rows in a local variable would be gone
    // by then.
    for (const Blast& blast : kBlasts)
        resources.Register(blast.path, [&blast](Object& root) {
            root.Add<ToyBlast>([&](ToyBlast& its) {
                its.m_Radius = blast.radius;
                its.m_DamageAmount = blast.damage;
                its.m_ImpactForce = blast.force;
                its.m_Effect = blast.effect;
                its.m_Sound = blast.sound;
            });
        });
    for (const Shot& shot : kShots)
        resources.Register(shot.path, [&shot](Object& root) { BuildShot(root, shot); });
}
