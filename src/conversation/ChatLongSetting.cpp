#include "conversation/ChatLongSetting.h"

#include "conversation/SentakuManager.h"
#include "core/SystemManager.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/trophies/TrophyManager.h"
#include "persistence/texts/Localize.h"

namespace {

using enum Trophy::ID;

// Only where somebody takes the answer.
bool Offer(const Object& who, Sentaku kind, const char* title,
           const std::vector<std::string>& answers) {
    if (!SentakuManager::Instance()->IsHandled(kind)) return false;
    System().choices->ShowSentakusi(Localize::FindChat(title), answers, &const_cast<Object&>(who),
                                    nullptr, kind);
    return true;
}

bool AskToPlayTag(const Object& host, const TrophyManager& won) {
    std::vector<std::string> levels = {"OK"};
    if (won.MissionCheck(OnigokoLV1)) levels = {"Level 1", "Level 2"};
    if (won.MissionCheck(OnigokoLV2)) levels = {"Level 1", "Level 2", "Level 3"};
    return Offer(host, Sentaku::Onigoko, "让我们玩\"捉迷藏\"吧!!", levels);
}

bool AskForBrushes(const Object& owner, TrophyManager& won) {
    if (won.MissionClear(FindZeruvDuru)) {
        CanvasSerihuLongManager::Instance()->Show(Localize::FindName("Zozar Aviv"),
                                                  Localize::FindChat("你找到了我!恭喜你."), false);
        return true;
    }
    if (won.MissionCheck(ScrubCollect) || won.ScrubCollectRunning) return false;
    return Offer(owner, Sentaku::ZeruvDuruScrubCollect, "我的小刷子不见了", {"OK"});
}

} // namespace

bool ChatLongSetting::Chat() const {
    auto* trophies = TrophyManager::Instance();
    if (!trophies) return false;
    const auto isCalled = [&](const char* word) {
        return object->name.find(word) != std::string::npos;
    };
    if (isCalled("_Oni(TPC(Green")) return AskToPlayTag(*object, *trophies);
    return isCalled("Zeruv") && AskForBrushes(*object, *trophies);
}
