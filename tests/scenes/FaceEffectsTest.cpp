/*
 * Puts blushes, shadows, sweat, tears and tongues on characters and checks where they sit, which
 * variant is chosen and how they are coloured. Characters are added below a common yard,
 * MakeFaceEffect hangs the pieces below their head, and ResetFaceEffect takes them off again.
 * Tears share one material among characters, so StepTears on one of them recolours the others'
 * too. The tongue is moved by its own script, which the last test lets run for some frames.
 */
#include "world/effects/FaceEffects.h"

#include "Playing.h"
#include "Skin.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/FaceNum.h"
#include "characters/People.h"
#include "characters/TongueScript.h"
#include "editor/faces/Effects.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "scenes/Content.h"

#include <set>

namespace {

using enum ParticleManager::Ptype;

class FaceEffectsTest : public PlayingTest {
protected:
    CharacterStatus& Add(const CastMember& who) {
        return *AddCharacter(yard, who.objectName, {}).Get<CharacterStatus>();
    }
    // To the nearest corner of the character's own meshes.
    static float OffSkin(const std::vector<Vec3>& skin, const Object& piece) {
        // Starts above any distance that would pass, so a character without skin corners gives 9
        // and fails the check instead of slipping through.
        float least = 9;
        for (const Vec3 corner : skin) least = std::min(least, Distance(corner, piece.Position()));
        return least;
    }

