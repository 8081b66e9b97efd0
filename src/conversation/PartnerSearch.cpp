/*
 * Chooses whom the talk button is for and keeps the choice in the player's GiveChara, which
 * WhoCanTalk checks anew at each use. Advance searches on a few frames only: first for whoever is
 * looked at, then for whoever lies in front, then for strangers and the friend beside. A partner
 * who is missed stays until TalkCnt has run out, and somebody given to Hold is the last resort
 * until Forget. ShowTalk notes whom, when and in which direction, so that passers-by do not break
 * into a conversation. RagdollChara is found apart from this, when the player halts.
 */
#include "conversation/PartnerSearch.h"

#include "actions/Companions.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatLongSetting.h"
#include "conversation/Nameless.h"
#include "conversation/TalkManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/choices/SentakuManager.h"
#include "core/controls/Controls.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/Health.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float kAcrossCounter = 5; // metres
constexpr float kReach = 1.5f, kRadius = 0.3f;
constexpr float kOverKnees = 0.6f, kOverGround = 0.05f; // capsules begin above the knee
constexpr float kAhead = 0.4f, kLookedAt = 0.75f;       // cosines
constexpr float kPatience = 0.1f;
constexpr int kEverySlot = 5, kLastSlot = 25;

Vec3 LookOf(const Object& player) {
    const CameraController* view = System().cameras->m_CameraController.Get();
    return view ? Turned({0, view->Yaw, 0}) * Vec3{0, 0, 1} : player.Forward();
}

// Whoever sits turns the head to their neighbours, which is where the player looks.
Vec3 Ahead(const Object& player) {
    return System().isCharacterSat() ? LookOf(player) : player.Forward();
}

Object* InFront(int layer, float height, bool isWide) {
    const Object& player = *System().m_Character;
    const Physics& physics = Game::Instance().physics;
    const Vec3 from = player.Position() + player.Up() * height;
    const Query query{.mask = Layer::Bit(layer), .ignore = &player};
    const Vec3 ahead = Ahead(player);
    // The sphere finds what a thin ray passes by, but may touch a neighbour first. What comes back
    // is the object of the collider, perhaps a part of a body, from which Somebody climbs to the
    // owner.
    const auto hit = isWide ? physics.SphereCast(from, kRadius, ahead, kReach, query)
                            : physics.Raycast(from, ahead, kReach, query);
    return hit ? hit->collider->object.Get() : nullptr;
}

// Across a desk, but not through a wall.
bool IsWithinEarshot(const Object& mouth) {
    constexpr float kEar = 1.2f; // metres
    const Vec3 ear = System().m_Character->Position() + Vec3{0, kEar, 0};
    return !IsWallBetween(ear, mouth.Position());
}

// A horse has a back of its own.
Object* Somebody(Object* part) {
    auto* status = part ? part->GetAbove<CharacterStatus>() : nullptr;
    Object* who = status ? status->object.Get() : nullptr;
    const bool isOne = who && !who->tag.empty() && who->tag != "Bunshin";
    return isOne && IsWithinEarshot(status->Headtrm ? *status->Headtrm : *who) ? who : nullptr;
}

Object* SomebodyNameless(Object* part) {
    auto* who = part ? part->GetAbove<Nameless>() : nullptr;
    // Counts on an Animator with a head bone: whoever is given Nameless needs both.
    if (!who || !IsWithinEarshot(*who->object->Get<Animator>()->Bone(HumanBone::Head)))
        return nullptr;
    return who->object.Get();
}

// One need not look at the friend beside one, be it at a table or hand in hand.
Object* FriendBeside() {
    constexpr float kBeside = 2.2f; // metres
    const Object& player = *System().m_Character;
    const std::vector<Object*> friends = CompanionsNear(player, kBeside);
    const auto nearest = std::ranges::min_element(friends, {}, [&](const Object* one) {
        return Distance(one->Position(), player.Position());
    });
    return nearest == friends.end() ? nullptr : Somebody(*nearest);
}

bool IsDown(const Object& who) {
    const auto* health = who.Get<Health>(); // animals have none
    return health && !health->IsAlive();
}

float AngleBetween(Vec3 one, Vec3 other) {
    // Rounding can bring the product of two unit vectors just above 1, where acos gives no number
    // and no "less than" would hold.
    return std::acos(std::clamp(Dot(one, other), -1.f, 1.f));
}

