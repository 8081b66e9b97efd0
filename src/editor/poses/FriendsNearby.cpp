/*
 * Gives orders to the characters near whoever is in the studio: pose, face, words, gaze, waiting,
 * direction and following. Such an order goes through Tell, which picks them with Find and
 * remembers them in told_; taking back a pose, a face or words goes to FindAllTold, so that
 * friends who have walked off since are released too. Gazes and waits have to be renewed: looking_
 * and still_ hold whom they concern, and Frame sees to it. Lists that outlast a call hold Ref,
 * which tests false once a character is gone, while the plain pointers in Companions are meant for
 * use at once.
 */
#include "editor/poses/FriendsNearby.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/camera/Shown.h"
#include "editor/faces/Expressions.h"
#include "editor/poses/PoseMode.h"
#include "editor/poses/Posing.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/time/Routines.h"
#include "kit/Layers.h"
#include "kit/characters/ElbowRoom.h"
#include "kit/characters/ik/LookAtIK.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Following.h"
#include "npc/homes/Bedrooms.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr size_t kMost = 200;
constexpr float kStays = 5; // seconds, again and again

using Companions = FriendsNearby::Companions;

// Skips null and whoever is in the list already.
void AddOnce(Companions& to, CharacterStatus* who) {
    if (who && std::ranges::find(to, who) == to.end()) to.push_back(who);
}

bool IsPlayed(const CharacterStatus& who) { return who.object->tag == "Player"; }

// Null both for a character who is gone and for one without a CharacterAI, so one test covers the
// two cases.
CharacterAI* MindOf(const Ref<CharacterStatus>& who) {
    return who ? who->object->Get<CharacterAI>() : nullptr;
}

} // namespace

// Binds the message name to the method, so that a wait ordered during the day ends when the
// weekday changes.
const std::vector<NamedCall> FriendsNearby::kCalls = {
    {"WeekdayChanged", &FriendsNearby::EndForNight}};

// Works in two passes: first whoever is on the Player layer within reach of the middle, then out
// go the played character, those who like the player too little and those too far from the player.
// Somebody must therefore be near both the studio's character and the player.
Companions FriendsNearby::Find() const {
    const auto reach = float(SamePoseBestFriendDistance);
    // Null when that character is gone; the played one is the middle then.
    const Ref<Object> shown = CanvasCharaEditManager::Instance()->EditChara; // may have left
    const Vec3 middle = (shown ? shown : System().m_Character)->Position();
    Companions found; // also in a car, where nobody can be touched
    // The limit of kMost counts before the second pass, so characters who are dropped there use up
    // places as well.
    for (CharacterStatus* who : Game::Instance().world.FindAll<CharacterStatus>())
        if (found.size() < kMost && who->object->Layer() == Layer::Player &&
            Distance(who->object->Position(), middle) <= reach)
            found.push_back(who);
    const int player = System().m_CharacterStatus->ID;
    // GetDistancePlayer is held against the square of the reach: at 10 metres the limit is 100.
    std::erase_if(found, [&](const CharacterStatus* who) {
        return IsPlayed(*who) || who->LikingOf(player) < SystemManager::LikeAcquaintance ||
               System().GetDistancePlayer(who->object->Position()) > reach * reach;
    });
    return found;
}

// Starts from those near now and adds the remembered ones without doubling them. Whoever has
// become the played character since being told is left out.
Companions FriendsNearby::FindAllTold() const {
    Companions all = Find();
    for (const auto& who : told_)
        if (who && !IsPlayed(*who)) AddOnce(all, who.Get());
    return all;
}

Companions FriendsNearby::Tell() {
    Companions found = Find();
    if (found.empty()) // said at once, also while time stands still
        CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("edit.friends.none"), 3);
    // Drops those who are gone before the search below, so that told_ does not fill up with dead
    // references over many orders.
    std::erase_if(told_, [](const auto& who) { return !who; });
    for (CharacterStatus* who : found) {
        who->MovedFlag = true;
        if (std::ranges::find(told_, who, &Ref<CharacterStatus>::Get) == told_.end())
            told_.emplace_back(who);
    }
    return found;
}

