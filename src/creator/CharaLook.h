// What the player has made of somebody who can be played: parts, colours and patterns, by their
// numbers in the creator's lists.
//   CharaLook& girl = CharaLooks::Live()[1];
//   girl.HairNum = 12;
//   figures.Build(body, Dressed(figures.wardrobe, girl, 1, cast.At(8).looks));
#pragma once

#include "art/people/Figure.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class MaterialChangeColorInfo;
class Object;
struct CastMember;

inline constexpr std::array kPlayedIDs{48, 8, 100, 101, 144}; // in the order of ChangeCharacter
std::optional<int> PlayedNumber(int id);                      // their place in it

enum class LookPart { Cloth, Hair, Face, Eye, Glasses, Mask, HairAcce };

struct CharaLook {
    static constexpr int kOwn = -1; // as the cast has it; of things for the head: none is 0
    static constexpr int kLeastHead = 90, kMostHead = 150;

    int ClothNum = kOwn, HairNum = kOwn, FaceNum = kOwn, EyeColorNum = kOwn;
    int GlassesNum = kOwn, MaskNum = 0, HairAcceNum = 0;
    int Worn = kOwn; // picked in the town, in place of ClothNum: what they return to
    int HairColor = kOwn, GlassColor = kOwn, MaskColor = kOwn, AcceColor = kOwn; // of the palette
    int HeadSize = 100;                                                          // in hundredths
    std::map<int, std::array<int, 2>> ClothMateColor; // by outfit; each keeps its own
    std::map<int, int> MateUVOffsetNum;               // patterns, by outfit
    std::string Cname;                                // typed by the player; empty: the cast's

    int& Of(LookPart part);
    int Of(LookPart part) const { return CharaLook(*this).Of(part); }
    int Clothes() const { return Worn == kOwn ? ClothNum : Worn; }
    // Of these clothes.
    void SetClothColor(size_t slot, int color);
    int ClothColor(size_t slot) const;
    int ColorOf(LookPart part, size_t slot) const; // of anything
    void SetColor(LookPart part, size_t slot, int color);
    int Pattern() const;
    auto operator<=>(const CharaLook&) const = default;
};

// Of the five, in the order of ChangeCharacter. They go along from scene to scene.
class CharaLooks {
public:
    using Five = std::array<CharaLook, 5>;

    static Five& Live();
    static Five Of(int slot); // those without stored looks are as they were at first
    static bool AreDesigned(int slot);
    static void Load(int slot);
    static void LoadToDesign(int slot); // what they have put on is theirs
    // What has changed here since then. From the creator, with the names in the slot's records.
    // False: nothing was written.
    static bool Save(int slot);
    static void Write(int slot);          // the looks alone, as a part of a larger save
    static bool DeleteSaveData(int slot); // false: they are still there
};

struct LookOffer {
    int number = 0;
    std::string key;  // in the wardrobe; eyes have none, see art::EyeColor
    std::string name; // the key of its text
};
const std::vector<LookOffer>& OffersOf(LookPart part, int chara);
std::string NameOf(LookPart part, const LookOffer& offer); // in the player's language

art::Person Dressed(const art::Wardrobe& wardrobe, const CharaLook& look, int chara,
                    art::Person own);
art::Person Dyed(art::Person person, const CharaLook& look); // its colours and patterns alone
art::Person LooksOf(const art::Wardrobe& wardrobe, const CastMember& who, // whoever it is
                    const CharaLooks::Five& five = CharaLooks::Live());

// The colours of a figure's part that can be changed, if it has any.
const MaterialChangeColorInfo* ColorsOn(Object& figure, LookPart part);

// Some clothes leave no room for others; they come with abilities, too.
bool CanWear(LookPart part, const CharaLook& look);
std::vector<std::string> AbilitiesOf(const CharaLook& look); // keys of texts

const std::map<int, Color>& Palette(); // by the numbers that looks keep
Color PaletteColor(int number);
