/*
 * Picks an icon and an accent colour for an item by its type and adds a button that shows them. A
 * linear search through a fixed table finds the look, with a general one for types that have no
 * row.
 */
#include "props/items/ItemLooks.h"

#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"

using namespace ui;

namespace {

struct Look {
    ItemSub::Type type;
    Icon icon;
    // Only refers to the theme's colour, so whatever a row names has to live as long as the table.
    const Paint& accent;
};
constexpr Look kLooks[] = {
    {ItemSub::Type::Eat, Icon::Food, theme.orange},
    {ItemSub::Type::Drink, Icon::Drink, theme.blue},
    {ItemSub::Type::Medicine, Icon::Drink, theme.pink},
    {ItemSub::Type::Bouquet, Icon::Blossom, theme.pink},
    {ItemSub::Type::FireWorks, Icon::Sparkle, theme.orange},
    {ItemSub::Type::SmallMist, Icon::Shrink, theme.blue},
    {ItemSub::Type::BigFaceMist, Icon::Grow, theme.pink},
    {ItemSub::Type::DanceMist, Icon::Sound, theme.purple},
    {ItemSub::Type::CalmdownMist, Icon::Heart, theme.green},
    {ItemSub::Type::LandMine, Icon::Star, theme.red},
    {ItemSub::Type::RollingPlate, Icon::Dizzy, theme.yellow},
    {ItemSub::Type::Charm, Icon::Heart, theme.pink},
    {ItemSub::Type::PistolBullet, Icon::Weapon, theme.blue},
    {ItemSub::Type::ShotGunBullet, Icon::Weapon, theme.red},
    {ItemSub::Type::AssaultRifleBullet, Icon::Weapon, theme.green},
    {ItemSub::Type::SniperRifleBullet, Icon::Weapon, theme.purple},
    {ItemSub::Type::RocketBullet, Icon::Weapon, theme.blue},
};
// Stands in for types without a row in kLooks, so LookOf can return a reference in every case.
constexpr Look kOther{ItemSub::Type::None, Icon::Bag, theme.purple};

const Look& LookOf(const ItemSub& item) {
    // The first row that fits counts, so a second row for the same type would have no effect.
    const auto look = std::ranges::find(kLooks, item.type, &Look::type);
    return look == std::end(kLooks) ? kOther : *look;
}

} // namespace

Button& AddItemButton(Widget& to, const ItemSub& item, const std::function<void()>& onPress) {
    const Look& look = LookOf(item);
    // The item's Name serves as the key of the shown text.
    Button& button =
        to.Add<Button>(Place{.size = {0, 56}}, Localize::FindKey(item.Name), look.icon, onPress);
    button.accent = look.accent;
    button.align = 0;
    return button;
}
