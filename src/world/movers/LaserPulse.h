// A beam that swells and shrinks while its texture runs along it. The mesh on its object lies along
// z and is a metre wide.
#pragma once

#include "engine/objects/Object.h"

class LaserPulse : public ComponentOf<LaserPulse> {
public:
    float m_ScrollSpeed = -0.5f;
    float m_MinWidth = 0.3f, m_MaxWidth = 0.7f;
    float m_PulseSpeed = 0.5f; // metres of width a second

    void Created() override { SetWidth(m_MinWidth); }
    void Frame() override;

private:
    void SetWidth(float width);
};
