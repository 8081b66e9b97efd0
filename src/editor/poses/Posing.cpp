#include "editor/poses/Posing.h"

#include "actions/DanceGeneric.h"
#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "actions/LaidBag.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/poses/EvenGround.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/SeatNeighbours.h"
#include "editor/poses/Stance.h"
#include "editor/props/ItemEquip.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/ik/CharacterIK.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/homes/Bedrooms.h"
#include "npc/school/StudentManager.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

constexpr float kWaits = 0.5f; // seconds, again and again

// Whoever sits goes on sitting, in the way of its other form.
void ChangeForm(Object& animal, void (DanceGeneric::*change)()) {
    auto* sit = animal.Get<Sit>();
    const Ref<SitObject> seat = sit && sit->m_Active ? sit->m_SitObject : Ref<SitObject>();
    if (seat) sit->StopAbility();
    (animal.Get<DanceGeneric>()->*change)();
    if (!seat) return;
    sit->SetSitObject(seat.Get());
    sit->StartAbility();
}

bool IsOnLegs(const Object& who) { return HasFreeHands(who) && !IsAfloat(who); }

// Nobody lies on the lawn until morning. Who begins after midnight is out of bed anyway.
double EndOfEvening() {
    const TownClock& clock = *System().clock;
    return std::min(clock.NextDawn(), At(24) * (clock.day() + 1));
}

} // namespace

Posing& Posing::Of(Object& who) {
    auto* posing = who.Get<Posing>();
    return posing ? *posing : who.Add<Posing>();
}

void Posing::End(Object& who) {
    if (auto* posing = who.Get<Posing>()) posing->Destroy();
}

void Posing::Created() {
    pose_.clear(); // a copy stands as it likes
    KeepLimbs(false);
    aside_ = 0;
    if (length_) length_->Destroy();
    until_ = EndOfEvening();
    if (auto* status = object->Get<CharacterStatus>()) status->PoseMode = true;
}

void Posing::Take(std::string_view pose) {
    auto* body = object->Get<RigidbodyCharacterController>();
    if (!body) return;
    StandUp();
    if (!IsHumanoid(*object)) return; // chickens do not
    isSeated_ = !IsOnLegs(*object);   // then the legs stay where they are
    AnimationLayer layer = LayerOfPose(pose);
    if (isSeated_ && layer == AnimationLayer::Base) layer = AnimationLayer::UpperBody;
    const bool isWhole = layer == AnimationLayer::Base;
    const bool isArm = layer == AnimationLayer::RightArm;
    ends_ = EndsOf(*object->Get<Animator>()->States, pose, layer);
    if (IsInTheWay()) return Destroy();
    pose_ = pose;
    mayWalk = false;
    if (isWhole) PutDownFriend(*object);
    LaidBag::End(*object); // each pose has its own place for it
    isBagOff_ = !isSeated_ && LeavesNoBag(*object->Get<Animator>()->States, pose_);
    StandBy(); // whoever still turned would lie elsewhere than there is room
    body->TryStartGenericAnime(isWhole ? pose_ : "", isArm ? "" : pose_, isArm ? pose_ : "", true,
                               true, false, false);
    if (!TakePlace()) return Destroy();
    isWhole_ = isWhole;
    movesOtherwise_ = MovesOtherwise();
    KeepLimbs(isWhole);
}

void Posing::KeepLimbs(bool on) const {
    if (auto* limbs = object->Get<CharacterIK>()) limbs->KeepsPose = on;
}

// Whoever swims does so with arms and legs; a fall, a climb or a flight is for the legs alone.
bool Posing::MovesOtherwise() const {
    if (!isWhole_) return IsAfloat(*object);
    const Ability* pose = object->Get<GenericAnime>();
    return !object->Get<CharacterController>()->AllLet([&](Ability& other) {
        return &other == pose || other.GetDestinationState(AnimationLayer::Base).empty();
    });
}

void Posing::StandUp() {
    if (IsHumanoid(*object)) return;
    wasUpright_ = false;
    ChangeForm(*object, &DanceGeneric::ChangeHumanoid);
}

void Posing::TurnAside(float yaw) {
    const float turn = yaw - std::exchange(aside_, yaw);
    if (turn == 0) return;
    auto& body = *object->Get<RigidbodyCharacterController>();
    body.SetRotation(object->Rotation() * Turned({0, turn, 0}));
}

