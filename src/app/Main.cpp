#include "app/Options.h"
#include "app/Runs.h"
#include "engine/Log.h"

#include <cstdio>
#include <cstdlib>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

namespace {

// The town's many small objects lie in few large pages, where the processor finds them sooner.
void UseLargePages() {
    constexpr int kRoom = 1 << 29; // of addresses: memory is taken as it is used
    constexpr uintptr_t kPage = 1 << 21;
    mallopt(M_TOP_PAD, kRoom);
    void* first = std::malloc(256 * 1024); // more than was there, so the heap grows
    mallopt(M_TOP_PAD, 128 * 1024);
    const uintptr_t start = (uintptr_t(first) + kPage - 1) & ~(kPage - 1);
    madvise(reinterpret_cast<void*>(start), uintptr_t(sbrk(0)) - start, MADV_HUGEPAGE);
    sbrk(4096); // behind something foreign the heap stays as large as it is
    std::free(first);
}

} // namespace

int main(int count, char** words) {
    try {
        const Options options = ReadOptions(count, words);
        if (options.help) {
            std::fputs(kUsage, stdout);
            return 0;
        }
        // Big blocks go back to the computer as soon as a scene ends.
        mallopt(M_MMAP_THRESHOLD, 512 * 1024);
        // What one thread has given back, another takes.
        mallopt(M_ARENA_MAX, 2);
        UseLargePages();
        if (options.headless || !options.picture.empty())
            LiveWithoutWindow(options);
        else
            PlayInWindow(options);
        return LogTotal().errors ? 1 : 0;
    } catch (const WrongOption& fault) {
        std::fprintf(stderr, "%s\n\n%s", fault.what(), kUsage);
        return 2;
    } catch (const std::exception& fault) {
        LogError(fault.what());
        return 1;
    }
}
