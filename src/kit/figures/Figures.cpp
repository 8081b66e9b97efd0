/*
 * Builds people on a tree of objects and gives a standing figure another body or other meshes.
 * Build leads a Tailoring through its steps in a fixed order: tree and bones, body, head,
 * animator, face, and the colours last, as later steps look up nodes, bones and materials that
 * earlier ones left. The person is made twice, in their own detail and in detail 1, and both
 * versions are joined into meshes with a near and a far list. ChangeBody moves the objects of a
 * copied body over, while TakeMeshes leaves the objects and swaps what their renderers draw.
 */
#include "kit/figures/Figures.h"

#include "art/people/OpenDyes.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/figures/BodyRenderer.h"
#include "kit/figures/Face.h"

#include <algorithm>
#include <utility>

namespace {

using MeshRef = std::shared_ptr<const MeshData>;
using MaterialRef = std::shared_ptr<Material>;

constexpr float kSimpleFrom = 12; // metres from which nobody counts corners

// One mesh for near and far views.
MeshRef Joined(const art::Mesh& near, const art::Mesh& far, const Mat4& place = {}) {
    art::Mesh both;
    both.vertices.reserve(near.vertices.size() + far.vertices.size());
    // The copy's indices leave the list for both distances and go to that of one, or each version
    // would be drawn near and far alike.
    const auto add = [&](art::Mesh mesh, MeshData::Lod lod) {
        std::vector<uint32_t>& list = mesh.lists[lod];
        list = std::exchange(mesh.lists[MeshData::Both], {});
        both.Add(mesh, place);
    };
    add(near, MeshData::Near);
    add(far, MeshData::Far);
    return std::make_shared<MeshData>(std::move(both));
}

// On bones of its own: the first is the head's, then come those of the tresses.
art::Mesh LooseHair(const art::Figure& figure) {
    art::Mesh hair = figure.hair;
    for (Vertex& vertex : hair.vertices) vertex.skin = {};
    size_t first = 1;
    for (const art::Tress& tress : figure.tresses) {
        for (const uint32_t i : tress.vertices)
            hair.vertices[i].skin = tress.strand.SkinAt(hair.vertices[i].pos, first);
        // AddLongHair plants the tresses in this same order, so the numbers meet its bones: with
        // tresses of 3 and 4 bones, the first holds 1 to 3 and the second 4 to 7.
        first += tress.strand.Bones();
    }
    return hair;
}

// Below the renderer's first bone.
void PlantStrand(const art::Strand& strand, const Mat4& place, SkinnedMeshRenderer& renderer) {
    Object* above = renderer.Bones[0].Get();
    Vec3 before;
    for (size_t i = 0; i < strand.Bones(); ++i) {
        const Vec3 at = art::Apply(place, strand.joints[i]);
        // Children are placed from their parent, joints from the node: joints at heights 0, -2 and
        // -5 give steps of 0, -2 and -3.
        above = &above->AddChild(art::kSwayBone, at - std::exchange(before, at));
        renderer.Bones.emplace_back(above);
        // No bone is turned at rest, so moving back by its place undoes it entirely.
        renderer.BindInverse.push_back(Mat4::Translation(-at));
    }
    above->AddChild(art::kSwayEnd, art::Apply(place, strand.joints.back()) - before);
}

// The chains of bones that cloth hangs on.
std::vector<Ref<Object>> PlantFolds(Object& root, const art::Figure& figure) {
    std::vector<Ref<Object>> folds;
    for (const art::Drape& drape : figure.drapes) {
        Object* above = root.Below(art::kBoneName[drape.holder]);
        Vec3 before = figure.skeleton.rest[drape.holder];
        Quat turn = Turned({0, drape.facing, 0});
        for (size_t i = 0; i < drape.strand.Bones(); ++i) {
            const Vec3 way = drape.strand.joints[i] - std::exchange(before, drape.strand.joints[i]);
            // The first fold is placed in its holder's space. The later ones hang under a turned
            // object, so their way has to be turned back or the chain would leave the cloth.
            above = &above->AddChild(art::kFold, i ? Inverse(turn) * way : way);
            if (!i) above->SetLocalRotation(turn);
            folds.emplace_back(above);
        }
        above->AddChild(art::kFold, Inverse(turn) * (drape.strand.joints.back() - before));
    }
    return folds;
}

// Bones numbered from kSkinBones on are folds. Just the first bone of a vertex is looked at, so
// one that hangs on a fold has to name it there.
bool HangsOnFolds(const art::Mesh& mesh) {
    return std::ranges::any_of(
        mesh.vertices, [](const Vertex& vertex) { return vertex.skin.bone[0] >= art::kSkinBones; });
}

// One mesh for all that does not sway. They lie in the same space, and each knows its bones.
void Combine(art::Figure& figure) {
    std::vector parts{&figure.skirt,   &figure.extra, &figure.hat,      &figure.ownMask,
                      &figure.glasses, &figure.mask,  &figure.accessory};
    if (figure.tresses.empty()) parts.push_back(&figure.hair);
    // The parts are left empty, and that is how Equip and DressHead know later that there is
    // nothing to add for them.
    for (art::Mesh* part : parts) figure.body.Add(std::exchange(*part, {}), {});
}

size_t BonesOf(const MeshRenderer& part) {
    const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&part);
    return skinned ? skinned->Bones.size() : 0;
}

