/*
 * Checks that the registered models, among them props, machines and worn things, become objects
 * just as the art draws them. Most tests copy a template by its path, play a state at a fixed
 * share of its clip and compare places, shapes or materials with what the art's own functions
 * give. Others look at what copies share, how long templates take to make and what is logged.
 * Animals are tried both on all fours and upright, where an avatar lets them play the states of
 * people.
 */
#include "kit/models/Models.h"

#include "CpuTime.h"
#include "art/machines/Machines.h"
#include "art/motion/BeastRig.h"
#include "art/props/PropBook.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Slide.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/figures/Figures.h"
#include "kit/figures/Gait.h"
#include "kit/models/Notes.h"

#include <map>

namespace {

class ModelsTest : public testing::Test {
protected:
    ModelsTest() {
        // The log is shared by the whole program, so it is emptied before Register; the tests that
        // count warnings and errors then see only their own.
        ForgetLog();
        models.Register(game.resources);
    }
    // The path must be a known one, since the result of Find is not checked.
    Object& Copy(const std::string& path) { return game.world.Copy(*game.resources.Find(path)); }

    // Everything that has a path, as the art draws it.
    std::map<std::string, art::Model> Drawn() const {
        // Gathers from three sources: the book of props, the machines and the wardrobe. It is
        // keyed by path, so a path found in two of them would count once.
        std::map<std::string, art::Model> all;
        const art::PropBook props(ReadData("props.txt"));
        for (const std::string& path : props.Paths()) all[path] = props.Build(path);
        for (const art::Machine& machine : art::Machines())
            all[machine.path] = art::BuildMachine(machine.path, &figures.wardrobe);
        for (const std::string& path : figures.wardrobe.things.Keys())
            all[path] = art::BuildWorn(figures.wardrobe, path);
        return all;
    }

    // Members are made from the top down and destroyed from the bottom up: `figures` has to exist
    // before `models`, which is built on it, and outlives it.
    Game game;
    Figures figures;
    Models models{figures};
};

struct Count {
    size_t colliders = 0, triggers = 0;
    void Add(const Object& object) {
        for (const Collider* collider : object.GetAll<Collider>()) {
            ++colliders;
            triggers += collider->IsTrigger();
        }
    }
};

// Compares one object with one node of the model, then calls itself for the children. The nodes
// lie in a flat list in which each names its parent by index, and a parent stands before its
// children, so the search can begin at `at + 1`.
void ExpectSame(Object& object, const art::Model& model, size_t at) {
    const art::Node& node = model.nodes[at];
    SCOPED_TRACE(node.name);
    // The sum of triangles becomes true when any of the three meshes has some. A node without
    // triangles must have no MeshRenderer at all.
    const bool isSeen = node.plain.Triangles() + node.dye.Triangles() + node.clear.Triangles();
    EXPECT_EQ(object.IsOwnActive(), !node.hidden);
    EXPECT_EQ(object.Get<MeshRenderer>() != nullptr, isSeen);
    EXPECT_EQ(object.Get<Notes>() != nullptr, !node.notes.empty());

    Count made;
    made.Add(object);
    std::vector<Object*> children;
    // Children named "Collider" are no nodes of the art. They carry further colliders of this
    // node, so they are added to its count and kept out of the list of children.
    for (const auto& child : object.Children())
        child->name == "Collider" ? made.Add(*child) : children.push_back(child.get());
    EXPECT_EQ(made.colliders, node.colliders.size());
    EXPECT_EQ(made.triggers,
              size_t(std::ranges::count(node.colliders, true, &art::Collider::zone)));

    // `next` steps through the real children in the order of the nodes, so a missing, surplus or
    // misplaced child shows up.
    size_t next = 0;
    for (size_t i = at + 1; i < model.nodes.size(); ++i) {
        if (model.nodes[i].parent != int(at)) continue;
        ASSERT_LT(next, children.size()) << "lacks " << model.nodes[i].name;
        EXPECT_EQ(children[next]->name, model.nodes[i].name);
        ExpectSame(*children[next++], model, i);
    }
    EXPECT_EQ(next, children.size());
}

} // namespace

