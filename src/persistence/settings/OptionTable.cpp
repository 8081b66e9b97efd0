// All options of the game, a row each.
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/hud/Popularity.h"
#include "core/messages/ProblemReport.h"
#include "core/population/Population.h"
#include "math/Numbers.h"
#include "npc/moods/Moods.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/MemorySave.h"
#include "persistence/settings/Option.h"
#include "props/weapons/WeaponManager.h"

namespace {

using S = Settings;
using enum Option::Kept;
using enum Option::Offered;
using enum Option::Page;

// Lists the values from first to last: Every(1, 0, 3) gives 0, 1, 2, 3. The step must be positive
// and big enough to survive the rounding, or the loop would not end. If first is greater than
// last, the list is empty, and Option::IsValid then accepts any number.
std::vector<float> Every(float step, float first, float last) {
    std::vector<float> values;
    // Rounding after each addition keeps the small errors of steps such as 0.01 from adding up.
    // Otherwise the sum could end just above `last`, and the last value would be missing from the
    // list.
    for (float value = first; value <= last; value = Rounded(value + step, 2))
        values.push_back(value);
    return values;
}

// The four names belong to the values 0 to 3, so both lists must grow together. `most` limits only
// the step upwards: with a BestQuality of 2, Option::Next finds 3 after 2 and returns nothing. A
// stored 3 still loads, because IsValid looks at the values alone.
const Option::Steps kQualities = {
    .values = Every(1, 0, 3),
    .names = {"set.resolution.0", "set.resolution.1", "set.resolution.2", "set.resolution.3"},
    .most = [](const S& s) { return float(s.BestQuality); }};
// The values must ascend here and in the other lists, since Option::Next searches them by halves
// and IsValid takes the first and last as the limits. ResolutionManager sets 100 where memory is
// short, which is one of these steps.
const Option::Steps kDistances = {.values = {50, 70, 100, 140, 210, 280}, .unit = "m"};
// An angle has no end to stop at: going up from 8 leads to 0, and going down from 0 leads to 8.
const Option::Steps kSunAngles = {.values = Every(1, 0, 8), .isRound = true};
const Option::Steps kLookSpeeds = {{0.01f, 0.02f, 0.04f, 0.06f, 0.08f, 0.1f, 0.12f, 0.14f, 0.16f,
                                    0.18f, 0.2f, 0.25f, 0.3f, 0.4f, 0.5f, 0.75f, 1}};
const Option::Steps kFollowDistances = {{0.3f, 0.5f, 1, 1.5f, 2, 3, 4, 5, 7, 10}};

// Option::Shown appends this to the name of the choice, hence the leading space: 120 students give
// " (120)". Without a StudentManager there is nobody to count, and the name stands alone.
std::string PupilsThere() {
    const auto* school = StudentManager::Instance();
    return school ? " (" + std::to_string(school->HowManyStudent()) + ")" : "";
}
// The names run from the most students to the fewest, so a higher number means fewer; this is why
// the row of NumberOfStudents is inverted. Their order has to match Settings::HowMany, whose
// values are converted to and from these numbers. StudentsBefore uses the same steps, which gives
// it the same range check when it is loaded.
const Option::Steps kStudents = {.values = Every(1, 0, 4),
                                 .names = {"Max", "Many", "Normal", "Few", "VeryLittle"},
                                 .detail = PupilsThere};

// The member says that textures are halved while the text speaks of full ones, so the window shows
// the opposite. The switch is unusable while memory is saved: MemorySaveSet holds TextureHalf on
// then and later restores TextureHalfBefore, so a choice made in between would be lost.
constexpr Option::Rules kFullTextures = {.isInverted = true,
                                         .isUsable = [](const S& s) { return !s.MemorySave; }};
constexpr Option::Rules kSmoothness = {.isUsable = [](const S& s) { return s.SmoothCamera; }};
// Whether there is a host is asked at each call instead of being stored here, so a change of it
// takes effect without touching this table.
const Option::Rules kReportPage = {.isUsable = [](const S&) { return ProblemReport::HasHost(); },
                                   .then = [](S&) { ProblemReport::OpenPage(); }};

// `then` is a plain function pointer that receives nothing but the settings, so the level has to
// be part of the function itself. Each of the levels 0, 1 and 2 switches the saving on; only
// FollowMemorySave switches it off.
template <int level> void Preset(S& s) { MemorySaveSet(s, level); }
// Option::Choose has already written the new value when this runs, but MemorySaveSet must see the
// old one to know whether saving begins just now. Without the exchange it would find MemorySave
// already true and would not remember the students and textures to go back to.
void FollowMemorySave(S& s) {
    // Switching on: Choose has made it true, the exchange returns true and puts false back, and
    // MemorySaveSet then remembers the old choices and makes it true again.
    const bool isOn = std::exchange(s.MemorySave, !s.MemorySave); // as it was before the switch
    // Level 2 is the mildest: a normal number of students, and all vehicles but the one marked
    // kEverything. With -1 the remembered choices return and every vehicle in that list is loaded.
    MemorySaveSet(s, isOn ? 2 : -1);
}
// A button has no member for Option::Choose to write, so this is its whole effect. Both directions
// are reset at once.
void ResetLookSpeeds(S& s) { s.CameraSpeedX = S::kCameraSpeedX, s.CameraSpeedY = S::kCameraSpeedY; }
// A fresh Settings supplies the default, so the number is not repeated here and cannot drift apart
// from it.
void ResetChatSize(S& s) { s.ChatSize = S().ChatSize; }
// Called after the change, so Blush already holds the new value. Switching it off clears the
// blushes that are there; switching it on does nothing at this point.
void FollowBlush(S& s) {
    const auto* town = SystemManager::Instance();
    if (town && !s.Blush) town->popularity->RemoveBestFriendsBlush();
}
// As with the blush, only switching off needs work at once: marks that are already shown would
// otherwise remain.
void FollowMoodMarks(S& s) {
    if (!s.ParticleChara) RemoveMoodMarks();
}
// Runs whichever way the switch has gone. On the title there may be no town, and a town may have
// no player character, so each link is tested before the next is followed.
void FollowLooks(S&) {
    const auto* town = SystemManager::Instance();
    auto* player = town && town->m_Character ? town->m_Character->Get<ChatEvent>() : nullptr;
    if (player) player->LookAround();
}
void FollowFunnyMode(S&) { WeaponManager::ChangeFunnyModeWeapon(); }
// The state lives in Population and not in Settings. So the row has no member, nothing is stored,
// and SettingManager::EndGame does not reset it. Each press turns it round.
void ShowOrHideCrowd(S&) {
    // This counts on a Population being there; the row that calls it is offered in town only.
    Population& people = *Ref<Population>(Population::Instance());
    people.IsCrowdOff = !people.IsCrowdOff;
}
// Clerks, police and enemies stay as they were. The five switches are kept ForTheGame, so
// SettingManager::EndGame brings them back to their defaults.
void EmptyTheTown(S& s) { s.PasserbyON = s.TeachersON = s.GirlsON = s.BoysON = s.CarON = false; }

// clang-format off
const Option kOptions[] = {
    {"Slot", &S::Slot, InFile, Never, General, "title.slot", {Every(1, 0, S::kSlots - 1)}},
    {"Started", &S::HasStarted, AsKey, Never, General, "title.new"},
    {"EventNotice", &S::EventNotice, InFile, Always, General, "set.EventNotice"},
    {"MemorySave", &S::MemorySave, AsKey, Always, General, "set.MemorySave", {}, {.then = FollowMemorySave}},
    {"StudentsBefore", &S::StudentsBefore, InFile, Never, General, "set.students", kStudents},
    {"TextureHalfBefore", &S::TextureHalfBefore, InFile, Never, General, "set.TextureFull"},
    {"MemorySaveSet2", {}, ForTheRun, OnTitle, General, "title.memorySave.2", {}, {.then = Preset<2>}},
    {"MemorySaveSet1", {}, ForTheRun, OnTitle, General, "title.memorySave.1", {}, {.then = Preset<1>}},
    {"MemorySaveSet0", {}, ForTheRun, OnTitle, General, "title.memorySave.0", {}, {.then = Preset<0>}},

    {"mResolutionQuality", &S::mResolutionQuality, AsKey, Always, Picture, "set.resolution", kQualities},
    {"FullScreen", &S::FullScreen, InFile, Always, Picture, "set.fullscreen"},
    {"DisplayDistance", &S::DisplayDistance, InFile, Always, Picture, "set.farClip", kDistances},
    {"Shadow", &S::Shadow, InFile, Always, Picture, "set.Shadow"},
    {"ShadowAngle", &S::ShadowAngle, InFile, Always, Picture, "set.sunAngle", kSunAngles},
    {"CharaOutline", &S::CharaOutline, InFile, Always, Picture, "set.CharaOutline"},
    {"RoomLight", &S::RoomLight, InFile, Always, Picture, "set.RoomLight"},
    {"MidnightFog", &S::MidnightFog, InFile, Always, Picture, "set.NightFog"},
    {"Trees", &S::Trees, InFile, Always, Picture, "set.Trees"},
    {"HairPhysics", &S::HairPhysics, InFile, Always, Picture, "set.HairPhysics"},
    {"TextureHalf", &S::TextureHalf, InFile, Always, Picture, "set.TextureFull", {}, kFullTextures},
    {"Fps30limit", &S::Fps30limit, InFile, Always, Picture, "set.Fps30limit"},
    {"FPS_Visible", &S::FPS_Visible, InFile, Always, Picture, "set.FPS"},

    {"WalkMode", &S::WalkMode, InFile, Always, Controls, "set.WalkMode"},
    {"Touch_LookJoyStickON", &S::Touch_LookJoyStickON, InFile, Always, Controls, "set.LookJoyStick"},
    {"ActionHoldHandsEnd", &S::ActionHoldHandsEnd, InFile, Always, Controls, "set.ActionHoldHandsEnd"},

    {"CameraSpeedX", &S::CameraSpeedX, InFile, Always, Camera, "set.cameraSpeedX", kLookSpeeds},
    {"CameraSpeedY", &S::CameraSpeedY, InFile, Always, Camera, "set.cameraSpeedY", kLookSpeeds},
    {"CameraSpeedReset", {}, ForTheRun, Always, Camera, "set.cameraSpeedReset", {}, {.then = ResetLookSpeeds}},
    {"SmoothCamera", &S::SmoothCamera, InFile, Always, Camera, "set.SmoothCamera"},
    {"SmoothCameraMove", &S::SmoothCameraMove, InFile, Always, Camera, "set.SmoothCameraMove", {Every(0.01f, 0.03f, 0.2f)}, kSmoothness},

    {"LookAtNearCharacter", &S::LookAtNearCharacter, InFile, Always, People, "set.LookAtNearCharacter", {}, {.then = FollowLooks}},
    {"CharaEditChatStr", &S::CharaEditChatStr, ForTheRun, InTown, People, "set.chatLine"},
    {"LipSync", &S::LipSync, InFile, Always, People, "set.LipSync"},
    {"ChatSize", &S::ChatSize, InFile, Always, People, "set.ChatSize", {Every(1, 10, 40)}},
    {"ReSetChatSize", {}, ForTheRun, Always, People, "set.ChatSizeReset", {}, {.then = ResetChatSize}},
    {"LifeBar", &S::LifeBar, InFile, Always, People, "set.LifeBar"},
    {"FriendlyFire", &S::FriendlyFire, InFile, Always, People, "set.FriendlyFire"},
    {"FunnyMode", &S::FunnyMode, InFile, Always, People, "set.FunnyMode", {}, {.then = FollowFunnyMode}},
    {"Violence", &S::Violence, InFile, Always, People, "set.Violence"},
    {"WeaponColorChange", &S::WeaponColorChange, InFile, Always, People, "set.WeaponColorChange"},
    {"ZZZVisible", &S::ZZZVisible, InFile, OnTitle, People, "set.ZZZVisible"},
    {"Blush", &S::Blush, InFile, Always, People, "set.Blush", {}, {.then = FollowBlush}},
    {"ChatGreeting", &S::ChatGreeting, InFile, Always, People, "set.ChatGreeting"},
    {"ParticleChara", &S::ParticleChara, InFile, Always, People, "set.ParticleChara", {}, {.then = FollowMoodMarks}},
    {"BestFriendFollowMe", &S::BestFriendFollowMe, InFile, Always, People, "set.BestFriendFollowMe"},
    {"FollowDistance", &S::FollowDistance, InFile, Always, People, "set.FollowDistance", kFollowDistances},
    {"FollowSpeed", &S::FollowSpeed, InFile, Always, People, "set.FollowSpeed", {Every(0.05f, 0.05f, 0.75f)}},
    {"ChangeCharaAION", &S::ChangeCharaAION, InFile, Always, People, "set.ChangeCharaAION"},
    {"SkipAI", &S::SkipAI, InFile, Always, People, "set.SkipAI"},
    {"NumberOfStudents", &S::NumberOfStudents, InFile, Always, People, "set.students", kStudents, {.isInverted = true}},
    {"BoysON", &S::BoysON, ForTheGame, InTown, People, "set.group.Boy"},
    {"GirlsON", &S::GirlsON, ForTheGame, InTown, People, "set.group.Girl"},
    {"TeachersON", &S::TeachersON, ForTheGame, InTown, People, "set.group.Teacher"},
    {"ClerksON", &S::ClerksON, ForTheGame, InTown, People, "set.group.Shop"},
    {"PoliceON", &S::PoliceON, ForTheGame, InTown, People, "set.group.Police"},
    {"PasserbyON", &S::PasserbyON, ForTheGame, InTown, People, "set.group.Passerby"},
    {"CarON", &S::CarON, ForTheGame, InTown, People, "set.group.Car"},
    {"EnemyOFF", &S::EnemyOFF, ForTheGame, InTown, People, "set.group.Enemy", {}, {.isInverted = true}},
    {"CharaOFF", {}, ForTheRun, InTown, People, "set.group.Crowd", {}, {.then = ShowOrHideCrowd}},
    {"JuninAllOFF", {}, ForTheRun, InTown, People, "set.group.none", {}, {.then = EmptyTheTown, .closesWindow = true}},

    {"CarInsult", &S::CarInsult, InFile, Always, Vehicles, "set.CarInsult"},
    {"LoadCar_CompactMyCar", &S::LoadCar_CompactMyCar, InModelFile, OnTitle, Vehicles, "set.car.CompactMyCar"},
    {"LoadCar_SportsMyCar", &S::LoadCar_SportsMyCar, InModelFile, OnTitle, Vehicles, "set.car.SportsMyCar"},
    {"LoadCar_SUVMyCar", &S::LoadCar_SUVMyCar, InModelFile, OnTitle, Vehicles, "set.car.SUVMyCar"},
    {"LoadCar_SedanSchool", &S::LoadCar_SedanSchool, InModelFile, OnTitle, Vehicles, "set.car.SedanSchool"},
    {"LoadCar_SedanHimawari", &S::LoadCar_SedanHimawari, InModelFile, OnTitle, Vehicles, "set.car.SedanHimawari"},
    {"LoadCar_Kyukyusya", &S::LoadCar_Kyukyusya, InModelFile, OnTitle, Vehicles, "set.car.Kyukyusya"},
    {"LoadCar_Syoubousya", &S::LoadCar_Syoubousya, InModelFile, OnTitle, Vehicles, "set.car.Syoubousya"},
    {"LoadCar_SedanPatrol", &S::LoadCar_SedanPatrol, InModelFile, OnTitle, Vehicles, "set.car.SedanPatrol"},
    {"LoadCar_CompactPatrol", &S::LoadCar_CompactPatrol, InModelFile, OnTitle, Vehicles, "set.car.CompactPatrol"},
    {"LoadCar_KeitoraPatrol", &S::LoadCar_KeitoraPatrol, InModelFile, OnTitle, Vehicles, "set.car.KeitoraPatrol"},
    {"LoadCar_MinivanPatrol", &S::LoadCar_MinivanPatrol, InModelFile, OnTitle, Vehicles, "set.car.MinivanPatrol"},
    {"LoadCar_BikeEV", &S::LoadCar_BikeEV, InModelFile, OnTitle, Vehicles, "set.car.BikeEV"},
    {"LoadCar_BikePolice", &S::LoadCar_BikePolice, InModelFile, OnTitle, Vehicles, "set.car.BikePolice"},
    {"LoadCar_PatoCar", &S::LoadCar_PatoCar, InModelFile, OnTitle, Vehicles, "set.car.PatoCar"},

    {"HelpButton", &S::HelpButton, InFile, Always, Buttons, "set.HelpButton"},
    {"SaveButton", &S::SaveButton, InFile, Always, Buttons, "set.SaveButton"},
    {"CameraButton", &S::CameraButton, InFile, Always, Buttons, "set.CameraButton"},
    {"RadarButton", &S::RadarButton, InFile, Always, Buttons, "set.RadarButton"},
    {"MissionButton", &S::MissionButton, InFile, Always, Buttons, "set.MissionButton"},
    {"SmallAttackButton", &S::SmallAttackButton, InFile, Always, Buttons, "set.SmallAttackButton"},
    {"HideAttackButton", &S::HideAttackButton, InFile, Always, Buttons, "set.HideAttackButton"},
    {"UITransparent", &S::UITransparent, InFile, Always, Buttons, "set.UITransparent"},
    {"HideUIFlag", &S::HideUIFlag, ForTheGame, InTown, Buttons, "set.HideUI"},
    {"ReportHost", &S::ReportHost, InFile, Always, Buttons, "set.ReportHost"},
    {"ReportPage", {}, ForTheRun, Always, Buttons, "set.ReportPage", {}, kReportPage},
};
// clang-format on

} // namespace

// The table lives as long as the program, so callers may hold on to its rows and texts, as
// SettingManager does with the texts of damaged settings. It contains vectors and is filled during
// start-up, after the steps above it in this file. Code that runs while another file's globals are
// being set up must not rely on it yet.
std::span<const Option> AllOptions() { return kOptions; }