// The part of that figure which shows the same; a node may have several.
MeshRenderer* Counterpart(const MeshRenderer& part, Object& figure) {
    const Object* node = figure.Below(part.object->name);
    if (!node) return nullptr;
    const auto ones = part.object->GetAll<MeshRenderer>(), others = node->GetAll<MeshRenderer>();
    // Where the person is not female, the skirt is the second renderer on the node Body, so it has
    // index 1 here and is matched with the second over there.
    const size_t index = size_t(std::ranges::find(ones, &part) - ones.begin());
    return index < others.size() ? others[index] : nullptr;
}

// Puts one person's meshes onto the tree that the game expects.
class Tailoring {
public:
    // The person must outlive this object, and the wardrobe must know the outfit, for the search
    // result is used at once. Members are made in the order of their declaration: Open changes
    // near_ and far_, and Dyed needs material_ and dyed_ before clothes_ can be had.
    Tailoring(Object& root, const art::Wardrobe& wardrobe, const art::Person& person,
              MaterialRef material, Figures::Wearer wearer)
        : root_(root), person_(person), near_(art::BuildFigure(wardrobe, person)),
          far_(art::BuildFigure(wardrobe, Far(person))),
          isCast_(wardrobe.FindOutfit(person.outfit)->dip > 0),
          neverChanges_(isCast_ || wearer == Figures::Wearer::NeverChanges), dyes_(Open(wardrobe)),
          material_(std::move(material)), clothes_(Dyed(root, dyes_.clothes)),
          skeleton_(std::make_shared<art::Skeleton>(near_.skeleton)),
          drapes_(std::make_shared<std::vector<art::Drape>>(near_.drapes)) {}

    const art::Figure& Near() const { return near_; }
    void PlantTree();
    MeshRenderer& DressBody();
    void DressHead();
    void AddFace(Animator& animator);
    void ListColors(); // once everything is there

private:
    static art::Person Far(art::Person person) {
        person.detail = 1;
        return person;
    }
    art::Dyes Open(const art::Wardrobe& wardrobe) {
        if (neverChanges_) {
            Combine(near_);
            Combine(far_);
            return {};
        }
        art::OpenDyes(wardrobe, Far(person_), far_);
        return art::OpenDyes(wardrobe, person_, near_);
    }
    MaterialRef Dyed(Object& owner, std::span<const Color> colors);
    void Equip(Object& node, art::Mesh art::Figure::*part); // it follows the body's bones
    void Wear(Object& node, art::Mesh art::Figure::*part, const MaterialRef& material);
    void AddLongHair(Object& node, const Mat4& place, const MaterialRef& material);
    MeshRenderer& AddFacePart(const char* node, const art::Mesh& mesh, FaceShaper::Part part);
    // Meshes are made in the root's space; this takes them to the node's, scale and all.
    Mat4 ToNode(const Object& node) const { return Inverse(node.Matrix()) * root_.Matrix(); }

