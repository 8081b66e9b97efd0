/*
 * Splits a text into letters once and draws them centred in a row, each swaying out of step with
 * its neighbours.
 */
#include "core/title/Logo.h"

#include "math/Words.h"

using namespace ui;

namespace {

constexpr const Paint* kPaints[] = {&theme.pink, &theme.orange, &theme.green, &theme.blue,
                                    &theme.purple};
constexpr float kGap = 4;

} // namespace

Logo::Logo(Place place, std::string_view text) : Widget(place), letters_(LettersOf(text)) {}

void Logo::Draw(Painter& p) {
    const float size = area_.Size().y;
    // Half of every letter and gap is taken off the centre, and kGap / 2 makes up for the last
    // letter, which has no gap after it. Two letters 40 wide around 400 start at 402 - 44 = 358
    // and end at 442.
    float x = area_.Center().x + kGap / 2;
    for (const std::string& letter : letters_) x -= (TextWidth(letter, size) + kGap) / 2;
    for (size_t i = 0; i < letters_.size(); ++i) {
        const float width = TextWidth(letters_[i], size);
        DrawLetter(p, i, {{x, area_.min.y}, {x + width, area_.max.y}});
        x += width + kGap;
    }
}

void Logo::DrawLetter(Painter& p, size_t number, Rect room) const {
    const std::string& letter = letters_[number];
    const float size = room.Size().y, wave = std::sin(1.8f * time_ - 0.55f * float(number));
    const Rect r = room.Grown(20, 0).Moved({0, 3 * wave});
    // From here on shadow, white and colour are tilted together, by 3 to 5 to one side or the
    // other.
    const int since = p.Mark();
    p.Label(letter, r.Moved({0, 5}), {size, theme.shade, theme.shade});
    p.Label(letter, r, {size, theme.white, theme.white});
    p.Label(letter, r, {size, kPaints[number % std::size(kPaints)]->bottom});
    p.Change(since, r.Center(), 1, (number % 2 ? 4 : -4) + wave, 1);
}
