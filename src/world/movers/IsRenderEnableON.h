// Lets a prop turn only while the mesh on this object is in view.
#pragma once

#include "world/movers/AnimeRotate.h"

class IsRenderEnableON : public ComponentOf<IsRenderEnableON> {
public:
    Ref<AnimeRotate> mAnimeRotate;

    void Created() override { Unseen(); }
    void Seen() override { mAnimeRotate->SetEnabled(true); }
    void Unseen() override { mAnimeRotate->SetEnabled(false); }
};