    Object& root_;
    const art::Person& person_;
    art::Figure near_, far_;
    const bool isCast_; // in bronze or plaster, and so is the face
    const bool neverChanges_;
    const art::Dyes dyes_;
    const MaterialRef material_;
    std::vector<std::pair<Object*, MaterialRef>> dyed_; // whose colours a player may change
    const MaterialRef clothes_;
    const std::shared_ptr<const art::Skeleton> skeleton_;
    const std::shared_ptr<const std::vector<art::Drape>> drapes_;
    std::vector<Ref<Object>> bones_, folds_;
    std::vector<Mat4> toBones_;
};

void Tailoring::PlantTree() {
    std::vector<Object*> nodes;
    for (const art::TreeNode& node : art::TreeOf(person_, near_)) {
        // Parents have to come before their children in the list; a negative parent means the
        // root.
        Object& above = node.parent < 0 ? root_ : *nodes[size_t(node.parent)];
        nodes.push_back(&above.AddChild(node.name, node.at));
        nodes.back()->SetLocalScale(Vec3{node.scale});
    }
    // In the order of art::Bone, so bones_ and toBones_ agree by index with each other and with
    // the skeleton.
    for (size_t bone = 0; bone < art::BoneCount; ++bone) {
        bones_.emplace_back(root_.Below(art::kBoneName[bone]));
        toBones_.push_back(Mat4::Translation(-skeleton_->rest[bone]));
    }
    folds_ = PlantFolds(root_, near_);
}

MaterialRef Tailoring::Dyed(Object& owner, std::span<const Color> colors) {
    // A copy, so a new dye here does not recolour whoever uses material_. The material must have a
    // slot for every colour passed.
    const auto material = std::make_shared<Material>(*material_);
    for (size_t i = 0; i < colors.size(); ++i) {
        material->dyes[i] = std::make_shared<Material>("Dye");
        material->dyes[i]->Set("_Color", Vec4{Channels(colors[i]), 1});
    }
    dyed_.emplace_back(&owner, material);
    return material;
}

void Tailoring::Equip(Object& node, art::Mesh art::Figure::*part) {
    if ((near_.*part).vertices.empty()) return;
    node.Add<BodyRenderer>([&](BodyRenderer& renderer) {
        renderer.Skeleton = skeleton_;
        renderer.Bones = bones_;
        renderer.BindInverse = toBones_;
        if (HangsOnFolds(near_.*part)) {
            renderer.Drapes = drapes_;
            renderer.Folds = folds_;
        }
        renderer.NearDistance = kSimpleFrom;
        renderer.SetMesh(Joined(near_.*part, far_.*part));
        renderer.SetMaterial(clothes_);
    });
}

MeshRenderer& Tailoring::DressBody() {
    Object& body = *root_.Below("Body");
    Equip(body, &art::Figure::body);
    Equip(person_.female ? *root_.Below("Skirt") : body, &art::Figure::skirt);
    // Tested before Equip does, so that no bare BodyAcce node arises: ListColors looks for it by
    // name.
    if (!near_.extra.vertices.empty()) Equip(body.AddChild("BodyAcce"), &art::Figure::extra);
    return *body.Get<MeshRenderer>();
}

