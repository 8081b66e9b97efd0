/*
 * Walks a figure to one mark and turns its head to another. Frame first notices moved marks, then
 * measures the way left in TOVec, and either arrives or checks for hurdles, steps forward and
 * lifts the jump. SetOut, called after a wait, sets SMcountF, which lets it walk. The head's
 * target is set last, from TOVec and MACpatn, and LateFrame turns the head there.
 */
#include "scenes/proving/ManipulatePeople.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/figures/Gait.h"
#include "math/ShortestTurn.h"

namespace {

constexpr float kThere = 0.001f;                // square metres
constexpr float kLooksAhead = 2, kClear = 0.3f; // metres: for hurdles, above the floor
constexpr float kBehind = -0.3f, kFarBehind = -0.7f;
constexpr float kNear = 0.75f; // square metres

// Gives 0.05 at both ends of the way and 1 where the sine peaks, so the figure never quite stands
// still.
float MovePattern(float way) { return 0.05f + 0.95f * std::sin(kPi * way); }
float JumpPattern(float way) { return std::sin(kPi * way); }
float Square(Vec3 way) { return Dot(way, way); }

} // namespace

void ManipulatePeople::Started() {
    // Remembered so that the places the marks have at the start do not count as moves.
    oldMTPos = MoveTargetObj->Position();
    oldETPos = EyeTargetObj->Position();
    oldHAng = oldLHAng = HeadObj->LocalRotation();
    // Taken once: jumps rise from this height and land on it again.
    floor_ = object->Position().y;
}

void ManipulatePeople::Frame() {
    NoticeMarks();
    const float steps = Game::Instance().time.Delta * 60;
    // During a jump the way leads to where the mark was at take-off, so moving the mark does not
    // bend the leap.
    TOVec = Level((jump_ ? jump_->targetJMP : MoveTargetObj->Position()) - object->Position());
    if (Square(TOVec) <= kThere)
        Arrive();
    else if (SMcountF) {
        CheckBoxSet();
        MoveRollSet(steps);
        if (jump_) JumpSet();
    }
    HeadTargetWPosSet();
    ERAdd = std::min(ERAdd + LookSpeed * steps, 1.f);
}

// It first looks for a while, unless that is behind its back.
void ManipulatePeople::NoticeMarks() {
    const Vec3 eye = EyeTargetObj->Position(), goal = MoveTargetObj->Position();
    if (std::exchange(oldETPos, eye) != eye) {
        ERAdd = 0;
        oldLHAng = HeadObj->LocalRotation();
        hhVecD = Dot(Normalize(eye - HeadObj->Position()), HeadObj->Rotation() * LookingAxis);
    }
    // A mark that moves again while the figure waits or walks starts no second wait and leaves
    // totalL as it was.
    if (std::exchange(oldMTPos, goal) == goal || std::exchange(mouseDF, true)) return;
    totalL = Square(Level(goal - object->Position()));
    After(hhVecD > kBehind ? MoveWaitTime : 0, &ManipulatePeople::SetOut);
}

void ManipulatePeople::Arrive() {
    mouseDF = SMcountF = false;
    jump_.reset();
    // Drops a start still waiting, for instance when the mark moved by less than about 3
    // centimetres.
    Cancel(&ManipulatePeople::SetOut);
}

void ManipulatePeople::CheckBoxSet() {
    if (jump_) return;
    const Physics& physics = Game::Instance().physics;
    const Vec3 ahead = object->Forward(), here = object->Position(),
               from = here + Vec3{0, kClear, 0} + ahead * (CheckSize / 2);
    const Query others{.ignore = object.Get()};
    // With something already touching the sphere there is no run-up, so no jump begins.
    if (!physics.OverlapSphere(from, CheckSize, others).empty()) return;
    const auto hit = physics.SphereCast(from, CheckSize, ahead, kLooksAhead, others);
    if (!hit) return;
    const Vec3 behind = Level(hit->point - here);
    const bool endsBefore = Length(TOVec) < hit->distance;
    // Lands on the mark if that comes before the hurdle, else two radii behind the point hit: 1
    // metre ahead gives a landing at 1.5.
    jump_ = {.targetJMP = MoveTargetObj->Position(),
             .from = here,
             .jumpWEPos =
                 here + (endsBefore ? TOVec : behind + Normalize(behind) * (CheckSize * 2)),
             .gHitL = hit->distance};
    object->Get<Animator>()->CrossFade("jump", 0.15f);
}

