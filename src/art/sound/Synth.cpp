/*
 * Computes sound as floating-point samples and turns it into a clip. Play adds one layer to a
 * buffer that all layers of a sound share: an Oscillator gives the raw wave, a Filter or, for a
 * Voice, a Mouth shapes it, and a level that moves block by block goes over it. Hall and Brighten
 * work on a finished buffer. GainTo measures and Finish applies the gain, so whatever changes the
 * sound has to come before the measuring. The random sources start from a fixed state, so the same
 * layers give the same samples.
 */
#include "art/sound/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace sound {
namespace {

constexpr int kBlock = 32; // samples between two looks at pitch, level and filter
constexpr float kPi = 3.14159265f;

float At(Glide glide, float t) {
    // Equal times give equal ratios: from 200 to 800 it is at 400 halfway. `from` must not be 0
    // when `to` is set, as it divides.
    return glide.to > 0 ? glide.from * std::pow(glide.to / glide.from, t) : glide.from;
}

struct Random {
    std::uint32_t state = 1;
    float operator()() { // -1 .. 1
        state = state * 1664525u + 1013904223u;
        return std::int32_t(state) * 0x1p-31f;
    }
};

// A state-variable filter: it stays calm while its corner moves.
struct Filter {
    float k = 1, a1 = 0, a2 = 0, a3 = 0, s1 = 0, s2 = 0;

    void Tune(float hz, float sharp) {
        // The tangent runs to infinity at half the sample rate, so the corner stops at .48 of the
        // rate, 15360 Hz.
        const float g = std::tan(kPi * std::min(hz / kRate, .48f));
        k = 1 / sharp;
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }
    struct Bands {
        float low, band, high;
    };
    Bands operator()(float x) {
        // s1 and s2 are all that the filter remembers. Tune leaves them alone, which is why the
        // corner can move in the middle of a sound.
        const float v = x - s2, band = a1 * s1 + a2 * v, low = s2 + a2 * s1 + a3 * v;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
        // The factor k holds the peak of the band at 1 however sharp it is, and the three outputs
        // add up to x.
        return {low, k * band, x - k * band - low};
    }
};

// A pulse that runs round in a ring and loses a little each time, high tones most.
class PluckedString {
public:
    void Pull(float hz, float seconds) {
        // The loss for one round, such that after hz * seconds rounds a thousandth is left: at 200
        // Hz for one second, .966 a round.
        keep_ = std::pow(.001f, 1 / (hz * seconds));
        const float period = kRate / hz;
        ring_.resize(std::max(2, int(period - .8f)));
        // The ring is a whole number of samples; this tunes it.
        const float rest = period - .5f - ring_.size();
        // One round takes the ring, half a sample for the averaging and `rest` for this all-pass.
        // At 200 Hz the period is 160: a ring of 159, .5 and a rest of .5, which makes tune_ a
        // third.
        tune_ = (1 - rest) / (1 + rest);
        const std::size_t pulled = ring_.size() / 5 + 1; // a fifth of the string is pulled up
        // The two parts cancel out, so the string has no constant offset: with 159 places, 32
        // stand at 1 and 127 at -32/127.
        for (std::size_t i = 0; i < ring_.size(); ++i)
            ring_[i] = i < pulled ? 1.f : -float(pulled) / (ring_.size() - pulled);
    }
    float operator()() {
        float& place = ring_[at_];
        at_ = at_ + 1 < ring_.size() ? at_ + 1 : 0;
        // The mean of two neighbours is what takes the high tones away sooner. The result goes
        // back to the place just read, to be heard one round later.
        const float now = place, soft = keep_ * .5f * (now + std::exchange(last_, now));
        tuned_ = tune_ * (soft - tuned_) + std::exchange(soft_, soft);
        place = tuned_;
        return now;
    }

private:
    Samples ring_;
    std::size_t at_ = 0;
    float keep_ = 0, tune_ = 0, last_ = 0, soft_ = 0, tuned_ = 0;
};

class Oscillator {
public:
    Oscillator(Shape shape, float hz, float seconds) : shape_(shape) {
        // A string gets its pitch here once and for all; the step given later does not reach it,
        // so glides and vibrato leave it as it is.
        if (shape == String) string_.Pull(hz, seconds);
    }

