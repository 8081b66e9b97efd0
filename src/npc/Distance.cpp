// Who is far from the player has neither looks nor a body, and thinks seldom.
#include "core/SystemManager.h"
#include "core/light/FootShadows.h"
#include "core/places/OutOfSight.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/HeldBody.h"
#include "kit/figures/Face.h"
#include "kit/figures/Gait.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "persistence/settings/UniFPSCounter.h"

namespace {

struct Box {
    PlaceID who, player; // None: anywhere else
    float size;          // metres to each side of the player
};

// The first that fits counts. Windows show a class to whoever stands before them.
constexpr Box kBoxes[] = {{PlaceID::SchoolGround, PlaceID::None, 100},
                          {PlaceID::SchoolBaseBall, PlaceID::None, 100},
                          {PlaceID::SchoolIn, PlaceID::SchoolOut, 30},
                          {PlaceID::SchoolIn, PlaceID::None, 18},
                          {PlaceID::None, PlaceID::None, 45}};
constexpr float kApart = 2;   // metres: through its floor one sees nobody
constexpr float kCorner = 12; // metres: round one that is near, a step shows much at once
constexpr float kTurned = 32; // metres: a quick turn shows at once who is behind
constexpr float kFollows = 15, kEyes = 1.6f; // metres: a camera further away has a view of its own

// Where somebody looks from, at the height of the ground.
Vec3 ViewpointOf(const Camera* camera) {
    const Vec3 player = System().cPos;
    const Vec3 eye = camera ? camera->object->Position() : player;
    return Distance(eye, player) < kFollows ? player : eye - Vec3{0, kEyes, 0};
}

// Until somebody looks again: out of a door, say.
Vec3 StepOf(const CharacterAI& who) {
    constexpr float kNext = 0.4f; // seconds
    return who.m_Agent ? Level(who.m_Agent->Velocity()) * kNext : Vec3{};
}

// No wall hides them now, nor with their next step.
bool IsInView(Vec3 eye, const CharacterAI& who) {
    return IsInSightOf(eye, who.pos) || IsInSightOf(eye, who.pos + StepOf(who));
}

// Down a corridor or the stairs one sees further than the box reaches. Who is there stays, and who
// walks there is there in time, whichever way the camera turns.
bool IsNoticed(const Camera* camera, const CharacterAI& who) {
    if (!camera) return false;
    const Object& eye = *camera->object;
    const Vec3 way = who.pos - eye.Position();
    if (!who.SitFlag && Length(way) < (who.LoopControl ? kCorner : kCorner + 3)) return true;
    if (Length(way) >= kUnnoticed) return false;
    if (!who.LoopControl) return IsInSightOf(eye.Position(), who.pos);
    const bool isAhead = Dot(way, eye.Forward()) > 0;
    if (who.SitFlag || (!isAhead && Length(way) > kTurned)) return false;
    return isAhead ? IsInView(eye.Position(), who) : IsInSightOf(eye.Position(), who.pos);
}

// A slow one shows fewer of those behind walls. Nearer ones may be seen through a window, which
// counts as a wall.
float OnThisComputer(float box) {
    constexpr float kThroughWindows = 30; // metres
    const auto* rate = UniFPSCounter::Instance();
    const float smaller = box + float(rate ? rate->FpsMinusDistance : 0);
    return std::max(smaller, std::min(box, kThroughWindows));
}

bool Fits(PlaceID place, PlaceID wanted) { return wanted == PlaceID::None || place == wanted; }

} // namespace

float CharacterAI::BoxSize(Vec3 viewpoint) const {
    const PlaceID player = NowPlace(viewpoint), who = NowPlace(pos);
    const bool areInside = who == PlaceID::SchoolIn && player == PlaceID::SchoolIn;
    if (areInside && std::abs(viewpoint.y - pos.y) > kApart && !isAttacker()) return 0;
    const auto* const box = std::ranges::find_if(
        kBoxes, [&](const Box& each) { return Fits(who, each.who) && Fits(player, each.player); });
    const Camera* camera = Game::Instance().visibility.Main();
    const bool isOutside = box->who == PlaceID::None && box->player == PlaceID::None;
    return isSniper && isOutside && camera ? camera->DetailDistance : box->size;
}

void CharacterAI::LookHowFar() {
    const auto* system = SystemManager::Instance();
    if (VisibleAlways || !system || !system->m_Character) return;
    pos = object->Position();
    const auto isBefore = [this](const Camera* camera) {
        const Vec3 viewpoint = ViewpointOf(camera), away = Abs(pos - viewpoint);
        const float box = BoxSize(viewpoint), far = std::max(away.x, away.z);
        if (far > box) return false;
        return far <= OnThisComputer(box) || !camera || IsInView(camera->object->Position(), *this);
    };
    const Visibility& world = Game::Instance().visibility;
    const Camera* filming = world.Filming();
    const bool isNear = IsPlayed() || isBefore(world.Main()) || (filming && isBefore(filming)) ||
                        IsNoticed(world.Main(), *this);
    if (isNear == LoopControl) CharaView(isNear);
}

void CharacterAI::CharaView(bool cVisible) {
    LoopControl = !cVisible;
    if (m_Agent) m_Agent->IsUnseen = LoopControl;
    HoldBody();
    for (const Ref<Object>& part : {Mesh, Root})
        if (part) part->SetActive(cVisible);
}

void CharacterAI::ActiveCol(bool bl) {
    passesAll_ = !bl;
    HoldBody();
}

void CharacterAI::HoldBody() {
    Hold hold;
    if (LoopControl) {
        hold = HoldOfUnseen(*object);
        hold.also.insert(hold.also.end(), {m_Animator.Get(), object->Get<Gait>(),
                                           object->Get<Face>(), object->Get<FootShadow>()});
    }
    if (passesAll_) hold.off |= Hold::Shape;
    if (hold.off)
        HeldBody::Take(*object, *this, hold);
    else
        HeldBody::LetGo(*object, *this);
}
