/*
 * Turns recipe text into flat lists of pieces that can be looked up by key. Book splits the rows
 * into words and lets Outline sort them into colours, macros and recipe bodies; once both texts
 * are read, Reader runs each body and resolves values, macros, references and groups. The current
 * place, pen and bone travel down in a Here, which is copied for every nested block, so that
 * changes inside do not leak out. DrawShape later draws a finished piece that has a shape, in its
 * wearer's colours.
 */
#include "art/people/Recipe.h"

#include "art/shapes/Outline.h"

#include <charconv>

namespace art {

namespace {

using std::string;
using std::string_view;
using std::vector;

// All words there are, beside shapes, pieces and colours; anything else is a slip of the pen.
constexpr string_view kVerbs =
    " anyone boy braid brows cap cape covers cuff dot drill dye eyes fit fringe fur "
    "girl gloves group hides hood legband legs lock machine mouth own panel patch "
    "pattern rests sash shoes sides skin skirt socks spikes star statue stripe tail ties top veil "
    "with ";
// Where two literals meet there has to be a space, or the words at the seam run together and
// neither is found.
constexpr string_view kOptions =
    " ajar apart arc arch around at away back bare base bell bend blunt blush boot both bow by "
    "columns curl dots droop face flare flat flick flowers freckles from "
    " gather hair hang hem high inner iris jag jaw joined lash lean lid lift lobes long loose "
    "mirror nobase open part petals plain pleat plump points puff round row "
    " sharp sides skirt sleeve smile smirk smooth square stars sweep swings taper thick thin tiers "
    "tilt "
    "tip turn turns twist up wave wide wrinkles ";
// The spaces around the word let only whole words match: "ca" is not found in " cap ".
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
    const std::map<string, Macro, std::less<>> macros;
    const std::map<string, Color, std::less<>> colors;
    // Points into the bodies that Book's constructor holds, so a Reader must not outlive them.
    const std::map<string, vector<RecipeLine>*, std::less<>>& entries;

    struct Here {
        Mat4 frame;
        Pen pen;
        bool dipped = false;
        Part part = Part::Body;
        string on;
        int depth = 0;
    };

    void Run(const vector<RecipeLine>& lines, Here here, const Args& args, vector<Piece>& out) {
        // Here comes by value, so this counts nesting and not lines. The 41st level fails, which
        // ends recipes or macros that lead back to themselves.
        if (++here.depth > 40) Fail("a recipe uses itself");
        for (const RecipeLine& line : lines) {
            try {
                Step(line, here, args, out);
            } catch (const std::runtime_error& e) {
                // Errors pass through every enclosing Run, and the innermost has already put its
                // place in front. "pieces.txt " has 11 characters, so "line " then begins at 11 at
                // the latest; a later find or none means that the place is still to be added.
                if (string_view(e.what()).find("line ") < 12) throw; // has its place
                Fail(line.place + ": " + e.what());
            }
        }
    }

private:
    void Step(const RecipeLine& line, Here& here, const Args& args, vector<Piece>& out) {
        vector<string> words;
        for (const string& w : line.words) words.push_back(Filled(w, args));
        Perform(words, line, here, args, out);
    }

