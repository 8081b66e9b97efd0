// What people say in their own way: the rows of data/lines.tsv.
//   voice.Chat(Phrases::Draw(koharu, "thanks"));
// A row is for whomever, and whenever, all its words hold: "Girl Akarui evening". Some are
// somebody's own, by the beginning of an object's name: "MobGirl_01"; others hold for whoever has
// a memory with the player, or none, or one of this hour: "did:meal", "no:club", "just:fight".
// "-keeper" holds for all others, "in:Beach" in that volume of the plan.
// Whoever is polite says only the "polite" ones of many. In Japanese everybody says them in their
// own manner, but for the "verbatim" ones.
#pragma once

#include "conversation/Manners.h"
#include "core/Manager.h"

#include <functional>
#include <map>

class CharacterStatus;

class Phrases : public ManagerOf<Phrases> {
public:
    // In the player's language, with the value in place of "{0}"; empty where nobody has written
    // any. Whoever speaks says all that they have to say before they repeat themselves: first their
    // own rows, then what suits few. Nobody takes up what somebody else has just said.
    static std::string Draw(const CharacterStatus& who, std::string_view occasion,
                            const std::string& value = "");
    // The same, but nothing rather than what anybody has said in the last days: for what need not
    // be said.
    static std::string DrawNew(const CharacterStatus& who, std::string_view occasion,
                               const std::string& value = "");

    // Only what is written for them alone.
    static std::string DrawOwn(const CharacterStatus& who, std::string_view occasion);

    // A chat text, by its key, with the greeting of the hour in place of "{hello}".
    static std::string AtThisHour(const std::string& key);
    // From an animal, its voice, and in brackets what that means.
    static std::string InOwnManner(const CharacterStatus& who, const std::string& key);

    // An animal that is given people's words to say has only its voice for them. Its own lines end
    // with what it means, or does, in brackets.
    static std::string OrCry(const CharacterStatus& who, const std::string& words);

    // What the player says to somebody: formally to grown-ups.
    static std::string SaidTo(const CharacterStatus& who, const std::string& key);

    // Of somebody without a name, who is a "keeper", say, or "grown old", and no more.
    static std::string DrawAs(std::string_view kinds, const Object& speaker,
                              std::string_view occasion);

    static bool IsForMany(std::string_view word); // and no name

    void Created() override;

private:
    static constexpr double kNever = -1e9;
    struct Row {
        std::vector<std::string> words;
        std::string key;
        bool isOwn = false, needsValue = false;
        bool isVerbatim = false; // whoever says it, in whatever manner
        int fewness = 0;         // 2: somebody's own, or of a place; 1: of a character or club
        double lastAt = kNever;  // second of the game
        std::map<std::string, double> lastBy; // the same, of each speaker
    };
    static bool IsFor(const Row& row, const CharacterStatus& who);
    Row* Freshest(const CharacterStatus& who, std::string_view occasion, bool hasValue);
    Row* Freshest(const std::string& speaker, std::string_view occasion,
                  const std::function<bool(const Row&)>& isFor);
    static void Note(Row& row, const std::string& speaker); // it is being said
    static std::string Say(Row& row, const CharacterStatus& who, const std::string& value);

    std::map<std::string, std::vector<Row>, std::less<>> rows_; // by occasion
    Manners manners_;
};
