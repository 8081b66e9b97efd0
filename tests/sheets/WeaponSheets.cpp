// Draws somebody with each weapon: standing, walking, and using it, from the front and from the
// side.
//   build/release/tests/WeaponSheets girl /tmp/sheets Bow Pistol      # or boy, or child
//   montage -label '%t' /tmp/sheets/*.png -tile 6x -geometry +2+2 /tmp/sheet.png
// Without names it draws all.
#include "HiddenDisplay.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "props/Weapons.h"
#include "scenes/Content.h"

#include <cstdio>
#include <span>

namespace {

constexpr Vec3 kPlace{75, 0, -37};
constexpr int kChild = 101;

class Studio {
public:
    // Begin uses game and content, so both must stay declared before girl_; eye_ and picture_
    // don't exist yet while it runs.
    explicit Studio(std::string_view who) : girl_(Begin(who)) {}
    void Take(const ItemType& weapon, const std::string& folder);

private:
    void Live(float seconds) {
        for (float t = 0; t < seconds; t += 1 / 30.f) game.Advance(1 / 30.f);
    }
    // Saves two pictures of the same instant, since the game isn't advanced between them. The
    // eye's offsets are turned with the character, so front and side stay true whichever way they
    // face.
    void Save(const std::string& file) {
        // The point looked at is 0.95 above the character's origin and 0.2 ahead, which leaves
        // room for what the hands hold out.
        const Vec3 middle = girl_.ToWorld({0, 0.95f, 0.2f});
        constexpr std::pair<const char*, Vec3> sides[] = {{" a front.png", {0.8f, 0.3f, 2.2f}},
                                                          {" b side.png", {2.2f, 0.3f, 0.2f}}};
        for (const auto& [side, from] : sides) {
            eye_.object->SetPosition(middle + girl_.Rotation() * from);
            eye_.object->LookAt(middle);
            eye_.OrthographicSize = 1.05f;
            picture_.SavePng(game, file + side);
        }
    }

    HiddenDisplay display_;
    Game game;
    Content content{game};
    Object& girl_;
    Camera& eye_ = game.world.Add("Eye").Add<Camera>();
    Picture picture_{{.width = 480, .height = 480}};

    // Loads the scene, adds the child as a fourth choice, selects who is to be drawn and clears
    // the others away. Returns the selected character, which girl_ then refers to for the Studio's
    // whole life.
    Object& Begin(std::string_view who) {
        game.scenes.Load("proving-ground");
        Live(1);
        SystemManager& system = System();
        Object& child =
            AddCharacter(*game.world.Find("People"), content.cast.At(kChild).objectName, kPlace);
        MakePlayable(child);
        // Slot 3 must be filled before the selection below, which may ask for it.
        system.ChangeCharacter[3] = child;
        // Any word but "boy" and "child" selects 1.
        system.ChangeSelectCharacter(who == "boy" ? 0 : who == "child" ? 3 : 1, true);
        // This has to follow the selection, as the one spared is whoever is selected by now.
        for (const CharacterStatus* other : game.world.FindAll<CharacterStatus>(Among::All))
            if (other != system.m_CharacterStatus) other->object->Destroy();
        game.world.Find("Canvases")->SetActive(false);
        return *system.m_Character;
    }
};

// Shows one weapon in three phases, two pictures each, such as "Bow 1 a front.png" and "Bow 2
// walks b side.png". The numbers and letters keep the files in order when sorted by name.
void Studio::Take(const ItemType& weapon, const std::string& folder) {
    auto& bag = *girl_.Get<Inventory>();
    auto& hands = *girl_.Get<ItemHandler>();
    // The walk of the previous weapon led away from here, so each one starts from the same place
    // again.
    girl_.Get<CharacterController>()->SetPosition(kPlace);
    if (weapon.ammunition) bag.PickupItem(weapon.ammunition->m_ID, 50, false, false);
    bag.PickupItem(weapon.m_ID, 5, true, true);
    Live(1);
    const std::string name = folder + "/" + weapon.name;
    Save(name + " 1");
    game.input.SetAxis("Vertical", 1);
    Live(1);
    Save(name + " 2 walks");
    // The axis holds its value until set again; without this the character would still be walking
    // in the third phase.
    game.input.SetAxis("Vertical", 0);
    Live(0.7f);
    if (weapon.ammunition) hands.SetAiming(true);
    hands.TryUse();
    // Weapons with ammunition are aimed first and drawn 1.5 s after use begins, the others after
    // 0.25 s, while the stroke is still under way.
    Live(weapon.ammunition ? 1.5f : 0.25f);
    Save(name + " 3 uses");
    // Ends the use and lets a second pass, so that the next weapon doesn't begin in the middle of
    // this one.
    hands.SetAiming(false);
    hands.EndUse();
    Live(1);
}

} // namespace

int main(int count, char** words) {
    if (count < 3) return std::puts("WeaponSheets girl|boy|child FOLDER [WEAPON...]"), 1;
    // With just three words this is empty, which stands for all weapons.
    const std::span<char*> wanted(words + 3, words + count);
    Studio studio(words[1]);
    const auto types = LoadItemTypes();
    // Ammunition gets no pictures of its own; Take hands it out along with its weapon.
    for (const auto& type : types->All())
        if (type->kind != ItemKind::Ammunition &&
            (wanted.empty() || std::ranges::find(wanted, type->name) != wanted.end()))
            studio.Take(*type, words[2]);
}
