/*
 * Speaks, turns and gestures for one character and remembers how the day's talk went. Words go out
 * through the ChatEvent on the same object; whoever has none still turns to the other. Answer and
 * Tell both end in TurnTo, which halts the mind, lifts a napping head and aims the body until a
 * timer clears the aim. Greeting chooses its words from day numbers kept here and from counts in
 * Sayings, filed under the character's name, so an earlier Answer or NoteTalk changes what it
 * says.
 */
#include "conversation/Talker.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/ChatLongSetting.h"
#include "conversation/Friendship.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/Sayings.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Hearsay.h"
#include "engine/Game.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Does.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Following.h"

namespace {

constexpr float kStop = 3, kGesture = 2.1f; // seconds
constexpr float kTalk = 6;                  // seconds, until it has been read at leisure
constexpr float kTakesLeave = 10;           // seconds, in which who comes along says nothing else
constexpr float kFarewell = 180;            // seconds, before a best friend comes along again
// Of Sayings: what it has said, and what it has been told.
constexpr const char* kAnswer = "answer";
const std::string kPraise = "praise.", kAsked = "asked.";

} // namespace

Talker& Talker::Of(Object& character) {
    auto* talker = character.Get<Talker>();
    return talker ? *talker : character.Add<Talker>();
}

// Counts as a real talk, unlike Tell: HasAnswered turns true and Greeting drops its first words of
// the day.
void Talker::Answer(const Object& other, const std::string& words, bool sitsDown) {
    using enum DanceGeneric::NakuType;
    Sayings::Note(object->name, kAnswer);
    NoteTalk();
    if (auto* voice = object->Get<ChatEvent>()) voice->Answer(words);
    if (!IsHumanoid(*object)) object->Get<DanceGeneric>()->Naku(sitsDown ? Sit1 : Stand1);
    TurnTo(other);
}

void Talker::Tell(const Object& other, const std::string& words, float heard) {
    if (auto* voice = object->Get<ChatEvent>()) voice->Chat(words, heard);
    TurnTo(other);
}

void Talker::TurnTo(const Object& other) {
    if (auto* mind = object->Get<CharacterAI>()) InterruptFor(*mind, kStop);
    LiftHead();
    Face(other);
}

void Talker::NoteTalk() { spokeOn_ = System().clock->day(); }

void Talker::LiftHead() {
    constexpr const char *kNaps = "desk_sleep", *kListens = "thinkingtime";
    auto* anime = object->Get<GenericAnime>();
    if (!anime || !anime->Keeps(kNaps)) return;
    // A gesture in progress is left to finish; Gesture calls back here afterwards. Someone who
    // already listens gets the clip for another kTalk seconds.
    const bool isGesturing = anime->GetUpperState() != kNaps && anime->GetUpperState() != kListens;
    if (!isGesturing) anime->PlayFor(kTalk, "", kListens, true, false);
}

bool Talker::HasAnswered() const { return Sayings::By(object->name, kAnswer).times > 0; }

void Talker::Add(const std::string& words) {
    if (auto* voice = object->Get<ChatEvent>()) voice->AddToAnswer(words);
}

void Talker::Face(const Object& other) {
    if (Does<Sit>(*object)) return;
    if (auto* controller = object->Get<CharacterController>())
        controller->m_AimAt = other.Position();
    // Drops the timer of an earlier turn. Turned at 0 s and again at 2 s, the character looks
    // until 5 s; with the old timer left it would look away at 3 s.
    Cancel(&Talker::LookAhead);
    After(kStop, &Talker::LookAhead);
}

void Talker::LookAhead() {
    if (auto* controller = object->Get<CharacterController>()) controller->m_AimAt.reset();
}

