#include "art/props/Grips.h"

namespace art {

// clang-format off
static constexpr Grip kGrips[] = {
    {"umbrella", "Obj/Kasa", false, {0.067f, -0.028f, -0.028f}, {3.26f, -73.53f, -93.51f}, 1.2f},
    {"parasol", "Obj/KasaFrillDress", false, {0.067f, -0.028f, -0.028f}, {3.26f, -73.53f, -93.51f}, 1.2f},
    {"mic", "Obj/Obj_Mic", false, {0.067f, -0.028f, -0.028f}, {3.26f, -73.53f, -93.51f}, 1.2f},
    {"fan", "Obj/Uchiwa", false, {0.0839f, -0.0333f, -0.0214f}, {0, 0.53f, 0}, 0.75f},
    {"knife", "Obj/Houtyou", false, {0.0724f, -0.0278f, -0.0008f}, {-163, 104.7f, -1.53f}, 1.19f},
    {"pan", "Obj/Frying pan", true, {-0.0674f, -0.0282f, -0.0166f}, {106, 83.98f, 30.79f}, 1.19f},
    {"kite", "Obj/Obj_Tako1", false, {0.062f, -0.023f, -0.036f}, {-10.4f, 108.2f, 101.9f}, 1},
    {"dumbbell", "Scene/Danberu", false, {-0.076f, -0.129f, 0.211f}, {-100.7f, -53.57f, -35.13f}, 1},
    {"dumbbell-left", "Scene/Danberu", true, {-0.256f, -0.166f, 0.164f}, {-99.54f, -115.13f, 22.29f}, 1},
    {"pencil", "Scene/Enpitu", false, {0.0869f, 0.0171f, 0.0653f}, {217.57f, 0, 0}, 1},
    {"scalpel", "Obj/Obj_Mesu", false, {0.0715f, -0.0312f, 0.02f}, {0, 98.43f, 0}, 1},
    {"phone", "Obj/SmartPhoneNew", false, {0.1059f, 0.0017f, 0.1153f}, {173.4f, 23.95f, 3.94f}, 1.43f},
    {"phone-left", "Obj/SmartPhoneNew", true, {-0.1467f, -0.026f, 0.0702f}, {-170.7f, -8.67f, 4.0f}, 1},
    {"wand", "Obj/Obj_JinjaOonusa", false, {0.013f, -0.034f, -0.068f}, {88.75f, 0, -33.68f}, 1},
    {"penlight", "Obj/Obj_PsylliumLight", false, {0.013f, -0.034f, -0.068f}, {88.75f, 0, -33.68f}, 1},
    {"tablet", "Obj/Obj_JinjaSyaku", false, {0.1398f, -0.0517f, -0.0654f}, {-14.4f, -12.66f, -32.4f}, 1},
    {"whisk", "Obj/KitchenAwadate", false, {0.07f, -0.0319f, 0.0754f}, {0, 0, 0}, 1},
    {"bowl", "Obj/KitchenBowl", true, {-0.138f, -0.004f, 0.017f}, {165.4f, 0, 0}, 1},
    {"cup", "Obj/TeaCup", false, {0.154f, -0.17f, -0.047f}, {-52.39f, 97.78f, 91.64f}, 1},
    {"can", "Scene/Coffee", false, {0.077f, 0, -0.037f}, {90, 0, 0}, 1},
    {"chopsticks", "Scene/Hasi", false, {0.1746f, -0.1564f, -0.0492f}, {-137.8f, -7.17f, -116.8f}, 1},
    {"rice-ball", "Scene/Onigiri", false, {-0.008f, -0.034f, -0.015f}, {-19, 25.76f, -51.4f}, 1},
    {"spoon", "Scene/Spoon", false, {0.1888f, -0.1899f, -0.0341f}, {-21.8f, 52.3f, 122.8f}, 1},
    {"fork", "Scene/Fork", false, {0.2197f, -0.1355f, -0.126f}, {169.4f, 219.8f, -30.4f}, 1},
    {"fork-left", "Scene/Fork", true, {-0.2781f, -0.0894f, 0.0611f}, {180.2f, 8.29f, -16.1f}, 1},
    {"table-knife", "Scene/Knife", false, {0.2476f, 0.0095f, 0.0933f}, {-62.46f, 183.36f, -32.87f}, 1},
    {"oden", "Obj/Food_Oden", false, {0.0829f, -0.0362f, 0.0037f}, {12, 38.1f, -53.4f}, 0.7f},
    {"tea-bowl", "Scene/Cha_Yunomi", false, {0.137f, -0.0894f, 0.0021f}, {72.64f, 13.1f, 3.35f}, 0.9f},
    {"tea-whisk", "Scene/Cha_Maze", false, {0.1103f, -0.0239f, 0.0183f}, {-42.8f, 21.2f, -117.1f}, 1},
};
// clang-format on

std::span<const Grip> Grips() { return kGrips; }

} // namespace art
