/*
 * Registers the festive lights as resources and puts up a switch post for each. The table gives a
 * feast its path, which is both the name its builder is registered under and the one its switch
 * asks for. Drawing waits until the builder runs: it collects the tree meshes near the feast,
 * draws the festival from them and puts its parts up under the root.
 */
#include "art/festive/Festivals.h"

#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/switches/SwitchPlaces.h"
#include "world/movers/AnimeRotate.h"
#include "world/movers/MaterialAnimation.h"
#include "world/switches/IlumiSwitchTrigger.h"

namespace {

constexpr struct Feast {
    const char *name, *path, *post;
    // Tells the switch what it switches; both sets of lights share one kind and differ by path.
    ActionSwitchType kind;
    art::Festival (*draw)(art::Foliage);
    Vec3 at;
    float yaw;
} kFeasts[] = {
    {"Park lights",
     "Illumi/NakayoshiPark",
     "Scene/SwitchLights",
     ActionSwitchType::Illumi,
     art::ParkLights,
     {-14.2f, 0, -62.2f},
     180},
    {"Avenue lights",
     "Illumi/SchoolAvenue",
     "Scene/SwitchLights",
     ActionSwitchType::Illumi,
     art::AvenueLights,
     {86.6f, 0, 14.6f},
     45},
    {"New Year",
     "Illumi/Syogatsu",
     "Scene/SwitchNewYear",
     ActionSwitchType::Syogatsu,
     art::NewYearAtTheShrine,
     {-8.9f, 0, -166.2f},
     135},
};

// Thousands of tiny shadows would only flicker.
MeshRenderer& AddLamps(Object& object, Models& models, art::Mesh mesh) {
    MeshRenderer& renderer = models.AddMesh(object, std::move(mesh));
    renderer.IsStatic = renderer.CastsShadow = false;
    return renderer;
}

// Gives one mesh a slowly changing colour. The material is made new for each call and shared by
// renderer and animation, so that meshes starting from different hues don't disturb each other.
void AddRainbow(Object& object, Models& models, art::Mesh mesh, float hue) {
    // Without vertices there is nothing to show, so neither renderer nor animation is added.
    if (mesh.vertices.empty()) return;
    const auto material = std::make_shared<Material>("Rainbow");
    AddLamps(object, models, std::move(mesh)).SetMaterial(material);
    object.Add<MaterialAnimation>([&](MaterialAnimation& colours) {
        colours._material = material;
        colours.Spd = 0.15f;
        colours.HSV_H = hue;
    });
}

void AddGlow(Object& to, const art::Festival::Glow& glow) {
    Object& lamp = to.AddChild("Glow", glow.at);
    // Colour, strength and reach come from the drawing; that it shines only at night is settled
    // here.
    Shine(lamp, glow.color, glow.strength, glow.reach).OnlyAtNight = true;
}

// Takes the festival by value because its meshes are moved out piece by piece; afterwards they are
// used up.
void PutUp(Object& root, Models& models, art::Festival festival) {
    AddLamps(root, models, std::move(festival.steady));
    // Starting hues are spread evenly: four meshes get 0, 0.25, 0.5 and 0.75. An empty mesh is
    // skipped but keeps its share, so the others' hues don't shift.
    for (size_t i = 0; i < festival.rainbow.size(); ++i)
        AddRainbow(root, models, std::move(festival.rainbow[i]),
                   float(i) / float(festival.rainbow.size()));
    // Each star gets an object of its own, since it turns about its own middle while the rest
    // stands still.
    for (art::Festival::TurningStar& from : festival.stars) {
        Object& star = root.AddChild("Star", from.at);
        AddLamps(star, models, std::move(from.mesh));
        star.Add<AnimeRotate>().speed = 0.3f;
    }
    for (const art::Festival::Prop& prop : festival.props)
        AddFixedProp(root, prop.path, prop.at, prop.yaw, prop.scale);
    for (const art::Festival::Glow& glow : festival.glows) AddGlow(root, glow);
}

// Collects the meshes of trees whose middle, by their bounds in the world, is less than 150 from
// the place. They are shared, not copied.
std::vector<std::shared_ptr<const MeshData>> MeshesNear(Vec3 at, const Object& trees) {
    constexpr float kNear = 150;
    std::vector<std::shared_ptr<const MeshData>> meshes;
    for (const MeshRenderer* wood : trees.GetAll<MeshRenderer>())
        if (Distance(wood->WorldBounds().Center(), at) < kNear) meshes.push_back(wood->Mesh());
    return meshes;
}

} // namespace

void AddFestivals(Object& to, const TownSite& site) {
    Models& models = site.content.models;
    // Kept as a Ref and copied into the builders, which need it after this function has ended.
    const Ref<Object> trees = site.town.Child("Trees");
    for (const Feast& feast : kFeasts) {
        // Feast may be held by reference because the table is static; the models must outlive the
        // builder. The trees are searched when it runs, not now.
        Game::Instance().resources.Register(feast.path, [&models, &feast, trees](Object& root) {
            PutUp(root, models, feast.draw(MeshesNear(feast.at, *trees)));
        });
        AddSwitchPost(to, feast.name, feast.post, feast.at, feast.yaw)
            .Add<IlumiSwitchTrigger>([&](IlumiSwitchTrigger& its) {
                its.rtype = feast.kind;
                its.ResourcePath = feast.path;
            });
    }
}
