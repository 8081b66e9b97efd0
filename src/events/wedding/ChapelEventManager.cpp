/*
 * Stages a wedding with a couple that can be fought and guests who watch. CharacterShow brings in
 * the couple, sets the repeated calls going and then seats the guests one by one. WatchFight sends
 * the guests running when a fight starts and back when it ends. After the couple's defeat, Won
 * leads to ResetCharacter, which puts both back at the altar and lets the bell toll again. The
 * couple is in cast and the guests are in guests, so that each group can leave by itself.
 */
#include "events/wedding/ChapelEventManager.h"

#include "actions/CharacterRespawner.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/Talker.h"
#include "engine/Game.h"
#include "events/wedding/ChapelBellFallTriger.h"
#include "kit/characters/items/Impact.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Flight.h"

namespace {

// Leaves the stage without a ceiling: its box has a floor, but any height above that counts.
constexpr float kAny = std::numeric_limits<float>::max();

constexpr TimedEvent::Plan kWedding{.slot = FrameSchedule::Slot::Chapel,
                                    .hours = {At(18), At(21)},
                                    .stage = {{-25.7f, -2.54f, -25.26f}, {45.3f, kAny, 149.74f}},
                                    .trophy = Trophy::ID::Event_Wedding1,
                                    .told = TimedEvent::Told::Once,
                                    .title = "ウエディングチャペルで挙式!"};

constexpr const char* kBride = "Enemy/MobGirl_Weding2facenum1";
constexpr const char* kGroom = "Enemy/taxido_whitefacenum1";
constexpr const char* kFriend = "Character/2_sifuku_yellow_onepi (Chapel)facenum1";
constexpr const char* kColleague = "Character/Yakuza2_FBX_LOD3MNeckTieWhiteBody (Chapel)facenum1";

// By their seats; who has none greets as everybody.
constexpr const char* kWomen[] = {"",
                                  "",
                                  "",
                                  "",
                                  "",
                                  "",
                                  "いつまでやってるのかな。",
                                  "おなかすいた･･･。",
                                  "絶対結婚してやる！！",
                                  "ブーケトスまだかな。"};
constexpr const char* kMen[] = {"", "", "すぐ別れるほうに1万円かける。", "", "", "", "", ""};
constexpr Color kDresses[] = {0xe8a070, 0x8fb8e0, 0xb98ac9, 0x8fc9a0, 0xf0b0c0};

constexpr float kNervous = 60; // of health
constexpr int kStrokes = 3;
constexpr float kBetweenStrokes = 2.2f, kBetweenRemarks = 15; // seconds
// Where is the ring?
constexpr const char* kPoses[] = {"stand_06", "stand_02_boy", "stand_03_boy", "stand_05"};
constexpr float kLooksRound = 0.5f, kBetweenPoses = 3, kLiesThere = 4;

} // namespace

const TimedEvent::Plan& ChapelEventManager::ItsPlan() const { return kWedding; }

Routine ChapelEventManager::CharacterShow() {
    Festive->SetActive(true);
    strokes_ = kStrokes;
    Every(0, kBetweenStrokes, &ChapelEventManager::Toll);
    Hanayome = cast.Enter(*object, kBride, *PosYome);
    Hanamuko = cast.Enter(*object, kGroom, *PosMuko);
    // Only bride and groom are in cast, so only they have to fall for a win; guests never count.
    for (const Ref<Object>& one : cast.members) {
        cast.MustFall(*one);
        Troupe::Weaken(*one, kNervous);
    }
    Every(kLooksRound, kBetweenPoses, &ChapelEventManager::Wait);
    Every(kLooksRound, kLooksRound, &ChapelEventManager::WatchFight);
    Every(kBetweenRemarks, kBetweenRemarks, &ChapelEventManager::Chatter);
    // The seat's number picks the greeting. There are eight texts for men and ten for women, so
    // neither list of places may be longer.
    for (size_t i = 0; i < PosMan.size(); ++i) {
        co_await Seconds(0.1f);
        Invite(kColleague, PosMan[i], kMen[i], {});
    }
    for (size_t i = 0; i < PosWoman.size(); ++i) {
        co_await Seconds(0.1f);
        // Five colours go round: the sixth woman wears the first one again.
        Invite(kFriend, PosWoman[i], kWomen[i], kDresses[i % std::size(kDresses)]);
    }
}

