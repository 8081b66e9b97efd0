// Names in data/ by which the game looks for something only while it is played: a wrong one is told
// when the town is built.
#include "conversation/Phrases.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/objects/Resources.h"
#include "kit/sounds/GameClips.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

#include <set>

namespace {

using Names = std::set<std::string, std::less<>>;

// Everything the checks look names up in, gathered once before the first table is checked. It
// refers to the site's content and must not outlive it.
struct Known {
    const Content& content;
    ClipLibrary clips = GameClips();
    Names words, cloths, lessons, manners, spoken; // spoken: manners that somebody has
};

// One table of texts feeds two sets: rows marked "word" and rows marked "Cloth" are told apart,
// and others are passed over.
void ReadTexts(Known& known) {
    const Table texts = ReadTable("texts.tsv");
    for (const Table::Row& row : texts.Rows()) {
        if (row.Text("table") == "word") known.words.insert(row.Text("key"));
        if (row.Text("table") == "Cloth") known.cloths.insert(row.Text("key"));
    }
}

// Collects the lesson names from the moves of each part of each day. The days must be built by
// now, and each child of Days needs a CharacterAI_Set.
void ReadLessons(const TownSite& site, Known& known) {
    for (const auto& day : site.Days().Children())
        for (const auto& part : day->Get<CharacterAI_Set>()->AItime)
            for (const NextMove& move : part.AItime->moves)
                known.lessons.insert(move.Chatstrs.begin(), move.Chatstrs.end());
}

Known WhatThereIs(const TownSite& site) {
    Known known{.content = site.content};
    ReadTexts(known);
    ReadLessons(site, known);
    const Table manners = ReadTable("manners.tsv");
    for (const Table::Row& row : manners.Rows()) known.manners.insert(row.Text("manner"));
    // A cell may hold several manners, and each word of it counts as spoken.
    for (const CastMember& who : site.content.cast.All())
        for (const std::string& word : who.row->Words("manner")) known.spoken.insert(word);
    return known;
}

bool IsPath(const Known&, const std::string& path) {
    return Game::Instance().resources.Knows(path);
}
bool IsClip(const Known& known, const std::string& name) { return known.clips.knows(name); }
bool IsItem(const Known& known, const std::string& name) {
    return known.content.itemTypes->Find(name) != nullptr;
}
// The set is a template argument, so that each set yields a plain function of the type that the
// table of checks stores.
template <Names Known::*names> bool IsIn(const Known& known, const std::string& name) {
    return (known.*names).contains(name);
}
bool IsWorn(const Known& known, const std::string& key) {
    // A key is good if any of the three kinds knows it: clothes, hair or face.
    const art::Wardrobe& wardrobe = known.content.figures.wardrobe;
    return wardrobe.FindWorn(key) || wardrobe.FindHair(key) || wardrobe.FindFace(key);
}

// Words of lines: of many, of a place, or the beginning of a name.
bool IsSpeaker(const Known& known, const std::string& word) {
    constexpr std::string_view kPlace = "in:";
    // The comparison yields 0 or 1, which is the number of characters to skip: "-in:school" and
    // "in:school" both become "in:school".
    const std::string who = word.substr(word.starts_with('-'));
    // The rest after the prefix is the place, so "in:school" asks the map for "school". The map
    // must exist before names are checked.
    if (who.starts_with(kPlace)) return TownMap::Instance()->Has(who.substr(kPlace.size()));
    return Phrases::IsForMany(who) ||
           std::ranges::any_of(known.content.cast.All(), [&](const CastMember& member) {
               return member.objectName.starts_with(who);
           });
}

// Phrases adds some to those of the cast.
bool IsSpoken(const Known& known, const std::string& manner) {
    constexpr std::string_view kAdded[] = {"female", "grown", "young", "formal"};
    // The count turns into a bool: nonzero if the manner is one of the added four.
    return known.spoken.contains(manner) || std::ranges::count(kAdded, manner);
}

// Whole takes the cell as one name; OfWords splits it and checks each word by itself.
enum Cell { Whole, OfWords };
// One row for each column to check. Manners are checked both ways: those in the cast must have a
// row in manners.tsv, and those with a row there must be spoken by somebody or be among the added
// ones. A new column of names needs just a row here.
constexpr struct {
    const char *file, *column;
    bool (*isKnown)(const Known& known, const std::string& name);
    Cell cell = Whole;
} kNames[] = {
    {"cast.tsv", "favourite_food", IsIn<&Known::words>},
    {"cast.tsv", "toy weapon", IsItem},
    {"cast.tsv", "manner", IsIn<&Known::manners>, OfWords},
    {"changing-room.tsv", "name", IsIn<&Known::cloths>},
    {"goods.tsv", "name", IsIn<&Known::words>},
    {"items.tsv", "thing", IsPath},
    {"lessons.tsv", "part", IsIn<&Known::lessons>},
    {"lines.tsv", "who", IsSpeaker, OfWords},
    {"looks.tsv", "key", IsWorn},
    {"looks.tsv", "name", IsIn<&Known::words>},
    {"manners.tsv", "manner", IsSpoken},
    {"shops.tsv", "name", IsIn<&Known::words>},
    {"surfaces.tsv", "hitter", IsItem, OfWords},
    {"surfaces.tsv", "decal", IsPath},
    {"surfaces.tsv", "dust", IsPath},
    {"surfaces.tsv", "spark", IsPath},
    {"surfaces.tsv", "sound", IsClip},
};

} // namespace

// Nothing is returned or changed: Find is called for what it tells about a name that the check
// refuses, and its result is dropped.
void CheckNames(const TownSite& site) {
    const Known known = WhatThereIs(site);
    for (const auto& [file, column, isKnown, cell] : kNames) {
        const auto find = [&](const std::string& name) { return isKnown(known, name); };
        // Read anew for each row of checks, so surfaces.tsv is read five times.
        const Table table = ReadTable(file);
        for (const Table::Row& row : table.Rows())
            if (cell == Whole)
                row.Find(column, find);
            else
                for (const std::string& word : row.Words(column)) row.Find(column, find, word);
    }
}
