/*
 * Plays particle effects in a small test world and checks what is left there after a stretch of
 * simulated time. The fixture registers sounds and effects, then adds the particle manager that
 * the tests call through Manager(). Hits, marks, arrows, flames, dust and fireworks are then asked
 * for, time runs on with Live, and the tests look at the particle systems in the world, their
 * particles and their positions. Options come from the shared SettingManager, so a test changes
 * them before the call that should feel them.
 */
#include "scenes/Effects.h"

#include "Playing.h"
#include "characters/CharacterStatus.h"
#include "core/start/RuntimeInitializer.h"
#include "engine/audio/Audio.h"
#include "engine/objects/Resources.h"
#include "engine/render/ParticleSystem.h"
#include "kit/characters/items/Impact.h"
#include "kit/sounds/GameClips.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Fireworks.h"
#include "world/effects/FirePos.h"
#include "world/effects/FireWorksManager.h"
#include "world/effects/Firework.h"

namespace {

using Ptype = ParticleManager::Ptype;

struct Effects : PlayingTest {
    Effects() {
        game.audio.SetClips(GameClips());
        RuntimeInitializer::InitializeBeforeSceneLoad();
        RegisterEffects(game.resources);
        AddParticleManager(game.world.Add("System"));
    }
    // Runs after the body of each test, so a single logged warning fails a test whose own
    // expectations all hold.
    ~Effects() override { EXPECT_EQ(LogTotal().warnings, 0); }

