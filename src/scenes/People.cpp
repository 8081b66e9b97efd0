/*
 * Puts people into a scene in three stages that build on each other. AddFigure gives a body with
 * its looks and record, AddCharacter adds what it needs to move and act, and AddPlayer takes
 * control of it and sets up a camera. The bodies are kept as resources, so a second person with
 * the same number and outfit is copied from the first.
 */
#include "scenes/People.h"

#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "art/people/Somebody.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/Layers.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/Fall.h"
#include "kit/characters/Footsteps.h"
#include "kit/characters/Jump.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/Playing.h"
#include "kit/characters/SpeedChange.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/CameraHandler.h"
#include "kit/characters/camera/ClearView.h"
#include "kit/figures/Gait.h"
#include "scenes/Content.h"

namespace {

void AddRecord(Object& figure, const Looks& looks) {
    figure.Add<CharacterStatus>([&](CharacterStatus& status) {
        // A number from MaxCharacter upwards leaves the ID at its default.
        if (looks.number < SystemManager::MaxCharacter) status.ID = int(looks.number);
        status.Sex = looks.female;
        status.Age = int(looks.age);
        status.Name = looks.name;
    });
}

} // namespace

Object& AddFigure(Object& to, Content& content, const Looks& looks, Vec3 at, float yaw) {
    Game& game = Game::Instance();
    // Only the number and the outfit make the path: 12 with "Summer" gives "People/12Summer". Sex
    // and age count when that body is first registered, and not again.
    const std::string path = "People/" + std::to_string(looks.number) + looks.outfit;
    if (!game.resources.Knows(path))
        content.figures.Register(game.resources, path,
                                 art::Somebody(content.figures.wardrobe, looks.number, looks.female,
                                               looks.age, looks.outfit));
    // Without a body the place is taken all the same; why there is none has been told.
    const Object* body = game.resources.Find(path);
    Object& figure = body ? game.world.Copy(*body, {.parent = &to}) : to.AddChild(looks.outfit);
    figure.SetLocalPose(at, Turned({0, yaw, 0}));
    figure.SetLayer(Layer::Player);
    AddRecord(figure, looks);
    return figure;
}

namespace {

// Those that go first stand first.
void AddAbilities(Object& character) {
    character.Add<GenericAnime>();
    character.Add<Fall>();
    character.Add<Jump>();
    character.Add<SpeedChange>();
}

} // namespace

Object& AddCharacter(Object& to, Content& content, const Looks& looks, Vec3 at, float yaw) {
    Object& character = AddFigure(to, content, looks, at, yaw);
    // Switched off here and on again at the end, so no part comes to life before the others it may
    // look for are there.
    character.SetActive(false); // all parts first, then life
    character.tag = "Character 1";
    character.Add<Gait>();
    character.Add<AnimatorMonitor>();
    AddAbilities(character);
    character.Add<RigidbodyCharacterController>();
    // Starts switched off, until something enables it.
    character.Add<Footsteps>().SetEnabled(false);
    character.Add<NavAgent>();
    character.Add<NavMeshAgentBridge>();
    character.SetActive(true);
    return character;
}

Object& AddPlayer(Object& to, Content& content, const Looks& looks, Vec3 at, float yaw) {
    Object& player = AddCharacter(to, content, looks, at, yaw);
    TakeOver(player);
    // The camera hangs beside the player and not below, so it does not turn along with the body.
    // It starts at the player's own place.
    Object& eye = to.AddChild("Camera", at);
    eye.Add<Camera>();
    eye.Add<CameraHandler>();
    eye.Add<ClearView>();
    // Comes after the player is complete, and is told whom to follow.
    eye.Add<CameraController>().SetCharacter(&player);
    return player;
}