void ChapelEventManager::Invite(const std::string& who, const Place& place, const char* greeting,
                                Color dye) {
    Object& guest = guests.Enter(*object, who, *place.point);
    // The number grows with each guest who has come in, so no two get the same.
    Troupe::LookDifferent(guest, uint32_t(guests.members.size()), dye);
    // An empty text gives no greeting of their own, and keeps the guest out of the list that
    // Chatter goes through.
    if (*greeting) {
        Talker::Of(guest).GreetWith(greeting, false);
        talkative_.emplace_back(guest);
    }
    guest.Get<CharacterStatus>()->MySeat = place.seat;
    guest.Get<CharacterAI>()->SitAtOnce(place.seat.Get());
}

// One after the other, so that none repeats themselves soon.
void ChapelEventManager::Chatter() {
    // The list is empty until the first guest with a text has come, and front() needs one.
    if (talkative_.empty() || isAfraid_) return;
    Troupe::SpeakUp(*talkative_.front());
    // Whoever has spoken goes to the end. With five speakers and 15 seconds between remarks, each
    // has a turn every 75 seconds.
    std::ranges::rotate(talkative_, talkative_.begin() + 1);
}

void ChapelEventManager::Wait() { cast.KeepBusy(kPoses); }

void ChapelEventManager::Toll() {
    // Rings at 3, 2 and 1, that is after 0, 2.2 and 4.4 seconds; the fourth call finds 0 and
    // cancels itself. The count is then -1, so it must be set anew before the next tolling.
    if (strokes_-- > 0)
        Bell->Ring();
    else
        Cancel(&ChapelEventManager::Toll);
}

void ChapelEventManager::WatchFight() {
    // Acts only on a change, or the guests would be told to flee anew every half second.
    if (cast.IsFighting() == isAfraid_) return;
    isAfraid_ = !isAfraid_;
    isAfraid_ ? TakeCover() : SitDownAgain();
}

void ChapelEventManager::TakeCover() {
    for (const Ref<Object>& guest : guests.members) RunawayStart(*guest->Get<CharacterAI>());
}

void ChapelEventManager::SitDownAgain() {
    for (const Ref<Object>& guest : guests.members) {
        auto& mind = *guest->Get<CharacterAI>();
        // Leaves alone the dead and those who still sit.
        if (mind.IsAlive() && !mind.m_Sit->m_Active) mind.ResetAim();
    }
}

// The couple lies there for 4 seconds before it is up again.
void ChapelEventManager::Won() { After(kLiesThere, &ChapelEventManager::ResetCharacter); }

void ChapelEventManager::ResetCharacter() {
    const struct {
        Object &who, &place;
        const char* words;
    } couple[] = {{*Hanayome, *PosYome, "邪魔するものには死を！"},
                  {*Hanamuko, *PosMuko, "二人の愛は、誰にも邪魔させない！"}};
    for (const auto& [who, place, words] : couple) {
        // Each goes back to their own place, wherever the fight has taken them, and gets new
        // words, which are spoken below once both are up.
        who.Get<CharacterRespawner>()->SpawnLocal(place.Position(), place.Rotation());
        Talker::Of(who).GreetWith(words);
        ShowEffect("Effect/Confetti", place.Position() + Vec3{0, 2, 0}, {0, 1, 0});
    }
    cast.GetUp();
    for (const Ref<Object>& one : cast.members) Troupe::SpeakUp(*one); // whoever is there hears it
    SitDownAgain();
    // Toll has used up its strokes and cancelled itself, so both the count and the call are needed
    // again.
    strokes_ = kStrokes;
    Every(0, kBetweenStrokes, &ChapelEventManager::Toll);
}

// The guests go at once; the couple stays until the player looks away.
bool ChapelEventManager::CharacterHide() {
    guests.Leave();
    // These refer to guests who have just left, and Chatter must not pick one of them.
    talkative_.clear();
    isAfraid_ = false;
    // False means that the couple is still here. Light and music stay on with them, unless
    // MustAllGo overrules the player's view.
    if (cast.IsInView() && !MustAllGo()) return false;
    Festive->SetActive(false);
    return TimedEvent::CharacterHide();
}
