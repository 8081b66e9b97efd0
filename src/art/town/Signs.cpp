/*
 * Paints pictures and lettered boards into one square RGBA sheet, and puts faces that show pieces
 * of it into meshes. Two tables hold this together: a picture finds its place in kSlots by the
 * value of its Sign, a lettered board finds it in WordSlots by its row in kWordTable. SignSheet
 * paints by these places, and Uv, Aspect, PutSign and PutWords read the same ones, so sheet and
 * meshes agree whichever is made first. A change to a slot, to the order of a table or to the
 * packing therefore calls for both to be made anew.
 */
#include "art/town/Signs.h"

#include "art/shapes/Canvas.h"
#include "art/town/Blackboards.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace art {

namespace {

// x and y are the top left corner, and y grows downwards.
struct Slot {
    int x, y, w, h;
}; // pixels in the atlas
// The length of either side. The packing of the words, the row length in Widen and the scale of
// the texture coordinates all hang on it.
constexpr int kSheetSize = 2048;
// Row n belongs to the Sign with value n. The assertion below notices a missing row, but not two
// that are swapped. Leave 4 pixels between neighbours, because Widen paints 2 pixels beyond a
// slot: the second row ends at y 8 + 80 = 88, and the next one begins at 92.
constexpr Slot kSlots[] = {{0, 0, 8, 8},
                           {8, 8, 512, 80},
                           {8, 92, 250, 80},
                           {264, 92, 250, 80},
                           {8, 176, 250, 72},
                           {264, 176, 200, 72},
                           {470, 176, 200, 72},
                           {674, 176, 200, 72},
                           {8, 252, 400, 72},
                           {414, 252, 160, 72},
                           {580, 252, 72, 240},
                           {656, 252, 72, 240},
                           {850, 8, 160, 60},
                           {850, 72, 120, 96},
                           {8, 328, 120, 170},
                           {132, 328, 120, 110},
                           {256, 328, 110, 110},
                           {370, 328, 110, 110},
                           {732, 252, 160, 160},
                           {8, 504, 512, 192},
                           {524, 504, 192, 192},
                           {720, 504, 290, 192},
                           {896, 252, 120, 240},
                           {8, 700, 200, 240},
                           {212, 700, 240, 60},
                           {212, 764, 240, 176},
                           // Below all the words.
                           {4, 1724, 512, 192},
                           {520, 1724, 512, 192},
                           {1036, 1724, 512, 192},
                           {396, 1920, 336, 126},
                           {736, 1920, 336, 126},
                           {1076, 1920, 336, 126},
                           {1552, 1724, 120, 240},
                           {1676, 1724, 120, 240},
                           {1800, 1724, 120, 240},
                           {4, 1920, 190, 126},
                           {198, 1920, 190, 126}};
static_assert(std::size(kSlots) == size_t(Sign::Count));

// Measures are pixels from the slot's top left corner, and later calls cover earlier ones, so
// grounds come first. Many figures are fixed pixels, not shares of w and h: a slot of another size
// needs its drawing adapted too.
void Paint(Sign sign, Canvas& c, const Font& font) {
    const float w = float(c.w), h = float(c.h), x = w / 2, y = h / 2;
    // Fills the ground and centres one line of text on it. A frame has to be drawn after this
    // call, or the ground would cover it.
    auto board = [&](Color ground, std::string_view t, Color ink, float size,
                     bool vertical = false) {
        c.Box(0, 0, w, h, ground);
        c.Text(font, t, x, y, size, ink, 2, vertical);
    };
    // Upright dark writing on paper white, shared so that the brushed sheets differ in nothing but
    // the word.
    auto brushed = [&](std::string_view word) {
        c.Box(0, 0, w, h, 0xfffdf8);
        c.Text(font, word, x, y, 100, 0x26242c, 3, true);
    };
    // There is no default, so a compiler that warns about unhandled enum values can point to a
    // Sign that was added without a drawing.
    switch (sign) {
    case Sign::White:
        c.Box(0, 0, w, h, 0xffffff);
        break;
    case Sign::Store:
        c.Box(0, 0, w, h, 0xffffff);
        c.Box(0, 0, w, h * 0.20f, 0x2fa866);
        c.Box(0, h * 0.80f, w, h, 0xff8a2e);
        c.Text(font, "ひまわりマート", x, y, 46, 0x2a8a52, 2);
        c.Disc(46, y, 17, 0xffc52e);
        c.Disc(46, y, 8, 0x8a5a2e);
        break;
    case Sign::Cafe:
        board(0x7a4f35, "喫茶 こもれび", 0xfff0d0, 34);
        c.Frame(0xe8c48a, 4);
        break;
    case Sign::Sushi:
        board(0xfbf3e2, "寿司 うみねこ", 0x2b3f73, 34);
        c.Frame(0x2b3f73, 5);
        break;
    case Sign::Bakery:
        board(0xffe3b0, "パンの朝日屋", 0xb0623a, 36);
        break;
    case Sign::Books:
        board(0x3f7f6e, "本 文文堂", 0xfdf6e0, 36);
        break;
    case Sign::Flowers:
        board(0xffd6e2, "花 はなみち", 0xc94a78, 32);
        break;
    case Sign::Ramen:
        board(0xd8402e, "ラーメン", 0xfff3c8, 42);
        break;
    case Sign::School:
        board(0x6b4a34, "つばめ学園", 0xfff6e0, 36);
        break;
    case Sign::Gym:
        board(0xf4f6fa, "体育館", 0x2b3f73, 44);
        break;
    case Sign::Shrine:
        board(0x2a2420, "つばめ神社", 0xf2c84a, 54, true);
        c.Frame(0xc8402e, 6);
        break;
    case Sign::Castle:
        board(0x2a2f48, "天守閣", 0xfdfaf0, 62, true);
        break;
    case Sign::Open:
        board(0xfdfaf0, "営業中", 0xc8402e, 40);
        c.Frame(0xc8402e, 4);
        break;
    case Sign::Menu:
        c.Box(0, 0, w, h, 0x37503f);
        c.Frame(0xb98a5a, 6);
        c.Text(font, "本日の", x, 24, 20, 0xffffff);
        c.Text(font, "ケーキ", x, 50, 26, 0xffd98a);
        c.Text(font, "¥480", x, 76, 20, 0xffffff);
        break;
    case Sign::BusStop:
        c.Box(0, 0, w, h, 0xffffff);
        c.Disc(x, 46, 40, 0x2f7fd0);
        c.Text(font, "バス", x, 46, 34, 0xffffff, 2);
        c.Text(font, "学校前", x, 108, 32, 0x2b3f73, 2);
        // Rules in place of a timetable, 3 pixels thick and 8 apart: the first runs from y 132 to
        // 135, the last from 156 to 159.
        for (int i = 0; i < 4; ++i)
            c.Box(16, 132 + float(i) * 8, w - 16, 135 + float(i) * 8, 0xa8b4c8);
        break;
    case Sign::Stop:
        // A triangle on its tip, built from strips one pixel high. The top strip has the full
        // width, the one at half height reaches w / 4 to either side of the middle, and the last
        // is almost nothing. The corners outside keep the white that SignSheet filled in
        // beforehand.
        for (int r = 0; r < int(h); ++r) {
            float half = (1 - float(r) / h) * w / 2;
            c.Box(x - half, float(r), x + half, float(r) + 1, 0xd8362e);
        }
        // Placed high, where the triangle is still wide: at 0.30 of the height it has 70 % of its
        // full width.
        c.Text(font, "止まれ", x, h * 0.30f, 28, 0xffffff, 2);
        break;
    case Sign::Crossing:
        c.Box(0, 0, w, h, 0x2f6fc8);
        c.Frame(0xffffff, 4);
        // A walker made of strokes: head, trunk down to the hip at y 66, two legs from that hip
        // and two arms from y 46 on the trunk. The limbs hold together because they share these
        // points, so move them together.
        c.Disc(x, 30, 10, 0xffffff);
        c.Line(x, 40, x - 4, 66, 6, 0xffffff);
        c.Line(x - 4, 66, x - 20, 92, 5, 0xffffff);
        c.Line(x - 4, 66, x + 16, 90, 5, 0xffffff);
        c.Line(x, 46, x + 20, 60, 4, 0xffffff);
        c.Line(x, 46, x - 20, 58, 4, 0xffffff);
        break;
    case Sign::Parking:
        board(0x2f6fc8, "P", 0xffffff, 96);
        break;
    case Sign::Clock:
        // Two discs, the light one 8 pixels smaller in radius, so that the dark one is left as a
        // ring.
        c.Disc(x, y, w / 2 - 1, 0x4a5268);
        c.Disc(x, y, w / 2 - 9, 0xfffdf4);
        for (int i = 0; i < 12; ++i) {
            // A twelfth of a turn for each mark. y takes minus the cosine because it runs
            // downwards: i = 0 lies at the top, and i = 3 with a = kPi / 2 on the right. The
            // quarters get the thicker marks. The radii 58 and 66 are fixed and must stay within
            // the light disc.
            float a = kPi * float(i) / 6;
            c.Line(x + std::sin(a) * 58, y - std::cos(a) * 58, x + std::sin(a) * 66,
                   y - std::cos(a) * 66, i % 3 ? 1.5f : 3.f, 0x2c3145);
        }
        c.Disc(x, y, 6, 0xd8402e);
        break;
    // The boards share a case because Chalk is handed the sign itself and can tell them apart by
    // it.
    case Sign::Blackboard:
    case Sign::BoardScience:
    case Sign::BoardMusic:
    case Sign::BoardCooking:
    case Sign::BoardArt:
    case Sign::BoardComputer:
    case Sign::BoardBrush:
        Chalk(sign, c, font);
        break;
    case Sign::CleaningDuties: {
        c.Box(0, 0, w, h, 0xfffdf4);
        c.Frame(0x6fb7e9, 5);
        c.Text(font, "そうじ当番", x, 22, 26, 0x2b3f73, 1);
        constexpr const char* days[] = {"月", "火", "水", "木", "金"};
        constexpr const char* duties[] = {"床", "窓", "机", "花", "板"}; // all of them in a week
        constexpr Color tones[] = {0xffe0e0, 0xe0f0ff, 0xe6ffe0, 0xfff4cc, 0xf0e4ff};
        // Columns are days, and (d + k) % 5 moves the duties up a row from day to day: day 0
        // begins with duty 0, day 1 with duty 1, and the last row of day 1 wraps round to (1 + 4)
        // % 5 = 0. So no duty comes twice in a day. The tone uses the same index, which gives a
        // duty one colour for the whole week.
        for (int d = 0; d < 5; ++d) {
            c.Text(font, days[d], 34 + float(d) * 32, 50, 20, 0xc94a4a, 0);
            for (int k = 0; k < 5; ++k) {
                float px = 20 + float(d) * 32, py = 62 + float(k) * 24;
                c.Box(px, py, px + 28, py + 21, tones[(d + k) % 5]);
                c.Text(font, duties[(d + k) % 5], px + 14, py + 10, 17, 0x2c3145, 0);
            }
        }
        break;
    }
    case Sign::Posters: {
        c.Box(0, 0, w, h, 0xd8b98a);
        c.Frame(0x8a6440, 6);
        c.Box(16, 18, 100, 120, 0xffe28a);
        c.Text(font, "文化祭", 58, 48, 26, 0xd8402e, 1);
        c.Disc(58, 88, 20, 0xff8a5a);
        c.Box(112, 26, 190, 110, 0xcfeaff);
        c.Text(font, "図書室", 151, 50, 22, 0x2b3f73, 1);
        c.Box(130, 70, 172, 98, 0x5a8fd0);
        c.Box(202, 16, 274, 116, 0xffd6e2);
        c.Text(font, "部員", 238, 42, 24, 0xc94a78, 1);
        c.Text(font, "募集！", 238, 74, 24, 0xc94a78, 1);
        c.Box(24, 130, 140, 180, 0xffffff);
        for (int i = 0; i < 5; ++i)
            c.Box(34, 140 + float(i) * 8, 130, 142 + float(i) * 8, 0x9aa4b8);
        c.Box(156, 124, 268, 182, 0xd6f4dc);
        c.Text(font, "手を洗おう", 212, 152, 20, 0x2a8a52, 0);
        break;
    }
    case Sign::Calligraphy:
        brushed("希望");
        break;
    case Sign::Courage:
        brushed("勇気");
        break;
    case Sign::Friendship:
        brushed("友情");
        break;
    case Sign::Dream:
        brushed("夢中");
        break;
    case Sign::Drawings: // a house, a cat and the family, on three sheets
        c.Box(0, 0, w, h, 0xe8d8bc);
        c.Box(6, 8, 84, 70, 0xfffdf8);
        c.Box(24, 38, 60, 66, 0xf0a060);
        c.Line(20, 38, 42, 18, 3, 0xd8402e);
        c.Line(42, 18, 64, 38, 3, 0xd8402e);
        c.Disc(72, 20, 7, 0xffc52e);
        c.Box(96, 14, 184, 82, 0xfffdf8);
        // The three stand on one line at y 76. The second number is the length of the body, and
        // the middle of the head sits 10 pixels above its end: with 12 the body ends at y 64 and
        // the head is centred on 54.
        for (const auto& [at, tall, color] : {std::tuple{114.f, 22.f, 0x3f8fd0},
                                              {138.f, 24.f, 0xe0609a},
                                              {162.f, 12.f, 0x67b558}}) {
            c.Line(at, 76, at, 76 - tall, 5, color);
            c.Disc(at, 66 - tall, 9, 0xffd8b0);
        }
        c.Box(20, 76, 88, 120, 0xfffdf8);
        c.Disc(54, 102, 13, 0x8a94a8);
        c.Line(45, 92, 43, 84, 3, 0x8a94a8);
        c.Line(63, 92, 65, 84, 3, 0x8a94a8);
        c.Disc(49, 100, 2, 0x2c3145);
        c.Disc(59, 100, 2, 0x2c3145);
        c.Text(font, "おかあさん", 140, 104, 18, 0xd8603a, 0);
        break;
    case Sign::Prices:
        c.Box(0, 0, w, h, 0xffe23a);
        c.Box(0, 0, w, 34, 0xe0402e);
        c.Text(font, "本日の特売", x, 17, 26, 0xffffff, 1);
        c.Text(font, "120", 66, 78, 58, 0xe0402e, 3); // a can of coffee or cola
        c.Text(font, "円", 134, 96, 28, 0xe0402e, 1);
        c.Disc(160, 62, 22, 0xffffff);
        c.Text(font, "お得", 160, 62, 18, 0xe0402e, 1);
        break;
    case Sign::Drinks: {
        c.Box(0, 0, w, h, 0xf6f8fb);
        constexpr Color cans[] = {0xe5483a, 0x3f8fe0, 0x4fae62, 0xffc23a, 0x8a5a3a,
                                  0xf58ab0, 0x2b3f73, 0xff8a2e, 0xffffff, 0x52c3e0};
        // Shelves repeat every 58 pixels: in the first, cans fill y 12 to 54 and stand on a board
        // from 54 to 58. Across, the sixth can runs from 11 + 5 * 31 = 166 to 188.
        for (int r = 0; r < 4; ++r) {
            c.Box(4, 54 + float(r) * 58, w - 4, 58 + float(r) * 58, 0xb8c0cc);
            for (int k = 0; k < 6; ++k) {
                // Steps of 3 through ten colours meet none twice within six cans, and a row starts
                // 7 colours further on than the one above. The third can of the second row gets (7
                // + 6) % 10 = 3.
                Color q = cans[(r * 7 + k * 3) % 10];
                float px = 11 + float(k) * 31;
                c.Box(px, 12 + float(r) * 58, px + 22, 54 + float(r) * 58, q);
                c.Box(px + 4, 26 + float(r) * 58, px + 18, 38 + float(r) * 58, Lighter(q, 0.6f));
            }
        }
        break;
    }
    case Sign::Police:
        board(0xffffff, "警 察", 0x2b3f73, 50);
        break;
    case Sign::Map:
        c.Box(0, 0, w, h, 0xdff0d0);
        // The two streets go down before the blocks. Their middles, y 87 and x 103, are where the
        // red dot is set further down, so shift the three together. The frame comes last and
        // covers the street ends.
        c.Box(0, 80, w, 94, 0xfdfdfd);
        c.Box(96, 0, 110, h, 0xfdfdfd);
        c.Box(20, 20, 80, 66, 0xffd98a);
        c.Box(130, 20, 210, 66, 0xffb8a0);
        c.Box(20, 108, 80, 160, 0xa8d8f0);
        c.Box(130, 108, 220, 160, 0x9ad08a);
        c.Text(font, "学校", 170, 42, 22, 0x2c3145, 0);
        c.Text(font, "神社", 175, 134, 22, 0x2c3145, 0);
        c.Disc(103, 87, 8, 0xd8402e);
        c.Frame(0x6b4a34, 5);
        break;
    // The number of signs, not a picture. It is listed so that the switch can do without a
    // default.
    case Sign::Count:
        break;
    }
}

// clang-format off
constexpr Lettering kWordTable[] = {
    {"shop_yaoya", "八百屋 みどり", 0xffffff, 0x4fa35a}, {"shop_niku", "肉の丸福", 0xfff3d8, 0xc8403a}, {"shop_hana", "花 はなみち", 0xc94a78, 0xffe0ea},
    {"shop_hon", "文文堂書店", 0xfdf6e0, 0x3f7f6e}, {"shop_pan", "パンの朝日屋", 0xa8582e, 0xffe3b0}, {"shop_cha", "お茶の若葉園", 0xf6ffe0, 0x5f8f4a},
    {"shop_omocha", "おもちゃの国", 0xffffff, 0xf07a4a}, {"shop_shashin", "写真館 ひかり", 0x2c3145, 0xf4ead8}, {"shop_tokoya", "理容 すずめ", 0x2b4f8c, 0xffffff},
    {"shop_kanamono", "金物 大工堂", 0xffe9b0, 0x4a5570}, {"shop_fuku", "洋品 カモメ", 0xffffff, 0x5aa9c4}, {"shop_kusuri", "くすりの元気堂", 0xffffff, 0x2f9f8a},
    {"shop_eiga", "ひまわりシネマ", 0xffe28a, 0x7a2f4a, 0xffd76a}, {"shop_ramen", "ラーメン 龍", 0xfff3c8, 0xd8402e}, {"shop_okonomi", "お好み焼き てこ", 0xffffff, 0xb8562e},
    {"shop_bunbogu", "文具のえんぴつ屋", 0x2b3f73, 0xffe28a}, {"shop_gakki", "楽器のリズム", 0xffffff, 0x6f5aa8}, {"shop_game", "ゲームセンター ピコピコ", 0xfff06a, 0x3a3f8f, 0xff7ab0},
    {"shop_kutsu", "靴のトコトコ", 0x5a3a24, 0xffdcb8}, {"shop_jitensha", "サイクル輪", 0xffffff, 0x3f8fd0}, {"shop_kissa", "珈琲 こもれび", 0xfff0d0, 0x6a4530, 0xe8c48a},
    {"shop_ginko", "つばめ銀行", 0xffffff, 0x2f6f5a}, {"shop_yubin", "郵便局", 0xffffff, 0xe0402e}, {"shop_sento2", "クリーニング しろくま", 0x2b5f9c, 0xdff2ff},
    {"takoyaki", "たこ焼き", 0xffffff, 0xe0502e}, {"softcream", "ソフトクリーム", 0xc94a78, 0xfff3dc}, {"sento", "ひまわり湯", 0xffffff, 0x2b5f9c, 0xdff2ff},
    {"konbini", "ひまわりマート", 0x2a8a52, 0xffffff}, {"sushi", "寿司 うみねこ", 0x2b3f73, 0xfbf3e2, 0x2b3f73}, {"cafe", "カフェ ねこのしっぽ", 0xfff0d0, 0x4f7f6a, 0xe8c48a},
    {"cake", "ケーキの森", 0xb84a6a, 0xfff0f4, 0xffb8cc}, {"trade", "あかつき貿易", 0xffffff, 0x3f5a7a}, {"kouban", "交番", 0xffffff, 0x2b3f73, 0xf5c542, false, 2},
    {"hospital", "つばめ総合病院", 0x2f7fa0, 0xffffff}, {"kinder", "ひよこ幼稚園", 0xd8603a, 0xfff0b8}, {"repair", "モーター整備 ハンマー", 0xffffff, 0x3f6fa8},
    {"paint", "カーペイント 虹", 0xffffff, 0xd05a9a}, {"kick", "キックジム 虎", 0xffe28a, 0x2f3145}, {"apart_1", "コーポつばめ", 0x5a4a3a, 0xfff6e4}, {"apart_2", "コーポもみじ", 0x5a4a3a, 0xfff6e4},
    {"apart_3", "メゾンうみかぜ", 0x2b5f7c, 0xf0f8ff}, {"apart_4", "メゾンやまかぜ", 0x2b5f7c, 0xf0f8ff}, {"office", "けやきビル", 0x2c3145, 0xe8ecf2}, {"yakuza", "ひまわり組", 0xf5c542, 0x2c2a30, 0xf5c542},
    {"tower", "塔の家 つばめ", 0xffffff, 0x3f5a8f}, {"shrine_office", "お守り", 0xc8402e, 0xfff6e0}, {"fish", "魚市場", 0xffffff, 0x2f6fa8}, {"buki", "港のおもちゃ屋", 0xffe9b0, 0x4a4038},
    {"fire", "消防署", 0xffffff, 0xd8402e}, {"grill", "和牛グリル 炎", 0xffe0a0, 0x5a2420, 0xf5c542}, {"yuenchi_gate", "ひまわりランド", 0xffffff, 0xf0609a, 0xffe28a}, {"teddy", "テディシアター", 0xfff0c8, 0x9a5a3a, 0xffd76a},
    {"obake", "おばけやしき", 0xd8f0a0, 0x3a2f4a, 0x9a6ac8}, {"parkcafe", "パークキッチン", 0xffffff, 0xf2803a}, {"coaster_st", "コースター", 0xffffff, 0x3f7fd0, 0xffe28a}, {"momo", "桃組", 0xffffff, 0xc84a7a},
    {"eel", "うなぎ 湖月", 0xfff0d0, 0x4a3428, 0xe8c48a}, {"hotel", "湖畔ホテル", 0x5a3a24, 0xfff6e0, 0xd9a441}, {"farm", "ひつじ牧場", 0xffffff, 0xa8583a}, {"gym", "体育館", 0x2b3f73, 0xf4f6fa}, {"poolhouse", "プール", 0xffffff, 0x3f9fd0},
    {"clubhouse", "部室", 0x5a4a3a, 0xfff6e4}, {"kyudo_hall", "弓道場", 0x2a2420, 0xf2e4c6}, {"stable", "乗馬クラブ", 0xfff0d0, 0x7a4a30}, {"school", "つばめ学園", 0xfff6e0, 0x6b4a34, 0xe8c48a},
    {"1-1", "1-1", 0x2c3145, 0xffffff}, {"1-2", "1-2", 0x2c3145, 0xffffff}, {"2-1", "2-1", 0x2c3145, 0xffffff}, {"2-2", "2-2", 0x2c3145, 0xffffff}, {"3-1", "3-1", 0x2c3145, 0xffffff}, {"3-2", "3-2", 0x2c3145, 0xffffff},
    {"kateika", "家庭科室", 0x2c3145, 0xffffff}, {"pc", "パソコン室", 0x2c3145, 0xffffff}, {"seitokai", "生徒会室", 0x2c3145, 0xffffff}, {"syodou", "書道室", 0x2c3145, 0xffffff}, {"rika", "理科室", 0x2c3145, 0xffffff}, {"bijutsu", "美術室", 0x2c3145, 0xffffff},
    {"hoken", "保健室", 0x2c3145, 0xffffff}, {"syokuin", "職員室", 0x2c3145, 0xffffff}, {"ongaku", "音楽室", 0x2c3145, 0xffffff}, {"kurabu", "クラブ室", 0x2c3145, 0xffffff}, {"sadou", "茶道室", 0x2c3145, 0xffffff}, {"housou", "放送室", 0x2c3145, 0xffffff},
    {"tosyo", "図書室", 0x2c3145, 0xffffff}, {"change_boys", "男子更衣室", 0xffffff, 0x3f7fc8}, {"change_girls", "女子更衣室", 0xffffff, 0xe0608a}, {"toilets", "お手洗い", 0x2c3145, 0xffffff},
    {"yu_pine", "松", 0xffffff, 0x3f7a4c, 0, true}, {"yu_plum", "梅", 0xffffff, 0xb83a4a, 0, true}, {"er", "救急", 0xffffff, 0xd8402e}, {"reception", "受付", 0xffffff, 0x2f9f8a}, {"drugs", "お薬", 0xffffff, 0x4f9f5a},
    {"mines", "立入禁止", 0xd8402e, 0xffe28a, 0xd8402e}, {"tunnel", "となり町トンネル", 0xffffff, 0x2f7f5a}, {"mall", "つばめ商店街", 0xffffff, 0xf2803a, 0xffe28a}, {"temizu", "手水", 0x2a2420, 0xf2e4c6}, {"exit", "非常口", 0xffffff, 0x2f9f5a},
    {"self", "セルフサービス", 0xffffff, 0x2f9f8a}, {"9-15", "営業 9:00〜15:00 日曜休", 0x2c3145, 0xfffdf4}, {"9-18", "営業 9:00〜18:00", 0x2c3145, 0xfffdf4}, {"10-19", "営業 10:00〜19:00", 0x2c3145, 0xfffdf4}, {"11-21", "営業 11:00〜21:00", 0x2c3145, 0xfffdf4},
    {"open", "営業中", 0xc8402e, 0xfdfaf0, 0xc8402e}, {"beach", "つばめ海岸", 0xffffff, 0x3f9fd0}, {"lake", "銀の湖", 0xffffff, 0x3f7fa0}, {"castle", "天守閣", 0xfdfaf0, 0x2a2f48, 0xf5c542, true},
};
// clang-format on

const std::vector<Slot>& WordSlots() { // rows below and beside the pictures
    // Holds one slot for each row of kWordTable in the same order, so a row's index finds its
    // slot. It is worked out on the first call and kept, and C++ makes other threads wait for
    // that. Inside this function kSlots means this list, not the table of pictures.
    static const std::vector<Slot> kSlots = [] {
        std::vector<Slot> list;
        // x0 is the left edge of the area being filled. The first area starts at x 1028 and ends
        // at y 1024, the second starts at y 1028 and has the full width. The words have to end
        // above y 1720, as the lower pictures begin at 1724.
        int x0 = 1028, x = x0, y = 4, row = 0; // first beside the pictures, then below them
        for (const Lettering& w : kWordTable) {
            int letters = 0;
            // Estimates the width from the UTF-8 bytes, without the font: a byte that continues a
            // character counts 0, the first byte of a longer character 10, an ASCII character 6.
            // "1-1" makes 18, and "八百屋 みどり" makes 6 * 10 + 6 = 66.
            for (const char* c = w.text; *c; ++c)
                letters += (*c & 0xc0) != 0x80 ? ((*c & 0x80) ? 10 : 6) : 0;
            // 5 pixels a unit and 20 for the margins, so 66 units give 350 by 60. `fine`
            // multiplies both sides: the writing gets more pixels, while the proportions, and so
            // the board's size in the town, stay the same.
            int a = (20 + letters * 5) * w.fine, b = 60 * w.fine;
            // Upright words run down their slot: one of 10 units turns from 70 by 60 into 60 by
            // 70.
            if (w.vertical) std::swap(a, b);
            // When a slot no longer fits, the next row starts below the tallest slot of this one,
            // since upright and `fine` words can be higher than 60.
            if (x + a + 4 > kSheetSize) x = x0, y += row + 4, row = 0;
            // Must follow the line break above, which may have moved y. Once x0 is 4 the condition
            // fails, so the jump to the second area happens a single time.
            if (x0 > 4 && y + b + 4 > 1024) x0 = x = 4, y = 1028, row = 0;
            list.push_back({x, y, a, b});
            x += a + 4;
            row = std::max(row, b);
        }
        return list;
    }();
    return kSlots;
}

// From afar, what lies beside a picture shines through at its rim: let it be more of the same.
void Widen(std::vector<uint8_t>& rgba, const Slot& s) {
    constexpr int kRim = 2; // pixels, half of what lies between two
    const auto at = [&](int x, int y) { return rgba.begin() + (y * kSheetSize + x) * 4; };
    // Clamping picks the nearest pixel of the slot: the rim repeats the edge, and pixels inside
    // are copied onto themselves. At the left and top the loops stop at 0. At the right and bottom
    // a slot must end 2 pixels before the sheet does, as the lowest ones do with 1920 + 126 + 2 =
    // 2048.
    for (int y = std::max(s.y - kRim, 0); y < s.y + s.h + kRim; ++y)
        for (int x = std::max(s.x - kRim, 0); x < s.x + s.w + kRim; ++x)
            std::copy_n(at(std::clamp(x, s.x, s.x + s.w - 1), std::clamp(y, s.y, s.y + s.h - 1)), 4,
                        at(x, y));
}

} // namespace

