// A manager with a canvas of its own, which is open while its object is active. What it shows is
// kept in its fields or asked of the game: Build lays the widgets out anew each time it opens, and
// after a change of the language.
#pragma once

#include "core/Manager.h"
#include "engine/ui/Screen.h"
#include "persistence/texts/LocalizeUI.h"

template <class T> class CanvasOf : public ManagerOf<T> {
public:
    static T& AddTo(Object& parent) { // closed
        Object& object = parent.AddChild(T::Info().name);
        object.SetActive(false);
        object.Add<Screen>().Build = [](Screen& screen) {
            static_cast<CanvasOf*>(screen.object->Get<T>())->Build(screen.Canvas());
        };
        object.Add<LocalizeUI>();
        return object.Add<T>();
    }

    bool IsOpen() const { return this->object->IsOwnActive(); }
    void Open() {
        Refresh();
        this->object->SetActive(true);
    }
    void Close() { this->object->SetActive(false); }

protected:
    virtual void Build(ui::Canvas& canvas) = 0;
    void Refresh() { this->object->template Get<LocalizeUI>()->Refresh(); } // builds it anew
    ui::Canvas& Canvas() { return this->object->template Get<Screen>()->Canvas(); }
};
