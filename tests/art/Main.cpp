// check [props machines clips wardrobe town]   from the library's folder; without names, everything
#include "Checks.h"

#include <cstdio>
#include <exception>
#include <string_view>

int main(int argc, char** argv) {
    constexpr struct {
        std::string_view name;
        int (*run)();
    } checks[] = {{"props", art::CheckProps},
                  {"machines", art::CheckMachines},
                  {"clips", art::CheckClips},
                  {"wardrobe", art::CheckWardrobe},
                  {"town", art::CheckTown}};
    int faults = 0;
    for (const auto& check : checks) {
        // Without arguments argc is 1 and each check is wanted; otherwise one has to be named.
        bool wanted = argc == 1;
        for (int i = 1; i < argc; ++i) wanted = wanted || check.name == argv[i];
        if (!wanted) continue;
        try {
            faults += check.run();
        } catch (const std::exception& e) {
            // An exception ends only its own check and counts as one fault, so the others still
            // run.
            std::printf("%s: %s\n", check.name.data(), e.what());
            ++faults;
        }
    }
    // A count of 256 would come out as 0 on systems that keep eight bits of the status, so it is
    // reduced to 0 or 1.
    return faults > 0;
}
