// Colours, eyes and heads, changed in the studio.
#include "editor/looks/LookEditor.h"

#include "Player.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "characters/clothes/Cloth.h"
#include "core/SystemManager.h"
#include "core/start/LoadGameManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/faces/Expressions.h"
#include "editor/faces/FacePictures.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Controls.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/figures/Face.h"
#include "npc/CharacterAI.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "world/effects/HeadMarks.h"

#include <set>
#include <span>

namespace {

// Indices into the palette. PaletteColor(24) and the widget "color24" stand for the same entry, so
// a test can press the one and compare with the other.
constexpr int kRed = 24, kBlue = 64;

// Each test begins with the studio open for the player and time frozen. Changes go through the
// widgets or straight to the editor, and are then read back from the materials, from the looks in
// use or from the saved slot.
struct StudioLooksTest : PlayerTest {
    StudioLooksTest() {
        studio.Show(true);
        studio.Freeze(true);
        Live(0.1f);
    }
    // Hides the inherited Press, which takes inputs such as "PoseMode"; this one takes the name of
    // a widget. The null check has to come first, as a widget that is not on any layer is simply
    // not found.
    void Press(const std::string& widget) {
        ui::Widget* const found = game.layers.Find(widget);
        ASSERT_TRUE(found && found->Press()) << widget;
        Live(0.05f);
    }
    // Turns the open studio to somebody else without opening it again. Both fields belong
    // together: with NowPlayer left true, the change would count as one to the player's own look.
    void Edit(Object& who, bool isPlayer) {
        studio.EditChara = who;
        studio.NowPlayer = isPlayer;
    }
    // Reads the first hair material and drops its alpha, so that the result can be compared with
    // Channels(PaletteColor(...)).
    static Vec3 HairOf(Object& who) {
        return ColorsOn(who, LookPart::Hair)->m_mate[0]->Color("_Color").Xyz();
    }
    // The look in slot 0, which changes when CharaLooks::Write(0) is called. Kept() below is the
    // look in use now, so the two differ between a choice and the next write.
    static int SavedHair() { return CharaLooks::Of(0)[size_t(System().m_CharaNum)].HairColor; }
    CharaLook& Kept() const { return CharaLooks::Live()[size_t(System().m_CharaNum)]; }

    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    LookEditor& editor = *LookEditor::Instance();
};

TEST_F(StudioLooksTest, ColoursShowAtOnceAreSavedWithTheGameAndCanBeTakenBack) {
    const Vec3 own = HairOf(*player);
    Press("color" + std::to_string(kRed));
    EXPECT_EQ(HairOf(*player), Channels(PaletteColor(kRed)));
    EXPECT_TRUE(editor.IsChosen(LookPart::Hair, 0, kRed));
    EXPECT_NE(SavedHair(), kRed) << "the slot may hold another game";
    CharaLooks::Write(0);
    EXPECT_EQ(SavedHair(), kRed);
    Press("color.own");
    EXPECT_LT(Distance(HairOf(*player), own), 0.01f);

    const Color eyes = player->Get<Face>()->EyeColor();
    // The eye colours have a page of their own, which must be open before "eye3" can be pressed.
    Press("make.Eye"), Press("eye3");
    EXPECT_NE(player->Get<Face>()->EyeColor(), eyes);
    EXPECT_EQ(Kept().EyeColorNum, 3);
    Press("eye.own");
    EXPECT_EQ(player->Get<Face>()->EyeColor(), eyes);
}

TEST_F(StudioLooksTest, AFriendsColoursAreNotKept) {
    Object* other = nullptr;
    // Empty places in the list are skipped, and so is the player. If several others are there, the
    // last one is taken.
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played && played != player) other = played.Get();
    ASSERT_TRUE(other);
    // A copy and not a reference, since the comparison at the end would otherwise hold the looks
    // against themselves.
    const CharaLooks::Five before = CharaLooks::Live();
    Edit(*other, false);
    editor.ChangeColor(LookPart::Hair, 0, kBlue);
    editor.ChangeColor(LookPart::Cloth, 0, kBlue);
    editor.ChangeEyeMate(2);
    editor.ClothUVOffsetSet();
    EXPECT_EQ(HairOf(*other), Channels(PaletteColor(kBlue)));
    EXPECT_TRUE(CharaLooks::Live() == before);
}

