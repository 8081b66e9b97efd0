/*
 * Takes a teacher to the board and shows a piece a second after they stand there. Write keeps the
 * piece and the floor's height, the start of the ability finds the place, and InPosition, after a
 * walk or at once, brings the chalk and sets the timer. MinutesPass ends all this early, with the
 * piece shown.
 */
#include "npc/teaching/BoardWriting.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "kit/characters/CharacterController.h"

namespace {

constexpr float kArm = 0.56f;    // metres from the board to whoever writes on it
constexpr float kSlowest = 0.4f; // metres a second
constexpr float kFirstWord = 1;  // seconds

// Where on the board one writes it.
Vec3 HandOn(const Object& piece) {
    const Object* hand = piece.Child("Hand");
    return (hand ? *hand : piece).Position();
}

} // namespace

const std::vector<NamedCall> BoardWriting::kCalls = {{"MinutesPass", &BoardWriting::MinutesPass}};

void BoardWriting::Write(Object& piece, float floor) {
    piece_ = piece;
    floor_ = floor;
    StartAbility();
    // If the ability cannot start, the piece still appears, only without the writer.
    if (!m_Active) ShowPiece();
}

void BoardWriting::AbilityStarted() {
    isThere_ = false;
    Generic::AbilityStarted();
    const Vec3 intoBoard = piece_->Forward();
    Vec3 place = HandOn(*piece_) - intoBoard * kArm;
    // The hand's point is up on the board, so the height has to come from the floor.
    place.y = floor_;
    const bool isSeen = m_Animator && m_Animator->IsSeen();
    if (isSeen) return m_Controller->MoveToTarget(place, Facing(intoBoard), kSlowest, *this);
    m_Controller->StayAt(place, Facing(intoBoard));
    InPosition();
}

void BoardWriting::AbilityStopped() {
    if (chalk_) chalk_->Destroy();
    Generic::AbilityStopped();
}

void BoardWriting::TakeChalk() {
    Game& game = Game::Instance();
    const Object* original = game.resources.Find("Scene/Chalk");
    Object* hand = m_Animator ? m_Animator->Bone(HumanBone::RightHand) : nullptr;
    if (original && hand) chalk_ = game.world.Copy(*original, {.parent = hand});
}

void BoardWriting::InPosition() {
    isThere_ = true;
    ShowState();
    TakeChalk();
    After(kFirstWord, &BoardWriting::ShowPiece);
}

void BoardWriting::ShowPiece() {
    if (piece_) piece_->SetActive(true);
}

// It is written by then, so that whoever wipes the board next wipes this, too.
void BoardWriting::MinutesPass() {
    // The ability may be over while the piece still waits for its second, and then it has to
    // appear as well.
    if (!m_Active && !IsWaiting(&BoardWriting::ShowPiece)) return;
    StopAbility(true);
    // A timer left running could bring the piece back after a wipe.
    Cancel(&BoardWriting::ShowPiece);
    ShowPiece();
}

std::string_view BoardWriting::GetDestinationState(AnimationLayer layer) {
    return isThere_ ? Generic::GetDestinationState(layer) : "";
}
