/*
 * Holds the table that gives the trophies their order, their visibility and their rewards. The
 * names are made from the same Trophies.inc as the enum, so an ID is also the index of its name.
 * AllTrophies turns the rows into trophies not yet won, and RewardOf finds a row by its ID. A new
 * trophy needs both an entry in Trophies.inc and a row here, or the assertion below stops the
 * build.
 */
#include "core/trophies/TrophyList.h"

#include "characters/CharacterStatus.h"

#include <algorithm>

namespace {

constexpr std::string_view kNames[] = {
#define TROPHY(name) #name,
#include "core/trophies/Trophies.inc"
#undef TROPHY
};

using enum Trophy::ID;
using Reward = TrophyReward;

// These four keep the rows short. A gain is a pointer to a member function, so the table needs no
// character; whoever gives the reward supplies one.
constexpr Reward Yen(int money) { return {.money = money}; }
constexpr Reward Mind(float num) { return {.gain = &CharacterStatus::AddIntelligence, .num = num}; }
constexpr Reward Legs(float num) { return {.gain = &CharacterStatus::AddLegStrength, .num = num}; }
constexpr Reward Arms(float num) { return {.gain = &CharacterStatus::AddArmStrength, .num = num}; }

// In AllTrophies, OnceWon turns into Secret and Never into Skip, while Always sets neither.
enum Shown { Always, OnceWon, Never }; // Never: a level that no mission has

// The order of the rows is the order of the list. What a row leaves out takes its default:
// {SitMySeat} is shown and brings nothing, while {FindZeruvDuru, {}, OnceWon} needs the empty
// reward to reach the third member.
constexpr struct Row {
    Trophy::ID id;
    Reward reward{};
    Shown shown = Always;
} kRows[] = {
    {SitMySeat},
    {Jugyou_Kokugo, Mind(1)},
    {Jugyou_Eigo, Mind(1)},
    {Jugyou_PC, Mind(1)},
    {Jugyou_Kateika_Ankou, Mind(1)},
    {Jugyou_Taiiku_Marathon, Legs(5)},
    {Jugyou_Taiiku_Ballet, Legs(5)},
    {Jugyou_Taiiku_Swim, Legs(5)},
    {KyudoMato},

    {LikePlus100},
    {LikePlus200},
    {LikePlus300},
    {LikePlus400},
    {LikePlus500},
    {LikeMinus100},
    {LikeMinus500},
    {LikeMinus1000},

    {Yuenchi_CoffeeCup},
    {Yuenchi_Kanransya},
    {Yuenchi_JetCoaster},
    {Yuenchi_FreeFall},
    {Yuenchi_SwanBoat},
    {Yuenchi_Teddy},
    {ObakeIsu},
    {ObakeKagami},
    {ObakeMokuba},
    {ObakeKanoke},

    {Sushiya_Eat},
    {JetAoiRun},
    {AliceSmall},
    {AliceLarge},
    {Car230kmh},
    {CarSchoolRoof},
    {FindZeruvDuru, {}, OnceWon},
    {ScrubCollect, {}, OnceWon},
    {Suiro},
    {SuiroGaikotu, {}, OnceWon},

    {Event_Ankou},
    {Event_Ga, Yen(2'000)},
    {Event_LostPerson, Yen(3'000)},
    {Event_PartyPeople},
    {Event_Wedding1},
    {Event_TeddyShowClear},
    {Event_Gaikotu, Arms(2)},
    {Event_Zou, Arms(3)},
    {Event_UFO},
    {Event_Yakuza, Arms(3)},
    {Event_Momogumi},
    {MomogumiInside, {}, OnceWon},
    {KickBox, Arms(3)},
    {Kill_100over},
    {JiraiJokyo, Yen(10'000)},

    {OnigokoLV1, Yen(20'000)},
    {OnigokoLV2, Yen(30'000)},
    {OnigokoLV3, Yen(40'000)},
    {OnigokoLV4, Yen(50'000), Never},
    {OnigokoLV5, Yen(70'000), Never},
    {GoutouLV1, Yen(20'000)},
    {GoutouLV2, Yen(30'000)},
    {GoutouLV3, Yen(40'000)},
    {GoutouLV4, Yen(50'000), Never},
    {GoutouLV5, Yen(70'000), Never},
    {BlackSheckerLV1, Yen(50'000)},
    {BlackSheckerLV2, Yen(70'000), Never},
    {BlackSheckerLV3, {}, Never},
    {BlackSheckerLV4, {}, Never},
    {BlackSheckerLV5, {}, Never},
    {UFOmissionStage1, Yen(100'000)},
    {UFOmissionStage2, Yen(110'000)},
    {UFOmissionStage3, {}, Never},
    {UFOmissionStage4, {}, Never},
    {UFOmissionStage5, {}, Never},
    {UFOmissionStage6, {}, Never},
    {UFOmissionStage7, {}, Never},
    {UFOmissionStage8, {}, Never},
    {UFOmissionStage9, {}, Never},
    {UFOmissionStage10, {}, Never},
    {UFOmissionStage11, {}, Never},
    {UFOmissionStage12, {}, Never},
    {UFOmissionStage13, {}, Never},
    {UFOmissionStage14, {}, Never},
    {UFOmissionStage15, {}, Never},
    {UFOmissionStage16, {}, Never},
    {UFOmissionStage17, {}, Never},
    {UFOmissionStage18, {}, Never},
    {UFOmissionStage19, {}, Never},
    {UFOmissionStage20, {}, Never},
};
// Compares the numbers of entries and not the entries, so each ID has to stand in exactly one row.
static_assert(std::size(kRows) + 1 == std::size(kNames)); // all but None

} // namespace

// The enum gives no values of its own, so its IDs count up from 0 without gaps, as the names do.
std::string_view NameOf(Trophy::ID id) { return kNames[size_t(id)]; }

std::vector<Trophy> AllTrophies() {
    std::vector<Trophy> all;
    // Clear stays false; TrophyManager::Load sets it from a saved game.
    for (const Row& row : kRows)
        all.push_back({.tID = row.id, .Skip = row.shown == Never, .Secret = row.shown == OnceWon});
    return all;
}

TrophyReward RewardOf(Trophy::ID id) {
    // None has no row and gets an empty reward: no money, and a null gain that the caller has to
    // test for.
    const auto* const row = std::ranges::find(kRows, id, &Row::id);
    return row == std::end(kRows) ? TrophyReward{} : row->reward;
}
