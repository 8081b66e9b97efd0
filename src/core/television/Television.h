// The town's own channel: short looks at its shops, one after the other. It films only while a
// screen shows it. Where there is no town, as in the creator, the keepers only speak.
#pragma once

#include "core/Manager.h"
#include "core/television/Programme.h"
#include "engine/render/TextureData.h"

class Television : public ManagerOf<Television> {
public:
    static constexpr float kLook = 6; // real seconds

    const Programme& Now() const { return Programmes()[now_]; }
    float Seconds() const { return seconds_; }          // that this look has lasted
    std::shared_ptr<const TextureData> Picture() const; // none without a town
    void Watch() { isWatched_ = true; }                 // in each frame that shows it

    void Created() override;
    void Frame() override;

private:
    void Next();
    void Film();

    std::shared_ptr<TextureData> picture_;
    Ref<Object> eye_;
    size_t now_ = 0;
    float seconds_ = 0;
    bool isWatched_ = false, wasWatched_ = false;
};