// Returns the row in the table itself, because Aspect and PutWords work out the slot from its
// address. An unknown id throws instead of leaving a blank board, and of two rows with one id the
// first would be found.
const Lettering& WordsOf(std::string_view id) {
    for (const Lettering& w : kWordTable)
        if (w.id == id) return w;
    throw std::runtime_error("no words for " + std::string(id));
}
// `w` must be a row of kWordTable, as WordsOf returns it. Its distance from the start of the table
// is the index of its slot, which a copy of the row could not give.
float Aspect(const Lettering& w) {
    const Slot& s = WordSlots()[size_t(&w - kWordTable)];
    return float(s.w) / float(s.h);
}

// `p` is the middle of the board's foot and `h` its height; the width follows from the slot. The
// board is built upright with its face towards +z, then turned, then moved to p, and last placed
// by the frame the mesh already had.
void PutWords(Mesh& m, std::string_view id, Vec3 p, float turnY, float h, float depth,
              Surface surface) {
    const Lettering& words = WordsOf(id);
    const Slot& s = WordSlots()[size_t(&words - kWordTable)];
    const Mat4 keep = m.frame;
    m.frame = keep * Move(p) * Turn(turnY);
    // Half the width, as the board spreads to both sides of p: a slot of 350 by 60 with h = 0.6
    // gives 0.6 * 5.833 / 2 = 1.75.
    const float w = h * Aspect(words) / 2;
    // The face begins 0.75 pixels inside the slot, so that smoothing at its edge mixes in little
    // but the sign's own colours.
    constexpr float k = 1.f / kSheetSize, in = 0.75f;
    // With a depth of 0 there is just the face. Otherwise the box stops 0.002 behind the board's
    // plane and the face floats 0.006 before it, since surfaces in one plane would flicker. A rim
    // of 0 counts as none given, and a darker ground takes its place.
    if (depth > 0)
        m.Ink(words.rim ? words.rim : Darker(words.ground, 0.25f))
            .Box({-w - 0.03f, -0.03f, -depth}, {w + 0.03f, h + 0.03f, -0.002f});
    // White ink, so that the sheet's colours show as painted. The foot of the face takes the
    // larger v, because rows in the sheet run down while the board's y runs up.
    m.Ink(0xffffff, surface)
        .Quad({-w, 0, 0.006f}, {w, 0, 0.006f}, {w, h, 0.006f}, {-w, h, 0.006f},
              {(float(s.x) + in) * k, (float(s.y + s.h) - in) * k, (float(s.x + s.w) - in) * k,
               (float(s.y) + in) * k});
    // Without this, whatever the caller builds next would be moved along with the board.
    m.frame = keep;
}

