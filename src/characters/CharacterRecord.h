// What the town knows about somebody, whether here or not. This is what a save keeps.
#pragma once

#include "characters/SharedList.h"
#include "math/Vec.h"

#include <cstdint>
#include <string>

struct ItemSub;

struct CharacterRecord {
    enum class Personality { Kurai, Otonasii, Futu, Akarui, Kappatu, Kougeki };
    enum class Club {
        None,
        Soccer,
        Valley,
        Tennis,
        BaseBall,
        Takkyu,
        Rikujo,
        Kendo,
        KickBoxing,
        Basket,
        Swim,
        Ride,
        Book,
        StudentCouncil,
        Sadou,
        Kyudo
    };
    enum class SushiType { Tokujou, Jou, Nami, WasabiYamamori, WasabiGunkan, SakanaHone };
    static constexpr int kNobody = -1; // is never saved, and nobody comes to like them
    static constexpr int kMostMoney = 999'999'999;
    static constexpr int kMostMood = 9'999'999;
    static constexpr int kMostLikability = 999;
    static constexpr float kMostStrength = 9'999'999;
    static constexpr size_t kLongestText = 400; // bytes
    static constexpr size_t kRoomForItems = 10;

    int ID = kNobody;
    int Sex = 0; // 0 male, 1 female
    int Age = 16;
    float Stature = 165; // centimetres
    std::string Name;
    bool NameChange = false; // the player chose the name
    bool ActiveOnVisible = false;

    // Strength. How somebody fares just now, their Health knows.
    int HPMax = 100, HP = 100;
    int Sield = 100, SieldMax = 100;
    int MP = 100, MPMax = 100;
    float ArmStrength = 1, LegStrength = 1, Intelligence = 1;

    // The day.
    Vec3 Position, Rotation;
    int State = 0, AnimeState = 0, Goto = 0;
    int Hungry = 0; // 0..100
    int Condition = 0;
    int Money = 500;
    std::string WantEat;
    int WantGo = 0;
    SushiType Event_EatType = SushiType::Jou;

    // Feelings.
    bool Revenge = false; // strikes back
    int isMood = 0;
    Personality isPersonality = Personality::Futu;
    SharedList<int16_t> Likability{150}; // towards the person of each number, -999..999
    int LikingOf(int id) const;          // 0 for itself and for whoever has no number

    // School.
    int ClassRoom = 0; // 11, 12, 21, 22, 31 or 32
    Club JoinedClub = Club::None;

    // The body.
    bool LookAt = true, LookAt_HeadRotate = true, LookAt_EyeRotate = true;
    float RagdollResetTime = 3;
    bool isDown = false, isSwim = false;
    bool AnimatorOFF_OnUnvisible = true, AnimatorCull_OnUnvisible = true;

    SharedList<std::shared_ptr<ItemSub>> items;

    // What was read from outside may be anything. Values that make no sense become the other's.
    void Mend(const CharacterRecord& otherwise);
    // From now on both have their feelings and their things in common.
    void TakeOver(const CharacterRecord& other, bool alsoNobody = false); // else it keeps its ID
};