void Tailoring::AddLongHair(Object& node, const Mat4& place, const MaterialRef& material) {
    node.Add<SkinnedMeshRenderer>([&](SkinnedMeshRenderer& renderer) {
        // Bone 0 is the node itself, with nothing to undo as the mesh is already in its space.
        // Near and far share these bones, so the tresses of both must have as many.
        renderer.Bones = {node};
        renderer.BindInverse = {Mat4{}};
        for (const art::Tress& tress : near_.tresses) PlantStrand(tress.strand, place, renderer);
        renderer.NearDistance = kSimpleFrom;
        renderer.SetMesh(Joined(LooseHair(near_), LooseHair(far_), place));
        renderer.SetMaterial(material);
    });
}

void Tailoring::Wear(Object& node, art::Mesh art::Figure::*part, const MaterialRef& material) {
    node.Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.NearDistance = kSimpleFrom;
        renderer.SetMesh(Joined(near_.*part, far_.*part, ToNode(node)));
        renderer.SetMaterial(material);
    });
}

void Tailoring::DressHead() {
    Object& node = *root_.Below("Hair_hnum0");
    if (!neverChanges_ || !near_.hair.vertices.empty()) { // a hat may go, and it shows
        const MaterialRef material = neverChanges_ ? material_ : Dyed(node, {&dyes_.hair, 1});
        if (near_.tresses.empty())
            Wear(node, &art::Figure::hair, material);
        else
            AddLongHair(node, ToNode(node), material);
    }
    constexpr struct {
        const char* name;
        art::Mesh art::Figure::*mesh;
        int dye; // none: the outfit's
    } kWorn[] = {{"HairAcce", &art::Figure::hat, -1},
                 {"FaceMask", &art::Figure::ownMask, -1},
                 {"Glasses", &art::Figure::glasses, 0},
                 {"Mask", &art::Figure::mask, 1},
                 {"Accessory", &art::Figure::accessory, 2}};
    for (const auto& [name, mesh, dye] : kWorn) {
        if ((near_.*mesh).vertices.empty()) continue;
        Object& thing = node.AddChild(name);
        // The index is held at 0 for what takes the outfit's dyes, and the colour is then not
        // used. Glasses get a dyed copy if worn[0] has a colour, else the shared material.
        const std::span<const Color> color(&dyes_.worn[size_t(std::max(dye, 0))], 1);
        Wear(thing, mesh, dye < 0 ? clothes_ : color[0] ? Dyed(thing, color) : material_);
    }
}

void Tailoring::ListColors() {
    for (const auto& [owner, material] : dyed_)
        owner->Add<MaterialChangeColorInfo>([&](MaterialChangeColorInfo& info) {
            info.MakeInstance = true;
            for (const MaterialRef& dye : material->dyes) {
                // Empty slots are passed over in both lists at once, so that m_mate and StartColor
                // still match by index.
                if (!dye) continue;
                info.m_mate.push_back(dye);
                info.StartColor.push_back(dye->Color("_Color"));
            }
        });
    // The constructor lists the root in dyed_ when it makes clothes_, for whoever never changes
    // too, so the loop has given it this component.
    auto& outfit = *root_.Get<MaterialChangeColorInfo>();
    outfit.HairAcce = root_.Below("HairAcce");
    outfit.Mask = root_.Below("FaceMask");
    outfit.BodyAcce = root_.Below("BodyAcce");
}

MeshRenderer& Tailoring::AddFacePart(const char* name, const art::Mesh& mesh,
                                     FaceShaper::Part part) {
    Object& node = *root_.Below(name);
    const Mat4 place = ToNode(node);
    art::Mesh placed;
    placed.Add(mesh, place);
    return node.Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.SetMesh(std::make_shared<MeshData>(std::move(placed)));
        renderer.SetMaterial(material_);
        renderer.CastsShadow = false; // it would fall on the skull right behind
        if (isCast_) return;
        // The same place as for the mesh above, or the face would jump once it is reshaped.
        renderer.SetShaper(std::make_shared<FaceShaper>(part, person_, near_, place));
        const std::vector<float> weights = FaceShaper::WeightsOf(part, person_.mood);
        for (size_t i = 0; i < weights.size(); ++i) renderer.SetShape(i, weights[i]);
    });
}

