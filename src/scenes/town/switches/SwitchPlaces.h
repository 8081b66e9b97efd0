// The town's switches, each with what it works on.
#pragma once

#include "scenes/town/TownSite.h"

void AddFestivals(Object& to, const TownSite& site);
void AddStageCurtain(Object& to, const TownSite& site);
void AddFireplaces(Object& to, const TownSite& site);
void AddPalaceDinner(Object& to, const TownSite& site);
void AddSwingSpeed(Object& to, const TownSite& site);
void AddRideSpeeds(Object& to, const TownSite& site);
void AddBallGames(Object& to, const TownSite& site);
void AddHideout(Object& to, const TownSite& site);
void AddBlackboards(Object& to, const TownSite& site);

// Where a switch is within reach: a trigger before the thing, whose front is at its -z.
Object& AddReach(Object& thing, std::string name);
// Something to press, with a mark above it. Answers its reach, which bears the name.
Object& AddSwitchPost(Object& to, std::string name, const std::string& path, Vec3 at, float yaw);
