#include "art/people/Recipe.h"

#include "art/shapes/Notation.h"
#include "math/Numbers.h"

#include <charconv>

namespace art {

namespace {

using std::string;
using std::string_view;
using std::vector;

struct Line {
    string place;
    vector<string> words;
    vector<Line> inner;
};
struct Macro {
    vector<std::pair<string, string>> args;
    vector<Line> body;
};

// All words there are, beside shapes, pieces and colours; anything else is a slip of the pen.
constexpr string_view kVerbs =
    " anyone boy braid brows cap cape covers cuff dot drill dye eyes fit fringe fur "
    "girl gloves group hides hood legband legs lock machine mouth own panel patch "
    "pattern sash shoes sides skin skirt socks spikes star statue stripe tail ties top veil with ";
constexpr string_view kOptions =
    " ajar apart arc arch around at away back bare base bell bend blunt blush boot both bow by "
    "columns curl dots droop face flare flat flick flowers freckles from "
    " gather hair hang hem high inner iris jag jaw joined lash lean lid lift lobes long loose "
    "mirror nobase open part petals plain pleat plump points puff round row "
    " sharp sides skirt sleeve smile smirk smooth square stars sweep taper thick thin tiers tilt "
    "tip turn turns twist up wave wide wrinkles ";
void Check(string_view words, const string& w) {
    if (words.find(" " + w + " ") == string_view::npos) Fail("unknown word \"" + w + "\"");
}

bool Garment(string_view w) { // names its own colours
    constexpr string_view all[] = {"top", "legs", "skirt", "socks", "shoes", "gloves"};
    return std::find(std::begin(all), std::end(all), w) != std::end(all);
}

using Pen = std::pair<Tint, Tint>; // at the foot and at the top of a shape

// Fills in values, pieces and places until only plain instructions are left.
class Reader {
public:
    std::map<string, Macro, std::less<>> macros;
    std::map<string, Color, std::less<>> colors;
    const std::map<string, vector<Line>*, std::less<>>* entries = nullptr;

    struct Here {
        Mat4 frame;
        Pen pen;
        bool dipped = false;
        Part part = Part::Body;
        string on;
        int depth = 0;
    };

    void Run(const vector<Line>& lines, Here here, const Args& args, vector<Piece>& out) {
        if (++here.depth > 40) Fail("a recipe uses itself");
        for (const Line& line : lines) {
            try {
                Step(line, here, args, out);
            } catch (const std::runtime_error& e) {
                if (string_view(e.what()).find("line ") < 12) throw; // has its place
                Fail(line.place + ": " + e.what());
            }
        }
    }

private:
    void Step(const Line& line, Here& here, const Args& args, vector<Piece>& out) {
        vector<string> words;
        for (const string& w : line.words) words.push_back(Filled(w, args));
        Perform(words, line, here, args, out);
    }

    void Perform(vector<string>& words, const Line& line, Here& here, const Args& args,
                 vector<Piece>& out) {
        while (!words.empty()) { // colours in front stay for the lines that follow
            auto p = PenFrom(words[0]);
            if (!p) break;
            here.pen = *p;
            here.dipped = true;
            words.erase(words.begin());
        }
        if (words.empty()) return;
        const bool bone =
            words[0] == "on"; // on BONE, hat, mask, extra: where the rest of the line belongs
        const Part part = words[0] == "hat"     ? Part::Hat
                          : words[0] == "mask"  ? Part::Mask
                          : words[0] == "extra" ? Part::Extra
                                                : Part::Body;
        if (bone || part != Part::Body) {
            Here inside = here;
            if (bone)
                inside.on = words.at(1);
            else
                inside.part = part;
            words.erase(words.begin(), words.begin() + (bone ? 2 : 1));
            if (words.empty()) return Run(line.inner, inside, args, out);
            Perform(words, line, inside, args, out);
            here.pen = inside.pen;
            here.dipped = inside.dipped;
            return;
        }
        if (words[0] == "like") { // like KEY: everything that is written there
            string key;
            for (size_t i = 1; i < words.size(); ++i) key += (i > 1 ? " " : "") + words[i];
            auto it = entries->find(key);
            if (it == entries->end()) Fail("like what? \"" + key + "\" is unknown");
            return Run(*it->second, here, {}, out);
        }
        if (auto macro = macros.find(words[0]); macro != macros.end())
            return Use(macro->second, words, line, here, args, out);
        Piece p = Sorted(words);
        p.shape = ShapeNamed(p.verb);
        if (!p.shape) Check(kVerbs, p.verb);
        p.part = here.part;
        p.on = here.on;
        if (p.shape)
            p.tints = {here.pen.first, here.pen.second};
        else if (p.tints.empty() && here.dipped && !Garment(p.verb))
            p.tints = {here.pen.first};
        for (const Mat4& at : Copies(p)) {
            if (p.verb == "group") {
                Here inside = here;
                inside.frame = here.frame * at;
                Run(line.inner, inside, args, out);
                continue;
            }
            p.at = here.frame * at;
            out.push_back(p);
            if (!line.inner.empty()) Run(line.inner, here, args, out);
        }
    }

