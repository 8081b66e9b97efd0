// The centre in a town of which nothing is there but its map.
#pragma once

#include "art/town/Plan.h"
#include "core/places/TownMap.h"
#include "engine/Data.h"
#include "game/Centre.h"

class InTownTest : public CentreTest {
protected:
    InTownTest() {
        for (const art::town::Volume& volume : plan.volumes) TownMap::Instance()->Add(volume);
    }

    const art::town::Plan plan{ReadData("town/town.json"), ReadData("town/timetables.json")};
};
