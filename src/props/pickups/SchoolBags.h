// The school bags of those who can be played. The player carries one on the shoulder, puts it down
// with a button, hangs it up by sitting down at the own desk, and takes it up again anywhere, also
// somebody else's. In the morning everybody has their own.
#pragma once

#include "core/Manager.h"
#include "core/controls/ActionSpot.h"
#include "math/Rotation.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/saves/SaveKeeper.h"

class CharacterAI;

class SchoolBags : public ManagerOf<SchoolBags>, public SaveKeeper {
public:
    static constexpr int kOrder = SaveGameManager::kOrder - 1; // which tells where they are

    void Put(); // the player's, one step ahead

    static const std::vector<NamedCall> kCalls;
    void Started() override;
    void Frame() override;
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    struct Owned {
        Ref<CharacterAI> pupil;
        Ref<Object> bag;
        bool isDue = false; // on its way home
    };
    void GiveTo(Object& pupil);
    void LookAtClock();
    void BeginDay();
    void BringHome();
    void Leave(Object& bag, Vec3 at, Quat turn) const;

    std::vector<Owned> bags_;
    bool isNight_ = false; // after midnight
};

// While it is on nobody's shoulder.
class BagSpot : public ComponentOf<BagSpot, ActionSpot> {
public:
    Rank GetRank() const override { return Rank::GetItem; }
    std::string Label() const override { return "拾う"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;
};
