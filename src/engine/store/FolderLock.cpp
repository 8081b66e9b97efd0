/*
 * Holds an exclusive flock on a folder for the life of the object, trying again every two
 * milliseconds. After kPatience, or on a disk without locks, the owner goes on without it.
 */
#include "engine/store/FolderLock.h"

#include "engine/Log.h"

#include <cerrno>
#include <chrono>
#include <fcntl.h>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

using namespace std::chrono_literals;

namespace {

constexpr auto kPatience = 10s; // a program that does not answer keeps nobody from playing

} // namespace

FolderLock::FolderLock(const std::filesystem::path& folder)
    : folder_(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    const auto start = std::chrono::steady_clock::now();
    // The lock belongs to this opening of the folder, so a second FolderLock in the same process
    // waits too.
    while (folder_ >= 0 && flock(folder_, LOCK_EX | LOCK_NB) != 0) {
        if (errno != EWOULDBLOCK && errno != EINTR) return; // some disks know no locks
        if (std::chrono::steady_clock::now() - start > kPatience) {
            LogWarning(folder.string() + " is in use by a program that does not answer");
            return;
        }
        std::this_thread::sleep_for(2ms);
    }
}

FolderLock::~FolderLock() {
    if (folder_ >= 0) close(folder_);
}
