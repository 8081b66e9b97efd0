/*
 * Stages a timed show in a park, with a small quest in it. CharacterShow puts the two heroines and
 * the underlings in their places and starts three repeating checks: Perform, StayInPark and Cower.
 * When RangerWhite is carried or led into the exit trigger, FindExit sets Clear, gives the trophy
 * and turns the underlings on the player; from then on Perform has RangerYellow join the fight.
 * CharacterHide returns true only when all have left, and isGoingHome_ decides whether they slip
 * away unseen or are taken off together.
 */
#include "events/heroes/SentaiManager.h"

#include "actions/Carry.h"
#include "actions/Companions.h"
#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "creator/CharaLook.h"
#include "engine/time/Routines.h"
#include "events/kit/Onlookers.h"
#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/RandomWalk.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Fighting.h"
#include "npc/following/Following.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr const char *kWhite = "2_sentaiWhite (Mob)", *kYellow = "2_sentaiYellow (Mob)",
                     *kUnderling = "taitsu";
constexpr float kBreath = 0.1f, kAct = 1, kTriumph = 6;  // seconds
constexpr float kGlance = 0.3f;                          // seconds: before she can set out
constexpr float kReads = 6;                              // seconds
constexpr float kPause = -1.5f;                          // seconds, compared to other people's
constexpr float kStalls = 20, kFarHeard = 20, kLawn = 5; // metres
constexpr uint32_t kFirstNumber = 80;                    // of the people in tights
constexpr int kTrusts = 10;                              // and goes along with whoever asks

constexpr const char* kVillainous[] = {"sumo-hand", "pngn_walk", "ninja_pose01", "taunt_01"};

void Play(Object& who, std::vector<std::string> part) {
    who.Add<RandomWalk>([&](RandomWalk& acting) {
        acting.RandomAnimeBase = std::move(part);
        // They act on the spot for now. Accompany and TakeLeave later set this to true.
        acting.WalkF = false;
        acting.minCnt = kPause;
    });
}

// Whatever was between them before.
void StandBy(CharacterAI& heroine, Object& player) {
    heroine.ResetAim();
    heroine.object->Get<Comrades>()->Friends = {player};
}

bool IsFighting(const Ref<Object>& who) {
    const auto* mind = who ? who->Get<CharacterAI>() : nullptr;
    return mind && mind->IsAlive() && mind->isAttacker();
}

} // namespace

const TimedEvent::Plan& SentaiManager::ItsPlan() const {
    // Being static, the plan outlives the call, so the returned reference stays valid. HasStrayed
    // reads its stage and FindExit its trophy.
    static constexpr Plan kShow{.slot = FrameSchedule::Slot::HeroShow,
                                .hours = {At(17), At(21)},
                                .stage = {{-50, -0.1f, -171}, {19, 1000, 93}},
                                .trophy = Trophy::ID::Event_LostPerson,
                                .told = Told::EachTime,
                                .title = "なかよし公園にシェッカー出現！"};
    return kShow;
}

Routine SentaiManager::CharacterShow() {
    isGoingHome_ = false;
    RangerWhite = cast.Enter(*object, kWhite, *RangerTrms[0]);
    // Done for every id in kPlayedIDs, so it does not matter which character the player has when
    // asking her to come along.
    for (const int id : kPlayedIDs)
        RangerWhite->Get<CharacterStatus>()->Likability[size_t(id)] = kTrusts;
    Play(*RangerWhite, {"shade_face_boy", "be_small"});
    co_await Seconds(kBreath);
    RangerYellow = cast.Enter(*object, kYellow, *RangerTrms[1]);
    RangerYellow->Add<Comrades>(); // never runs
    Play(*RangerYellow, {"photo_pose_boy_02", "kabuki_02", "taunt_01"});
    for (const Ref<Object>& place : EnemyTrms) {
        co_await Seconds(kBreath);
        Object& underling = Enemy.Enter(*object, kUnderling, *place);
        Enemy.MustFall(underling, true);
        // The size already includes the newcomer. Counting from an empty troupe, the first gets
        // number 81 and pose 1, and the fourth gets 84 and pose 4 % 4 = 0, the first in the list.
        Troupe::LookDifferent(underling, kFirstNumber + uint32_t(Enemy.members.size()));
        Play(underling, {kVillainous[Enemy.members.size() % std::size(kVillainous)]});
    }
    Every(kAct, kAct, &SentaiManager::Perform);
    Every(kAct, kAct, &SentaiManager::StayInPark);
    Every(kGlance, kGlance, &SentaiManager::Cower);
}

