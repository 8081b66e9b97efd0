// A window that asks in its own way, such as a shop. It is open until one of its buttons answers.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "core/choices/SentakuManager.h"

template <class T> class QuestionOf : public CanvasOf<T> {
protected:
    void Ask(BoundCall<> ifClosed = {}) {
        SentakuManager::Instance()->MakeWay();
        this->Canvas().focus = {};
        this->Refresh();
        SentakuManager::Instance()->Wait(*this->object, std::move(ifClosed));
    }

    // For its buttons, and for its cross.
    template <class... P> auto Choose(void (T::*act)(P...), std::type_identity_t<P>... given) {
        return [call = Answer<T>("", act, given...).Of(static_cast<T&>(*this))] {
            SentakuManager::Instance()->OnSentakuPress(call);
        };
    }
    static void ChooseNone() { SentakuManager::Instance()->HideSentakusi(); }
};
