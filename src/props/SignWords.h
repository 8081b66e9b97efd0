// Words that the player has typed, standing in the air, with a dark rim if that is wanted. They can
// be read from both sides.
#pragma once

#include "engine/objects/Object.h"

class SignWords : public ComponentOf<SignWords> {
public:
    static constexpr size_t kMost = 60;     // letters
    static constexpr float kScale = 0.001f; // of the prop, as it comes

    const std::string& Text() const { return text_; }
    bool HasOutline() const { return hasOutline_; }
    void Write(const std::string& text, bool hasOutline);
    void SetColor(Vec4 color);

    void Created() override;
    void Frame() override;
    void LateFrame() override;

private:
    void Draw();

    std::string text_ = "Text";
    bool hasOutline_ = false, isStale_ = true;
    Vec4 color_{1, 1, 1, 1};
};