    // The step is the share of a turn since the last sample.
    float operator()(float step) {
        phase_ += step;
        // One subtraction is enough only while the step is below a whole turn.
        if (phase_ >= 1) phase_ -= 1;
        switch (shape_) {
        case Sine:
            return SineOf(phase_);
        case Triangle:
            return 1 - 4 * std::abs(phase_ - .5f);
        case Voice:
        case Saw:
            return SawOf(phase_, step);
        case Pulse:
            // Two saws half a turn apart: their slopes cancel and leave -1 in the first half and 1
            // in the second, with both jumps rounded off.
            return SawOf(phase_, step) - SawOf(phase_ < .5f ? phase_ + .5f : phase_ - .5f, step);
        case Noise:
            return random_();
        case Crackle:
            // The step is the chance of a click at this sample: 40 clicks a second make 40 /
            // 32000.
            return std::abs(random_()) < step ? 4 * random_() : 0;
        case String:
            return string_();
        }
        return 0;
    }

private:
    static float SineOf(float phase) {
        // A parabola bent towards a sine, without calling one. At a twelfth of a turn y is .556,
        // and .556 * .9 gives .5, as the sine of 30 degrees should.
        const float x = 2 * phase - 1, y = 4 * x * (std::abs(x) - 1);
        return y * (.775f + .225f * std::abs(y));
    }
    // Its jump is rounded off, or high notes would whistle.
    static float SawOf(float phase, float step) {
        // x is the distance from the jump in steps, and only samples less than one step away are
        // changed. At phase 0 the plain -1 becomes 0, and just before 1 the value also nears 0, so
        // both sides meet.
        const float x = phase < step ? phase / step : (phase - 1) / step;
        const float jump = phase < step ? 2 * x - x * x - 1 : x > -1 ? x * x + 2 * x + 1 : 0;
        return 2 * phase - 1 - jump;
    }

    Shape shape_;
    float phase_ = 0;
    Random random_;
    PluckedString string_;
};

struct Letter {
    char name;
    float share;      // of the time, against the other letters
    float f1, f2, f3; // the resonances of the mouth, Hz
    // How much of the saw and how much noise enter the mouth: a vowel is nearly all voice, a k
    // nearly all breath.
    float voice, breath;
};
constexpr Letter kLetters[] = {
    {'a', 1, 850, 1300, 2700, 1, .03},    {'i', 1, 320, 2300, 3100, 1, .02},
    {'u', 1, 370, 1200, 2400, 1, .02},    {'e', 1, 520, 1950, 2700, 1, .02},
    {'o', 1, 500, 880, 2600, 1, .02},     {'n', .4, 280, 1500, 2500, .4, 0},
    {'m', .4, 250, 1000, 2200, .35, 0},   {'y', .3, 300, 2200, 3000, .8, .02},
    {'w', .3, 320, 750, 2300, .8, .02},   {'r', .25, 400, 1500, 2400, .5, .05},
    {'k', .3, 600, 1900, 2800, .02, .3},  {'t', .3, 400, 1800, 3600, .02, .35},
    {'h', .35, 700, 1500, 2700, .15, .4}, {'s', .4, 500, 3800, 5200, .02, .5},
};

class Mouth {
public:
    // `say` must have at least one letter and outlive the mouth, which keeps only a view.
    Mouth(std::string_view say, float size) : say_(say), size_(size), now_(Of(say[0])) {
        for (char letter : say) whole_ += Of(letter).share;
    }
    void Move(float t) { // 0 .. 1 through the word
        std::size_t i = 0;
        // Finds the letter by using up the shares. In "ka" they are .3 and 1, so the k gives way
        // to the a after .3 / 1.3, or 23 percent, of the time. Beyond the end the last letter
        // stays.
        for (float left = t * whole_ - Of(say_[0]).share; left > 0 && i + 1 < say_.size();
             left -= Of(say_[i]).share)
            ++i;
        // Each call goes 3 percent of the way to the letter, so the speed hangs on one call a
        // block: at 1 ms a block, about two thirds of the way in 33 ms.
        for (auto part : {&Letter::f1, &Letter::f2, &Letter::f3, &Letter::voice, &Letter::breath})
            now_.*part += .03f * (Of(say_[i]).*part - now_.*part);
        tones_[0].Tune(now_.f1 * size_, 3);
        tones_[1].Tune(now_.f2 * size_, 8);
        tones_[2].Tune(now_.f3 * size_, 9);
    }
    float operator()(float x) {
        x = x * now_.voice + random_() * now_.breath;
        return tones_[0](x).band + .5f * tones_[1](x).band + .3f * tones_[2](x).band;
    }

private:
    static const Letter& Of(char name) {
        // The search stops before the last row, so an unknown letter gets that row, the s, and
        // there is always something to return.
        return *std::find_if(std::begin(kLetters), std::end(kLetters) - 1,
                             [=](auto& letter) { return letter.name == name; });
    }
    std::string_view say_;
    float size_, whole_ = 0;
    Letter now_;
    std::array<Filter, 3> tones_;
    Random random_;
};

struct Power {
    float loudest = 0, mean = 0; // the loudest tenth of a second, the whole
};

Power Heard(const Samples& samples) {
    // The ear hears little of the lowest tones and more of the higher ones.
    Filter rumble, presence;
    rumble.Tune(60, .7f);
    presence.Tune(1500, .7f);
    constexpr std::size_t kHalf = kRate / 20;
    Power power;
    float sum = 0, before = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float low = rumble(samples[i]).high, x = low + .58f * presence(low).high;
        sum += x * x;
        if (i % kHalf == kHalf - 1 || i + 1 == samples.size()) {
            // Two neighbouring halves make a tenth of a second, moved on by half of it. The
            // divisor is fixed, so a click of 800 samples is spread over 3200 and counts a quarter
            // of its own power.
            power.loudest = std::max(power.loudest, (before + sum) / (2 * kHalf));
            power.mean += sum / samples.size();
            before = std::exchange(sum, 0);
        }
    }
    return power;
}

} // namespace

