// Prints which quality of picture slow and fast graphics cards end up with, and how often it
// changes in an hour.
#include "engine/render/Cards.h"

#include <cstdio>

int main() {
    constexpr Card kCards[] = {{"new laptop", 10},      {"laptop of some years", 18},
                               {"good office one", 26}, {"old laptop", 40},
                               {"older laptop", 60},    {"very old one", 100},
                               {"none, quick", 250},    {"none", 700}};
    std::printf("%-22s%8s  %-10s%-10s%-10s%6s%6s\n", "card", "ms", "1 min", "10 min", "1 h",
                "falls", "rises");
    for (const Card& card : kCards)
        for (const int rate : {30, 60}) {
            const Hour hour = PlayAnHour(card, 1 / float(rate));
            std::printf("%-22s%5.0f/%d  %-10s%-10s%-10s%6d%6d\n", card.name, double(card.finest),
                        rate, hour.found[0].c_str(), hour.found[9].c_str(),
                        hour.found.back().c_str(), hour.falls, hour.rises);
        }
}
