// What moves and acts in the town, a file for each.
#pragma once

struct TownSite;

void FitGates(const TownSite& site);
void FitTowerLift(const TownSite& site);
void FitRides(const TownSite& site);
void FitPlayground(const TownSite& site);
void FitHauntedHouse(const TownSite& site);
void FitOrnaments(const TownSite& site);
void FitSwitches(const TownSite& site);
void FitWaters(const TownSite& site);
void FitFiresAndSteam(const TownSite& site);
void FitTunnel(const TownSite& site);
void FitFlags(const TownSite& site);
void FitBackground(const TownSite& site);
void FitInteriors(const TownSite& site);
void FitHerds(const TownSite& site);
void FitMovePoints(const TownSite& site);
void FitTimetables(const TownSite& site); // after the blackboards
void FitCrowd(const TownSite& site);
void FitPolice(const TownSite& site);
void FitCompany(const TownSite& site); // when everybody is there
void FitBreakables(const TownSite& site);
void GuardStore(const TownSite& site); // when everybody is there
void FitPastimes(const TownSite& site);
void FitTrophies(const TownSite& site); // when everybody is there
void CheckNames(const TownSite& site);  // after the timetables
void FitAreas(const TownSite& site);
void FitSoundscape(const TownSite& site);
void FitChangingRooms(const TownSite& site);
void FitShops(const TownSite& site);
void FitPickups(const TownSite& site);
void FitWeapons(const TownSite& site);
void FitSegway(const TownSite& site);
void FitScrubs(const TownSite& site);
void FitVehicles(const TownSite& site); // after the pickups and waters
void FitTraffic(const TownSite& site);
void FitPoliceCars(const TownSite& site);

// What happens at its hour, or when the player comes by.
void FitWedding(const TownSite& site);
void FitBeachParty(const TownSite& site);
void FitHeroShow(const TownSite& site);
void FitWaterwayBones(const TownSite& site);
void FitSuitedFighters(const TownSite& site);
void FitSchoolNight(const TownSite& site);
void FitCookingLesson(const TownSite& site);
void FitMoths(const TownSite& site);
void FitRidingClub(const TownSite& site);
void FitChallenges(const TownSite& site);
void FitKickBoxing(const TownSite& site);
void FitTeddyShow(const TownSite& site);
void FitSegwayCourse(const TownSite& site);
void FitBigBall(const TownSite& site);
void FitRideTalk(const TownSite& site);
void FitRobbers(const TownSite& site);
void FitGoldBars(const TownSite& site);
void FitInvaders(const TownSite& site);
void FitGangs(const TownSite& site); // after the switches and the breakables
