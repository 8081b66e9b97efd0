/*
 * Checks that the font the game finds has a glyph for each letter of the listed columns in five
 * tables. LoadFonts gets the letters from LettersOfTexts, and CanBeDrawn then looks them up in the
 * first font of the current ImGui context, so the context must exist and the fonts be loaded
 * before it is called. No window is opened.
 */
#include "app/Start.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "engine/render/Fonts.h"
#include "engine/ui/Painter.h"

#include <gtest/gtest.h>
#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

namespace {

bool CanBeDrawn(const std::string& text) {
    const ImFont& font = *ImGui::GetIO().Fonts->Fonts[0];
    unsigned letter = 0;
    for (const char* at = text.c_str(); *at;) {
        // Returns how many bytes the letter took, which may be several for one letter in UTF-8.
        at += ImTextCharFromUtf8(&letter, at, nullptr);
        // Tested before the cast, as ImWchar may have only 16 bits and a larger letter would turn
        // into another one. The plain FindGlyph would answer with a substitute for a missing
        // letter.
        if (letter > 0xFFFF || !font.FindGlyphNoFallback(ImWchar(letter))) return false;
    }
    return true;
}

TEST(Letters, EveryTextAndEveryNameCanBeDrawn) {
    ImGui::CreateContext();
    ui::LoadFonts(FindFont().c_str(), 0.5f, LettersOfTexts());
    const std::pair<const char*, std::vector<const char*>> kShown[] = {
        {"texts.tsv", {"English", "Japanese"}},
        {"lines.tsv", {"English", "Japanese"}},
        {"lessons.tsv", {"English", "Japanese"}},
        {"manners.tsv", {"own"}},
        {"cast.tsv",
         {"name_en", "name_ja", "greeting_en", "greeting_ja", "line_en", "line_ja", "for_cat_en",
          "for_cat_ja", "for_child_en", "for_child_ja"}}};
    for (const auto& [file, columns] : kShown) {
        const Table table = ReadTable(file);
        for (const Table::Row& row : table.Rows())
            for (const char* column : columns)
                EXPECT_TRUE(CanBeDrawn(row.Text(column))) << row.Text(column);
    }
    EXPECT_TRUE(CanBeDrawn("￥｛｝")); // the code writes these itself
    ImGui::DestroyContext();
}

} // namespace
