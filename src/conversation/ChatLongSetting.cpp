#include "conversation/ChatLongSetting.h"

#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/choices/Choices.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "core/trophies/TrophyManager.h"
#include "events/scrubs/ScrubManager.h"
#include "persistence/texts/Localize.h"

namespace {

using enum Trophy::ID;

constexpr int kReward = 10'000; // yen

void Offer(const Object& who, Sentaku kind, const char* title,
           const std::vector<std::string>& answers) {
    System().choices->ShowSentakusi(Localize::FindChat(title), answers, &const_cast<Object&>(who),
                                    nullptr, kind);
}

void AskToPlayTag(const Object& host, const TrophyManager& won) {
    std::vector<std::string> levels = {"OK"};
    if (won.MissionCheck(OnigokoLV1)) levels = {"Level 1", "Level 2"};
    if (won.MissionCheck(OnigokoLV2)) levels = {"Level 1", "Level 2", "Level 3"};
    Offer(host, Sentaku::Onigoko, "让我们玩\"捉迷藏\"吧!!", levels);
}

bool ThankForBrushes(Object& owner) {
    ScrubManager& brushes = *Ref(ScrubManager::Instance());
    if (!brushes.ClearCheck()) return false;
    Object& player = *System().m_Character;
    owner.Get<ChatEvent>()->str_Aisatu = "你好.";
    Talker::Of(owner).Answer(player, Localize::FindChat("ありがとう。これはお礼だよ。"));
    Talker::Of(owner).Gesture("Give01");
    System().MoneyAddPay(kReward, true, &player);
    brushes.ClearShowScrub();
    return true;
}

bool AskForBrushes(Object& owner, TrophyManager& won) {
    if (won.MissionClear(FindZeruvDuru)) {
        CanvasSerihuLongManager::Instance()->Show(Localize::FindName("Zozar Aviv"),
                                                  Localize::FindChat("你找到了我!恭喜你."), false);
        return true;
    }
    if (won.MissionCheck(ScrubCollect)) return false;
    if (won.ScrubCollectRunning) return ThankForBrushes(owner);
    if (auto* message = CanvasTrophyMessageManager::Instance()) message->Hide();
    Offer(owner, Sentaku::ZeruvDuruScrubCollect, "我的小刷子不见了", {"OK"});
    return true;
}

} // namespace

bool ChatLongSetting::Chat() const {
    auto* trophies = TrophyManager::Instance();
    if (!trophies) return false;
    const auto isCalled = [&](const char* word) {
        return object->name.find(word) != std::string::npos;
    };
    if (isCalled("_Oni(TPC(Green")) return AskToPlayTag(*object, *trophies), true;
    return isCalled("Zeruv") && AskForBrushes(*object, *trophies);
}