// Whoever has lost her way has nowhere to run, and hides where she is.
void SentaiManager::Cower() {
    auto* mind = RangerWhite ? RangerWhite->Get<CharacterAI>() : nullptr;
    // Her flight gets her own object as its target, so it leads nowhere. This is checked every 0.3
    // seconds, as each new flight may pick another target.
    if (mind && mind->isMoveMode == MoveMode::Runaway) mind->Agent_Target = RangerWhite;
}

// Wherever the lost one goes. Before that nobody stands in the way of whoever wants to ask her.
void SentaiManager::Accompany(const Ref<Object>& who) const {
    if (!who) return;
    who->Get<CharacterStatus>()->DefaultPoint = RangerWhite;
    who->Get<RandomWalk>()->WalkF = true;
}

void SentaiManager::Perform() {
    if (!RangerYellow) return;
    LookOn(*RangerYellow, kStalls);
    // Being more than 5 metres from her starting place counts as being led away: the others then
    // follow her, and the exit is shown.
    if (RangerWhite && Distance(RangerWhite->Position(), RangerTrms[0]->Position()) > kLawn) {
        Accompany(RangerYellow);
        for (const Ref<Object>& underling : Enemy.members) Accompany(underling);
        ShowExit();
    }
    if (Clear) HelpPlayer(*RangerYellow->Get<CharacterAI>());
}

// On the map, too.
void SentaiManager::ShowExit() {
    auto* battles = Battles::Instance();
    // The exchange stands last on purpose: the flag is set only when the exit really can be shown.
    // Were it first, a call without an Exit or a Battles instance would use up the one message.
    if (!battles || Clear || !Exit || std::exchange(isExitShown_, true)) return;
    battles->Seek(*this, {Exit});
    System().messages->MessageAdd(Localize::FindKey("park.exit"), kReads);
}

void SentaiManager::HideExit() {
    if (auto* battles = Battles::Instance(); battles && std::exchange(isExitShown_, false))
        battles->Seek(*this, {});
}

// For as long as one of them fights.
void SentaiManager::HelpPlayer(CharacterAI& heroine) {
    // Finds the first underling who is still fighting. Perform calls this every second, so she
    // takes on another as soon as she no longer attacks anybody.
    const auto foe = std::ranges::find_if(Enemy.members, IsFighting);
    if (foe != Enemy.members.end() && !heroine.isAttacker()) AttackStart(heroine, **foe);
    if (!Enemy.HasFallen()) return;
    // Stops the calls that lead here, so the cheer and the pose come only once.
    Cancel(&SentaiManager::Perform);
    heroine.m_chatEvent->Chat(Localize::FindChat("正義は勝つ！さあ、カレーよ！"), kFarHeard);
    heroine.m_GenericAnime->PlayFor(kTriumph, "photo_pose_boy_02", "banzai", false, false);
}

bool SentaiManager::HasStrayed() const {
    return RangerWhite && !ItsPlan().stage.Has(RangerWhite->Position());
}

void SentaiManager::StayInPark() {
    // A fight puts this off, so the show is not called off in the middle of one that has moved
    // beyond the stage.
    if (HasStrayed() && !Enemy.IsFighting()) CallOff();
}

