// What the player has heard: in small talk nobody else near by says the same again at once, nor for
// some days. It is kept with the game.
#pragma once

#include "core/Manager.h"
#include "persistence/saves/SaveKeeper.h"

#include <deque>
#include <tuple>

struct Heard {
    uint32_t Words = 0; // their checksum
    int Day = 0;
};
inline auto SavedFields(Heard& heard) { return std::tie(heard.Words, heard.Day); }

class Hearsay : public ManagerOf<Hearsay>, public SaveKeeper {
public:
    static void Note(const Object& speaker, const std::string& words);
    static bool HasSaid(const Object& speaker, const std::string& words);
    static bool IsEcho(const Object& speaker, const std::string& words); // of somebody else
    static bool IsStale(const std::string& words, int days = kStale); // was heard in the last ones
    static int LastHeard(const std::string& words); // the later, the higher; never: below 0

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    static constexpr int kStale = 3;

    struct Said {
        Ref<const Object> by;
        std::string words;
        double at; // second of the game
    };
    template <class Test> static bool IsFresh(const std::string& words, Test isBy);

    std::deque<Said> said_;    // in the last minutes, the latest last
    std::vector<Heard> heard_; // in the last weeks, the latest last
};
