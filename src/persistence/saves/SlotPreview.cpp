/*
 * Gathers what is shown of a slot by opening its saved game and reading the day, the played
 * character and the two main people. Only a game in the Saved state is read; an empty slot keeps
 * the default preview, and any other state is passed on as a text.
 */
#include "persistence/saves/SlotPreview.h"

#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/saves/SavedRecords.h"

namespace {

constexpr int kMainCharacters[] = {8, 48};

// Who was not in the scene that was saved comes to town as the creator has left them.
std::optional<CharacterRecord> RecordOf(SavedGame& game, int id, int slot) {
    // An ID that is in the game but cannot be read gives nothing, rather than the creator's
    // version of that person.
    if (SavedIDs(game).contains(id)) return StatusOf(game, id);
    CharacterRecord who;
    who.ID = id;
    who.Name = CharaLooks::Of(slot)[size_t(*PlayedNumber(id))].Cname;
    who.NameChange = !who.Name.empty();
    return who;
}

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
            if (const auto record = RecordOf(game, id, slot)) preview.people.push_back(*record);
    } else if (game.state() != SavedGame::State::Empty) {
        preview.state = SlotPreview::State::Unreadable;
        preview.why = TextOf(game.state());
    }
    return preview;
}