void FriendsNearby::SetDistancePoseModeSamePoseBestFriend(bool bl) {
    // Goes by one metre and stops at the bottom: from 10 to 11 or 9, and from 1 with false to
    // max(0, 1) = 1.
    SamePoseBestFriendDistance = std::max(SamePoseBestFriendDistance + (bl ? 1 : -1), 1);
}

void FriendsNearby::SamePoseBestFriends(bool bl) {
    PoseMode& poses = *PoseMode::Instance();
    if (!bl) {
        // Reaches whoever is near now as well, whether told or not.
        for (const CharacterStatus* who : FindAllTold()) Posing::End(*who->object);
        return CanvasCharaEditManager::Instance()->TimePlayInstant();
    }
    // Asked before Tell, so without a chosen pose nobody is remembered or marked as moved. Layer 1
    // is asked for because layer 0 gives an empty name for the "talk_" poses too.
    if (poses.GetPoseAnimeBase(1).empty())
        return CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("edit.pose.first"),
                                                            3);
    for (const CharacterStatus* who : Tell()) {
        // The last false keeps PoseMode's choice where it is. With true, each friend in the loop
        // would move it on and get a different pose.
        poses.PoseAnimeSet(true, *who->object, false);
        who->m_Animator->Speed = System().m_CharacterStatus->m_Animator->Speed;
    }
}

void FriendsNearby::SameFaceFriends(bool bl) {
    const CharacterStatus& marked = *CanvasCharaEditManager::Instance()->EditCharaStatus;
    if (bl)
        for (CharacterStatus* who : Tell()) CopyFace(*System().m_CharacterStatus, marked, *who);
    else
        for (CharacterStatus* who : FindAllTold()) ResetFacial(*who);
}

void FriendsNearby::SetSameWords(bool bl) {
    // Comes before either branch, so a second order also replaces a round of speaking that is
    // still under way.
    Game::Instance().routines.Stop(speaking_); // nobody speaks up after having been hushed
    if (bl) {
        const Companions who = Tell();
        if (!who.empty()) AskForLine();
        // Copies the plain pointers into Refs, because the routine goes on over several pauses and
        // somebody may leave meanwhile.
        speaking_ = Start(Speak({who.begin(), who.end()}));
    } else {
        for (const CharacterStatus* who : FindAllTold()) ResetCharaEdit(*who->object);
    }
}

// Lets them speak in turn, 0.1 seconds apart, so ten friends take about one second. Those who are
// gone when their turn comes are skipped without a pause.
Routine FriendsNearby::Speak(std::vector<Ref<CharacterStatus>> who) {
    constexpr float kRead = 30, kPause = 0.1f; // metres, seconds
    for (const auto& each : who) {
        if (!each) continue;
        SetCharaEditChat(*each->object, kRead);
        co_await RealSeconds(kPause);
    }
}

void FriendsNearby::SetLookAt(bool bl) { LookAt(Gaze::Player, bl); }
void FriendsNearby::SetLookAtCamera(bool bl) { LookAt(Gaze::Camera, bl); }

// Lets go of the former gaze first, whichever it was, since one list and one gaze_ serve both
// goals. Taking back either order thus ends the other as well, and a new one replaces the old.
void FriendsNearby::LookAt(Gaze gaze, bool bl) {
    for (const auto& who : looking_)
        if (who && who->lookatIK) who->lookatIK->SetEnabled(false);
    looking_.clear();
    gaze_ = bl ? gaze : Gaze::Free;
    if (bl)
        for (CharacterStatus* who : Tell()) looking_.emplace_back(who);
    // Applies the new gaze at once instead of with the next frame.
    Frame();
    CanvasCharaEditManager::Instance()->TimePlayInstant();
}

void FriendsNearby::Frame() {
    if (IgnoreON) {
        // Decided anew each frame, because somebody may lie down or get up while IgnoreON stays
        // set.
        LetPass(!LiesAnybody());
        for (const CharacterStatus* who : FindAllTold()) ElbowRoom::ComeOut(*who->object);
    }
    KeepLooking();
    KeepStill();
}

