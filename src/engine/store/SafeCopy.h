// Keeps a good copy beside a database. It is made anew after each change, by a thread of its own.
#pragma once

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

class SafeCopy {
public:
    SafeCopy(std::filesystem::path database, std::filesystem::path copy);
    ~SafeCopy(); // the last change is in it
    SafeCopy(const SafeCopy&) = delete;
    void Refresh();
    bool CatchUp(); // waits until all changes are in it; false: they cannot be

private:
    void Work();
    bool Make() const;

    const std::filesystem::path database_, copy_;
    std::mutex guard_;
    std::condition_variable news_;
    bool isWanted_ = true, isBusy_ = false, isEnding_ = false;
    bool isMade_ = true;                        // as it was wanted last
    int awaited_ = 0;                           // by so many
    std::thread thread_{&SafeCopy::Work, this}; // last: it uses all the others
};
