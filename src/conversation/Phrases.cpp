/*
 * Chooses what somebody says on an occasion and puts it in their words. Created sorts the rows of
 * a table by occasion and marks each row once; the Draws then pass a test of fitness to Freshest,
 * which returns the least stale row that fits, or null. Whatever is drawn must go through Note,
 * since the ranking of the next draw rests on it. Say finishes a line for a named speaker in a
 * fixed order: greeting, manner, value, then the word for oneself and the cry. Without an instance
 * or a fitting row, the Draws return an empty text.
 */
#include "conversation/Phrases.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/KindNames.h"
#include "characters/VoiceKind.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Sayings.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/physics/Physics.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Does.h"
#include "math/Words.h"
#include "persistence/texts/Localize.h"
#include "world/weather/Weather.h"

#include <algorithm>
#include <cctype>
#include <ranges>
#include <sstream>

namespace {

using Who = const CharacterStatus&;

constexpr std::string_view kValue = "{0}";
constexpr std::string_view kHello = "{hello}";
constexpr std::string_view kFacts[] = {"answer.subject", "answer.lunch"}; // nobody changes them
constexpr double kLately = 300; // seconds that a line stays in the ear

bool IsBetween(double from, double to) {
    // The start is included and the end is not, so spans that meet do not overlap: 11:00 is noon
    // and no longer morning. A span over midnight would never hold, which is why "night" is the
    // opposite of 5 to 21.
    const double now = System().clock->GameTime();
    return now >= from && now < to;
}

std::string HelloNow() {
    const char* hello = IsBetween(At(5), At(11))    ? "hello.morning"
                        : IsBetween(At(11), At(17)) ? "hello.day"
                                                    : "hello.evening";
    return Localize::FindKey(hello);
}

// The sky stays grey after rain.
bool IsClear(const Object&) {
    const Weather* weather = Weather::Instance();
    const bool isFoggy = weather && weather->FogNow != Weather::Fog::None;
    return !isFoggy && !Game::Instance().visibility.environment.IsGrey();
}
bool IsSunny(const Object& who) { return IsClear(who) && IsBetween(At(6), At(17)); }

bool IsUnderRoof(const Object& who) {
    constexpr float kEyes = 1.6f, kHighest = 14; // metres
    const Vec3 eyes = who.Position() + Vec3{0, kEyes, 0};
    // A roof must lie between 1.6 and 15.6 m above the position; a higher ceiling counts as open
    // sky.
    const Vec3 sky = eyes + Vec3{0, kHighest, 0};
    return Game::Instance().physics.Linecast(eyes, sky, {.mask = Layer::kGround}).has_value();
}

// Nobody speaks of walking there.
bool IsInCar(const Object& who) {
    const auto* sit = who.Get<Sit>();
    return sit && sit->m_Active && sit->m_SitObject && sit->m_SitObject->DrivePassengerSeatPose;
}

bool IsAfoot(const Object& who) { return !Does<Sit>(who) && !Does<Swim>(who); }

// These ask only for an Object, so they serve the nameless, too; whatever needs a CharacterStatus
// belongs in kKinds. The words of a row are tested together: "morning rain" needs both.
constexpr struct {
    std::string_view word;
    bool (*holds)(const Object& who);
} kMoments[] = {
    {"morning", [](const Object&) { return IsBetween(At(5), At(11)); }},
    {"noon", [](const Object&) { return IsBetween(At(11), At(14)); }},
    {"afternoon", [](const Object&) { return IsBetween(At(14), At(17)); }},
    {"evening", [](const Object&) { return IsBetween(At(17), At(21)); }},
    {"night", [](const Object&) { return !IsBetween(At(5), At(21)); }},
    {"sunset", [](const Object&) { return IsBetween(At(17), At(19)); }},
    {"lit", [](const Object&) { return System().clock->isNight(); }}, // street lamps and lanterns
    {"Sunday", [](const Object&) { return System().clock->week() == 0; }},
    {"weekday", [](const Object&) { return System().clock->week() != 0; }},
    {"schoolday", // "after school" is still ahead
     [](const Object&) { return IsSchoolDay(System().clock->week()) && IsBetween(At(5), At(15)); }},
    {"taught", // has had a lesson today
     [](const Object&) { return System().clock->week() != 0 && IsBetween(At(9, 30), At(17)); }},
    {"schooled", // the player has been there today
     [](const Object&) {
         return IsPupil(System().m_CharaNum) && IsSchoolDay(System().clock->week()) &&
                IsBetween(At(15), At(22));
     }},
    {"rain",
     [](const Object&) {
         return Weather::Instance() && Weather::Instance()->RainNow >= Weather::LightRain;
     }},
    {"clear", IsClear},
    {"sunny", IsSunny},
    {"outdoors", [](const Object& who) { return !IsUnderRoof(who) && !IsInCar(who); }},
    {"indoors", IsUnderRoof},
    {"afoot", IsAfoot}, // neither sits nor swims
    {"school", [](const Object& who) { return IsAtSchool(who.Position()); }},
    {"town", [](const Object& who) { return !IsAtSchool(who.Position()); }}, // the rest of it
};

constexpr std::string_view kPolite = "polite", kVerbatim = "verbatim", kAnimal = "animal";
constexpr int kGrown = 20, kElder = 40, kOld = 60; // years

bool IsPolite(Who who) {
    const auto* voice = who.object->Get<ChatEvent>();
    // Only the beginning is looked at: "polite" must be the first of several manners.
    return voice && voice->Manner.starts_with(kPolite);
}

// Some animals speak in a manner of their own, as people do.
bool HasWords(Who who) {
    const auto* voice = who.object->Get<ChatEvent>();
    // People always do. An animal with a ChatEvent needs a Manner for it; one without a ChatEvent
    // counts as speaking, having no cry to give instead.
    return !who.isAnimal || !voice || !voice->Manner.empty();
}
std::string CryOf(Who who) { // as it greets
    const auto* voice = who.object->Get<ChatEvent>();
    return voice ? Localize::FindChat(voice->str_AisatuBU) : "";
}
int FeelingOf(Who who) { // for the player: 1, 0 or -1
    const int liking = who.LikingOf(System().m_CharacterStatus->ID);
    if (liking < 0 || who.isMood < 0) return -1;
    // The comparison becomes 1 or 0, so that exactly one of "fond", "wary" and "cross" holds for
    // anybody.
    return liking >= SystemManager::LikeAcquaintance;
}

std::string MannersOf(Who who) {
    const auto* voice = who.object->Get<ChatEvent>();
    // Somebody polite under 20 gets no " young". A "rustic" woman of 30 comes out as "rustic
    // female grown".
    const char* const age = who.Age >= kGrown ? " grown" : IsPolite(who) ? "" : " young";
    return (voice ? voice->Manner : "") + (who.Sex == 1 ? " female" : "") + age;
}

constexpr struct {
    std::string_view word;
    bool (*holds)(Who who);
} kKinds[] = {
    {kPolite, IsPolite},
    {kVerbatim, [](Who) { return true; }},
    {"young", [](Who who) { return who.Age < kGrown; }},
    {"grown", [](Who who) { return who.Age >= kGrown; }},
    {"elder", [](Who who) { return who.Age >= kElder; }},
    {"old", [](Who who) { return who.Age >= kOld; }},
    {"guest", [](Who) { return false; }}, // nobody with a name: see DrawAs
    {"pupil", [](Who who) { return who.ClassRoom > 0; }},
    {"classmate", // of the player
     [](Who who) {
         return who.ClassRoom > 0 && who.ClassRoom == System().m_CharacterStatus->ClassRoom;
     }},
    {"new", // to the player
     [](Who who) { return !Talker::Of(*who.object).HasAnswered(); }},
    {kAnimal, [](Who who) { return who.isAnimal; }},
    {"cat", [](Who who) { return who.isCat; }},
    {"horse", [](Who who) { return who.isHorse; }},
    {"pig", [](Who who) { return who.isPig; }},
    {"chicken", [](Who who) { return who.isChicken; }},
    {"fond", // of the player
     [](Who who) { return FeelingOf(who) > 0; }},
    {"wary", [](Who who) { return FeelingOf(who) == 0; }},
    {"cross", [](Who who) { return FeelingOf(who) < 0; }},
    {"keeper",
     [](Who who) {
         const auto* voice = who.object->Get<ChatEvent>();
         return voice && voice->IsServing();
     }},
};

// By the timetables. All pupils learn Japanese, English and computers, and do sports.
constexpr struct {
    std::string_view word;
    // Those that go without the subject: class 12 has math but no cooking. Short lists are filled
    // up with zeros, which match nobody, since Holds first asks for a ClassRoom above 0.
    std::array<int, 4> notIn; // classes
} kSubjects[] = {{"math", {11, 21}},
                 {"art", {11, 21}},
                 {"cooking", {12, 22, 31, 32}},
                 {"science", {21}},
                 {"music", {31}}};

// Within this namespace it hides the place test of the same name, which is therefore called as
// ::IsIn.
template <class List, class T> bool IsIn(const List& list, const T& word) {
    return std::ranges::find(list, word) != std::end(list);
}

template <class Table> auto RowOf(const Table& words, std::string_view word) {
    const auto found = std::ranges::find(words, word, [](const auto& each) { return each.word; });
    return found == std::end(words) ? nullptr : found;
}

constexpr std::string_view kDid = "did:", kNot = "no:", kJust = "just:"; // with the player
constexpr std::string_view kIn = "in:";                                  // a place of the plan
constexpr char kBut = '-';                                               // all but these

bool IsPlace(std::string_view word) { return word.starts_with(kIn); }

// "Teacher" is also Teacher_Jo, but "Teacher1" is not Teacher12.
bool BeginsName(const std::string& word, const std::string& name) {
    // Where name and word are equal, the index is the string's end, which reads as a zero
    // character and is no digit.
    return name.starts_with(word) && !std::isdigit(static_cast<unsigned char>(name[word.size()]));
}

bool Holds(const std::string& word, Who who) {
    // A minus turns round whatever follows, so "-did:meal" says the same as "no:meal". The word
    // must not be empty, as its first character is read.
    if (word.front() == kBut) return !Holds(word.substr(1), who);
    if (word.starts_with(kDid)) return Memories::Of(who, word.substr(kDid.size()));
    if (word.starts_with(kNot)) return !Memories::Of(who, word.substr(kNot.size()));
    if (word.starts_with(kJust)) {
        const Memory* memory = Memories::Of(who, word.substr(kJust.size()));
        return memory && memory->IsFresh();
    }
    if (IsPlace(word)) return ::IsIn(word.substr(kIn.size()), who.object->Position());
    if (const auto* moment = RowOf(kMoments, word)) return moment->holds(*who.object);
    if (const auto* kind = RowOf(kKinds, word)) return kind->holds(who);
    if (const auto* subject = RowOf(kSubjects, word))
        return who.ClassRoom > 0 && !IsIn(subject->notIn, who.ClassRoom);
    return word == VoiceKind(who) || word == kPersonalities[size_t(who.isPersonality)] ||
           word == kClubs[size_t(who.JoinedClub)] || BeginsName(word, who.object->name);
}

// Of somebody without a name, of whom no more is known than some kinds.
bool HoldsAs(std::string_view kinds, const Object& who, const std::string& word) {
    // With the kinds "guest grown", a row for "guest" fits, one for "polite" does not, and
    // "-polite" does. Words about shared memories are compared as plain text, so "no:meal" fails
    // here.
    if (word.front() == kBut) return !HoldsAs(kinds, who, word.substr(1));
    if (IsPlace(word)) return ::IsIn(word.substr(kIn.size()), who.Position());
    if (const auto* moment = RowOf(kMoments, word)) return moment->holds(who);
    return std::ranges::any_of(std::views::split(kinds, ' '),
                               [&](const auto& kind) { return std::ranges::equal(kind, word); });
}

bool WasLately(const Sayings::Said& said) {
    constexpr int kForgotten = 3; // days
    // Said on day 10, a line counts as lately used on days 10, 11 and 12, and is free again on day
    // 13.
    return System().clock->day() < said.day + kForgotten;
}

bool IsSmallTalk(std::string_view occasion) {
    constexpr std::string_view kOccasions[] = {"talk", "met", "hint", "invite", "friend", "chat"};
    return IsIn(kOccasions, occasion) || occasion.starts_with("ask.");
}

bool IsForFew(std::string_view word) {
    return IsIn(kPersonalities, word) || IsIn(kClubs, word) || word == kPolite;
}

// Names of things begin with capitals, which a sentence has only at its beginning.
std::string WithWords(std::string line, std::string_view place, std::string words) {
    if (!Localize::IsJapanese())
        std::ranges::transform(words, words.begin(),
                               [](unsigned char c) { return std::tolower(c); });
    // The search goes on behind the inserted words, so a mark within them is not filled again. The
    // character two before tells a new sentence, with a space between: "Try {0}. {0}!" with "Fried
    // Egg" becomes "Try fried egg. Fried egg!"
    for (size_t at = 0; (at = line.find(place, at)) != line.npos; at += words.size()) {
        line.replace(at, place.size(), words);
        const bool begins = at < 2 || std::string_view(".!?").find(line[at - 2]) != line.npos;
        if (begins && !words.empty())
            line[at] = char(std::toupper(static_cast<unsigned char>(line[at])));
    }
    return line;
}

// "Fried egg, soft yolk" is a fried egg to whoever speaks of it.
std::string WithoutNote(const std::string& name) {
    return name.substr(0, std::min({name.find("（"), name.find(" ("), name.find(", ")}));
}

std::string WithHello(const std::string& line) { return WithWords(line, kHello, HelloNow()); }

// How they speak of themselves, which Japanese has many words for.
std::string OwnWordOf(Who who) {
    const char* word = who.Sex == 1       ? "me.woman"
                       : who.Age >= kOld  ? "me.old"
                       : who.Age < kGrown ? "me.boy"
                                          : "me.man";
    return Localize::FindKey(word);
}

} // namespace

