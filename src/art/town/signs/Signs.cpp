/*
 * Packs all signs and lettered words into one square texture, paints them there, and puts them
 * into meshes as flat pictures that show their part of it. The order of the two tables decides
 * each entry's place: LaidOut walks them once, and SlotAt keeps the result for everyone. SignSheet
 * paints into these slots, while PutSign and PutWords read the same slots for proportions and
 * texture coordinates. Since the layout is made at the first request, meshes may be built before
 * or after the sheet is painted.
 */
#include "art/town/signs/Signs.h"

#include "art/shapes/Forms.h"
#include "art/town/signs/SignPictures.h"

#include <algorithm>
#include <cassert>
#include <stdexcept>

namespace art {

namespace {

// Width and height in pixels. The layout, the row stride in Widen and the texture coordinates all
// follow from it.
constexpr int kSheetSize = 2048;
struct Slot { // pixels in the sheet
    int x, y, w, h;
};

// The drawing functions use fixed positions, so changing a size here calls for a look at the
// function that draws the sign.
struct Picture {
    Sign sign;
    int w, h; // pixels
};
// Each Sign needs one row, for SlotOf searches here. The order is free, but a row of the sheet is
// as high as its highest picture, so neighbours of like height waste less.
constexpr Picture kPictures[] = {{Sign::Calligraphy, 120, 240}, {Sign::Courage, 120, 240},
                                 {Sign::Friendship, 120, 240},  {Sign::Dream, 120, 240},
                                 {Sign::Drinks, 200, 240},      {Sign::Shrine, 72, 240},
                                 {Sign::Posters, 290, 192},     {Sign::Map, 240, 176},
                                 {Sign::BusStop, 120, 170},     {Sign::Clock, 160, 160},
                                 {Sign::Drawings, 190, 126},    {Sign::Menu, 120, 96},
                                 {Sign::Blackboard, 512, 192},  {Sign::BoardScience, 512, 192},
                                 {Sign::BoardMusic, 512, 192},  {Sign::CleaningDuties, 192, 192},
                                 {Sign::Prices, 190, 126},      {Sign::BoardCooking, 512, 192},
                                 {Sign::BoardArt, 336, 126},    {Sign::BoardComputer, 336, 126},
                                 {Sign::BoardBrush, 336, 126},  {Sign::Sushi, 250, 80},
                                 {Sign::Gym, 160, 72},          {Sign::Open, 160, 60}};

// Entries may be added anywhere: slots follow from the position in the table. An id should occur
// once, as WordsOf stops at the first match.
constexpr Lettering kWordTable[] = {
    {"shop_yaoya", "八百屋 みどり", 0xffffff, 0x4fa35a},
    {"shop_niku", "肉の丸福", 0xfff3d8, 0xc8403a},
    {"shop_hana", "花 はなみち", 0xc94a78, 0xffe0ea},
    {"shop_hon", "文文堂書店", 0xfdf6e0, 0x3f7f6e},
    {"shop_pan", "パンの朝日屋", 0xa8582e, 0xffe3b0},
    {"shop_cha", "お茶の若葉園", 0xf6ffe0, 0x5f8f4a},
    {"shop_omocha", "おもちゃの国", 0xffffff, 0xf07a4a},
    {"shop_shashin", "写真館 ひかり", 0x2c3145, 0xf4ead8},
    {"shop_tokoya", "理容 すずめ", 0x2b4f8c, 0xffffff},
    {"shop_kanamono", "金物 大工堂", 0xffe9b0, 0x4a5570},
    {"shop_fuku", "洋品 カモメ", 0xffffff, 0x5aa9c4},
    {"shop_kusuri", "くすりの元気堂", 0xffffff, 0x2f9f8a},
    {"shop_eiga", "ひまわりシネマ", 0xffe28a, 0x7a2f4a, 0xffd76a},
    {"shop_ramen", "ラーメン 龍", 0xfff3c8, 0xd8402e},
    {"shop_okonomi", "お好み焼き てこ", 0xffffff, 0xb8562e},
    {"shop_bunbogu", "文具のえんぴつ屋", 0x2b3f73, 0xffe28a},
    {"shop_gakki", "楽器のリズム", 0xffffff, 0x6f5aa8},
    {"shop_game", "ゲームセンター ピコピコ", 0xfff06a, 0x3a3f8f, 0xff7ab0},
    {"shop_kutsu", "靴のトコトコ", 0x5a3a24, 0xffdcb8},
    {"shop_jitensha", "サイクル輪", 0xffffff, 0x3f8fd0},
    {"shop_kissa", "珈琲 こもれび", 0xfff0d0, 0x6a4530, 0xe8c48a},
    {"shop_ginko", "つばめ銀行", 0xffffff, 0x2f6f5a},
    {"shop_yubin", "郵便局", 0xffffff, 0xe0402e},
    {"shop_sento2", "クリーニング しろくま", 0x2b5f9c, 0xdff2ff},
    {"takoyaki", "たこ焼き", 0xffffff, 0xe0502e},
    {"softcream", "ソフトクリーム", 0xc94a78, 0xfff3dc},
    {"sento", "ひまわり湯", 0xffffff, 0x2b5f9c, 0xdff2ff},
    {"konbini", "ひまわりマート", 0x2a8a52, 0xffffff},
    {"sushi", "寿司 うみねこ", 0x2b3f73, 0xfbf3e2, 0x2b3f73},
    {"cafe", "カフェ ねこのしっぽ", 0xfff0d0, 0x4f7f6a, 0xe8c48a},
    {"cake", "ケーキの森", 0xb84a6a, 0xfff0f4, 0xffb8cc},
    {"trade", "あかつき貿易", 0xffffff, 0x3f5a7a},
    {"kouban", "交番", 0xffffff, 0x2b3f73, 0xf5c542, false, 2},
    {"hospital", "つばめ総合病院", 0x2f7fa0, 0xffffff},
    {"kinder", "ひよこ幼稚園", 0xd8603a, 0xfff0b8},
    {"repair", "モーター整備 ハンマー", 0xffffff, 0x3f6fa8},
    {"paint", "カーペイント 虹", 0xffffff, 0xd05a9a},
    {"kick", "キックジム 虎", 0xffe28a, 0x2f3145},
    {"apart_1", "コーポつばめ", 0x5a4a3a, 0xfff6e4},
    {"apart_2", "コーポもみじ", 0x5a4a3a, 0xfff6e4},
    {"apart_3", "メゾンうみかぜ", 0x2b5f7c, 0xf0f8ff},
    {"apart_4", "メゾンやまかぜ", 0x2b5f7c, 0xf0f8ff},
    {"office", "けやきビル", 0x2c3145, 0xe8ecf2},
    {"yakuza", "ひまわり組", 0xf5c542, 0x2c2a30, 0xf5c542},
    {"tower", "塔の家 つばめ", 0xffffff, 0x3f5a8f},
    {"shrine_office", "お守り", 0xc8402e, 0xfff6e0},
    {"fish", "魚市場", 0xffffff, 0x2f6fa8},
    {"buki", "港のおもちゃ屋", 0xffe9b0, 0x4a4038},
    {"fire", "消防署", 0xffffff, 0xd8402e},
    {"grill", "和牛グリル 炎", 0xffe0a0, 0x5a2420, 0xf5c542},
    {"yuenchi_gate", "ひまわりランド", 0xffffff, 0xf0609a, 0xffe28a},
    {"teddy", "テディシアター", 0xfff0c8, 0x9a5a3a, 0xffd76a},
    {"obake", "おばけやしき", 0xd8f0a0, 0x3a2f4a, 0x9a6ac8},
    {"parkcafe", "パークキッチン", 0xffffff, 0xf2803a},
    {"coaster_st", "コースター", 0xffffff, 0x3f7fd0, 0xffe28a},
    {"momo", "桃組", 0xffffff, 0xc84a7a},
    {"eel", "うなぎ 湖月", 0xfff0d0, 0x4a3428, 0xe8c48a},
    {"hotel", "湖畔ホテル", 0x5a3a24, 0xfff6e0, 0xd9a441},
    {"farm", "ひつじ牧場", 0xffffff, 0xa8583a},
    {"gym", "体育館", 0x2b3f73, 0xf4f6fa},
    {"poolhouse", "プール", 0xffffff, 0x3f9fd0},
    {"clubhouse", "部室", 0x5a4a3a, 0xfff6e4},
    {"kyudo_hall", "弓道場", 0x2a2420, 0xf2e4c6},
    {"stable", "乗馬クラブ", 0xfff0d0, 0x7a4a30},
    {"school", "つばめ学園", 0xfff6e0, 0x6b4a34, 0xe8c48a},
    {"1-1", "1-1", 0x2c3145, 0xffffff},
    {"1-2", "1-2", 0x2c3145, 0xffffff},
    {"2-1", "2-1", 0x2c3145, 0xffffff},
    {"2-2", "2-2", 0x2c3145, 0xffffff},
    {"3-1", "3-1", 0x2c3145, 0xffffff},
    {"3-2", "3-2", 0x2c3145, 0xffffff},
    {"kateika", "家庭科室", 0x2c3145, 0xffffff},
    {"pc", "パソコン室", 0x2c3145, 0xffffff},
    {"seitokai", "生徒会室", 0x2c3145, 0xffffff},
    {"syodou", "書道室", 0x2c3145, 0xffffff},
    {"rika", "理科室", 0x2c3145, 0xffffff},
    {"bijutsu", "美術室", 0x2c3145, 0xffffff},
    {"hoken", "保健室", 0x2c3145, 0xffffff},
    {"syokuin", "職員室", 0x2c3145, 0xffffff},
    {"ongaku", "音楽室", 0x2c3145, 0xffffff},
    {"kurabu", "クラブ室", 0x2c3145, 0xffffff},
    {"sadou", "茶道室", 0x2c3145, 0xffffff},
    {"housou", "放送室", 0x2c3145, 0xffffff},
    {"tosyo", "図書室", 0x2c3145, 0xffffff},
    {"change_boys", "男子更衣室", 0xffffff, 0x3f7fc8},
    {"change_girls", "女子更衣室", 0xffffff, 0xe0608a},
    {"toilets", "お手洗い", 0x2c3145, 0xffffff},
    {"yu_pine", "松", 0xffffff, 0x3f7a4c, 0, true},
    {"yu_plum", "梅", 0xffffff, 0xb83a4a, 0, true},
    {"er", "救急", 0xffffff, 0xd8402e},
    {"reception", "受付", 0xffffff, 0x2f9f8a},
    {"drugs", "お薬", 0xffffff, 0x4f9f5a},
    {"mines", "立入禁止", 0xd8402e, 0xffe28a, 0xd8402e},
    {"tunnel", "となり町トンネル", 0xffffff, 0x2f7f5a},
    {"mall", "つばめ商店街", 0xffffff, 0xf2803a, 0xffe28a},
    {"self", "セルフサービス", 0xffffff, 0x2f9f8a},
    {"9-15", "営業 9:00〜15:00 日曜休", 0x2c3145, 0xfffdf4},
    {"9-18", "営業 9:00〜18:00", 0x2c3145, 0xfffdf4},
    {"10-19", "営業 10:00〜19:00", 0x2c3145, 0xfffdf4},
    {"11-21", "営業 11:00〜21:00", 0x2c3145, 0xfffdf4},
    {"beach", "つばめ海岸", 0xffffff, 0x3f9fd0},
    {"lake", "銀の湖", 0xffffff, 0x3f7fa0},
    {"castle", "天守閣", 0xfdfaf0, 0x2a2f48, 0xf5c542, true},
};

// In pixels. Letters beyond ASCII are wide.
int LengthOf(std::string_view text) {
    int length = 20;
    for (const char c : text) {
        // In UTF-8 the bytes that continue a letter look like 10xxxxxx and are skipped, so each
        // letter counts once, by its first byte. That byte has its high bit set beyond ASCII.
        // "1-1" gives 20 + 3 * 30 = 110, and "交番" gives 20 + 2 * 50 = 120.
        const bool isLetter = (c & 0xc0) != 0x80, isWide = c & 0x80;
        if (isLetter) length += isWide ? 50 : 30;
    }
    return length;
}

// Row by row: the pictures, then the words.
std::vector<Slot> LaidOut() {
    constexpr int kGap = 4, kWhiteCorner = 8;
    std::vector<Slot> slots;
    // Starting at 8, 8 keeps the sheet's first corner free of pictures. It stays white, as Signs.h
    // promises, even after Widen has spread the first picture by 2 pixels.
    int x = kWhiteCorner, y = kWhiteCorner, row = 0;
    const auto add = [&](int wide, int high) {
        // Starts a new row when the picture and its gap no longer fit. The first row ends with
        // Menu, leaving x at 1928; Blackboard needs 512 more, so it moves to x 4 and y 8 + 240 + 4
        // = 252.
        if (x + wide + kGap > kSheetSize) {
            x = kGap;
            y += row + kGap;
            row = 0;
        }
        slots.push_back({x, y, wide, high});
        x += wide + kGap;
        // The highest picture so far sets how far down the next row begins.
        row = std::max(row, high);
    };
    for (const Picture& picture : kPictures) add(picture.w, picture.h);
    for (const Lettering& words : kWordTable) {
        // Twice as fine means twice the pixels both ways: "kouban" takes 240 by 120 instead of 120
        // by 60. Its shape, and so its size in the world, stays the same.
        const int length = LengthOf(words.text) * words.fine, high = 60 * words.fine;
        // Vertical words swap the two sides, as the letters then run down the length.
        words.vertical ? add(high, length) : add(length, high);
    }
    // y + row is the lower edge of the last row. Where asserts are compiled in, tables that have
    // outgrown the sheet stop the program here.
    assert(y + row <= kSheetSize);
    return slots;
}

const Slot& SlotAt(size_t place) {
    // Built at the first call and never changed, so the references handed out stay valid until the
    // program ends.
    static const std::vector<Slot> kSlots = LaidOut();
    return kSlots[place];
}
// Works out the index from the address, so words must be the table's own element, as WordsOf
// returns it, and not a copy. The words come after the pictures: with 24 of those, the first word
// has place 24.
const Slot& SlotOf(const Lettering& words) {
    return SlotAt(std::size(kPictures) + size_t(&words - kWordTable));
}
// The sign must be listed in kPictures, since a failed search gives the index just past the
// pictures, which belongs to the first word.
const Slot& SlotOf(Sign sign) {
    return SlotAt(size_t(std::ranges::find(kPictures, sign, &Picture::sign) - kPictures));
}

// Left, bottom, right, top: y is the lower edge because the sheet counts downwards while a mesh
// goes up. Three quarters of a pixel come off each side so that smoothing does not reach for the
// neighbours. A slot at 8, 8 of 120 by 240 runs from 8.75 to 127.25 across and from 247.25 up to
// 8.75.
Vec4 UvOf(const Slot& s) {
    constexpr float kPixel = 1.f / kSheetSize, kIn = 0.75f; // off the rim
    return {(float(s.x) + kIn) * kPixel, (float(s.y + s.h) - kIn) * kPixel,
            (float(s.x + s.w) - kIn) * kPixel, (float(s.y) + kIn) * kPixel};
}

// Sizes grow with fine, so letters of 45 in a strip of 60 keep their proportions at 90 in 120. A
// rim of colour 0 means none, so a black rim needs a value just off 0.
void Paint(const Lettering& words, Canvas& canvas, const Font& font) {
    const float wide = float(canvas.w), high = float(canvas.h), fine = float(words.fine);
    canvas.Box(0, 0, wide, high, words.ground);
    if (words.rim) canvas.Frame(words.rim, 4 * fine);
    canvas.Text(font, words.text, wide / 2, high / 2, 45 * fine, words.ink, 1, words.vertical);
}

// From afar, what lies beside a picture shines through at its rim: let it be more of the same.
void Widen(std::vector<uint8_t>& rgba, const Slot& s) {
    // With a gap of 4, two neighbours never write the same pixel: a picture that ends before 128
    // fills 128 and 129, and the next, from 132, fills 130 and 131.
    constexpr int kRim = 2; // pixels, half of what lies between two
    const auto at = [&](int x, int y) { return rgba.begin() + (y * kSheetSize + x) * 4; };
    // Clamping finds the nearest pixel of the picture: 6, 6 beside a slot at 8, 8 takes the colour
    // of 8, 8. Within the slot each pixel keeps its own. The picture must therefore be painted
    // already.
    for (int y = std::max(s.y - kRim, 0); y < s.y + s.h + kRim; ++y)
        for (int x = std::max(s.x - kRim, 0); x < s.x + s.w + kRim; ++x)
            std::copy_n(at(std::clamp(x, s.x, s.x + s.w - 1), std::clamp(y, s.y, s.y + s.h - 1)), 4,
                        at(x, y));
}

void PutPicture(Mesh& m, float half, float height, float z, Vec4 uv) {
    m.Quad({-half, 0, z}, {half, 0, z}, {half, height, z}, {-half, height, z}, uv);
}

// A fan of 24 triangles around a centre one radius up, so the dial's lowest point rests on the
// foot. It takes the circle that fits into the slot, which has to be square for the face to stay
// round.
void PutDial(Mesh& m, float radius, Vec4 uv) {
    constexpr uint32_t kCorners = 24;
    const Vec3 normal{0, 0, 1};
    const uint32_t centre =
        m.Put({0, radius, 0.004f}, normal, 0xffffff, {(uv.x + uv.z) / 2, (uv.y + uv.w) / 2});
    for (uint32_t i = 0; i < kCorners; ++i) {
        const float angle = 2 * kPi * float(i) / kCorners, x = std::cos(angle), y = std::sin(angle);
        m.Put({-x * radius, radius + y * radius, 0.004f}, normal, 0xffffff,
              {Blend(uv.x, uv.z, 0.5f + x / 2), Blend(uv.y, uv.w, 0.5f + y / 2)});
    }
    // The minus on x makes the corners run clockwise for one who faces the dial, so the next
    // corner is named before this one to wind like PutPicture's quad. The remainder joins the last
    // corner to the first.
    for (uint32_t i = 0; i < kCorners; ++i)
        m.Tri(centre, centre + 1 + (i + 1) % kCorners, centre + 1 + i);
}

} // namespace

// Returns the table's own entry, which SlotOf relies on. An unknown id throws instead of showing
// an empty sign.
const Lettering& WordsOf(std::string_view id) {
    for (const Lettering& w : kWordTable)
        if (w.id == id) return w;
    throw std::runtime_error("no words for " + std::string(id));
}

float Aspect(const Lettering& words) { return float(SlotOf(words).w) / float(SlotOf(words).h); }

void PutWords(Mesh& m, std::string_view id, Vec3 foot, float yaw, float height, float depth,
              Surface surface) {
    const Lettering& words = WordsOf(id);
    const Local at(m, Move(foot) * Turn(yaw));
    // Only the height is given; the width follows from the slot, so long words make a long sign.
    // For "kouban" 240 / 120 makes it twice as wide as high.
    const float half = height * Aspect(words) / 2;
    // The backing board stands 0.03 out on each side and ends at -0.002, behind the picture at
    // 0.006, so the two faces do not coincide and flicker. Depth 0 leaves it out, for words
    // straight on a wall.
    if (depth > 0)
        m.Ink(words.rim ? words.rim : Darker(words.ground, 0.25f))
            .Box({-half - 0.03f, -0.03f, -depth}, {half + 0.03f, height + 0.03f, -0.002f});
    // Back to white after the board's colour, so that the picture shows its own.
    m.Ink(0xffffff, surface);
    PutPicture(m, half, height, 0.006f, UvOf(SlotOf(words)));
}

std::vector<uint8_t> SignSheet(const std::string& fontFile) {
    // All bytes 255, opaque white: what no picture covers stays so, the first corner included.
    std::vector<uint8_t> rgba(size_t(kSheetSize * kSheetSize * 4), 255);
    const Font font(fontFile);
    // Takes either a Sign or a Lettering, and the type picks the matching Paint. The canvas writes
    // straight into the sheet at the slot, so Widen can copy the finished edge at once.
    const auto print = [&](const auto& sign, const Slot& s) {
        Canvas canvas(rgba, 4, kSheetSize, s.x, s.y, s.w, s.h);
        Paint(sign, canvas, font);
        Widen(rgba, s);
    };
    for (const Picture& picture : kPictures) print(picture.sign, SlotOf(picture.sign));
    // By reference, since SlotOf needs the address of the entry in the table.
    for (const Lettering& words : kWordTable) print(words, SlotOf(words));
    return rgba;
}

float Aspect(Sign sign) { return float(SlotOf(sign).w) / float(SlotOf(sign).h); }

void PutSign(Mesh& m, Sign sign, Vec3 foot, float yaw, float height, float depth, Surface surface) {
    const Local at(m, Move(foot) * Turn(yaw));
    const float half = height * Aspect(sign) / 2;
    if (depth > 0)
        m.Ink(0xd8dbe2).Box({-half - 0.02f, -0.02f, -depth},
                            {half + 0.02f, height + 0.02f, -0.001f});
    m.Ink(0xffffff, surface);
    const Vec4 uv = UvOf(SlotOf(sign));
    // The clock's slot is 160 by 160, so half the width is also half the height and serves as the
    // radius. It takes the same foot as the flat pictures.
    if (sign == Sign::Clock) return PutDial(m, half, uv);
    PutPicture(m, half, height, 0.004f, uv);
}

} // namespace art
