/*
 * Checks that the props made by DeskObjManager sit where a character can use them: in the palm,
 * before the mouth, beside the head, on a table or on the lap. Tests add figures from the cast,
 * have GetObj attach a prop to a hand bone or a seat, and then measure meshes in world space or in
 * the space of a bone. Where the pose matters, an animation is played and the game advanced before
 * anything is measured. Limits on the body are scaled by BodySize, so the same numbers serve
 * children and adults.
 */
#include "props/DeskObjManager.h"

#include "Playing.h"
#include "actions/SitObject.h"
#include "art/shapes/Mesh.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "scenes/Content.h"

namespace {

using Type = PropType;

class HeldPropsTest : public PlayingTest {
protected:
    // Nobody is removed during a test, so figures from earlier rounds remain in the street.
    // Measurements therefore start from the new person's own bones and prop.
    Object& Add(int id) {
        const CastMember& who = content.cast.At(id);
        Object& person = AddFigure(street, who.objectName, {});
        person.Add<CharacterStatus>([&](CharacterStatus& status) { who.Describe(status); });
        return person;
    }
    static float LowestOf(const Object& prop) {
        // A prop without meshes keeps this huge value and so fails the height checks.
        float lowest = 1e9f;
        for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>())
            lowest = std::min(lowest, part->WorldBounds().lo.y);
        return lowest;
    }
    static Vec3 MiddleOf(const Object& prop) {
        // Goes by the first mesh found, so the prop must have at least one.
        return prop.GetBelow<MeshRenderer>()->WorldBounds().Center();
    }
    // Metres from face, hair and hat to the shaft.
    static float Beside(const Object& head, const Object& umbrella) {
        float nearest = 1e9f;
        for (const MeshRenderer* part : head.GetAllBelow<MeshRenderer>())
            for (const auto& vertex : part->Mesh()->vertices) {
                // In the umbrella's own space the shaft is the y axis, so without the height only
                // the distance from it is left. The scale turns that into metres: 0.05 at a scale
                // of 2 is 0.1. Only x is used, so the scale must be even.
                const Vec3 at = umbrella.ToLocal(part->object->ToWorld(vertex.pos));
                nearest = std::min(nearest, Length(Level(at)) * umbrella.WorldScale().x);
            }
        return nearest;
    }
    Object* Serve(Object& seat, Type dish) { return props.GetObj(&seat, dish, true); }

    Content content{game};
    Object& street = game.world.Add("Street");
    DeskObjManager& props = game.world.Add("Catalogue").Add<DeskObjManager>();
};

TEST_F(HeldPropsTest, EveryPropWithASourceIsMade) {
    // Of the numbers 0 to 371, 40 must give null and 332 a prop. Both constants have to follow the
    // enum, as the loop does not notice types beyond its end.
    constexpr int kTypes = 372, kWithoutSource = 40;
    int missing = 0;
    for (int i = 0; i < kTypes; ++i) {
        Object* prop = props.GetObj(nullptr, Type(i), false);
        missing += !prop;
        if (prop) prop->DestroyNow();
    }
    EXPECT_EQ(missing, kWithoutSource);
    expectedErrors = kWithoutSource; // each is told
}

TEST_F(HeldPropsTest, ThingsTouchThePalmOfEveryHand) {
    constexpr Type things[] = {Type::TeaCup,  Type::Onigiri,    Type::Umbrella,
                               Type::HandFan, Type::SmartPhone, Type::Obj_Briefcase,
                               Type::Danberu, Type::Enpitu,     Type::PopCorn};
    for (const int id : {48, 8, 100, 144}) // a boy, a girl, a child and the cat butler
        for (const HumanBone bone : {HumanBone::RightHand, HumanBone::LeftHand})
            for (const Type type : things) {
                SCOPED_TRACE(std::string(NameOf(type)) + " " + std::to_string(id));
                const Object& person = Add(id);
                const Animator& body = *person.Get<Animator>();
                Object& hand = *body.Bone(bone);
                const Object& prop = *props.GetObj(&hand, type, true);
                const float side = bone == HumanBone::LeftHand ? -1 : 1;
                // The palm lies to opposite sides of the two hand bones, hence the sign on x.
                const Vec3 palm = hand.ToWorld(Vec3{side * 0.078f, -0.03f, 0} * body.BodySize);
                float away = 1;
                for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>()) {
                    const Bounds box = part->WorldBounds();
                    // Clamping the palm to the box gives the nearest point of the box. With a box
                    // ending at x = 1 and a palm at 1.03 that is 0.03, and a palm inside gives 0.
                    away = std::min(away, Distance(palm, Min(Max(palm, box.lo), box.hi)));
                }
                EXPECT_LT(away, 0.055f * body.BodySize);
                EXPECT_FALSE(prop.GetBelow<Collider>()->IsEnabled()) << "or it pushes people about";
            }
}

