// One speech bubble: whose it is, how long it stays, and where the player can read it.
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class ChatHP_UI {
public:
    Ref<Object> m_Character; // the speaker
    std::string NameText, ChatText;
    float ChatVisibleTime = 0; // seconds left

    void ShowUI(float offsetY, float distance, Object* target); // none: over the head
    void Advance(float seconds);

    bool IsFree() const { return !m_Character || ChatVisibleTime <= 0; }
    // The pixel that it points at. None while the speaker is too far away or out of the picture.
    std::optional<Vec2> Tip() const;
    bool IsHeard() const; // by the player
    // Just said by somebody near whose bubble cannot be seen.
    bool IsSubtitle() const;
    std::optional<float> Life() const; // 0..1; none: nothing can be taken from them
    float Age() const { return age_; }
    bool IsForLong() const { return age_ + ChatVisibleTime > kLong; }

private:
    static constexpr float kLong = 60; // seconds, that nobody needs to read

    const Object& Anchor() const;
    bool IsWithin(float metres) const; // of the player
    bool IsBehindWall() const;
    void Listen();

    Ref<Object> target_;
    float offsetY_ = 0, distance_ = 0;
    float age_ = 0;             // seconds since it was said
    bool isBehindWall_ = false; // and so not seen, and rarely heard
};