// Whoever stands close by, ahead of the player or where the player looks: the one nearest to the
// middle of the view, unless somebody stands much closer. Nobody behind both.
Object* CloseBy(Object* held, Object* (*whoseIs)(Object* part) = Somebody, float ahead = kAhead) {
    constexpr float kClose = 2.2f;   // metres
    constexpr float kFurther = 0.2f; // radians that a metre counts for
    constexpr float kStays = 0.1f;   // the same: of two, it is not now one, now the other
    const Object& player = *System().m_Character;
    const Vec3 look = LookOf(player);
    Object* best = held;
    float least = std::numeric_limits<float>::max();
    const auto consider = [&](Object& who) {
        const Vec3 way = Level(who.Position() - player.Position());
        const bool isPartner = System().m_CharacterStatus->GiveChara == &who;
        // The smallest sum of angle and distance wins: 0.3 radians aside at 1 m makes 0.5,
        // straight ahead at 2 m makes 0.4 and is chosen. The present partner has 0.1 taken off, so
        // a newcomer just as far away must be more than 0.1 radians nearer to the middle.
        const float aside =
            AngleBetween(Normalize(way), look) + kFurther * Length(way) - (isPartner ? kStays : 0);
        if (aside < least) best = &who, least = aside;
    };
    // Held goes first and without the tests below, from any distance; the others must beat that
    // score.
    if (held) consider(*held);
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             player.Position() + player.Up() * kOverKnees, kClose,
             {.mask = Layer::Bit(Layer::Player), .ignore = &player})) {
        Object* who = whoseIs(body->object.Get());
        if (!who || IsDown(*who)) continue;
        const Vec3 towards = Normalize(Level(who->Position() - player.Position()));
        // About 66 degrees to either side of the body, or 41 of the look. Somebody with several
        // colliders comes up more than once, which changes nothing, since only a smaller score
        // replaces the best.
        if (Dot(towards, Ahead(player)) > ahead || Dot(towards, look) > kLookedAt) consider(*who);
    }
    return best;
}

void TurnTo(const Object& partner) {
    constexpr float kTurn = 0.25f; // seconds
    Object& player = *System().m_Character;
    const Vec3 way = Level(partner.Position() - player.Position());
    if (IsAtRest(player) || Dot(way, way) == 0) return;
    Glide::Begin(player, kTurn);
    player.Get<CharacterController>()->SetRotation(Facing(way));
}

// Whoever counts the player among their friends is one of the player's.
void ReturnFriendship(CharacterStatus& player, const CharacterStatus& partner) {
    const int own = player.LikingOf(partner.ID), theirs = partner.LikingOf(player.ID);
    if (theirs >= SystemManager::LikeFriend && own < SystemManager::LikeFriend)
        player.ReturnLiking(partner);
}

} // namespace

void PartnerSearch::Started() {
    System().controls->On("Talk", *this, &PartnerSearch::ShowTalk);
    Forget();
}

void PartnerSearch::ShowTalk() {
    Object* partner = WhoCanTalk();
    if (!partner) return;
    TurnTo(*partner);
    // This comes before the CharacterStatus is fetched, as that is dereferenced untested: whoever
    // is handed to Hold must be Nameless or have a status.
    if (auto* nameless = partner->Get<Nameless>()) return nameless->Answer();
    auto& status = *partner->Get<CharacterStatus>();
    ReturnFriendship(*System().m_CharacterStatus, status);
    talkedTo_ = partner;
    lookedThen_ = LookOf(*System().m_Character);
    talkedAt_ = Game::Instance().time.Now;
    auto* matter = partner->Get<ChatLongSetting>();
    // Chat gets the first chance; only where there is none, or it returns false, does TalkManager
    // open.
    if (!matter || !matter->Chat()) Ref(TalkManager::Instance())->Show(status);
}

void PartnerSearch::Advance() {
    if (!System().m_CharacterStatus) return;
    if (!SentakuManager::IsAsking()) LookForTalker();
    LookForFallen();
}

Object* PartnerSearch::WhoCanTalk() {
    const CharacterStatus* player = System().m_CharacterStatus.Get();
    if (!player || !player->GiveChara || !Ability::CanAct(*player->object)) return nullptr;
    if (!player->GiveChara->IsActive()) return nullptr; // behind a counter, but hidden
    if (Distance(player->GiveChara->Position(), player->object->Position()) > kAcrossCounter)
        return nullptr; // has been taken elsewhere since
    return IsDown(*player->GiveChara) ? nullptr : player->GiveChara.Get();
}