void Play(const Layer& l, Samples& out, float pitch, float seconds, bool loop) {
    const bool endless = loop && l.sec <= 0;
    // Whole loop, own length, length of the note, in this order.
    const float length = endless ? float(out.size()) / kRate : l.sec > 0 ? l.sec : seconds;
    const int count = int(length * kRate);
    const int ring = loop ? kRate / 10 : 0; // in a loop the filter rings on into the start
    std::size_t place = std::size_t(l.at * kRate);
    // Only ever grows, so the layers already in the buffer stay. A loop keeps its size, and `at`
    // must lie inside it.
    if (!loop) out.resize(std::max(out.size(), place + count));

    // A loop has full turns only.
    const auto whole = [&](float hz) { return endless ? std::round(hz * length) / length : hz; };
    const auto sway = [&](Wobble wobble, float t) {
        // The sway is rounded too: 1.3 turns a second in a loop of 2 s become 3 turns, 1.5 a
        // second.
        return wobble.depth * std::sin(2 * kPi * whole(wobble.hz) * t);
    };
    // Tremolo moves the level between 1 - depth and 1, never above. With fall 4, half the time
    // leaves .5 to the fourth, about .06. An endless layer has neither rise nor fall, as either
    // would be heard at each return.
    const auto level = [&](float t) {
        const float left = std::max(0.f, length - t),
                    swell = l.level * (1 - l.tremolo.depth / 2 + sway(l.tremolo, t) / 2);
        return endless ? swell
                       : swell * std::min({1.f, t / l.rise, left / l.rise}) *
                             std::pow(left / length, l.fall);
    };
    // One filter at most: low goes before band, band before high. The choice of output below must
    // keep to the same order.
    const Glide& corner = l.low.from ? l.low : l.band.from ? l.band : l.high;

    Oscillator source(l.shape, pitch * l.hz.from, length);
    Mouth mouth(l.say, l.mouth);
    Filter filter;
    float loud = level(0);
    for (int i = 0; i < count + ring; i += kBlock) {
        const float now = float(i) / kRate, t = float(i) / count;
        const float step = whole(pitch * At(l.hz, t)) * (1 + sway(l.vibrato, now)) / kRate;
        // Runs straight to the level at the start of the next block, since a jump there would
        // click. A rise of .002 s is two blocks: 0, .5, 1.
        const float slope = (level(now + float(kBlock) / kRate) - loud) / kBlock;
        if (l.shape == Voice)
            mouth.Move(t);
        else if (corner.from)
            filter.Tune(At(corner, t), l.sharp);
        for (int j = i; j < std::min(i + kBlock, count + ring); ++j) {
            // Past `count` the source is silent and only the filter still sounds. In an endless
            // layer this falls on the first samples, which were made with an empty filter.
            float x = j < count ? source(step) : 0;
            if (l.shape == Voice) {
                x = mouth(x);
            } else if (corner.from) {
                const auto bands = filter(x);
                x = l.low.from ? bands.low : l.band.from ? bands.band : bands.high;
            }
            out[place] += x * loud;
            loud += slope;
            if (++place == out.size()) place = 0;
        }
    }
}