    Content content{game};
    Object& yard = game.world.Add("yard");
};

TEST_F(FaceEffectsTest, AllFiveLieOnEveryKindOfFaceAndGoAgain) {
    for (const int id : {8, 48, 100, 112, 144}) Add(content.cast.At(id));
    for (const CastMember& who : content.cast.All())
        if (who.objectName == "TeddyBearSS_Oni(TPC(Red") Add(who);
    for (const char* path : {"Scene/Kitten_Mikan", "Scene/Dog", "Scene/Pig", "Scene/Cow",
                             "Scene/SheepBaby", "Scene/Chicken", "Animal/Blitz"})
        AddCharacter(yard, path, {});
    Frames(1);
    for (CharacterStatus* status : yard.GetAllBelow<CharacterStatus>()) {
        SCOPED_TRACE(status->object->name);
        const Object& head = *status->Headtrm;
        const std::vector<Vec3> skin = SkinOf(*status->object);
        // Remembered before anything is added, so that the new pieces are those not in this list.
        const auto own = head.GetAllBelow<MeshRenderer>();
        // Six kinds are asked for, but Heart adds no mesh: blush, shadow, sweat and tears bring
        // two each and the tongue one, which makes nine.
        for (const auto kind : {Blush, ShadowFace, Sweat, Tears, Tongue, Heart})
            MakeFaceEffect(*status, kind);
        const auto all = head.GetAllBelow<MeshRenderer>();
        EXPECT_EQ(all.size(), own.size() + 9) << "four pairs and a tongue";
        EXPECT_FALSE(head.GetBelow<Collider>());
        for (const MeshRenderer* piece : all) {
            if (std::ranges::count(own, piece)) continue;
            EXPECT_LT(OffSkin(skin, *piece->object), 0.09f) << piece->object->name;
            // Allows a world scale from 0.3 to 3.3, so that pieces on heads as different as a
            // chicken's and a cow's are neither specks nor giants.
            EXPECT_NEAR(piece->object->WorldScale().x, 1.8f, 1.5f);
        }
        status->ResetFaceEffect();
        Frames(1);
        // Compares the whole list, so the character's own meshes must also have survived the
        // reset.
        EXPECT_EQ(head.GetAllBelow<MeshRenderer>(), own);
    }
}

TEST_F(FaceEffectsTest, TearsGoBySexAndNumberOfTheFace) {
    CharacterStatus& status = Add(content.cast.At(8));
    status.object->name = "Somebody";
    // Takes off the old tears and lets a frame pass first, or GetBelow could find those instead of
    // the new ones.
    const auto tears = [&] {
        status.ResetFaceEffect();
        Frames(1);
        MakeFaceEffect(status, Tears);
        return status.Headtrm->GetBelow<TearsScript>()->object->name;
    };
    EXPECT_EQ(tears(), "Namida_MobGirlFace(Clone)");
    status.object->Below("face")->Add<FaceNum>().num = 4;
    EXPECT_EQ(tears(), "Namida_tamakiItokoFace(Clone)");
    // The face still has number 4, so the different tears show that sex is looked at as well as
    // the number.
    status.Sex = 0;
    EXPECT_EQ(tears(), "Namida_Hosome_KaoOnly(Clone)");
}

TEST_F(FaceEffectsTest, TearsHaveNineColoursAndNoneIsBlood) {
    CharacterStatus& status = Add(content.cast.At(8));
    MakeFaceEffect(status, Tears);
    // Held by reference: StepTears changes this shared material in place, so each reading below
    // sees the next colour.
    const Material& water = *status.Headtrm->GetBelow<TearsScript>()
                                 ->object->GetBelow<MeshRenderer>()
                                 ->SharedMaterial();
    std::set<std::array<float, 3>> seen;
    for (int i = 0; i < 9; ++i) {
        const Vec4 tint = water.Color("_Color");
        seen.insert({tint.x, tint.y, tint.z});
        // Red must stay under twice the green, which rules out a colour that looks like blood.
        EXPECT_LT(tint.x, 2 * tint.y) << i;
        StepTears(status, 1);
    }
    EXPECT_EQ(seen.size(), 9);
    // After nine steps the colour is one of the nine already seen, so stepping on goes round and
    // brings no tenth.
    EXPECT_TRUE(
        seen.contains({water.Color("_Color").x, water.Color("_Color").y, water.Color("_Color").z}));
}

TEST_F(FaceEffectsTest, ANewColourOfTearsIsForAllTearsAndNothingElse) {
    CharacterStatus &one = Add(content.cast.At(8)), &other = Add(content.cast.At(8));
    const auto tint = [](const Object& thing) {
        return thing.GetBelow<MeshRenderer>()->SharedMaterial()->Color("_Color").Xyz();
    };
    // An object that has nothing to do with faces, to show that the new tint does not spread
    // beyond tears.
    const Object& cup = game.world.Copy(*Ref<Object>(game.resources.Find("Obj/TeaCup")), {});
    for (CharacterStatus* each : {&one, &other}) MakeFaceEffect(*each, Tears);
    MakeFaceEffect(one, Sweat);
    // Steps only the first character's tears, backwards. The other's must follow, while sweat on
    // the same head stays white.
    StepTears(one, -1);
    EXPECT_NE(tint(*one.Headtrm->GetBelow<TearsScript>()->object), Vec3{1});
    EXPECT_EQ(tint(*one.Headtrm->GetBelow<TearsScript>()->object),
              tint(*other.Headtrm->GetBelow<TearsScript>()->object));
    EXPECT_EQ(tint(*one.Headtrm->GetBelow<SweatScript>()->object), Vec3{1});
    EXPECT_EQ(tint(cup), Vec3{1});
}

TEST_F(FaceEffectsTest, TongueHangsByItselfAndKeepsAPoseThatItIsGiven) {
    CharacterStatus& dog = *AddCharacter(yard, "Scene/Dog", {}).Get<CharacterStatus>();
    dog.object->AddChild("eye", {0, 0.5f, -2}).Add<Camera>();
    MakeFaceEffect(dog, Tongue);
    TongueScript& tongue = *dog.object->GetBelow<TongueScript>();
    Frames(10);
    // Nobody has posed the tongue yet, so a turn of more than one degree must come from its own
    // script.
    EXPECT_GT(AngleBetween(tongue.bone1->LocalRotation(), {}), 1);
    tongue.ChangePose(TongueScript::Up);
    Frames(10);
    // The same angle can be read as 325.57 or as -34.43 degrees; wrapping gives the signed form to
    // compare with.
    EXPECT_NEAR(WrappedAngle(tongue.bone3->LocalAngles().x), -34.43f, 0.1f);
}

} // namespace
