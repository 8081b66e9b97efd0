/*
 * Turns the names of purposes, patrol modes, rooms and actions into enum values and, for actions
 * and rooms, back into names. The place of a name in its table is the number of its mode, and
 * nothing else links the two, so a change to an enum needs the same change at the same place here.
 * ModeNamed hands its table to Find, which searches from the front and gives an empty optional for
 * a name that is not there. NameOf needs no search: it goes straight to the place the mode stands
 * for.
 */
#include "npc/Modes.h"

#include <algorithm>
#include <span>

namespace {

using Names = std::span<const std::string_view>;

// None is not first here but at place 8, between Patroller and Police, so 0 is Defender and not
// the lack of a purpose. A name put in the middle would shift the numbers of those behind it.
constexpr std::string_view kPurposes[] = {"Defender", "Attacker", "Catcher", "ShopMember",
                                          "Teacher",  "Student",  "People",  "Patroller",
                                          "None",     "Police",   "Goutou"};

// Whole names are compared, so those that begin alike are no trouble: NavMesh gives 1 and
// NavMeshRandom gives 4.
constexpr std::string_view kPatrolModes[] = {"Point", "NavMesh", "Path", "PointRandom",
                                             "NavMeshRandom"};

// Read both ways, by ModeNamed and by NameOf. Here None is 0, Class1_1 is 1 and Seitokai, the
// last, is 19.
constexpr std::string_view kRooms[] = {
    "None",   "Class1_1",  "Class1_2", "Class2_1", "Class2_2",  "Class3_1", "Class3_2",
    "Ongaku", "Bijutsu",   "Rika",     "Kateika",  "PC",        "Tosyo",    "Ground",
    "Takkyu", "TaiikuKan", "Tennis",   "Pool",     "Classroom", "Seitokai"};

// Read both ways, too. Stand is 0 and None is 8, so whoever wants no action has to say None and
// can't rely on zero. Names that differ by a letter are entries of their own, such as ChangeKyudou
// and ChangeKyudo; to merge those two would move the numbers of all that follow.
constexpr std::string_view kActions[] = {"Stand",
                                         "Sleep",
                                         "Sit",
                                         "Eat",
                                         "Drink",
                                         "HighFive",
                                         "ShakeHands",
                                         "Dance1",
                                         "None",
                                         "TalkNoGestures",
                                         "Talk1",
                                         "LookAt",
                                         "RotateToTarget",
                                         "RotateToTargetRotation",
                                         "SleepDiss",
                                         "ChangeSwim",
                                         "ChangeGym",
                                         "ChangeDougi",
                                         "ChangeKendou",
                                         "ChangeKyudou",
                                         "ChangeTaisougi",
                                         "ChangeSoccer",
                                         "ChangeBasket",
                                         "ChangeTennis",
                                         "ChangeBaseBall",
                                         "ChangeVolleyball",
                                         "ChangeKickBoxing",
                                         "ChangeSchoolWear1",
                                         "ChangeBallet",
                                         "ObjVisible",
                                         "ObjVisibleAll",
                                         "ObjUnVisible",
                                         "ObjUnVisibleAll",
                                         "DanceRotate",
                                         "ResetAbility",
                                         "UnVisibleMe",
                                         "PC01",
                                         "PC02",
                                         "PC03",
                                         "RotateN",
                                         "RotateE",
                                         "RotateS",
                                         "RotateW",
                                         "KabanOku",
                                         "KabanToru",
                                         "ColliderOff",
                                         "ItagakiRemoveKokugo",
                                         "ItagakiRemoveEigo",
                                         "ItagakiRemoveSugaku",
                                         "ItagakiRemoveAll",
                                         "BaskeDribble1",
                                         "BaskeDribble2",
                                         "BaskeDribble3",
                                         "BaseBall1",
                                         "BaseBall2",
                                         "BaseBall3",
                                         "Tennis1",
                                         "Tennis2",
                                         "Tennis3",
                                         "GetGotoSchool",
                                         "GetSchool",
                                         "GetLunch",
                                         "GetAfterSchool",
                                         "VisibleMe",
                                         "CheckAnkouClear",
                                         "AnkouReset",
                                         "AnkouCookSet",
                                         "CheckEatKateika",
                                         "SitNote",
                                         "SitSleep",
                                         "SitCheek",
                                         "SitActionRandom",
                                         "SitEatRandom",
                                         "StopGenericAnime",
                                         "Eat01",
                                         "Eat02",
                                         "Eat03",
                                         "Eat04",
                                         "Eat05",
                                         "Eat_stand",
                                         "Eat_standLoop",
                                         "Drink_stand",
                                         "Drink_standLoop",
                                         "SearchHorse",
                                         "ReadBook",
                                         "RideHorse",
                                         "SekkouzoPose",
                                         "ChangeRikujo",
                                         "GestureTalk1",
                                         "BronzePose1",
                                         "BronzePose2",
                                         "Dancing",
                                         "LookAtPlayer",
                                         "TalkArmUp",
                                         "TalkFrustrated",
                                         "SetTargetPlayer",
                                         "HoneoPose1",
                                         "Ducking",
                                         "CheckTrophy",
                                         "Talk2HandsHip",
                                         "TalkChangeAisatu",
                                         "Danberu",
                                         "ChangeAisatsu_AfterSchool",
                                         "RotateN_Instant",
                                         "RotateE_Instant",
                                         "RotateS_Instant",
                                         "RotateW_Instant",
                                         "TakoyakiMake",
                                         "Cha_Drink",
                                         "BoxingShadow",
                                         "BoxingSandbag",
                                         "ChangeKyudo",
                                         "PlayAnime",
                                         "PlayAnimeUpper",
                                         "Talk"};

// Mode appears only in the result, so the caller has to name it: the compiler can't tell it from
// the arguments. The span carries the length of its table along, and one function serves all four.
template <class Mode> std::optional<Mode> Find(Names names, std::string_view name) {
    // Upper and lower case count as different, and the first match ends the search.
    const auto found = std::ranges::find(names, name);
    // An unknown name ends here, and so does an empty one, as no table has an empty entry. The
    // caller must check for a value before using it.
    if (found == names.end()) return {};
    // The distance from the front is the number: Path stands third among the patrol modes, so it
    // becomes PatrolMode(2). The cast checks nothing and is right only while enum and table run in
    // the same order from 0.
    return Mode(found - names.begin());
}

} // namespace

// The type asked for picks the table: Student gives 5 as a PurposeMode, but nothing as a Room.
template <> std::optional<PurposeMode> ModeNamed(std::string_view name) {
    return Find<PurposeMode>(kPurposes, name);
}
template <> std::optional<PatrolMode> ModeNamed(std::string_view name) {
    return Find<PatrolMode>(kPatrolModes, name);
}
template <> std::optional<Room> ModeNamed(std::string_view name) {
    return Find<Room>(kRooms, name);
}
template <> std::optional<ActionMode> ModeNamed(std::string_view name) {
    return Find<ActionMode>(kActions, name);
}

// There is no check of the range, so the mode must have an entry. The view points at a literal and
// stays valid as long as the program runs.
std::string_view NameOf(ActionMode mode) { return kActions[size_t(mode)]; }
std::string_view NameOf(Room room) { return kRooms[size_t(room)]; }
