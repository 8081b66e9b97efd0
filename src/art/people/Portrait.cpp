#include "art/people/Portrait.h"

namespace art {
namespace {

constexpr int kFine = 3; // samples along a pixel's side
constexpr float kTurned = -10;
constexpr Vec3 kLight{0.35f, 0.5f, 0.79f}; // towards it
constexpr Vec3 kShade{0.74f, 0.69f, 0.80f};

Vec3 Shaded(const Vertex& vertex, Vec3 normal) {
    const Vec3 color = Channels(vertex.color);
    if (vertex.surface == Surface::Ink) return color;
    const float lit = std::clamp(Dot(normal, kLight) * 0.9f + 0.3f, 0.f, 1.f);
    return color * (kShade + (Vec3{1} - kShade) * lit);
}

// Twice the area of a, b and the point: its sign tells the side.
float Edge(Vec3 a, Vec3 b, float x, float y) {
    return (b.x - a.x) * (y - a.y) - (b.y - a.y) * (x - a.x);
}

// Moved by its bones.
Mesh Held(Mesh mesh, std::span<const Mat4> bones) {
    for (Vertex& vertex : mesh.vertices) {
        Vec3 at{0}, normal{0};
        for (int i = 0; i < 4; ++i) {
            const Mat4& bone = bones[vertex.skin.bone[i]];
            const float share = float(vertex.skin.weight[i]) / 255;
            at += Apply(bone, vertex.pos) * share;
            normal += (bone * Vec4{vertex.normal, 0}).Xyz() * share;
        }
        vertex.pos = at;
        vertex.normal = normal;
    }
    return mesh;
}

// Samples that keep the colour of what is nearest.
class Film {
public:
    Film(int width, int height, Color ground) : width_(width * kFine), height_(height * kFine) {
        for (int y = 0; y < height_; ++y)
            samples_.insert(samples_.end(), size_t(width_),
                            {Channels(Lighter(ground, 0.5f * float(y) / float(height_)))});
    }
    // The view is from the front, in halves of the picture's height.
    void Draw(const Mesh& mesh, const Mat4& view);
    std::vector<uint8_t> Develop() const;

private:
    struct Corner {
        Vec3 at, color; // at: in samples from the top left, and how near
    };
    struct Sample {
        Vec3 color;
        float nearness = -1e9f;
    };
    void Fill(const Corner& a, const Corner& b, const Corner& c);
    Vec3 Pixel(int x, int y) const;
    static std::pair<int, int> Span(float a, float b, float c, int end) {
        const auto [low, high] = std::minmax({a, b, c});
        return {std::max(int(low), 0), std::min(int(high) + 1, end)};
    }

