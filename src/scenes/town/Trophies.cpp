// Where trophies are won by being there: seats, two places of sports lessons, the waterway, and a
// messenger who is hard to keep up with.
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/trophies/JetAoiTrophyTrigger.h"
#include "core/trophies/TrophyTrigger.h"
#include "engine/navigation/NavAgent.h"
#include "events/waterway/SuiroManager.h"
#include "npc/school/StudentManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

// Beginnings of seat ids. "class_" takes in the seats of all classes, such as "class_1_1.5"; in
// the others the dot ends the room's name.
constexpr std::string_view kRooms[] = {"class_", "kateika.", "pc.", "teddy_in."};
constexpr int kMessenger = 132;
constexpr float kAsAJet = 8; // metres a second

bool CountsIn(const Object& seat) {
    const auto isIn = [&](std::string_view room) { return seat.name.starts_with(room); };
    return std::ranges::any_of(kRooms, isIn);
}

// site.Volume makes the trigger's body if nobody has asked for it yet, so this needs no fitting
// before it.
void AddTrigger(const TownSite& site, std::string_view place, Trophy::ID trophy) {
    site.Volume(place).Add<TrophyTrigger>().m_trophy = trophy;
}

} // namespace

void FitTrophies(const TownSite& site) {
    for (const auto& seat : site.seats.Children())
        if (CountsIn(*seat)) {
            SitObject& place = *seat->GetBelow<SitObject>(Among::All);
            place.TrophySitCheck = place.CameraAhead = true;
        }
    AddTrigger(site, "TrophyTrigger.marathon", Trophy::ID::Jugyou_Taiiku_Marathon);
    AddTrigger(site, "TrophyTrigger.ballet", Trophy::ID::Jugyou_Taiiku_Ballet);
    site.volumes.Add<SuiroManager>();
    // The number of the gate, from 1 to 4, is both in the volume's name and in num.
    for (int gate = 1; gate <= 4; ++gate)
        site.Volume("SuiroTukaTrigger." + std::to_string(gate)).Add<SuiroTukaTrigger>().num = gate;
    // Needs the StudentManager, which FitTimetables adds. Entries may be empty, hence the test of
    // who before its ID is read.
    for (const Ref<Object>& who : StudentManager::Instance()->MobResources)
        if (who && who->Get<CharacterStatus>()->ID == kMessenger) {
            who->Add<JetAoiTrophyTrigger>();
            who->Get<NavAgent>()->Speed = kAsAJet;
        }
}
