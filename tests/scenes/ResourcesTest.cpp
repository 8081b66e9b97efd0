// Whatever the game asks for by its path, and the tables by name, exists.
#include "engine/objects/Resources.h"

#include "characters/clothes/Cloth.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "props/PropType.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

namespace {

// But those in comments.
std::set<std::string> PathsIn(const std::filesystem::path& file) {
    // Group 1 is the path without its quotes. At least one character has to follow the slash, so a
    // bare "Obj/" is not a path. Static, as building the pattern anew for each file would be slow.
    static const std::regex kPath(
        "\"((?:Obj|Scene|Building|Animal|Weapon|Effect|Shot|Thrown|Item)/[^\"]+)\"");
    std::ifstream in(file);
    std::set<std::string> paths;
    for (std::string line; std::getline(in, line);) {
        line = line.substr(0, line.find("//"));
        for (std::sregex_iterator at(line.begin(), line.end(), kPath), end; at != end; ++at)
            paths.insert((*at)[1]);
    }
    return paths;
}

// The words of a column.
std::vector<std::string> NamesIn(const char* table, const char* column) {
    std::vector<std::string> names;
    const Table all = ReadTable(table);
    for (const Table::Row& row : all.Rows()) {
        std::istringstream words(row.Text(column));
        // A cell may hold several words, parted by blanks. Order and duplicates are kept, and an
        // empty cell adds nothing.
        for (std::string word; words >> word;) names.push_back(word);
    }
    return names;
}

TEST(ResourcesOfTheGame, ExistWhereverTheyAreNamed) {
    Game game;
    const Content content{game};
    const std::vector<std::string> all = game.resources.Paths();
    // Needs the paths in sorted order: lower_bound then gives the first one not below the text,
    // and if one begins with the text, it is this one. With Obj/Bed1 and Obj/Cup in the list,
    // "Obj/Bed" finds Obj/Bed1.
    const auto isKnown = [&](const std::string& path) { // or how those of a kind begin
        const auto first = std::ranges::lower_bound(all, path);
        return first != all.end() && first->starts_with(path);
    };
    int known = 0;
    // The path is relative, so the test has to run from the folder that holds src.
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (!file.is_regular_file() || file.path().string().starts_with("src/art/")) continue;
        for (const std::string& path : PathsIn(file.path())) {
            EXPECT_TRUE(isKnown(path)) << path << " in " << file.path();
            ++known;
        }
    }
    // Keeps the loop from passing because it found nothing. A path counts once per file, so one
    // named in two files counts twice.
    EXPECT_GT(known, 300);
    for (const std::string& path : NamesIn("items.tsv", "thing"))
        EXPECT_TRUE(game.resources.Knows(path)) << path;
}

TEST(ResourcesOfTheGame, AreThereForEverythingThatIsSoldOrLiesAbout) {
    for (const std::string& prop : NamesIn("goods.tsv", "prop"))
        EXPECT_TRUE(PropNamed(prop)) << prop;
    // Goods are the master list: what shops offer or what lies about must have its row there.
    const std::vector<std::string> goods = NamesIn("goods.tsv", "item");
    for (const auto& [table, column] : {std::pair{"shops.tsv", "offer"}, {"pickups.tsv", "item"}})
        for (const std::string& item : NamesIn(table, column))
            EXPECT_TRUE(std::ranges::count(goods, item)) << item << " in " << table;
}

TEST(ResourcesOfTheGame, AreThereForEverythingThatIsWorn) {
    Game game;
    const Content content{game};
    const auto expect = [&](const std::string& outfit, const std::string& where) {
        EXPECT_TRUE(content.figures.wardrobe.FindOutfit(outfit)) << outfit << " in " << where;
    };
    const Table offers = ReadTable("changing-room.tsv"), cast = ReadTable("cast.tsv");
    for (const Table::Row& row : offers.Rows()) {
        const std::string &whose = row.Text("for"), &cloth = row.Text("cloth");
        // Has to stop the test here, since the next line dereferences the result.
        ASSERT_TRUE(ClothNamed(cloth)) << cloth;
        expect(OutfitOf(*ClothNamed(cloth), whose == "woman" || whose == "girl"), cloth);
    }
    for (const Table::Row& row : cast.Rows())
        if (!row.Text("outfit").empty()) expect(row.Text("outfit"), row.Text("object_name"));
}

} // namespace
