#include "kit/models/Opening.h"

void Opening::SetOpen(float share) {
    for (const Leaf& leaf : Leaves) {
        const Quat closed = Turned({0, leaf.angle, 0});
        leaf.object->SetLocalPose(leaf.place + closed * leaf.slide * share,
                                  closed * Turned({0, leaf.turn * share, 0}));
    }
}