TEST_F(StudioLooksTest, AFriendKeepsColoursInOtherClothesToo) {
    const auto clothesOf = [](Object& who) {
        return ColorsOn(who, LookPart::Cloth)->m_mate[0]->Color("_Color").Xyz();
    };
    constexpr int kBoy = 48, kPupil = 2; // who can be played, and who cannot
    for (const CharacterStatus* const who : game.world.FindAll<CharacterStatus>(Among::All)) {
        // Two people pass this test, one from either group, because both must keep their colours
        // although only one of them can be played.
        if (who->ID != kBoy && who->ID != kPupil) continue;
        Object& other = *who->object;
        auto& mind = *other.Get<CharacterAI>();
        Edit(other, false);
        editor.ChangeColor(LookPart::Hair, 0, kBlue);
        editor.ChangeColor(LookPart::Cloth, 0, kRed);
        editor.ChangeEyeMate(2);
        const Color eyes = other.Get<Face>()->EyeColor();
        // The hair and the eyes belong to the person and go along into the gym clothes. The red
        // belongs to the outfit it was chosen for, so it must be missing here and be back after
        // ResetCloth.
        ASSERT_TRUE(mind.ChangeCloth(Cloth::Gym, false));
        EXPECT_EQ(HairOf(other), Channels(PaletteColor(kBlue)));
        EXPECT_EQ(other.Get<Face>()->EyeColor(), eyes);
        EXPECT_NE(clothesOf(other), Channels(PaletteColor(kRed)));
        ASSERT_TRUE(mind.ResetCloth(false));
        EXPECT_EQ(clothesOf(other), Channels(PaletteColor(kRed))) << "each outfit has its own";
    }
}

TEST_F(StudioLooksTest, WhoeverDyesSwimwearLeavesTheUniformAlone) {
    const auto color = [&] {
        return ColorsOn(*player, LookPart::Cloth)->m_mate[0]->Color("_Color").Xyz();
    };
    auto& mind = *player->Get<CharacterAI>();
    const Vec3 red = Channels(PaletteColor(kRed));
    // Changes into swimwear and back once before anything is dyed, so that the uniform is measured
    // after the same round trip as in the comparison below.
    mind.Wear(Cloth::Swim), mind.Wear({});
    const Vec3 uniform = color();
    mind.Wear(Cloth::Swim);
    editor.ChangeColor(LookPart::Cloth, 0, kRed);
    mind.Wear({});
    EXPECT_EQ(color(), uniform);
    // The dye is not lost by taking the swimwear off: the second time it is worn it is still red.
    mind.Wear(Cloth::Swim);
    EXPECT_EQ(color(), red);
}

TEST_F(StudioLooksTest, SomebodyGoesByTheNameThatIsTypedForThem) {
    const auto& who = *player->Get<CharacterStatus>();
    const std::string own = Localize::GetName(who);
    auto* const field = game.layers.Find<ui::TextField>("edit.name");
    ASSERT_TRUE(field);
    // Typing without pressing the field first adds to the name that stands there. After a press,
    // as further down, the first letter replaces it and the next ones follow: "M", then "omo",
    // gives "Momo".
    field->Type(" II");
    EXPECT_EQ(Localize::GetName(who), own + " II");
    EXPECT_EQ(Kept().Cname, own + " II");
    field->Press(), field->Type("M"), field->Type("omo"); // in place of what is there
    EXPECT_EQ(Localize::GetName(who), "Momo");
    // The text is changed directly here, so onChange has to be called by hand. An empty name means
    // the person's own one.
    field->text.clear(), field->onChange();
    EXPECT_EQ(Localize::GetName(who), own);
}

TEST_F(StudioLooksTest, ACatWhoseNewNameIsErasedHasItsOwnAgain) {
    const auto& cat = *game.world.Find("Kitten_Mikan")->Get<CharacterStatus>();
    const std::string own = Localize::GetName(cat);
    Edit(*cat.object, false);
    // Goes the way a player erases, letter by letter. The short names in between are really set,
    // and the last, empty one must bring back the cat's own name and not leave "M".
    for (const char* name : {"Mo", "M", ""}) editor.SetName(name);
    EXPECT_EQ(Localize::GetName(cat), own);
}

TEST_F(StudioLooksTest, UnderAHatThatIsTakenOffAllTheHairShowsAndNothingElseChanges) {
    const auto hair = [&] { return player->Below("Hair_hnum0")->Get<MeshRenderer>()->Mesh(); };
    // The look is set before the clothes are changed, because it is dressing that puts the hat on.
    Kept().HairAcceNum = 1; // a straw hat
    Ref(player->Get<CharacterAI>())->ChangeCloth(Cloth::SeihukuB, false);
    Live(0.1f);
    ASSERT_TRUE(editor.IsShown(LookEditor::Thing::Hat));
    const size_t flat = hair()->VertexCount();
    // Something else that was added to the body. Putting the hat away must not hide it as well.
    Object& held = player->GetBelow<Animator>()->Bone(HumanBone::RightHand)->AddChild("Umbrella");
    editor.Show(LookEditor::Thing::Hat, false);
    EXPECT_FALSE(editor.IsShown(LookEditor::Thing::Hat));
    // Under the hat the hair is a mesh with fewer vertices, so the count tells which of the two is
    // worn. The lambda looks the mesh up at each call, as it is exchanged on the way.
    EXPECT_GT(hair()->VertexCount(), flat);
    EXPECT_TRUE(held.IsActive());
    editor.Show(LookEditor::Thing::Hat, true);
    EXPECT_EQ(hair()->VertexCount(), flat);
}