void Phrases::Created() {
    const Table lines = ReadTable("lines.tsv");
    for (const Table::Row& line : lines.Rows()) {
        const std::string& occasion = line.Text("occasion");
        Row row{.key = line.Text("Japanese")};
        std::istringstream words(line.Text("who"));
        for (std::string word; words >> word;) row.words.push_back(word);
        // A single word that is not for many, such as a name, makes the row somebody's own.
        row.isOwn = !std::ranges::all_of(row.words, IsForMany);
        row.needsValue = row.key.find(kValue) != row.key.npos;
        const bool isOfThePlace = std::ranges::any_of(row.words, IsPlace);
        // 2 for one's own or of a place, 1 for a personality, a club or the polite, else 0;
        // between otherwise equal rows Freshest prefers the higher.
        row.fewness = row.isOwn || isOfThePlace ? 2 : std::ranges::any_of(row.words, IsForFew);
        const bool isThePlayers = occasion.starts_with("ask.");
        // Verbatim rows are said as written: Say leaves out the rewording, and IsFor lets polite
        // speakers have them without the word "polite".
        row.isVerbatim =
            row.isOwn || isThePlayers || IsIn(row.words, kVerbatim) || IsIn(row.words, kAnimal);
        rows_[occasion].push_back(std::move(row));
    }
}

