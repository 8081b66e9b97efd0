// Counts the pictures that are really drawn, and shows their rate to whoever has asked for it.
#pragma once

#include "core/canvas/CanvasOf.h"

class UniFPSCounter : public CanvasOf<UniFPSCounter> {
public:
    void Note(float realSeconds, bool isDrawn); // of each turn of the main loop

    double frameRate = 0;     // new twice a second; 0: nothing is drawn
    int FpsMinusDistance = 0; // metres, at most 0: a slow computer shows fewer people behind walls

private:
    void Build(ui::Canvas& canvas) override;
    void Relieve();

    int frameCount_ = 0;
    float elapsedTime_ = 0;
};
