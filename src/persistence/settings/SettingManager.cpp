#include "persistence/settings/SettingManager.h"

#include "core/messages/CanvasSerihuLongManager.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/store/Store.h"
#include "persistence/settings/Option.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

void SettingManager::LoadSystem() {
    Store& store = Game::Instance().store;
    for (const Option& option : AllOptions()) {
        if (option.Load(store, *this)) continue;
        LogWarning(std::string("The setting ") + option.tag + " is back at its default.");
        option.SetAside(store);
        damaged_.push_back(option.text);
    }
}

void SettingManager::TellOfDamage() {
    auto* const window = CanvasSerihuLongManager::Instance();
    if (damaged_.empty() || !window || window->IsOpen()) return;
    std::string names;
    for (const char* text : std::exchange(damaged_, {}))
        names += (names.empty() ? "" : ", ") + Localize::FindKey(text);
    window->Show(Localize::FindKey("set.title"), Localize::FindKey("set.damaged", names), false);
}

// Only the store knows what it holds: a larger save may have failed after this one.
bool SettingManager::SaveSystem() {
    Store& store = Game::Instance().store;
    return store.SaveTogether([&] {
        Settings stored = defaults_;
        for (const Option& option : AllOptions()) {
            option.Load(store, stored);
            if (!option.IsSame(*this, stored)) option.Save(store, *this);
        }
        if (const auto* texts = Localize::Instance()) texts->SaveCurrentLanguage();
        if (const auto* sound = SoundManager::Instance()) sound->SaveVolumeAll();
    });
}

void SettingManager::EndGame() {
    for (const Option& option : AllOptions())
        if (option.kept == Option::Kept::ForTheGame) option.Copy(defaults_, *this);
}

void SettingManager::Suggest(const std::function<void(Settings&)>& change) {
    const Settings before = defaults_;
    change(defaults_);
    for (const Option& option : AllOptions())
        if (option.IsSame(*this, before) && !option.IsStored(Game::Instance().store))
            option.Copy(defaults_, *this);
}
