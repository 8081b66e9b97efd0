/*
 * Reads a text of recipes and builds models from them. The PropBook constructor only sorts rows
 * into recipe bodies, macros and colours; nothing is drawn until Build hands one body to a
 * PropMaker. That walks the lines with Run and Step, passing down a Here that says which node,
 * frame, pen and strand apply, while meshes, nodes, bones and colliders gather in the one Model.
 * Nested lines, macros and groups come back to Run, and errors pick up the place of their line on
 * the way out.
 */
#include "art/props/PropBook.h"

#include "art/shapes/Strand.h"

#include <charconv>

namespace art {

namespace {

using std::string;
using std::string_view;
using std::vector;

// Besides placing words, Sorted accepts just these after the verb, so a shape's new option has to
// be added here before a recipe can use it.
constexpr string_view kDetails[] = {"round",  "smooth", "lobes", "twist", "square", "sides", "open",
                                    "nobase", "base",   "arc",   "taper", "sharp",  "wide",  "bend",
                                    "hidden", "zone",   "box",   "ball",  "pill",   "hull"};

struct Split {
    Vec3 at, turn, by;
};
// Expects axes of some length, as it divides by them. A mirrored frame gets a negative x scale so
// that the rest is a pure turn: scaling by (-2, 1, 1) gives by.x = -2 and no turn.
Split SplitOf(const Mat4& m) {
    const Vec3 x = m[0].Xyz(), y = m[1].Xyz(), z = m[2].Xyz();
    Vec3 by{Length(x), Length(y), Length(z)};
    if (Dot(Cross(x, y), z) < 0) by.x = -by.x;
    const Mat4 turn{{x / by.x, 0}, {y / by.y, 0}, {z / by.z, 0}, {0, 0, 0, 1}};
    return {m[3].Xyz(), AnglesOf(turn), by};
}

struct Pen {
    Color low = 0xffffff, high = 0xffffff; // at the foot and at the top of a shape
    Surface surface = Surface::Matt;
    bool dye = false, clear = false;
};

} // namespace

// Carries out the lines of one recipe.
class PropMaker {
public:
    PropMaker(const PropBook& book, Model& prop) : book_(book), prop_(prop) {}

    // Copied for each block and each copy of a shape, so changes inside never leak out. The node
    // is an index because the list of nodes grows; firstBone and holder are places in the model's
    // bones, not nodes.
    struct Here {
        size_t node = 0;
        Mat4 frame;
        Pen pen;
        int depth = 0;
        const Strand* strand = nullptr; // what is drawn hangs on it
        size_t firstBone = 0, holder = 0;
    };

    // Taking here by value keeps pens and fits within their block. The depth counts groups and
    // nodes as well as macros. A message that already starts with a place passes unchanged, so the
    // innermost line is the one named.
    void Run(const vector<RecipeLine>& lines, Here here, const Args& args) {
        if (++here.depth > 40) Fail("a recipe uses itself");
        for (const RecipeLine& line : lines) {
            try {
                Step(line, here, args);
            } catch (const std::runtime_error& e) {
                if (string_view(e.what()).starts_with("line ")) throw;
                Fail(line.place + ": " + e.what());
            }
        }
    }

private:
    const PropBook& book_;
    Model& prop_;