bool Phrases::IsForMany(std::string_view word) {
    if (word.front() == kBut) return true;
    for (const std::string_view together : {kDid, kNot, kJust})
        if (word.starts_with(together)) return true;
    constexpr std::string_view kVoices[] = {"Child", "Boy", "Girl", "Man", "Woman"};
    // A word that none of these knows passes for a name. A new sort of word outside the tables
    // must be added here as well, or its rows become somebody's own, which changes their rank and
    // their manner.
    return IsIn(kVoices, word) || IsPlace(word) || IsForFew(word) || RowOf(kMoments, word) ||
           RowOf(kKinds, word) || RowOf(kSubjects, word);
}

// Animals say only what somebody has thought of for them.
bool Phrases::IsFor(const Row& row, Who who) {
    if (who.isAnimal && !row.isOwn && !IsIn(row.words, kAnimal)) return false;
    if (!row.isVerbatim && IsPolite(who) && !IsIn(row.words, kPolite)) return false;
    return std::ranges::all_of(row.words,
                               [&](const std::string& word) { return Holds(word, who); });
}

Phrases::Row* Phrases::Freshest(const std::string& speaker, std::string_view occasion,
                                const std::function<bool(const Row&)>& isFor) {
    const double lately = Game::Instance().time.Now - kLately;
    const bool isFact = IsIn(kFacts, occasion);
    const auto staleness = [&](const Row& row) {
        const int times = Sayings::By(speaker, row.key).times;
        const Sayings::Said all = Sayings::ByAnybody(row.key);
        const auto own = row.lastBy.find(speaker);
        // Compared from left to right, false before true: a fact that the speaker has told before
        // comes first, so their answer stays the same; then lines not heard for 300 seconds, then
        // those that nobody has said in three days. After that comes what the speaker said longest
        // ago, then least often, then what others said least, and last the row for fewer people.
        return std::tuple(isFact && times == 0, row.lastAt > lately, !isFact && WasLately(all),
                          own == row.lastBy.end() ? kNever : own->second, times, all.times - times,
                          -row.fewness);
    };
    const auto rows = rows_.find(occasion);
    if (rows == rows_.end()) return nullptr;
    std::vector<Row*> freshest;
    std::optional<decltype(staleness(rows->second.front()))> least;
    for (Row& row : rows->second) {
        if (!isFor(row)) continue;
        const auto its = staleness(row);
        if (least && *least < its) continue;
        // Equal rows gather and a better one throws them out, so the draw is among the best only.
        // Staleness rules nothing out: a lone fitting row is said again, however recent.
        if (least && its < *least) freshest.clear();
        least = its;
        freshest.push_back(&row);
    }
    return freshest.empty() ? nullptr : Game::Instance().random.OneOf(freshest);
}

