/*
 * Sets up the beach party: loose sunshades and grills that can be knocked about, and a festive
 * group with music, lanterns and grill effects. FitBeachParty builds the festive group switched
 * off and hands it to BeachBBQManager together with the props and the points for people. The
 * site's named points decide how many shades and grills there are.
 */
#include "engine/physics/RigidBody.h"
#include "events/beach/BeachBBQManager.h"
#include "kit/Layers.h"
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/sound/PlaceMusic.h"

namespace {

constexpr const char* kShades[] = {"Scene/SunshadeRed", "Scene/SunshadeTeal",
                                   "Scene/SunshadeYellow", "Scene/SunshadeRed"};
constexpr float kShadeWeighs = 12, kGrillWeighs = 25; // kilograms
constexpr float kDrops = 0.15f;                       // metres: the sand is not level
constexpr Vec3 kSpeaker{51, -0.9f, -244.4f};
constexpr Vec3 kLanterns[] = {{42, 2.6f, -251}, {54, 2.6f, -251}};

// Takes the point's position and its turn about the vertical, but no tilt, and starts the prop a
// little above it so that it settles on uneven sand.
Object& AddLoose(Object& to, const char* path, const Object& at, float weight, float middle) {
    Object& thing = *AddProp(to, path, at.Position() + Vec3{0, kDrops, 0}, at.Angles().y);
    thing.SetLayer(Layer::LooseProp);
    thing.Add<RigidBody>([&](RigidBody& body) {
        body.SetMass(weight);
        body.SetDrag(0.1f, 0.8f);
        // The centre of mass is set by hand and kept low, which makes a tall prop harder to tip
        // over.
        body.SetCenterOfMass({0, middle, 0});
    });
    return thing;
}

void AddMusic(Object& to) {
    Object& speaker = *AddProp(to, "Scene/PartySpeaker", kSpeaker, 180);
    speaker.Add<PlaceMusic>([](PlaceMusic& music) {
        music.Clip = "BGM_Dance";
        music.Reach = 45;
    });
}

void AddLanterns(Object& to) {
    for (const Vec3 at : kLanterns) Shine(to.AddChild("Lantern", at), 0xffc890, 9, 14);
}

} // namespace

void FitBeachParty(const TownSite& site) {
    Object& party = site.town.AddChild("Beach party");
    Object& festive = party.AddChild("Festive");
    festive.SetActive(false);
    AddMusic(festive);
    AddLanterns(festive);
    party.Add<BeachBBQManager>([&](BeachBBQManager& its) {
        its.Festive = festive;
        its.HumanTrm = site.Points("BeachBBQManager.HumanTrm");
        const auto shady = site.Points("BeachBBQManager.ParasolSet");
        // The colours repeat when there are more points than shades: the fifth, with i = 4, takes
        // entry 0 again.
        for (size_t i = 0; i < shady.size(); ++i)
            its.ParasolSet.emplace_back(
                AddLoose(party, kShades[i % std::size(kShades)], *shady[i], kShadeWeighs, 0.35f));
        for (const Ref<Object>& at : site.Points("BeachBBQManager.KusiSet"))
            its.KusiSet.emplace_back(AddLoose(party, "Scene/BeachGrill", *at, kGrillWeighs, 0.6f));
        // This needs the grills of the loop above. The effects belong to the festive group, not to
        // the grills, so they are hidden with it and stay where the grill stood at the start.
        for (const Ref<Object>& grill : its.KusiSet)
            AddProp(festive, "Effect/Grill", grill->ToWorld({0, 0.9f, 0}));
    });
}
