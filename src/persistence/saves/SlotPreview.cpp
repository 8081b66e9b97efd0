#include "persistence/saves/SlotPreview.h"

#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/saves/SavedRecords.h"

namespace {

constexpr int kMainCharacters[] = {8, 48};

} // namespace

SlotPreview PreviewOf(int slot) {
    SavedGame game(slot);
    SlotPreview preview;
    if (game.state() == SavedGame::State::Saved) {
        preview.state = SlotPreview::State::Saved;
        preview.day = TownClock::DayOf(game);
        game.LoadInto("played", preview.played,
                      [](int& read) { read = std::clamp(read, 0, int(kPlayedIDs.size()) - 1); });
        for (const int id : kMainCharacters)
            if (const auto record = StatusOf(game, id)) preview.people.push_back(*record);
    } else if (game.state() != SavedGame::State::Empty) {
        preview.state = SlotPreview::State::Unreadable;
        preview.why = TextOf(game.state());
    }
    return preview;
}
