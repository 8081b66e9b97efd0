/*
 * Keeps the player's saved values in one database and lets groups of changes succeed or fail as a
 * whole. Reads and changes of values go through Parts::Read and Parts::Change, which run a
 * function on the database and turn a DatabaseFault into a logged failure instead of a crash.
 * SaveTogether brackets such calls with Begin and End; in between, isTogether puts off the safe
 * copy and the waiting callbacks, and hasFailed remembers that the group is lost. ReachDisk works
 * on copies of the paths and the copy pointer, apart from the rest of the state.
 */
#include "engine/store/Store.h"

#include "engine/Log.h"
#include "engine/store/Recovery.h"
#include "engine/store/SafeCopy.h"

#include <optional>
#include <utility>

namespace fs = std::filesystem;

struct Store::Parts {
    explicit Parts(const SavePaths& paths) : paths(paths) { Open(); }

    void Open() {
        opened = OpenSaves(paths);
        trouble = opened.trouble;
        copy = opened.isOnDisk ? std::make_shared<SafeCopy>(paths.saves, paths.copy) : nullptr;
    }
    // Another program may have found the saves damaged, the player has moved them, or a disk that
    // was gone is back: what lies there must not pass for empty.
    void StayInPlace() {
        // Opening the database anew in the middle of a group would part the later changes from the
        // transaction that holds the earlier ones.
        if (isTogether) return;
        std::error_code fault;
        if (opened.isMissing ? fs::exists(paths.saves, fault) : !opened.database->IsInPlace())
            Open();
    }

    // Takes a lambda or a member function such as &Database::Commit. Only a DatabaseFault becomes
    // false; other exceptions pass through.
    template <class F> bool Try(F use) {
        try {
            std::invoke(use, *opened.database);
            return true;
        } catch (const DatabaseFault& fault) {
            LogErrorOnce("store", "The saves cannot be used: " + std::string(fault.what()));
            return false;
        }
    }
    template <class F> void Read(F read) {
        StayInPlace();
        if (!Try(read) && isTogether) Note(false); // the save would build on what it has not seen
    }
    template <class F> void Change(F change) {
        if (isTogether && hasFailed) return; // what comes after the fault would be kept by itself
        StayInPlace();
        Note(Try(change));
    }
    void Note(bool isDone) {
        // Only the first failure in a row is reported, so a trouble the player has dismissed does
        // not come back with each further failed change. A success, or the start of a group, arms
        // it again.
        if (!isDone && !hasFailed) trouble = StoreTrouble::CannotSave;
        hasFailed = !isDone;
        if (isDone && !isTogether && copy) copy->Refresh();
    }
    void Begin() {
        if (opened.trouble == StoreTrouble::CannotSave) Open(); // there may be room by now
        // Has to come before isTogether is set, since StayInPlace does nothing within a group.
        StayInPlace();
        isTogether = true;
        // A failure left from before would make Change skip the Begin below.
        hasFailed = false;
        Change(&Database::Begin);
        if (opened.trouble == StoreTrouble::CannotSave) Note(false); // it would only look saved
    }
    bool End(bool isWanted) {
        // Cleared first, so that Note may refresh the copy and the callbacks below can save, or
        // open a group, by themselves.
        isTogether = false;
        // The order matters: after a fault no commit is tried, and a commit counts only if the
        // database file is still in its place afterwards.
        const bool isKept =
            isWanted && !hasFailed && Try(&Database::Commit) && opened.database->IsInPlace();
        if (!isKept) Try(&Database::Rollback);
        // A group given up because of an exception is no trouble with the disk, so the player is
        // not told of one.
        if (isWanted) Note(isKept);
        // The list is emptied before the callbacks run, as one of them may start a group that
        // fills it again. If the group is not kept, they are dropped.
        for (const auto& then : std::exchange(onceKept, {}))
            if (isKept) then();
        return isKept;
    }

    const SavePaths paths;
    OpenedSaves opened;
    StoreTrouble trouble = StoreTrouble::None;
    std::shared_ptr<SafeCopy> copy; // after the database: it ends first
    bool isTogether = false;        // while SaveTogether runs
    bool hasFailed = false;         // the last change; the player knows
    std::vector<std::function<void()>> onceKept;
};

// A text that cannot be parsed still counts as there; a failed read counts as missing.
bool SavedValues::Has(std::string_view key) const { return FindText(key).has_value(); }

void SavedValues::Delete(std::string_view key) {
    store_->parts_->Change([&](Database& saves) { saves.Delete(file_, key); });
}