// Several who lie do so in a line or side by side, with room between them, and on even ground.
bool Posing::MakeRoom(Vec3 way, const Bounds& low) {
    constexpr float kStep = 0.3f, kFarthest = 6, kRoom = 0.35f, kHigh = 1; // metres
    const Game& game = Game::Instance();
    const Vec3 here = object->Position(), line = object->Rotation() * Normalize(way);
    const Vec3 aside = Cross({0, 1, 0}, line);
    const Vec3 middle = Level(low.Center()) + Vec3{0, kHigh / 2, 0};
    const Vec3 space = Level(low.Size()) + Vec3{2 * kRoom, kHigh, 2 * kRoom};
    const auto isFree = [&](Vec3 moved) {
        return game.physics
                   .OverlapBox(object->ToWorld(middle) + moved, space, object->Rotation(),
                               {.mask = Layer::Bit(Layer::Player), .ignore = object.Get()})
                   .empty() &&
               (moved == Vec3{} || game.navigation.Ray(here, here + moved).isFree);
    };
    for (float far = 0; far < kFarthest; far += kStep)
        for (const Vec3 side : {line, -line, aside, -aside}) {
            const Vec3 there = here + side * far;
            if (!isFree(side * far) || !IsEvenGround(*object, there, low)) continue;
            if (far > 0) object->Get<CharacterController>()->SetPosition(there);
            return true;
        }
    return isFree({});
}

// False: there is no room for it.
bool Posing::TakePlace() {
    if (length_) length_->DestroyNow();
    const auto* animator = object->Get<Animator>();
    const auto stance = isSeated_ ? std::nullopt : StanceOf(*animator->States, pose_);
    isBent_ = stance && stance->IsBent();
    // Across the way it looked, so that whoever is in front sees the face and not the feet.
    constexpr float kAcross = 90;
    TurnAside(!stance || !stance->IsLying() ? 0 : stance->looksRight ? -kAcross : kAcross);
    if (!stance) return true;
    const Bounds low = LowPartsOf(*animator->States, pose_, animator->BodySize);
    if (stance->IsStooped()) LetGoOfHands(*object);
    if (stance->IsLying()) return LieDown(*stance, low);
    if (const Vec3 even = EvenGroundNear(*object, low); even != object->Position())
        object->Get<CharacterController>()->SetPosition(even);
    return true;
}

bool Posing::LieDown(const Stance& stance, const Bounds& low) {
    constexpr float kRadius = 0.18f, kOverFloor = 0.3f; // metres of an adult
    const Vec3 middle = Level(stance.feet + stance.head) / 2 + Vec3{0, kOverFloor, 0};
    const Vec3 way = Level(stance.head - stance.feet);
    const float size = object->Get<Animator>()->BodySize;
    if (!MakeRoom(way, low)) return false;
    length_ = object->AddChild("Lying", middle * size);
    length_->SetLocalPose(middle * size, Facing(way));
    length_->SetLayer(Layer::Player);
    length_->Add<CapsuleCollider>([&](CapsuleCollider& body) {
        body.Axis = 2;
        body.Radius = kRadius * size;
        body.Height = (Length(way) + 2 * kRadius) * size;
    });
    return true;
}

// Who walks does so upright.
void Posing::LayBag() const {
    constexpr float kRoom = 0.4f; // metres
    if (!isBagOff_ || object->Get<CharacterController>()->m_Moving) return LaidBag::End(*object);
    const Vec3 right = object->Rotation() * Vec3{1, 0, 0};
    LaidBag::Begin(*object, std::max(ReachTo(right), ReachTo(-right)) + kRoom);
}

// Without a pose, an animal stands for as long as the studio is about it, or it holds something.
// All others have a pace of their own, which only the player keeps beyond that.
bool Posing::HasStoodEnough() const {
    const auto& studio = *CanvasCharaEditManager::Instance();
    if (studio.IsOpen() && studio.EditChara == object) return false;
    if (wasUpright_) return object->tag != "Player";
    const auto holds = [](const Object* paw) {
        return paw && paw->GetBelow<ItemEquipPosemode>(Among::All);
    };
    const auto& animator = *object->Get<Animator>();
    return !holds(animator.Bone(HumanBone::LeftHand)) &&
           !holds(animator.Bone(HumanBone::RightHand));
}

// Whoever goes along comes along when the leader has gone.
bool Posing::IsLeftBehind() const {
    constexpr float kGone = 15; // metres: further than one steps back for a picture
    const auto* mind = object->Get<CharacterAI>();
    const Object* leader = mind && !mind->WaitMode ? mind->DefendCharacter.Get() : nullptr;
    return leader && !mayWalk && Distance(leader->Position(), object->Position()) > kGone;
}

