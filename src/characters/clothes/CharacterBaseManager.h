// Dresses the town's people. Somebody in other clothes has another body, and is otherwise the same:
// mind, timetable, seat and name stay, and so does everybody who refers to them.
//   CharacterBaseManager::Instance()->ChangeCloth(*pupil, Cloth::Gym);
#pragma once

#include "art/people/Figure.h"
#include "characters/clothes/Cloth.h"
#include "core/Manager.h"
#include "creator/CharaLook.h"
#include "persistence/saves/SaveKeeper.h"

class CharacterStatus;

// What somebody looks like.
class Looks : public ComponentOf<Looks> {
public:
    art::Person Own;
    art::Person Shown; // as they are now
    std::string Worn;  // what they have put on last
    CharaLook Dyes;    // colours and patterns of the studio, until another game is loaded
};

// Clothes and bodies are known by words in their names: "Gym", "Swim".
bool Wears(const Object& who, std::string_view clothes);
// All hold for whoever has no clothes of the wardrobe, too.
bool ShowsHair(const Object& who);
bool ShowsFace(const Object& who);
bool WearsSocks(const Object& who);
bool HasOtherClothes(const Object& who); // whoever is no human has not

class CharacterBaseManager : public ManagerOf<CharacterBaseManager>, public SaveKeeper {
public:
    const art::Wardrobe* Wardrobe = nullptr;
    std::function<void(Object& body, const art::Person& person)> Make; // fills in a template

    art::Person PersonOf(const Object& gobj) const; // dressed anew in what they wear

    // False, and nothing has changed, if there are no such clothes for them.
    bool ChangeCloth(Object& gobj, Cloth cloth) const;
    bool ResetCloth(Object& gobj) const; // into their own
    void ChangeMask(Object& gobj) const; // on or off
    void ChangeBody(Object& character, const art::Person& person) const; // keeps what it carries
    // In another pattern, with other eyes or without their hat. What they do and hold stays.
    void Touch(Object& gobj, const art::Person& person) const;

    // What those have put on who can be played; -1: nothing, they wear their own.
    static std::vector<int> ClothesIn(SavedGame& game);
    static void SaveClothes(SavedGame& game, const std::vector<int>& worn);
    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    art::Person PersonIn(std::optional<Cloth> cloth, const Object& gobj) const;
    art::Person Undyed(std::optional<Cloth> cloth, const Object& gobj) const;
    bool Dress(Object& character, std::optional<Cloth> cloth) const;
};
