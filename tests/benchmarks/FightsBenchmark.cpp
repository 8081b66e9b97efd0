// Twelve against twelve in the shopping street, all in view, and the same people on a stroll.
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/Noticed.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/fights/Fighting.h"
#include "scenes/Content.h"

#include <benchmark/benchmark.h>

namespace {

constexpr Vec3 kStreet{60, 0, -16};
constexpr int kSide = 12;
constexpr float kFrame = 1 / 60.f;
// At 60 frames a second this is ten seconds.
constexpr int kBetweenInsults = 600; // frames: nobody calms down

// Loads the town, sets up a single camera over the street and puts 24 people before it. Stroll or
// Insult then decides what they do; without either they get no orders from here.
struct Street {
    Street() {
        game.scenes.Load("velmaren");
        game.JumpTo("Mon 10:00");
        for (int i = 0; i < 10; ++i) game.Advance(kFrame);
        System().m_Character->Get<CharacterController>()->SetPosition(kStreet - Vec3{0, 0, 9});
        // The town's own cameras go off before the new one is added, so that only Eye decides who
        // is in view.
        for (Camera* camera : game.world.FindAll<Camera>()) camera->SetEnabled(false);
        Object& eye = game.world.Add("Eye", kStreet + Vec3{0, 6, -14}, {20, 0, 0});
        eye.Add<Camera>();
        eye.tag = "MainCamera";
        LetAreasNotice(eye);
        Object& people = game.world.Add("Street");
        for (int i = 0; i < 2 * kSide; ++i) {
            const Vec3 at = Place();
            Object& who = AddCharacter(people, content.cast.At(size_t(1 + i)).objectName, at);
            who.Get<Health>()->m_Muteki = true; // it never ends
            minds.push_back(who.Get<CharacterAI>());
        }
    }
    // A random place to walk on within 5 metres of the middle, or the middle itself if none is
    // found.
    Vec3 Place() { return game.navigation.RandomAround(kStreet, 5, game.random).value_or(kStreet); }
    void Stroll() {
        for (CharacterAI* mind : minds) {
            // Old points go first, so that each person walks round just the three new ones.
            mind->PatrolPoint.clear();
            for (int i = 0; i < 3; ++i)
                mind->PatrolPoint.emplace_back(game.world.Add("Point", Place()));
            mind->Patrol = mind->PatrolLoop = true;
            mind->isPatrolMode = PatrolMode::NavMesh;
        }
    }
    void Insult() {
        // Each one attacks the counterpart on the other side: of 24, number 3 goes for 15, and 15
        // for (15 + 12) % 24 = 3. So both sides are attackers and attacked.
        for (size_t i = 0; i < minds.size(); ++i)
            AttackStart(*minds[i], *minds[(i + kSide) % minds.size()]->object);
    }
    double Count(bool (*is)(const CharacterAI&)) const {
        return double(std::ranges::count_if(minds, [&](auto* mind) { return is(*mind); }));
    }

    // The order matters: content is built from game, so game must be made before it and outlive
    // it.
    Game game;
    Content content{game};
    std::vector<CharacterAI*> minds;
};

void FrameOfAStreet(benchmark::State& state) {
    Street street;
    const bool isFight = state.range(0);
    if (!isFight) street.Stroll();
    int frame = 0;
    const auto live = [&] {
        // The unmeasured frames count as well: insults fall on frame 0 and then on 600, 1200 and
        // 1800, the last three within the measured frames 300 to 2099.
        if (isFight && frame++ % kBetweenInsults == 0) street.Insult();
        street.game.Advance(kFrame);
    };
    for (int i = 0; i < 300; ++i) live();
    for (auto _ : state) live();
    // Both counters show the state after the last frame and are no average. They tell whether the
    // people were really seen and really fought.
    state.counters["in view"] = street.Count([](const CharacterAI& mind) {
        return mind.m_IsRendered && mind.m_IsRendered->_isRendered;
    });
    state.counters["fight"] =
        street.Count([](const CharacterAI& mind) { return mind.isAttacker(); });
}
// The fixed count gives both cases the same 30 seconds of game time, and each fight the same
// number of insults.
BENCHMARK(FrameOfAStreet)
    ->ArgName("fight")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1800)
    ->Unit(benchmark::kMicrosecond);

} // namespace