    void Use(const Macro& macro, const vector<string>& words, const Line& line, const Here& here,
             const Args& outer, vector<Piece>& out) {
        Args args(macro.args.begin(), macro.args.end());
        size_t end = 1, next = 0;
        for (; end < words.size() && !IsPlacing(words[end]); ++end) {
            const string& w = words[end];
            const size_t eq = w.find('=');
            if (eq == string::npos && next >= macro.args.size())
                Fail(words[0] + " takes fewer values");
            const string name = eq == string::npos ? macro.args[next++].first : w.substr(0, eq),
                         given = eq == string::npos ? w : w.substr(eq + 1);
            if (!args.contains(name)) Fail(words[0] + " knows no " + name);
            args[name] = given;
        }
        for (auto& [name, value] : args)
            if (auto sum = NumberFrom(value))
                value = TextOf(*sum); // so that it can be a factor inside
        for (const Mat4& at : Copies(Sorted({words.begin() + long(end), words.end()}, words[0]))) {
            Here inside = here;
            inside.frame = here.frame * at;
            Run(macro.body, inside, args, out);
            Run(line.inner, inside, outer, out); // lines below it belong to the same place
        }
    }

    // red, #d9483b, @1 (the wearer's first colour), red>pink (from foot to top); marks: + -
    // lighter, darker; ! ~ * ^ gloss, satin, shines, printed
    std::optional<Pen> PenFrom(string_view word) const {
        auto take = [&](Tint& t) {
            const string_view name = word.substr(0, NameEnd(word, 1));
            if (name.starts_with('#'))
                std::from_chars(name.data() + 1, name.data() + name.size(), t.color, 16);
            else if (name == "@hair")
                t.dye = Tint::Hair;
            else if (name == "@skin")
                t.dye = Tint::Skin;
            else if (name.size() == 2 && name[0] == '@' && name[1] > '0' && name[1] < '5')
                t.dye = Tint::Dye(name[1] - '0');
            else if (auto it = colors.find(name); it != colors.end())
                t.color = it->second;
            else
                return false;
            for (word.remove_prefix(name.size()); !word.empty() && word[0] != '>';
                 word.remove_prefix(1))
                switch (word[0]) {
                case '+':
                    ++t.shade;
                    break;
                case '-':
                    --t.shade;
                    break;
                case '!':
                    t.surface = Surface::Gloss;
                    break;
                case '~':
                    t.surface = Surface::Satin;
                    break;
                case '*':
                    t.surface = Surface::Lamp;
                    break;
                case '^':
                    t.surface = Surface::Ink;
                    break;
                default:
                    return false;
                }
            return true;
        };
        Pen p;
        if (word.empty() || !take(p.first)) return {};
        p.second = p.first;
        if (word.empty()) return p;
        word.remove_prefix(1);
        return take(p.second) ? std::optional(p) : std::nullopt;
    }

