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

std::uint32_t Dice(Words text) {
    std::uint32_t number = 1;
    for (char c : text) number = number * 31 + std::uint8_t(c);
    return Dice(number);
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
    return FindEffect(name).effect ||
           std::ranges::find(Songs(), name, &Song::name) != Songs().end();
}

std::vector<std::string> ClipNames(Folder folder) {
    std::vector<std::string> names;
    for (const Kind& kind : Kinds())
        for (const Effect& effect : kind.effects)
            if (const auto all = Split(effect.names, "|"); kind.folder == folder)
                names.insert(names.end(), all.begin() + (all.size() > 1), all.end());
    if (folder == Folder::Music)
        for (const Song& song : Songs()) names.push_back(song.name);
    return names;
}

Clip MakeClip(Words name) {
    if (const auto [kind, effect] = FindEffect(name); effect)
        return Make(Mix(effect->recipe), kind->loudness, effect->loop, effect->hall);
    for (const Song& song : Songs())
        if (song.name == name) return Perform(song);
    return {};
}

Person VoiceOf(Words name, bool female, bool child) {
    const float own = .88f + .24f * (Dice(name) >> 8) / (1 << 24);
    return {own * (child ? 340 : female ? 245 : 145), child ? 1.3f : female ? 1.15f : 1};
}

Clip Murmur(Words text, Person who) {
    constexpr Words kSyllables[] = {"ka", "no", "mi", "yo", "ta", "ru", "ma", "ni",
                                    "wa", "so", "ne", "to", "hi", "mo", "a",  "re"};
    const int count = std::clamp(int(text.size() / 6), 2, 8); // a Japanese letter takes three bytes
    const bool asks = text.ends_with("?") || text.ends_with("？");
    Recipe recipe;
    float at = 0;
    std::uint32_t dice = Dice(text);
    for (int i = 0; i < count; ++i, dice = Dice(dice)) {
        const bool last = i + 1 == count;
        const float hz = who.hz * (1.1f - .2f * i / count + .02f * (dice >> 16 & 7)),
                    sec = last ? .2f : .12f;
        recipe.push_back({.shape = Voice,
                          .say = kSyllables[dice >> 28],
                          .hz = {hz, hz * (!last  ? 1.03f
                                           : asks ? 1.4f
                                                  : .85f)},
                          .at = at,
                          .sec = sec + .03f,
                          .rise = .02f,
                          .fall = .3f,
                          .mouth = who.mouth});
        at += sec;
    }
    return Make(recipe, -24);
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
