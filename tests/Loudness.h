// How loud something is to the ear, after ITU-R BS.1770, in dB below full strength.
#pragma once

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>
#include <utility>
#include <vector>

// One channel as the ear weighs it: two filters in a row.
class Ear {
public:
    explicit Ear(int rate) {
        const auto corner = [&](double hz) { return std::tan(3.14159265 * hz / rate); };
        const double k = corner(1681.97), q = 0.70718, high = std::pow(10, 4 / 20.0),
                     band = std::pow(high, 0.49967), below = 1 + k / q + k * k;
        const double l = corner(38.135), p = 0.50033, under = 1 + l / p + l * l;
        shelf_ = {(high + band * k / q + k * k) / below, 2 * (k * k - high) / below,
                  (high - band * k / q + k * k) / below, 2 * (k * k - 1) / below,
                  (1 - k / q + k * k) / below};
        rumble_ = {1, -2, 1, 2 * (l * l - 1) / under, (1 - l / p + l * l) / under};
    }
    double operator()(double x) { return rumble_(shelf_(x)); }

private:
    struct Filter {
        double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        double operator()(double x) {
            const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = std::exchange(x1, x);
            y2 = std::exchange(y1, y);
            return y;
        }
    };
    Filter shelf_{}, rumble_{};
};

inline double Decibels(double power) { return -0.691 + 10 * std::log10(power + 1e-12); }

inline double Power(std::span<const double> heard) {
    return std::inner_product(heard.begin(), heard.end(), heard.begin(), 0.0) /
           double(std::max<size_t>(heard.size(), 1));
}
