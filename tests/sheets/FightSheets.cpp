// Draws blows and what follows them, from picture to picture.
//   build/release/tests/FightSheets /tmp/sheets kick rise
//   montage /tmp/sheets/kick-*.png -tile 4x -geometry +2+2 /tmp/kick.png
// Without names it draws all.
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"

#include <cstdio>

namespace {

// Stages blows between the player and one opponent on an emptied ground and films what follows.
// Strike films the player's blows, BeStruck the opponent's; both call Meet to set the two face to
// face, then Film to strike and take twelve pictures. The player stays the same through all strips
// while the opponent is made anew, so Meet first lets time pass and then resets place, direction
// and weapon.
constexpr Vec3 kPlace{45, 0, -30};
constexpr float kFrame = 1 / 50.f;

class Studio {
public:
    Studio(std::string folder, std::vector<std::string> wanted)
        : folder_(std::move(folder)), wanted_(std::move(wanted)) {
        game.scenes.Load("proving-ground");
        Frames(3);
        eye_ = OpenEye(game);
        player_ = System().m_Character;
        // Everyone but the player is switched off, so nobody walks into the picture or joins the
        // fight.
        for (const CharacterStatus* other : game.world.FindAll<CharacterStatus>())
            if (other->object != player_) other->object->SetActive(false);
        game.world.Find("Canvases")->SetActive(false);
    }

    // So many blows in a row. The film begins so many frames after the last one has.
    struct Blows {
        const char* who;
        int count = 1, start = 0;
        float distance = 1.1f;
        const char* weapon = "Fist";
        int between = 3; // frames
        float width = 1; // of what one sees
    };
    void Strike(const std::string& name, const Blows& blows) {
        if (!IsWanted(name)) return;
        Meet(blows);
        Film(name, blows, *player_, 30);
    }
    void BeStruck(const std::string& name, const Blows& blows) {
        if (!IsWanted(name)) return;
        Meet(blows);
        // Only after Meet, which replaces other_: a target set earlier would belong to the
        // opponent before.
        other_->Get<ItemHandler>()->Target = player_;
        Film(name, blows, *other_, 50);
    }

private:
    bool IsWanted(const std::string& name) const {
        // Names must match in full, and no names at all means every strip.
        return wanted_.empty() || std::ranges::find(wanted_, name) != wanted_.end();
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i) game.Advance(kFrame);
    }
    void Meet(const Blows& blows) {
        if (other_) other_->DestroyNow();
        // Five seconds for the player to get over the strip before.
        Frames(250);
        player_->Get<CharacterController>()->SetPosition(kPlace);
        // The player looks along x, where the opponent is put, who is turned the other way to look
        // back.
        player_->Get<CharacterController>()->SetRotation(Turned({0, 90, 0}));
        other_ = AddCharacter(*game.world.Find("People"), blows.who,
                              kPlace + Vec3{blows.distance, 0, 0}, -90);
        Frames(30);
        auto& bag = *player_->Get<Inventory>();
        // The fist is handed out like the other weapons, since the player may still hold the one
        // from an earlier strip.
        bag.PickupItem(bag.Types->Find(blows.weapon)->m_ID, 1, true, true);
        Frames(30);
    }
    void Film(const std::string& name, const Blows& blows, const Object& who, int pause) {
        for (int i = 0; i < blows.count; ++i) {
            who.Get<ItemHandler>()->TryUse();
            // The pause lies between blows only; after the last one start counts instead. For
            // "kick" the blows fall at frames 0, 30 and 60, and the film begins at 120.
            Frames(i + 1 < blows.count ? pause : blows.start);
        }
        Vec3 middle = (player_->Position() + other_->Position()) / 2;
        // Moves the view towards the one who is struck, to leave room for the fall: up x when the
        // player strikes, down x when the opponent does.
        middle += Vec3{&who == other_.Get() ? -0.6f : 0.6f, 0.85f, 0} * blows.width;
        // Width scales distance and shift alike: 1.5 puts the camera 5.4 m to the side instead of
        // 3.6. It is placed once and stands still for the whole film.
        eye_->object->SetPosition(middle + Vec3{0.3f, 0.5f, -3.6f} * blows.width);
        eye_->object->LookAt(middle);
        for (int i = 0; i < 12; ++i) {
            char number[16];
            std::snprintf(number, sizeof number, "-%02d", i);
            picture_.SavePng(game, folder_ + "/" + name + number + ".png");
            Frames(blows.between);
        }
    }

    std::string folder_;
    std::vector<std::string> wanted_;
    Game game;
    Content content{game, "/tmp"};
    Ref<Camera> eye_;
    Ref<Object> player_, other_;
    Picture picture_{{.width = 480, .height = 330}};
};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("FightSheets FOLDER [NAME ...]"), 1;
    Studio studio(words[1], {words + 2, words + count});
    studio.Strike("punch", {.who = "MobBoy_11", .distance = 1.8f});
    studio.Strike("kick",
                  {.who = "MobBoy_11", .count = 3, .start = 60, .between = 5, .width = 1.5f});
    // The same blows as "kick", but seen later and longer: twelve pictures 25 frames apart, from
    // 1.4 to 6.9 seconds after the last blow.
    studio.Strike("rise",
                  {.who = "MobBoy_11", .count = 3, .start = 70, .between = 25, .width = 1.5f});
    studio.Strike("sword", {.who = "MobBoy_11", .distance = 1.5f, .weapon = "BambooSword"});
    studio.BeStruck("struck", {.who = "MobMan_KickBoxer_A", .start = 18});
    studio.BeStruck("kicked",
                    {.who = "MobMan_KickBoxer_A", .count = 3, .start = 80, .width = 1.3f});
}
