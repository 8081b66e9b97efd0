/*
 * Settles the matters of characters told apart by their names: a game of tag, a course to ride and
 * lost brushes. Chat picks the matter and reports whether it has taken over the talk. Questions go
 * through ShowSentakusi, so a game or search begins later, in the method tied to the answer.
 * Progress is kept by the managers and trophies, not here, so each talk asks them afresh.
 */
#include "conversation/ChatLongSetting.h"

#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "core/trophies/TrophyManager.h"
#include "events/field/SyogaibutuManager.h"
#include "events/scrubs/ScrubManager.h"
#include "events/tag/KinkaiManager.h"
#include "persistence/texts/Localize.h"
#include "props/items/Present.h"

namespace {

using enum Trophy::ID;

constexpr const char *kTagHost = "_Oni(TPC(Green", *kCoach = "_Segway_", *kBrushOwner = "Zeruv";
constexpr int kReward = 10'000; // yen
constexpr const char *kReminder = "Talk to me when you got them all.",
                     *kFoundAll = "わあ、ぜんぶ見つけたね！またあそぼ！";

// Called while the search is on. Until ClearCheck says yes it returns false, which leaves room for
// other talk; then the greeting is replaced and the reward paid.
bool ThankForBrushes(Object& owner) {
    ScrubManager& brushes = *Ref(ScrubManager::Instance());
    if (!brushes.ClearCheck()) return false;
    Object& player = *System().m_Character;
    owner.Get<ChatEvent>()->str_Aisatu = "你好.";
    Talker::Of(owner).Answer(player, Localize::FindChat("ありがとう。これはお礼だよ。"));
    Present::HoldOut(owner, player, PropType::MoneyObj);
    System().MoneyAddPay(kReward, true, &player);
    return true;
}

} // namespace

// A plain search for part of the name, case included: the brackets in kTagHost have no special
// meaning.
bool ChatLongSetting::IsCalled(const char* word) const {
    return object->name.find(word) != std::string::npos;
}

bool ChatLongSetting::Chat() {
    // AskToPlayTag and AskForBrushes use the TrophyManager without asking again whether it exists.
    if (!TrophyManager::Instance()) return false;
    if (IsCalled(kTagHost)) return TalkOfTag(), true;
    if (IsCalled(kCoach)) return AskToRide();
    return IsCalled(kBrushOwner) && AskForBrushes();
}

bool ChatLongSetting::Invites() const {
    const auto* tag = KinkaiManager::Instance();
    const auto* course = SyogaibutuManager::Instance();
    const auto* won = TrophyManager::Instance();
    if (IsCalled(kTagHost)) return !tag || !tag->IsRunning();
    if (IsCalled(kCoach)) return !course || !course->isOn;
    return !won || !won->MissionCheck(ScrubCollect);
}

void ChatLongSetting::TalkOfTag() {
    KinkaiManager* tag = KinkaiManager::Instance();
    if (!tag) return Decline();
    if (!tag->IsRunning()) return AskToPlayTag();
    const Object& player = *System().m_Character;
    Talker::Of(*object).Answer(player,
                               Localize::FindChat(tag->ClearCheck() ? kFoundAll : kReminder));
}

// A level opens the next one.
void ChatLongSetting::AskToPlayTag() {
    // The place in the list plus one is the level handed to PlayTag, so the entries have to stay
    // in order without gaps: with nothing won, OK gives 1; with levels 1 and 2 won, the third
    // entry gives 3.
    const TrophyManager& won = *TrophyManager::Instance();
    std::vector<const char*> levels = {"OK"};
    if (won.MissionCheck(OnigokoLV1)) levels = {"Level 1", "Level 2"};
    if (won.MissionCheck(OnigokoLV2)) levels.push_back("Level 3");
    std::vector<Answer<ChatLongSetting>> answers;
    for (size_t i = 0; i < levels.size(); ++i)
        answers.push_back({levels[i], &ChatLongSetting::PlayTag, int(i) + 1});
    ShowSentakusi(*this, Localize::FindChat("让我们玩\"捉迷藏\"吧!!"), answers);
}

void ChatLongSetting::PlayTag(int level) {
    // Another mission is ended before the level is handed over, so that tag is not agreed on
    // beside it.
    if (Mission* other = Mission::Current()) other->End();
    KinkaiManager::Instance()->Agreed = level;
    Talker::Of(*object).Answer(*System().m_Character, Localize::FindChat(kReminder));
}

bool ChatLongSetting::AskToRide() {
    auto* course = SyogaibutuManager::Instance();
    if (!course || course->isOn || !course->MayBegin()) return false;
    // Yes calls the course itself, not this component; no carries no call.
    ShowSentakusi(*course, Localize::FindChat("コース、挑戦してみる？"),
                  {{"はい", &SyogaibutuManager::GameStart}, {"いいえ"}});
    return true;
}

void ChatLongSetting::Decline() {
    Talker::Of(*object).Answer(*System().m_Character,
                               Localize::FindChat("ごめんね、今日はお休みなんだ。"));
}

bool ChatLongSetting::AskForBrushes() {
    TrophyManager& won = *TrophyManager::Instance();
    // If this reports true, being found is the whole talk, and the brushes have to wait for
    // another. Further down, ScrubCollect is tested before the running search, so that once it is
    // won, other talk can follow.
    if (won.MissionClear(FindZeruvDuru)) {
        CanvasSerihuLongManager::Instance()->Show(Localize::FindName("Zozar Aviv"),
                                                  Localize::FindChat("你找到了我!恭喜你."), false);
        return true;
    }
    if (won.MissionCheck(ScrubCollect)) return false;
    if (won.ScrubCollectRunning) return ThankForBrushes(*object);
    if (auto* message = CanvasTrophyMessageManager::Instance()) message->Hide();
    ShowSentakusi(*this, Localize::FindChat("我的小刷子不见了"),
                  {{"OK", &ChatLongSetting::LetBrushesBeSought}});
    return true;
}

void ChatLongSetting::LetBrushesBeSought() {
    // Whether there is a ScrubManager is found out after the OK, unlike with tag, which declines
    // before it asks.
    if (auto* brushes = ScrubManager::Instance())
        brushes->BeginFor(*object->Get<ChatEvent>());
    else
        Decline();
}
