#include "conversation/SentakuManager.h"

#include "core/SystemManager.h"

void SentakuManager::Expect(Sentaku kind, Object* chara, Object* obj) {
    if (kind != Sentaku::None) sentaku = kind;
    if (chara) EventChara = chara;
    if (obj) EventObj = obj;
    SetEnabled(true);
}

void SentakuManager::Frame() {
    Choices& choices = *System().choices;
    if (choices.isWaitingSentaku) return;
    SetEnabled(false);
    choices.SentakuClose();
    consumers_[sentaku](std::max(choices.ChoiceSentakusi, 0));
}
