/*
 * Builds a stage and a figure that is steered through two marks. MouseOperationSet and
 * ManipulatePeople are given the same goal and eye objects, and these are all that links the two
 * here, so both have to get the same pair.
 */
#include "scenes/proving/Follower.h"

#include "art/shapes/Palette.h"
#include "characters/People.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "kit/figures/Gait.h"
#include "scenes/Content.h"
#include "scenes/proving/ManipulatePeople.h"
#include "scenes/proving/MouseOperationSet.h"

namespace {

namespace pal = art::pal;

// Half the length and width of the floor, while y is the height of its top, on which the goal and
// the figure are placed.
constexpr Vec3 kHalf{5.5f, 0.04f, 1.7f};
constexpr int kWho = 57;

// The shape is a child of its own, so it can be hidden while the mark stays active and keeps its
// place.
Object& AddMark(Object& stage, Content& content, const char* name, Vec3 at, const art::Mesh& mesh) {
    Object& mark = stage.AddChild(name, at);
    Object& shape = mark.AddChild("Shape");
    content.models.AddMesh(shape, mesh).IsStatic = false;
    shape.SetActive(false);
    return mark;
}

void AddStage(Object& stage, Content& content) {
    art::Mesh floor;
    floor.Ink(pal::kRoofTeal, Surface::Satin).Box({-kHalf.x, -0.1f, -kHalf.z}, kHalf);
    Object& board = stage.AddChild("Floor");
    content.models.AddSolidMesh(board, std::move(floor));
    board.tag = "Ground";
    art::Mesh hurdle;
    hurdle.Ink(pal::kCream, Surface::Satin);
    // Stands across the stage at x = 0, while the figure starts at -3. Its posts are 0.5 m short
    // of the long edges of the floor.
    for (const float z : {-1.2f, 1.2f}) hurdle.Rod({0, kHalf.y, z}, {0, 0.36f, z}, 0.04f, 0.04f, 8);
    hurdle.Ink(pal::kRoofRed, Surface::Satin)
        .Rod({0, 0.3f, -1.2f}, {0, 0.3f, 1.2f}, 0.035f, 0.035f, 8);
    content.models.AddSolidMesh(stage.AddChild("Hurdle"), std::move(hurdle));
}

} // namespace

void AddFollower(Object& stage, Content& content) {
    AddStage(stage, content);
    art::Mesh ring, ball;
    ring.Ink(pal::kGold, Surface::Gloss).Rod({0, 0.005f, 0}, {0, 0.02f, 0}, 0.25f, 0.22f, 20);
    ball.Ink(pal::kRoofRed, Surface::Gloss).Ball({}, Vec3{0.05f}, 10, 7);
    // Shared by the goal and the figure, so that at the start there is no way to go.
    const Vec3 home{-3, kHalf.y, 0};
    Object& goal = AddMark(stage, content, "Goal", home, ring);
    Object& eye = AddMark(stage, content, "Eye", {-3, 1.4f, -4}, ball);
    stage.Add<MouseOperationSet>([&](MouseOperationSet& pointer) {
        pointer.MoveTargetObj = goal;
        pointer.EyeTargetObj = eye;
    });
    Object& figure = AddFigure(stage, content.cast.At(kWho).objectName, home, 180);
    if (!figure.Get<Gait>()) figure.Add<Gait>();
    figure.Add<ManipulatePeople>([&](ManipulatePeople& legs) {
        legs.MoveTargetObj = goal;
        legs.EyeTargetObj = eye;
        // The figure needs an Animator with a head bone, as both are used without a test.
        legs.HeadObj = *figure.Get<Animator>()->Bone(HumanBone::Head);
    });
}
