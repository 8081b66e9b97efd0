// A jet pack grows out of its wearer's back and opens its lid; then it burns.
#pragma once

#include "engine/objects/Object.h"

class JetPackFire;
class MeshRenderer;

class JetPackOpenClose : public ComponentOf<JetPackOpenClose> {
public:
    Ref<JetPackFire> m_JetPackFire;
    float value = 0; // 0 folded away, 1 full-grown, 2 open

    void OpenStart() { isOpening_ = true; }
    void CloseStart();

    void Created() override;
    void Frame() override;

private:
    void Show();

    Ref<MeshRenderer> m_skin;
    bool isOpening_ = false;
};