    void Perform(vector<string>& words, const RecipeLine& line, Here& here, const Args& args,
                 vector<Piece>& out) {
        // A line of nothing but colours therefore just sets the pen for the rest of its block.
        while (!words.empty()) { // colours in front stay for the lines that follow
            auto p = PenFrom(words[0]);
            if (!p) break;
            here.pen = *p;
            here.dipped = true;
            words.erase(words.begin());
        }
        if (words.empty()) return;
        const bool bone =
            words[0] == "on"; // on BONE, head, hat, mask, extra: where the rest of the line belongs
        const Part part = words[0] == "head"    ? Part::Head
                          : words[0] == "hat"   ? Part::Hat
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
            // With nothing else on the line, the indented lines get the bone or part, and their
            // colours stay among them.
            if (words.empty()) return Run(line.inner, inside, args, out);
            Perform(words, line, inside, args, out);
            // A colour named after the bone or part still holds for the following lines, while the
            // bone or part itself ends with this line.
            here.pen = inside.pen;
            here.dipped = inside.dipped;
            return;
        }
        if (words[0] == "like") { // like KEY: everything that is written there
            string key;
            for (size_t i = 1; i < words.size(); ++i) key += (i > 1 ? " " : "") + words[i];
            auto it = entries.find(key);
            if (it == entries.end()) Fail("like what? \"" + key + "\" is unknown");
            // Runs with the present place and pen but without values, as the other recipe stands
            // outside the current macro.
            return Run(*it->second, here, {}, out);
        }
        // Looked up before shapes and verbs, so a macro hides either of the same name.
        if (auto macro = macros.find(words[0]); macro != macros.end())
            return Use(macro->second, words, line, here, args, out);
        Piece p = Sorted(words);
        p.shape = ShapeNamed(p.verb);
        if (!p.shape) Check(kVerbs, p.verb);
        p.part = here.part;
        p.on = here.on;
        // A shape takes both ends of the pen, whatever colours follow its name. Other verbs prefer
        // their own colours and fall back on the pen's foot colour, if one was set; garments are
        // left without.
        if (p.shape)
            p.tints = {here.pen.first, here.pen.second};
        else if (p.tints.empty() && here.dipped && !Garment(p.verb))
            p.tints = {here.pen.first};
        for (const Mat4& at : Copies(p)) {
            // A group adds no piece of its own: it moves the frame for the lines below it, once
            // for each copy. Lines below another piece stay in the surrounding frame.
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

    void Use(const Macro& macro, const vector<string>& words, const RecipeLine& line,
             const Here& here, const Args& outer, vector<Piece>& out) {
        size_t end = 0;
        // ValuesIn sets end to where the macro's values stop. The words after it place the copies,
        // and the macro's name is passed as their verb so that none of them is taken for one.
        const Args args = macro.ValuesIn(words, end);
        for (const Mat4& at : Copies(Sorted({words.begin() + long(end), words.end()}, words[0]))) {
            Here inside = here;
            inside.frame = here.frame * at;
            Run(macro.body, inside, args, out);
            // These lines were written by the caller, so they are filled with the caller's values
            // and not the macro's.
            Run(line.inner, inside, outer, out); // lines below it belong to the same place
        }
    }

    // red, #d9483b, @1 (the wearer's first colour), red>pink (from foot to top); marks: + -
    // lighter, darker; ! ~ * ^ gloss, satin, shines, printed
    std::optional<Pen> PenFrom(string_view word) const {
        // Eats one colour with its marks from the front of word and stops at ">". On an unknown
        // character it gives up, and Sorted can still take the word for a verb or an option.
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
                if (const auto surface = SurfaceMarked(word[0]))
                    t.surface = *surface;
                else if (word[0] == '+' || word[0] == '-')
                    t.shade = int8_t(t.shade + (word[0] == '+' ? 1 : -1));
                else
                    return false;
            return true;
        };
        Pen p;
        if (word.empty() || !take(p.first)) return {};
        // A lone colour serves for foot and top. Marks before ">" carry over too: in red+>pink
        // both ends are one step lighter.
        p.second = p.first;
        if (word.empty()) return p;
        word.remove_prefix(1);
        return take(p.second) ? std::optional(p) : std::nullopt;
    }

    Piece Sorted(const vector<string>& words, const string& verb = "") const {
        Piece p;
        p.verb = verb;
        // Numbers belong to the last verb or option before them: "tail 1 2 bend 3" gives the verb
        // 1 and 2, and bend 3.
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
                // Set anew after every push_back, since growth of the vector moves the earlier
                // options.
                numbers = &p.options.back().second;
            }
        }
        return p;
    }
};

