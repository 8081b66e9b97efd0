// Compares the book of props with the list of wanted paths.
// A line of props.txt: smallest and largest plausible size of the longest side in metres, how it
// lies, the path. How it lies: "stands" on y = 0, "held" or placed by a pose, "worn" on a head.
#include "Checks.h"
#include "art/props/PropBook.h"

#include <chrono>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <sstream>

namespace art {

// The share of triangles that face the way their normals say: inside-out shapes show up here.
static float Facing(const Model& p) {
    // Counts triangles whose winding agrees with the sum of their corner normals. One without area
    // gives 0 and counts as good. With 98 good ones of 100 the share is 0.98, just enough for the
    // caller's limit of 0.97.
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

// Returns the number of faults, so 0 means that all is well; when nothing could be built it
// returns 1. Both lists are opened by relative paths, so the working directory matters.
int CheckProps() {
    std::ifstream in("props/props.txt");
    const std::string text(std::istreambuf_iterator<char>(in), {});

    // The time covers reading the book as well as building every prop.
    const auto start = std::chrono::steady_clock::now();
    const PropBook book(text);
    std::map<std::string, Model> props;
    int faults = 0;
    auto fault = [&](const std::string& path, const std::string& why) {
        std::printf("%s: %s\n", path.c_str(), why.c_str());
        ++faults;
    };
    // Each recipe is tried by itself, so one that throws is reported and the rest are still built.
    // If its path is wanted, it is reported again below for want of a model.
    for (const std::string& path : book.Paths()) try {
            props.emplace(path, book.Build(path));
        } catch (const std::exception& e) {
            fault(path, e.what());
        }
    const double ms =
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();

    size_t wanted = 0;
    std::ifstream list("checks/props.txt");
    for (std::string line; std::getline(list, line);) {
        if (line.empty() || line[0] == '#') continue;
        std::istringstream row(line);
        float least, most;
        std::string lies, path;
        // Skips the blanks before the path, which is then read to the end of the line and so may
        // contain spaces.
        row >> least >> most >> lies >> std::ws;
        std::getline(row, path);
        ++wanted;
        auto it = props.find(path);
        if (it == props.end()) {
            fault(path, "no recipe");
            continue;
        }
        Model& p = it->second;
        // Without triangles there is nothing to measure, and Facing would report 0 as well.
        if (p.Triangles() == 0) {
            fault(path, "nothing to see");
            continue;
        }
        if (p.worn != (lies == "worn")) fault(path, "should be " + lies);
        if (lies == "stands" && std::abs(p.Extent().first.y) > 0.04f)
            fault(path, "does not stand on the ground: " + std::to_string(p.Extent().first.y));
        const auto [lo, hi] = p.Extent();
        // A worn prop is measured after its fit: the lengths of the fit's three vectors are its
        // scales. A side of 2 with a scale of 0.1 counts as 0.2 m.
        const Vec3 size = p.worn ? (hi - lo) * Vec3{Length(p.fit[0].Xyz()), Length(p.fit[1].Xyz()),
                                                    Length(p.fit[2].Xyz())}
                                 : hi - lo;
        const float longest = std::max({size.x, size.y, size.z});
        if (longest < least || longest > most)
            fault(path, "is " + std::to_string(longest) + " m long");
        if (Facing(p) < 0.97f) fault(path, "partly inside out: " + std::to_string(Facing(p)));
    }
    std::vector<size_t> triangles;
    for (auto& [path, p] : props) triangles.push_back(p.Triangles());
    // Must come before the median and the largest are read, since an empty list has neither.
    if (triangles.empty()) return std::puts("nothing was built"), 1;
    std::sort(triangles.begin(), triangles.end());
    if (ms > 300) fault("all", "take " + std::to_string(ms) + " ms to build");
    // The list is sorted, so the middle entry is the median: of five counts, the one at index 2.
    if (triangles[triangles.size() / 2] > 400) fault("all", "most have more than 400 triangles");
    std::printf("%zu wanted, %zu recipes, %d faults; %.0f ms for all; triangles: half have at most "
                "%zu, the most %zu\n",
                wanted, props.size(), faults, ms, triangles[triangles.size() / 2],
                triangles.back());
    return faults;
}

} // namespace art
