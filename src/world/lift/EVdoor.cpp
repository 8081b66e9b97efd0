#include "world/lift/EVdoor.h"

#include "conversation/SentakuManager.h"
#include "core/SystemManager.h"
#include "persistence/texts/Localize.h"
#include "world/lift/EV.h"

void EVdoor::EVcall() { ev->GotoStart(*this); }

bool EVdoor::CanAct(const Object&) const { return !ev->IsAtOrComingTo(*this); }

void EVdoor::Act(Object&) {
    Ref(SentakuManager::Instance())->On(Sentaku::EVcall, *this, &EVdoor::TakeAnswer);
    System().choices->ShowSentakusi(Localize::FindKey("エレベーターに乗る"),
                                    {Localize::FindKey("确认"), Localize::FindKey("取消")}, nullptr,
                                    nullptr, Sentaku::EVcall);
}

void EVdoor::TakeAnswer(int answer) {
    if (answer == 1) EVcall();
}
