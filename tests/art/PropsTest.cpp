// Compares the book of props with the list of wanted paths.
// A line of props.txt: smallest and largest plausible size of the longest side in metres, how it
// lies, the path. How it lies: "stands" on y = 0, "held" or placed by a pose, "worn" on a head.
#include "art/props/PropBook.h"

#include "CpuTime.h"
#include "art/Support.h"
#include "engine/Data.h"

#include <sstream>

namespace art {

// The share of triangles that face the way their normals say: inside-out shapes show up here.
static float Facing(const Model& p) {
    size_t good = 0, all = 0;
    for (const Node& n : p.nodes)
        for (const Mesh* m : {&n.plain, &n.dye, &n.clear})
            for (size_t i = 0; i + 2 < m->lists[Mesh::Both].size(); i += 3, ++all) {
                const Vertex &a = m->vertices[m->lists[Mesh::Both][i]],
                             &b = m->vertices[m->lists[Mesh::Both][i + 1]],
                             &c = m->vertices[m->lists[Mesh::Both][i + 2]];
                good +=
                    Dot(Cross(b.pos - a.pos, c.pos - a.pos), a.normal + b.normal + c.normal) >= 0;
            }
    return all ? float(good) / float(all) : 0;
}

struct WantedProp {
    float least = 0, most = 0;
    std::string lies;
};

static void Compare(const std::string& path, const Model& p, const WantedProp& wanted) {
    SCOPED_TRACE(path);
    ASSERT_GT(p.Triangles(), 0u);
    EXPECT_EQ(p.worn, wanted.lies == "worn");
    const auto [lo, hi] = p.Extent();
    if (wanted.lies == "stands") {
        EXPECT_NEAR(lo.y, 0, 0.04f);
    }
    Vec3 size = hi - lo;
    if (p.worn)
        size = size * Vec3{Length(p.fit[0].Xyz()), Length(p.fit[1].Xyz()), Length(p.fit[2].Xyz())};
    const float longest = std::max({size.x, size.y, size.z});
    EXPECT_GE(longest, wanted.least);
    EXPECT_LE(longest, wanted.most);
    EXPECT_GE(Facing(p), 0.97f) << "partly inside out";
}

TEST(Props, AreWhatTheGameNeeds) {
    const PropBook book(ReadData("props.txt"));
    std::istringstream list(ReadList("props.txt"));
    for (std::string line; std::getline(list, line);) {
        if (line.empty() || line[0] == '#') continue;
        std::istringstream row(line);
        WantedProp wanted;
        std::string path;
        row >> wanted.least >> wanted.most >> wanted.lies >> std::ws;
        std::getline(row, path);
        if (book.Knows(path))
            Compare(path, book.Build(path), wanted);
        else
            ADD_FAILURE() << path << ": no recipe";
    }
}

TEST(Props, ShapesThatEncloseNothingAreTold) {
    for (const char* sides : {"0", "-4", "2", "1e9"}) {
        const PropBook book("Obj/Cup\n  cyl .1 .2 sides " + std::string(sides));
        try {
            book.Build("Obj/Cup");
            FAIL() << sides;
        } catch (const std::runtime_error& fault) {
            EXPECT_NE(std::string(fault.what()).find("from 3 to 200 sides"), std::string::npos)
                << fault.what();
        }
    }
}

TEST(Props, AreSmallAndFast) {
    const double start = CpuMilliseconds();
    const PropBook book(ReadData("props.txt"));
    std::vector<size_t> triangles;
    for (const std::string& path : book.Paths()) triangles.push_back(book.Build(path).Triangles());
    EXPECT_LT(CpuMilliseconds() - start, 300 * kSlack);
    ASSERT_FALSE(triangles.empty());
    std::ranges::nth_element(triangles, triangles.begin() + long(triangles.size() / 2));
    EXPECT_LE(triangles[triangles.size() / 2], 400u);
}

} // namespace art
