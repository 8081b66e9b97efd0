// A long text in a window of its own. What went wrong, the player can send to the makers.
#pragma once

#include "core/canvas/CanvasOf.h"

class WebPost;

class CanvasSerihuLongManager : public CanvasOf<CanvasSerihuLongManager> {
public:
    std::string Sname, Schat; // title and text

    void Show(const std::string& Name, const std::string& txt, bool VisibleCopyButton);
    void OnSend(); // sends both; a report under way goes on when the window is closed

    void Enabled() override; // in the town time stands still meanwhile
    void Disabled() override;
    void Frame() override;

private:
    enum class Report { NotOffered, Offered, UnderWay, Failed, Sent };

    void Build(ui::Canvas& canvas) override;
    void AddSendButton(ui::Widget& buttons);

    Report report_ = Report::NotOffered;
    std::shared_ptr<WebPost> post_;
};