vector<vector<string>> WordsOf(string_view row) { // up to a comment; commas part instructions
    // Starts with one empty instruction, so a blank or comment row yields exactly that, and the
    // reader of rows can skip it.
    vector<vector<string>> out(1);
    for (size_t i = 0; i < row.size() && row.substr(i, 2) != "//"; ++i) {
        if (row[i] == ' ') continue;
        if (row[i] == ',') {
            out.emplace_back();
            continue;
        }
        const size_t end = std::min(row.find_first_of(" ,", i), row.size());
        out.back().emplace_back(row.substr(i, end - i));
        // The loop's own step then lands on the space or comma, and a comma is still seen as a
        // separator.
        i = end - 1;
    }
    return out;
}

} // namespace

Book::Book(string_view common, string_view own) {
    Outline outline;
    // Held by pointer, so that the addresses in entries and in the outline stay good while the
    // list grows.
    vector<std::unique_ptr<vector<RecipeLine>>> recipes;
    std::map<string, vector<RecipeLine>*, std::less<>> entries;
    const auto addKey = [&](string_view key, const string& place) {
        // Keys in direct succession share one body; a new one begins once something else came
        // between.
        if (!outline.FollowsKey()) recipes.push_back(std::make_unique<vector<RecipeLine>>());
        if (!entries.emplace(key, recipes.back().get()).second)
            Fail("\"" + string(key) + "\" comes twice");
        bodies_.emplace(key, recipes.size() - 1);
        order_.emplace_back(key);
        places_.emplace(key, place);
        outline.Begin(*recipes.back());
    };
    const auto read = [&](string_view text, const string& file, bool hasKeys) {
        ForEachRow(text, [&](string_view row, int number) {
            const auto instructions = WordsOf(row);
            if (instructions.size() == 1 && instructions[0].empty()) return;
            const string place = file + "line " + std::to_string(number);
            try {
                if (outline.Take(row, place, instructions)) return;
                if (!hasKeys) Fail("neither colours nor a piece");
                addKey(KeyIn(row), place);
            } catch (const std::runtime_error& fault) {
                Fail(place + ": " + fault.what());
            }
        });
    };
    read(common, "pieces.txt ", false);
    read(own, "", true);

    // Runs only after everything is read, so "like" can name a recipe that stands further down.
    Reader reader{std::move(outline.macros), std::move(outline.colors), entries};
    // One list for each body in the same order, which is what makes the index in bodies_ fit
    // pieces_.
    for (const auto& recipe : recipes) reader.Run(*recipe, {}, {}, pieces_.emplace_back());
}

const std::vector<Piece>* Book::Find(string_view key) const {
    auto it = bodies_.find(key);
    return it == bodies_.end() ? nullptr : &pieces_[it->second];
}

std::vector<std::string> Book::Twins(string_view key) const {
    std::vector<std::string> out;
    auto it = bodies_.find(key);
    // Goes by order_, so twins come in the order in which they were written. An unknown key gives
    // an empty list.
    for (const string& k : order_)
        if (it != bodies_.end() && bodies_.find(k)->second == it->second) out.push_back(k);
    return out;
}

Color Palette::operator()(const Tint& t) const {
    // Fixed is 0 and means the tint's own colour; the shade applies to either kind.
    return Shaded(t.dye ? dyes[t.dye] : t.color, t.shade);
}

void DrawShape(Mesh& m, const Piece& p, const Palette& colors) {
    // A mesh of its own keeps the shading from foot to top to this shape, and along its own
    // height, as p.at comes in afterwards. The piece needs a shape and two tints; the surface is
    // that of the first.
    Mesh mesh;
    const Color low = colors(p.tints[0]), high = colors(p.tints[1]);
    p.shape(mesh.Ink(low, p.tints[0].surface), p);
    if (high != low) ShadeUpwards(mesh, low, high);
    m.Add(mesh, p.at);
}

} // namespace art
