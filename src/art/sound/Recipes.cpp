/*
 * Turns the name of a clip into samples. MakeClip looks among the effects, then the songs, then
 * the babble, and the first that knows the name makes the clip. The words of an effect go through
 * Mix, which builds the layers, for a numbered variant through Vary, and then through Make, which
 * plays them into one buffer and sets the loudness. Babble travels as a name: TalkClip packs
 * voice, length and way into it, and TalkOf takes them out again for Murmur. The dice are seeded
 * from the name alone, so an effect or a babble sounds the same each time it is made.
 */
#include "art/sound/Recipes.h"

#include "art/sound/Music.h"

#include <algorithm>
#include <charconv>
#include <map>

namespace sound {
namespace {

using Words = std::string_view;

// Takes it off the text, with the sign after it.
float Number(Words& text) {
    // Two calls on the same view read a pair: "200>50" gives 200 and leaves "50", then gives 50
    // and leaves nothing. An empty text gives 0, so a lone "200" becomes {200, 0}, a glide that
    // stays where it is.
    float value = 0;
    const char* end = std::from_chars(text.data(), text.data() + text.size(), value).ptr;
    text.remove_prefix(std::min(text.size(), std::size_t(end - text.data()) + 1));
    return value;
}

// The layers keep views into the text (`say`), so it must outlive the recipe. A word that is in
// none of the tables ends at kWobbles.at, which throws.
Recipe Mix(Words text) {
    static const std::map<Words, Shape> kShapes{
        {"sine", Sine},   {"triangle", Triangle}, {"saw", Saw},       {"pulse", Pulse},
        {"noise", Noise}, {"crackle", Crackle},   {"string", String}, {"voice", Voice}};
    static const std::map<Words, float Layer::*> kNumbers{
        {"at", &Layer::at},      {"for", &Layer::sec},     {"rise", &Layer::rise},
        {"fall", &Layer::fall},  {"level", &Layer::level}, {"sharp", &Layer::sharp},
        {"mouth", &Layer::mouth}};
    static const std::map<Words, Glide Layer::*> kGlides{
        {"low", &Layer::low}, {"band", &Layer::band}, {"high", &Layer::high}};
    static const std::map<Words, Wobble Layer::*> kWobbles{{"vibrato", &Layer::vibrato},
                                                           {"tremolo", &Layer::tremolo}};

    Recipe recipe;
    for (Words part : Split(text, " + ")) {
        std::vector<Words> words = Split(part, " ");
        if (!kShapes.contains(words[0])) {
            const Recipe tune = Jingle(words[0], words[1], Number(words[2]), words[3]);
            recipe.insert(recipe.end(), tune.begin(), tune.end());
            continue;
        }
        Layer& layer = recipe.emplace_back();
        layer.shape = kShapes.at(words[0]);
        // Behind the shape stand pairs of word and value, so an even count means that a pitch
        // comes first: "sine 440 for 1" has four words, "noise low 800" three.
        const bool pitched = words.size() % 2 == 0;
        // Braces evaluate from left to right, and the second call needs what the first has left.
        if (pitched) layer.hz = {Number(words[1]), Number(words[1])};
        for (std::size_t i = pitched ? 2 : 1; i < words.size(); i += 2)
            if (Words word = words[i], value = words[i + 1]; word == "say")
                layer.say = value;
            else if (kNumbers.contains(word))
                layer.*kNumbers.at(word) = Number(value);
            else if (kGlides.contains(word))
                layer.*kGlides.at(word) = {Number(value), Number(value)};
            else
                layer.*kWobbles.at(word) = {Number(value), Number(value)};
    }
    return recipe;
}

Clip Make(const Recipe& recipe, float loudness, float loop = 0, float hall = 0) {
    Samples out(std::size_t(loop * kRate));
    for (const Layer& layer : recipe) Play(layer, out, 1, 0, loop > 0);
    if (hall > 0) {
        // One second of room for the echoes. Both sides are the same buffer, which therefore gets
        // the echoes of both.
        out.resize(out.size() + kRate);
        Hall(out, out, hall, false);
    }
    return Finish(out, {}, GainTo(loudness, out, {}), loop > 0);
}

struct Found {
    const Kind* kind = nullptr;
    const Effect* effect = nullptr;
    int variant = 0;
};

// The first effect that fits ends the search. "Step2" is cut into "Step" and 2 and fits an effect
// of that name with two variants or more; plain "Step" gives variant 0, the recipe unchanged.
Found FindEffect(Words name) {
    const int last = name.empty() ? 0 : name.back() - '0';
    const Words stem = name.substr(0, name.size() - !name.empty());
    for (const Kind& kind : Kinds())
        for (const Effect& effect : kind.effects)
            if (std::ranges::count(Split(effect.names, "|"), name))
                return {&kind, &effect};
            else if (last > 0 && last <= effect.variants && stem == effect.names)
                return {&kind, &effect, last};
    return {};
}

// Each of its bits depends on each of the seed.
std::uint32_t Dice(std::uint32_t seed) {
    // 0 gives 0, and no other seed does, since each step can be undone. So a row of throws must
    // not start from 0 unless something is added on the way.
    seed = (seed ^ seed >> 16) * 0x7feb352du;
    seed = (seed ^ seed >> 15) * 0x846ca68bu;
    return seed ^ seed >> 16;
}

// A little higher or lower, sooner or later, softer or louder.
void Vary(Recipe& recipe, int variant) {
    std::uint32_t dice = std::uint32_t(variant);
    const auto about = [&](float share) {
        // The factor lies between 1 - share and 1 + share, for the pitch .88 to 1.12. Each call
        // moves the dice on, so one call more, or another order, changes the factors after it.
        dice = Dice(dice + 1);
        return 1 + share * (float(dice >> 16) / 32768 - 1);
    };
    for (Layer& layer : recipe) {
        // One factor for tone and filter keeps the colour of the sound. Factors also leave 0 at 0:
        // a missing filter stays missing, and a layer at the very start stays there.
        const float pitch = about(.12f);
        for (Glide Layer::*tones : {&Layer::hz, &Layer::low, &Layer::band, &Layer::high})
            (layer.*tones).from *= pitch, (layer.*tones).to *= pitch;
        layer.at *= about(.3f);
        layer.sec *= about(.15f);
        layer.level *= about(.3f);
    }
}

constexpr struct Speaker {
    Words voice;
    float hz, mouth; // its size: 1 a man's, 1.3 a child's
} kSpeakers[] = {{"Child", 340, 1.3f},
                 {"Boy", 205, 1.1f},
                 {"Girl", 290, 1.2f},
                 {"Man", 140, 1},
                 {"Woman", 235, 1.15f}};

constexpr Words kTells = "Tell", kAsks = "Ask"; // "AskGirl53": five syllables, the third way
constexpr int kFewest = 2, kMost = 9, kWays = 4;

struct Talk {
    const Speaker* who = nullptr;
    bool asks = false;
    int syllables = 0, way = 0;
};

Talk TalkOf(Words clip) {
    for (const bool asks : {false, true})
        for (const Speaker& who : kSpeakers) {
            const std::string stem = std::string(asks ? kAsks : kTells) + std::string(who.voice);
            // Exactly two characters must follow the stem. "AskGirl53" gives 5 and 3; "AskGirl13"
            // is raised to two syllables.
            if (clip.starts_with(stem) && clip.size() == stem.size() + 2)
                return {&who, asks, std::clamp(clip[stem.size()] - '0', kFewest, kMost),
                        clip.back() - '0'};
        }
    return {};
}

Clip Murmur(const Talk& talk) {
    constexpr Words kSyllables[] = {"ka", "no", "mi", "yo", "ta", "ru", "ma", "ni",
                                    "wa", "so", "ne", "to", "hi", "mo", "a",  "re"};
    Recipe recipe;
    float at = 0;
    // Syllables and question make at most 2 * 9 + 1 = 19, below 64, so no two talks share a seed.
    std::uint32_t dice = Dice(std::uint32_t(talk.syllables * 2 + talk.asks + 64 * talk.way));
    for (int i = 0; i < talk.syllables; ++i, dice = Dice(dice)) {
        const bool last = i + 1 == talk.syllables;
        // The line sinks as it goes on. For a Man, the last of four syllables has sinks = .15 and
        // starts at 140 * .95 = 133 Hz or up to .14 * 140 higher; from 133 it then rises to 186 in
        // a question or falls to 113.
        const float sinks = .2f * float(i) / float(talk.syllables);
        const float hz = talk.who->hz * (1.1f - sinks + .02f * float(dice >> 16 & 7));
        const float sec = last ? .2f : .12f;
        // The top four bits pick one of 16 syllables, so the table must keep that size. Each
        // syllable lasts .03 s longer than its place and runs into the next.
        recipe.push_back({.shape = Voice,
                          .say = kSyllables[dice >> 28],
                          .hz = {hz, hz * (!last       ? 1.03f
                                           : talk.asks ? 1.4f
                                                       : .85f)},
                          .at = at,
                          .sec = sec + .03f,
                          .rise = .02f,
                          .fall = .3f,
                          .mouth = talk.who->mouth});
        at += sec;
    }
    return Make(recipe, -16);
}

} // namespace

const Recipe& RecipeOf(Words instrument) {
    // Built once, at the first call, and then kept, so the references given out stay valid. An
    // unknown instrument throws.
    static const auto recipes = [] {
        std::map<Words, Recipe> all;
        for (auto [name, recipe] : Instruments()) all[name] = Mix(recipe);
        return all;
    }();
    return recipes.at(instrument);
}

bool HasClip(Words name) {
    // Asks the same three finders as MakeClip; a new sort of clip has to go into both.
    return FindEffect(name).effect || TalkOf(name).who ||
           FindSong(name).song;
}

Clip MakeClip(Words name) {
    if (const auto [kind, effect, variant] = FindEffect(name); effect) {
        Recipe recipe = Mix(effect->recipe);
        if (variant > 0) Vary(recipe, variant);
        return Make(recipe, kind->loudness, effect->loop, effect->hall);
    }
    if (const auto [song, piece] = FindSong(name); song) return Perform(*song, piece);
    if (const Talk talk = TalkOf(name); talk.who) return Murmur(talk);
    return {};
}

std::string TalkClip(Words voice, Words line) {
    const bool asks = line.ends_with("?") || line.ends_with("？");
    // Counts bytes, not letters: "Where are you going?" has 20 and gets 3 syllables. Length and
    // way must each stay one digit, because TalkOf reads one character for each.
    const int syllables = std::clamp(int(line.size() / 6), kFewest, kMost);
    std::uint32_t way = 0;
    // Without the cast, letters beyond ASCII would count differently where char is signed.
    for (char letter : line) way = Dice(way + std::uint8_t(letter));
    return std::string(asks ? kAsks : kTells) + std::string(voice) + std::to_string(syllables) +
           std::to_string(way % kWays);
}

std::vector<Words> Split(Words text, Words by) {
    std::vector<Words> pieces;
    // The pieces are views into the text. `by` must not be empty, or the text would never get
    // shorter.
    while (!text.empty()) {
        const std::size_t end = std::min(text.size(), text.find(by));
        if (end > 0) pieces.push_back(text.substr(0, end));
        text.remove_prefix(std::min(text.size(), end + by.size()));
    }
    return pieces;
}

} // namespace sound
