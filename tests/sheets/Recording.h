// What is heard while the game runs: as a file, in figures, and as a picture of its pitches.
#pragma once

#include "Loudness.h"
#include "Sheet.h"
#include "engine/audio/Speakers.h"

#include <complex>
#include <cstring>

// Gathers the sound of a running game and tells of it in three ways. Add appends samples in the
// order in which they are heard; everything else only reads them and can be called at any time and
// again. Measure weighs the sound as an ear does and averages it over windows of 0.4 s, SaveWav
// writes it with 16 bits, and SavePicture turns it into a spectrogram. A recording shorter than
// one window keeps the -70 dB of the empty figures.
class Recording {
public:
    // Has to bring whole pairs, or left and right change places from there on.
    void Add(const std::vector<float>& heard) {
        samples_.insert(samples_.end(), heard.begin(), heard.end());
    }

    struct Figures {
        double whole = -70, loudest = -70, peak = -70; // dB; the loudest 0.4 s, the highest point
    };
    Figures Measure() const {
        std::vector<double> power(samples_.size() / 2);
        for (size_t channel : {0, 1}) {
            // Every channel gets an Ear of its own, so that nothing of the left one carries over
            // into the right one.
            Ear ear(Speakers::kRate);
            for (size_t i = 0; i < power.size(); ++i) {
                const double x = ear(samples_[2 * i + channel]);
                power[i] += x * x;
            }
        }
        constexpr size_t kWindow = Speakers::kRate * 4 / 10;
        std::vector<double> windows;
        // A window starts every 0.1 s and overlaps the one before by three quarters.
        for (size_t at = 0; at + kWindow <= power.size(); at += kWindow / 4)
            windows.push_back(std::accumulate(&power[at], &power[at] + kWindow, 0.0) /
                              double(kWindow));
        // Silence does not count, nor what is much softer than the rest.
        const auto mean = [&](double from) {
            // The tiny start keeps the division below from being by zero when no window is loud
            // enough.
            double sum = 0, count = 1e-9;
            for (double each : windows)
                if (Decibels(each) > from) sum += each, ++count;
            return Decibels(sum / count);
        };
        Figures figures;
        if (windows.empty()) return figures;
        // The first mean leaves out silence and sets the bar for the second, 10 dB below it. With
        // half the windows at -20 and half at -50 the first gives about -23, the bar is -33, and
        // the result is -20.
        figures.whole = mean(mean(-70) - 10);
        figures.loudest = Decibels(*std::ranges::max_element(windows));
        figures.peak = 20 * std::log10(Highest());
        return figures;
    }

    void SaveWav(const std::string& file) const {
        // Goes to the file as it lies in memory, so order and types of the fields are the format.
        // They add up to 44 bytes without gaps, and the numbers come out right on little-endian
        // machines.
        struct {
            char riff[4] = {'R', 'I', 'F', 'F'};
            uint32_t size = 0;
            char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
            uint32_t length = 16;
            uint16_t kind = 1, channels = 2;
            uint32_t rate = Speakers::kRate, bytes = Speakers::kRate * 4;
            uint16_t step = 4, bits = 16;
            char data[4] = {'d', 'a', 't', 'a'};
            uint32_t rest = 0;
        } head;
        head.rest = uint32_t(samples_.size() * 2);
        // Counts what follows this field: the other 36 bytes of the head and the samples. 1000
        // samples make 2000 and 2036.
        head.size = head.rest + 36;
        std::ofstream out(file, std::ios::binary);
        out.write(reinterpret_cast<const char*>(&head), sizeof head);
        for (float x : samples_) {
            // Without the clamp a sample beyond 1 would not fit into 16 bits.
            const auto level = int16_t(32767 * std::clamp(x, -1.f, 1.f));
            out.write(reinterpret_cast<const char*>(&level), 2);
        }
    }

