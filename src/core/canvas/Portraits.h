// Faces for the interface, also of people who are not in the scene.
#pragma once

#include "core/Manager.h"
#include "creator/CharaLook.h"
#include "engine/render/TextureData.h"
#include "engine/ui/Panels.h"

#include <future>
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
    Picture Soon(int id, const CharaLooks::Five& five); // none while it is being painted
    Picture Paint(const art::Person& who) const;

private:
    using Painting = std::shared_future<Picture>;
    const Painting& PaintingOf(int id, const CharaLooks::Five& five);
    std::optional<art::Person> Sitter(int id, const CharaLooks::Five& five) const;

    const Cast* cast_ = nullptr;
    const art::Wardrobe* wardrobe_ = nullptr;
    std::map<int, std::map<CharaLook, Painting>> painted_;
};

// Of the person of that number; none for who has no looks. The five may be those of another slot.
std::shared_ptr<const TextureData> PortraitOf(int id,
                                              const CharaLooks::Five& five = CharaLooks::Live());
// Also of passers-by and guests, who have no number.
std::shared_ptr<const TextureData> PortraitOf(const CharacterStatus& who);

// For windows with many faces, which would take long to open: each comes in when it is painted.
struct PortraitImage : ui::Image {
    explicit PortraitImage(ui::Place place, float radius) : Image(place, nullptr, radius) {}
    void Show(int id, const CharaLooks::Five& looks = CharaLooks::Live());
    void Show(const CharacterStatus& who);
    void Update(float) override;
    void Draw(ui::Painter& p) override;

private:
    int id_ = -1;
    CharaLooks::Five looks_;
};
