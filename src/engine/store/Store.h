// All that outlives the running game: typed values under text keys, and named files of such values.
// They lie in one database in the player's folder.
#pragma once

#include "engine/store/SavedValue.h"

#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <memory>

class Store;

// Values under text keys. What is missing, of another type or out of its range is not loaded.
class SavedValues {
public:
    bool Has(std::string_view key) const;
    void Delete(std::string_view key);
    void SetAside(std::string_view key); // what is of no use stays as it is, under "key (damaged)"
    template <class T> void Save(std::string_view key, const T& value) {
        SaveText(key, SavedValue(value).Text());
    }

    // False if the value stays as it is.
    template <class T> bool LoadInto(std::string_view key, T& value) const {
        const std::optional<SavedValue> saved = Find(key);
        return saved && (saved->Read(value) || Refuse(key));
    }
    template <class T> T Load(std::string_view key, T otherwise) const {
        LoadInto(key, otherwise);
        return otherwise;
    }
    std::string Load(std::string_view key, const char* otherwise) const {
        return Load(key, std::string(otherwise));
    }
    // For numbers that choose a row, a place or a kind.
    template <class T>
    T Load(std::string_view key, T otherwise, std::type_identity_t<T> least,
           std::type_identity_t<T> most) const {
        T value = otherwise;
        if (!LoadInto(key, value)) return otherwise;
        if (value < least || most < value) return Refuse(key), otherwise;
        return value;
    }
    template <class T> // all of them have to lie within
    std::vector<T> Load(std::string_view key, std::vector<T> otherwise,
                        std::type_identity_t<T> least, std::type_identity_t<T> most) const {
        std::vector<T> values;
        if (!LoadInto(key, values)) return otherwise;
        for (const T value : values)
            if (value < least || most < value) return Refuse(key), otherwise;
        return values;
    }

    // As they lie there, also those that make no sense. None if they cannot be read.
    using Texts = std::map<std::string, std::string>;
    std::optional<Texts> AllTexts() const;
    void SaveText(std::string_view key, std::string_view text);

protected:
    SavedValues() = default;

private:
    friend class Store;
    std::optional<std::string> FindText(std::string_view key) const;
    std::optional<SavedValue> Find(std::string_view key) const;
    bool Refuse(std::string_view key) const; // tells of it; always false

    Store* store_ = nullptr;
    std::string file_;
};

// What the player should be told after the start or a save.
enum class StoreTrouble {
    None,
    LastCopyOpened, // the database was damaged, and what it held last is back
    PartLost,       // some values are damaged, and the copy lacks them
    StartedAnew,    // damaged, and there was no good copy
    CannotSave,     // the disk is full or may not be written to; the game goes on
    NoCopy          // it is saved, but the safe copy could not be made
};

class Store : public SavedValues {
public:
    explicit Store(const std::filesystem::path& folder); // none: kept in memory
    ~Store();
    const std::filesystem::path& Folder() const; // none: kept in memory
    Store(const Store&) = delete;

    SavedValues File(std::string name); // there is no need to close it
    bool HasFile(std::string_view name) const;
    void DeleteFile(std::string_view name);

    // All that is saved meanwhile is kept, or nothing of it; then the answer is false.
    bool SaveTogether(const std::function<void()>& save);
    // As soon as all is kept that has been saved so far; never, if it is not.
    void OnceKept(std::function<void()> then);
    // What keeps all that has been saved from the disk, or from its safe copy there. If nothing
    // does, neither a loss of power nor damage at one place takes it back from then on. It waits in
    // a thread of its own.
    std::future<StoreTrouble> ReachDisk() const;

    StoreTrouble Trouble() const;
    void ForgetTrouble(); // once the player knows

private:
    friend class SavedValues;
    struct Parts;
    std::unique_ptr<Parts> parts_;
};
