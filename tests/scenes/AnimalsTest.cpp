// Animals live by themselves, dance like people when they are asked, and go on as animals.
#include "characters/People.h"

#include "OpenField.h"
#include "actions/DanceGeneric.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "scenes/Content.h"

namespace {

// A field for animals on which no test may log an error or a warning, whatever else it checks.
class AnimalsTest : public OpenField {
protected:
    // Members are built before this body runs, so whatever loading the content has logged is
    // forgotten here and only the test itself counts.
    AnimalsTest() { ForgetLog(); }
    ~AnimalsTest() override { EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0); }

    // Each animal gets a parent of its own, so that destroying the parent removes all that belongs
    // to it. It then has a moment to settle on the ground.
    Object& Add(const char* path) {
        Object& animal = AddCharacter(game.world.Add("Animals"), path, {});
        Live(1);
        return animal;
    }
    static void Play(Object& animal, const char* state) {
        animal.Get<RigidbodyCharacterController>()->TryStartGenericAnime(state, state, false, false,
                                                                         false, false);
    }

    Content content{game};
};

TEST_F(AnimalsTest, EveryKindCriesDancesAndIsItselfAgain) {
    for (const char* path : {"Scene/Kitten_Sumi", "Scene/Dog", "Animal/Blitz", "Scene/Cow",
                             "Scene/Pig", "Scene/SheepBaby", "Scene/Chicken", "Nekogami_Kitten_"}) {
        SCOPED_TRACE(path);
        Object& animal = Add(path);
        auto& dance = *animal.Get<DanceGeneric>();
        const auto& status = *animal.Get<CharacterStatus>();
        const auto& animator = *animal.Get<Animator>();
        const auto& capsule = *animal.Get<CapsuleCollider>();
        EXPECT_TRUE(status.isAnimal);
        EXPECT_NEAR(animal.Position().y, 0, 0.02f);
        EXPECT_FALSE(dance.CheckHumanoid());
        // Switched off so that the animal's own wandering can't interfere with the steps given to
        // it by Move.
        animal.Get<NavMeshAgentBridge>()->SetEnabled(false);
        animal.Get<RigidbodyCharacterController>()->Move(0, 0.5f, {});
        Live(1);
        EXPECT_GT(animal.Position().z, 0.4f);
        EXPECT_NE(animator.State(), "idle");
        // Without this the animal would walk on and not be found idle after its cry.
        animal.Get<RigidbodyCharacterController>()->Move(0, 0, {});

        dance.Naku(DanceGeneric::NakuType::Stand1);
        Live(0.4f);
        EXPECT_EQ(animator.State(), "Caress_idle");
        Live(4);
        EXPECT_EQ(animator.State(), "idle");

        // Taken while it is still an animal, to compare with the upright height and again after
        // ResetAvatar.
        const float height = capsule.Height;
        // A chicken stays an animal when ChangeHumanoid is called. ResetAvatar is called for it
        // all the same and must leave it as it was.
        const bool canStandUp = status.isChicken == false;
        dance.ChangeHumanoid();
        EXPECT_EQ(dance.CheckHumanoid(), canStandUp);
        if (canStandUp) {
            Play(animal, "Dancing");
            Live(1);
            EXPECT_EQ(animator.State(), "Dancing");
            EXPECT_GT(capsule.Height, height);
            // Upright, the right forefoot serves as the right hand.
            EXPECT_EQ(status.HandRtrm, animal.Below("foot_f.R"));
            EXPECT_EQ(animal.Get<Sit>()->GetHeight(), dance.HumanoidSitID);
        }
        dance.ResetAvatar();
        Live(1);
        EXPECT_FALSE(dance.CheckHumanoid());
        EXPECT_EQ(animator.State(), "idle");
        EXPECT_FLOAT_EQ(capsule.Height, height);
        EXPECT_EQ(animal.Get<Sit>()->GetHeight(), dance.OriginalSitID);
        // Destroys the parent made by Add at once, so the next kind finds its place empty.
        animal.Parent()->DestroyNow();
    }
}

TEST_F(AnimalsTest, TheFloorsDanceEndsByItself) {
    Object& dog = Add("Scene/Dog");
    auto& dance = *dog.Get<DanceGeneric>();
    dance.ChangeHumanoid();
    Play(dog, "003_NOT01_Final_Short");
    // The dance must still be going on after 20 and be over by 28, with no call of ResetAvatar
    // from here.
    Live(20);
    EXPECT_TRUE(dance.CheckHumanoid());
    Live(8);
    EXPECT_FALSE(dance.CheckHumanoid());
    EXPECT_EQ(dog.Get<Animator>()->State(), "idle");
}

TEST_F(AnimalsTest, ThePlayerAsksTheCatForADance) {
    game.scenes.Load("proving-ground");
    Live(0.5f);
    Object& cat = *game.world.Find("Kitten_Mikan");
    Object& player = *game.world.FindTagged("Player");
    // The player stands 0.8 from the cat along z and is turned by 180 degrees, facing it.
    player.SetPosition(cat.Position() + Vec3{0, 0, 0.8f});
    player.SetAngles({0, 180, 0});
    Live(0.1f);
    game.input.Press("Action");
    Live(0.1f);
    game.input.Release("Action");
    Live(3.5f); // upright it needs more room
    EXPECT_EQ(cat.Get<Animator>()->State(), "Dancing");
    // The player is on the side of positive z, so a cat that dances for the player keeps an angle
    // near 0. Wrapped, because 350 degrees is only 10 away from it.
    EXPECT_LT(std::abs(WrappedAngle(cat.Angles().y)), 20) << "for somebody else";
    // Noted during the dance: the cat has to stay within 0.2 of it while dancing and be further
    // than 0.5 away when it is an animal again.
    const Vec3 stage = cat.Position();
    Live(6);
    EXPECT_LT(Distance(cat.Position(), stage), 0.2f);
    Live(20);
    EXPECT_FALSE(cat.Get<DanceGeneric>()->CheckHumanoid());
    EXPECT_GT(Distance(cat.Position(), stage), 0.5f) << "strolls on";
}

} // namespace
