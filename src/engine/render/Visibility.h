// Which renderers the cameras see, also without a picture.
#pragma once

class Visibility {
public:
    void Advance(float seconds);
};
