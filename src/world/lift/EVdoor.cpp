#include "world/lift/EVdoor.h"

#include "conversation/SentakuManager.h"
#include "core/SystemManager.h"
#include "persistence/texts/Localize.h"
#include "world/doors/DoorOpen.h"
#include "world/lift/EV.h"

void EVdoor::Created() {
    DoorOutside = object->Get<DoorOpen>();
    DoorOutside->SetEnabled(false);
}

void EVdoor::EVcall() {
    ev->GotoStart(*this);
    RefreshUpDownLight(Floor == 1, Floor != 1);
}

// Not while the car is on its way here, or stands open.
bool EVdoor::CanAct(const Object&) const {
    return ev->evDoorOutside != this && !(DoorOutside->Open && ev->doorOpen->Open);
}

void EVdoor::Act(Object&) {
    Ref(SentakuManager::Instance())->On(Sentaku::EVcall, *this, &EVdoor::TakeAnswer);
    System().choices->ShowSentakusi(Localize::FindKey("エレベーターに乗る"),
                                    {Localize::FindKey("确认"), Localize::FindKey("取消")}, nullptr,
                                    nullptr, Sentaku::EVcall);
}

void EVdoor::TakeAnswer(int answer) {
    if (answer == 1) EVcall();
    if (answer == 2) DoorOutside->DoorClose();
}
