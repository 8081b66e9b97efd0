/*
 * Offers letters on the screen and types them into a text field. AddTo registers a handler with
 * the layers, which passes a field to Show; that remembers the field and its text, and Open has
 * Build lay out the window. The toggles call ShowPage, which fills sheet_ anew. Each press goes
 * straight into the field, so finishing only closes the window, while GoBack has to restore the
 * text kept in before_.
 */
#include "core/canvas/CanvasLetters.h"

#include "core/canvas/Windows.h"
#include "engine/Game.h"
#include "engine/ui/Handler.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Lists.h"
#include "math/Words.h"
#include "persistence/texts/Localize.h"

#include <span>
#include <sstream>

using namespace ui;

namespace {

// A line break at the end adds no empty line, and an empty text gives no lines at all.
std::vector<std::string> Lines(const std::string& text) {
    std::istringstream stream(text);
    std::vector<std::string> lines;
    for (std::string line; std::getline(stream, line);) lines.push_back(line);
    return lines;
}

// Of Hiragana; all else stays as it is.
std::string InKatakana(const std::string& text) {
    // The two alphabets lie 0x60 apart in Unicode. あ is E3 81 82, thus 0x3042; with 0x60 added it
    // is 0x30A2, written E3 82 A2, which is ア. The first byte can stay, as it is E3 for both.
    constexpr unsigned kFirst = 0x3041, kLast = 0x3096, kApart = 0x60;
    std::string katakana;
    for (const std::string& letter : LettersOf(text)) {
        const auto bits = [&](size_t at) { return unsigned(letter[at]) & 0x3F; };
        // The leading 3 is assumed here, which holds only for a first byte of E3; the next line
        // checks that.
        const unsigned code = letter.size() == 3 ? 0x3000 | bits(1) << 6 | bits(2) : 0;
        const bool isHiragana = uint8_t(letter[0]) == 0xE3 && code >= kFirst && code <= kLast;
        const unsigned other = code + kApart;
        katakana += isHiragana ? std::string{letter[0], char(0x80 | (other >> 6 & 0x3F)),
                                             char(0x80 | (other & 0x3F))}
                               : letter;
    }
    return katakana;
}

// The Katakana page has no lines of its own: it is worked out from those of the first page.
struct Page {
    const char* letters; // the key of their lines
    bool isKatakana = false;
};
constexpr Page kPages[] = {{"letters.own"}, {"letters.own", true}, {"letters.latin"}};

// Other languages get the first page only, so a page number has to be checked against this span,
// not against kPages.
std::span<const Page> Pages() {
    return Localize::IsJapanese() ? kPages : std::span(kPages).first(1);
}

std::vector<std::string> LinesOf(const Page& page) {
    std::vector<std::string> lines = Lines(Localize::FindKey(page.letters));
    for (std::string& line : lines)
        if (page.isKatakana) line = InKatakana(line);
    return lines;
}

} // namespace

CanvasLetters& CanvasLetters::AddTo(Object& parent) {
    // Looks up the instance when a field asks, not now, so it reaches whichever was made last.
    Game::Instance().layers.offerLetters = [](TextField& field) { Ref(Instance())->Show(field); };
    return CanvasOf::AddTo(parent);
}

void CanvasLetters::Show(TextField& field) {
    field_ = field;
    before_ = field.text;
    page_ = 0;
    // Clearing the focus lets ShowPage put it on the first letter. This and page_ have to be set
    // before Open, which builds the window from them.
    Canvas().focus = {};
    Open();
}

void CanvasLetters::Frame() {
    if (!field_) Close(); // its window has gone
}

// The field may not take it.
void CanvasLetters::Type(std::string_view typed) {
    if (!field_) return;
    const std::string before = field_->text;
    field_->Type(typed);
    // The field is asked for again, as typing may have made it go away. A text that has not
    // changed, such as in a full field, gets the other sound.
    field_ && field_->text == before ? PlayButtonSoundBu() : PlayButtonSound();
}

