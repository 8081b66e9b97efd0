/*
 * A thread of its own copies the database whenever a change is announced, and once at the start.
 * Refresh only sets a flag, so many changes during one round lead to a single further copy. All
 * flags are guarded by one mutex, which is released while the copy is made.
 */
#include "engine/store/SafeCopy.h"

#include "engine/Log.h"
#include "engine/store/Database.h"
#include "engine/store/FolderLock.h"

#include <utility>

using namespace std::chrono_literals;

SafeCopy::SafeCopy(std::filesystem::path database, std::filesystem::path copy)
    : database_(std::move(database)), copy_(std::move(copy)) {}

SafeCopy::~SafeCopy() {
    {
        const std::lock_guard lock(guard_);
        isEnding_ = true;
    }
    news_.notify_all();
    thread_.join();
}

void SafeCopy::Refresh() {
    {
        const std::lock_guard lock(guard_);
        isWanted_ = true;
    }
    news_.notify_all();
}

bool SafeCopy::CatchUp() {
    std::unique_lock lock(guard_);
    ++awaited_;
    news_.notify_all();
    // Both flags matter: isWanted_ is already cleared while the copy is still being made.
    news_.wait(lock, [&] { return !isWanted_ && !isBusy_; });
    --awaited_;
    return isMade_;
}

void SafeCopy::Work() {
    std::unique_lock lock(guard_);
    while (true) {
        news_.wait(lock, [&] { return isWanted_ || isEnding_; });
        // Clearing the wish before the work lets a Refresh during Make cause another round. A wish
        // still open at the end is served before the thread returns.
        if (!std::exchange(isWanted_, false)) return;
        isBusy_ = true;
        lock.unlock();
        const bool isMade = Make();
        lock.lock();
        isMade_ = isMade;
        isBusy_ = false;
        news_.notify_all();
        // A slider saves many times a second.
        news_.wait_for(lock, 1s, [&] { return isEnding_ || awaited_; });
    }
}

// Opening checks the database as a whole, and sums each value: damage never reaches the copy.
bool SafeCopy::Make() const {
    try {
        const FolderLock lock(database_.parent_path());
        if (!std::filesystem::exists(database_)) return true; // opening would make an empty one
        Database saves(database_);
        saves.Checkpoint();
        // Unknown sums pass; only a wrong sum or a misplaced row keeps the old copy.
        for (const Database::Row& row : saves.Rows())
            if (row.isSound == false || !row.isInPlace)
                throw DatabaseFault("a value is damaged", DatabaseFault::Damage);
        saves.CopyTo(copy_);
        return true;
    } catch (const std::exception& fault) {
        LogErrorOnce("safe copy", "The saves have no new safe copy: " + std::string(fault.what()));
        return false;
    }
}
