// Hands the answer of a choice list to whoever knows what its kind means.
//   SentakuManager::Instance()->On(Sentaku::Danro, *this, &Fireplace::TakeAnswer);
#pragma once

#include "core/Manager.h"
#include "core/choices/Choices.h"
#include "engine/objects/BoundCall.h"

#include <map>

class SentakuManager : public ManagerOf<SentakuManager> {
public:
    Sentaku sentaku = Sentaku::None;
    Ref<Object> EventChara, EventObj; // what the question is about
    int SentakuKingaku = 0;           // yen, if the answer costs some

    // For as long as the component lives. Also 0, no answer, is told. The player has the controls
    // back by then, so it may ask the next question at once.
    template <class T> void On(Sentaku kind, T& who, void (T::*act)(int answer)) {
        consumers_[kind] = {who, act};
    }

    void Expect(Sentaku kind, Object* chara, Object* obj); // what is left out stays as it was

    void Created() override { SetEnabled(false); }
    void Frame() override;

private:
    void Decline() const; // whoever offered it cannot today

    std::map<Sentaku, BoundCall<int>> consumers_;
};
