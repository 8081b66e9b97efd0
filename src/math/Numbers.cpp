/*
 * Writes floats as short texts and rounds them to decimals; the texts do not depend on the
 * system's locale.
 */
#include "math/Numbers.h"

#include <cmath>

std::string TextOf(float number) {
    // Room for the longest fixed texts: tiny numbers need close to 50 characters.
    char text[64];
    const float size = std::abs(number);
    // Outside this range the general format would switch to an exponent.
    const bool isCommon = size >= 1e-4f && size < 1e7f;
    char* const end =
        isCommon ? std::to_chars(text, std::end(text), number, std::chars_format::general, 7).ptr
                 // Adding 0 takes the sign off a 0; nobody wants to read 1e+07.
                 : std::to_chars(text, std::end(text), number + 0.f, std::chars_format::fixed).ptr;
    return {text, end};
}

float Rounded(float number, int decimals) {
    const float scale = std::pow(10.f, float(decimals));
    return std::nearbyint(number * scale) / scale;
}
