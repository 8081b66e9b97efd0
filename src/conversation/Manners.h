// How some people end their sentences, and what they call themselves and others, in Japanese: the
// rows of data/manners.tsv, each from plain words to their own. To the "rustic", 「いい日だね！」
// is 「いい日じゃのう！」. Somebody may have several manners: "blunt ladylike".
#pragma once

#include <string>
#include <string_view>
#include <vector>

class Manners {
public:
    Manners();
    std::string Reword(std::string line, std::string_view manners) const;

private:
    struct Row {
        std::string manner, plain, own;
    };
    std::vector<Row> rows_;
};
