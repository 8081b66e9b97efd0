// What people say, over their heads.
#pragma once

#include "core/messages/ChatHP_UI.h"

#include <array>

class Bubbles : public ComponentOf<Bubbles> {
public:
    static constexpr size_t kCount = 10;
    static const std::vector<NamedCall> kCalls;
    std::array<ChatHP_UI, kCount> chatUI;

    // Seen while the player is within the distance. Without an anchor it is over the head.
    void ChatNewText(Object* chara, const std::string& mes, float offsetY = 0.22f,
                     float distance = 4, float ChatVisibleTime = 5, Object* Ctrm = nullptr);
    // The same for whatever is nobody of the town, and has a life to show.
    void Show(Object& speaker, const std::string& name, const std::string& mes, float offsetY,
              float distance, float seconds, Object* anchor);
    size_t Heard() const; // how many the player hears now
    bool IsHeard(const Object& speaker) const;
    bool IsSaid(const std::string& words) const; // by anybody whom the player hears now
    std::string Subtitle() const; // just said by those near who are not in the picture; or empty

    void LateFrame() override;

private:
    ChatHP_UI& BubbleFor(const Object& speaker);
    void MakeRoom();
    void Clear();
};