// Whoever has a matter does not chat as neighbours do.
Phrases::Row* Phrases::Freshest(Who who, std::string_view occasion, bool hasValue) {
    // With a matter pending, small talk keeps to rows of the speaker's own; other occasions are
    // not restricted.
    const bool isOwnAlone = IsSmallTalk(occasion) && Talker::Of(*who.object).HasMatter();
    return Freshest(who.object->name, occasion, [&](const Row& row) {
        return (hasValue || !row.needsValue) && (row.isOwn || !isOwnAlone) && IsFor(row, who);
    });
}

std::string Phrases::Draw(Who who, std::string_view occasion, const std::string& value) {
    Row* row = Instance() ? Instance()->Freshest(who, occasion, !value.empty()) : nullptr;
    return row ? Say(*row, who, value) : "";
}

std::string Phrases::DrawNew(Who who, std::string_view occasion, const std::string& value) {
    Row* row = Instance() ? Instance()->Freshest(who, occasion, !value.empty()) : nullptr;
    // If even the freshest row was said within three days, by anybody, nothing is said and nothing
    // noted.
    return row && !WasLately(Sayings::ByAnybody(row->key)) ? Say(*row, who, value) : "";
}

std::string Phrases::DrawOwn(Who who, std::string_view occasion) {
    const auto isOwn = [&](const Row& row) { return row.isOwn && IsFor(row, who); };
    Row* row = Instance() ? Instance()->Freshest(who.object->name, occasion, isOwn) : nullptr;
    return row ? Say(*row, who, "") : "";
}

