#include "engine/ui/Painter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <imgui.h>
#include <imgui_internal.h>

namespace ui {
namespace {

static_assert(Rgb(0x123456) == IM_COL32(0x12, 0x34, 0x56, 255));

constexpr float kLetter = 1 / 1.448f; // a letter's height as a share of the font's line
constexpr float kMiddle = 0.54f;      // where the middle of the letters is in that line
constexpr float kIcon = 1.2f;         // an icon's size in letters
constexpr float kSmallest = 4;        // pixels: in tiny windows such letters are drawn smaller
constexpr char kKey = '\1', kKeyEnd = '\2';

ImVec2 Im(Vec2 v) { return {v.x, v.y}; }

// A corner's radius in a box of that size, all in pixels. Dear ImGui takes a pixel off it, and
// divides by zero if next to nothing is left.
float Round(float radius, Vec2 size) {
    const float side = std::min(size.x, size.y), round = std::min(radius, side / 2);
    return side < 4 || round < 0.1f ? 0 : round;
}

// The letter at a place in UTF-8 text; moves on to the next one.
unsigned Read(std::string_view text, size_t& at) {
    unsigned letter = 0;
    at += size_t(ImTextCharFromUtf8(&letter, text.data() + at, text.data() + text.size()));
    return letter;
}

// The smallest font that is large enough, or a smaller one if that lacks letters of the text.
const ImFont* FontFor(float pixels, std::string_view text) {
    const ImVector<ImFont*>& fonts = ImGui::GetIO().Fonts->Fonts;
    int i = 0;
    while (i + 1 < fonts.Size && fonts[i]->FontSize * kLetter * 1.1f < pixels) ++i;
    if (i + 1 < fonts.Size) return fonts[i];
    for (size_t at = 0; i > 0 && at < text.size();)
        if (!fonts[i]->FindGlyphNoFallback(ImWchar(Read(text, at)))) return fonts[i - 1];
    return fonts[i];
}

// Calls use(piece, isKey) for each stretch of plain text and each key in a line.
template <class F> void ForPieces(std::string_view text, F use) {
    while (!text.empty()) {
        const bool isKey = text[0] == kKey;
        const size_t end = std::min(text.find(isKey ? kKeyEnd : kKey, 1), text.size());
        use(text.substr(isKey, end - isKey), isKey);
        text.remove_prefix(std::min(end + isKey, text.size()));
    }
}

float PieceWidth(std::string_view piece, bool isKey, float size) {
    if (isKey) return std::max(PieceWidth(piece, false, size * 0.86f) + size * 0.8f, size * 1.5f);
    if (!ImGui::GetCurrentContext() || ImGui::GetIO().Fonts->Fonts.empty())
        return float(piece.size()) * size * 0.5f; // no picture, or not yet: a guess
    const char* text = piece.data();
    return FontFor(size, piece)
        ->CalcTextSizeA(size / kLetter, 1e9f, 0, text, text + piece.size())
        .x;
}

enum class Script { Latin, Hiragana, Katakana, Kanji };

Script ScriptOf(unsigned c) {
    if (c >= 0x3040 && c < 0x30A0) return Script::Hiragana;
    if (c >= 0x30A0 && c < 0x3100) return Script::Katakana;
    return (c >= 0x3400 && c < 0xA000) || c == U'々' ? Script::Kanji : Script::Latin;
}

// How well a line ends between two letters, from never to best.
enum Break { Never, InWord, InPhrase, AfterWord, AfterPhrase, BreakKinds };

// Latin breaks at blanks. Japanese has none: its phrases end with signs, or with particles, which
// are Hiragana, and its words where the script changes.
Break BreakBetween(unsigned before, unsigned after) {
    constexpr std::u32string_view stops = U"、。，．・：；？！）］｝〉》」』】～〜…,.!?:;)]";
    constexpr std::u32string_view bound =
        U"をーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々ゝヽ％%";
    constexpr std::u32string_view opening = U"（［｛〈《「『【([￥";
    constexpr std::u32string_view prefixes = U"おご";                       // お茶
    constexpr std::u32string_view joints = U"きぎしちびみりえけげせべめれ"; // 食べ物
    const auto isIn = [](std::u32string_view letters, unsigned c) {
        return letters.find(c) != letters.npos;
    };
    if (before == ' ' || before == U'　') return AfterPhrase;
    if ((before < 0x2E80 && after < 0x2E80) || after == ' ') return Never;
    if (isIn(stops, after) || isIn(bound, after) || isIn(opening, before)) return Never;
    if (isIn(stops, before) || isIn(opening, after) || before == U'を') return AfterPhrase;
    const Script from = ScriptOf(before), to = ScriptOf(after);
    if (to == Script::Hiragana) return from == to ? InPhrase : InWord;
    if (from == Script::Hiragana)
        return isIn(prefixes, before) ? InWord : isIn(joints, before) ? AfterWord : AfterPhrase;
    const bool isSuffix = from == Script::Katakana && to == Script::Kanji; // バス停
    return from == to || from == Script::Latin || isSuffix ? InWord : AfterWord;
}

// The best one that leaves a line of some length; how long depends on what it would cost.
size_t BestEnd(const std::array<size_t, BreakKinds>& ends, size_t start, size_t longest) {
    constexpr struct {
        Break kind;
        float share; // of the longest line
    } kChoices[] = {{AfterPhrase, 0.4f}, {AfterWord, 0.4f}, {AfterPhrase, 0.2f}, {InPhrase, 0.4f},
                    {AfterWord, 0},      {AfterPhrase, 0},  {InPhrase, 0},       {InWord, 0}};
    for (const auto& [kind, share] : kChoices)
        if (float(ends[kind]) > float(start) + float(longest - start) * share) return ends[kind];
    return start;
}

bool IsTorn(std::string_view before, std::string_view after) {
    unsigned last = 0;
    for (size_t at = 0; at < before.size();) last = Read(before, at);
    size_t first = 0;
    return last && !after.empty() && BreakBetween(last, Read(after, first)) < AfterWord;
}

size_t TornIn(const std::vector<std::string_view>& lines) {
    size_t torn = 0;
    for (size_t i = 1; i < lines.size(); ++i) torn += IsTorn(lines[i - 1], lines[i]);
    return torn;
}

// Puts into each line of a paragraph as much as it holds.
std::vector<std::string_view> Fill(std::string_view text, float size, float width) {
    std::vector<std::string_view> lines;
    std::array<size_t, BreakKinds> ends = {}; // the last place of each
    size_t start = 0;
    // Measuring takes long: only where the line may have become too long since.
    constexpr float kWidest = 1.6f; // a letter, an icon or the rim of a key
    float spare = 0;
    const auto isTooLong = [&](size_t end) {
        if (spare > 0) return false;
        spare = width - TextWidth(text.substr(start, end - start), size);
        return spare < 0;
    };
    bool inKey = false;
    unsigned before = 0, c = 0;
    for (size_t here = 0, next = 0; here < text.size(); here = next, before = c) {
        c = Read(text, next);
        spare -= kWidest * size;
        if (before && !inKey) ends[BreakBetween(before, c)] = here;
        inKey = c == kKey || (inKey && c != kKeyEnd);
        size_t end = BestEnd(ends, start, here);
        const bool isLongWord = end <= start && !inKey && here > start && width > 3 * size;
        if (isLongWord) end = here;
        if (end > start && isTooLong(next)) {
            lines.push_back(text.substr(start, end - start));
            start = end, spare = 0;
        }
    }
    lines.push_back(text.substr(start));
    return lines;
}

// As narrow as their number allows, so that no single word is left for the last line.
std::vector<std::string_view> FillEvenly(std::string_view text, float size, float width) {
    if (TextWidth(text, size) <= width) return {text};
    std::vector<std::string_view> lines = Fill(text, size, width);
    const float narrowest = std::max(5 * size, 1.f);
    while (lines.size() > 1 && lines.size() < 6 && width > narrowest) {
        std::vector<std::string_view> narrower = Fill(text, size, width *= 0.95f);
        if (narrower.size() > lines.size() || TornIn(narrower) > TornIn(lines)) break;
        lines = std::move(narrower);
    }
    return lines;
}

ImVector<ImWchar> RangesOf(const ImWchar* usual, const std::string& rareLetters) {
    ImVector<ImWchar> ranges;
    ImFontGlyphRangesBuilder letters;
    letters.AddRanges(usual);
    letters.AddText(rareLetters.c_str());
    letters.BuildRanges(&ranges);
    return ranges;
}

void DrawIcon(ImFontAtlas& atlas, int rectangle) {
    const ImFontAtlasCustomRect& r = atlas.CustomRects[rectangle];
    Draw(Icon(r.GlyphID - Letter(Icon::None)), r.Width - 2,
         atlas.TexPixelsAlpha8 + (r.Y + 1) * atlas.TexWidth + r.X + 1, atlas.TexWidth);
    // The outermost pixels are left out, because the neighbours in the atlas shine through there.
    const ImVec2 pixel = atlas.TexUvScale;
    ImFontGlyph& glyph = const_cast<ImFontGlyph&>(*r.Font->FindGlyph(ImWchar(r.GlyphID)));
    ++glyph.X0, ++glyph.Y0, --glyph.X1, --glyph.Y1;
    glyph.U0 += pixel.x, glyph.V0 += pixel.y, glyph.U1 -= pixel.x, glyph.V1 -= pixel.y;
}

// An outline is eight copies of the letters, one over the other and under the letters themselves:
// half transparent, they would add up to a dark smudge.
Color FadedOutline(Color color, float opacity) {
    return opacity < 1 ? Faded(color, 1 - std::pow(1 - opacity * opacity, 0.25f)) : color;
}

} // namespace

void LoadFonts(const char* file, float pixelsPerUnit, const std::string& rareLetters) {
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    atlas.Clear();
    atlas.Flags |= ImFontAtlasFlags_NoPowerOfTwoHeight;
    const ImVector<ImWchar> japanese = RangesOf(atlas.GetGlyphRangesJapanese(), rareLetters),
                            latin = RangesOf(atlas.GetGlyphRangesDefault(), rareLetters);
    ImFontConfig config;
    config.OversampleH = 1;
    std::vector<int> icons;
    for (const float size : {theme.small, theme.body, theme.title, theme.huge}) {
        const float letter = std::max(std::round(size * pixelsPerUnit), kSmallest),
                    line = std::round(letter / kLetter);
        const float side = std::ceil(letter * kIcon), margin = letter * 0.1f;
        const ImVector<ImWchar>& letters = size == theme.huge ? latin : japanese;
        ImFont* font = atlas.AddFontFromFileTTF(file, line, &config, letters.Data);
        for (int i = 1; i < int(Icon::Count); ++i)
            icons.push_back(atlas.AddCustomRectFontGlyph(
                font, Letter(Icon(i)), int(side) + 2, int(side) + 2, side + 2 * margin,
                {margin - 1, std::round(line * kMiddle - side / 2) - 1}));
    }
    atlas.Build();
    for (const int icon : icons) DrawIcon(atlas, icon);
    atlas.ClearInputData(); // each size has read the whole file
}

float TextWidth(std::string_view text, float size) {
    float width = 0;
    ForPieces(text, [&](auto piece, bool isKey) { width += PieceWidth(piece, isKey, size); });
    return width;
}

std::vector<std::string_view> Wrap(std::string_view text, float size, float width) {
    std::vector<std::string_view> lines;
    for (size_t start = 0, end = 0; start <= text.size(); start = end + 1) {
        end = std::min(text.find('\n', start), text.size());
        const auto paragraph = FillEvenly(text.substr(start, end - start), size, width);
        lines.insert(lines.end(), paragraph.begin(), paragraph.end());
    }
    return lines;
}

std::string Shortened(std::string_view text, float size, float width) {
    constexpr std::string_view kAndSoOn = "…";
    if (TextWidth(text, size) <= width) return std::string(text);
    const float room = width - TextWidth(kAndSoOn, size);
    size_t end = 0;
    for (size_t next = 0; next < text.size(); end = next) {
        Read(text, next);
        if (TextWidth(text.substr(0, next), size) > room) break;
    }
    return std::string(text.substr(0, end)).append(kAndSoOn);
}

void Painter::Box(Rect r, float radius, Color top, Color bottom) {
    const int since = Mark();
    const ImVec2 min = Im(r.min * scale_), max = Im(r.max * scale_);
    list_.AddRectFilled(min, max, top, Round(radius * scale_, r.Size() * scale_));
    if (bottom)
        ImGui::ShadeVertsLinearColorGradientKeepAlpha(&list_, since, Mark(), min, {min.x, max.y},
                                                      top, bottom);
}

void Painter::Frame(Rect r, float radius, Color color, float width) {
    r = r.Grown(-width / 2, -width / 2);
    list_.AddRect(Im(r.min * scale_), Im(r.max * scale_), color,
                  Round((radius - width / 2) * scale_, r.Size() * scale_), 0, width * scale_);
}

void Painter::Line(Vec2 from, Vec2 to, Color color, float width) {
    list_.AddLine(Im(from * scale_), Im(to * scale_), color, width * scale_);
}

// The soft edge that Dear ImGui gives to every shape, made very wide.
void Painter::Shadow(Rect r, float radius, float depth, float strength) {
    for (const float share : {1.0f, 0.5f}) {
        list_._FringeScale = 2 * depth * share * scale_;
        Box(r.Moved({0, depth * 0.5f}), radius + depth * share, Faded(theme.shade, strength / 2));
    }
    list_._FringeScale = 1;
}

void Painter::Picture(const TextureData* picture, Rect r, float radius) {
    list_.AddImageRounded(const_cast<TextureData*>(picture), Im(r.min * scale_), Im(r.max * scale_),
                          {0, 0}, {1, 1}, IM_COL32_WHITE,
                          Round(radius * scale_, r.Size() * scale_));
}

void Painter::Write(std::string_view text, Vec2 at, const Ink& ink) {
    const float line = ink.size / kLetter;
    ForPieces(text, [&](std::string_view piece, bool isKey) {
        const float width = PieceWidth(piece, isKey, ink.size);
        if (isKey) {
            const Vec2 middle = at + Vec2{width / 2, line * kMiddle};
            const Rect key = Rect{middle, middle}.Grown(width / 2 - 1, ink.size * 0.64f);
            Box(key.Moved({0, ink.size * 0.12f}), ink.size * 0.4f, theme.dark.edge);
            Box(key, ink.size * 0.4f, theme.dark.top, theme.dark.bottom);
            Label(piece, key, {ink.size * 0.86f, theme.white});
        } else {
            const Vec2 pen = {std::round(at.x * scale_), std::round(at.y * scale_)};
            const auto draw = [&](Vec2 by, Color color) {
                list_.AddText(FontFor(ink.size * scale_, piece), line * scale_, Im(pen + by), color,
                              piece.data(), piece.data() + piece.size());
            };
            const float thick = std::max(ink.size * scale_ * 0.1f, 1.2f);
            const Color outline =
                FadedOutline(ink.outline | 0xFF000000, float(ink.outline >> 24) / 255);
            const int since = Mark();
            for (int i = 0; ink.outline && i < 8; ++i)
                draw({std::sin(i * 0.7854f) * thick, std::cos(i * 0.7854f) * thick}, outline);
            if (ink.outline) outlines_.push_back({since, Mark()});
            draw({}, ink.color);
        }
        at.x += width;
    });
}

// Too long for it, a text gets smaller, then takes two lines if there is room, and then is cut.
void Painter::Label(std::string_view text, Rect r, Ink ink, float align) {
    constexpr float kSmaller = 0.75f, kSmallest = 0.6f, kLine = 1.2f; // of its size
    const float room = r.Size().x, small = ink.size * kSmaller;
    float width = TextWidth(text, ink.size);
    if (width * kSmaller > room && 2 * small * kLine <= r.Size().y)
        if (const auto lines = Wrap(text, small, room);
            lines.size() == 2 && (width * kSmallest > room || !IsTorn(lines[0], lines[1]))) {
            const float middle = r.Center().y, line = small * kLine;
            ink.size = small;
            Label(lines[0], {{r.min.x, middle - line}, {r.max.x, middle}}, ink, align);
            return Label(lines[1], {{r.min.x, middle}, {r.max.x, middle + line}}, ink, align);
        }
    std::string cut;
    if (width * kSmallest > room && room > ink.size && text.find(kKey) == text.npos) {
        cut = Shortened(text, ink.size, room / kSmallest);
        width = TextWidth(text = cut, ink.size);
    }
    const float shrink = std::min(1.0f, room / std::max(width, 1.0f));
    ink.size *= shrink;
    const float y = r.Center().y - ink.size / kLetter * kMiddle;
    Write(text, {r.min.x + (room - width * shrink) * align, y}, ink);
}

void Painter::Paragraph(std::string_view text, Rect r, const Ink& ink, float align) {
    const std::vector<std::string_view> lines = Wrap(text, ink.size, r.Size().x);
    const float height = ink.size * theme.lineHeight;
    r.min.y = r.Center().y - height * float(lines.size()) / 2;
    for (const std::string_view line : lines) {
        Label(line, {r.min, {r.max.x, r.min.y + height}}, ink, align);
        r.min.y += height;
    }
}

void Painter::Sign(Icon icon, Vec2 center, float size, Color color, Color outline) {
    if (icon != Icon::None)
        Label(AsText(icon), Around(center, size), {size / kIcon, color, outline});
}

void Painter::Clip(Rect r) { list_.PushClipRect(Im(r.min * scale_), Im(r.max * scale_), true); }
void Painter::Unclip() { list_.PopClipRect(); }

bool Painter::IsVisible(Rect r) const {
    const ImVec2 min = list_.GetClipRectMin(), max = list_.GetClipRectMax();
    return r.max.x * scale_ > min.x && r.max.y * scale_ > min.y && r.min.x * scale_ < max.x &&
           r.min.y * scale_ < max.y;
}

int Painter::Mark() const { return list_.VtxBuffer.Size; }

void Painter::Change(int since, Vec2 center, float scale, float degrees, float opacity) {
    if (scale == 1 && degrees == 0 && opacity == 1) return;
    const float angle = degrees * IM_PI / 180;
    const float c = std::cos(angle) * scale, s = std::sin(angle) * scale;
    const Vec2 middle = center * scale_;
    for (int i = since; i < Mark(); ++i) {
        ImDrawVert& v = list_.VtxBuffer[i];
        const Vec2 d = Vec2{v.pos.x, v.pos.y} - middle;
        v.pos = Im(middle + Vec2{d.x * c - d.y * s, d.x * s + d.y * c});
    }
    const auto fade = [&](int from, int to, auto faded) {
        for (int i = from; i < to; ++i)
            list_.VtxBuffer[i].col = faded(list_.VtxBuffer[i].col, opacity);
    };
    int next = since;
    for (const Range& outline : outlines_) {
        if (outline.from < since) continue;
        fade(next, outline.from, Faded);
        fade(outline.from, outline.to, FadedOutline);
        next = outline.to;
    }
    fade(next, Mark(), Faded);
}

} // namespace ui