void ManipulatePeople::MoveRollSet(float steps) {
    // A ratio of squares: with 2 of 4 metres left it is 0.25, so MACpatn is about 0.72. The clamp
    // covers a mark moved further off on the way.
    const float left = totalL > 0 ? std::clamp(Square(TOVec) / totalL, 0.f, 1.f) : 0;
    MACpatn = MovePattern(1 - left) * std::clamp(totalL * 0.1f, 0.f, 1.f);
    const float pace =
        jump_ ? 1.2f - 0.2f * MACpatn + 0.2f * jump_->gHitL : Blend(MiniSpAdd, 1, MACpatn);
    const Vec3 ahead = object->Forward();
    const float aside = AnglesOf(Facing(Inverse(object->Rotation()) * TOVec)).y;
    const bool isQuick = totalL < 2 || Dot(Normalize(TOVec), ahead) > kNear;
    // The power makes the turn independent of the frame rate: a quick turn closes 16 percent of
    // the angle in one sixtieth and 29 in two.
    const float turn = aside * (1 - std::pow(1 - RotSpeed * (isQuick ? 4 : 1), steps));
    const float way = std::min(pace * MoveSpeed * steps, Length(TOVec));
    object->SetPose(object->Position() + ahead * way, object->Rotation() * Turned({0, turn, 0}));
}

void ManipulatePeople::JumpSet() {
    // The square also sets the height: a leap of 1.5 metres peaks at 2.25 * 0.1 * 0.6, about 0.135
    // metres.
    const float whole = Square(jump_->jumpWEPos - jump_->from),
                left = Square(Level(jump_->jumpWEPos - object->Position()));
    const float done = whole > 0 ? std::clamp(1 - left / whole, 0.f, 1.f) : 1;
    Vec3 at = object->Position();
    // The second test ends a jump that has passed its landing place without coming close enough.
    const bool isOver =
        done >= 0.95f || Dot(jump_->jumpWEPos - at, jump_->jumpWEPos - jump_->from) < 0;
    at.y = floor_ + (isOver ? 0 : JumpPattern(done) * JumpHeight * whole * 0.6f);
    object->SetPosition(at);
    if (!isOver) return;
    jump_.reset();
    object->Get<Gait>()->GoOn(0.15f);
}

// On its way it looks ahead; then at the mark, or in front of its feet.
void ManipulatePeople::HeadTargetWPosSet() {
    const Vec3 head = HeadObj->Position(), eye = EyeTargetObj->Position();
    const bool isFar = Square(TOVec) > kNear;
    if (SMcountF) {
        HeadTPos = object->Position() + TOVec + (isFar ? Vec3{} : object->Forward());
        HeadTPos.y = head.y + MACpatn * 0.2f;
    } else if (HeadTPos = eye; Square(eye - object->Position()) <= kNear) {
        HeadTPos += isFar ? Vec3{} : object->Forward();
        HeadTPos.y = head.y;
    }
}

void ManipulatePeople::HeadObjSet() {
    // While it stands, a mark far behind its back leaves the head to the animation.
    if (hhVecD <= kFarBehind && !SMcountF) return;
    const Quat turn = HeadObj->LocalRotation();
    const Vec3 way = Inverse(HeadObj->Rotation()) * Normalize(HeadTPos - HeadObj->Position());
    const Vec3 rest = AnglesOf(oldHAng);
    // Blends from the turn the head had when the mark moved; at 0.05 a sixtieth, ERAdd gets there
    // in a third of a second. The limits then count from the rest pose.
    Vec3 angles = AnglesOf(Between(oldLHAng, turn * ShortestTurn(LookingAxis, way), ERAdd));
    for (size_t a = 0; a < 3; ++a)
        angles[a] =
            rest[a] + std::clamp(WrappedAngle(angles[a] - rest[a]), MiniRange[a], MaxRange[a]);
    HeadObj->SetLocalRotation(Turned(angles));
}
