// The least town that can be saved and loaded: the centre, and people without bodies.
#pragma once

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/choices/SentakusiCommandManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/start/LoadGameManager.h"
#include "core/start/RuntimeInitializer.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "persistence/saves/CanvasSelectSaveSlot.h"
#include "persistence/saves/OwnedWeapons.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/Weapons.h"

#include <thread>

// Members are built in the order they are declared, before the constructor's body runs. The root
// has to come first because the managers are hung on it, and the destructor takes the whole town
// down through that same root.
class Village {
public:
    static constexpr int kGirl = 8, kBoy = 48;
    enum WayIn { NewGame, Load };

    // It begins with the next frame.
    Village(WayIn wayIn, const std::vector<int>& others = {}) {
        // Set before anybody is added, so that whatever reads the flag while the town is being
        // made already finds the right way in.
        LoadGameManager::Instance()->LoadFlag = wayIn == Load;
        CanvasSelectSaveSlot::AddTo(root);
        SentakusiCommandManager::AddTo(root);
        system.ChangeCharacter[0] = Add(kBoy).object;
        system.ChangeCharacter[1] = Add(kGirl).object;
        for (const int id : others) Add(id);
        // Both slots must be filled before this call: slot 1 is the girl, who is thereby the one
        // selected.
        system.ChangeSelectCharacter(1, false);
    }
    ~Village() { root.DestroyNow(); }

    // An id that is added twice replaces the entry in the map, while the earlier person stays in
    // the world below the root.
    CharacterStatus& Add(int id, bool isMadeLater = false) {
        Object& person = root.AddChild("Person " + std::to_string(id));
        person.Add<RigidBody>().SetKinematic(true);
        person.Add<Health>();
        person.Add<Inventory>([&](Inventory& bag) { bag.Types = types; });
        people[id] = person.Add<CharacterStatus>([&](CharacterStatus& status) {
            status.ID = id;
            status.LoadStatusOnInstantiate = isMadeLater;
        });
        return *people[id];
    }
    // Unlike the map's own operator this makes no entry: an unknown id throws.
    CharacterStatus& operator[](int id) { return *people.at(id); }

    void Pay(int id, int yen) { system.MoneyAddPay(yen, false, people.at(id)->object.Get()); }
    void Save(int slot) {
        const auto& message = *CanvasSystemMassageManager::Instance();
        saves.Save(slot, false);
        // At least one frame runs before the message is looked at. Then frames of no length follow
        // until the message is closed or says something other than that it is saving.
        do {
            Game::Instance().Advance(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // the disk works meanwhile
        } while (message.IsOpen() && message.textMes == Localize::FindKey("セーブ中"));
    }

    // Static, because it runs as the initialiser of the first member. The settings are set up only
    // if there are none yet, so a second village in the same run keeps them.
    static Object& AddRoot() {
        if (!SettingManager::Instance()) RuntimeInitializer::InitializeBeforeSceneLoad();
        return Game::Instance().world.Add("Village");
    }

    Object& root = AddRoot();
    SystemManager& system = SystemManager::AddTo(root);
    TrophyManager& trophies = root.Add<TrophyManager>();
    SaveGameManager& saves = root.Add<SaveGameManager>();
    OwnedWeapons& weapons = root.Add<OwnedWeapons>();
    std::shared_ptr<const ItemTypes> types = LoadItemTypes();
    std::map<int, Ref<CharacterStatus>> people;
};

// What the player is told just now.
inline std::string DialogText() {
    // A closed window counts as silence, even if its last text is still stored.
    const CanvasSerihuLongManager& dialog = *CanvasSerihuLongManager::Instance();
    return dialog.IsOpen() ? dialog.Schat : "";
}
inline std::string MessageText() {
    const CanvasSystemMassageManager& message = *CanvasSystemMassageManager::Instance();
    return message.IsOpen() ? message.textMes : "";
}
