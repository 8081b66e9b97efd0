/*
 * Writes signs and labels straight into a byte picture. A Font maps its file and hands the bytes
 * to stb_truetype, which keeps pointing into them, so the mapping lives in the same Data as the
 * font's description. Text decodes UTF-8, fetches a coverage bitmap for each sign and paints it
 * through Dot, where Box, Disc, Line and Frame end too. Dot alone clips and blends, so the others
 * may reach over the edges.
 */
#include "art/shapes/Canvas.h"

// Static, because the interface brings the same library: they must not mix.
#define STBTT_STATIC
#define STB_TRUETYPE_IMPLEMENTATION
#include <stb/stb_truetype.h>

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace art {

namespace {

// Of a font's megabytes a few signs are read: the others stay on the disk.
class MappedFile {
public:
    explicit MappedFile(const std::string& path) {
        const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0) return;
        struct stat about;
        // mmap refuses a length of 0, so an empty file is left out here and ends up like a missing
        // one, with no bytes.
        if (fstat(file, &about) == 0 && about.st_size > 0) {
            size_ = size_t(about.st_size);
            void* bytes = mmap(nullptr, size_, PROT_READ, MAP_PRIVATE, file, 0);
            if (bytes != MAP_FAILED) bytes_ = bytes;
        }
        close(file);
    }
    ~MappedFile() {
        if (bytes_) munmap(bytes_, size_);
    }
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    const unsigned char* Bytes() const { return static_cast<const unsigned char*>(bytes_); }

private:
    void* bytes_ = nullptr; // none: it cannot be read
    size_t size_ = 0;
};

} // namespace

struct Font::Data {
    explicit Data(const std::string& path) : file(path) {}

    const MappedFile file;
    stbtt_fontinfo info;

    float Advance(int code, float scale) const {
        int wide, left;
        stbtt_GetCodepointHMetrics(&info, code, &wide, &left);
        return float(wide) * scale;
    }
};

// A file that cannot be mapped or parsed leaves data_ null; Width then gives 0 and Text returns at
// once.
Font::Font(const std::string& file) : data_(std::make_unique<Data>(file)) {
    const unsigned char* bytes = data_->file.Bytes();
    if (!bytes || !stbtt_InitFont(&data_->info, bytes, stbtt_GetFontOffsetForIndex(bytes, 0)))
        data_.reset();
}
Font::~Font() = default;

static std::vector<int> CodesOf(std::string_view utf8) {
    std::vector<int> codes;
    for (size_t i = 0; i < utf8.size();) {
        const unsigned char b = (unsigned char)utf8[i];
        // The lead byte tells the length, and the mask keeps its payload: for C3 A9, n is 2, 0xc3
        // & 0x1f gives 3, and 3 << 6 | 0x29 gives 0xe9.
        const int n = b < 0x80 ? 1 : b < 0xe0 ? 2 : b < 0xf0 ? 3 : 4;
        int code = n == 1 ? b : b & (0xff >> (n + 1));
        for (int k = 1; k < n; ++k) code = code << 6 | (utf8[i + size_t(k)] & 0x3f);
        codes.push_back(code);
        i += size_t(n);
    }
    return codes;
}

float Font::Width(std::string_view utf8, float size) const {
    if (!data_) return 0;
    float sum = 0;
    for (int code : CodesOf(utf8))
        sum += data_->Advance(code, stbtt_ScaleForPixelHeight(&data_->info, size));
    return sum;
}

void Canvas::Dot(int x, int y, Color c, float alpha) {
    if (x < 0 || y < 0 || x >= w || y >= h) return;
    // Counted in the whole picture: with the corner at 10, 2, a stride of 100 and 4 bytes, the
    // point 3, 1 starts at (3 * 100 + 13) * 4 = 1252. A fourth byte stays as it was.
    uint8_t* p = &pixels_[size_t(((y0_ + y) * stride_ + x0_ + x) * bytes_)];
    for (int i = 0; i < 3; ++i)
        p[i] = uint8_t(Blend(float(p[i]), float(c >> (16 - 8 * i) & 255), alpha) + 0.5f);
}

void Canvas::Box(float left, float top, float right, float bottom, Color c) {
    for (int y = int(top); y < int(bottom); ++y)
        for (int x = int(left); x < int(right); ++x) Dot(x, y, c);
}

void Canvas::Disc(float cx, float cy, float r, Color c, float inner) {
    for (int y = int(cy - r) - 1; y <= int(cy + r) + 1; ++y)
        for (int x = int(cx - r) - 1; x <= int(cx + r) + 1; ++x) {
            // Measured from the pixel's centre, so the rim fades over one pixel: with r = 5, a
            // distance of 4.5 covers fully, 5 half and 5.5 not at all.
            const float d = std::hypot(float(x) + 0.5f - cx, float(y) + 0.5f - cy);
            Dot(x, y, c,
                std::clamp(r - d + 0.5f, 0.f, 1.f) * std::clamp(d - inner + 0.5f, 0.f, 1.f));
        }
}

void Canvas::Line(float ax, float ay, float bx, float by, float r, Color c) {
    // Discs follow at half a radius, or half a pixel for thin lines, along the longer axis. The +
    // 1 keeps n above zero when both ends are the same point.
    const int n =
        int(std::max(std::abs(bx - ax), std::abs(by - ay)) / std::max(r * 0.5f, 0.5f)) + 1;
    for (int i = 0; i <= n; ++i)
        Disc(Blend(ax, bx, float(i) / float(n)), Blend(ay, by, float(i) / float(n)), r, c);
}

void Canvas::Frame(Color c, float t) {
    const float right = float(w), bottom = float(h);
    Box(0, 0, right, t, c);
    Box(0, bottom - t, right, bottom, c);
    Box(0, 0, t, bottom, c);
    Box(right - t, 0, right, bottom, c);
}

void Canvas::Text(const Font& font, std::string_view utf8, float cx, float cy, float size, Color c,
                  int bold, bool vertical) {
    if (!font.data_) return;
    const std::vector<int> codes = CodesOf(utf8);
    const float scale = stbtt_ScaleForPixelHeight(&font.data_->info, size);
    auto advance = [&](int code) {
        return vertical ? size * 0.92f : font.data_->Advance(code, scale);
    };
    float total = 0;
    for (int code : codes) total += advance(code);
    float pen = (vertical ? cy : cx) - total / 2;
    for (int code : codes) {
        int gw = 0, gh = 0, ox = 0, oy = 0;
        // A horizontal scale of 0 takes the vertical one. A space has no outline and comes back
        // with no size: nothing is drawn, but the pen still moves.
        uint8_t* glyph =
            stbtt_GetCodepointBitmap(&font.data_->info, 0, scale, code, &gw, &gh, &ox, &oy);
        const float wide = advance(code);
        // ox and oy lead from the pen on the baseline to the bitmap's corner; the baseline lies
        // 0.34 of the size below cy. In vertical text each bitmap is centred in its step instead.
        const int left = int(vertical ? cx - float(gw) / 2 : pen + float(ox)),
                  top =
                      int(vertical ? pen + (wide - float(gh)) / 2 : cy + size * 0.34f + float(oy));
        for (int dy = 0; dy <= bold; ++dy)
            for (int dx = 0; dx <= bold; ++dx)
                for (int y = 0; y < gh; ++y)
                    for (int x = 0; x < gw; ++x)
                        if (const uint8_t g = glyph[y * gw + x])
                            Dot(left + x + dx, top + y + dy, c, float(g) / 255);
        stbtt_FreeBitmap(glyph, nullptr);
        pen += wide;
    }
}

} // namespace art