    void Step(const RecipeLine& line, Here& here, const Args& args) {
        vector<string> words;
        for (const string& w : line.words) words.push_back(Filled(w, args));
        while (!words.empty()) { // colours in front stay for the lines that follow
            auto p = PenFrom(words[0]);
            if (!p) break;
            here.pen = *p;
            words.erase(words.begin());
        }
        if (words.empty()) return;
        // Macros are looked up before the built-in words, so one with the same name as a shape
        // replaces it.
        if (auto macro = book_.macros_.find(words[0]); macro != book_.macros_.end())
            return Use(macro->second, words, line, here, args);
        if (words[0] == "set") { // set key words: for the game
            if (words.size() < 2) Fail("set needs a name");
            string value;
            for (size_t i = 2; i < words.size(); ++i) value += (i > 2 ? " " : "") + words[i];
            prop_.nodes[here.node].notes.emplace_back(words[1], value);
            return;
        }
        string text; // of a label, or the name of a node
        vector<Pen> inks;
        // The name is taken out before sorting, where \"red\" would count as a colour and \"box\"
        // as a detail.
        if (words[0] == "node" && words.size() > 1) {
            text = words[1];
            words.erase(words.begin() + 1);
        }
        const Call c = Sorted(words, text, inks);
        if (c.verb == "fit") { // drawn where the wearer has it; the game's placement is undone
            prop_.fit = Placed(c);
            prop_.worn = true;
            here.frame = here.frame * Inverse(prop_.fit);
            return;
        }
        // This changes the block's own pen, so a colour behind the verb also stays for the lines
        // that follow.
        if (!inks.empty() && c.verb != "text") here.pen = inks[0];
        const Shape shape = ShapeNamed(c.verb);
        for (const Mat4& at : Copies(c)) {
            Here inside = here;
            inside.frame = here.frame * at;
            if (shape)
                Draw(shape, c, inside);
            else if (c.verb == "text")
                Label(c, text, inks, inside);
            else if (c.verb == "group")
                Run(line.inner, inside, args);
            else if (c.verb == "sway")
                Sway(c, line, inside, args);
            else if (c.verb == "hit")
                Hit(c, inside);
            else if (c.verb == "node") {
                if (text.empty()) Fail("a node needs a name");
                Node& n = prop_.nodes.emplace_back();
                const Split s = SplitOf(inside.frame);
                n.name = text;
                n.parent = int(here.node);
                n.hidden = c.Has("hidden");
                n.at = s.at;
                n.turn = s.turn;
                n.by = s.by;
                // Must come last: the inner lines may add nodes, and the growing list would leave
                // n dangling. They start with a fresh frame, since the node itself now carries the
                // placement, and without a strand.
                Run(line.inner, {prop_.nodes.size() - 1, {}, inside.pen, inside.depth}, args);
            } else
                Fail("unknown word \"" + c.verb + "\"");
        }
    }

    void Use(const Macro& macro, const vector<string>& words, const RecipeLine& line,
             const Here& here, const Args& outer) {
        size_t end = 0;
        const Args args = macro.ValuesIn(words, end);
        string text;
        vector<Pen> inks;
        // The macro's name is passed as the verb, so the words left over after its values are read
        // as placing and details.
        for (const Mat4& at :
             Copies(Sorted({words.begin() + long(end), words.end()}, text, inks, words[0]))) {
            Here inside = here;
            inside.frame = here.frame * at;
            Run(macro.body, inside, args);
            // These lines were written by the caller, so they see the caller's values and not the
            // macro's.
            Run(line.inner, inside, outer); // lines below it belong to the same place
        }
    }

    // sway bones x y z x y z ...: the lines below hang on a chain along these points
    void Sway(const Call& c, const RecipeLine& line, Here here, const Args& args) {
        vector<Vec3> path;
        // The first number is the bone count, then come points: \"sway 2 0 1 0 0 0 0\" has two
        // bones and two points.
        for (size_t i = 1; i < c.numbers.size(); i += 3)
            path.push_back(Apply(here.frame, Three(c.numbers, i)));
        if (here.node || path.size() < 2 || c.Arg(0) < 1)
            Fail("sway needs bones and two points, outside of nodes");
        const Strand strand = Strand::Along(path, size_t(c.Arg(0)));
        // The first chain also makes the root bone 0, which holds chains that hang on no other.
        if (prop_.bones.empty()) prop_.bones = {prop_.skinned = 0};
        Vec3 holderAt;
        here.holder = 0;
        if (const Strand* above = here.strand) {
            // A chain inside another hangs on the joint near its own start. The cap is needed
            // because the last joint is an end without a bone.
            const size_t nearest =
                std::min(size_t(above->PlaceOf(strand.joints[0])), above->Bones() - 1);
            here.holder = here.firstBone + nearest;
            holderAt = above->joints[nearest];
        }
        here.firstBone = prop_.bones.size();
        Plant(strand, prop_.bones[here.holder], holderAt);
        // The strand lives in this call only, long enough for the inner lines that use it.
        here.strand = &strand;
        Run(line.inner, here, args);
    }

    void Plant(const Strand& strand, int parent, Vec3 parentAt) {
        // One joint more than bones. Each hangs on the one before and stores its offset from it:
        // heights 1, 0.5 and 0 under a root at 0 become 1, -0.5 and -0.5. After the exchange,
        // parent is the new node, which is what the bones list takes.
        for (size_t i = 0; i <= strand.Bones(); ++i) {
            Node& joint = prop_.nodes.emplace_back();
            joint.name = i < strand.Bones() ? kSwayBone : kSwayEnd;
            joint.parent = std::exchange(parent, int(prop_.nodes.size()) - 1);
            joint.at = strand.joints[i] - std::exchange(parentAt, strand.joints[i]);
            if (i < strand.Bones()) prop_.bones.push_back(parent);
        }
    }

