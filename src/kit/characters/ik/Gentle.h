// A number that gets going gently and arrives gently.
#pragma once

struct Gentle {
    float now = 0, speed = 0;

    // A spring that never swings over, however long the frame is. It takes about so long.
    void Follow(float wanted, float seconds, float frame) {
        const float pull = 2 / seconds, x = pull * frame,
                    decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        const float off = now - wanted, push = (speed + pull * off) * frame;
        speed = (speed - pull * push) * decay;
        now = wanted + (off + push) * decay;
    }
};
