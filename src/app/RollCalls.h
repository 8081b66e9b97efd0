// Eight minutes after each bell: who is where their lesson is, and sits if it has chairs?
#pragma once

#include <map>
#include <string>

class CharacterAI;

class RollCalls {
public:
    void Follow(); // each frame; prints a row for each bell
    void Sum() const;
    int Worst() const { return worst_; } // per cent, of all bells

private:
    void Call(size_t lesson);
    void CountLost();

    size_t next_ = 0;
    int day_ = -1;
    int worst_ = 100;
    std::map<std::string, int> attended_; // lessons of today, by pupil
    int lost_ = 0;                        // who came to none of a day's lessons
};