// Whoever has led her away goes on alone, and the others do not wait for her.
void SentaiManager::TakeLeave() {
    // Makes later calls of CharacterHide take the unseen way out and not come here again.
    // RangerWhite is sure to exist, since HasStrayed has just checked it.
    isGoingHome_ = true;
    LeaveArms(*RangerWhite);
    DefendEnd(*RangerWhite->Get<CharacterAI>());
    RangerWhite->Get<ChatEvent>()->Chat(Localize::FindChat("じゃあね。"), kFarHeard);
    RangerWhite->Get<RandomWalk>()->WalkF = true;
}

// The show goes on behind the player's back, and heroines do not vanish before anybody's eyes.
bool SentaiManager::CharacterHide() {
    HideExit();
    if (!isGoingHome_ && HasStrayed()) TakeLeave();
    if (isGoingHome_ && !MustAllGo()) {
        // Kept in a variable of its own so that the underlings are asked every time. Written
        // straight after the &&, they would not be asked until the cast had gone.
        const bool areFoesGone = Enemy.LeaveUnseen();
        return cast.LeaveUnseen() && areFoesGone;
    }
    if (!isGoingHome_ && !IsPlayerThere()) return false;
    Enemy.Leave();
    // The underlings are already gone at this point; the heroines wait until they are out of view,
    // unless all must go.
    if (cast.IsInView() && !MustAllGo()) return false;
    cast.Leave();
    return true;
}

// The fight at the exit is over by then. Else they would all be up again, and around her.
void SentaiManager::HoursPass() {
    TimedEvent::HoursPass();
    if (!Clear) return;
    // Without this, Perform would go on calling HelpPlayer with a troupe that has just been
    // emptied.
    Cancel(&SentaiManager::Perform);
    Enemy.Leave();
}

void SentaiManager::FindExit(Object& who) {
    constexpr const char* kRelief = "唷!!";
    who.Get<ChatEvent>()->Chat(Localize::FindChat(kRelief), kFarHeard);
    for (const Ref<Object>& ranger : {RangerWhite, RangerYellow}) // nobody asks for the exit again
        if (ranger) Talker::Of(*ranger).GreetWith(kRelief, false);
    // Set before the exit is hidden, because ShowExit returns early once Clear is true. Perform,
    // which still runs, therefore cannot put the mark back.
    Clear = true;
    HideExit();
    EnemyChangeAttackMode();
    TrophyManager::Instance()->MissionClear(ItsPlan().trophy);
}

void SentaiManager::EnemyChangeAttackMode() {
    auto* heroine = RangerYellow ? RangerYellow->Get<CharacterAI>() : nullptr;
    // StandBy resets her aim, so it comes before the loop that gives her opponents. She starts
    // fighting only after all of them have been added.
    if (heroine) StandBy(*heroine, *System().m_Character);
    for (const Ref<Object>& underling : Enemy.members) {
        if (!underling || !underling->IsActive()) continue;
        auto& mind = *underling->Get<CharacterAI>();
        mind.AttackerAdd(RangerYellow.Get());
        mind.AttackerAdd(RangerWhite.Get());
        AttackStart(mind, *System().m_Character);
        if (heroine) heroine->AttackerAdd(underling.Get());
    }
    if (heroine) AttackerStart(*heroine);
}

void SentaiMaigoExitTrigger::Entered(Object& player) {
    auto* show = SentaiManager::Instance();
    // Covers the case where she is in the player's arms. The first check matters: without it,
    // empty arms could match a RangerWhite that is not there.
    if (show->RangerWhite && CarriedBy(player) == show->RangerWhite) show->FindExit(player);
}

void SentaiMaigoExitTrigger::TriggerEnter(Collider& other) {
    const auto* visitor = PasserBy<CharacterAI>(other);
    auto* show = SentaiManager::Instance();
    // Covers the case where she walks in herself. She must be the player's companion at that
    // moment; wandering in alone does not count.
    const bool isLed = visitor && IsCompanionOf(*System().m_Character, *visitor->object);
    if (isLed && visitor->object == show->RangerWhite) show->FindExit(*visitor->object);
}