TEST_F(ModelsTest, EveryPathGivesWhatTheArtDraws) {
    const std::map<std::string, art::Model> drawn = Drawn();
    EXPECT_GT(drawn.size(), 450u);
    // Equal numbers here and a hit for each drawn path below mean that nothing is registered
    // beyond what the art draws.
    EXPECT_EQ(game.resources.Paths().size(), drawn.size());
    for (const auto& [path, model] : drawn) {
        SCOPED_TRACE(path);
        Object* made = game.resources.Find(path);
        ASSERT_TRUE(made);
        ExpectSame(*made, model, 0);
    }
    EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0);
}

TEST_F(ModelsTest, NoTemplateHoldsUpAFrame) {
    constexpr double kMost = 16 * kSlack; // half of a frame at 30 a second
    std::map<std::string, double> least;
    const auto isSlow = [](const auto& one) { return one.second >= kMost; };
    // A busy computer has quiet moments: what is slow there as well is slow.
    for (int round = 0; round < 3 || (round < 12 && std::ranges::any_of(least, isSlow)); ++round) {
        // Fresh Resources have no templates yet, so Find has to make each one again and its time
        // can be measured anew.
        Resources resources(game.world);
        models.Register(resources);
        for (const std::string& path : resources.Paths()) {
            const double start = CpuMilliseconds();
            resources.Find(path);
            const double taken = CpuMilliseconds() - start;
            // The first round puts its time in, later ones leave the entry and lower it: times of
            // 20, 9 and 12 ms give 9. At least three rounds are run, and up to twelve while some
            // path is still too slow.
            const auto known = least.try_emplace(path, taken).first;
            known->second = std::min(known->second, taken);
        }
    }
    // The rides take 4 to 9 ms, by the computer and its load.
    for (const auto& [path, taken] : least) EXPECT_LT(taken, kMost) << path;
}

TEST_F(ModelsTest, UnknownPathsAreToldOnce) {
    EXPECT_FALSE(game.resources.Find("Obj/NoSuchThing"));
    EXPECT_FALSE(game.resources.Find("Obj/NoSuchThing"));
    // The second failure must stay silent, or something that asks in every frame would flood the
    // log.
    EXPECT_EQ(LogTotal().warnings, 1);
}

TEST_F(ModelsTest, CopiesShareMeshesButNotDyes) {
    Object &red = Copy("Scene/Syuriken"), &other = Copy("Scene/Syuriken");
    // Both copies list their renderers in the same order, so parts with the same index belong
    // together.
    const auto parts = red.GetAllBelow<MeshRenderer>(), others = other.GetAllBelow<MeshRenderer>();
    ASSERT_EQ(parts.size(), 2u);
    ASSERT_EQ(others.size(), 2u);
    Dye(red, 0xff0000);
    int dyed = 0;
    for (size_t i = 0; i < parts.size(); ++i) {
        EXPECT_EQ(parts[i]->Mesh(), others[i]->Mesh());
        const Vec4 own = parts[i]->SharedMaterial()->Color("_Color"),
                   before = others[i]->SharedMaterial()->Color("_Color");
        // Counts a part when it is pure red while its twin still has some green, which shows that
        // the dye did not reach the other copy. Only one of the two parts takes a dye.
        dyed += own.x == 1 && own.y == 0 && before.y > 0;
    }
    EXPECT_EQ(dyed, 1);
}

TEST_F(ModelsTest, WordsShareOneTexture) {
    const auto wordsOf = [&](const char* path) {
        const Object* thing = game.resources.Find(path);
        return thing->Get<MeshRenderer>()->SharedMaterial()->Texture("_MainTex");
    };
    const auto words = wordsOf("Scene/PistolBullet");
    ASSERT_TRUE(words);
    // Must be read before the second path is looked up: making that template writes further words
    // into the same texture, which raises its version.
    const uint32_t before = words->version;
    EXPECT_EQ(wordsOf("Scene/RocketLauncherBullet"), words);
    EXPECT_GT(words->version, before);
}

