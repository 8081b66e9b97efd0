/*
 * Holds the one table that says in which layouts a control exists, how it is used and what else it
 * depends on. ControlRules hands it out whole, for going through it in order, and FindControlRule
 * picks one row by its name. It is constant, so what they return stays valid for as long as the
 * program runs.
 */
#include "core/controls/Layouts.h"

#include <algorithm>

namespace {

// Layout::Car is the fifth value, 4, so its bit is 1 << 4 = 16. ControlRule::IsIn shifts the other
// way to read it.
constexpr unsigned Bit(Layout layout) { return 1u << unsigned(layout); }

// Each wider set is built on a narrower one: kUnmounted is 1 + 2 + 4 = 7, kWithStick 15, kAlive 31
// and kAlways 63. A new layout is in none of them until its bit is added.
constexpr unsigned kOnFoot = Bit(Layout::Adventure), kSwimming = Bit(Layout::Swim),
                   kDriving = Bit(Layout::Car),
                   kUnmounted = kOnFoot | kSwimming | Bit(Layout::Dive),
                   kWithStick = kUnmounted | Bit(Layout::Segway), kAlive = kWithStick | kDriving,
                   kAlways = kAlive | Bit(Layout::Dead);

using enum ControlRule::Use;

// The order counts, as presses are handled from the top. Names in "after" must be spelt as in
// their own rows: on a gamepad "Put" gives way while "Buy" is there, so that both can share a
// button.
constexpr ControlRule kRules[] = {
    {"Horizontal", kWithStick},
    {"Vertical", kWithStick},
    {"Mouse X", kAlive},
    {"Mouse Y", kAlive},
    {"Action", kAlive},
    {"Fire", kOnFoot},
    {"Zoom", kOnFoot},
    {"Weapon", kOnFoot},
    {"Jump", kOnFoot},
    {"Boost", kOnFoot},
    {"Crouch", kOnFoot},
    {.name = "Dive", .layouts = kSwimming, .isOnRequest = true},
    {.name = "JetPack", .layouts = kOnFoot, .needsFreeHands = true},

    {"Steer", kDriving},
    {"Gas", kDriving},
    {"Brake", kDriving},
    {.name = "Handbrake", .layouts = kDriving, .isOnRequest = true},
    {.name = "Nitro", .layouts = kDriving, .isOnRequest = true},
    {.name = "ShiftUp", .layouts = kDriving, .isOnRequest = true},
    {.name = "ShiftDown", .layouts = kDriving, .isOnRequest = true},
    {.name = "RestBike",
     .layouts = kDriving,
     .use = Press,
     .isOnRequest = true,
     .after = {"Repairshop"}},
    {"CarCameraChange", kDriving, Press},
    {.name = "Siren", .layouts = kDriving, .use = Press, .isOnRequest = true},
    {.name = "CarLight", .layouts = kDriving, .use = Press, .isOnRequest = true},
    {.name = "WaterJet", .layouts = kDriving, .use = Press, .isOnRequest = true},
    {.name = "AttackCar", .layouts = kDriving, .use = Press, .isOnRequest = true},
    {.name = "Repairshop", .layouts = kDriving, .use = Press, .whose = "Mechanic"},

    {"Setting", kAlways, Press},
    {.name = "Buy", .layouts = kUnmounted, .use = Press, .isOnRequest = true},
    {.name = "Talk", .layouts = kUnmounted, .use = Press, .isOnRequest = true},
    {"Radar", kAlive, Press},
    {"Help", kAlways, Press},
    {"Trophy", kAlways, Release},
    {"TimePlus", kAlways, Release},
    {"Camera", kAlive, Press},
    {"Item", kUnmounted, Press},
    {"Save", kAlways, Press},
    {"PoseMode", kAlive, Press},
    {.name = "Put", .layouts = kOnFoot, .use = Press, .isOnRequest = true, .after = {"Buy"}},
    {.name = "CarryShoulder",
     .layouts = kOnFoot,
     .use = Press,
     .isOnRequest = true,
     .after = {"Small"}},
    {.name = "CarryArms",
     .layouts = kOnFoot,
     .use = Press,
     .isOnRequest = true,
     .after = {"Small"}},

    {.name = "Small", .layouts = kUnmounted, .use = Press, .whose = "Alice"},
    {.name = "Big", .layouts = kUnmounted, .use = Press, .whose = "Alice"},
    {.name = "Mission", .layouts = kAlive, .use = Press, .whose = "Keikan"},
    {.name = "Bunshin", .layouts = kAlive, .use = Press, .whose = "Ninja"},
    {.name = "ChangeCharacter",
     .layouts = kAlways,
     .use = Press,
     .after = {"Small", "CarryShoulder", "CarryArms", "WaterJet"}},
};

} // namespace

std::span<const ControlRule> ControlRules() { return kRules; }

// Compares whole names, upper and lower case included. An unknown name gives null, so callers have
// to check before they use the rule.
const ControlRule* FindControlRule(std::string_view name) {
    const auto rule = std::ranges::find(kRules, name, &ControlRule::name);
    return rule == std::end(kRules) ? nullptr : rule;
}
