// Whether anybody would notice.
#pragma once

class Animator;

// 1 within `near` metres of the main camera, 0 beyond `far` ones and out of sight. Figures that are
// posed unseen count as near.
float NearnessOf(const Animator& figure, float near, float far);
