/*
 * Checks that lookups go by the order of the hierarchy and by what is active, and that siblings
 * keep their order when some are moved or destroyed. The fixture builds a small tree whose order
 * of creation differs from its order in the hierarchy, so that answers in order of creation would
 * fail. The tests then switch objects off, move or destroy them, and ask again. The last one
 * limits the CPU time that many endings in one frame may take.
 */
#include "engine/Game.h"
#include "engine/objects/World.h"

#include "CpuTime.h"

namespace {

struct Animal : ComponentOf<Animal> {};
struct Cat : ComponentOf<Cat, Animal> {};

struct TreeTest : testing::Test {
    Game game;
    World& world = game.world;
    // Made in another order than they stand in.
    Object& street = world.Add("house");
    Object& garden = world.Add("house");
    Object& tree = garden.AddChild("tree");
    Object& branch = tree.AddChild("branch");
    // Initialised from left to right, after the objects above: the cat on the branch is made
    // between the two on the street but has to be found before them, as garden goes first.
    Animal &second = street.Add<Animal>(), &first = branch.Add<Cat>(), &third = street.Add<Cat>();

    TreeTest() {
        // Puts garden before street, so "house" means garden although street was made earlier.
        garden.SetSiblingIndex(0);
        street.tag = branch.tag = "home";
    }
};

} // namespace

TEST_F(TreeTest, LookUpsGoByTheHierarchy) {
    const auto finds = [&](Object* house, Object* home, const std::vector<Animal*>& animals) {
        EXPECT_EQ(world.Find("house"), house);
        EXPECT_EQ(world.FindTagged("home"), home);
        EXPECT_EQ(world.FindFirst<Animal>(), animals[0]);
        EXPECT_EQ(world.FindAll<Animal>(), animals);
    };
    finds(&garden, &branch, {&first, &second, &third});
    tree.SetActive(false);
    // branch is still switched on itself but counts as inactive through tree, so its tag and its
    // cat drop out.
    finds(&garden, &street, {&second, &third});
    garden.SetActive(false);
    finds(&street, &street, {&second, &third});
    EXPECT_EQ(world.Find("house", Among::All), &garden);
    EXPECT_EQ(world.FindFirst<Animal>(Among::All), &first);
    EXPECT_EQ(world.FindAll<Animal>(Among::All), (std::vector{&first, &second, &third}));
}

TEST_F(TreeTest, LookUpsFromAnObject) {
    EXPECT_EQ(garden.Child("tree"), &tree);
    EXPECT_EQ(garden.Child("branch"), nullptr) << "direct children only";
    EXPECT_EQ(garden.Child("Tree"), nullptr);
    EXPECT_EQ(garden.Below("branch"), &branch);
    EXPECT_EQ(garden.GetBelow<Animal>(), &first) << "derived ones count";
    EXPECT_EQ(garden.Get<Animal>(), nullptr);
    EXPECT_EQ(street.Get<Cat>(), &third);
    branch.SetActive(false);
    EXPECT_EQ(garden.GetBelow<Animal>(), nullptr);
    EXPECT_EQ(garden.GetBelow<Animal>(Among::All), &first);
    Object& leaf = branch.AddChild("leaf");
    EXPECT_EQ(leaf.GetAbove<Animal>(), nullptr);
    EXPECT_EQ(leaf.GetAbove<Animal>(Among::All), &first);
}

TEST_F(TreeTest, SiblingsKeepTheirOrderWhenSomeEnd) {
    std::vector<Ref<Object>> leaves;
    for (const char* name : {"a", "b", "c", "d", "e"}) leaves.emplace_back(branch.AddChild(name));
    const auto names = [&] {
        std::string all;
        for (const auto& leaf : branch.Children()) all += leaf->name;
        return all;
    };
    leaves[3]->DestroyNow();
    EXPECT_EQ(names(), "abce");
    // An index past the end means the last place. The numbers in leaves stay those of creation: 1
    // is "b", 2 is "c", 0 is "a".
    leaves[1]->SetSiblingIndex(9);
    EXPECT_EQ(names(), "aceb");
    leaves[2]->SetParent(&tree);
    leaves[0]->DestroyNow();
    EXPECT_EQ(names(), "eb");
}

TEST_F(TreeTest, ThousandsMayEndInOneFrame) {
    std::vector<Object*> crowd;
    for (int i = 0; i < 50000; ++i) crowd.push_back(&world.Add("one"));
    // The clock starts after the crowd is made, so only the ending is measured.
    const double start = CpuMilliseconds();
    for (Object* one : crowd) one->Destroy();
    game.Advance(0.02f);
    EXPECT_LT(CpuMilliseconds() - start, 300 * kSlack);
    EXPECT_EQ(world.Find("one"), nullptr);
}