std::vector<uint8_t> SignSheet(const std::string& fontFile) {
    // White and opaque from the start, so what a drawing leaves out is white.
    std::vector<uint8_t> rgba(size_t(kSheetSize * kSheetSize * 4), 255);
    const Font font(fontFile);
    auto canvas = [&](const Slot& s) { return Canvas(rgba, 4, kSheetSize, s.x, s.y, s.w, s.h); };
    for (int i = 0; i < int(Sign::Count); ++i) {
        Canvas c = canvas(kSlots[i]);
        Paint(Sign(i), c, font);
        // Has to come after the painting, as it carries the finished edge outwards.
        Widen(rgba, kSlots[i]);
    }
    for (size_t i = 0; i < std::size(kWordTable); ++i) {
        const Lettering& w = kWordTable[i];
        Canvas c = canvas(WordSlots()[i]);
        const float wide = float(c.w), high = float(c.h);
        c.Box(0, 0, wide, high, w.ground);
        // Frame and letters grow with `fine` just as the slot does, so a finer board looks the
        // same, only sharper. A rim of 0 leaves the frame out.
        if (w.rim) c.Frame(w.rim, 4 * float(w.fine));
        c.Text(font, w.text, wide / 2, high / 2, 45 * float(w.fine), w.ink, 1, w.vertical);
        Widen(rgba, WordSlots()[i]);
    }
    return rgba;
}