    static void Put(const Mesh& mesh, const Here& here, Mesh& into) {
        const size_t first = into.vertices.size();
        into.Add(mesh, here.frame);
        if (!here.strand) return;
        // Skin is chosen after the frame is applied, as the strand's joints were placed through
        // the frame too. Vertices from before this call keep theirs.
        for (Vertex& v : std::span(into.vertices).subspan(first))
            v.skin = here.strand->SkinAt(v.pos, here.firstBone, here.holder);
    }

    void Draw(Shape shape, const Call& c, const Here& here) {
        Mesh mesh;
        shape(mesh.Ink(here.pen.low, here.pen.surface), c);
        // Done before the shape is placed, so foot and top are its own even when it is drawn lying
        // down.
        if (here.pen.high != here.pen.low) ShadeUpwards(mesh, here.pen.low, here.pen.high);
        Node& n = prop_.nodes[here.node];
        Put(mesh, here, here.pen.clear ? n.clear : here.pen.dye ? n.dye : n.plain);
    }

    void Label(const Call& c, const string& text, const vector<Pen>& inks,
               const Here& here) { // text height "words" ink ground
        float letters = 0.35f;
        // An estimate per UTF-8 character: ASCII counts 0.58, the first byte of a longer one 1 and
        // its other bytes nothing. \"Hi\" gives 0.35 + 1.16 = 1.51 heights.
        for (unsigned char b : text) letters += b < 0x80 ? 0.58f : b >= 0xc0 ? 1.f : 0.f;
        const Pen ink = inks.empty() ? Pen{0x2c3145} : inks[0],
                  ground = inks.size() > 1 ? inks[1] : Pen{};
        const float h = c.Arg(0), w = c.Get("wide", h * letters);
        Mesh mesh;
        Strip(mesh.Ink(0xffffff, ground.surface), w, h, c.Get("bend", 0));
        Node& n = prop_.nodes[here.node];
        // Records where the strip will start among the plain vertices, so it has to come before
        // Put adds them.
        n.labels.push_back({text, ink.low, ground.low, w, h, uint32_t(n.plain.vertices.size()),
                            uint32_t(mesh.vertices.size())});
        Put(mesh, here, n.plain);
    }

    void Hit(const Call& c,
             const Here& here) { // hit box w h d | ball r | pill r h | hull; stands like the shapes
        Collider k;
        if (auto* box = c.Option("box"))
            k.size = Three(*box);
        else if (c.Has("ball"))
            k.kind = Collider::Ball, k.size = Vec3{c.Get("ball", 0)};
        else if (c.Has("pill"))
            k.kind = Collider::Pill,
            k.size = {c.Get("pill", 0), c.Get("pill", 0, 1), c.Get("pill", 0)};
        else if (c.Has("hull"))
            k.kind = Collider::Hull;
        else
            Fail("hit needs box, ball, pill or hull");
        const Split s = SplitOf(here.frame);
        // Shapes stand on their foot, so the centre is half a height up, except for a ball. The
        // frame scales that offset itself, so the size is scaled only afterwards: height 2 at
        // scale 3 puts the centre at 3 and makes the size 6.
        k.at = Apply(here.frame, {0, k.kind == Collider::Ball ? 0 : k.size.y / 2, 0});
        k.turn = s.turn;
        k.size *= Abs(s.by);
        k.zone = c.Has("zone");
        prop_.nodes[here.node].colliders.push_back(k);
    }

