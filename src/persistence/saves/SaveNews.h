// Tells the player how saving and loading went. It lasts through all scenes, and watches the store.
#pragma once

#include "core/Manager.h"
#include "engine/store/Store.h"
#include "persistence/saves/SavedGame.h"

class SaveNews : public ManagerOf<SaveNews> {
public:
    static void Saving();
    static void Saved(StoreTrouble trouble); // all the same
    static void NotSaved();
    static void NotLoaded(SavedGame::State state);
    static void Damaged(const std::vector<std::string>& names, int slot); // if there are any

    void Frame() override;

private:
    bool SaveSetumei = false; // it has been explained what a save keeps
    StoreTrouble told_ = StoreTrouble::None;
};
