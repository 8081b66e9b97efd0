// Tells the player how saving and loading went. It lasts through all scenes, and watches the store.
#pragma once

#include "core/Manager.h"
#include "engine/store/Store.h"
#include "persistence/saves/Failures.h"
#include "persistence/saves/SavedGame.h"

class SaveNews : public ManagerOf<SaveNews> {
public:
    static void Saving();
    // All the same, but for those.
    static void Saved(StoreTrouble trouble, const Failures& failures);
    static void NotSaved();
    static void NotLoaded(SavedGame::State state);
    // If there are any of which the player has not read yet.
    static void NotAllLoaded(const std::map<std::string, std::string>& damaged,
                             const Failures& failures, int slot);

    void Frame() override;

private:
    bool SaveSetumei = false; // it has been explained what a save keeps
    StoreTrouble told_ = StoreTrouble::None;
};