    // red, #d9483b, red>pink (from foot to top); marks: + - lighter, darker; ! ~ * ^ gloss, satin,
    // shines, printed; ? see-through; % dyed
    std::optional<Pen> PenFrom(string_view word) const {
        Pen p;
        // Reads one colour with its marks and stops at '>'. Plus and minus change this colour
        // alone, the other marks the whole pen. False means that the word is no colour, and
        // callers then try other meanings.
        auto take = [&](Color& c) {
            const string_view name = word.substr(0, NameEnd(word, 1));
            if (name.starts_with('#'))
                std::from_chars(name.data() + 1, name.data() + name.size(), c, 16);
            else if (auto it = book_.colors_.find(name); it != book_.colors_.end())
                c = it->second;
            else
                return false;
            for (word.remove_prefix(name.size()); !word.empty() && word[0] != '>';
                 word.remove_prefix(1))
                if (const auto surface = SurfaceMarked(word[0]))
                    p.surface = *surface;
                else if (word[0] == '+' || word[0] == '-')
                    c = Shaded(c, word[0] == '+' ? 1 : -1);
                else if (word[0] == '?')
                    p.clear = true;
                else if (word[0] == '%')
                    p.dye = true;
                else
                    return false;
            return true;
        };
        if (!take(p.low)) return {};
        p.high = p.low;
        if (word.empty()) return p;
        word.remove_prefix(1);
        return take(p.high) ? std::optional(p) : std::nullopt;
    }

    Call Sorted(const vector<string>& words, string& text, vector<Pen>& inks,
                const string& verb = "") const {
        Call c;
        c.verb = verb;
        // Numbers go to the latest detail, or to the verb before there is one: \"box 1 2 3 round
        // 0.1\" gives the verb three and round one.
        vector<float>* numbers = &c.numbers;
        for (const string& w : words) {
            if (auto n = NumberFrom(w))
                numbers->push_back(*n);
            else if (w[0] == '"')
                text = w.substr(1);
            else if (auto p = PenFrom(w))
                inks.push_back(*p);
            else if (c.verb.empty())
                c.verb = w;
            else if (IsPlacing(w) ||
                     std::find(std::begin(kDetails), std::end(kDetails), w) != std::end(kDetails)) {
                c.options.push_back({w, {}});
                numbers = &c.options.back().second;
            } else
                Fail("unknown word \"" + w + "\"");
        }
        return c;
    }
};

static vector<string>
WordsOf(string_view row) { // up to a comment; "two words" is one word that keeps its first quote
    vector<string> words;
    for (size_t i = 0; i < row.size() && row.substr(i, 2) != "//"; ++i) {
        if (row[i] == ' ') continue;
        string& word = words.emplace_back();
        // An opening quote is kept and marks the word as text for Sorted; the closing one is
        // dropped. Slashes start a comment only where a word would begin, so they may stand inside
        // one.
        for (bool quoted = false; i < row.size() && (quoted || row[i] != ' '); ++i) {
            if (row[i] != '"' || !quoted) word += row[i];
            if (row[i] == '"') quoted = !quoted;
        }
    }
    return words;
}

PropBook::PropBook(string_view text) {
    Outline outline;
    ForEachRow(text, [&](string_view row, int number) {
        const vector<string> words = WordsOf(row);
        if (words.empty()) return;
        const string place = "line " + std::to_string(number);
        try {
            if (outline.Take(row, place, {words})) return;
            const string_view path = KeyIn(row); // several in a row share one recipe
            if (!outline.FollowsKey()) bodies_.emplace_back();
            if (!recipes_.emplace(path, bodies_.size() - 1).second)
                Fail("\"" + string(path) + "\" comes twice");
            order_.emplace_back(path);
            outline.Begin(bodies_.back());
        } catch (const std::runtime_error& fault) {
            Fail(place + ": " + fault.what());
        }
    });
    // Taken over after the last row, so a recipe may use a macro or colour that is defined further
    // down.
    macros_ = std::move(outline.macros);
    colors_ = std::move(outline.colors);
}

Model PropBook::Build(string_view path) const {
    auto it = recipes_.find(path);
    if (it == recipes_.end()) Fail("no recipe for \"" + string(path) + "\"");
    Model prop;
    // \"Obj/Kasa\" gives \"Kasa\"; without a slash, rfind's npos plus 1 is 0 and the whole path is
    // kept.
    prop.Root().name = path.substr(path.rfind('/') + 1);
    PropMaker(*this, prop).Run(bodies_[it->second], {}, {});
    bool solid = false;
    // A single hit line in whichever node is enough to leave out the box.
    for (const Node& n : prop.nodes) solid = solid || !n.colliders.empty();
    if (!solid) { // a box round everything will do
        auto [lo, hi] = prop.Extent();
        prop.nodes[0].colliders.push_back({Collider::Box, (lo + hi) * 0.5f, Vec3{0}, hi - lo});
    }
    return prop;
}

} // namespace art
