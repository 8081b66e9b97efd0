// What each sign shows, a function each. Boards with nothing but a word share a table.
#include "art/town/signs/SignPictures.h"

namespace art {

namespace {

constexpr Color kNight = 0x2b3f73, kRed = 0xd8402e, kInk = 0x2c3145, kPaper = 0xfffdf8;

// What the pictures draw with. Positions are pixels within the sign's own place, and Box takes two
// opposite corners, not a corner and a size.
struct Print {
    Canvas& canvas;
    const Font& font;
    // Members are initialised in the order they are declared, so canvas must stay above these, and
    // width before middle.
    const float width = float(canvas.w), height = float(canvas.h), middle = width / 2;

    void Ground(Color color) const { canvas.Box(0, 0, width, height, color); }
    void Write(std::string_view text, float x, float y, float size, Color ink, int bold = 1) const {
        canvas.Text(font, text, x, y, size, ink, bold);
    }
};

// A sign that needs only one word in its middle. The defaults give a level word without a rim, in
// bold 2.
struct Board {
    Sign sign;
    const char* word;
    Color ink, ground;
    float size;
    bool vertical = false;
    Color rim = 0;
    float thick = 0; // the rim
    int bold = 2;
};
// The calligraphy rows spell out a rim of 0 and 0 only to reach the last field, bold 3. No rim is
// drawn for them, since thick decides that and not the colour.
constexpr Board kBoards[] = {
    {Sign::Sushi, "寿司 うみねこ", kNight, 0xfbf3e2, 34, false, kNight, 5},
    {Sign::Gym, "体育館", kNight, 0xf4f6fa, 44},
    {Sign::Shrine, "つばめ神社", 0xf2c84a, 0x2a2420, 54, true, 0xc8402e, 6},
    {Sign::Open, "営業中", 0xc8402e, 0xfdfaf0, 40, false, 0xc8402e, 4},
    {Sign::Calligraphy, "希望", 0x26242c, kPaper, 100, true, 0, 0, 3},
    {Sign::Courage, "勇気", 0x26242c, kPaper, 100, true, 0, 0, 3},
    {Sign::Friendship, "友情", 0x26242c, kPaper, 100, true, 0, 0, 3},
    {Sign::Dream, "夢中", 0x26242c, kPaper, 100, true, 0, 0, 3},
};

void Letter(const Print& p, const Board& board) {
    p.Ground(board.ground);
    // Goes to the canvas directly because Write has no way to ask for vertical text.
    p.canvas.Text(p.font, board.word, p.middle, p.height / 2, board.size, board.ink, board.bold,
                  board.vertical);
    // The frame comes after the ground, which fills the whole picture and would cover it.
    if (board.thick > 0) p.canvas.Frame(board.rim, board.thick);
}

void Menu(const Print& p) {
    p.Ground(0x37503f);
    p.canvas.Frame(0xb98a5a, 6);
    p.Write("本日の", p.middle, 24, 20, 0xffffff);
    p.Write("ケーキ", p.middle, 50, 26, 0xffd98a);
    p.Write("¥480", p.middle, 76, 20, 0xffffff);
}

void BusStop(const Print& p) {
    p.Ground(0xffffff);
    // Radius 40 around y 46 leaves 6 pixels above the disc, and the word shares its centre.
    p.canvas.Disc(p.middle, 46, 40, 0x2f7fd0);
    p.Write("バス", p.middle, 46, 34, 0xffffff, 2);
    p.Write("学校前", p.middle, 108, 32, kNight, 2);
    for (const float y : {132.f, 140.f, 148.f, 156.f}) // the timetable
        p.canvas.Box(16, y, p.width - 16, y + 3, 0xa8b4c8);
}

// Has no Ground: outside the disc the sheet stays as it was. PutDial in Signs.cpp cuts the face
// out as a circle within the square, so those corners are not shown.
void Clock(const Print& p) { // the game gives it its hands
    const float x = p.middle, y = p.height / 2;
    p.canvas.Disc(x, y, x - 1, 0x4a5268);
    // A smaller disc over the first leaves a rim 8 pixels wide. In a picture of 160 the radii are
    // 79 and 71, and the hour marks, from 58 to 66, end inside the face.
    p.canvas.Disc(x, y, x - 9, 0xfffdf4);
    for (int hour = 0; hour < 12; ++hour) {
        // The angle runs clockwise from the top, so sine goes with x and cosine is taken off y.
        // Hour 3 gives across 1 and up 0, a mark at the right. Hours 0, 3, 6 and 9 get the thick
        // stroke.
        const float angle = kPi * float(hour) / 6, across = std::sin(angle), up = std::cos(angle);
        p.canvas.Line(x + across * 58, y - up * 58, x + across * 66, y - up * 66,
                      hour % 3 ? 1.5f : 3.f, kInk);
    }
    p.canvas.Disc(x, y, 6, kRed);
}

void CleaningDuties(const Print& p) {
    constexpr const char* kDays[] = {"月", "火", "水", "木", "金"};
    constexpr const char* kDuties[] = {"床", "窓", "机", "花", "板"}; // all of them in a week
    constexpr Color kTones[] = {0xffe0e0, 0xe0f0ff, 0xe6ffe0, 0xfff4cc, 0xf0e4ff};
    p.Ground(0xfffdf4);
    p.canvas.Frame(0x6fb7e9, 5);
    p.Write("そうじ当番", p.middle, 22, 26, kNight);
    for (int day = 0; day < 5; ++day) {
        const float x = 20 + float(day) * 32;
        p.Write(kDays[day], x + 14, 50, 20, 0xc94a4a, 0);
        for (int group = 0; group < 5; ++group) {
            const float y = 62 + float(group) * 24;
            // Shifting by one each day gives every group all five duties in a week and no duty
            // twice on one day. Group 4 has duty 4 on the first day and (1 + 4) % 5 = 0 on the
            // second.
            const int duty = (day + group) % 5;
            p.canvas.Box(x, y, x + 28, y + 21, kTones[duty]);
            p.Write(kDuties[duty], x + 14, y + 10, 17, kInk, 0);
        }
    }
}

// The sheets are placed by hand for a picture of 290 by 192 and do not overlap, so only the board
// beneath has to come first.
void Posters(const Print& p) {
    p.Ground(0xd8b98a);
    p.canvas.Frame(0x8a6440, 6);
    p.canvas.Box(16, 18, 100, 120, 0xffe28a);
    p.Write("文化祭", 58, 48, 26, kRed);
    p.canvas.Disc(58, 88, 20, 0xff8a5a);
    p.canvas.Box(112, 26, 190, 110, 0xcfeaff);
    p.Write("図書室", 151, 50, 22, kNight);
    p.canvas.Box(130, 70, 172, 98, 0x5a8fd0);
    p.canvas.Box(202, 16, 274, 116, 0xffd6e2);
    p.Write("部員", 238, 42, 24, 0xc94a78);
    p.Write("募集！", 238, 74, 24, 0xc94a78);
    p.canvas.Box(24, 130, 140, 180, 0xffffff);
    for (const float y : {140.f, 148.f, 156.f, 164.f, 172.f})
        p.canvas.Box(34, y, 130, y + 2, 0x9aa4b8);
    p.canvas.Box(156, 124, 268, 182, 0xd6f4dc);
    p.Write("手を洗おう", 212, 152, 20, 0x2a8a52, 0);
}

void House(Canvas& canvas) {
    canvas.Box(6, 8, 84, 70, kPaper);
    canvas.Box(24, 38, 60, 66, 0xf0a060);
    canvas.Line(20, 38, 42, 18, 3, kRed);
    canvas.Line(42, 18, 64, 38, 3, kRed);
    canvas.Disc(72, 20, 7, 0xffc52e); // the sun
}

// Each person stands on y 76. The head's middle lies 10 above the body's upper end: with tall 24
// the body ends at 52 and the head sits at 42.
void Family(Canvas& canvas) {
    struct Person {
        float x, tall;
        Color clothes;
    };
    constexpr Person kFamily[] = {{114, 22, 0x3f8fd0}, {138, 24, 0xe0609a}, {162, 12, 0x67b558}};
    canvas.Box(96, 14, 184, 82, kPaper);
    for (const auto& [x, tall, clothes] : kFamily) {
        canvas.Line(x, 76, x, 76 - tall, 5, clothes);
        canvas.Disc(x, 66 - tall, 9, 0xffd8b0);
    }
}

void Cat(Canvas& canvas) {
    constexpr Color kFur = 0x8a94a8;
    canvas.Box(20, 76, 88, 120, kPaper);
    canvas.Disc(54, 102, 13, kFur);
    canvas.Line(45, 92, 43, 84, 3, kFur);
    canvas.Line(63, 92, 65, 84, 3, kFur);
    canvas.Disc(49, 100, 2, kInk);
    canvas.Disc(59, 100, 2, kInk);
}

// The ground goes first, as it would wipe out the three papers. Those bring their own paper and
// fixed positions, so they need just the canvas.
void Drawings(const Print& p) {
    p.Ground(0xe8d8bc);
    House(p.canvas);
    Family(p.canvas);
    Cat(p.canvas);
    p.Write("おかあさん", 140, 104, 18, 0xd8603a, 0);
}

void Prices(const Print& p) {
    constexpr Color kSale = 0xe0402e;
    p.Ground(0xffe23a);
    // The red band must lie over the yellow ground and under the white heading, whose y of 17 is
    // half the band's height.
    p.canvas.Box(0, 0, p.width, 34, kSale);
    p.Write("本日の特売", p.middle, 17, 26, 0xffffff);
    p.Write("120", 66, 78, 58, kSale, 3); // a can of coffee or cola
    p.Write("円", 134, 96, 28, kSale);
    p.canvas.Disc(160, 62, 22, 0xffffff);
    p.Write("お得", 160, 62, 18, kSale);
}

void Drinks(const Print& p) {
    constexpr Color kCans[] = {0xe5483a, 0x3f8fe0, 0x4fae62, 0xffc23a, 0x8a5a3a,
                               0xf58ab0, 0x2b3f73, 0xff8a2e, 0xffffff, 0x52c3e0};
    p.Ground(0xf6f8fb);
    for (int row = 0; row < 4; ++row) {
        // Rows are 58 apart, and the last shelf ends at 186 + 46 = 232, within the picture's 240.
        const float top = 12 + float(row) * 58;
        p.canvas.Box(4, top + 42, p.width - 4, top + 46, 0xb8c0cc); // the shelf
        for (int column = 0; column < 6; ++column) {
            // Steps of 3 through ten colours give the six cans of a row different ones: 0, 3, 6,
            // 9, 2, 5 in the first. The step of 7 between rows keeps a can from matching the one
            // right above it.
            const Color can = kCans[(row * 7 + column * 3) % 10];
            const float x = 11 + float(column) * 31;
            p.canvas.Box(x, top, x + 22, top + 42, can);
            p.canvas.Box(x + 4, top + 14, x + 18, top + 26, Lighter(can, 0.6f));
        }
    }
}

void Map(const Print& p) {
    constexpr Color kStreet = 0xfdfdfd;
    p.Ground(0xdff0d0);
    p.canvas.Box(0, 80, p.width, 94, kStreet);
    p.canvas.Box(96, 0, 110, p.height, kStreet);
    p.canvas.Box(20, 20, 80, 66, 0xffd98a);
    p.canvas.Box(130, 20, 210, 66, 0xffb8a0);
    p.canvas.Box(20, 108, 80, 160, 0xa8d8f0);
    p.canvas.Box(130, 108, 220, 160, 0x9ad08a);
    p.Write("学校", 170, 42, 22, kInk, 0);
    p.Write("神社", 175, 134, 22, kInk, 0);
    // The middle of the crossing: the streets span 96 to 110 and 80 to 94.
    p.canvas.Disc(103, 87, 8, kRed); // one is here
    p.canvas.Frame(0x6b4a34, 5);
}

// A new picture needs its row here and its size in the kPictures of Signs.cpp. Without the row
// here, Paint takes it for a blackboard.
constexpr std::pair<Sign, void (*)(const Print&)> kPictures[] = {
    {Sign::Menu, Menu},       {Sign::BusStop, BusStop},
    {Sign::Clock, Clock},     {Sign::CleaningDuties, CleaningDuties},
    {Sign::Posters, Posters}, {Sign::Drawings, Drawings},
    {Sign::Prices, Prices},   {Sign::Drinks, Drinks},
    {Sign::Map, Map},
};

} // namespace

// Fills the canvas for one sign. The word table is asked first, then the pictures, and the first
// match ends the search, so a sign listed in both would show its word.
void Paint(Sign sign, Canvas& canvas, const Font& font) {
    const Print print{canvas, font};
    for (const Board& board : kBoards)
        if (board.sign == sign) return Letter(print, board);
    for (const auto& [picture, draw] : kPictures)
        if (picture == sign) return draw(print);
    Chalk(sign, canvas, font); // the others are blackboards
}

} // namespace art
