// Tells for a moment that a trophy has been won. Several are told one after the other.
#pragma once

#include "core/hud/HudCanvas.h"

#include <deque>

class CanvasTrophyMessageManager : public HudCanvas<CanvasTrophyMessageManager> {
public:
    std::string textMes;

    void Show(const std::string& mes, float time);
    void Hide(); // also those that wait

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;
    void ShowNext();

    struct Message {
        std::string text;
        float time = 0; // seconds
    };
    std::deque<Message> waiting_;
    Ref<ui::Widget> room_;
    Ref<ui::Text> words_;
};
