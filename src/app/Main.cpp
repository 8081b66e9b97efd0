#include "app/Options.h"
#include "app/Runs.h"
#include "engine/Log.h"

#include <cstdio>

int main(int count, char** words) {
    try {
        const Options options = ReadOptions(count, words);
        if (options.help) {
            std::fputs(kUsage, stdout);
            return 0;
        }
        const bool needsWindow = !options.headless && options.picture.empty();
        return needsWindow ? PlayInWindow(options) : LiveWithoutWindow(options);
    } catch (const WrongOption& fault) {
        std::fprintf(stderr, "%s\n\n%s", fault.what(), kUsage);
        return 2;
    } catch (const std::exception& fault) {
        LogError(fault.what());
        return 1;
    }
}
