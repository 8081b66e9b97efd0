/*
 * Keeps the settings in three states: the current ones in this object, those last stored in kept_,
 * and the defaults in defaults_. Comparing them shows what the player has changed, so that only
 * this is written and suggestions do not override it. LoadSystem sets kept_, on which later saves
 * rely.
 */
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
    kept_ = *this;
}

// Without a free window the names stay in damaged_ for a later call; once shown, they are cleared
// by the exchange.
void SettingManager::TellOfDamage() {
    auto* const window = CanvasSerihuLongManager::Instance();
    if (damaged_.empty() || !window || window->IsOpen()) return;
    std::string names;
    for (const char* text : std::exchange(damaged_, {}))
        names += (names.empty() ? "" : ", ") + Localize::FindKey(text);
    window->Show(Localize::FindKey("set.title"), Localize::FindKey("set.damaged", names), false);
}

// What another window has chosen meanwhile stays, unless it has been changed here, too.
bool SettingManager::SaveSystem() {
    Store& store = Game::Instance().store;
    // A stored option is compared with its last stored value, one that is not stored with its
    // default. Untouched defaults are therefore not written and can still follow a later
    // suggestion.
    return store.SaveTogether([&] {
        for (const Option& option : AllOptions())
            if (!option.IsSame(*this, option.IsStored(store) ? kept_ : defaults_))
                option.Save(store, *this);
        store.OnceKept([this] { kept_ = *this; });
        if (auto* texts = Localize::Instance()) texts->SaveCurrentLanguage();
        if (auto* sound = SoundManager::Instance()) sound->SaveVolumeAll();
    });
}

void SettingManager::Keep(const Option& option) {
    Store& store = Game::Instance().store;
    option.Save(store, *this);
    store.OnceKept([&] { option.Copy(*this, kept_); });
}

void SettingManager::EndGame() {
    for (const Option& option : AllOptions())
        if (option.kept == Option::Kept::ForTheGame) option.Copy(defaults_, *this);
}

void SettingManager::Suggest(const std::function<void(Settings&)>& change) {
    // The old defaults are needed to tell an untouched option from a changed one.
    const Settings before = defaults_;
    change(defaults_);
    // An option follows only if it still has its old default and is not stored. kept_ changes
    // along with it, so the suggestion does not look like the player's change.
    for (const Option& option : AllOptions())
        if (option.IsSame(*this, before) && !option.IsStored(Game::Instance().store))
            for (Settings* settings : {static_cast<Settings*>(this), &kept_})
                option.Copy(defaults_, *settings);
}
