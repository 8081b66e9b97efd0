// A component with something that belongs to the saved game. It is found wherever it is in the
// world, and its values are kept together with all others or not at all.
#pragma once

class SavedGame;

class SaveKeeper {
public:
    virtual void Save(SavedGame& game) const = 0;
    virtual void Load(SavedGame& game) = 0; // before anybody's first frame; not in a new game

protected:
    ~SaveKeeper() = default;
};
