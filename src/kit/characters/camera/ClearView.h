// Nobody stands in front of this lens: who comes too near dissolves for as long, as do open doors,
// and who hides the followed character fades. In photos each of them is whole or away.
#pragma once

#include "engine/objects/Object.h"

class Collider;
class MeshRenderer;

class ClearView : public ComponentOf<ClearView> {
public:
    static constexpr int kOrder = 101; // after the view has moved

    float From = 0.8f, To = 0.3f; // metres from the lens to a body: begins, and is gone
    Ref<const Object> Portrayed;  // stays whole, however near

    bool IsShade(const Object& figure) const; // hardly anything is left of it

    void LateFrame() override;
    void Disabled() override;

private:
    struct Near {
        Ref<Object> figure;
        float share = 0; // that is gone
    };
    struct Around { // whatever may come before the lens in the next moment
        std::vector<Ref<Collider>> close, between, beasts, doorways;
        std::vector<Ref<Object>> riders;
    };
    void LookRound();
    const Object* Followed() const;
    const Object* Mount() const;
    void Note(std::vector<Near>& near, Object* figure, float gone) const;
    void NoteFollowed(std::vector<Near>& near) const;
    void NoteInBetween(std::vector<Near>& near) const;
    void NoteRiders(std::vector<Near>& near) const;
    void NoteBeasts(std::vector<Near>& near) const;
    void NoteDoors(std::vector<Near>& near) const;

    void DissolveNear();

    std::vector<Near> near_;
    std::vector<Ref<MeshRenderer>> dissolved_; // all parts of those
    Around around_;
    Vec3 lookedFrom_;
    double looksAt_ = 0; // real seconds
};
