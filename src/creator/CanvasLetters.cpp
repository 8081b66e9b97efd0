/*
 * Shows buttons with letters that change a copy of a field's text. Show takes the copy, Type and
 * Erase work on it, and Take writes it back; closing the window in another way leaves the field as
 * it was. The grid comes from a localized text with one line for each row, and its Hiragana can be
 * turned into Katakana. The live texts ask for the copy themselves, so typing needs no new build
 * of the window.
 */
#include "creator/CanvasLetters.h"

#include "core/canvas/Windows.h"
#include "creator/LookWidgets.h"
#include "engine/ui/Handler.h"
#include "math/Words.h"
#include "persistence/texts/Localize.h"

#include <sstream>

using namespace ui;

namespace {

std::vector<std::string> Lines(const std::string& text) {
    std::istringstream stream(text);
    std::vector<std::string> lines;
    for (std::string line; std::getline(stream, line);) lines.push_back(line);
    return lines;
}

// Of Hiragana; all else stays as it is.
std::string InKatakana(const std::string& letter) {
    // Each of these has its Katakana 0x60 further on: あ is U+3042 and ア is U+30A2.
    constexpr unsigned kFirst = 0x3041, kLast = 0x3096, kApart = 0x60;
    // In UTF-8, all of Hiragana takes three bytes.
    if (letter.size() != 3) return letter;
    const auto bits = [&](size_t at) { return unsigned(letter[at]) & 0x3F; };
    // The last two bytes carry six bits each, and the 0x3000 belongs to the first byte, E3, which
    // is tested below. For あ, E3 81 82, this gives 0x3000 | 0x40 | 0x02 = 0x3042.
    const unsigned code = 0x3000 | bits(1) << 6 | bits(2);
    const bool isHiragana = uint8_t(letter[0]) == 0xE3 && code >= kFirst && code <= kLast;
    if (!isHiragana) return letter;
    const unsigned katakana = code + kApart;
    // The first byte can stay, as E3 covers 0x3000 to 0x3FFF. For 0x30A2 the others become 82 and
    // A2.
    return {letter[0], char(0x80 | (katakana >> 6 & 0x3F)), char(0x80 | (katakana & 0x3F))};
}

} // namespace

void CanvasLetters::Show(NameField& field) {
    field_ = field;
    written_ = field.text;
    Open();
}

void CanvasLetters::Type(const std::string& letter) {
    // Without a field, or when the name is full, the letter is refused with the other sound.
    const bool isTaken = field_ && !field_->IsFullWith(written_);
    isTaken ? PlayButtonSound() : PlayButtonSoundBu();
    if (isTaken) written_ += letter;
}

void CanvasLetters::Erase() {
    written_.empty() ? PlayButtonSoundBu() : PlayButtonSound();
    // Counts letters and not bytes, so a kana of three bytes goes as a whole.
    if (!written_.empty()) written_ = FirstLetters(written_, LetterCount(written_) - 1);
}

void CanvasLetters::Take() {
    Close();
    // An unchanged name does not call onChange.
    if (!field_ || field_->text == written_) return;
    field_->text = written_;
    Call(field_->onChange);
}

void CanvasLetters::ChangeKana() {
    PlayButtonSound();
    isKatakana_ = !isKatakana_;
    // Each button holds its own letter, so the switch shows only after AddLetters has run again.
    Refresh();
}

void CanvasLetters::AddLetters(Widget& to) {
    const std::vector<std::string> lines = Lines(Localize::FindKey("make.letters"));
    // The first line sets the number of columns for all, so the other lines have to be filled up
    // with spaces to the same length. A space becomes an empty cell.
    Stack& all = to.Add<Stack>(Place{.size = {0, kFit}}, int(LettersOf(lines.front()).size()), 6);
    for (const std::string& line : lines)
        for (const std::string& plain : LettersOf(line)) {
            const std::string letter = isKatakana_ ? InKatakana(plain) : plain;
            if (letter == " ")
                all.Add<Widget>(Place{.size = {0, 46}});
            else
                all.Add<Button>(Place{.size = {0, 46}}, letter, Icon::None,
                                [this, letter] { Type(letter); })
                    .name = "letter" + letter;
        }
}

void CanvasLetters::Build(ui::Canvas& canvas) {
    Stack& window = AddWindow(
        canvas, CanvasOrder::Window, {kCenter, {}, {880, kFit}}, Localize::FindKey("make.name"),
        Icon::Pencil, [this] { Close(); }, theme.blue);
    window.Add<LiveText>(
        Place{.size = {0, 44}}, [this] { return written_; }, Ink{theme.title}, 0.5f);
    window.Add<LiveText>(
        Place{.size = {0, 24}}, [this] { return field_ ? field_->RoomWith(written_) : ""; },
        Ink{theme.small, theme.softInk}, 0.5f);
    AddLetters(window);
    Stack& last = window.Add<Stack>(Place{.size = {0, 50}}, 0);
    if (Localize::IsJapanese()) {
        // A turn in either direction does the same as the button, which bears the kana it leads
        // to.
        canvas.onTurn = [this](int) { ChangeKana(); };
        last.Add<Button>(Place{.size = {0, 0}}, isKatakana_ ? "あいう" : "アイウ", Icon::None,
                         [this] { ChangeKana(); })
            .name = "kana";
    }
    last.Add<Button>(Place{.size = {0, 0}}, Localize::FindKey("make.blank"), Icon::None,
                     [this] { Type(" "); })
        .name = "blank";
    last.Add<Button>(Place{.size = {0, 0}}, Localize::FindKey("make.erase"), Icon::Back,
                     [this] { Erase(); })
        .name = "erase";
    last.Add<Button>(
            Place{.size = {0, 0}}, Localize::FindKey("OK"), Icon::Check, [this] { Take(); },
            theme.pink)
        .name = "done";
}
