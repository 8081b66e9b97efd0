/*
 * Fills the game's registries at the start. The constructor hands the resources, the figures, the
 * cast and the item types to one Register function after another, and then sets the clips, the key
 * bindings and the scenes. Scenes are registered here as builders and built from this same
 * Content.
 */
#include "scenes/Content.h"

#include "actions/combat/shots/Blasts.h"
#include "characters/Animals.h"
#include "characters/People.h"
#include "core/canvas/Portraits.h"
#include "core/start/RuntimeInitializer.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "kit/sounds/GameClips.h"
#include "props/PropParts.h"
#include "props/Weapons.h"
#include "scenes/Effects.h"
#include "scenes/proving/ProvingGround.h"
#include "scenes/race/RaceScene.h"
#include "scenes/title/TitleScenes.h"
#include "scenes/town/Velmaren.h"
#include "vehicles/Cars.h"
#include "vehicles/bikes/Bikes.h"
#include "world/weather/WeatherTemplates.h"

// The item types are loaded before the body runs, since the people and the weapons are registered
// with them.
Content::Content(Game& game, std::filesystem::path cache)
    : cacheFolder(std::move(cache)), itemTypes(LoadItemTypes()) {
    models.Register(game.resources, AddPropParts);
    RegisterPeople(game.resources, figures, cast, itemTypes);
    RegisterAnimals(game.resources, models, figures.wardrobe, cast);
    RegisterWeapons(game.resources, models, itemTypes);
    Portraits::Add(cast, figures.wardrobe);
    RegisterCars(game.resources, models);
    RegisterBikes(game.resources, models);
    RegisterEffects(game.resources);
    RegisterBlasts(game.resources);
    RegisterWeather(game.resources);
    game.audio.SetClips(GameClips());
    game.input.LoadBindings(DataPath("keys.tsv"));
    // The builders hold this object by its address, so it must stay where it is for as long as a
    // scene can be built.
    game.scenes.Register("proving-ground",
                         [this](Scene& scene) { return BuildProvingGround(scene, *this); });
    game.scenes.Register("velmaren", [this](Scene& scene) { return BuildVelmaren(scene, *this); });
    game.scenes.Register("race", [this](Scene& scene) { return BuildRace(scene, *this); });
    RegisterTitleScenes(game.scenes, *this);
    // Comes last, when all that is registered here can be found.
    RuntimeInitializer::InitializeBeforeSceneLoad();
}