    static ParticleManager& Manager() { return *ParticleManager::Instance(); }
    static Settings& Options() { return *SettingManager::Instance(); }
    Object& AddPerson() {
        Object& person = game.world.Add("person", {5, 0, 0});
        person.Add<CharacterStatus>().Headtrm = person.AddChild("head", {0, 1.3f, 0});
        return person;
    }
    // Goes by the name of the object that holds the system, so child systems of an effect under
    // other names are not counted. Among::All takes in copies that are switched off and wait to be
    // used again. The result keeps the order of FindAll, which the first test reads as the order
    // of making.
    std::vector<Object*> Copies(const Ref<Object>& of) {
        std::vector<Object*> copies;
        for (ParticleSystem* system : game.world.FindAll<ParticleSystem>(Among::All))
            if (system->object->name == of->name + "(Clone)")
                copies.push_back(system->object.Get());
        return copies;
    }
    // Sums over the whole world, so particles left from an earlier step count as well; a test that
    // expects zero has to clear those first.
    size_t InAir() {
        size_t count = 0;
        for (const ParticleSystem* system : game.world.FindAll<ParticleSystem>())
            count += system->Count();
        return count;
    }
};

TEST_F(Effects, HitsAreUsedAgainInTheOrderTheyWereMade) {
    ParticleManager& m = Manager();
    const std::tuple<Ptype, Ref<Object>, size_t> kinds[] = {
        {Ptype::AttackSpark, m.AttackSpark, 10},
        {Ptype::SparkSmoke1, m.SparkSmoke1, 20},
        {Ptype::Decal, m.Decal, 5},
        {Ptype::DecalSyuriken, m.DecalSyuriken, 5},
        {Ptype::Dust, m.Dust, 5},
        {Ptype::Smoke, m.Smoke, 5}};
    for (const auto& [type, original, limit] : kinds) {
        SCOPED_TRACE(original->name);
        // Two calls more than the limit show the reuse. For AttackSpark with its limit of 10,
        // calls 0 to 9 make copies, call 10 moves copy 0 to x = 10, call 11 moves copy 1 to x =
        // 11, and copy 2 still stands at x = 2.
        for (size_t i = 0; i < limit + 2; ++i) {
            // Eight seconds pass before each call, and yet the pool has to grow to its limit
            // before a copy is taken again.
            Live(8, 1);
            m.MakeParticle({float(i), 0, 0}, {}, type);
        }
        const std::vector<Object*> made = Copies(original);
        ASSERT_EQ(made.size(), limit);
        EXPECT_EQ(made[0]->Position().x, limit);
        EXPECT_EQ(made[1]->Position().x, limit + 1);
        EXPECT_EQ(made[2]->Position().x, 2);
        // No time passes after the last call, which reused this copy, so reuse must start the
        // particles anew at once.
        EXPECT_GT(made[1]->Get<ParticleSystem>()->Count(), 0u);
    }
}

TEST_F(Effects, OptionsChooseStarsAndLessSmoke) {
    const auto hit = [this] { Manager().MakeParticle({}, {}, Ptype::AttackSpark); };
    hit();
    // The first hit ran with the options as they were and gives the plain spark. Funny mode gives
    // a star, and so does the third hit, with both funny mode and violence off: one spark and two
    // stars.
    Options().FunnyMode = true, hit();
    Options().FunnyMode = Options().Violence = false, hit();
    EXPECT_EQ(Copies(Manager().AttackSpark).size(), 1u);
    EXPECT_EQ(Copies(Manager().AttackSparkStar).size(), 2u);
    // Set before the second manager is added, whose pools are then counted. Fifteen calls would
    // make 15 copies under the usual limit of 20, so finding 10 shows the smaller limit.
    Options().MemorySave = true;
    AddParticleManager(game.world.Add("next scene"));
    for (int i = 0; i < 15; ++i) Manager().MakeParticle({}, {}, Ptype::SparkSmoke1);
    EXPECT_EQ(Copies(Manager().SparkSmoke1).size(), 10u);
}

TEST_F(Effects, EachKindIsForThingsOrForPeopleAndSomeEndByThemselves) {
    // Answered means that particles appear and MakeParticle returns something that tests true;
    // Shown means that they appear but the return value tests false; Nothing means neither.
    enum Result { Nothing, Shown, Answered };
    constexpr struct {
        Ptype type;
        Result onThing, onPerson;
        bool stays;
    } kinds[] = {
        {Ptype::Fun, Shown, Nothing, true},           {Ptype::ZZZ, Shown, Shown, true},
        {Ptype::Fire, Answered, Nothing, true},       {Ptype::CarSmoke, Answered, Nothing, true},
        {Ptype::Yuge, Answered, Nothing, true},       {Ptype::YugeFuro, Answered, Nothing, true},
        {Ptype::Charm, Shown, Shown, false},          {Ptype::Sphere1, Answered, Nothing, false},
        {Ptype::SphereRe2, Nothing, Answered, false}, {Ptype::SphereRe3, Answered, Answered, false},
        {Ptype::Explosive, Shown, Nothing, false},    {Ptype::Heart, Nothing, Nothing, false},
    };
    for (const auto& kind : kinds)
        for (const bool isPerson : {false, true}) {
            SCOPED_TRACE(std::to_string(int(kind.type)) + (isPerson ? " on a person" : ""));
            const Result expected = isPerson ? kind.onPerson : kind.onThing;
            // Counted before the target exists, so a system still there after 5.8 seconds must
            // come from this round.
            const size_t systems = game.world.FindAll<ParticleSystem>().size();
            Object& on = isPerson ? AddPerson() : game.world.Add("thing");
            EXPECT_EQ(bool(Manager().MakeParticle(on, kind.type, true, false)),
                      expected == Answered);
            Live(0.3f);
            EXPECT_EQ(InAir() > 0, expected != Nothing);
            Live(5.5f);
            EXPECT_EQ(game.world.FindAll<ParticleSystem>().size() > systems,
                      expected != Nothing && kind.stays);
            // Takes away what still hangs on the target, or its particles would spoil the next
            // round's count in InAir.
            on.DestroyNow();
        }
}

TEST_F(Effects, ASleepMarkLeavesWhoIsSwitchedOffUnlessItIsToStay) {
    Manager().Max = 1;
    Object& person = AddPerson();
    // Gives a mark, switches the person off for 0.14 seconds and on again, and tells whether a
    // mark is still below them.
    const auto keepsMark = [&](bool RemoverFlag) {
        Manager().MakeParticle(person, Ptype::ZZZ, RemoverFlag, false);
        Live(0.2f);
        EXPECT_TRUE(person.Child("head")->GetBelow<ParticleSystem>());
        person.SetActive(false);
        Live(0.14f);
        person.SetActive(true);
        return bool(person.GetBelow<ParticleSystem>(Among::All));
    };
    EXPECT_FALSE(keepsMark(true));
    EXPECT_TRUE(keepsMark(false));
    // With Max at 1 this call gets the mark left by the call before, which was made with false, so
    // passing true now does not make it leave.
    EXPECT_TRUE(keepsMark(true)) << "it is the same mark";

    // The mark goes with its wearer. The full pool of one must notice that and give the next
    // person a new mark.
    person.DestroyNow();
    Object& next = AddPerson();
    Manager().MakeParticle(next, Ptype::ZZZ, true, false);
    EXPECT_TRUE(next.GetBelow<ParticleSystem>()) << "in place of the one that has ended";
}

TEST_F(Effects, ArrowsShowForTwoSecondsHowLikingChanges) {
    CharacterStatus &who = *AddPerson().Get<CharacterStatus>(),
                    &other = *AddPerson().Get<CharacterStatus>();
    who.ID = 1, other.ID = 2;
    // IDs index this list, so IDs 1 and 2 need three entries.
    who.Likability->resize(3);
    who.AddLike(other.ID, 1);
    who.AddLike(other.ID, 1);
    Live(1.8f);
    // Two rises in a row share one arrow, hence one particle and not two.
    EXPECT_EQ(InAir(), 1u);
    EXPECT_TRUE(who.m_ParticleArrowUp);
    // Makes 2.1 seconds in all, just past the two that an arrow lasts.
    Live(0.3f);
    who.AddLike(other.ID, -1);
    EXPECT_TRUE(who.m_ParticleArrowDown && !who.m_ParticleArrowUp);
    who.object->SetActive(false);
    Live(0.14f);
    who.object->SetActive(true);
    EXPECT_FALSE(who.m_ParticleArrowDown) << "shows again to whoever meets them";
    Options().ParticleChara = false;
    who.AddLike(other.ID, 1);
    EXPECT_FALSE(who.m_ParticleArrowUp);
}

TEST_F(Effects, FlamesAreAsLargeAsTheirPlace) {
    for (const bool scalesAll : {false, true}) {
        Object& place = game.world.Add("place");
        place.SetLocalScale(0.5f);
        place.Add<FirePos>(
            [&](FirePos& fire) { fire.AutoMake = true, fire.ScaleHierarchy = scalesAll; });
        Live(2);
        float largest = 0;
        for (const auto& flame : place.GetBelow<ParticleSystem>()->InAir())
            largest = std::max(largest, flame.size);
        // A flame of size 1 scaled once by the place's 0.5 comes to 0.5. Scaled twice it would
        // reach no more than 0.25, so the lower bound catches that in either scaling mode.
        EXPECT_GT(largest, 0.25f);
        EXPECT_LE(largest, 0.5f);
    }
}

TEST_F(Effects, DustGoesBackToItsPoolAndFliesAgain) {
    const Ref<Object> first = ShowEffect("Effect/Dust", {}, {0, 1, 0});
    Live(1);
    EXPECT_FALSE(first->IsActive());
    // The same object comes back, moved to x = 9; the particle checked below must start there and
    // not at the old place.
    EXPECT_EQ(ShowEffect("Effect/Dust", {9, 0, 0}, {0, 1, 0}), first.Get());
    Live(0.1f);
    EXPECT_NEAR(first->Get<ParticleSystem>()->InAir().at(0).at.x, 9, 0.5f);
}

TEST_F(Effects, FireworksBeginAfterFiveSecondsGoOnAndEndByThemselves) {
    FireWorksManager& show = AddFireworks(game.world.Add("beach", {100, 0, 0}));
    show.StartFire();
    Live(4.9f);
    EXPECT_TRUE(show.Hanabis.empty());
    Live(0.2f);
    EXPECT_EQ(show.Hanabis.size(), 1u);
    // Makes 8.8 seconds since StartFire, by when the show has its full eight. The loop below reads
    // entries 2 and 3, so this has to be asserted first.
    Live(3.7f);
    ASSERT_EQ(show.Hanabis.size(), 8u);
    const auto at = [&](size_t i) { return show.Hanabis[i]->object->Position(); };
    int moves = 0;
    while (show.EndTime < 92) {
        const Vec3 before = at(3);
        Frames(1);
        // Frames in which the fourth firework stands still are skipped; each move must take it to
        // a spot other than its neighbour's and within 20 metres of the beach.
        if (at(3) == before) continue;
        ++moves;
        EXPECT_NE(at(3), at(2));
        EXPECT_LT(Distance(at(3), {100, 0, 0}), 20);
    }
    EXPECT_GT(moves, 8);
    EXPECT_GT(InAir(), 300u);
    Live(7);
    EXPECT_FALSE(show.IsEnabled());
    EXPECT_TRUE(game.world.FindAll<Firework>().empty());
}

TEST_F(Effects, ASecondShowEndsTheFirst) {
    FireWorksManager& show = AddFireworks(game.world.Add("beach"));
    show.StartFire();
    Live(6);
    show.StopFire();
    show.object->SetPosition({500, 0, 0});
    show.StartFire();
    // Less than the five seconds before a first firework, so any found now would belong to the
    // stopped show.
    Live(4);
    EXPECT_TRUE(game.world.FindAll<Firework>().empty());
    Live(5);
    // Nine seconds after the second start. Leftovers of the first show would make more than eight.
    ASSERT_EQ(game.world.FindAll<Firework>().size(), 8u);
    EXPECT_GT(show.Hanabis[0]->object->Position().x, 480);
}

} // namespace