    // Time to the right, pitch upwards from 50 Hz to 16 kHz, evenly to the ear.
    void SavePicture(const std::string& file) const {
        constexpr int kWidth = 960, kHeight = 240;
        // Has to be a power of two for Transform.
        constexpr size_t kWindow = 4096;
        Tile tile(kWidth * kHeight * 4);
        // Recordings of no more than one window leave the picture empty.
        for (int x = 0; x < kWidth && samples_.size() > 2 * kWindow; ++x) {
            // Spreads the starts so that even the last window ends within the samples.
            const size_t start = (samples_.size() / 2 - kWindow) * size_t(x) / kWidth;
            std::vector<std::complex<float>> tones(kWindow);
            // Adds both channels and fades the window out at its ends, as hard edges would smear
            // over all pitches.
            for (size_t i = 0; i < kWindow; ++i)
                tones[i] = (samples_[2 * (start + i)] + samples_[2 * (start + i) + 1]) *
                           (1 - std::cos(6.2832f * float(i) / kWindow));
            Transform(tones);
            for (int y = 0; y < kHeight; ++y) {
                const auto bin = [&](int row) {
                    // Row 0 is 50 Hz, row 120 about 894 Hz and row 240 is 16 kHz.
                    const float hz = 50 * std::pow(320.f, float(row) / kHeight);
                    return size_t(hz * kWindow / Speakers::kRate);
                };
                float most = 1e-6f;
                // Includes both ends, because low rows are narrower than a bin and would otherwise
                // read nothing.
                for (size_t i = bin(y); i <= bin(y + 1); ++i)
                    most = std::max(most, std::abs(tones[i]));
                // -90 dB becomes 0, -50 dB 0.5 and -10 dB 1.
                const float share =
                    std::clamp((20 * std::log10(most / kWindow) + 90) / 80, 0.f, 1.f);
                // The tile begins at the top, but row 0 is the lowest pitch.
                uint8_t* pixel = &tile[size_t((kHeight - 1 - y) * kWidth + x) * 4];
                // Goes from black over (255, 63, 127) at one half to yellow at full strength.
                pixel[0] = uint8_t(255 * std::min(1.f, 2 * share));
                pixel[1] = uint8_t(255 * share * share);
                pixel[2] = uint8_t(255 * std::clamp(.3f + share * (1 - share) * 2 - .3f, 0.f, 1.f));
            }
        }
        SaveSheet(file, {{tile}}, kWidth, kHeight);
    }

private:
    // Also between the samples, where a speaker gets in the end.
    float Highest() const {
        constexpr int kSteps = 4, kReach = 6;
        std::array<std::array<float, 2 * kReach>, kSteps> weights;
        for (int step = 0; step < kSteps; ++step)
            for (int i = 0; i < 2 * kReach; ++i) {
                // The distance, times pi, from one of four places between two samples to the
                // samples around it. At 0 the weight is 1, as sin(x) / x cannot be divided there,
                // and it fades to 0 six samples away.
                const float x = 3.1415927f * (float(i + 1 - kReach) - float(step) / kSteps);
                weights[size_t(step)][size_t(i)] =
                    x == 0 ? 1 : std::sin(x) / x * (0.5f + 0.5f * std::cos(x / kReach));
            }
        // Keeps the logarithm in Measure finite for silence, which comes out at -120 dB.
        float highest = 1e-6f;
        for (size_t at = 0; at + 4 * kReach <= samples_.size(); ++at)
            for (const auto& weight : weights) {
                float x = 0;
                // Steps by two, so the sum stays within one channel: even starts are left, odd
                // ones right.
                for (size_t i = 0; i < weight.size(); ++i) x += weight[i] * samples_[at + 2 * i];
                highest = std::max(highest, std::abs(x));
            }
        return highest;
    }
    // A Fourier transform in place, which needs a count that is a power of two.
    static void Transform(std::vector<std::complex<float>>& x) {
        const size_t count = x.size();
        // j is i with its bits mirrored: of 8 values, 1 changes places with 4 and 3 with 6.
        for (size_t i = 1, j = 0; i < count; ++i) {
            size_t bit = count >> 1;
            for (; j & bit; bit >>= 1) j ^= bit;
            j ^= bit;
            // Swaps a pair only once, or the second time would undo the first.
            if (i < j) std::swap(x[i], x[j]);
        }
        for (size_t length = 2; length <= count; length *= 2) {
            const auto turn = std::polar(1.f, -6.2831853f / float(length));
            for (size_t i = 0; i < count; i += length) {
                std::complex<float> at = 1;
                for (size_t j = i; j < i + length / 2; ++j, at *= turn) {
                    const auto odd = x[j + length / 2] * at;
                    x[j + length / 2] = x[j] - odd;
                    x[j] += odd;
                }
            }
        }
    }

    std::vector<float> samples_; // left and right by turns
};
