// What the player has made of somebody who can be played: parts, colours and patterns, by their
// numbers in the creator's lists.
//   CharaLook& girl = CharaLooks::Live()[1];
//   girl.HairNum = 12;
//   figures.Build(body, Dressed(girl, 1, cast.At(8).looks));
#pragma once

#include "art/people/Figure.h"

#include <map>
#include <string>
#include <vector>

enum class LookPart { Cloth, Hair, Face, Eye, Glasses, Mask, HairAcce };

struct CharaLook {
    static constexpr int kOwn = -1; // as the cast has it; of things for the head: none is 0

    int ClothNum = kOwn, HairNum = kOwn, FaceNum = kOwn, EyeColorNum = kOwn;
    int GlassesNum = kOwn, MaskNum = 0, HairAcceNum = 0;
    int HairColor = kOwn, GlassColor = kOwn, MaskColor = kOwn, AcceColor = kOwn; // of the palette
    std::map<int, std::array<int, 2>> ClothMateColor; // by outfit; each keeps its own
    std::map<int, int> MateUVOffsetNum;               // patterns, by outfit

    int& Of(LookPart part);
};

// Of the five, in the order of ChangeCharacter. They go along from scene to scene.
class CharaLooks {
public:
    static std::array<CharaLook, 5>& Live();
    static void Load(int slot);         // those without stored looks are as the cast has them
    static bool Save(int slot);         // false: nothing was written
    static void Copy(int from, int to); // a game saved in another slot takes them along
    static void DeleteSaveData(int slot);
};

struct LookOffer {
    int number = 0;
    std::string key;  // in the wardrobe
    std::string name; // the key of its text
};
const std::vector<LookOffer>& OffersOf(LookPart part, int chara);
art::Person Dressed(const CharaLook& look, int chara, art::Person own);

// Some clothes leave no room for others; they come with abilities, too.
bool CanWear(LookPart part, const CharaLook& look, int chara);
std::vector<std::string> AbilitiesOf(const CharaLook& look, int chara); // keys of texts

Color PaletteColor(int number);