// The order is left, foot, right, top, as Quad gets it in PutWords. A slot at 8, 8 of 512 by 80
// gives 8.75, 87.25, 519.25 and 8.75, each divided by 2048.
Vec4 Uv(Sign sign) {
    const Slot& s = kSlots[int(sign)];
    // A single point, the first pixel of the sheet, so a plain face has no edge where a neighbour
    // could show. HideWords in Site.cpp points its vertices there too, so this pixel must stay
    // white.
    if (sign == Sign::White) return {0, 0, 0, 0};
    constexpr float k = 1.f / kSheetSize, in = 0.75f;
    return {(float(s.x) + in) * k, (float(s.y + s.h) - in) * k, (float(s.x + s.w) - in) * k,
            (float(s.y) + in) * k};
}
float Aspect(Sign s) { return float(kSlots[int(s)].w) / float(kSlots[int(s)].h); }

// Takes p, h and depth in the same sense as PutWords, but the backing has one grey for whichever
// sign it carries.
void PutSign(Mesh& m, Sign sign, Vec3 p, float turnY, float h, float depth, Surface surface) {
    Mat4 keep = m.frame;
    m.frame = keep * Move(p) * Turn(turnY);
    float w = h * Aspect(sign) / 2;
    if (depth > 0) {
        m.Ink(0xd8dbe2);
        m.Box({-w - 0.02f, -0.02f, -depth}, {w + 0.02f, h + 0.02f, -0.001f});
    }
    m.Ink(0xffffff, surface);
    // A fan of triangles instead of a quad, so that the corners of the picture outside the dial
    // don't show.
    if (sign == Sign::Clock) { // round
        const Vec4 r = Uv(sign);
        const Vec3 n{0, 0, 1};
        uint32_t centre =
            m.Put({0, h / 2, 0.004f}, n, 0xffffff, {(r.x + r.z) / 2, (r.y + r.w) / 2});
        constexpr uint32_t N = 24;
        for (uint32_t i = 0; i < N; ++i) {
            float a = 2 * kPi * float(i) / N, c = std::cos(a), s = std::sin(a);
            m.Put({-c * w, h / 2 + s * w, 0.004f}, n, 0xffffff,
                  {Blend(r.x, r.z, 0.5f + c / 2), Blend(r.y, r.w, 0.5f + s / 2)});
        }
        // The rim points run clockwise as seen from the front, so the later one is named first and
        // the triangle turns the same way as the quad below. The remainder closes the ring: the
        // last triangle joins point 23 to point 0. This relies on Put numbering the points in a
        // row after the centre.
        for (uint32_t i = 0; i < N; ++i) m.Tri(centre, centre + 1 + (i + 1) % N, centre + 1 + i);
        // This way out misses the reset at the end of the function, so it needs its own.
        m.frame = keep;
        return;
    }
    m.Quad({-w, 0, 0.004f}, {w, 0, 0.004f}, {w, h, 0.004f}, {-w, h, 0.004f}, Uv(sign));
    m.frame = keep;
}

} // namespace art
