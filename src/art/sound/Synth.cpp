#include "art/sound/Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace sound {
namespace {

constexpr int Block = 32; // samples between two looks at pitch, level and filter
constexpr float Pi = 3.14159265f;

float At(Glide glide, float t) {
    return glide.to > 0 ? glide.from * std::pow(glide.to / glide.from, t) : glide.from;
}

struct Random {
    std::uint32_t state = 1;
    float operator()() {
        return std::int32_t(state = state * 1664525u + 1013904223u) * 0x1p-31f;
    } // -1 .. 1
};

struct Filter { // a state-variable filter: it stays calm while its corner moves
    float k = 1, a1 = 0, a2 = 0, a3 = 0, s1 = 0, s2 = 0;

    void Tune(float hz, float sharp) {
        const float g = std::tan(Pi * std::min(hz / Rate, .48f));
        k = 1 / sharp;
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }
    struct Bands {
        float low, band, high;
    };
    Bands operator()(float x) {
        const float v = x - s2, band = a1 * s1 + a2 * v, low = s2 + a2 * s1 + a3 * v;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
        return {low, k * band, x - k * band - low};
    }
};

class PluckedString { // a pulse that runs round in a ring and loses a little each time, high tones
                      // most
public:
    void Pull(float hz, float seconds) {
        _keep = std::pow(.001f, 1 / (hz * seconds));
        const float period = Rate / hz;
        _ring.resize(std::max(2, int(period - .8f)));
        const float rest =
            period - .5f - _ring.size(); // the ring is a whole number of samples; this tunes it
        _tune = (1 - rest) / (1 + rest);
        const std::size_t pulled = _ring.size() / 5 + 1; // a fifth of the string is pulled up
        for (std::size_t i = 0; i < _ring.size(); ++i)
            _ring[i] = i < pulled ? 1.f : -float(pulled) / (_ring.size() - pulled);
    }
    float operator()() {
        float& place = _ring[_at];
        _at = _at + 1 < _ring.size() ? _at + 1 : 0;
        const float now = place, soft = _keep * .5f * (now + std::exchange(_last, now));
        _tuned = _tune * (soft - _tuned) + std::exchange(_soft, soft);
        place = _tuned;
        return now;
    }

private:
    Samples _ring;
    std::size_t _at = 0;
    float _keep = 0, _tune = 0, _last = 0, _soft = 0, _tuned = 0;
};

class Oscillator {
public:
    Oscillator(Shape shape, float hz, float seconds) : _shape(shape) {
        if (shape == String) _string.Pull(hz, seconds);
    }

    float operator()(float step) // the share of a turn since the last sample
    {
        _phase += step;
        if (_phase >= 1) _phase -= 1;
        switch (_shape) {
        case Sine:
            return SineOf(_phase);
        case Triangle:
            return 1 - 4 * std::abs(_phase - .5f);
        case Voice:
        case Saw:
            return SawOf(_phase, step);
        case Pulse:
            return SawOf(_phase, step) - SawOf(_phase < .5f ? _phase + .5f : _phase - .5f, step);
        case Noise:
            return _random();
        case Crackle:
            return std::abs(_random()) < step ? 4 * _random() : 0;
        case String:
            return _string();
        }
        return 0;
    }

private:
    static float SineOf(float phase) {
        const float x = 2 * phase - 1, y = 4 * x * (std::abs(x) - 1);
        return y * (.775f + .225f * std::abs(y));
    }
    static float SawOf(float phase,
                       float step) // its jump is rounded off, or high notes would whistle
    {
        const float x = phase < step ? phase / step : (phase - 1) / step;
        const float jump = phase < step ? 2 * x - x * x - 1 : x > -1 ? x * x + 2 * x + 1 : 0;
        return 2 * phase - 1 - jump;
    }

