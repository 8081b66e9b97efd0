/*
 * Finds what a building has of its own by the building's name. PremisesOf first tries the street
 * shop, which matches by the start of the name and so serves many buildings, then looks for an
 * exact id in kAll. An unknown name yields a static empty Premises, so the returned reference
 * stays valid and callers need no null check.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

// Defined in the other files of this folder, where extern is needed as well, since a const would
// otherwise be private to its file. A new entry has to be named here and in kAll, or the search
// cannot find it.
extern const Premises kArcheryHall, kBathHouse, kBoysHome, kCafe, kCakeShop, kCastleGate,
    kCastleKeep, kChapel, kChildrensHome, kClubHouse, kCoasterStation, kConvenienceStore,
    kEelRestaurant, kFarmHouse, kFarmHut, kFireStation, kFishHall, kGangHideout, kGangHouse,
    kGangOffice, kGirlsHome, kGrillHouse, kGym, kHarbourStore, kHauntedHouse, kHospital,
    kKickBoxingGym, kKindergarten, kLakeHotel, kModelHouse, kOctopusBallStand, kOfficeHouse,
    kPaintShop, kPalace, kParkGate, kParkKitchen, kPoliceBox, kPoolHouse, kRepairShop, kSchool,
    kShrine, kShrineOffice, kSoftServeStand, kStable, kStreetShop, kSushiShop, kTeddyHall, kTower,
    kTradingCompany, kTunnel;

// clang-format off
constexpr const Premises* kAll[] = {
    &kArcheryHall, &kBathHouse, &kBoysHome, &kCafe, &kCakeShop, &kCastleGate, &kCastleKeep,
    &kChapel, &kChildrensHome, &kClubHouse, &kCoasterStation, &kConvenienceStore, &kEelRestaurant,
    &kFarmHouse, &kFarmHut, &kFireStation, &kFishHall, &kGangHideout, &kGangHouse, &kGangOffice,
    &kGirlsHome, &kGrillHouse, &kGym, &kHarbourStore, &kHauntedHouse, &kHospital, &kKickBoxingGym,
    &kKindergarten, &kLakeHotel, &kModelHouse, &kOctopusBallStand, &kOfficeHouse, &kPaintShop,
    &kPalace, &kParkGate, &kParkKitchen, &kPoliceBox, &kPoolHouse, &kRepairShop, &kSchool,
    &kShrine, &kShrineOffice, &kSoftServeStand, &kStable, &kSushiShop, &kTeddyHall, &kTower,
    &kTradingCompany, &kTunnel,
};
// clang-format on

const Premises& PremisesOf(std::string_view building) {
    static constexpr Premises kNothing{};
    if (building.starts_with(kStreetShop.id)) return kStreetShop;
    const auto found = std::ranges::find(kAll, building, &Premises::id);
    return found == std::end(kAll) ? kNothing : **found;
}

} // namespace art::town
