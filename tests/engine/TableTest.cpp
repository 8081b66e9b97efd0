/*
 * Reads a small tab-separated table with faulty cells and checks, row by row, both the values
 * handed back and the exact text written to stderr.
 */
#include "engine/Table.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

namespace {

TEST(Table, WrongCellsAreToldWithTheirPlaceAndCountAsEmpty) {
    const Table table("pets.tsv", "name\tage\tfood\n"
                                  "Mikan\t3\tfish\n"
                                  "\n"
                                  "Sumi\t3o\tfihs\n"
                                  "Mochi\n"
                                  "Yuki\t99\tfish milk fihs\n");
    constexpr std::string_view foods[] = {"fish", "milk"};
    const struct {
        int age;
        std::optional<size_t> food;
        const char* says;
    } cases[] = {
        {3, 0, ""},
        {1,
         {},
         "error: pets.tsv line 4, age: \"3o\" is no whole number\n"
         "error: pets.tsv line 4, food: there is no \"fihs\"\n"},
        {1, {}, ""},
        {1,
         {},
         "error: pets.tsv line 6, age: \"99\" is no whole number from 0 to 30\n"
         "error: pets.tsv line 6, food: there is no \"fish milk fihs\"\n"},
    };
    ASSERT_EQ(table.Rows().size(), std::size(cases));
    for (size_t i = 0; i < std::size(cases); ++i) {
        // Captured anew for each row. The age is read twice in between, so a message that came
        // again would make the text differ.
        testing::internal::CaptureStderr();
        EXPECT_EQ(table.Rows()[i].Number("age", 1, 0, 30), cases[i].age);
        EXPECT_EQ(table.Rows()[i].OneOf("food", foods), cases[i].food);
        EXPECT_EQ(table.Rows()[i].Number("age", 1, 0, 30), cases[i].age) << "told only once";
        EXPECT_EQ(testing::internal::GetCapturedStderr(), cases[i].says);
    }
    ForgetLog();
}

} // namespace
