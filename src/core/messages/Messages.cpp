/*
 * Keeps the texts of the message box, subtitles, notices, orders and reminders, and decides how
 * long each stays. Other code hands texts in, and Advance has to run regularly to count their
 * times down. Notices pass through a queue: ShowEventNotice puts them in, ShowNextNotice drops the
 * outdated ones and takes the first of the rest. Subtitles are the exception, for a delayed call
 * ends them instead of Advance.
 */
#include "core/messages/Messages.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/menus/Menus.h"
#include "core/messages/CanvasGetMessage.h"
#include "engine/Game.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <sstream>

namespace {

constexpr size_t kLines = 4;
constexpr float kLongEnough = 10, kHeldBackTime = 3, kReminded = 0.3f; // seconds

// Rare letters, those of four bytes, count twice.
int ReadingTime(std::string_view text) {
    int letters = 0;
    // Counts the bytes that begin a UTF-8 letter, not those that continue one. Twenty plain
    // letters give 20 / 5 + 2 = 6 seconds, and an empty text gives 2.
    for (const unsigned char byte : text) letters += ((byte & 0xC0) != 0x80) + (byte >= 0xF0);
    return letters / 5 + 2;
}

} // namespace

const std::vector<NamedCall> Messages::kCalls = {{"MinutesPass", &Messages::MinutesPass}};

void Messages::MessageAdd(const std::string& str, float addTime) {
    if (System().menus->IsOpen()) return MessageAddAfterSet(str);
    // A line equal to the latest is not added again, but still prolongs the box's time below.
    if (messtr.empty() || messtr.back() != str) messtr.push_back(str);
    if (messtr.size() > kLines) messtr.pop_front();
    // The limit is tested before adding: 9 seconds and 3 more make 12, while at 10 nothing is
    // added.
    if (mesTime < kLongEnough) mesTime += addTime;
}

void Messages::ShowHeldBack() {
    // The held text is emptied before the call, so if a menu is still open, MessageAdd can hold it
    // back once more.
    if (!messtrAfter_.empty()) MessageAdd(std::exchange(messtrAfter_, {}), kHeldBackTime);
}

void Messages::ItemGetMessageShow(const std::string& str) {
    if (auto* canvas = CanvasGetMessage::Instance()) canvas->Show(str);
}

void Messages::ForgetWords() {
    MessageClose();
    messtr.clear();
    Cancel(&Messages::JimakuHideInvoke);
    JimakuHideInvoke();
}

void Messages::JimakuNewText(const std::string& mes, float vtime) {
    subtitle_ = mes;
    // Otherwise the timer of the subtitle before would clear this one too early.
    Cancel(&Messages::JimakuHideInvoke);
    After(vtime, &Messages::JimakuHideInvoke);
}

void Messages::ShowEventNotice(const std::string& str, double trueFor) {
    if (!SettingManager::Chosen().EventNotice || str.empty()) return;
    waitingNotices_.push_back({str, System().clock->Now() + trueFor});
    ShowWaitingNotice();
}

void Messages::Remind(const std::string& str) {
    if (!SettingManager::Chosen().EventNotice) return;
    reminder_ = str;
    // Whoever reminds must call again within this time, or Advance clears the text.
    reminded_ = kReminded;
}

void Messages::GiveOrders(const std::string& lines, bool isPressing) {
    orders_ = lines;
    isPressing_ = isPressing;
}

std::string Messages::Orders() const {
    std::istringstream lines(orders_);
    std::string words;
    for (std::string line; std::getline(lines, line);)
        words += (words.empty() ? "" : "\n") + Localize::FindKey(line);
    return words;
}

void Messages::ShowWaitingNotice() {
    // No new notice begins while time is slowed or stopped, since its reading time runs on the
    // game's time.
    if (notice_.empty() && !IsPressed() && Game::Instance().time.Scale >= 1) ShowNextNotice();
}

void Messages::ShowNextNotice() {
    std::erase_if(waitingNotices_,
                  [now = System().clock->Now()](const Waiting& each) { return each.until < now; });
    // Under pressing orders the notice shown is dropped, but those in the queue stay for later.
    if (waitingNotices_.empty() || IsPressed()) return notice_.clear();
    notice_ = std::move(waitingNotices_.front().notice);
    waitingNotices_.pop_front();
    noticeLeft_ = float(ReadingTime(notice_));
}

void Messages::TakeBack(const std::string& notice) {
    std::erase_if(waitingNotices_, [&](const Waiting& each) { return each.notice == notice; });
    // The notice on display makes room for the next at once. An empty text must not count as a
    // match, because an empty notice_ means that none is shown.
    if (!notice.empty() && notice_ == notice) ShowNextNotice();
}

// Whatever the player has read or heard is long ago; what waits may still be true.
void Messages::MinutesPass() {
    ForgetWords();
    notice_.clear();
}

void Messages::Advance() {
    // Stopping at exactly 0 is what lets the reminder be tested with == below.
    const auto pass = [](float& left) { left = std::max(left - Game::Instance().time.Delta, 0.f); };
    pass(mesProcessTime), pass(reminded_);
    if (!isBoxCovered) pass(mesTime);
    if (reminded_ == 0) reminder_.clear();
    if (!SettingManager::Chosen().EventNotice) waitingNotices_.clear(), notice_.clear();
    if (!notice_.empty() && !isNoticeCovered) {
        noticeLeft_ -= Game::Instance().time.Delta;
        if (noticeLeft_ <= 0) ShowNextNotice();
    }
    // Picks up what could not be shown when it came, such as notices behind orders that have since
    // ended.
    ShowWaitingNotice();
}
