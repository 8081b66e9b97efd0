// Where people are in the morning, and what they wear. It does not depend on what was done the day
// before.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

class PlayedTown;

class Morning {
public:
    Morning() = default;
    explicit Morning(const std::string& text); // of another town
    void NoteCompany(const PlayedTown& town);  // as the bell rings
    void Look(const PlayedTown& town);         // at this hour, too
    std::string Text() const;

    // One for each that is no longer so, now that something has happened.
    std::vector<std::string> FaultsBeside(const Morning& usual) const;

private:
    std::map<std::string, std::set<std::string>> people_; // what each of them does
};
