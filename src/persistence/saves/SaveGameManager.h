// Joins the running town to its saved game: loads it as the town begins, follows everybody who has
// changed, and saves it whole.
#pragma once

#include "characters/CharacterRecord.h"
#include "core/Manager.h"
#include "persistence/saves/Failures.h"
#include "persistence/saves/Roster.h"
#include "persistence/saves/SavedGame.h"

#include <functional>
#include <set>

class SaveGameManager : public ManagerOf<SaveGameManager> {
public:
    static constexpr int kOrder = -1100; // all is loaded before anybody else starts

    int KillCnt = 0;                     // knocked out today
    bool hasFriendlyFireMesView = false; // the player knows why townspeople feel no blows

    // Into that slot, which is the one being played from then on. TimeReturn: the game goes on.
    void Save(int slot, bool TimeReturn, std::function<void()> onSaved = {});
    // It is empty, or holds this game as it was left there.
    bool MayReplace(int slot) const;
    // Where this game was loaded from or last saved; a new one has none.
    std::optional<int> LoadedSlot() const { return loadedSlot_; }

    // Every save from now on has it. kyousei: also in place of another body with that ID.
    void AddWaitSaveStatus(CharacterStatus& cst, bool kyousei);
    void ChangeMobSaveStatus(CharacterStatus& cstatus); // has another body now
    void LoadMadeLater(CharacterStatus& cst);           // an earlier copy of it goes
    void KeepLastValues(CharacterStatus& cst);          // of one that ends

    // As the next save would have it, whether that person is here or not.
    std::optional<CharacterRecord> GetCharacterStatusFromID(int cid);

    void WeekdayChanged() { KillCnt = 0; }
    static const std::vector<NamedCall> kCalls;

    void Started() override;

private:
    void Load(int slot);
    std::vector<CharacterRecord> LoadPeople(); // and answers those who are away
    Routine Saving(int slot, bool TimeReturn, std::function<void()> onSaved);
    bool TryToSave(int slot, Failures& failures);
    SavedGame Gather(Failures& failures);

    SavedGame game_;
    Roster roster_;
    std::optional<int> loadedSlot_;
    SavedGame left_;               // as that slot has held it since
    std::set<std::string> unread_; // keepers that could not load: their saved values stay
};
