/*
 * Gives companions something to do while the one they follow stands about. PassTime adds up the
 * seconds it is called for; once these reach kSettles it turns the companion round, then lets it
 * go through kPastimes, with a glance at somebody whenever TakeTurns says so. What has to last
 * between calls lies in a Pastime component, added on first need. EndPastime stops the gesture and
 * clears IsAtIt, so the next PassTime turns the companion afresh.
 */
#include "npc/following/Pastimes.h"

#include "actions/Companions.h"
#include "actions/DanceGeneric.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "math/Rotation.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/following/Abreast.h"
#include "props/items/FullHand.h"

namespace {

constexpr float kSettles = 0.8f; // seconds, before it turns round
constexpr float kLooks = 6;      // seconds at somebody

constexpr HandWork kPastimes[] = {{.state = "Hands Hip Pose", .keepsItem = true},
                                  {.state = "thinkingtime", .keepsItem = true},
                                  {.state = "train_hand", .keepsItem = true},
                                  {.state = "Hands Forward Gesture", .keepsItem = true},
                                  {.state = "arm_cross_boy", .keepsItem = true},
                                  {.state = "stand_04", .isWhole = true, .keepsItem = true},
                                  {.state = "stand_06", .isWhole = true, .keepsItem = true},
                                  {.state = "TalkArmUp", .keepsItem = true}};

class Pastime : public ComponentOf<Pastime> {
public:
    bool IsAtIt = false;

    bool IsTurned(CharacterAI& companion); // a little more, unless it has

private:
    bool turns_ = true;
    float yaw_ = 0; // that it turns to
};

// To the player, but with its back to nobody who looks on.
float YawTo(const CharacterAI& companion) {
    // With a level view of length one: in front of the player Dot is -1, away is 0 and it faces
    // them squarely. Beside them away is 0.4, which turns it some 22 degrees against their view.
    // Right behind them away is 1.4, and it looks the opposite way to the player.
    constexpr float kOpen = 0.4f;
    const Vec3 view = AheadOf(*companion.DefendCharacter);
    const Vec3 way =
        Normalize(Level(companion.DefendCharacter->Position() - companion.object->Position()));
    const float away = std::max(Dot(way, view) + kOpen, 0.f);
    return AnglesOf(Facing(way - view * away)).y;
}

// Not at each small step of the player's, nor at each look.
bool Pastime::IsTurned(CharacterAI& companion) {
    constexpr float kTooFar = 50; // degrees
    const float yaw = YawTo(companion);
    // Once set, turns_ stays until TurnTowards is done, and the goal is renewed at each call until
    // then. Afterwards up to 50 degrees are let pass: from 350 to 10 is only 20 when wrapped, so
    // it stays as it is.
    turns_ |= !IsAtIt || std::abs(WrappedAngle(yaw - yaw_)) > kTooFar;
    if (!turns_) return true;
    yaw_ = yaw;
    turns_ = !TurnTowards(companion, yaw_);
    return !turns_;
}

void LookAtFriend(const CharacterAI& ai) {
    std::vector<Object*> friends = CompanionsNear(*ai.DefendCharacter);
    std::erase(friends, ai.object.Get());
    // Whom it follows is always among them, so OneOf never draws from an empty list.
    friends.push_back(ai.DefendCharacter.Get());
    const auto* whom = Game::Instance().random.OneOf(friends)->Get<CharacterStatus>();
    if (whom && ai.m_chatEvent) ai.m_chatEvent->LookAt(whom->Headtrm.Get(), kLooks);
}

} // namespace

void PassTime(CharacterAI& companion) {
    if (!IsHumanoid(*companion.object) || companion.isHoldHands ||
        companion.m_CharacterStatus->PoseMode)
        return;
    companion.TimePositionSame += companion.Seconds();
    if (companion.TimePositionSame < kSettles) return;
    auto* pastime = companion.object->Get<Pastime>();
    if (!pastime) pastime = &companion.object->Add<Pastime>();
    if (!pastime->IsTurned(companion)) return;
    // Checked after the turn: whoever swims or has its hands full still turns round, but makes no
    // gestures.
    if (IsAfloat(*companion.object) || FullHand::IsFull(*companion.object))
        return EndPastime(companion);
    if (!Stands(*companion.DefendCharacter)) return; // it will follow in a moment
    pastime->IsAtIt = true;
    if (TakeTurns(companion, kPastimes)) LookAtFriend(companion);
}

void EndPastime(CharacterAI& companion) {
    auto* pastime = companion.object->Get<Pastime>();
    // Only a pastime begun here is stopped. With IsAtIt already cleared, a second call leaves
    // whatever else is playing alone.
    if (!pastime || !std::exchange(pastime->IsAtIt, false)) return;
    if (companion.m_RigidbodyCC) companion.m_RigidbodyCC->TryStopGenericAnime(true);
}