TEST_F(StudioLooksTest, BelowEveryHatThereIsAWholeHead) {
    Kept().HairNum = 7, Kept().HairAcceNum = 0; // long, and nothing on it
    const auto hair = [&] {
        return player->Below("Hair_hnum0")->Get<MeshRenderer>()->Mesh()->VertexCount();
    };
    const auto wear = [&](Cloth cloth) {
        ASSERT_TRUE(Ref(player->Get<CharacterAI>())->ChangeCloth(cloth, false));
        Live(0.1f);
    };
    // The bare head gives the full count of vertices, against which the three outfits with
    // something on the head are measured.
    wear(Cloth::SeihukuA);
    const size_t all = hair();
    for (const Cloth cloth : {Cloth::Sentai, Cloth::Swim, Cloth::KigurumiDog}) {
        SCOPED_TRACE(int(cloth));
        wear(cloth);
        EXPECT_LT(hair(), all);
        // Off, on and off again, so that the way back is tried as well: the hair has its full
        // count exactly while the hat is away.
        for (const bool isOn : {false, true, false}) {
            editor.Show(LookEditor::Thing::Hat, isOn);
            EXPECT_EQ(hair() == all, !isOn);
        }
        // The loop above ends with the hat off. So even with Cloth::Sentai, whose helmet leaves no
        // eyes to colour in the next test, there is one eye colour again.
        EXPECT_EQ(editor.ColorsOf(LookPart::Eye), 1u);
        EXPECT_EQ(editor.ColorsOf(LookPart::Hair), 1u);
    }
    Object& cat = AddCharacter(game.world.Add("Guests"), "nekoSituji(Player", {3, 0, 0});
    Edit(cat, false);
    EXPECT_FALSE(editor.Has(LookEditor::Thing::Hat)) << "his ears and his muzzle are his own";
}

TEST_F(StudioLooksTest, EyesBehindAHelmetHaveNoColourToChoose) {
    EXPECT_EQ(editor.ColorsOf(LookPart::Eye), 1u);
    Ref(player->Get<CharacterAI>())->ChangeCloth(Cloth::Sentai, false);
    Live(0.1f);
    EXPECT_EQ(editor.ColorsOf(LookPart::Eye), 0u);
    Ref(player->Get<CharacterAI>())->ResetCloth(false);
    EXPECT_EQ(editor.ColorsOf(LookPart::Eye), 1u);
}

TEST_F(StudioLooksTest, HeadsGrowWithinBounds) {
    // SetHeadScale adds to the present scale. From 1 this gives 1.49, then 1.51, which is cut to
    // 1.5; taking 1 away would leave 0.5, which is raised to 0.9.
    editor.SetHeadScale(0.49f);
    editor.SetHeadScale(0.02f);
    EXPECT_FLOAT_EQ(editor.HeadScale(), 1.5f);
    editor.SetHeadScale(-1);
    EXPECT_FLOAT_EQ(editor.HeadScale(), 0.9f);
    Live(0.5f);
    EXPECT_FLOAT_EQ(editor.HeadScale(), 0.9f) << "nobody else changes it";
    editor.ResetHeadScale();
    EXPECT_FLOAT_EQ(editor.HeadScale(), 1);
}

