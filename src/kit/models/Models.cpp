/*
 * Registers a builder for each prop, machine and worn thing under its path, and builds the model
 * when such a path is asked for. Build paints labels, chooses the animation states, plants the
 * tree of objects and sets an animator going if there are states. Materials, the label texture and
 * the shared clips live in Parts and serve all models. The registered builders hold on to this
 * object, so it must outlive their use.
 */
#include "kit/models/Models.h"

#include "art/machines/Machines.h"
#include "art/props/PropBook.h"
#include "art/shapes/Labels.h"
#include "engine/Data.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/render/Fonts.h"
#include "engine/render/MeshRenderer.h"
#include "kit/figures/Figures.h"
#include "kit/models/BodyStates.h"
#include "kit/models/ModelTree.h"
#include "kit/models/MotionStates.h"
#include "kit/models/ShapePlayer.h"
#include "kit/models/UprightStates.h"

struct Models::Parts {
    explicit Parts(Figures& figures)
        : wardrobe(figures.wardrobe), props(ReadData("props.txt")),
          labels(FindFont(), words->rgba), motion{figures.states.Clips(), figures.states.Rows(),
                                                  figures.states.For(1)} {
        words->width = words->height = art::LabelSheet::kSize;
        surfaces.solid->Set("_MainTex", words);
    }

    const art::Wardrobe& wardrobe;
    const art::PropBook props;
    // Has to stay above labels: members are made in the order of their declaration, and the sheet
    // is given this texture's pixels.
    const std::shared_ptr<TextureData> words = std::make_shared<TextureData>();
    art::LabelSheet labels;
    const SharedMotion motion;
    const ModelSurfaces surfaces{std::make_shared<Material>("Model"),
                                 std::make_shared<Material>("Glass", Look::Glass)};
    std::map<Look, std::shared_ptr<Material>> plain; // of meshes that scenes draw
    std::map<std::string, Avatar> upright;           // by path
};

Models::Models(Figures& figures) : parts_(std::make_unique<Parts>(figures)) {}
Models::~Models() = default;

void Models::Register(Resources& resources, AddParts toProps) {
    const auto add = [&](const std::string& path, auto make) {
        // The maker is kept and called at each build, because planting empties a model and the
        // next object needs a fresh one.
        resources.Register(path, [this, make](Object& root) { Build(root, make()); });
    };
    const art::PropBook& props = parts_->props;
    const art::Wardrobe& wardrobe = parts_->wardrobe;
    for (const std::string& path : props.Paths())
        resources.Register(path, [=, this](Object& root) {
            Build(root, parts_->props.Build(path));
            // Runs after Build, so it finds the objects, colliders and renderers of the prop in
            // place.
            if (toProps) toProps(root);
        });
    for (const art::Machine& machine : art::Machines())
        add(machine.path, [&] { return art::BuildMachine(machine.path, &wardrobe); });
    for (const std::string& path : wardrobe.things.Keys())
        add(path, [&, path] { return art::BuildWorn(wardrobe, path); });
}

void Models::Build(Object& root, art::Model model) {
    // Labels and states are worked out while the model still has its meshes; PlantModel moves them
    // out.
    if (parts_->labels.Paint(model)) ++parts_->words->version;
    Avatar avatar = BodyAvatar(model, parts_->motion);
    // Shared clips come first. A model's own motions count only if BodyAvatar found no states for
    // its body.
    if (!avatar.States && !model.motions.empty())
        avatar.States = MotionStates(model, parts_->motion.rows);
    const std::vector<Object*> nodes = PlantModel(root, model, parts_->surfaces);
    if (!avatar.States) return;
    Animator& animator = root.Add<Animator>([&](Animator& made) {
        // Assigns only the Avatar part of the animator and leaves the rest of it as it was made.
        made.Avatar::operator=(avatar);
        if (model.skinned >= 0) made.Body = nodes[size_t(model.skinned)]->Get<MeshRenderer>();
    });
    animator.Bind();
    // Whatever lives breathes. Machines wait to be started.
    for (const char* rest : {"idle", "Idle"})
        if (avatar.States->Find(rest)) animator.Play(rest);
    for (size_t i = 0; i < nodes.size(); ++i)
        if (!model.nodes[i].shapes.empty())
            nodes[i]->Add<ShapePlayer>([&](ShapePlayer& player) { player.Mover = animator; });
}

const Avatar& Models::UprightAvatar(const std::string& path) {
    // Each path is built once, and an empty avatar is remembered like any other. The answer stays
    // valid while further paths are added, since a map doesn't move its entries.
    const auto [known, isNew] = parts_->upright.try_emplace(path);
    if (isNew)
        known->second = ::UprightAvatar(art::BuildMachine(path, &parts_->wardrobe), parts_->motion);
    return known->second;
}

MeshRenderer& Models::AddMesh(Object& object, art::Mesh mesh, Look look) {
    // One material for each look, made when first needed: the reference is to the place in the
    // map, so filling it here also keeps it for the next mesh.
    std::shared_ptr<Material>& material = parts_->plain[look];
    if (!material) material = std::make_shared<Material>("Scenery", look);
    mesh.Tighten();
    return object.Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.IsStatic = true;
        renderer.SetMesh(std::make_shared<MeshData>(std::move(mesh)));
        renderer.SetMaterial(material);
    });
}

MeshRenderer& Models::AddSolidMesh(Object& object, art::Mesh mesh, Look look) {
    MeshRenderer& renderer = AddMesh(object, std::move(mesh), look);
    object.Add<MeshCollider>([&](MeshCollider& collider) {
        // Taken from the renderer because the mesh given to this method has been moved away. What
        // is touched is thus the same surface that is seen.
        collider.Mesh = std::make_shared<CollisionMesh>(*renderer.Mesh());
    });
    return renderer;
}
