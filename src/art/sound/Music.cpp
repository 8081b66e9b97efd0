/*
 * Plays songs from texts of notes and chords, one section of a song to a clip. Perform gets the
 * volumes from LevelsOf, then Play goes through the parts: Strokes turns their texts into tones
 * timed in bars, Add renders these into a line of samples, and the lines are mixed into two sides
 * before hall and brightness are added. LevelsOf measures a song once and keeps the result, so
 * that its pieces are all mixed with the same volumes. Jingle shares only the reader of notes and
 * the keys, and returns layers instead of samples.
 */
#include "art/sound/Music.h"

#include "art/sound/Recipes.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <mutex>
#include <numeric>

namespace sound {
namespace {

// The length of a letter in the form that names no section.
constexpr float kRest = 4;       // bars
constexpr long kRings = 4;       // seconds, for which a note and its echoes are heard
constexpr float kBright = 1.6f;  // more of the high tones
constexpr float kLoudness = -26; // dB

struct Note {
    float at, length; // in bars
    char sign;
    int octave = 0, sharp = 0;
};

// A bar is 1 long however many signs it has, and marks for octaves and half tones take no time.
// "1.3'-" has four steps of .25: a 1 at 0, and a 3 an octave up that begins at .5 and lasts .5.
std::vector<Note> Read(std::string_view text) {
    std::vector<Note> notes;
    float bar = 0;
    for (std::string_view signs : Split(text, "|")) {
        const float step = 1.f / std::count_if(signs.begin(), signs.end(),
                                               [](char c) { return !std::strchr(" ',#b", c); });
        float at = bar++;
        for (char c : signs) {
            // These marks, and the dash below, change the note read last, so a note must come
            // before them. A dash may stand in a later bar than its note and then adds a step of
            // that bar.
            if (c == '\'' || c == ',')
                notes.back().octave += c == '\'' ? 1 : -1;
            else if (c == '#' || c == 'b')
                notes.back().sharp += c == '#' ? 1 : -1;
            else if (c != ' ') {
                if (c == '-')
                    notes.back().length += step;
                else if (c != '.')
                    notes.push_back({at, step, c});
                at += step;
            }
        }
    }
    return notes;
}

// Tones are counted in half tones as on a piano: 60 is the middle C.
struct Key {
    int tonic;
    bool minor;