TEST_F(ModelsTest, WornThingsSitOnTheHead) {
    figures.Register(game.resources, "somebody", {});
    Object& head = *Copy("somebody").Below("head");
    Object& glasses =
        game.world.Copy(*game.resources.Find("Glasses/Megane_Maru"), {.parent = &head});
    const Bounds bounds = glasses.Get<MeshRenderer>()->WorldBounds();
    // The offset is in the world's axes and fits only because the person stands unturned.
    const Vec3 eyes = head.Position() + Vec3{0, 0.05f, 0.1f};
    EXPECT_LT(Distance(bounds.Center(), eyes), 0.05f);
    EXPECT_NEAR(bounds.Size().x, 0.3f, 0.08f);
}

TEST_F(ModelsTest, MotionsMoveObjectsAsTheArtMeansThem) {
    // The state that the Animator knows and the motion in the art may differ in name, as
    // "AnkouAI.Walk" and "Walk" do.
    const struct {
        const char *path, *state, *motion;
    } cases[] = {{"Scene/Chicken", "walk", "walk"},
                 {"Scene/BigWheel", "turn", "turn"},
                 {"Scene/Ankou", "AnkouAI.Walk", "Walk"},
                 {"Scene/JetPack", "fly", "fly"}};
    for (const auto& [path, state, name] : cases) {
        SCOPED_TRACE(path);
        Object& object = Copy(path);
        ASSERT_TRUE(object.Get<Animator>()->Play(state, 0.3f));
        // A step of no length applies the pose without moving on, so it stays at the share of 0.3
        // that the art is asked for.
        game.Advance(0);
        const art::Model model = art::BuildMachine(path);
        const art::Model::Pose pose =
            model.PoseAt(*std::ranges::find(model.motions, name, &art::Motion::name), 0.3f);
        const std::vector<Mat4> places = model.World(&pose);
        for (size_t i = 1; i < places.size(); ++i) {
            const std::string& node = model.nodes[i].name;
            // Below looks for a name, so with two nodes of the same name it could find the wrong
            // one.
            if (std::ranges::count(model.nodes, node, &art::Node::name) > 1) continue;
            // A point away from every axis, so that a wrong turn or scale moves it too.
            const Vec3 tip{0.1f, 0.2f, 0.3f};
            EXPECT_LT(Distance(object.Below(node)->ToWorld(tip), art::Apply(places[i], tip)),
                      0.001f)
                << node;
        }
    }
}

TEST_F(ModelsTest, AnimalsPlayTheClipsOfAllAnimals) {
    const art::BeastRig rig(art::BuildMachine("Scene/Kitten_Mikan"));
    Object& cat = Copy("Scene/Kitten_Mikan");
    ASSERT_TRUE(cat.Get<Animator>()->Play("walk", 0.25f));
    game.Advance(0);
    // The clip belongs to no single animal; the rig fits it to the cat's own build, and her bones
    // must land on the same joints.
    const auto joints = rig.Joints(*figures.states.Clips()->Find("animal-walk"), 0.25f);
    for (size_t bone = 0; bone < art::BeastBones; ++bone)
        EXPECT_LT(Distance(cat.Below(art::kBeastBoneName[bone])->Position(), joints[bone][3].Xyz()),
                  0.003f)
            << art::kBeastBoneName[bone];
}

TEST_F(ModelsTest, AnimalsWalkWithoutSliding) {
    game.world.Add("camera", {0, 1, -9}).Add<Camera>();
    for (const char* path : {"Scene/Kitten_Mikan", "Animal/Blitz"})
        for (const float pace : {0.8f, 5.f})
            for (const bool isUpright : {false, true}) {
                Object& animal = Copy(path);
                Animator& animator = *animal.Get<Animator>();
                if (isUpright) animator.SetAvatar(models.UprightAvatar(path));
                if (isUpright) animator.Play("idle");
                animal.Add<Gait>();
                // Pace is counted in leg heights per second, so small and large animals get the
                // same gait. With the leg's top at 0.3, a pace of 5 gives a speed of 1.5 and
                // allows a slide of 0.18.
                const float speed = pace * animal.Below("leg_b.L")->Position().y;
                const float slide = SlideOf("foot_b.L", animal, speed);
                EXPECT_EQ(animator.State(), pace < 2 ? "walk" : isUpright ? "sprint" : "run");
                EXPECT_NEAR(slide, 0, 0.12f * speed) << path << isUpright;
                animal.DestroyNow();
            }
}

