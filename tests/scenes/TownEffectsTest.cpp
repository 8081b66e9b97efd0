/*
 * Checks that particles, sounds, the shower and the sleep mark appear where and when they should.
 * The tests change the hour, the weather, a setting or the player's place, let the game run on,
 * and then look into the world for particles in the air, playing sources or effects hung below an
 * object. The game needs that time in between, since what is checked follows in later frames and
 * not at the call. One fixture serves them with helpers that steer the player and search the
 * particles.
 */
#include "Town.h"
#include "actions/GenericAnime.h"
#include "core/camera/Cameras.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/render/ParticleSystem.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/FireWorksManager.h"
#include "world/effects/ParticleManager.h"
#include "world/effects/ParticleParentSetStartTrigger.h"
#include "world/weather/Weather.h"

namespace {

struct TownEffects : TownTest {
    // Starts the player lower than the stall's origin and 1.5 before it, then holds forward until
    // a particle system hangs below the stall. After 90 frames it gives up without complaint, so
    // the caller has to check that the water came. The axis goes back to 0, or the player would
    // walk on through the stall.
    void WalkInto(const Object& stall) {
        auto& controller = *player.Get<CharacterController>();
        controller.SetPosition(stall.Position() - Vec3{0, 2.2f, 1.5f});
        controller.SetRotation({});
        System().cameras->m_CameraController->ImmediatePosition();
        game.input.SetAxis("Vertical", 1);
        for (int frame = 0; frame < 90 && !stall.GetBelow<ParticleSystem>(); ++frame) Frames(1);
        game.input.SetAxis("Vertical", 0);
    }
    bool IsRinsing() const {
        const GenericAnime& anime = *player.Get<GenericAnime>();
        return anime.m_Active && anime.GetUpperState() == "shower_otoko";
    }
    // Looks at the particles themselves rather than at their systems: one that plays but has
    // nothing within 2.5 of the point does not count.
    bool IsSomethingInAirAt(Vec3 at) const {
        for (const ParticleSystem* system : game.world.FindAll<ParticleSystem>())
            for (const ParticleSystem::Particle& particle : system->InAir())
                if (Distance(particle.at, at) < 2.5f) return true;
        return false;
    }

    Object& player = *System().m_Character;
};

TEST_F(TownEffects, ItSteamsBurnsSpraysAndBlossoms) {
    // A fresh scene needs a while before its particles have spread to the places below.
    Live(5, 0.1f);
    const std::pair<const char*, Vec3> places[] = {
        {"bath", {-41, 1.5f, -21}},      {"chimney", {-28, 18, -20}},
        {"kitchen", {35, 1.5f, -98.8f}}, {"stand", {144.6f, 1.3f, -21}},
        {"camp fire", {898, 19, 585}},   {"fountain", {-8, 66, 1029}},
        {"avenue", {82, 3, 48}}};
    for (const auto& [name, at] : places) EXPECT_TRUE(IsSomethingInAirAt(at)) << name;
    FireWorksManager::Instance()->StartFire();
    Live(6.5f, 0.1f);
    EXPECT_TRUE(IsSomethingInAirAt({0, 27, 16}));
    SettingManager::Instance()->Trees = false;
    Frames(2);
    EXPECT_FALSE(IsSomethingInAirAt({82, 3, 48})) << "petals fall from an empty sky";
}

TEST_F(TownEffects, AGroveSoundsLikeItsHourUnlessItRains) {
    // The sources are told apart by their order below Soundscape: park first, grove second, the
    // school's gate last. Reordering them there breaks this test.
    const auto places = game.world.Find("Soundscape")->GetAllBelow<AudioSource>();
    const AudioSource &park = *places[0], &grove = *places[1];
    for (const auto& [moment, clip] : {std::pair{"Mon 08:00", "Birds"},
                                       {"Mon 12:00", "Cicadas"},
                                       {"Mon 22:00", "Crickets"},
                                       {"Tue 02:00", "Crickets"}}) {
        game.JumpTo(moment);
        Frames(1);
        EXPECT_TRUE(grove.IsPlaying() && grove.Clip == clip) << moment;
        EXPECT_NE(park.Clip, "Cicadas") << "its cherries blossom";
    }
    for (const auto& [moment, isFull] : {std::pair{"Tue 08:00", true}, {"Sun 08:00", false}}) {
        game.JumpTo(moment);
        Frames(1);
        EXPECT_EQ(places.back()->IsPlaying(), isFull) << "the school's gate, " << moment;
    }
    Weather::Instance()->SetRain(Weather::LightRain);
    Live(6);
    EXPECT_FALSE(grove.IsPlaying());
}

TEST_F(TownEffects, TheOneShowerFollowsThePlayerFromStallToStall) {
    const auto stalls = game.world.FindAll<ParticleParentSetStartTrigger>();
    // The number matters twice: the loop must have stalls to visit, and back() further down needs
    // at least one.
    ASSERT_EQ(stalls.size(), 4u);
    // A single shower is hung below whichever stall is in use, so this one handle is good for the
    // whole test.
    const Ref<Object> shower = ParticleManager::Instance()->Shower;
    const ParticleSystem& water = *shower->Get<ParticleSystem>();
    for (const ParticleParentSetStartTrigger* stall : stalls) {
        WalkInto(*stall->object);
        Live(1.5f);
        EXPECT_EQ(shower->Parent(), stall->object.Get());
        EXPECT_TRUE(water.IsPlaying() && IsRinsing());
    }
    game.input.SetAxis("Horizontal", 1);
    // Steps sideways out of the stall and stops as soon as the water does, again with 90 frames at
    // most.
    for (int frame = 0; frame < 90 && water.IsPlaying(); ++frame) Frames(1);
    game.input.SetAxis("Horizontal", 0);
    EXPECT_FALSE(water.IsPlaying());
    // The water has stopped, yet drops already in the air live on. The rinsing pose, too, is only
    // required to be over after the wait that follows.
    EXPECT_GT(water.Count(), 0u);
    Live(1.2f);
    EXPECT_FALSE(IsRinsing());

    // This is the stall the shower served last. The shower has to outlive it, switched off, and
    // the handle is asserted first because the next line reaches through it.
    stalls.back()->object->Destroy();
    Frames(1);
    ASSERT_TRUE(shower);
    EXPECT_FALSE(shower->IsActive());
}

TEST_F(TownEffects, WhoIsKnockedOutWearsASleepMarkIfThePlayerWantsIt) {
    // Both settings run in one town, so a pass has to end with the player awake and without a
    // mark, hidden ones included. Otherwise the second would begin with leftovers of the first.
    for (const bool isWanted : {false, true}) {
        SettingManager::Instance()->ZZZVisible = isWanted;
        player.Get<Health>()->Damage({.amount = 1e6f});
        Live(1);
        EXPECT_EQ(bool(player.GetBelow<ParticleSystem>()), isWanted);
        Live(3);
        Click("down.wake");
        Live(5);
        EXPECT_TRUE(player.Get<Health>()->IsAlive());
        EXPECT_FALSE(player.GetBelow<ParticleSystem>(Among::All));
    }
}

} // namespace