void Posing::Frame() {
    if (object->tag == "Player") until_ = EndOfEvening();
    if (System().clock->Now() >= until_) return EndForNight();
    if (!HasPose()) {
        if (HasStoodEnough()) Destroy();
        return;
    }
    if (IsLeftBehind() || LeaderSleepsTonight(*object)) return Destroy();
    const auto* anime = object->Get<GenericAnime>();
    const bool didMoveSo = std::exchange(movesOtherwise_, MovesOtherwise());
    if (!anime || !anime->Keeps(pose_) || (movesOtherwise_ && !didMoveSo)) return Destroy();
    if (length_) length_->SetActive(!object->Get<CharacterController>()->m_Moving);
    LayBag();
    if (!isSeated_ || !IsOnLegs(*object)) return;
    const bool walks = mayWalk;
    Take(std::string(pose_));
    mayWalk = walks;
}

bool Posing::IsInTheWay() const { return isSeated_ && TouchesNeighbour(*object, ends_); }

// Metres, level.
float Posing::ReachTo(Vec3 way) const {
    const float size = object->Get<Animator>()->BodySize;
    float reach = 0;
    for (const Vec3 end : ends_) reach = std::max(reach, Dot(object->Rotation() * end, way) * size);
    return reach;
}

// Whoever has sat down or mounted since would push their own horse away.
bool Posing::KeepsClear() const {
    return !ends_.empty() && (isBent_ || !length_) && IsOnLegs(*object);
}

// So that no hand is in anybody's face: two who pose stand as far apart as both reach.
void Posing::KeepClear() const {
    constexpr float kGap = 0.1f, kBody = 0.3f;      // metres, from one who poses, and who does not
    constexpr float kStride = 1.1f;                 // metres, in which one stops before a crawler
    constexpr float kAround = 2.5f, kLeaves = 1.5f; // metres, metres a second
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             object->Position(), kAround,
             {.mask = Layer::Bit(Layer::Player), .ignore = object.Get()})) {
        auto* other = body->object->GetAbove<CharacterController>();
        if (!other || other->object == object) continue;
        const Vec3 apart = Level(other->object->Position() - object->Position());
        const Vec3 way = Normalize(apart);
        const auto* pose = other->object->Get<Posing>();
        const float theirs = pose && pose->KeepsClear() ? pose->ReachTo(-way) + kGap
                             : isBent_                  ? kStride
                                                        : kBody;
        const float pace = Dot(other->Velocity(), way);
        if (pace < kLeaves && Length(apart) < ReachTo(way) + theirs)
            other->BePushed(way * (kLeaves - pace));
    }
}

void Posing::StandBy() const {
    auto* mind = object->Get<CharacterAI>();
    if (mind && HasPose() && !mayWalk && !mind->IsPlayed()) InterruptFor(*mind, kWaits);
}

void Posing::Step() {
    const auto* friends = FriendsNearby::Instance();
    if (IsInTheWay()) return Destroy(); // of who has sat down since
    if (KeepsClear() && !(friends && friends->IgnoreON)) KeepClear();
    StandBy();
}

void Posing::Destroyed() {
    if (object->IsEnding()) return;
    if (auto* status = object->Get<CharacterStatus>()) status->PoseMode = false;
    if (auto* animator = object->Get<Animator>()) animator->Speed = 1;
    auto* anime = object->Get<GenericAnime>();
    if (anime && HasPose() && anime->Keeps(pose_)) anime->StopGenericAnime();
    if (length_) length_->Destroy();
    LaidBag::End(*object);
    TurnAside(0);
    KeepLimbs(false);
    if (!wasUpright_) ChangeForm(*object, &DanceGeneric::ResetAvatar);
    StudentManager::GoOnIfLeft(*object);
}

// Whoever posed while the night was skipped is where the morning has them.
void Posing::EndForNight() {
    constexpr double kSkips = 60; // seconds
    const bool isSkipped = System().clock->Now() - until_ > kSkips;
    Destroy();
    if (!isSkipped) return;
    if (auto* day = object->Get<CharacterAI_Time>()) day->NowState = CharacterAI_Time::kNoneYet;
    object->Call("ClockJumped");
}

bool IsPosing(const Object& who) {
    const auto* posing = who.Get<Posing>();
    return posing && posing->HasPose();
}