void Hall(Samples& left, Samples& right, float amount, bool loop) {
    std::array<Samples, 4> walls{Samples(1031), Samples(1327), Samples(1523),
                                 Samples(1871)}; // each answers the others
    std::array<std::size_t, 4> at{};
    std::array<float, 4> back{};
    float boom = 0; // low tones stay out of it
    // A loop goes on for up to two seconds, or one more lap if it is shorter, to lay its echoes
    // over the start. Otherwise echoes past the end are lost, so the caller has to leave room.
    const std::size_t size = left.size(),
                      end = size + (loop ? std::min(size, std::size_t(2 * kRate)) : 0);
    for (std::size_t i = 0, place = 0; i < end; ++i) {
        for (int w = 0; w < 4; ++w)
            back[w] += .45f * (walls[w][at[w]] - back[w]); // the walls swallow high tones
        // Read before the echoes are added at the same place, and 0 in the second lap, so that
        // echoes do not enter the walls as new sound.
        const float in = i < size ? .3f * (left[i] + right[i]) : 0,
                    half = (back[0] + back[1] + back[2] + back[3]) / 2;
        boom += .04f * (in - boom);
        for (int w = 0; w < 4; ++w) {
            // Taking off half the sum mixes the four walls without changing their energy. The .78
            // therefore makes the echoes die away; at 1 or more they could go on or grow.
            walls[w][at[w]] = in - boom + .78f * (back[w] - half);
            at[w] = at[w] + 1 < walls[w].size() ? at[w] + 1 : 0;
        }
        left[place] += amount * (back[0] - back[2]);
        right[place] += amount * (back[1] - back[3]);
        if (++place == size) place = 0;
    }
}

void Brighten(Samples& samples, float by) {
    Filter filter;
    filter.Tune(3000, .7f);
    // At 1 nothing changes, 1.5 adds half of the high part again, 0 takes it out.
    for (float& x : samples) x += (by - 1) * filter(x).high;
}

float GainTo(float loudness, const Samples& left, const Samples& right) {
    const float power = right.empty() ? Heard(left).loudest : Heard(left).mean + Heard(right).mean;
    // For -16 dB and a power of .01 the gain is .158 / .1 = 1.58. The small addend keeps it finite
    // for silence.
    return std::pow(10.f, loudness / 20) / std::sqrt(power + 1e-9f);
}

Clip Finish(const Samples& left, const Samples& right, float gain, bool loop) {
    const bool stereo = !right.empty();
    const auto whole = [=](float x) {
        x *= gain;
        // Up to .6 a sample stays as it is; above, it bends towards .9 and never passes it, so .9
        // becomes .83 and nothing overflows the 16 bits.
        const float over = std::abs(x) - .6f;
        return std::int16_t(32767 *
                            (over > 0 ? std::copysign(.6f + .3f * std::tanh(over / .3f), x) : x));
    };
    Clip clip{stereo ? 2 : 1, loop, {}};
    clip.pcm.reserve(left.size() * clip.channels);
    for (std::size_t i = 0; i < left.size(); ++i) {
        clip.pcm.push_back(whole(left[i]));
        if (stereo) clip.pcm.push_back(whole(right[i]));
    }
    // Nobody hears the last of it, and the source is free sooner.
    while (!loop && clip.pcm.size() > 1 && std::abs(clip.pcm.back()) < 33) clip.pcm.pop_back();
    return clip;
}

} // namespace sound
