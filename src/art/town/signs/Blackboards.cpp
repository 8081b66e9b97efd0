// Each room's board tells what is taught there; those of the classes wait for the teachers' chalk.
#include "art/town/signs/SignPictures.h"

namespace art {

namespace {

// These tones are the chalk. The green of the board itself is laid by Chalk before any of the
// functions below draws.
constexpr Color kYellow = 0xfff6c8, kRed = 0xffb0b8, kBlue = 0xb0dcff, kWhite = 0xffffff;

// Positions are pixels from the upper left corner of the board's own picture, with y growing
// downwards.
struct Board {
    Canvas& c;
    const Font& font;
    void Write(std::string_view text, float x, float y, float size, Color chalk = kWhite) const {
        // The comparison becomes the bold argument, 1 above size 30 and 0 up to it: a heading of
        // 32 is bold, a line of 24 is not.
        c.Text(font, text, x, y, size, chalk, size > 30);
    }
    // Joins each point to the next, so n points give n - 1 strokes. An outline closes only when
    // its first point is repeated at the end, and a single point draws nothing.
    void Draw(std::initializer_list<Vec2> line, Color chalk = kWhite) const {
        for (const Vec2* p = line.begin(); p + 1 < line.end(); ++p)
            c.Line(p[0].x, p[0].y, p[1].x, p[1].y, 1.3f, chalk);
    }
};

void Welcome(const Board& b) {
    b.c.Text(b.font, "今日も元気に", 452, 96, 20, kYellow, 0, true);
    b.c.Text(b.font, "日直  山田・佐藤", 486, 96, 16, kWhite, 0, true);
    b.Write("ようこそ つばめ学園へ！", 216, 40, 36);
    b.Write("今週のめあて", 92, 92, 24, kYellow);
    b.Write("あいさつは 元気よく", 130, 130, 24);
    b.Write("そうじは ていねいに", 130, 164, 24);
    for (const auto& [x, y] : {std::pair{318.f, 146.f}, {366.f, 104.f}, {408.f, 152.f}}) {
        for (int petal = 0; petal < 5; ++petal) {
            // Five petals 72 degrees apart, the first straight above the middle because turn 0
            // gives (x, y - 11).
            const float turn = 2 * kPi * float(petal) / 5;
            b.c.Disc(x + 11 * std::sin(turn), y - 11 * std::cos(turn), 8, kRed, 6);
        }
        // Drawn after the petals: they reach to 11 - 8 = 3 pixels from the middle, so this disc of
        // radius 4 has to lie over their inner ends.
        b.c.Disc(x, y, 4, kYellow);
    }
}

void Science(const Board& b) { // water is taken apart
    b.Write("水の電気分解", 130, 34, 32);
    // The formula comes in pieces with gaps for the small 2s, which the next loop sets at size 18
    // and 10 pixels lower. Moving a piece means moving its 2 as well.
    for (const auto& [text, x] : {std::pair{"2H", 60.f}, {"O → 2H", 150.f}, {"+ O", 242.f}})
        b.Write(text, x, 92, 30, kYellow);
    for (const float x : {83.f, 206.f, 268.f}) b.Write("2", x, 102, 18, kYellow);
    b.Write("水素は燃える！", 110, 150, 24, kRed);
    // Three strokes without a closing one leave the vessel open at the top. The water stands at y
    // 96, and the bubbles, from 108 down, stay below it.
    b.Draw({{340, 60}, {340, 170}, {480, 170}, {480, 60}});
    b.Draw({{340, 96}, {480, 96}}, kBlue);
    for (const auto& [x, sign] : {std::pair{376.f, "＋"}, {444.f, "−"}}) {
        b.Draw({{x, 30}, {x, 150}}, kYellow);
        b.Write(sign, x, 20, 20, kRed);
        for (float y : {108.f, 124.f, 140.f}) b.c.Disc(x + 12, y, 4, kBlue, 2.5f);
    }
}

void Music(const Board& b) {
    b.Write("春のうた  四分の三拍子", 170, 32, 30);
    for (int i = 0; i < 5; ++i) b.Draw({{20, 76 + 13.f * float(i)}, {492, 76 + 13.f * float(i)}});
    constexpr int kTune[] = {8, 6, 4, 5, 3, 4, 6, 2, 3, 5, 4};
    for (int i = 0; i < 11; ++i) {
        // The tune counts half gaps of 6.5 pixels down from the top line: even numbers sit on a
        // line, odd ones between two. 8 gives 76 + 52 = 128, the lowest line.
        const float x = 70 + 38.f * float(i), y = 76 + 6.5f * float(kTune[i]);
        b.c.Disc(x, y, 7, i % 3 ? kWhite : kYellow);
        b.Draw({{x + 6, y}, {x + 6, y - 36}});
        // A bar holds three notes, as the title's three-four time asks. The line follows notes 2,
        // 5 and 8, about halfway across the 38 pixels to the next note, whose yellow marks the
        // start of a bar.
        if (i % 3 == 2) b.Draw({{x + 20, 76}, {x + 20, 128}});
    }
    b.Write("ド レ ミ ファ ソ", 150, 164, 24, kRed);
}

void Cooking(const Board& b) {
    b.Write("カレーライス（四人分）", 165, 32, 30);
    b.Write("玉ねぎ 2こ", 84, 78, 24, kYellow);
    b.Write("にんじん 1本", 94, 112, 24, kRed);
    b.Write("じゃがいも 3こ", 104, 146, 24, kYellow);
    b.Write("よくいためる → 煮る", 350, 168, 22);
    // The pot's first point comes again at the end to close its rim. The steam below starts at y
    // 82, clear of that rim at 92.
    b.Draw({{310, 92}, {322, 146}, {428, 146}, {440, 92}, {310, 92}});
    b.Draw({{440, 100}, {462, 100}});
    for (float x : {345.f, 375.f, 405.f}) b.Draw({{x, 82}, {x + 6, 72}, {x - 4, 62}, {x + 4, 50}});
}

// This board and the next two are 336 by 126 pixels, not 512 by 192, so their positions fit the
// smaller picture.
void Art(const Board& b) {
    b.Write("テーマ「春の町」", 100, 22, 22);
    b.Draw({{180, 104}, {180, 66}, {212, 44}, {244, 66}, {244, 104}, {180, 104}}, kYellow);
    b.Draw({{204, 104}, {204, 82}, {220, 82}, {220, 104}}, kYellow);
    b.c.Disc(296, 36, 15, kRed, 13);
    b.c.Disc(286, 82, 16, kRed, 14);
    b.Draw({{286, 98}, {286, 112}});
    b.Write("遠近法", 70, 62, 22, kYellow);
    b.Write("見る・感じる", 78, 96, 20, kBlue);
}

void Computer(const Board& b) {
    b.Write("ホームページを作ろう", 130, 24, 22);
    b.Write("<h1>つばめ</h1>", 110, 62, 20, kYellow);
    b.Write("保存を忘れずに！", 104, 100, 20, kRed);
    b.Draw({{232, 36}, {322, 36}, {322, 92}, {232, 92}, {232, 36}});
    b.Draw({{262, 106}, {292, 106}});
    b.Write("^ ^", 277, 64, 22, kBlue);
}

void Brush(const Board& b) {
    b.Write("今日の字", 62, 26, 22);
    b.Write("とめ・はね・はらい", 100, 66, 18, kYellow);
    b.Write("姿勢を正しく", 78, 100, 18, kRed);
    b.Write("永", 268, 62, 96);
}

} // namespace

void Chalk(Sign sign, Canvas& c, const Font& font) {
    c.Box(0, 0, float(c.w), float(c.h), 0x2f5f4c);
    // Chalk dust, the same at each start. The remainders of the two big factors scatter it: on a
    // board of 512 by 192 each dot lies 239 further right and 89 further down than the last,
    // wrapping at the edges.
    for (int i = 0; i < 900; ++i) c.Dot(i * 7919 % c.w, i * 104729 % c.h, 0x3f7460, 0.5f);
    constexpr std::pair<Sign, void (*)(const Board&)> kBoards[] = {
        {Sign::Blackboard, Welcome}, {Sign::BoardScience, Science},
        {Sign::BoardMusic, Music},   {Sign::BoardCooking, Cooking},
        {Sign::BoardArt, Art},       {Sign::BoardComputer, Computer},
        {Sign::BoardBrush, Brush}};
    // A sign that is not in the table keeps its bare, dusty board, with no error.
    for (const auto& [board, write] : kBoards)
        if (board == sign) write({c, font});
}

} // namespace art
