// Draws blows and what follows them, a picture each tenth of a second.
//   build/release/tests/FightSheets /tmp/sheets
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/Noticed.h"
#include "kit/characters/items/ItemHandler.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Content.h"

#include <cstdio>

namespace {

constexpr Vec3 kPlace{45, 0, -30};
constexpr float kFrame = 1 / 50.f;
constexpr int kBetween = 4; // frames from picture to picture

class Studio {
public:
    explicit Studio(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("proving-ground");
        Frames(3);
        SettingManager::Instance()->HideUIFlag = true;
        eye_ = game.world.Add("Eye").Add<Camera>();
        eye_->object->tag = "MainCamera";
        LetAreasNotice(*eye_->object);
        player_ = System().m_Character;
    }

    // The player strikes so many times in a row.
    void Strike(const std::string& name, const char* who, int blows, int start = 0,
                float distance = 1.1f) {
        Meet(who, distance);
        for (int i = 0; i < blows; ++i) {
            player_->Get<ItemHandler>()->TryUse();
            Frames(i + 1 < blows ? 30 : start);
        }
        Take(name, 14);
    }
    void BeStruck(const std::string& name, const char* who, int blows, int start = 0) {
        Meet(who, 1.1f);
        auto& hands = *other_->Get<ItemHandler>();
        hands.Target = player_;
        for (int i = 0; i < blows; ++i) {
            hands.TryUse();
            Frames(i + 1 < blows ? 50 : start);
        }
        Take(name, 14);
    }

private:
    void Frames(int count) {
        for (int i = 0; i < count; ++i) game.Advance(kFrame);
    }
    void Meet(const char* who, float distance) {
        if (other_) other_->DestroyNow();
        Frames(150);
        player_->Get<CharacterController>()->SetPosition(kPlace);
        player_->Get<CharacterController>()->SetRotation(Turned({0, 90, 0}));
        other_ = AddCharacter(*game.world.Find("People"), who, kPlace + Vec3{distance, 0, 0}, -90);
        Look();
        Frames(30);
    }
    void Look() {
        Vec3 middle = (player_->Position() + other_->Position()) / 2;
        middle.y = 0.85f;
        eye_->object->SetPosition(middle + Vec3{0.3f, 0.5f, -3.8f});
        eye_->object->LookAt(middle);
    }
    void Take(const std::string& name, int pictures) {
        for (int i = 0; i < pictures; ++i) {
            Frames(kBetween);
            Look();
            char number[8];
            std::snprintf(number, sizeof number, "-%02d", i);
            picture_.SavePng(game, folder_ + "/" + name + number + ".png");
        }
    }

    std::string folder_;
    Game game;
    Content content{game, "/tmp"};
    Ref<Camera> eye_;
    Ref<Object> player_, other_;
    Picture picture_{{.width = 400, .height = 400}};
};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("FightSheets FOLDER"), 1;
    Studio studio(words[1]);
    studio.Strike("punch", "MobBoy_11", 1, 0, 1.8f);
    studio.Strike("kick", "MobBoy_11", 3, 50);
    studio.BeStruck("struck", "MobMan_KickBoxer_A", 1);
    studio.BeStruck("kicked", "MobMan_KickBoxer_A", 3, 60);
}
