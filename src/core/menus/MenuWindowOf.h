// A window that the menu leads to. Whoever shows it says where going back leads.
#pragma once

#include "core/canvas/CanvasOf.h"
#include "core/canvas/Windows.h"

template <class T> class MenuWindowOf : public CanvasOf<T> {
public:
    void Show(Action onBack) {
        onBack_ = std::move(onBack);
        this->Open();
    }

protected:
    Action GoBack() {
        return [this] { onBack_(); };
    }

private:
    Action onBack_;
};