void SavedValues::SetAside(std::string_view key) {
    const std::optional<std::string> text = FindText(key);
    if (!text) return;
    // Takes the first free name: if "a (damaged)" exists already, "a" goes to "a (damaged 2)", so
    // earlier remains are not overwritten.
    std::string aside = std::string(key) + " (damaged)";
    for (int number = 2; Has(aside); ++number)
        aside = std::string(key) + " (damaged " + std::to_string(number) + ")";
    // The new entry is written first; if that throws, the delete is not reached and the old one
    // stays.
    store_->parts_->Change([&](Database& saves) {
        saves.Put(file_, aside, *text);
        saves.Delete(file_, key);
    });
}

void SavedValues::SaveText(std::string_view key, std::string_view text) {
    store_->parts_->Change([&](Database& saves) { saves.Put(file_, key, text); });
}

std::optional<SavedValues::Texts> SavedValues::AllTexts() const {
    std::optional<Texts> texts;
    store_->parts_->Read([&](Database& saves) { texts = saves.FindAll(file_); });
    return texts;
}

std::optional<std::string> SavedValues::FindText(std::string_view key) const {
    std::optional<std::string> text;
    store_->parts_->Read([&](Database& saves) { text = saves.Find(file_, key); });
    return text;
}

// A missing key gives none silently, while a text that cannot be parsed is logged as well.
std::optional<SavedValue> SavedValues::Find(std::string_view key) const {
    const std::optional<std::string> text = FindText(key);
    if (!text) return {};
    std::optional<SavedValue> value = SavedValue::FromText(*text);
    if (!value) Refuse(key);
    return value;
}

// Logs under the full name, such as "world: time" for the key "time" in the file "world". The
// stored text is left alone.
bool SavedValues::Refuse(std::string_view key) const {
    const std::string name = (file_.empty() ? "" : file_ + ": ") + std::string(key);
    LogErrorOnce("saved " + name, "The saved value \"" + name + "\" does not fit and is ignored.");
    return false;
}

Store::Store(const std::filesystem::path& folder)
    : parts_(std::make_unique<Parts>(SavePaths(folder))) {
    // The store is itself a SavedValues, so its own keys take the same path as those of a named
    // file.
    store_ = this;
}

// Stands here because unique_ptr needs the complete type of Parts to destroy it.
Store::~Store() = default;

const std::filesystem::path& Store::Folder() const { return parts_->paths.folder; }

// Only a name and a pointer to this store, so the result must not be used after the store is gone.
SavedValues Store::File(std::string name) {
    SavedValues file;
    file.store_ = this;
    file.file_ = std::move(name);
    return file;
}

bool Store::HasFile(std::string_view name) const {
    bool has = false;
    parts_->Read([&](Database& saves) { has = saves.HasFile(name); });
    return has;
}

void Store::DeleteFile(std::string_view name) {
    parts_->Change([&](Database& saves) { saves.DeleteFile(name); });
}

// In a nested call, true says only that the function has run. Whether its changes are kept is
// settled when the outermost call ends.
bool Store::SaveTogether(const std::function<void()>& save) {
    if (parts_->isTogether) return save(), true; // the outer one decides
    parts_->Begin();
    try {
        save();
    } catch (...) {
        // Rolls back and leaves the group before the exception goes on; otherwise later saves
        // would still count as part of it.
        parts_->End(false);
        throw;
    }
    return parts_->End(true);
}

// Outside a group the function runs at once or is dropped, depending on how the last change went.
void Store::OnceKept(std::function<void()> then) {
    if (parts_->isTogether)
        parts_->onceKept.push_back(std::move(then));
    else if (!parts_->hasFailed && parts_->opened.trouble != StoreTrouble::CannotSave)
        then();
}

std::future<StoreTrouble> Store::ReachDisk() const {
    // Deferred work runs only when the caller asks the future for its result. With async,
    // destroying the future waits for the thread.
    const auto how = parts_->opened.isOnDisk ? std::launch::async : std::launch::deferred;
    // Not for the database itself: closing its file here would end the locks that SQLite has on it.
    return std::async(how, [paths = parts_->paths, copy = parts_->copy] {
        const bool isCopied = !copy || copy->CatchUp();
        // Trouble with the disk outranks a failed copy, so NoCopy means that both waits have
        // succeeded.
        if (!WaitForDisk(paths.log) || !WaitForDisk(paths.folder)) return StoreTrouble::CannotSave;
        return isCopied ? StoreTrouble::None : StoreTrouble::NoCopy;
    });
}

StoreTrouble Store::Trouble() const { return parts_->trouble; }
void Store::ForgetTrouble() { parts_->trouble = StoreTrouble::None; }
