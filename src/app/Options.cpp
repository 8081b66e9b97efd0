/*
 * Turns the words of the command line into Options, or throws WrongOption with a message for the
 * player. ReadOptions looks each word up in kOptions, whose read function checks the value and
 * stores it. Rules that concern several options wait until all words are read, so their order on
 * the command line does not matter. The scene is filled in last, because its default depends on
 * the others.
 */
#include "app/Options.h"

#include "engine/time/DayClock.h"
#include "math/Numbers.h"

#include <array>
#include <cmath>
#include <functional>

// Nothing ties this text to kOptions: an option that is added or changed there has to be changed
// here as well.
const char* const kUsage = R"(./play [options]

Without options the game opens its window.

  --scene NAME            starts there, not at the title: velmaren is the town
  --saves DIR             keeps saves and settings there, also without a window
  --at "Mon 08:30"        starts in the town at the next such moment, or in another scene
  --seed N                chance runs as in every run with this number
  --headless              plays without a window, as fast as it can
  --picture FILE.png      the same, and saves a picture at the end (needs a display; Xvfb will do)

With one of these two, in the town or another scene:

  --run TIME              how long to live, by the town's clock: 1d, 90m, 30s
  --report bells          tells who is in class, eight minutes after each bell
  --fights                the player picks a fight every hour, from nine to nine
  --look X,Y,Z,YAW,PITCH  from there; metres and degrees, positive pitch looks down
)";

namespace {

template <class N> N Number(const std::string& option, std::string_view text) {
    if (const auto number = ReadNumber<N>(text)) return *number;
    throw WrongOption(option + " needs a number, not \"" + std::string(text) + '"');
}

// The last number must have no comma after it and the other four must have one. So "1,2,3" fails
// at its third number, and a list of six fails at the fifth, where a comma is still found.
Options::View ReadView(const std::string& option, std::string_view text) {
    std::array<float, 5> numbers;
    for (size_t i = 0; i < numbers.size(); ++i) {
        const size_t comma = text.find(',');
        if ((comma == text.npos) != (i + 1 == numbers.size()))
            throw WrongOption(option + " needs five numbers: x,y,z,yaw,pitch");
        numbers[i] = Number<float>(option, text.substr(0, comma));
        // Infinities and NaN are numbers to a float, but no place or angle for a camera.
        if (!std::isfinite(numbers[i])) throw WrongOption(option + " needs finite numbers");
        text.remove_prefix(comma == text.npos ? text.size() : comma + 1);
    }
    return {{numbers[0], numbers[1], numbers[2]}, numbers[3], numbers[4]};
}

// For an option without a value, read is called with an empty text. One that isForNoWindow is
// refused unless --headless or --picture is given too.
struct Option {
    const char* name;
    bool takesValue;
    std::function<void(Options&, const std::string&)> read;
    bool isForNoWindow = false;
};

constexpr bool kForNoWindow = true;

const Option kOptions[] = {
    {"--headless", false, [](Options& o, const std::string&) { o.headless = true; }},
    {"--help", false, [](Options& o, const std::string&) { o.help = true; }},
    {"--scene", true, [](Options& o, const std::string& v) { o.scene = v; }},
    {"--saves", true, [](Options& o, const std::string& v) { o.saves = v; }},
    {"--seed", true,
     [](Options& o, const std::string& v) { o.seed = Number<uint64_t>("--seed", v); }},
    {"--at", true,
     [](Options& o, const std::string& v) {
         // A clock of its own only tests whether the moment can be read. The text itself is kept,
         // and Start jumps to it once the scene is there.
         if (!DayClock().Until(v)) throw WrongOption("--at needs a moment such as \"Mon 08:30\"");
         o.at = v;
     }},
    {"--run", true,
     [](Options& o, const std::string& v) {
         const auto seconds = ReadDuration(v);
         if (!seconds) throw WrongOption("--run needs a time such as 1d, 90m or 30s");
         o.run = *seconds;
     },
     kForNoWindow},
    {"--report", true,
     [](Options& o, const std::string& v) {
         if (v != "bells") throw WrongOption("there is no report on " + v);
         o.report = v;
     },
     kForNoWindow},
    {"--fights", false, [](Options& o, const std::string&) { o.fights = true; }, kForNoWindow},
    {"--picture", true, [](Options& o, const std::string& v) { o.picture = v; }},
    {"--look", true, [](Options& o, const std::string& v) { o.look = ReadView("--look", v); },
     kForNoWindow},
};

} // namespace

// Starts at 1, since word 0 is the program. An option given twice keeps its later value.
Options ReadOptions(int count, const char* const* words) {
    Options options;
    const char* forNoWindow = nullptr;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        const Option* known = nullptr;
        for (const Option& option : kOptions)
            if (word == option.name) known = &option;
        if (!known) throw WrongOption("there is no option " + word);
        if (known->takesValue && i + 1 == count) throw WrongOption(word + " needs a value");
        // Takes the next word whatever it looks like: "--scene --headless" asks for a scene named
        // --headless. Moving i on keeps the value from being read as an option.
        known->read(options, known->takesValue ? words[++i] : "");
        if (known->isForNoWindow) forNoWindow = known->name;
    }
    if (forNoWindow && !options.headless && options.picture.empty())
        throw WrongOption(std::string(forNoWindow) + " needs --headless or --picture");
    // "--headless --run 1d" leads to the town, as does --at alone; --headless alone leads to the
    // title.
    if (options.scene.empty()) // nobody lives at the title
        options.scene = forNoWindow || !options.at.empty() ? "velmaren" : "Title";
    return options;
}
