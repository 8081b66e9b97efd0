// Shows the face of whom the player talks to, on the left: windows stand on the right. It lasts as
// long as one question follows the other.
#pragma once

#include "core/Manager.h"

class TalkView : public ManagerOf<TalkView> {
public:
    static constexpr int kOrder = 100; // after everybody has moved

    void Show(const Object& partner);
    static bool IsOn() { return Instance() && Instance()->IsEnabled(); }
    static const Object* Partner() { return IsOn() ? Instance()->partner_.Get() : nullptr; }

    void Created() override { SetEnabled(false); }
    void LateFrame() override;

private:
    Vec3 Lens(Vec3 face) const;

    Ref<const Object> partner_;
};
