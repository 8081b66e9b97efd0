/*
 * Lets a teacher walk to the board of a room and write its chalk pieces one after another, while
 * the tests watch the pieces, the teacher's place and the state of its patrol. The fixture sets up
 * the boards, the lectern and a patrol in Itagaki mode, and each test then lets time run. One test
 * looks on through a camera, one skips the clock in mid-walk and one does without camera and
 * walking.
 */
#include "npc/teaching/Itagaki.h"

#include "Girl.h"
#include "OpenField.h"
#include "actions/RigidbodyCharacterController.h"
#include "engine/render/Camera.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/figures/Gait.h"
#include "npc/CharacterAI.h"
#include "world/SchoolItagakiManager.h"

namespace {

// A room on the second floor of the left row; its board is on the far wall.
class ItagakiTest : public OpenField {
protected:
    ItagakiTest() {
        // The loop fills each place with a decoy at z = 50 before place 2 gets the real board, so
        // a wrong choice of room shows as a wrong position.
        for (auto& board : boards.ItagakiPos) board = game.world.Add("Elsewhere", {0, 0, 50});
        boards.ItagakiPos[2] = game.world.Add("Board", {0, 1.5f, 8});
        teacher->SetActive(false);
        teacher->Add<Gait>();
        teacher->Add<AnimatorMonitor>();
        teacher->Add<RigidbodyCharacterController>();
        mind = teacher->Add<CharacterAI>();
        teacher->SetActive(true);
        mind->SceneObjects = {AddPiece(-0.8f), AddPiece(0.8f)};
        mind->PatrolPoint = {lectern, lectern};
        mind->PatrolLoop = false;
        mind->Patrol = true;
        mind->ChangeMoveMode(MoveMode::Itagaki);
    }
    Object& AddPiece(float x) {
        Object& piece = writing.AddChild("Piece", {x, 0, 0});
        piece.SetActive(false);
        return piece;
    }

    SchoolItagakiManager& boards = game.world.Add("Boards").Add<SchoolItagakiManager>();
    Object& writing = game.world.Add("Writing").AddChild("Chalk");
    // The lectern stands at {12, -5, 6} + {-12, 5, 0} = {0, 0, 6}. Code that took its local place
    // for the world's would send the teacher far away.
    Object& lecterns = game.world.Add("Lecterns", {12, -5, 6});
    Ref<Object> lectern = lecterns.AddChild("Lectern", {-12, 5, 0});
    Ref<Object> teacher = game.world.Copy(Girl());
    Ref<CharacterAI> mind;
};

TEST_F(ItagakiTest, ATeacherWritesPieceByPieceWhereItStandsOnTheBoard) {
    game.world.Add("Pupil", {0, 1.2f, -6}).Add<Camera>();
    const auto& pieces = mind->SceneObjects;
    // Stops at the step in which the first piece appears, at most after 20 seconds, so that the
    // teacher is still found at that piece and the second is not yet written.
    for (float seconds = 0; seconds < 20 && !pieces[0]->IsOwnActive(); seconds += 0.1f) Live(0.1f);
    EXPECT_LT(Distance(writing.Parent()->Position(), {0, 1.5f, 8}), 0.01f);
    EXPECT_LT(Length(Level(teacher->Position() - Vec3{-0.8f, 0, 7.44f})), 0.2f);
    EXPECT_GT(teacher->Forward().z, 0.9f) << "faces the board";
    EXPECT_FALSE(pieces[1]->IsOwnActive());
    Live(12);
    EXPECT_TRUE(pieces[1]->IsOwnActive());
    EXPECT_TRUE(mind->PatrolEnd);
    EXPECT_NE(mind->isMoveMode, MoveMode::Itagaki);
}

TEST_F(ItagakiTest, NothingIsWrittenAfterASkipOfTheClock) {
    game.world.Add("Pupil", {0, 1.2f, -6}).Add<Camera>();
    const Ref<Object> piece = mind->SceneObjects[0];
    Live(1);
    ASSERT_FALSE(piece->IsOwnActive()) << "the teacher is on the way";
    game.world.CallEverywhere("MinutesPass");
    EXPECT_TRUE(piece->IsOwnActive());
    // The skip has written the piece at once. If the walk or the writing were still pending after
    // it, the wiped piece would come back within these 12 seconds.
    piece->SetActive(false); // wiped for the next lesson
    Live(12);
    EXPECT_FALSE(piece->IsOwnActive());
}

TEST_F(ItagakiTest, TheLessonGoesOnWhileNobodyLooks) {
    teacher->Get<RigidbodyCharacterController>()->SetEnabled(false);
    Live(12);
    for (const auto& piece : mind->SceneObjects) EXPECT_TRUE(piece->IsOwnActive());
    EXPECT_TRUE(mind->PatrolEnd);
}

} // namespace
