/*
 * Fills the status window of one person. ShowStatus keeps the person in shown_ and asks; Build
 * then reads shown_ and lays out two halves, AddPerson with face, name and relations on one side
 * and AddValues with bars and states on the other. Both are made of the small row helpers, which
 * give each text a name, and a fact with nothing to say gets no row. The person who is played is
 * treated apart: no relationship to themselves, but their lessons if they are a pupil.
 */
#include "core/status/StatusManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/NameLine.h"
#include "core/canvas/Portraits.h"
#include "core/canvas/Windows.h"
#include "core/clock/Timetable.h"
#include "core/status/LessonsAhead.h"
#include "core/status/Standing.h"
#include "kit/characters/Health.h"
#include "math/Numbers.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <limits>
#include <span>

using namespace ui;

namespace {

constexpr float kRow = 30, kMostStrength = 50; // the second fills a bar

// Each charm is a pointer to the member that holds its time, so ActiveCharms can go through them
// in one loop and a new charm needs only a new row here.
constexpr struct {
    int64_t CharacterCharms::*until;
    const char* word;
} kCharms[] = {{&CharacterCharms::TimeCharmRecoverUp, "回復量増加"},
               {&CharacterCharms::TimeCharmLikabilityUp, "好感度増加"},
               {&CharacterCharms::TimeCharmDamageDown, "ダメージ減"},
               {&CharacterCharms::TimeCharmBarrier, "バリア"}};

// What a number means that has no best and no worst.
struct Word {
    int from;
    const char* text;
};
// The smallest int, for the last row of each list below. AddState takes the first row that the
// value reaches and uses it unchecked, so a list must run downwards and end with kAny.
constexpr int kAny = std::numeric_limits<int>::min();
constexpr Word kMoods[] = {{1, "mood.good"}, {0, "mood.calm"}, {kAny, "mood.bad"}};
constexpr Word kConditions[] = {{0, "condition.good"}, {kAny, "condition.bad"}};
constexpr Word kHungers[] = {
    {80, "hunger.great"}, {40, "hunger.some"}, {8, "hunger.little"}, {kAny, "hunger.none"}};

// TimeCharmON is the main switch: while it is off, times above zero in the single charms are not
// listed. The result is empty when nothing is active, and then AddFact leaves out the row.
std::string ActiveCharms(const CharacterStatus& who) {
    std::string charms;
    if (who.TimeCharmON)
        for (const auto& [until, word] : kCharms)
            if (who.*until > 0) charms += "[" + Localize::FindKey(word) + "]";
    return charms;
}

// The position in Likability is the number of the person who is liked. Among equals the first one
// wins. A highest liking below LikeBestFriend names nobody, and neither does position 0, since
// GetPlayerNameFromIDnum has no name for numbers below 1.
std::string MostLiked(const CharacterStatus& who) {
    const auto most = std::ranges::max_element(who.Likability);
    const bool isLiked = most != who.Likability.end() && *most >= SystemManager::LikeBestFriend;
    return isLiked ? StatusManager::GetPlayerNameFromIDnum(int(most - who.Likability.begin())) : "";
}

// The counterpart of MostLiked: the lowest liking counts, but only below zero, so somebody who is
// merely indifferent to all has no such row.
std::string MostHated(const CharacterStatus& who) {
    const auto least = std::ranges::min_element(who.Likability);
    const bool isHated = least != who.Likability.end() && *least < 0;
    return isHated ? StatusManager::GetPlayerNameFromIDnum(int(least - who.Likability.begin()))
                   : "";
}

// Compares addresses and not numbers: it asks whether this is the very status object that the
// player controls.
bool IsPlayed(const CharacterStatus& who) { return &who == System().m_CharacterStatus.Get(); }

void AddText(Widget& to, const char* name, Place place, std::string text, Ink ink = {},
             float align = 0) {
    to.Add<Text>(place, std::move(text), ink, align).name = name;
}

Stack& AddRow(Widget& to, const char* key, float width, float height = kRow) {
    Stack& row = to.Add<Stack>(Place{.size = {0, height}}, 0);
    row.Add<Text>(Place{kLeft, {}, {width, kFit}}, Localize::FindKey(key),
                  Ink{theme.small, theme.softInk});
    return row;
}

// Nothing to say has no row, and what is long takes several lines.
void AddFact(Widget& to, const char* key, const char* name, const std::string& fact,
             float width = 180) {
    if (!fact.empty()) AddText(AddRow(to, key, width, kFit), name, {kLeft, {}, {0, kFit}}, fact);
}

// The bar is held between empty and full while the number beside it is not: with a most of 50, a
// value of 20 fills 0.4 of the bar, and 60 fills it wholly but still reads 60. A most of zero
// gives an empty bar instead of a division by zero.
void AddValue(Widget& to, const char* key, const char* name, float value, float most,
              const Paint& paint) {
    Stack& row = AddRow(to, key, 130);
    const float share = most > 0 ? std::clamp(value / most, 0.f, 1.f) : 0;
    row.Add<Bar>(Place{kLeft, {}, {0, 14}}, share, paint).track = theme.line;
    AddText(row, name, {kLeft, {}, {56, kFit}}, TextOf(value), {}, 1);
}

// Shows the word and the number side by side. With kHungers, 39 misses 80 and 40 and stops at 8,
// so it reads "hunger.little".
void AddState(Widget& to, const char* key, const char* name, int value,
              std::span<const Word> words) {
    Stack& row = AddRow(to, key, 130);
    const auto fits = [value](const Word& word) { return value >= word.from; };
    const std::string word = Localize::FindKey(std::ranges::find_if(words, fits)->text);
    row.Add<Text>(Place{kLeft, {}, {0, kFit}}, word);
    AddText(row, name, {kLeft, {}, {56, kFit}}, std::to_string(value), {}, 1);
}

void AddPerson(Widget& to, const CharacterStatus& who) {
    const Place line{.size = {0, kFit}};
    if (const auto face = PortraitOf(who)) // animals have none
        to.Add<Image>(Place{.anchor = kTop, .size = {150, 150}}, face, 75.0f, 5.0f);
    to.Add<NameLine>(line, Localize::GetName(who), Ink{theme.title}, 0.5f).name = "textName";
    const Ink soft{theme.body, theme.softInk};
    if (const std::string reading = Localize::GetReading(who); !reading.empty())
        AddText(to, "textReading", {.anchor = kTop}, reading, soft);
    const std::string room = StudentManager::GetClassroomStringFromClassNum(who.ClassRoom);
    Stack& about = to.Add<Stack>(Place{.anchor = kTop}, 0, 24);
    if (!room.empty())
        AddText(about, "textClassroom", {}, Localize::FindKey("status.class") + " " + room, soft);
    AddText(about, "textMoney", {}, InYen(who.Money), soft);
    // For the played person the fact is empty, so AddFact adds no row and Standing is not asked
    // how they like themselves.
    AddFact(to, "status.relationship", "textRelationship",
            IsPlayed(who) ? "" : Standing::With(who).words);
    AddFact(to, "status.like", "textLike", MostLiked(who));
    AddFact(to, "status.hate", "textHate", MostHated(who));
    AddFact(to, "status.charms", "textCharm", ActiveCharms(who));
}

void AddValues(Widget& to, const CharacterStatus& who) {
    // Somebody without Health simply has no row for life. The fraction is cut off before both bar
    // and number, so 0.6 left shows as 0.
    if (const auto* health = who.m_Health.Get())
        AddValue(to, "status.life", "textLife", std::trunc(health->m_CurrentHealth),
                 health->m_MaxHealth, theme.pink);
    AddState(to, "status.mood", "textMood", who.isMood, kMoods);
    AddState(to, "status.condition", "textCondition", who.Condition, kConditions);
    AddState(to, "status.hungry", "textHungry", who.Hungry, kHungers);
    AddValue(to, "status.intelligence", "textIntelligence", who.Intelligence, kMostStrength,
             theme.blue);
    AddValue(to, "status.arm", "textArmStrength", who.ArmStrength, kMostStrength, theme.purple);
    AddValue(to, "status.leg", "textLegStrength", who.LegStrength, kMostStrength, theme.purple);
    AddFact(to, "status.wantEat", "textWantEat", Localize::FindKey(who.WantEat), 130);
}

} // namespace

