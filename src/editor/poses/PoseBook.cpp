/*
 * Holds the names of the poses in tables, joins them into the kinds that the studio shows, and
 * tells from a name which layer a pose plays on. Other code addresses a pose by the number of its
 * kind and its place in that kind, so the order of the kinds and of the names within them matters.
 * The names are views of string literals, which last as long as the program, so callers may keep
 * them.
 */
#include "editor/poses/PoseBook.h"

#include <algorithm>
#include <span>

namespace {

using Names = std::span<const std::string_view>;

// clang-format off
constexpr std::string_view kTalk[] = {
    "Hands Hip Pose", "talk_confuse01", "talk_cryarm", "talk_cryhand", "talk_deney",
    "talk_hisohiso", "talk_kurukuru", "talk_surprise", "talk_surprise02", "sowhat", "sitsuji_ojigi",
    "sitsuji_ojigi_02", "cry_fainted", "call", "on_a_call", "finger_pointing", "come_on", "laugh01",
    "laugh02", "thinkingtime", "salute_keirei_boy", "rest_boy", "arm_cross_boy", "arm_cross2_boy",
    "no_01", "no_02_boy", "no_03_boy", "banzai", "thumsup", "heart_pose_boy", "laugh03_boy",
    "quiet_boy", "ears_close_boy", "aprouds01_boy", "aprouds02_boy", "aprouds03_boy",
    "nose_close01_boy", "nose_close02_boy", "shout01_boy", "shade_face_boy", "throw_wave_boy",
    "aprouds04_boy", "kitchen_cut", "training01", "training02", "training03", "training04",
    "training05", "training05-pro", "training06", "pc01", "desk_sleep", "desk_sit_03",
    "desk_sit_04", "desk_atama", "desk_smapho", "desk_write", "eat_standL", "eat 01_LhandDown",
    "kasa Umbrella", "kasa_Umbrella_lace", "Uchiwa Unagi", "Uchiwa HandFan", "kitche_fryingPan01",
    "Ducking", "Crouch.Move", "TukueBanBan", "seeking_hand", "sick_01", "sick_02",
    "sick_01 upperbody", "sick_02 upperbody", "Boxing_tako", "Boxing02", "taunt_01",
    "tako kite flying", "kannushi_oonusa", "kannushi_syaku", "bowl_mixing", "stand_06",
    "training07", "Scalpel01_boy", "Scalpel02_boy", "peace01", "peace02", "peace03", "pray01_boy",
    "pray_01move_boy", "pray_animal_boy", "penlight01", "glass_pose_boy", "giveme_money_boy",
    "loser_pose_boy", "beat_head_boy", "mic",
};
// None of these names contains a part from kUpperBody or kRightArm, so they play on the Base
// layer. A new name that happens to contain one, such as "talk_", would change layer without
// further notice.
constexpr std::string_view kDance[] = {
    "dance_head_spin", "dance_shecker", "dance_spin_flair", "dance_kosak", "dance_spin_01",
    "dance_spin_01_stop", "bird_walk", "jump_walk01", "hip_dance", "waist_dance", "spin01",
    "spin02", "training08", "training09", "drill02",
};
// These too play on the Base layer; none contains a part from the lists below.
constexpr std::string_view kSleep[] = {
    "sleep_hospital", "bed_01", "bed_02", "bed_03", "bed_04", "f02_liedown_02", "f02_liedown_03",
    "laydown_01", "laydown_02", "laydown_03", "bed_beat", "bed_body_beat", "bed_head_beat",
    "bed_leg_move",
};
// All on the Base layer as well. The desk poses with "sit" in their names are in kTalk instead,
// and play on the upper body.
constexpr std::string_view kSit[] = {
    "sit_04", "sit_05", "f02_sit_02", "f02_sit_03", "f02_sit_05", "sit_agura", "photo_sit01_otoko",
    "dogeza", "dogeza_stop",
};
// Comes first in the kind "ALL", so places here are the same in "ALL" and "Other", while a name
// added here moves the places of all the later tables in "ALL". "mic" is in kTalk too, and so
// appears twice in "ALL".
constexpr std::string_view kOther[] = {
    "photo_pose_boy_01", "photo_pose_boy_02", "photo_pose_boy_03", "photo_pose_boy_04",
    "photo_pose_boy_05", "photo_pose_boy_06", "photo_pose_boy_07", "photo_pose_boy_08",
    "photo_pose_boy_09", "photo_pose_boy_10", "photo_pose_boy_11", "photo_pose_boy_12",
    "pose_cute_01_boy", "pose_cute_02_boy", "pose_cute_03", "pose_cute_04", "pose_cute_05",
    "yoga_pose_01", "yoga_pose_02_boy", "insect_move_01", "worm_move_01", "worm_move_02",
    "crawl_run", "skip", "Backflip", "sumo-hand", "skate_01", "skate_02", "skate_03", "skate_04",
    "skate_05", "ninja_pose01", "kabuki_01", "kabuki_01_step", "kabuki_02", "kabuki_02_neck_move",
    "walk_woman01", "kmnc_walk", "pngn_walk", "horror_walk01", "frog_jump", "horrorwalk_02",
    "horrorwalk_03", "horrorwalk_04", "standkneewalk", "crabwalk", "wing_move", "run_over_reaction",
    "rolling_move_boy", "fly_move01", "human_copter", "rolling_move02", "rolling_move03",
    "rolling_move04", "walk_edo", "run_hurry_boy", "fly_move02", "fly_move03", "hand_walk",
    "west_twist_boy", "rolling_move05", "rolling_move06", "rolling_move07", "rolling_move08",
    "horror_walk02", "horror_walk03", "horror_walk04", "horror_walk05", "neck_spin", "head_shake",
    "Fist.hone01", "stand_01_boy", "stand_02_boy", "stand_03_boy", "stand_04", "stand_lean_01_boy",
    "stand_lean_02_boy", "stand_lean_03_boy", "snake", "train_hand", "itomaki ThreadWinding",
    "hip_walk", "hip_jump", "horror_walk06", "car_wiper", "car_wiper2_boy", "be_small", "drill",
    "slide_walk01", "slide_walk02", "slide_walk03", "slide_walk04", "stand_05", "swing",
    "upset_insect", "updown01", "sphinx", "sphinx_walk", "stand_dog", "robot_walk", "army_walk",
    "magic_01", "magic_02", "fast_run", "shake_walk01", "scratch", "water_strider", "mic",
};
// Repeats names that are in the other tables, which is why "ALL" does not join this one. A name
// put here alone would be missing from "ALL".
constexpr std::string_view kNew[] = {
    "sphinx", "sphinx_walk", "giveme_money_boy", "glass_pose_boy", "loser_pose_boy", "stand_dog",
    "training08", "training09", "robot_walk", "army_walk", "magic_01", "magic_02", "fast_run",
    "shake_walk01", "beat_head_boy", "scratch", "drill02", "water_strider", "pray01_boy",
    "pray_01move_boy", "pray_animal_boy", "penlight01",
};

// Parts of names.
constexpr std::string_view kUpperBody[] = {
    "talk_", "Boxing_tako", "pc01", "TukueBanBan", "desk_sleep", "desk_sit_03", "desk_sit_04",
    "desk_atama", "call", "on_a_call", "Agony", "seeking_hand", "sick_01 upperbody",
    "sick_02 upperbody", "laugh01", "laugh02", "thinkingtime", "Uchiwa Unagi", "kitche_fryingPan01",
    "kitchen_cut", "arm_cross_boy", "arm_cross2_boy", "no_01", "no_02_boy", "no_03_boy", "banzai",
    "thumsup", "heart_pose_boy", "ears_close_boy", "aprouds01_boy", "aprouds02_boy", "quiet_boy",
    "nose_close01_boy", "nose_close02_boy", "desk_smapho", "desk_write", "eat_standL",
    "eat 01_LhandDown", "Fist.hone01", "neck_spin", "shout01_boy", "kannushi_oonusa",
    "kannushi_syaku", "train_hand", "itomaki ThreadWinding", "bowl_mixing", "Scalpel01_boy",
    "Scalpel02_boy", "peace01", "peace02", "pray_01move_boy", "penlight01", "magic_01",
};
// Also parts of names, and asked before kUpperBody: a name that fits both lists gets the right
// arm.
constexpr std::string_view kRightArm[] = {
    "kasa Umbrella", "Uchiwa HandFan", "laugh03_boy", "tako kite flying", "kasa_Umbrella_lace",
    "mic",
};
// clang-format on

bool HasOneOf(std::string_view pose, Names parts) {
    // Finds a part anywhere in the name and minds upper and lower case. "call" thus covers
    // "on_a_call" too, whereas "sick_01 upperbody" does not cover the plain "sick_01". An empty
    // string in a list would match every pose.
    return std::ranges::any_of(parts, [&](auto part) { return pose.find(part) != pose.npos; });
}

// Appends the lists in the order given, without sorting or removing doubles. The views are copied,
// not the text behind them.
PoseKind Joined(const char* title, std::initializer_list<Names> lists) {
    PoseKind kind{title, {}};
    for (const Names names : lists) kind.anime.insert(kind.anime.end(), names.begin(), names.end());
    return kind;
}

} // namespace

const std::vector<PoseKind>& PoseKinds() {
    // Built at the first call and kept, so references to the kinds and their names stay valid. The
    // tab and PoseMode use the places in this list, 0 for "ALL" to 6 for "New", so a kind put in
    // between would shift the numbers used there.
    static const std::vector<PoseKind> kKinds = {
        Joined("ALL", {kOther, kTalk, kSleep, kSit, kDance}),
        Joined("Talk", {kTalk}),
        Joined("Dance", {kDance}),
        Joined("Sleep", {kSleep}),
        Joined("Sit", {kSit}),
        Joined("Other", {kOther}),
        Joined("New", {kNew}),
    };
    return kKinds;
}

// For example, "talk_deney" is not in kRightArm but contains "talk_", so it gets UpperBody.
// "peace03" fits neither list, although "peace01" and "peace02" are in kUpperBody, and gets Base.
AnimationLayer LayerOfPose(std::string_view pose) {
    if (HasOneOf(pose, kRightArm)) return AnimationLayer::RightArm;
    return HasOneOf(pose, kUpperBody) ? AnimationLayer::UpperBody : AnimationLayer::Base;
}
