// Where saves are opened, mended or copied, one program after the other has its turn, and one
// thread of it. Who is killed has had theirs.
#pragma once

#include <filesystem>

class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder); // waits, though not for ever
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

private:
    const int folder_;
};