    int width_, height_;
    std::vector<Sample> samples_;
};

void Film::Draw(const Mesh& mesh, const Mat4& view) {
    std::vector<Corner> corners;
    const float half = float(height_) / 2, middle = float(width_) / 2;
    for (const Vertex& vertex : mesh.vertices) {
        const Vec3 at = Apply(view, vertex.pos);
        const Vec3 normal = Normalize((view * Vec4{vertex.normal, 0}).Xyz());
        corners.push_back(
            {{middle - half * at.x, half * (1 - at.y), at.z}, Shaded(vertex, normal)});
    }
    for (const auto lod : {Mesh::Near, Mesh::Both}) {
        const std::vector<uint32_t>& list = mesh.lists[lod];
        for (size_t i = 0; i + 2 < list.size(); i += 3)
            Fill(corners[list[i]], corners[list[i + 1]], corners[list[i + 2]]);
    }
}

void Film::Fill(const Corner& a, const Corner& b, const Corner& c) {
    const float area = Edge(a.at, b.at, c.at.x, c.at.y);
    if (area <= 0) return; // seen from behind
    const auto [left, right] = Span(a.at.x, b.at.x, c.at.x, width_);
    const auto [top, bottom] = Span(a.at.y, b.at.y, c.at.y, height_);
    for (int row = top; row < bottom; ++row)
        for (int column = left; column < right; ++column) {
            const float x = float(column) + 0.5f, y = float(row) + 0.5f;
            const Vec3 share =
                Vec3{Edge(b.at, c.at, x, y), Edge(c.at, a.at, x, y), Edge(a.at, b.at, x, y)} / area;
            const float nearness = Dot(share, Vec3{a.at.z, b.at.z, c.at.z});
            Sample& sample = samples_[size_t(row * width_ + column)];
            if (std::min({share.x, share.y, share.z}) < -1e-4f || nearness < sample.nearness)
                continue;
            sample = {a.color * share.x + b.color * share.y + c.color * share.z, nearness};
        }
}

Vec3 Film::Pixel(int x, int y) const {
    Vec3 sum{0};
    for (int i = 0; i < kFine * kFine; ++i)
        sum += samples_[size_t((y * kFine + i / kFine) * width_ + x * kFine + i % kFine)].color;
    return sum / float(kFine * kFine);
}

std::vector<uint8_t> Film::Develop() const {
    std::vector<uint8_t> rgba;
    for (int y = 0; y < height_ / kFine; ++y)
        for (int x = 0; x < width_ / kFine; ++x) {
            const Vec3 color = Pixel(x, y);
            for (const float channel : {color.x, color.y, color.z, 1.f})
                rgba.push_back(uint8_t(std::clamp(channel, 0.f, 1.f) * 255 + 0.5f));
        }
    return rgba;
}

void Draw(const Figure& figure, const Matrices& bones, const Mat4& view, Film& film) {
    const std::vector<Mat4> skin = SkinOf(figure, bones);
    for (const Mesh* mesh : figure.Meshes()) film.Draw(Held(*mesh, skin), view);
}

void Draw(const Figure& figure, const Mat4& view, Film& film) {
    constexpr float kArms = 72; // degrees below the T-pose
    Pose pose;
    pose.turn[ArmL] = Turned({0, 0, kArms});
    pose.turn[ArmR] = Turned({0, 0, -kArms});
    Draw(figure, BonesOf(figure.skeleton, pose), view, film);
}

// Whoever lies along the view is seen from the side, and from above.
Mat4 ViewOf(const Matrices& bones) {
    const Vec3 length = bones[Head][3].Xyz() - bones[Hips][3].Xyz();
    const float lies = std::clamp(std::abs(length.z) / Length(length) * 2 - 1, 0.f, 1.f);
    return Euler({-12 - 14 * lies, 0, 0}) * Turn((2 + 4 * lies) * kTurned);
}

} // namespace

std::vector<uint8_t> PaintPortrait(const Figure& figure, int side, Color ground, float zoom) {
    constexpr float kHalfView = 0.205f;   // in the measures in which faces are drawn
    constexpr Vec3 kMiddle{0, 0.048f, 0}; // of the picture, from the head joint
    Film film(side, side, ground);
    Draw(figure,
         Mat4::Scaling(Vec3{zoom / kHalfView}) * Move(-kMiddle) * Turn(kTurned) *
             Inverse(figure.HeadPlace()),
         film);
    return film.Develop();
}

std::vector<uint8_t> PaintStanding(const Figure& figure, int width, int height, Color ground) {
    constexpr float kHalfView = 0.99f, kMiddle = 0.95f; // metres of an adult
    Film film(width, height, ground);
    Draw(figure,
         Mat4::Scaling(Vec3{1 / (kHalfView * figure.scale)}) *
             Move({0, -kMiddle * figure.scale, 0}) * Turn(2 * kTurned),
         film);
    return film.Develop();
}

std::vector<uint8_t> PaintPosed(const Figure& figure, const Pose& pose, int width, int height,
                                Color ground) {
    constexpr float kFlesh = 0.13f, kNearest = 0.62f; // metres of an adult
    constexpr Vec3 kCrown{0, 0.24f, 0};               // over the head's joint
    const Matrices bones = BonesOf(figure.skeleton, pose, figure.scale);
    const Mat4 turned = ViewOf(bones);
    Vec3 min = Apply(turned * bones[Head], kCrown * figure.headScale), max = min;
    for (const Mat4& bone : bones) {
        const Vec3 at = Apply(turned, bone[3].Xyz());
        min = Min(min, at), max = Max(max, at);
    }
    const Vec3 half = (max - min) / 2 + Vec3{kFlesh * figure.scale};
    const float shape = float(width) / float(height);
    const float view = std::max({half.y, half.x / shape, kNearest * figure.scale});
    Film film(width, height, ground);
    Draw(figure, bones, Mat4::Scaling(Vec3{1 / view}) * Move((min + max) / -2) * turned, film);
    return film.Develop();
}

} // namespace art
