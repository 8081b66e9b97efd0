#include "conversation/Phrases.h"

#include "characters/CharacterStatus.h"
#include "characters/KindNames.h"
#include "characters/VoiceKind.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "math/Words.h"
#include "persistence/texts/Localize.h"
#include "world/weather/Weather.h"

#include <algorithm>
#include <sstream>

namespace {

using Who = const CharacterStatus&;

bool IsBetween(double from, double to) {
    const double now = System().clock->GameTime();
    return now >= from && now < to;
}

constexpr struct {
    std::string_view word;
    bool (*holds)(Who who);
} kWords[] = {
    {"morning", [](Who) { return IsBetween(At(5), At(11)); }},
    {"noon", [](Who) { return IsBetween(At(11), At(14)); }},
    {"afternoon", [](Who) { return IsBetween(At(14), At(17)); }},
    {"evening", [](Who) { return IsBetween(At(17), At(21)); }},
    {"night", [](Who) { return !IsBetween(At(5), At(21)); }},
    {"Sunday", [](Who) { return System().clock->week() == 0; }},
    {"rain",
     [](Who) { return Weather::Instance() && Weather::Instance()->RainNow >= Weather::LightRain; }},
    {"young", [](Who who) { return who.Age < 20; }},
    {"grown", [](Who who) { return who.Age >= 20; }},
    {"old", [](Who who) { return who.Age >= 60; }},
    {"keeper",
     [](Who who) {
         const auto* voice = who.object->Get<ChatEvent>();
         return voice && voice->ShopMember;
     }},
};

template <class List> bool IsIn(const List& list, std::string_view word) {
    return std::ranges::find(list, word) != std::end(list);
}

bool Holds(const std::string& word, Who who) {
    const auto found = std::ranges::find(kWords, word, [](const auto& each) { return each.word; });
    if (found != std::end(kWords)) return found->holds(who);
    return word == VoiceKind(who) || word == kPersonalities[size_t(who.isPersonality)] ||
           word == kClubs[size_t(who.JoinedClub)] || who.object->name.starts_with(word);
}

// How they speak of themselves, which Japanese has many words for.
std::string OwnWordOf(Who who) {
    const bool isRough = who.isPersonality >= CharacterRecord::Personality::Kappatu;
    const char* word = who.Sex == 1    ? "me.woman"
                       : who.Age >= 60 ? "me.old"
                       : who.Age < 13  ? "me.boy"
                       : isRough       ? "me.rough"
                       : who.Age < 20  ? "me.boy"
                                       : "me.man";
    return Localize::FindKey(word);
}

} // namespace

void Phrases::Created() {
    const Table lines(ReadData("lines.tsv"));
    for (const Table::Row& line : lines.Rows()) {
        Row row{.key = line.Text("Japanese")};
        std::istringstream words(line.Text("who"));
        for (std::string word; words >> word;) row.words.push_back(word);
        row.isOwn = !std::ranges::all_of(row.words, IsForMany);
        rows_[line.Text("occasion")].push_back(std::move(row));
    }
}

bool Phrases::IsForMany(std::string_view word) {
    constexpr std::string_view kVoices[] = {"Child", "Boy", "Girl", "Man", "Woman"};
    return IsIn(kVoices, word) || IsIn(kPersonalities, word) || IsIn(kClubs, word) ||
           std::ranges::any_of(kWords, [&](const auto& each) { return each.word == word; });
}

// Animals say only what somebody has thought of for them.
bool Phrases::IsFor(const Row& row, Who who) {
    if (who.isAnimal && !row.isOwn) return false;
    return std::ranges::all_of(row.words,
                               [&](const std::string& word) { return Holds(word, who); });
}

Phrases::Row* Phrases::Freshest(Who who, std::string_view occasion) {
    const auto staleness = [&](const Row& row) {
        const auto own = row.saidBy.find(who.object->name);
        return std::tuple(own == row.saidBy.end() ? 0 : own->second, !row.isOwn, row.said);
    };
    const auto rows = rows_.find(occasion);
    if (rows == rows_.end()) return nullptr;
    std::vector<Row*> freshest;
    for (Row& row : rows->second) {
        if (!IsFor(row, who)) continue;
        if (!freshest.empty() && staleness(*freshest.front()) < staleness(row)) continue;
        if (!freshest.empty() && staleness(row) < staleness(*freshest.front())) freshest.clear();
        freshest.push_back(&row);
    }
    return freshest.empty() ? nullptr : Game::Instance().random.OneOf(freshest);
}

std::string Phrases::Draw(Who who, std::string_view occasion, const std::string& value) {
    Row* row = Instance() ? Instance()->Freshest(who, occasion) : nullptr;
    if (!row) return "";
    ++row->said;
    ++row->saidBy[who.object->name];
    return Replaced(Replaced(Localize::FindChat(row->key), "{0}", value), "{me}", OwnWordOf(who));
}