TEST_F(ModelsTest, AnimalsStandUpAndDoWhatPeopleDo) {
    const struct {
        const char* state;
        // False for sitting and lying, where only the hips are checked for not sinking into the
        // ground.
        bool stands;
    } kCases[] = {{"idle", true},     {"walk", true},    {"Dancing", true},
                  {"greet_02", true}, {"sit_04", false}, {"bed_01", false}};
    for (const char* path : {"Scene/Kitten_Mikan", "Scene/Dog", "Animal/Blitz", "Scene/Cow",
                             "Scene/Pig", "Scene/SheepBaby"}) {
        Object& animal = Copy(path);
        Animator& animator = *animal.Get<Animator>();
        // Works only after SetAvatar: on all fours the animal has no human bones, and Bone gives
        // null.
        const auto height = [&](HumanBone bone) { return animator.Bone(bone)->Position().y; };
        EXPECT_FALSE(animator.Bone(HumanBone::Head));
        // Both heights are taken on all fours, before the avatar changes the pose, and serve as
        // the measure for all that follows.
        const float ankle = animal.Below("foot_b.L")->Position().y;
        const float legs = animal.Below("leg_b.L")->Position().y;
        animator.SetAvatar(models.UprightAvatar(path));
        game.Advance(1); // it gets up
        for (const auto& [state, stands] : kCases)
            for (const float share : {0.f, 0.3f, 0.6f}) {
                SCOPED_TRACE(std::string(path) + ' ' + state);
                ASSERT_TRUE(animator.Play(state, share));
                game.Advance(0);
                EXPECT_GT(height(HumanBone::Hips), 0.1f * legs) << "in the ground";
                if (!stands) continue;
                EXPECT_GT(height(HumanBone::Head), height(HumanBone::Chest));
                EXPECT_GT(height(HumanBone::Chest), height(HumanBone::Hips));
                // The lower foot counts, as a step lifts the other. With legs of 0.5 it may be
                // 0.04 off the ankle's height at rest.
                EXPECT_NEAR(std::min(height(HumanBone::LeftFoot), height(HumanBone::RightFoot)),
                            ankle, 0.08f * legs);
            }
        animal.DestroyNow();
    }
    // A chicken cannot be made to stand like a person, which shows as an avatar without States.
    EXPECT_FALSE(models.UprightAvatar("Scene/Chicken").States);
}

TEST_F(ModelsTest, BearsStandOnTheirOwnLegs) {
    Object& bear = Copy("Enemy/TeddyBearSS_Evil");
    EXPECT_EQ(bear.Get<Animator>()->State(), "idle");
    const auto sole = [&] {
        return std::min(bear.Below("ankle_L")->Position().y, bear.Below("ankle_R")->Position().y);
    };
    // Taken before any state is played by hand. In every pose the lower ankle must come back to
    // this height within 0.002, so the bear neither floats nor sinks.
    const float atRest = sole();
    for (const char* state : {"idle", "walk", "run"})
        for (float share : {0.f, 0.2f, 0.4f, 0.6f, 0.8f}) {
            ASSERT_TRUE(bear.Get<Animator>()->Play(state, share));
            game.Advance(0);
            EXPECT_NEAR(sole(), atRest, 0.002f) << state << " at " << share;
        }
}

TEST_F(ModelsTest, ClipsBendMeshes) {
    Object& moth = Copy("Scene/Ga");
    MeshRenderer& wings = *moth.Below("WingObj")->Get<MeshRenderer>();
    ASSERT_TRUE(moth.Get<Animator>()->Play("rest"));
    game.Advance(0);
    EXPECT_NEAR(wings.Shape("fold"), 70, 1);
    // Starts as a copy of the mesh at rest, which the shaper then overwrites with the folded one.
    // Only positions are compared, so changed normals alone would not pass for a bend.
    MeshData bent = *wings.Mesh();
    wings.GetShaper()->Shape(wings.Shapes(), bent);
    EXPECT_FALSE(
        std::ranges::equal(bent.vertices, wings.Mesh()->vertices, {}, &Vertex::pos, &Vertex::pos));
}