    Shape _shape;
    float _phase = 0;
    Random _random;
    PluckedString _string;
};

struct Letter {
    char name;
    float share;      // of the time, against the other letters
    float f1, f2, f3; // the resonances of the mouth, Hz
    float voice, breath;
};
constexpr Letter Letters[] = {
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
    Mouth(std::string_view say, float size) : _say(say), _size(size), _now(Of(say[0])) {
        for (char letter : say) _whole += Of(letter).share;
    }
    void Move(float t) // 0 .. 1 through the word
    {
        std::size_t i = 0;
        for (float left = t * _whole - Of(_say[0]).share; left > 0 && i + 1 < _say.size();
             left -= Of(_say[i]).share)
            ++i;
        for (auto part : {&Letter::f1, &Letter::f2, &Letter::f3, &Letter::voice, &Letter::breath})
            _now.*part += .03f * (Of(_say[i]).*part - _now.*part);
        _tones[0].Tune(_now.f1 * _size, 3);
        _tones[1].Tune(_now.f2 * _size, 8);
        _tones[2].Tune(_now.f3 * _size, 9);
    }
    float operator()(float x) {
        x = x * _now.voice + _random() * _now.breath;
        return _tones[0](x).band + .5f * _tones[1](x).band + .3f * _tones[2](x).band;
    }

private:
    static const Letter& Of(char name) {
        return *std::find_if(std::begin(Letters), std::end(Letters) - 1,
                             [=](auto& letter) { return letter.name == name; });
    }
    std::string_view _say;
    float _size, _whole = 0;
    Letter _now;
    std::array<Filter, 3> _tones;
    Random _random;
};

struct Power {
    float loudest = 0, mean = 0; // the loudest tenth of a second, the whole
};

Power Heard(const Samples& samples) {
    Filter rumble, presence; // the ear hears little of the lowest tones and more of the higher ones
    rumble.Tune(60, .7f);
    presence.Tune(1500, .7f);
    constexpr std::size_t Half = Rate / 20;
    Power power;
    float sum = 0, before = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float low = rumble(samples[i]).high, x = low + .58f * presence(low).high;
        sum += x * x;
        if (i % Half == Half - 1 || i + 1 == samples.size()) {
            power.loudest = std::max(power.loudest, (before + sum) / (2 * Half));
            power.mean += sum / samples.size();
            before = std::exchange(sum, 0);
        }
    }
    return power;
}

} // namespace

void Play(const Layer& l, Samples& out, float pitch, float seconds, bool loop) {
    const bool endless = loop && l.sec <= 0;
    const float length = endless ? float(out.size()) / Rate : l.sec > 0 ? l.sec : seconds;
    const int count = int(length * Rate),
              ring = loop ? Rate / 10 : 0; // in a loop the filter rings on into the start
    std::size_t place = std::size_t(l.at * Rate);
    if (!loop) out.resize(std::max(out.size(), place + count));

    const auto whole = [&](float hz) {
        return endless ? std::round(hz * length) / length : hz;
    }; // a loop has full turns only
    const auto sway = [&](Wobble wobble, float t) {
        return wobble.depth * std::sin(2 * Pi * whole(wobble.hz) * t);
    };
    const auto level = [&](float t) {
        const float left = std::max(0.f, length - t),
                    swell = l.level * (1 - l.tremolo.depth / 2 + sway(l.tremolo, t) / 2);
        return endless ? swell
                       : swell * std::min({1.f, t / l.rise, left / l.rise}) *
                             std::pow(left / length, l.fall);
    };
    const Glide& corner = l.low.from ? l.low : l.band.from ? l.band : l.high;

    Oscillator source(l.shape, pitch * l.hz.from, length);
    Mouth mouth(l.say, l.mouth);
    Filter filter;
    float loud = level(0);
    for (int i = 0; i < count + ring; i += Block) {
        const float now = float(i) / Rate, t = float(i) / count;
        const float step = whole(pitch * At(l.hz, t)) * (1 + sway(l.vibrato, now)) / Rate;
        const float slope = (level(now + float(Block) / Rate) - loud) / Block;
        if (l.shape == Voice)
            mouth.Move(t);
        else if (corner.from)
            filter.Tune(At(corner, t), l.sharp);
        for (int j = i; j < std::min(i + Block, count + ring); ++j) {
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
    const std::size_t size = left.size(),
                      end = size + (loop ? std::min(size, std::size_t(2 * Rate)) : 0);
    for (std::size_t i = 0, place = 0; i < end; ++i) {
        for (int w = 0; w < 4; ++w)
            back[w] += .45f * (walls[w][at[w]] - back[w]); // the walls swallow high tones
        const float in = i < size ? .3f * (left[i] + right[i]) : 0,
                    half = (back[0] + back[1] + back[2] + back[3]) / 2;
        boom += .04f * (in - boom);
        for (int w = 0; w < 4; ++w) {
            walls[w][at[w]] = in - boom + .78f * (back[w] - half);
            at[w] = at[w] + 1 < walls[w].size() ? at[w] + 1 : 0;
        }
        left[place] += amount * (back[0] - back[2]);
        right[place] += amount * (back[1] - back[3]);
        if (++place == size) place = 0;
    }
}

Clip Finish(const Samples& left, const Samples& right, float loudness, bool loop) {
    const bool stereo = !right.empty();
    const float power = stereo ? Heard(left).mean + Heard(right).mean : Heard(left).loudest;
    const float gain = std::pow(10.f, loudness / 20) / std::sqrt(power + 1e-9f);
    const auto whole = [=](float x) {
        x *= gain;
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
    while (!loop && clip.pcm.size() > 1 &&
           std::abs(clip.pcm.back()) < 33) // nobody hears it, and the source is free sooner
        clip.pcm.pop_back();
    return clip;
}

} // namespace sound
