/*
 * Turns a model into live objects below a root. PlantModel first makes all objects in the order of
 * the nodes, so that one index serves both lists, and the bones can refer to any of them. It then
 * goes through the nodes and adds colliders, renderers and notes to each. The dye materials met on
 * the way are gathered, shared between parts of equal colour, and at last listed on the root.
 * Meshes are moved out of the model, so it can be planted only once.
 */
#include "kit/models/ModelTree.h"

#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/render/MeshRenderer.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/models/Notes.h"

namespace {

std::vector<Object*> AddNodes(Object& root, const art::Model& model) {
    std::vector<Object*> objects{&root};
    // The root itself stands for node 0. A parent has to come before its children in the model, as
    // its object is looked up here by index.
    for (size_t i = 1; i < model.nodes.size(); ++i) {
        const art::Node& node = model.nodes[i];
        Object& object = objects[size_t(node.parent)]->AddChild(node.name, node.at, node.turn);
        object.SetLocalScale(node.by);
        object.SetActive(!node.hidden);
        objects.push_back(&object);
    }
    return objects;
}

// What is worn has its place on the head. Everything else stays where somebody puts it.
void PlaceRoot(Object& root, const art::Model& model) {
    if (!model.worn) return root.SetLocalScale(model.nodes[0].by);
    // The first three columns of the fit are the axes of the head's place. Their lengths become
    // the scale and their directions the rotation; the fourth column is the position.
    const Vec3 x = model.fit[0].Xyz(), y = model.fit[1].Xyz(), z = model.fit[2].Xyz();
    root.SetLocalPose(model.fit[3].Xyz(), RotationOf(Normalize(x), Normalize(y), Normalize(z)));
    root.SetLocalScale({Length(x), Length(y), Length(z)});
}

std::shared_ptr<const CollisionMesh> SurfaceOf(const art::Node& node) {
    art::Mesh all;
    // All three surfaces together make the solid form, glass included.
    for (const art::Mesh* mesh : {&node.plain, &node.dye, &node.clear}) all.Add(*mesh);
    return std::make_shared<CollisionMesh>(all);
}

Collider& AddShape(Object& object, const art::Collider& from, Vec3 center, const art::Node& node) {
    switch (from.kind) {
    case art::Collider::Ball:
        return object.Add<SphereCollider>([&](SphereCollider& ball) {
            ball.Center = center;
            ball.Radius = from.size.x;
        });
    case art::Collider::Pill:
        // A capsule can't be lower than its two round ends: with a radius of 0.5 a height of 1.2
        // is a capsule, while 0.6 becomes a disc.
        if (from.size.y < 2 * from.size.x) return AddDisc(object, center, from.size.x, from.size.y);
        return object.Add<CapsuleCollider>([&](CapsuleCollider& pill) {
            pill.Center = center;
            pill.Radius = from.size.x;
            pill.Height = from.size.y;
        });
    case art::Collider::Hull:
        return object.Add<MeshCollider>([&](MeshCollider& hull) { hull.Mesh = SurfaceOf(node); });
    case art::Collider::Box:
        break;
    }
    return object.Add<BoxCollider>([&](BoxCollider& box) {
        box.Center = center;
        box.Size = from.size;
    });
}

// Colliders lie along their object's axes, so one that is turned gets an object of its own.
void AddCollider(Object& object, const art::Collider& from, const art::Node& node) {
    // The added child already stands at the collider's place and turn, so the centre within it is
    // zero.
    Collider& collider =
        from.turn == Vec3{}
            ? AddShape(object, from, from.at, node)
            : AddShape(object.AddChild("Collider", from.at, from.turn), from, {}, node);
    collider.SetTrigger(from.zone);
}

// Bends a mesh towards other places of its vertices.
class Morph : public Shaper {
public:
    // A shape lists where vertices end up; what is kept is the way there from the mesh at rest.
    // Places and vertices are paired by index, so a shape must not have more places than the mesh
    // has vertices.
    Morph(const MeshData& mesh, const std::vector<art::BlendShape>& shapes) {
        for (const art::BlendShape& shape : shapes) {
            names_.push_back(shape.name);
            std::vector<Vec3>& way = ways_.emplace_back(shape.to);
            for (size_t i = 0; i < way.size(); ++i) way[i] -= mesh.vertices[i].pos;
        }
    }
    std::span<const std::string> Names() const override { return names_; }
    void Shape(std::span<const float> weights, MeshData& out) const override {
        // Weights are percentages: 50 moves a vertex half of its way, and several shapes add up.
        // There must be a weight for each shape, and one of zero costs no walk over the vertices.
        for (size_t shape = 0; shape < ways_.size(); ++shape)
            for (size_t i = 0; weights[shape] != 0 && i < out.vertices.size(); ++i)
                out.vertices[i].pos += ways_[shape][i] * (weights[shape] / 100);
    }

private:
    std::vector<std::string> names_;
    std::vector<std::vector<Vec3>> ways_; // from the mesh's vertices
};

struct Bones {
    std::vector<Ref<Object>> objects;
    std::vector<Mat4> toBones;
};

Bones BonesOf(const art::Model& model, const std::vector<Object*>& objects) {
    Bones bones;
    const std::vector<Mat4> places = model.World();
    for (int bone : model.bones) {
        bones.objects.emplace_back(objects[size_t(bone)]);
        // Leads from the space of the skinned node into that of the bone, both as they stand at
        // rest. A model without bones leaves both lists empty and never needs its skinned index
        // here.
        bones.toBones.push_back(Inverse(places[size_t(bone)]) * places[size_t(model.skinned)]);
    }
    return bones;
}

using Dyes = std::vector<std::shared_ptr<Material>>;

// Moves the mesh's one colour into a material. Parts of one colour share it.
std::shared_ptr<Material> TakeDye(MeshData& mesh, Dyes& dyes) {
    const Vec4 color{Channels(mesh.vertices[0].color), 1};
    for (Vertex& vertex : mesh.vertices) vertex.color = 0xffffff;
    for (const auto& known : dyes)
        if (known->Color("_Color").Xyz() == color.Xyz()) return known;
    dyes.push_back(std::make_shared<Material>("Dyed"));
    dyes.back()->Set("_Color", color);
    return dyes.back();
}

// Up to three renderers; a set-up of each runs before it is alive.
template <class T>
void AddMeshes(Object& object, art::Node& node, const ModelSurfaces& surfaces, Dyes& dyes,
               auto setUp) {
    // Rigid means neither bones nor shapes. Only such a mesh is tightened; with shapes, the
    // vertices must go on matching the places by index.
    const bool isRigid = std::is_same_v<T, MeshRenderer> && node.shapes.empty();
    const auto add = [&](art::Mesh& mesh, const std::shared_ptr<Material>& material, auto more) {
        isRigid ? mesh.Tighten() : mesh.Trim();
        object.Add<T>([&](T& renderer) {
            renderer.SetMesh(std::make_shared<MeshData>(std::move(mesh)));
            renderer.SetMaterial(material);
            setUp(renderer);
            more(renderer);
        });
    };
    // Reads the mesh from the renderer, so it has to run after SetMesh, when the node's own mesh
    // is already moved away. Shapes bend the plain surface only; dyed parts and glass get none.
    const auto shape = [&](T& renderer) {
        if (!node.shapes.empty())
            renderer.SetShaper(std::make_shared<Morph>(*renderer.Mesh(), node.shapes));
    };
    const auto nothing = [](T&) {};
    if (!node.plain.vertices.empty()) add(node.plain, surfaces.solid, shape);
    // TakeDye is done before add begins, so it still finds the vertices that add then moves away.
    if (!node.dye.vertices.empty()) add(node.dye, TakeDye(node.dye, dyes), nothing);
    if (!node.clear.vertices.empty()) add(node.clear, surfaces.glass, nothing);
}

} // namespace