std::string Talker::Greeting(const std::string& usual) {
    constexpr float kOften = 0.4f; // they speak of old times
    const auto* status = object->Get<CharacterStatus>();
    const auto* voice = object->Get<ChatEvent>();
    if (!status || !voice) return usual;
    const int today = System().clock->day();
    const bool hasSpoken = spokeOn_ == today;
    // The exchange stands before the && so that the day is stored even if they have spoken
    // already.
    const bool isFirst = std::exchange(metOn_, today) != today && !hasSpoken;
    std::string words;
    if (isFirst && friendship::IsToldTo(*status)) {
        if (Game::Instance().random.Chance(kOften)) words = Memories::Recall(*status);
        if (words.empty()) words = Phrases::Draw(*status, "again");
    }
    const auto* matter = object->Get<ChatLongSetting>();
    const bool invites = matter && matter->Invites(); // each time
    const bool isSettled = matter && !invites;
    const bool isNew = Sayings::By(object->name, voice->str_AisatuBU).times == 0;
    const bool isEcho = Hearsay::IsEcho(*object, usual);
    // Small talk takes the place of the usual greeting once that has been said, a talk has gone
    // before or it is an echo. If Phrases has none, the usual one still serves, except for a
    // settled matter.
    if (words.empty() && !invites && (isSettled || !isNew || hasSpoken || isEcho))
        words = Phrases::Draw(*status, "talk");
    if (!words.empty() || isSettled) return words;
    if (isEcho && System().bubbles->IsSaid(usual)) return ""; // in one breath
    // Noted here alone, so a greeting that gave way to other words is not counted as said.
    Sayings::Note(object->name, voice->str_AisatuBU);
    return usual;
}

void Talker::GreetWith(const std::string& words, bool isNews) {
    auto* voice = object->Get<ChatEvent>();
    if (!voice) return;
    // Greeting looks up str_AisatuBU in Sayings, so words not said before pass as new there.
    // hasNews_ stays set until a call with isNews false.
    voice->str_Aisatu = voice->str_AisatuBU = words;
    hasNews_ = isNews;
    if (isNews) voice->isSaw = false;
}

// Whoever the town does not count among its people, such as the guests of a wedding or a foe, is
// there for one thing.
bool Talker::HasMatter() const {
    const auto* who = object->Get<CharacterStatus>();
    return hasNews_ || (who && who->ID == CharacterRecord::kNobody && !who->isAnimal);
}

std::string Talker::Matter() const {
    const auto* voice = object->Get<ChatEvent>();
    const auto* who = object->Get<CharacterStatus>();
    if (!HasMatter() || !voice || !who) return "";
    const std::string own = hasNews_ ? "" : Phrases::Draw(*who, "talk");
    return own.empty() ? Phrases::AtThisHour(voice->str_AisatuBU) : own;
}

const char* Talker::HearPraise(const std::string& praise) {
    constexpr int kEnough = 3; // kind words a day
    const int today = System().clock->day();
    if (std::exchange(praisedOn_, today) != today) praisedToday_ = 0;
    // The count is read before it grows: the first three praises of a day give false, the fourth
    // true. Repeated ones count as well.
    const bool isTooMuch = praisedToday_++ >= kEnough;
    const std::string heard = kPraise + praise;
    // Looked up before noting, or each praise would find itself and pass for a repeated one.
    const bool isOld = Sayings::By(object->name, heard).times > 0;
    Sayings::Note(object->name, heard);
    if (isOld) return "repeated";
    return isTooMuch ? "worn" : "thanks";
}

const char* Talker::HearSorry() {
    const int today = System().clock->day();
    if (std::exchange(sorryOn_, today) != today) sorryToday_ = 0;
    ++sorryToday_;
    return sorryToday_ == 5 ? "sulk.fifth" : sorryToday_ == 10 ? "sulk.tenth" : "sulk";
}

void Talker::NoteQuestion(const std::string& topic) { Sayings::Note(object->name, kAsked + topic); }

bool Talker::WasAsked(const std::string& topic, int days) const {
    // Asked on day 7 with days = 2, this holds on days 7 and 8 and ends on day 9.
    return System().clock->day() < Sayings::By(object->name, kAsked + topic).day + days;
}

void Talker::Part() { parted_ = Game::Instance().time.Now; }
bool Talker::HasParted() const {
    const auto* mind = object->Get<CharacterAI>();
    const bool isAskedAgain = mind && IsFollowing(*mind);
    // Parted at 100 s, a follower counts as parted until 110 s, anyone else until 280 s. The start
    // value of parted_ lies so far back that nobody begins as parted.
    return Game::Instance().time.Now < parted_ + (isAskedAgain ? kTakesLeave : kFarewell);
}

void Talker::Gesture(const char* state, const char* base) {
    if (!IsHumanoid(*object)) return;
    if (auto* anime = object->Get<GenericAnime>())
        anime->PlayFor(kGesture, base, state, true, true);
    After(kGesture, &Talker::LiftHead); // whoever napped listens on
}