    Piece Sorted(const vector<string>& words, const string& verb = "") const {
        Piece p;
        p.verb = verb;
        vector<float>* numbers = &p.numbers;
        for (const string& w : words) {
            if (auto n = NumberFrom(w))
                numbers->push_back(*n);
            else if (auto c = PenFrom(w))
                p.tints.push_back(c->first);
            else if (p.verb.empty())
                p.verb = w;
            else {
                Check(kOptions, w);
                p.options.push_back({w, {}});
                numbers = &p.options.back().second;
            }
        }
        return p;
    }
};

vector<vector<string>> WordsOf(string_view row) { // up to a comment; commas part instructions
    vector<vector<string>> out(1);
    for (size_t i = 0; i < row.size() && row.substr(i, 2) != "//"; ++i) {
        if (row[i] == ' ') continue;
        if (row[i] == ',') {
            out.emplace_back();
            continue;
        }
        const size_t end = std::min(row.find_first_of(" ,", i), row.size());
        out.back().emplace_back(row.substr(i, end - i));
        i = end - 1;
    }
    return out;
}

} // namespace

Book::Book(string_view common, string_view own) {
    Reader reader;
    vector<std::unique_ptr<vector<Line>>> lines;
    std::map<string, vector<Line>*, std::less<>> entries;
    reader.entries = &entries;
    vector<std::pair<size_t, vector<Line>*>> open; // indentation, and where lines of that depth go
    bool heading = false;                          // was the last line a key?
    bool isShared = true;
    auto read = [&](string_view row, const string& place) {
        auto words = WordsOf(row);
        if (words.size() == 1 && words[0].empty()) return;
        auto wrong = [&](const string& why) { Fail(place + ": " + why); };
        if (const size_t indent = row.find_first_not_of(' '); indent > 0) {
            while (!open.empty() && open.back().first > indent) open.pop_back();
            if (open.empty()) wrong("belongs to no recipe");
            if (open.back().first < indent)
                open.push_back({indent, open.size() == 1 ? open[0].second
                                                         : &open.back().second->back().inner});
            for (auto& w : words)
                if (!w.empty()) open.back().second->push_back({place, std::move(w), {}});
            heading = false;
        } else if (words[0][0] == "color") { // color name hex, name hex ...
            for (size_t i = 1; i + 1 < words[0].size(); i += 2)
                reader.colors[words[0][i]] =
                    Color(std::strtoul(words[0][i + 1].c_str(), nullptr, 16));
        } else if (words[0][0] == "def") { // def name value=default ...
            Macro& macro = reader.macros[words[0].at(1)];
            macro = {};
            for (size_t i = 2; i < words[0].size(); ++i) {
                const string& w = words[0][i];
                const size_t eq = std::min(w.find('='), w.size());
                macro.args.emplace_back(w.substr(0, eq), eq < w.size() ? w.substr(eq + 1) : "");
            }
            open = {{0, &macro.body}};
            heading = false;
        } else if (isShared) {
            wrong("neither colours nor a piece");
        } else { // a key; several in a row share one recipe
            row = row.substr(0, row.find(" //"));
            row = row.substr(0, row.find_last_not_of(' ') + 1);
            if (!heading) lines.push_back(std::make_unique<vector<Line>>());
            if (!entries.emplace(row, lines.back().get()).second)
                wrong("\"" + string(row) + "\" comes twice");
            bodies_.emplace(row, lines.size() - 1);
            order_.emplace_back(row);
            places_.emplace(row, place);
            open = {{0, lines.back().get()}};
            heading = true;
        }
    };
    for (const bool now : {true, false}) {
        isShared = now;
        string_view text = isShared ? common : own;
        for (int number = 1; !text.empty(); ++number) {
            const string_view row = text.substr(0, text.find('\n'));
            text.remove_prefix(std::min(text.size(), row.size() + 1));
            read(row, (isShared ? "pieces.txt line " : "line ") + std::to_string(number));
        }
    }
    for (auto& body : lines) reader.Run(*body, {}, {}, pieces_.emplace_back());
}

const std::vector<Piece>* Book::Find(string_view key) const {
    auto it = bodies_.find(key);
    return it == bodies_.end() ? nullptr : &pieces_[it->second];
}

std::vector<std::string> Book::Twins(string_view key) const {
    std::vector<std::string> out;
    auto it = bodies_.find(key);
    for (const string& k : order_)
        if (it != bodies_.end() && bodies_.find(k)->second == it->second) out.push_back(k);
    return out;
}

Color Palette::operator()(const Tint& t) const {
    Color c = t.dye ? dyes[t.dye] : t.color;
    for (int i = 0; i < t.shade; ++i) c = Lighter(c, 0.25f);
    for (int i = 0; i > t.shade; --i) c = Darker(c, 0.18f);
    return c;
}

void DrawShape(Mesh& m, const Piece& p, const Palette& colors) {
    Mesh mesh;
    const Color low = colors(p.tints[0]), high = colors(p.tints[1]);
    p.shape(mesh.Ink(low, p.tints[0].surface), p);
    if (high != low) { // from foot to top
        float lo = 1e9f, hi = -1e9f;
        for (const Vertex& v : mesh.vertices)
            lo = std::min(lo, v.pos.y), hi = std::max(hi, v.pos.y);
        for (Vertex& v : mesh.vertices)
            v.color = Mixed(low, high, (v.pos.y - lo) / std::max(hi - lo, 1e-6f));
    }
    m.Add(mesh, p.at);
}

} // namespace art
