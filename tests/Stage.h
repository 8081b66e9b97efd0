// A lit floor with the five who can be played, and nobody else about: quick to set up.
//   Stage stage(game, content);
//   stage.Lead(3);                                 // somebody's turn
//   Object& friendly = stage.Invite("MobGirl_03"); // stands in front, and likes the player
#pragma once

#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "conversation/TalkManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/light/Lighting.h"
#include "creator/CharaLook.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scene.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "scenes/Centre.h"
#include "scenes/Content.h"
#include "world/Daylight.h"

class Stage {
public:
    static constexpr int kBoy = 0, kGirl = 1, kSmallBoy = 2, kSmallGirl = 3, kCatButler = 4;
    // The distance at which Invite puts the guest, and half the width of the floor, which is thus
    // 40 across.
    static constexpr float kTalking = 1.1f, kWide = 20; // metres

    Stage(Game& game, Content& content) : game_(game) {
        // Registered before it is loaded by that name. The function keeps a reference to content,
        // which must therefore outlive any loading of the stage.
        game.scenes.Register("stage", [&](Scene& scene) { return Build(scene, content); });
        game.scenes.Load("stage");
        Frames(3);
        // Guests get a parent outside the stage's own people, added once the scene has been loaded
        // and has run three frames.
        guests_ = game.world.Add("Guests");
    }

    void Frames(int count) {
        // Thirty frames make a second, so Frames(3) is a tenth of one.
        for (int i = 0; i < count; ++i) game_.Advance(1 / 30.f);
    }

    // Sends all five back to their row first, so the one who led before does not stay at the
    // origin. Only then does the chosen one take over and step to the middle, where Invite expects
    // the player.
    Object& Lead(int index) {
        for (size_t i = 0; i < kPlayedIDs.size(); ++i)
            Put(*System().ChangeCharacter[i], {3 * float(i), 0, -8});
        System().ChangeSelectCharacter(index, true);
        Object& player = *System().m_Character;
        Put(player, {});
        return player;
    }

    // Call Lead first: the guest is put in front of the origin and turned by 180 to face it, and
    // its liking is set for whoever is the player at that moment. There is one guest at a time, so
    // the last one goes home first.
    Object& Invite(const std::string& name) {
        SendHome();
        guest_ = AddCharacter(*guests_, name, {0, 0, kTalking}, 180);
        if (auto* animator = guest_->GetBelow<Animator>(Among::All)) animator->PosesUnseen = true;
        // The guest lives for ten frames before its mind is told to stop.
        Frames(10);
        if (auto* mind = guest_->Get<CharacterAI>()) Interrupt(*mind, MoveMode::Stop);
        auto& status = *guest_->Get<CharacterStatus>();
        // Liking is kept for each player by ID, so leading somebody else afterwards does not carry
        // it over.
        status.Likability[size_t(System().m_CharacterStatus->ID)] = 100;
        TalkManager::Instance()->g_Status = status;
        return *guest_;
    }
    void SendHome() {
        // Nothing to do, and no frames spent, when nobody was invited.
        if (!guest_) return;
        guest_->Destroy();
        Frames(2);
    }

private:
    static void Put(Object& who, Vec3 at) {
        auto& controller = *who.Get<CharacterController>();
        controller.SetPosition(at);
        controller.SetRotation({});
        // Otherwise movement from before could carry them off the new place.
        controller.StopMovement();
    }
    static SceneBuild Build(Scene& scene, Content& content) {
        // Comes first, because the light, the cast of players and the camera below are all entered
        // in this system.
        SystemManager& system = AddCentre(scene, content);
        system.lighting->m_light = scene.Add("Daylight").Add<Daylight>();
        art::Mesh floor;
        floor.Ink(0xd8d2c0).Box({-kWide, -1, -kWide}, {kWide, 0, kWide});
        content.models.AddSolidMesh(scene.Add("Floor"), std::move(floor));
        Object& people = scene.Add("People");
        for (size_t i = 0; i < kPlayedIDs.size(); ++i) {
            const std::string& name = content.cast.At(kPlayedIDs[i]).objectName;
            // Only the first is added as the player. The row is the one that Lead puts them back
            // to.
            Object& one = (i ? AddCharacter : AddPlayer)(people, name, {3 * float(i), 0, -8}, 0);
            MakePlayable(one);
            one.Get<Animator>()->PosesUnseen = true;
            // The other four stand still; the first is left out, being the player.
            if (i) Interrupt(*one.Get<CharacterAI>(), MoveMode::Stop);
            system.ChangeCharacter[i] = one;
        }
        // Searched for once the people exist, since it is found among them.
        system.cameras->m_CameraController = people.GetBelow<CameraController>(Among::All);
        // Needs ChangeCharacter filled, so it comes after the loop.
        system.ChangeSelectCharacter(0, false);
        co_return;
    }

    Game& game_;
    Ref<Object> guests_, guest_;
};
