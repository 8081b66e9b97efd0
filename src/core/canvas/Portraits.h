// Faces for the interface, also of people who are not in the scene.
#pragma once

#include "core/Manager.h"
#include "creator/CharaLook.h"
#include "engine/render/TextureData.h"

#include <map>
#include <optional>

class Cast;
class CharacterStatus;

// Paints each face when it is first wanted.
class Portraits : public ManagerOf<Portraits> {
public:
    static void Add(const Cast& cast, const art::Wardrobe& wardrobe); // for as long as they live

    using Picture = std::shared_ptr<const TextureData>;
    Picture Find(int id, const CharaLooks::Five& five);
    Picture Paint(const art::Person& who) const;

private:
    std::optional<art::Person> Sitter(int id, const CharaLooks::Five& five) const;

    const Cast* cast_ = nullptr;
    const art::Wardrobe* wardrobe_ = nullptr;
    std::map<int, std::map<CharaLook, Picture>> painted_;
};

// Of the person of that number; none for who has no looks. The five may be those of another slot.
std::shared_ptr<const TextureData> PortraitOf(int id,
                                              const CharaLooks::Five& five = CharaLooks::Live());
// Also of passers-by and guests, who have no number.
std::shared_ptr<const TextureData> PortraitOf(const CharacterStatus& who);
