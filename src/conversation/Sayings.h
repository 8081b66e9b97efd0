// Who has said what, or been told, how often, and on which day last. It is kept with the game, so
// that nobody begins anew with each load; what lies back longest fades.
//   Sayings::Note("Teacher_Jo", "greeting");
#pragma once

#include "core/Manager.h"
#include "persistence/saves/SaveKeeper.h"

#include <map>

class Sayings : public ManagerOf<Sayings>, public SaveKeeper {
public:
    struct Said {
        int times = 0;
        int day = -1000; // the last one; never: long ago
    };
    static void Note(const std::string& who, std::string_view what); // today
    static Said By(const std::string& who, std::string_view what);
    static Said ByAnybody(std::string_view what);

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    struct Line {
        Said byAnybody;
        std::map<std::string, Said> by;
    };
    static const Line* Find(std::string_view what);
    void Add(uint32_t what, const std::string& who, const Said& said);

    std::map<uint32_t, Line> lines_; // by the checksums of what is said
};