TEST_F(HeldPropsTest, FoodIsBeforeTheMouthOfWhoeverEatsFromTheHand) {
    constexpr Type foods[] = {Type::Onigiri, Type::Sandwich, Type::YakisobaPan,
                              Type::ValentineChocolate, Type::ValentineChocolateConveni};
    for (const int id : {48, 8, 100, 101, 144, 112})
        for (const auto& [state, bite] : {std::pair{"eat_standL", 0.f}, {"eat_stand", 0.4f}})
            for (const Type type : foods) {
                Animator& body = *Add(id).Get<Animator>();
                const Object& food = *props.GetObj(body.Bone(HumanBone::RightHand), type, true);
                body.PosesUnseen = true;
                body.Play(state, bite);
                // One millisecond is enough to apply the pose and hardly moves it on from the
                // chosen moment of the bite.
                game.Advance(0.001f);
                // In the head's space x runs sideways. Only that is checked, not the height of the
                // food or its distance from the face.
                const Vec3 at = body.Bone(HumanBone::Head)->ToLocal(MiddleOf(food));
                EXPECT_LT(std::abs(at.x), 0.05f * body.BodySize)
                    << NameOf(type) << ' ' << state << ' ' << id;
            }
}

TEST_F(HeldPropsTest, UmbrellasStandBesideEveryHead) {
    constexpr float kShaft = 0.008f; // metres
    for (const int id : {48, 8, 100, 101, 144, 112})
        for (const auto& [type, state] : {std::pair{Type::Umbrella, "kasa Umbrella"},
                                          {Type::UmbrellaLace, "kasa_Umbrella_lace"}}) {
            Animator& body = *Add(id).Get<Animator>();
            const Object& umbrella = *props.GetObj(body.Bone(HumanBone::RightHand), type, true);
            body.PosesUnseen = true;
            // Only the right arm's layer plays this, so the half second that follows lets the arm
            // come up while the rest of the body does as before.
            body.Play(state, AnimationLayer::RightArm);
            Live(0.5f);
            // An upward part of 0.9 allows a tilt of about 26 degrees.
            EXPECT_GT(umbrella.Up().y, 0.9f) << state << ' ' << id;
            EXPECT_GT(Beside(*body.Bone(HumanBone::Head), umbrella), kShaft) << state << ' ' << id;
        }
}

TEST_F(HeldPropsTest, CupsAreDrunkFromWithoutTheSaucer) {
    Object& hand = *Add(8).Get<Animator>()->Bone(HumanBone::RightHand);
    Object& cup = *props.GetObj(nullptr, Type::TeaCup, false);
    EXPECT_TRUE(cup.Child("Cover")->IsActive());
    // Hands over the loose cup instead of asking for a new one, so the checks before and after
    // look at the same object.
    props.GetObj(&hand, Type::TeaCup, true, 1, &cup);
    EXPECT_FALSE(cup.Child("Cover")->IsActive());
    EXPECT_EQ(DeskObjManager::GetObjType(cup), Type::TeaCup);
}

TEST_F(HeldPropsTest, DishesStandOnTheTableBesideWhatIsThereAndElseOnTheLap) {
    // Turned by 90 degrees, the sitter looks along x, which makes z the sideways direction in the
    // checks below.
    Object& seat = game.world.Add("Seat", {5, 0.46f, 3}, {0, 90, 0});
    const Object& onLap = *Serve(seat, Type::Curry);
    // Without a table the dish rests about 0.16 above the seat's origin.
    EXPECT_NEAR(LowestOf(onLap), 0.62f, 0.02f);

    art::Mesh top;
    // The upper face is at 0.72, the height expected of both dishes. The table is turned like the
    // seat, so its long side runs along z and leaves room for a second dish beside the first.
    top.Box({-0.5f, 0.7f, -0.35f}, {0.5f, 0.72f, 0.35f});
    content.models.AddMesh(game.world.Add("Table", {5.65f, 0, 3}, {0, 90, 0}), top);
    // The declarators are evaluated in order, so the first curry already stands there when the
    // second has to find its place.
    const Object &curry = *Serve(seat, Type::Curry), &second = *Serve(seat, Type::Curry);
    EXPECT_NEAR(LowestOf(curry), 0.72f, 0.002f);
    EXPECT_NEAR(MiddleOf(curry).z, 3, 0.05f) << "in front of the sitter";
    EXPECT_NEAR(LowestOf(second), 0.72f, 0.002f);
    EXPECT_GT(Distance(MiddleOf(curry), MiddleOf(second)), 0.15f);
}

} // namespace