// Greetings and talks turn heads, too, and let them go.
void FriendsNearby::KeepLooking() {
    if (gaze_ == Gaze::Free) return;
    std::erase_if(looking_, [](const auto& who) { // whoever is played looks ahead
        // Must be switched off before the entry goes: LookAt releases only those still in
        // looking_.
        if (who && IsPlayed(*who) && who->lookatIK) who->lookatIK->SetEnabled(false);
        return !who || IsPlayed(*who);
    });
    const Camera* camera = Game::Instance().visibility.Main();
    Object* const goal = gaze_ == Gaze::Camera ? (camera ? camera->object.Get() : nullptr)
                                               : System().m_CharacterStatus->Headtrm.Get();
    for (const auto& who : looking_) {
        if (!who->lookatIK) continue;
        // Target and switch are set again each frame, so whatever else has changed them in between
        // does not last.
        who->SetLookAtTarget(goal);
        if (!who->lookatIK->IsEnabled()) who->lookatIK->SetEnabled(true);
    }
}

// Both ways begin by ending the waits in still_, so a second false starts afresh with those who
// are near now. The leader is noted so that KeepStill can tell when it changes.
void FriendsNearby::SetAI_ONOFF(bool bl) {
    for (const Still& each : std::exchange(still_, {}))
        if (CharacterAI* mind = MindOf(each.who)) EndWait(*mind);
    if (bl) return;
    for (CharacterStatus* who : Tell())
        if (CharacterAI* mind = MindOf(who)) {
            InterruptFor(*mind, kStays);
            still_.push_back({who, mind->DefendCharacter});
        }
}

// Until they go along with somebody or part, are played, or the clock takes them elsewhere.
void FriendsNearby::KeepStill() {
    // Dropped entries are no longer renewed, but only somebody who is now played has the wait
    // ended here. For the others, whatever changed their state goes on undisturbed.
    std::erase_if(still_, [](const Still& each) {
        CharacterAI* mind = MindOf(each.who);
        if (mind && mind->IsPlayed()) EndWait(*mind);
        return !mind || mind->StopTalkWait <= 0 || mind->DefendCharacter != each.leader ||
               LeaderSleepsTonight(*mind->object);
    });
    // MindOf cannot be null here, since the step above has removed those without a mind.
    for (const Still& each : still_) InterruptFor(*MindOf(each.who), kStays);
}

// Nobody stands in the street until morning.
void FriendsNearby::EndForNight() {
    // A copy, because SetAI_ONOFF(true) empties still_. The waits end first, and then the same
    // characters are sent back to work.
    const std::vector<Still> still = still_;
    SetAI_ONOFF(true);
    for (const Still& each : still)
        if (CharacterAI* mind = MindOf(each.who)) ReturnToWork(*mind);
}

void FriendsNearby::IgnoreCollision(bool bl) {
    IgnoreON = bl;
    LetPass(bl && !LiesAnybody());
}

// Switches the whole Player layer against itself, so it concerns everybody on that layer and not
// just the friends who were told.
void FriendsNearby::LetPass(bool bl) {
    Game::Instance().physics.IgnoreLayers(Layer::Player, Layer::Player, bl);
}

// Looks at the played character and at told_; a lying character who was never told does not count.
bool FriendsNearby::LiesAnybody() const {
    const auto lies = [](const CharacterStatus& who) {
        const auto* posing = who.object->Get<Posing>();
        return posing && posing->IsLying();
    };
    return lies(*System().m_CharacterStatus) ||
           std::ranges::any_of(told_, [&](const auto& who) { return who && lies(*who); });
}

void FriendsNearby::SameDirectionFriends(int directionType) {
    const Object& player = *System().m_Character;
    for (const CharacterStatus* who : Tell()) {
        // From the friend to the player: with the friend at x = 0 and the player at x = 2, it
        // points along +x.
        const Vec3 way = Level(player.Position() - who->object->Position());
        if (who->m_RigidbodyCC)
            who->m_RigidbodyCC->SetRotation(directionType ? player.Rotation() : Facing(way));
    }
}

void FriendsNearby::PosemodeFollowMe(bool bl) {
    for (const CharacterStatus* who : Tell()) {
        auto* mind = who->object->Get<CharacterAI>();
        if (!mind) continue;
        DefendStart(*mind, *System().m_Character, bl);
        if (!bl) mind->Wait();
        // Applies to those who have a Posing already; none is created for this.
        if (auto* posing = who->object->Get<Posing>()) posing->mayWalk = bl;
    }
    if (bl) StandTogether(*System().m_Character);
}
