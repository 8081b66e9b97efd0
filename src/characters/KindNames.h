// Characters and clubs as the tables of data/ name them.
#pragma once

#include "characters/CharacterRecord.h"

#include <string_view>

constexpr std::string_view kPersonalities[] = {"Kurai",  "Otonasii", "Futu",
                                               "Akarui", "Kappatu",  "Kougeki"};
constexpr std::string_view kClubs[] = {
    "None",       "Soccer", "Valley", "Tennis", "BaseBall", "Takkyu",         "Rikujo", "Kendo",
    "KickBoxing", "Basket", "Swim",   "Ride",   "Book",     "StudentCouncil", "Sadou",  "Kyudo"};