std::string Phrases::DrawAs(std::string_view kinds, const Object& speaker,
                            std::string_view occasion) {
    // There is no status to ask, so no manner is applied, and rows that need a value are left out.
    // What was said is kept under the object's name, so namesakes share it.
    const auto suits = [&](const Row& row) {
        return !row.needsValue && std::ranges::all_of(row.words, [&](const std::string& word) {
            return HoldsAs(kinds, speaker, word);
        });
    };
    Row* row = Instance() ? Instance()->Freshest(speaker.name, occasion, suits) : nullptr;
    if (!row) return "";
    Note(*row, speaker.name);
    return AtThisHour(row->key);
}

void Phrases::Note(Row& row, const std::string& speaker) {
    // Sayings has the counts and days, the row has the running time. The ranking reads both, so a
    // line said without this would soon come again.
    Sayings::Note(speaker, row.key);
    row.lastAt = row.lastBy[speaker] = Game::Instance().time.Now;
}

std::string Phrases::AtThisHour(const std::string& key) {
    return WithHello(Localize::FindChat(key));
}

std::string Phrases::InOwnManner(Who who, const std::string& key) {
    const bool isJapanese = Localize::IsJapanese();
    // The greeting goes in before the rewording, so that it takes on the speaker's manner, too.
    std::string line = AtThisHour(key);
    if (Instance() && isJapanese) line = Instance()->manners_.Reword(line, MannersOf(who));
    if (HasWords(who)) return line;
    return CryOf(who) + (isJapanese ? "（" + line + "）" : " (" + line + ")");
}

std::string Phrases::OrCry(Who who, const std::string& words) {
    // A closing bracket is the mark of what InOwnManner makes for animals, the cry and then the
    // meaning, and such words stay as they are. Others give way to a line of "cry", if one fits.
    const bool isItsOwn = words.ends_with(")") || words.ends_with("）") || words == CryOf(who);
    if (words.empty() || HasWords(who) || isItsOwn) return words;
    const std::string cry = Draw(who, "cry");
    return cry.empty() ? words : cry;
}

std::string Phrases::SaidTo(Who who, const std::string& key) {
    // To animals and anybody under 20 the player keeps to their own manner.
    if (who.isAnimal || who.Age < kGrown) return InOwnManner(*System().m_CharacterStatus, key);
    if (!Instance() || !Localize::IsJapanese()) return AtThisHour(key);
    const Manners& manners = Instance()->manners_;
    // The greeting comes between the two rewordings: "formal" never sees it, while "polite"
    // rewords it with the rest.
    return manners.Reword(WithHello(manners.Reword(Localize::FindChat(key), "formal")), kPolite);
}

std::string Phrases::Say(Row& row, Who who, const std::string& value) {
    Note(row, who.object->name);
    const std::string line = row.isVerbatim ? AtThisHour(row.key) : InOwnManner(who, row.key);
    // The value goes in first, so a "{me}" or "{cry}" within it would be filled as well.
    return Replaced(Replaced(WithWords(line, kValue, WithoutNote(value)), "{me}", OwnWordOf(who)),
                    "{cry}", CryOf(who));
}