void Tailoring::AddFace(Animator& animator) {
    if (near_.face.vertices.empty()) return;
    MeshRenderer& skin = AddFacePart("face", near_.face, FaceShaper::Part::Face);
    MeshRenderer& pupils = AddFacePart("pupil", near_.pupil, FaceShaper::Part::Pupils);
    // Cast figures have no shaper, and so no Face: theirs keeps the form it was built with.
    if (!skin.GetShaper()) return;
    root_.Add<Face>([&](Face& face) {
        face.Skin = skin;
        face.Pupils = pupils;
        face.Mover = animator;
    });
}

} // namespace

Figures::Figures()
    : wardrobe(DataPath("people")), material_(std::make_shared<Material>("Person")) {}

void Figures::Register(Resources& resources, std::string path, const art::Person& person) {
    resources.Register(std::move(path), [this, person](Object& root) { Build(root, person); });
}

void Figures::Build(Object& root, const art::Person& person, Wearer wearer) {
    Tailoring tailoring(root, wardrobe, person, material_, wearer);
    tailoring.PlantTree();
    MeshRenderer& body = tailoring.DressBody();
    tailoring.DressHead();
    const art::Figure& figure = tailoring.Near();
    Animator& animator = root.Add<Animator>([&](Animator& made) {
        // Head against body, and that against kBigHead, so 1 means a head as big for its body as
        // kBigHead says.
        made.States = states.For(figure.headScale / figure.scale / art::kBigHead);
        made.BodySize = figure.scale;
        made.Body = body;
    });
    animator.Bind();
    animator.Play("idle");
    tailoring.AddFace(animator);
    tailoring.ListColors();
}

void Figures::ChangeBody(Object& figure, const Object& other) {
    Object& body = Game::Instance().world.Copy(other, {.parent = &figure});
    // Renderers refer to bones, so Mesh and root must come from the same copy. The old one goes
    // before the new arrives, and no name is there twice.
    for (const char* part : {"Mesh", "root"}) {
        if (Object* old = figure.Child(part)) old->DestroyNow();
        if (Object* fresh = body.Child(part)) fresh->SetParent(&figure, Keep::Local);
    }
    Animator& animator = *figure.Get<Animator>();
    animator.Adopt(*body.Get<Animator>());
    if (const Face* its = body.Get<Face>()) {
        Face* face = figure.Get<Face>();
        if (!face) face = &figure.Add<Face>();
        face->Skin = its->Skin;
        face->Pupils = its->Pupils;
        face->Mover = animator;
    }
    if (const auto* its = body.Get<MaterialChangeColorInfo>()) {
        auto* colors = figure.Get<MaterialChangeColorInfo>();
        if (!colors) colors = &figure.Add<MaterialChangeColorInfo>();
        // Just the ColorList part is taken over; the rest of the component stays as it is.
        colors->ColorList::operator=(*its);
    }
    // By now the copy has given away what is needed. Listeners are called after it is gone and
    // find one body.
    body.DestroyNow();
    figure.Call("BodyChanged"); // for those who know its bones
}

void Figures::TakeMeshes(Object& figure, const Object& other) {
    for (const MeshRenderer* fresh : other.GetAllBelow<MeshRenderer>(Among::All)) {
        MeshRenderer* const own = Counterpart(*fresh, figure);
        // Only the count of bones is compared, so their order has to agree already: the vertices
        // of the new mesh go by number. Materials stay the figure's own.
        if (!own || BonesOf(*own) != BonesOf(*fresh)) continue;
        own->SetMesh(fresh->Mesh());
        if (fresh->GetShaper()) FaceShaper::Replace(*own, fresh->GetShaper());
    }
}