// Looks first for the person's object in the world and takes the name from its status, which it
// must have. For somebody who is not there, a fresh record that carries only the number is enough
// for Localize. Numbers below 1 give an empty name.
std::string StatusManager::GetPlayerNameFromIDnum(int cnum) {
    if (cnum < 1) return {};
    if (const Object* played = System().GetCharacterObjFromID(cnum))
        return Localize::GetName(*played->Get<CharacterStatus>());
    CharacterRecord somebody;
    somebody.ID = cnum;
    return Localize::GetName(somebody);
}

// shown_ is set before Ask because Build reads it. An object without a CharacterStatus empties
// shown_ and asks nothing, and then is not handed on.
void StatusManager::ShowStatus(Object& gobj, const BoundCall<>& then) {
    shown_ = gobj.Get<CharacterStatus>();
    if (shown_) Ask(then);
}

void StatusManager::Build(ui::Canvas& canvas) {
    Stack& content =
        AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {1080, kFit}},
                  Localize::FindKey("menu.status"), Icon::Card, ChooseNone, theme.blue);
    // Without a person, only the window with its title and close button is built.
    if (!shown_) return;
    Stack& halves = content.Add<Stack>(Place{.size = {0, kFit}}, 0, 30);
    AddPerson(halves.Add<Stack>(Place{.size = {490, kFit}}, 1, 8), *shown_);
    AddValues(halves.Add<Stack>(Place{.size = {0, kFit}}, 1, 8), *shown_);
    // Two conditions: the window must be about the played person, and that person must be a pupil.
    // The lessons go below both halves, in content.
    if (IsPlayed(*shown_) && IsPupil(System().m_CharaNum)) AddLessonsAhead(content);
    if (shown_->ID == CharacterRecord::kNobody)
        AddText(content, "TextNotSaved", {.size = {0, kFit}}, Localize::FindKey("status.notSaved"),
                Ink{theme.small, theme.softInk}, 0.5f);
}
