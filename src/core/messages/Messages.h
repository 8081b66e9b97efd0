// What the player is told in passing. Texts come in the player's language.
#pragma once

#include "engine/objects/Object.h"

#include <deque>

class Messages : public ComponentOf<Messages> {
public:
    static const std::vector<NamedCall> kCalls;

    // The box with the latest lines, also those of earlier times. While a menu is open, the last
    // one is held back.
    std::deque<std::string> messtr; // oldest first
    float mesTime = 0;              // that it stays
    bool isBoxCovered = false;      // by a window: its time stands still
    void MessageAdd(const std::string& str, float addTime);
    void MessageTimePlus(float mtime) { mesTime += mtime; }
    void MessageClose() { mesTime = 0; }
    void MessageAddAfterSet(const std::string& str) { messtrAfter_ = str; }
    const std::string& HeldBack() const { return messtrAfter_; }
    void ShowHeldBack(); // once the menu is closed

    // The mark that the game is busy.
    float mesProcessTime = 0; // that it stays
    void ShowNowLoading() { mesProcessTime = 0.1f; }

    void ItemGetMessageShow(const std::string& str);

    void ForgetWords(); // they were for whom the player no longer is, or hours ago
    void JimakuNewText(const std::string& mes, float vtime);
    const std::string& Subtitle() const { return subtitle_; } // empty: none

    // One after the other, and longer ones for longer, while nothing covers them. It may wait for
    // as long as it is true: for so many seconds of the clock.
    static constexpr double kNews = 3600, kForGood = 1e9;
    void ShowEventNotice(const std::string& str, double trueFor = kNews);
    void TakeBack(const std::string& notice); // it is no longer true
    bool isNoticeCovered = false;             // by a window: its time stands still
    std::string Notice() const { return IsPressed() ? Orders() : notice_; } // empty: none

    // What the player needs to know for as long as somebody goes on saying it, in the place of the
    // notices, while there are none.
    void Remind(const std::string& str);
    const std::string& Reminder() const { return reminder_; } // empty: none

    // What the mission that runs wants, line by line by its key, for the player may change the
    // language meanwhile; what is no key stands as it is, such as how it has ended. The menu has
    // it, and if it is pressing, all notices wait behind it.
    void GiveOrders(const std::string& lines, bool isPressing = true);
    void EndOrders() { GiveOrders({}); }
    std::string Orders() const;
    bool IsPressed() const { return isPressing_ && !orders_.empty(); }

    void Advance();

private:
    struct Waiting {
        std::string notice;
        double until; // second of all days
    };

    void JimakuHideInvoke() { subtitle_.clear(); }
    void ShowWaitingNotice();
    void MinutesPass();
    void ShowNextNotice(); // or none

    std::string messtrAfter_, subtitle_, notice_, orders_, reminder_;
    float noticeLeft_ = 0;    // seconds
    float reminded_ = 0;      // for so many seconds more
    bool isPressing_ = false; // the orders
    std::deque<Waiting> waitingNotices_;
};