Collider& AddDisc(Object& object, Vec3 center, float radius, float height) {
    art::Mesh mesh;
    // Half the height to each side, so the given centre is the middle of the disc.
    const Vec3 up{0, height / 2, 0};
    mesh.Rod(center - up, center + up, radius, radius, 20, false);
    return object.Add<MeshCollider>([&](MeshCollider& disc) {
        disc.Mesh = std::make_shared<CollisionMesh>(mesh);
        disc.Convex = true;
    });
}

std::vector<Object*> PlantModel(Object& root, art::Model& model, const ModelSurfaces& surfaces) {
    const std::vector<Object*> objects = AddNodes(root, model);
    PlaceRoot(root, model);
    const Bones bones = BonesOf(model, objects);
    Dyes dyes;
    for (size_t i = 0; i < objects.size(); ++i) {
        art::Node& node = model.nodes[i];
        // Colliders come before the renderers: a hull is made from the node's meshes, which
        // AddMeshes empties.
        for (const art::Collider& collider : node.colliders)
            AddCollider(*objects[i], collider, node);
        if (int(i) == model.skinned)
            AddMeshes<SkinnedMeshRenderer>(*objects[i], node, surfaces, dyes,
                                           [&](SkinnedMeshRenderer& renderer) {
                                               renderer.Bones = bones.objects;
                                               renderer.BindInverse = bones.toBones;
                                           });
        else
            AddMeshes<MeshRenderer>(*objects[i], node, surfaces, dyes, [](MeshRenderer&) {});
        if (!node.notes.empty())
            objects[i]->Add<Notes>([&](Notes& notes) { notes.Words = node.notes; });
    }
    if (!dyes.empty())
        root.Add<MaterialChangeColorInfo>([&](MaterialChangeColorInfo& info) {
            // The colours are read before the list is moved. Both lists keep one order, so a start
            // colour and its material share an index.
            for (const auto& dye : dyes) info.StartColor.push_back(dye->Color("_Color"));
            info.m_mate = std::move(dyes);
        });
    return objects;
}