// Closing only deactivates the object, so the field and its old text can still be read. If nothing
// has changed, onChange is not called.
void CanvasLetters::GoBack() {
    Close();
    if (!field_ || field_->text == before_) return;
    field_->text = before_;
    Call(field_->onChange);
}

void CanvasLetters::ShowPage(size_t number) {
    page_ = number;
    sheet_->Clear();
    const std::vector<std::string> lines = LinesOf(Pages()[number]);
    // The first line sets the number of columns: with ten letters there, each later line needs ten
    // as well, spaces included, or the letters after it shift.
    Stack& all =
        sheet_->Add<Stack>(Place{.size = {0, kFit}}, int(LettersOf(lines.front()).size()), 6);
    for (const std::string& line : lines)
        for (const std::string& letter : LettersOf(line)) {
            // A space is a gap that holds its column, not a key; the blank button types one.
            if (letter == " ")
                all.Add<Widget>(Place{.size = {0, 46}});
            else
                all.Add<Button>(Place{.size = {0, 46}}, letter, Icon::None,
                                [this, letter] { Type(letter); })
                    .name = "letter" + letter;
        }
    // Only when nothing has the focus, so turning the page from a toggle leaves it on that toggle.
    if (!Canvas().focus) Canvas().focus = *all.Children().front();
}

void CanvasLetters::AddPages(ui::Canvas& canvas, Widget& to) {
    if (Pages().size() < 2) return;
    Group& pages = to.Add<Group>(Place{.size = {0, 46}}, 0);
    canvas.onTurn = [&pages](int steps) { pages.Turn(steps); };
    for (size_t i = 0; i < Pages().size(); ++i) {
        // Acts for the toggle that goes on; the one that goes off must not show its page.
        const auto turn = [this, i](bool on) {
            if (on) PlayButtonSound(), ShowPage(i);
        };
        // A page is labelled with the first three letters of its first line.
        const std::string first(FirstLetters(LinesOf(Pages()[i]).front(), 3));
        pages.Add<Toggle>(Place{.size = {0, 0}}, first, Icon::None, i == page_, turn, theme.blue)
            .name = "letters" + std::to_string(i);
    }
}

void CanvasLetters::Build(ui::Canvas& canvas) {
    Stack& window = AddWindow(
        canvas, CanvasOrder::Notice, {kCenter, {}, {880, kFit}}, Localize::FindKey("letters.title"),
        Icon::Pencil, [this] { GoBack(); }, theme.blue);
    // Asks the field each time, so what is typed shows without building anew, and copes with a
    // field that has gone.
    window.Add<LiveText>(
        Place{.size = {0, 70}}, [this] { return field_ ? field_->text : ""; }, Ink{}, 0.5f);
    window.Add<LiveText>(
        Place{.size = {0, 24}}, [this] { return field_ ? field_->Room() : ""; },
        Ink{theme.small, theme.softInk}, 0.5f);
    AddPages(canvas, window);
    // The sheet has to exist before ShowPage, which clears and fills it.
    sheet_ = window.Add<Widget>(Place{.size = {0, kFit}});
    ShowPage(page_);
    Stack& last = window.Add<Stack>(Place{.size = {0, 50}}, 0);
    const auto add = [&](const char* name, const char* text, Icon icon, Action press,
                         const Paint& paint = theme.plain) {
        last.Add<Button>(Place{.size = {0, 0}}, Localize::FindKey(text), icon, std::move(press),
                         paint)
            .name = name;
    };
    add("blank", "letters.blank", Icon::None, [this] { Type(" "); });
    // Erasing goes through Type too, so with nothing left to erase the text stays the same and the
    // other sound plays.
    add("erase", "letters.erase", Icon::Back, [this] { Type("\b"); });
    add(
        "done", "OK", Icon::Check, [this] { PlayButtonSound(), Close(); }, theme.pink);
}