    explicit Key(std::string_view name) : minor(name.back() == 'm') {
        constexpr int kWhite[] = {9, 11, 0, 2, 4, 5, 7};
        // The name must begin with a capital from A to G. "F#m" gives 60 + 5 + 1 = 66, and A lies
        // above the middle C, at 69.
        tonic = 60 + kWhite[name[0] - 'A'] + (name.find('#') == 1) - (name.find('b') == 1);
    }
    // Steps from 7 on run into the next octave: 8 in C major is 60 + 2 + 12 = 74. A step below 0
    // would read outside the scale.
    int Tone(int step) const { // 0 is the tonic
        constexpr int kMajor[] = {0, 2, 4, 5, 7, 9, 11}, kMinor[] = {0, 2, 3, 5, 7, 8, 10};
        const auto& scale = minor ? kMinor : kMajor;
        return tonic + scale[step % 7] + step / 7 * 12;
    }
    int Tone(const Note& note) const {
        return Tone(note.sign - '1') + note.sharp + 12 * note.octave;
    }
};

float Pitch(int tone) { return 440 * std::exp2((tone - 69) / 12.f); }

struct Chord {
    float at, end; // in bars
    int bass;
    std::vector<int> tones;
};

std::vector<Chord> ReadChords(std::string_view text, const Key& key) {
    std::vector<Chord> chords;
    float bar = 0;
    for (std::string_view names : Split(text, "|")) {
        const auto list = Split(names, " ");
        for (std::size_t i = 0; i < list.size(); ++i) {
            const auto parts = Split(list[i], "/");
            // Looks behind the first sign, which is the root: "7" is a plain chord on the seventh
            // step, and "77" has a seventh as well.
            const auto has = [&](char c) { return parts[0].find(c, 1) != parts[0].npos; };
            const int root = parts[0][0] - '1';
            Chord& chord = chords.emplace_back();
            chord.at = bar + float(i) / list.size();
            chord.end = bar + float(i + 1) / list.size();
            chord.bass = key.Tone(parts.back()[0] - '1');
            // Root, third and fifth, in the order that Tones counts on for the bass. The signs
            // move only the third: "3#" in C is 64, 68, 71.
            chord.tones = {key.Tone(root), key.Tone(root + 2) + has('#') - has('b'),
                           key.Tone(root + 4)};
            if (has('7')) chord.tones.push_back(key.Tone(root + 6));
        }
        ++bar;
    }
    return chords;
}

// The same tone within an octave.
int Above(int lowest, int tone) { return lowest + ((tone - lowest) % 12 + 12) % 12; }

// The tones that a sign of a pattern means over a chord.
std::vector<int> Tones(Role role, char sign, const Chord& chord) {
    if (role == Bass)
        return {sign == '3'   ? Above(36, chord.tones[1])
                : sign == '5' ? Above(36, chord.tones[2])
                              : Above(36, chord.bass) + (sign == '8' ? 12 : 0)};
    // All within one octave, so that the chords follow each other smoothly.
    std::vector<int> tones;
    // C major comes out as 55, 60, 64 and F major as 57, 60, 65. Once they are sorted, sign 1
    // means the lowest tone, which need not be the root.
    for (int tone : chord.tones) tones.push_back(Above(55, tone));
    std::sort(tones.begin(), tones.end());
    if (sign == 'x') return tones;
    // Signs beyond the last tone start again an octave higher: 4 over three tones has place 3,
    // which is the lowest tone plus 12.
    const int place = sign - '1', count = int(tones.size());
    return {tones[place % count] + 12 * (place / count)};
}

struct Stroke {
    float at, end; // in bars
    int tone;
    float gain;
};

float Bars(std::string_view text) { return float(Split(text, "|").size()); }

// None for a rest.
const Section* SectionOf(const Song& song, char name) {
    const auto found = std::ranges::find(song.sections, std::toupper(name), &Section::name);
    return found == song.sections.end() ? nullptr : &*found;
}

bool Plays(const Part& part, char section) {
    // A small letter in a form means the same section without its Beat parts.
    if (std::islower(section) && part.role == Beat) return false;
    // A part that names no sections plays in all of them.
    return !*part.in || std::strchr(part.in, std::toupper(section));
}

// Everything that a part plays in a section.
std::vector<Stroke> Strokes(const Song& song, const Part& part, char name) {
    const Section* section = SectionOf(song, name);
    if (!section || !Plays(part, name)) return {};
    const Key key(song.key);
    std::vector<Stroke> strokes;
    const float end = Bars(section->chords);
    const char* text = part.role == Tune ? section->tune : part.pattern;
    const std::vector<Chord> chords = ReadChords(section->chords, key);
    // A text shorter than the chords starts over until they end: two bars over eight are played
    // four times.
    for (float again = 0; again < end; again += Bars(text))
        for (const Note& note : Read(text)) {
            const float from = again + note.at, to = from + note.length, beat = from * song.beats;
            // Notes off the beat get .85, and an o gets half. With 4 beats to the bar, a note at
            // .125 falls on beat .5 and is weaker. The margin is for steps such as a third, which
            // floats can't hold exactly.
            const float gain = (note.sign == 'o' ? .5f : 1) *
                               (std::abs(beat - std::round(beat)) < .01f ? 1 : .85f);
            const auto strike = [&](float a, float b, int tone) {
                strokes.push_back({a, b, tone + 12 * part.octave, gain});
            };
            // Tunes and beats sound as written. Other notes are cut where the chord changes and
            // struck again with the tones of the next one; what is left with .01 of a bar or less
            // is dropped.
            if (part.role == Tune || part.role == Beat)
                strike(from, to, part.role == Tune ? key.Tone(note) : 0);
            else
                for (const Chord& chord : chords)
                    if (const float a = std::max(from, chord.at), b = std::min(to, chord.end);
                        b > a + .01f)
                        for (int tone : Tones(part.role, note.sign, chord)) strike(a, b, tone);
        }
    return strokes;
}

// The mean of the seconds in which it is heard.
float Power(const Samples& line) {
    // Starting a little above 0 gives a silent line the power 1 instead of dividing by zero.
    // Silent seconds aren't counted in heard, so a part that plays seldom isn't taken for a quiet
    // one.
    float sum = 1e-9f, heard = 1e-9f;
    for (std::size_t i = 0; i + kRate <= line.size(); i += kRate) {
        const float second = std::inner_product(&line[i], &line[i] + kRate, &line[i], 0.f) / kRate;
        sum += second;
        heard += second > 1e-5f;
    }
    return sum / heard;
}

// Swing moves the middle of each beat: with .6 and a tempo of 120 it comes after .3 seconds
// instead of .25. With .5 time runs evenly.
float Seconds(const Song& song, float bars) {
    const float beats = bars * song.beats + .001f, part = beats - std::floor(beats),
                swing = song.swing;
    return 60 / song.tempo *
           (std::floor(beats) +
            (part < .5f ? part * 2 * swing : swing + (part - .5f) * 2 * (1 - swing)));
}

long LengthOf(const Song& song, char name) { // in samples
    const Section* section = SectionOf(song, name);
    return long(Seconds(song, section ? Bars(section->chords) : kRest) * kRate);
}

void Add(const Song& song, const Part& part, char section, long start, Samples& line) {
    std::map<std::pair<int, int>, Samples> notes; // each is made once, then copied
    for (const Stroke& stroke : Strokes(song, part, section)) {
        // Taken from two points in time, because swing makes the halves of a beat differ in
        // length.
        const float lasts = Seconds(song, stroke.end) - Seconds(song, stroke.at);
        // Strokes of one tone share a note when their lengths agree in whole hundredths of a
        // second; the first of them sets its exact length.
        Samples& note = notes[{stroke.tone, int(lasts * 100)}];
        if (note.empty())
            for (const Layer& layer : RecipeOf(part.instrument))
                Play(layer, note, part.role == Beat ? 1 : Pitch(stroke.tone), lasts);
        const long place = start + long(Seconds(song, stroke.at) * kRate);
        const long end = std::min(long(note.size()), long(line.size()) - place);
        // A stroke from before the line has a negative place. Its copy then begins that far inside
        // the note, so what still rings at the line's start is kept.
        for (long i = std::max(0l, -place); i < end; ++i) line[place + i] += stroke.gain * note[i];
    }
}

struct Sides {
    Samples left, right;
};

// Plays sections one after the other. The gains of the parts are found when there are none yet.
Sides Play(const Song& song, std::string_view sections, long start, long length,
           std::vector<float>& gains) {
    Sides out{Samples(length), Samples(length)};
    // Must be asked before the loop, which fills the gains.
    const bool isFirst = gains.empty();
    for (std::size_t p = 0; p < song.parts.size(); ++p) {
        const Part& part = song.parts[p];
        Samples line(length);
        long at = start;
        for (char name : sections) {
            Add(song, part, name, at, line);
            at += LengthOf(song, name);
        }
        // Dividing by the line's own strength makes the parts comparable before their level in dB
        // counts. Power .04 and a level of -6 give about .5 / .2 = 2.5.
        if (isFirst) gains.push_back(std::pow(10.f, part.level / 20) / std::sqrt(Power(line)));
        // For a pan from -1 to 1 the squares of both sides add up to the square of the gain, so a
        // part keeps its power wherever it stands. In the middle each side gets .71 of the gain.
        const float l = gains[p] * std::sqrt(.5f - part.pan / 2),
                    r = gains[p] * std::sqrt(.5f + part.pan / 2);
        for (long i = 0; i < length; ++i) {
            out.left[i] += l * line[i];
            out.right[i] += r * line[i];
        }
    }
    Hall(out.left, out.right, song.hall, false);
    for (Samples* side : {&out.left, &out.right}) Brighten(*side, kBright);
    return out;
}

struct Levels {
    std::once_flag once;
    std::vector<float> parts;
    float whole = 1;
};

// From each section once, with everybody playing.
const Levels& LevelsOf(const Song& song) {
    // Made at its full size at once, as a once_flag can't be moved. The song must be an element of
    // Songs() and no copy, since its address gives the index.
    static std::vector<Levels> all(Songs().size());
    Levels& levels = all[&song - Songs().data()];
    // Other threads that want the same song wait here until it has been measured.
    std::call_once(levels.once, [&] {
        std::string sections;
        long length = 0;
        for (const Section& section : song.sections) {
            sections += section.name;
            length += LengthOf(song, section.name);
        }
        // The parts are still empty here, which tells Play to find their gains and leave them in
        // levels.
        const Sides heard = Play(song, sections, 0, length, levels.parts);
        levels.whole = GainTo(kLoudness, heard.left, heard.right);
    });
    return levels;
}

} // namespace

Piece FindSong(std::string_view name) {
    for (const Song& song : Songs()) {
        if (song.name == name) return {&song, 0};
        if (!name.starts_with(std::string(song.name) + ' ')) continue;
        const int number = std::atoi(std::string(name.substr(std::strlen(song.name))).c_str()) - 1;
        // The first piece goes by the bare name, so number 1 is not taken here. Nor is a word,
        // which atoi reads as 0.
        if (number > 0 && number < int(std::strlen(song.form))) return {&song, number};
    }
    return {};
}

Clip Perform(const Song& song, int piece) {
    const Levels& levels = LevelsOf(song);
    const int count = int(std::strlen(song.form));
    // The form goes round, so the last section comes before the first.
    const char before = song.form[(piece + count - 1) % count], now = song.form[piece];
    std::vector<float> gains = levels.parts;
    // What rings on from the section before, and its echoes, are part of this one.
    const long length = LengthOf(song, now), early = kRings * kRate;
    // The section before is placed to end exactly at early. If it lasts 16 seconds it starts at
    // -12, and only its last 4 seconds get into the line.
    Sides heard =
        Play(song, std::string{before, now}, early - LengthOf(song, before), early + length, gains);
    // Cut off only after Play has added the hall, so that echoes of the earlier section reach into
    // this one.
    for (Samples* side : {&heard.left, &heard.right})
        side->erase(side->begin(), side->begin() + early);
    Clip clip = Finish(heard.left, heard.right, levels.whole, true);
    clip.next = song.name;
    // Pieces count from 0 but names from 1: after piece 0 comes number 2, which FindSong turns
    // back into piece 1. After the last piece the bare name leads to the beginning again.
    if (piece + 1 < count) clip.next += ' ' + std::to_string(piece + 2);
    return clip;
}

Recipe Jingle(std::string_view instrument, std::string_view key, float bar,
              std::string_view notes) {
    Recipe recipe;
    for (const Note& note : Read(notes))
        for (Layer layer : RecipeOf(instrument)) {
            const float pitch = Pitch(Key(key).Tone(note));
            // Both ends are multiplied, so a glide spans the same interval on every note. The
            // layer is a copy, and the instrument's own recipe stays as it is.
            layer.hz = {layer.hz.from * pitch, layer.hz.to * pitch};
            // Added to the layer's own delay: one that waits .05 seconds, in a note at .2 of a bar
            // of 2.5 seconds, begins at .55.
            layer.at += note.at * bar;
            layer.sec = layer.sec > 0 ? layer.sec : note.length * bar;
            recipe.push_back(layer);
        }
    return recipe;
}

} // namespace sound
