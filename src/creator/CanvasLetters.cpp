#include "creator/CanvasLetters.h"

#include "core/canvas/Windows.h"
#include "creator/LookWidgets.h"
#include "math/Words.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void CanvasLetters::Show(NameField& field) {
    field_ = field;
    Open();
}

void CanvasLetters::Type(const std::string& letter) {
    const bool isTaken = field_ && (letter == "\b" || !field_->IsFull());
    isTaken ? PlayButtonSound() : PlayButtonSoundBu();
    if (isTaken) field_->Type(letter);
}

void CanvasLetters::Build(ui::Canvas& canvas) {
    constexpr int kInRow = 13;
    Stack& window = AddWindow(
        canvas, CanvasOrder::Window, {kCenter, {}, {880, kFit}}, Localize::FindKey("make.name"),
        Icon::Pencil, [this] { Close(); }, theme.blue);
    window.Add<LiveText>(
        Place{.size = {0, 44}}, [this] { return field_ ? field_->text : ""; }, Ink{theme.title},
        0.5f);
    window.Add<LiveText>(
        Place{.size = {0, 24}}, [this] { return field_ ? field_->Room() : ""; },
        Ink{theme.small, theme.softInk}, 0.5f);
    Stack& letters = window.Add<Stack>(Place{.size = {0, kFit}}, kInRow, 6);
    const auto add = [&](const std::string& letter) -> auto& {
        return letters.Add<Button>(Place{.size = {0, 46}}, letter, Icon::None,
                                   [this, letter] { Type(letter); });
    };
    for (const std::string& letter : LettersOf(Localize::FindKey("make.letters")))
        add(letter).name = "letter" + letter;
    Stack& last = window.Add<Stack>(Place{.size = {0, 50}}, 0);
    last.Add<Button>(Place{.size = {0, 0}}, "", Icon::Back, [this] { Type("\b"); }).name = "erase";
    last.Add<Button>(
            Place{.size = {0, 0}}, Localize::FindKey("OK"), Icon::Check, [this] { Close(); },
            theme.pink)
        .name = "done";
}
