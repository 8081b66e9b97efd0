#include "conversation/ChatLongSetting.h"

#include "core/SystemManager.h"
#include "core/choices/Choices.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/trophies/TrophyManager.h"
#include "persistence/texts/Localize.h"

namespace {

using enum Trophy::ID;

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

bool AskForBrushes(const Object& owner, TrophyManager& won) {
    if (won.MissionClear(FindZeruvDuru)) {
        CanvasSerihuLongManager::Instance()->Show(Localize::FindName("Zozar Aviv"),
                                                  Localize::FindChat("你找到了我!恭喜你."), false);
        return true;
    }
    if (won.MissionCheck(ScrubCollect) || won.ScrubCollectRunning) return false;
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
