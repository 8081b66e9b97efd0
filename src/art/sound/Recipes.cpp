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
    float value = 0;
    const char* end = std::from_chars(text.data(), text.data() + text.size(), value).ptr;
    text.remove_prefix(std::min(text.size(), std::size_t(end - text.data()) + 1));
    return value;
}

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
        const bool pitched = words.size() % 2 == 0;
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
        out.resize(out.size() + kRate);
        Hall(out, out, hall, false);
    }
    return Finish(out, {}, loudness, loop > 0);
}

struct Found {
    const Kind* kind = nullptr;
    const Effect* effect = nullptr;
};

Found FindEffect(Words name) {
    for (const Kind& kind : Kinds())
        for (const Effect& effect : kind.effects)
            if (std::ranges::count(Split(effect.names, "|"), name)) return {&kind, &effect};
    return {};
}

std::uint32_t Dice(std::uint32_t number) { return number * 1664525u + 1013904223u; }

constexpr struct Speaker {
    Words voice;
    float hz, mouth; // its size: 1 a man's, 1.3 a child's
} kSpeakers[] = {{"Child", 340, 1.3f},
                 {"Boy", 205, 1.1f},
                 {"Girl", 290, 1.2f},
                 {"Man", 140, 1},
                 {"Woman", 235, 1.15f}};

constexpr Words kTells = "Tell", kAsks = "Ask"; // "AskGirl5": five syllables
constexpr int kFewest = 2, kMost = 9;

struct Talk {
    const Speaker* who = nullptr;
    bool asks = false;
    int syllables = 0;
};

Talk TalkOf(Words clip) {
    for (const bool asks : {false, true})
        for (const Speaker& who : kSpeakers) {
            const std::string stem = std::string(asks ? kAsks : kTells) + std::string(who.voice);
            if (clip.starts_with(stem) && clip.size() == stem.size() + 1)
                return {&who, asks, std::clamp(clip.back() - '0', kFewest, kMost)};
        }
    return {};
}

Clip Murmur(const Talk& talk) {
    constexpr Words kSyllables[] = {"ka", "no", "mi", "yo", "ta", "ru", "ma", "ni",
                                    "wa", "so", "ne", "to", "hi", "mo", "a",  "re"};
    Recipe recipe;
    float at = 0;
    std::uint32_t dice = Dice(std::uint32_t(talk.syllables * 2 + talk.asks));
    for (int i = 0; i < talk.syllables; ++i, dice = Dice(dice)) {
        const bool last = i + 1 == talk.syllables;
        const float sinks = .2f * float(i) / float(talk.syllables);
        const float hz = talk.who->hz * (1.1f - sinks + .02f * float(dice >> 16 & 7));
        const float sec = last ? .2f : .12f;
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
    return Make(recipe, -24);
}

} // namespace

const Recipe& RecipeOf(Words instrument) {
    static const auto recipes = [] {
        std::map<Words, Recipe> all;
        for (auto [name, recipe] : Instruments()) all[name] = Mix(recipe);
        return all;
    }();
    return recipes.at(instrument);
}

bool HasClip(Words name) {
    return FindEffect(name).effect || TalkOf(name).who ||
           std::ranges::find(Songs(), name, &Song::name) != Songs().end();
}

Clip MakeClip(Words name) {
    if (const auto [kind, effect] = FindEffect(name); effect)
        return Make(Mix(effect->recipe), kind->loudness, effect->loop, effect->hall);
    for (const Song& song : Songs())
        if (song.name == name) return Perform(song);
    if (const Talk talk = TalkOf(name); talk.who) return Murmur(talk);
    return {};
}

std::string TalkClip(Words voice, Words line) {
    const bool asks = line.ends_with("?") || line.ends_with("？");
    const int syllables = std::clamp(int(line.size() / 6), kFewest, kMost);
    return std::string(asks ? kAsks : kTells) + std::string(voice) + std::to_string(syllables);
}

std::vector<Words> Split(Words text, Words by) {
    std::vector<Words> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.size(), text.find(by));
        if (end > 0) pieces.push_back(text.substr(0, end));
        text.remove_prefix(std::min(text.size(), end + by.size()));
    }
    return pieces;
}

} // namespace sound
