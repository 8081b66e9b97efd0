// Rain, snow and the rainbow, each made when it is first wanted.
#pragma once

class Resources;

constexpr const char *RainRes = "Weather/RainPrefab", *SnowRes = "Weather/SnowPrefab",
                     *RainbowRes = "Sky/Full_Rainbow";

void RegisterWeather(Resources& resources);
