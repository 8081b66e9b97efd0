/*
 * Hangs chains of bones into the loose clothes of a figure and chooses how each kind of cloth
 * moves. LetClothesSway only adds a manager and ties it to the renderer of those clothes; the
 * chains themselves are made in Rig, at the first Sway. Rig sorts them by kind, so that panels
 * side by side can be joined and capes alone get legs to bump into. It looks for the clothes
 * again, as they may have changed in between.
 */
#include "motion/chains/Draping.h"

#include "engine/animation/Animator.h"
#include "kit/figures/BodyRenderer.h"
#include "motion/chains/ChainManager.h"
#include "motion/chains/Rigging.h"

namespace {

using enum art::DrapeKind;

// Degrees: in towards the body, out, aside.
ChainManner Limited(float in, float out, float aside, ChainManner manner) {
    // Limited(0, 6, 1) lets a hem turn from -6 to 0 degrees about x and by 1 either way about z.
    // Both limits about y are 0, so nothing twists.
    manner.FixX = manner.FixY = manner.FixZ = true;
    manner.MaxRange = {in, 0, aside};
    manner.MiniRange = {-out, 0, -aside};
    // Set after the manner is filled in, so a GravityOn or JointCollisionOn given there has no
    // effect. Capes get their contacts back in KeepOffLegs.
    manner.GravityOn = manner.JointCollisionOn = false;
    return manner;
}

// A hem keeps off the legs, and close to them.
const ChainManner& MannerOf(art::DrapeKind kind) {
    // Must come before the search: aprons have no entry of their own, and at() throws for a kind
    // that is missing.
    if (kind == Apron) return MannerOf(Skirt);
    // Built once and never changed, so the references handed out stay valid.
    static const std::map<art::DrapeKind, ChainManner> kManners{
        {Skirt, Limited(0, 6, 1,
                        {.FixRoot = false,
                         .MovingResistance = 0.05f,
                         .AddRectify = 0.5f,
                         .Windage = 0.005f,
                         .RandWind = Vec3{0.5f},
                         .WindSpeed = 0.8f,
                         .CentrifugalForce = 14,
                         .AddSpring = Vec3{0.3f},
                         .SpringHardness = 0.012f,
                         .SpringFriction = 0.96f})},
        {Cape, Limited(1, 35, 10,
                       {.FixRoot = false,
                        .MovingResistance = 0.08f,
                        .AddRectify = 0.35f,
                        .Windage = 0.02f,
                        .RandWind = Vec3{0.6f},
                        .WindSpeed = 0.6f,
                        .CentrifugalForce = 10,
                        .AddSpring = Vec3{0.5f},
                        .SpringHardness = 0.008f,
                        .SpringFriction = 0.96f})},
        {Sleeve, Limited(20, 20, 15,
                         {.FixRoot = false,
                          .MovingResistance = 0.05f,
                          .AddRectify = 0.4f,
                          .Windage = 0.006f,
                          .RandWind = Vec3{0.5f},
                          .WindSpeed = 0.7f,
                          .AddSpring = Vec3{0.4f},
                          .SpringHardness = 0.02f,
                          .SpringFriction = 0.96f})},
        {Scarf, Limited(0, 30, 3,
                        {.FixRoot = false,
                         .MovingResistance = 0.08f,
                         .AddRectify = 0.35f,
                         .Windage = 0.016f,
                         .RandWind = Vec3{0.6f},
                         .WindSpeed = 0.7f,
                         .AddSpring = Vec3{0.5f},
                         .SpringHardness = 0.01f,
                         .SpringFriction = 0.96f})},
        {Tail, Limited(25, 25, 25,
                       {.FixRoot = false,
                        .MovingResistance = 0.1f,
                        .AddRectify = 0.3f,
                        .Windage = 0.008f,
                        .RandWind = Vec3{0.5f},
                        .WindSpeed = 0.5f,
                        .AddSpring = Vec3{0.6f},
                        .SpringHardness = 0.01f,
                        .SpringFriction = 0.97f})},
    };
    return kManners.at(kind);
}

constexpr float kRange = 16; // metres

// Spheres from a joint to the next one, and their size in an adult: legs kick a cape from within.
constexpr std::pair<HumanBone, float> kLegs[] = {{HumanBone::LeftUpperLeg, 0.075f},
                                                 {HumanBone::RightUpperLeg, 0.075f},
                                                 {HumanBone::LeftLowerLeg, 0.06f},
                                                 {HumanBone::RightLowerLeg, 0.06f}};

void KeepOffLegs(std::span<SmoothJoint* const> capes, const Animator& wearer) {
    std::vector<Object*> legs;
    for (const auto& [bone, radius] : kLegs) {
        // The wearer must have all four bones, since each is used without asking.
        legs.push_back(wearer.Bone(bone));
        // Thickness follows the size of the wearer: a thigh at BodySize 0.8 gets 0.075 * 0.8 =
        // 0.06 m.
        legs.back()->Add<SmoothColliderObj>().Radius.assign(3, radius * wearer.BodySize);
    }
    for (SmoothJoint* cape : capes) {
        // All capes of a wearer share the same four colliders, which is why the legs are fitted
        // out once, before this loop.
        ColliderAutoSet(*cape, legs);
        cape->JointCollisionOn = cape->GCollisionOn = true;
    }
}

// A panel that swings takes those beside it along.
void KeepTogether(std::span<SmoothJoint* const> panels, bool isRing) {
    GroupSJSet(panels, isRing);
    for (SmoothJoint* panel : panels) panel->GroupOn = true;
}

BodyRenderer* LooseClothesOf(const Object& figure) {
    BodyRenderer* clothes = nullptr;
    // If several have Drapes, the last one found counts. Rig and LetClothesSway both ask here, so
    // they agree on the choice as long as the clothes stay the same.
    for (BodyRenderer* each : figure.GetAllBelow<BodyRenderer>(Among::All))
        if (each->Drapes) clothes = each;
    return clothes;
}

// Most people of a town are never seen from nearby: their chains would fill megabytes.
class ClothManager : public ComponentOf<ClothManager, ChainManager> {
    // Runs before ChainManager looks for chains again, so whatever is added here swings without
    // being registered.
    void Rig() override {
        const BodyRenderer* clothes = LooseClothesOf(*object->Parent());
        if (!clothes) return; // it wears others by now
        size_t fold = 0;
        std::map<art::DrapeKind, std::vector<SmoothJoint*>> panels;
        for (const art::Drape& drape : *clothes->Drapes) {
            if (Object* root = clothes->Folds[fold].Get())
                panels[drape.kind].push_back(&AddChain(*root, MannerOf(drape.kind)));
            // Folds holds the bones of all drapes in a row: strands of 4 and 3 bones begin at 0
            // and 4, and the next at 7. This has to count on even if a root is gone, or all later
            // drapes would get the wrong bones.
            fold += drape.strand.Bones();
        }
        // Asking for a kind that is not worn makes an empty group, so KeepTogether is also called
        // with no panels at all. Only the skirt closes into a ring.
        KeepTogether(panels[Skirt], true);
        KeepTogether(panels[Apron], false);
        KeepTogether(panels[Cape], false);
        // Without a cape the legs get no colliders, and the figure needs no Animator.
        if (!panels[Cape].empty()) KeepOffLegs(panels[Cape], *object->Parent()->Get<Animator>());
    }
};

} // namespace

// Needs a child called root if there are loose clothes. Rig relies on the manager sitting there,
// as it takes the parent of its object for the figure.
void LetClothesSway(Object& figure) {
    BodyRenderer* clothes = LooseClothesOf(figure);
    if (!clothes) return;
    figure.Child("root")->Add<ClothManager>([&](ClothManager& manager) {
        manager.isRendered = *clothes;
        manager.Range = kRange;
    });
}
