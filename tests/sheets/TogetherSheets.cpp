// Draws the player with others: hand in hand along the beach, and what else two people do.
//   build/release/tests/TogetherSheets /tmp/sheets
#include "Guide.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "conversation/TalkManager.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/Noticed.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Content.h"

#include <cstdio>

namespace {

constexpr Vec3 kBeach{60, -1, -245}, kAlong{35, -1, -245};
constexpr int kGirl = 3, kBoy = 70, kChild = 103;

struct Pair {
    int player, partner; // the player's by the place among those who can be played
};
constexpr Pair kPairs[] = {{0, kGirl}, {0, kBoy}, {1, kGirl}, {1, kChild}, {2, kBoy}, {2, kChild}};

class Studio {
public:
    explicit Studio(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("velmaren");
        Frames(3);
        SettingManager::Instance()->HideUIFlag = true;
        eye_ = game.world.Add("Eye").Add<Camera>();
        eye_->object->tag = "MainCamera";
        LetAreasNotice(*eye_->object);
        guests_ = game.world.Add("Guests");
    }
    void Draw(const Pair& pair);

private:
    void Frames(int count) {
        for (int i = 0; i < count; ++i) game.Advance(1 / 30.f);
    }
    void Take(const std::string& name, Vec3 from) {
        const Object& player = *System().m_Character;
        eye_->object->SetPosition(player.ToWorld(from));
        eye_->object->LookAt(player.ToWorld({0.2f, 0.9f, 0.1f}));
        game.Advance(1 / 30.f);
        picture_.SavePng(game, folder_ + "/" + name + ".png");
    }
    void Walk(const std::string& name, float stick, Vec3 to);
    void Meet(const std::string& name, void (TalkManager::*act)(), int frames);

    std::string folder_;
    Game game;
    Content content{game, "/tmp"};
    Ref<Camera> eye_;
    Ref<Object> guests_, guest_;
    Picture picture_{{.width = 480, .height = 480}};
};

void Studio::Walk(const std::string& name, float stick, Vec3 to) {
    int frame = 0;
    const auto look = [&] {
        ++frame;
        if (frame == 45) Take(name + " from the front", {0.3f, 1.2f, 2.3f});
        if (frame == 60) Take(name + " from behind", {0.3f, 1.4f, -2.3f});
    };
    Guide{game, stick, look}.LeadTo(to);
}

void Studio::Meet(const std::string& name, void (TalkManager::*act)(), int frames) {
    (TalkManager::Instance()->*act)();
    Frames(frames);
    Take(name, {2.2f, 1.4f, 0.2f});
    Take(name + " from above", {0.9f, 2.4f, -1.2f});
    Frames(120);
}

void Studio::Draw(const Pair& pair) {
    System().ChangeSelectCharacter(pair.player, true);
    Object& leader = *System().m_Character;
    leader.Get<CharacterController>()->SetPosition(kBeach);
    guest_ =
        AddCharacter(*guests_, content.cast.At(pair.partner).objectName, kBeach + leader.Forward());
    Frames(20);
    const std::string name = std::to_string(pair.player) + "-" + std::to_string(pair.partner);
    auto& partner = *guest_->Get<CharacterStatus>();
    partner.Likability[size_t(leader.Get<CharacterStatus>()->ID)] = 70;
    TalkManager::Instance()->g_Status = partner;
    Meet(name + " high five", &TalkManager::HighFive, 24);
    Meet(name + " hug", &TalkManager::Hug, 50);
    TalkManager::Instance()->HoldHands();
    Walk(name + " walk", 0.4f, kAlong);
    Walk(name + " run", 1, kBeach);
    HoldHandsIKManager::Instance()->EndHoldHands();
    guest_->Destroy();
    Frames(2);
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("TogetherSheets FOLDER"), 1;
    Studio studio(words[1]);
    for (const Pair& pair : kPairs) studio.Draw(pair);
}
