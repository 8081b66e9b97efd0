#include "app/Options.h"
#include "app/Runs.h"
#include "engine/Log.h"

#include <cstdio>
#include <malloc.h>

int main(int count, char** words) {
    try {
        const Options options = ReadOptions(count, words);
        if (options.help) {
            std::fputs(kUsage, stdout);
            return 0;
        }
        // Big blocks go back to the computer as soon as a scene ends.
        mallopt(M_MMAP_THRESHOLD, 512 * 1024);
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