void PartnerSearch::LookForTalker() {
    // Frames 0, 5, 10, 15, 20 and 25 of the count; on the others neither the partner nor the
    // button changes here.
    if (SystemManager::FrameCnt % kEverySlot != 0 || SystemManager::FrameCnt > kLastSlot) return;
    if (IsAway(*System().m_Character)) return Forget();
    Object* found = System().isCharacterSat() ? AtTable() : CloseBy(held_.Get());
    if (found && IsInConversation()) found = talkedTo_.Get(); // whoever passes between them
    if (!found) found = Somebody(InFront(Layer::Player, kOverKnees, true)); // who lies there
    Ref<Object>& partner = System().m_CharacterStatus->GiveChara;
    Object* const beside = FriendBeside();
    // A partner just missed holds off strangers and the friend beside until TalkCnt is spent, or
    // they would slip in at the first miss. A stranger or that friend, as partner, has no such
    // claim.
    const bool isMissed = TalkCnt > 0 && partner && partner != beside && !partner->Get<Nameless>();
    if (!found && !held_ && !isMissed) // nobody means a stranger whom they do not look at
        found = CloseBy(nullptr, SomebodyNameless, kLookedAt);
    if (!found && !held_ && !isMissed) found = beside;
    if (found) {
        partner = found;
        TalkCnt = kPatience;
    } else {
        // One miss is never enough, however long a frame takes.
        TalkCnt -= std::min(Game::Instance().time.Delta, kPatience / 2);
        // With frames of 0.02 s about five misses in a row let go of the partner; with long frames
        // the cap of 0.05 makes it two. Then held_ takes over, or nobody.
        if (TalkCnt <= 0) partner = held_;
    }
    System().controls->SetAvailable("Talk", WhoCanTalk());
}

// Whom the player looks at is meant, and not their neighbour; else the friend beside the player.
Object* PartnerSearch::AtTable() {
    // The first call is a ray, as isWide_ begins true. Its find is kept for the sphere's turn,
    // where it wins over a neighbour whom the sphere touched first.
    isWide_ = !isWide_;
    Object* found = Somebody(InFront(Layer::Player, kOverKnees, isWide_));
    if (!isWide_)
        aimedAt_ = found;
    else if (aimedAt_)
        found = aimedAt_.Get();
    if (!found && !held_) found = FriendBeside();
    // After a ray that found nobody the answer is nobody, though the sphere may yet find somebody;
    // the patience of LookForTalker bridges that one turn.
    return found || held_ || !isWide_ ? found : CloseBy(nullptr);
}

bool PartnerSearch::IsInConversation() const {
    constexpr double kPause = 4; // seconds
    constexpr float kFacing = 0.9f, kStillLooks = 0.98f;
    if (!talkedTo_ || Game::Instance().time.Now > talkedAt_ + kPause) return false;
    const Object& player = *System().m_Character;
    // 0.98 lets the look stray by some 11 degrees, and 0.9 below allows the partner some 26 to the
    // side. The distance, 1.8 m, is as far as the sphere of InFront reaches.
    if (Dot(LookOf(player), lookedThen_) < kStillLooks) return false;
    const Vec3 towards = talkedTo_->Position() - player.Position();
    return Length(towards) < kReach + kRadius && Dot(Normalize(towards), Ahead(player)) > kFacing;
}

void PartnerSearch::Hold(Object& who) {
    System().m_CharacterStatus->GiveChara = who;
    held_ = who;
    System().controls->SetAvailable("Talk", WhoCanTalk());
}

void PartnerSearch::Forget() {
    TalkCnt = 0;
    held_ = nullptr;
    // Started calls this as well, without knowing whether there is a player yet.
    if (System().m_CharacterStatus) System().m_CharacterStatus->GiveChara = nullptr;
    System().controls->SetAvailable("Talk", false);
}

void PartnerSearch::LookForFallen() {
    const auto* controller = System().m_Character->Get<CharacterController>();
    // The cast is made once, at the change from moving to halted; its find then stays until the
    // player moves again. Without a controller the player counts as standing.
    const bool wasMoving = std::exchange(isMovingB, controller && controller->m_Moving);
    Ref<Object>& fallen = System().m_CharacterStatus->RagdollChara;
    if (isMovingB)
        fallen = nullptr;
    else if (wasMoving)
        fallen = InFront(Layer::Ragdoll, kOverGround, true);
}