TEST_F(StudioLooksTest, HeadsKeepTheirSizeInOtherClothesAfterKindergartenAndInASavedGame) {
    const auto head = [&] { return HeadBoneOf(*player->Get<CharacterStatus>())->LocalScale().x; };
    // A head of 1 plus 0.3 is 1.3, the size expected after each change below except while the body
    // is a child's.
    editor.SetHeadScale(0.3f);
    Ref(player->Get<CharacterAI>())->ChangeCloth(Cloth::Yukata, false);
    EXPECT_NEAR(head(), 1.3f, 1e-4f);
    player->Get<CharacterStatus>()->ChangeBodySize(true);
    EXPECT_GT(head(), 1.4f) << "a child's is larger";
    // The game is saved while the child's size is on. What is loaded later must still be 1.3 and
    // not the larger head of that moment.
    SaveGameManager::Instance()->Save(0, true);
    Live(1);
    player->Get<CharacterStatus>()->ChangeBodySize(false);
    EXPECT_NEAR(head(), 1.3f, 1e-4f);

    // The looks are read before the scene is loaded, and LoadFlag stays set until three frames
    // have passed. FindPlayer comes last, since the scene brings a new player object.
    const auto load = [&] {
        CharaLooks::Load(0);
        LoadGameManager::Instance()->LoadFlag = true;
        game.scenes.Load("proving-ground");
        for (int i = 0; i < 3; ++i) game.Advance(1 / 30.f);
        LoadGameManager::Instance()->LoadFlag = false;
        FindPlayer();
    };
    load();
    EXPECT_NEAR(head(), 1.3f, 1e-4f);
    // Asked for afresh, because the fixture's own reference was bound before the scene was loaded
    // again. "answer2" is the yes.
    LookEditor::Instance()->DeleteSaveData();
    Live(0.1f);
    ASSERT_TRUE(game.layers.Find("answer2")->Press());
    SaveGameManager::Instance()->Save(0, true);
    Live(1);
    load();
    EXPECT_EQ(head(), 1) << "deleted with all looks";
}

TEST_F(StudioLooksTest, PicturesOfFacesShowThemWithoutMaskAndEyeballGlasses) {
    constexpr int kEyeballs = 5;
    const auto& glasses = OffersOf(LookPart::Glasses, System().m_CharaNum);
    art::Person& shown = player->Get<Looks>()->Shown;
    shown.mask = "Mask/Acce_Mask_A";
    // Turns the number of the offer into the key that Shown expects. The list must hold an offer
    // with this number.
    shown.glasses = std::ranges::find(glasses, kEyeballs, &LookOffer::number)->key;
    FacePictures pictures;
    for (const FacePart part : {FacePart::Eyes, FacePart::Mouth}) {
        std::set<std::vector<uint8_t>> painted;
        for (const HeldExpression& each : std::span(ExpressionsOf(part)).first(2)) {
            std::shared_ptr<const TextureData> picture;
            // Find gives null until the picture is ready, so it is asked again and again until
            // there is one.
            while (!picture)
                picture = pictures.Find(*player->Get<CharacterStatus>(), each, {64, 64});
            // Two expressions must give two different pictures. If the mask still covered the
            // mouth, or the glasses the eyes, both would have the same pixels and the set would
            // hold only one.
            painted.insert(picture->rgba);
        }
        EXPECT_EQ(painted.size(), 2u) << int(part);
    }
}

TEST_F(StudioLooksTest, AnAnimalsHatGrowsWithItsHead) {
    // The page for eyes is opened for the player first, so that the change to the cat has to leave
    // a page that the cat lacks.
    Press("make.Eye"); // which animals do not offer
    Object& cat = *game.world.Find("Kitten_Mikan");
    System().m_CharacterStatus->GiveChara = cat;
    studio.Show(false);
    Live(0.1f);
    EXPECT_FALSE(game.layers.Find("eye3"));
    EXPECT_FALSE(game.layers.Find("edit.SetEyeClose"));
    const float hat = cat.Below("Headtrm")->WorldScale().x;
    // Ten steps of 0.01 lead from 1 to 1.1. The scale in the world must grow by the same factor,
    // whatever it was before.
    for (int i = 0; i < 10; ++i) game.layers.Find("edit.headSize")->Step({1, 0});
    EXPECT_NEAR(editor.HeadScale(), 1.1f, 1e-4f);
    EXPECT_NEAR(cat.Below("Headtrm")->WorldScale().x / hat, 1.1f, 1e-3f);
}

TEST_F(StudioLooksTest, DeletedLooksStayDeletedUntilSomethingIsChosen) {
    editor.ChangeColor(LookPart::Hair, 0, kRed);
    CharaLooks::Write(0);
    // The no comes first and must leave the red in the slot, which is checked at the start of the
    // second round. Only the yes then deletes it.
    for (const char* answer : {"answer1", "answer2"}) { // no, yes
        EXPECT_EQ(SavedHair(), kRed);
        editor.DeleteSaveData();
        Live(0.1f);
        ASSERT_TRUE(game.layers.Find(answer)->Press());
        Live(0.1f);
    }
    EXPECT_EQ(game.time.Scale, 0) << "it stood still before";
    // Writing again must not bring back the red from the looks in use, so those have to be cleared
    // together with the slot. A new choice is saved as usual.
    CharaLooks::Write(0);
    EXPECT_EQ(SavedHair(), CharaLook::kOwn);
    editor.ChangeColor(LookPart::Hair, 0, kBlue);
    CharaLooks::Write(0);
    EXPECT_EQ(SavedHair(), kBlue);
}

} // namespace
