// What the studio has put on a face stays through the day.
#include "SaidBy.h"
#include "Town.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/Cloth.h"
#include "conversation/ChatEvent.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/camera/Shown.h"
#include "editor/faces/Effects.h"
#include "editor/faces/Expressions.h"
#include "kit/characters/Health.h"
#include "kit/figures/Face.h"
#include "npc/CharacterAI.h"
#include "npc/moods/FaceMarks.h"
#include "persistence/settings/SettingManager.h"

namespace {

// Puts expressions and effects of the studio on one character's face and checks what may change
// them afterwards. Express and SetFaceEffect put them on, the tests then let blows, moods,
// clothes, sleep or speech act on the same status, and ResetFacial or a reset of the single part
// takes them off. Results are read as shape weights and as the flags that mark a face as held. The
// last test does the same for a typed line, which holds back the character's own talk while the
// studio is open.
constexpr Vec3 kPark{60, 0, -60};

// The name has to be in the list of this very part, as the result of the search is dereferenced
// directly.
const HeldExpression& Named(FacePart part, std::string_view name) {
    return *std::ranges::find(ExpressionsOf(part), name, &HeldExpression::name);
}
const FaceEffect& Effect(std::string_view name) {
    return *std::ranges::find(FaceEffects(), name, &FaceEffect::name);
}

class HeldFacesTest : public TownTest {
protected:
    HeldFacesTest() { Put(kPark, 0); }
    // The time after the blow lets the fall run its course before a test reads the face.
    void KnockOut() {
        who.object->Get<Health>()->Damage(
            {.amount = 1e4f, .position = kPark, .attacker = System().ChangeCharacter[0].Get()});
        Live(2);
    }
    std::string Said() const { return SaidBy(*who.object); }

    // Has to stay above voice, which is initialised through it.
    CharacterStatus& who = *System().m_CharacterStatus;
    ChatEvent& voice = *who.object->Get<ChatEvent>();
};

} // namespace

TEST_F(HeldFacesTest, WhatIsPutOnStaysUntilItIsTakenOffInTheStudio) {
    // One for each part, because a second choice for the same part would replace the first.
    const HeldExpression* const chosen[] = {&Named(FacePart::Eyes, "edit.SetAngerEyes"),
                                            &Named(FacePart::Brows, "edit.SetSadEyeBrows"),
                                            &Named(FacePart::Mouth, "edit.SetSadMouth50")};
    for (const auto* each : chosen) Express(who, *each);
    SetFaceEffect(who, Effect("edit.SetSweat"), true);
    // Reads a shape weight besides asking IsOn, so that a choice still marked as on fails if the
    // brows have moved.
    const auto stays = [&](const char* after) {
        for (const auto* each : chosen) EXPECT_TRUE(each->IsOn(who)) << after << ": " << each->name;
        EXPECT_EQ(who.ShapeWeight(ShapeKey::EyeBrowDown), 100) << after;
        EXPECT_TRUE(Effect("edit.SetSweat").isOn(who)) << after;
    };
    who.object->Get<Health>()->Damage({.amount = 1, .position = kPark});
    Live(8);
    stays("a blow");
    // A mood of the day, which may not reach a held face. The same method is called again at the
    // end, where it has to bring EyeBrowAnger to 100 because nothing is held any more.
    who.SetShapeAnger(1);
    Live(2);
    stays("a quarrel");
    who.object->Get<CharacterAI>()->ChangeCloth(Cloth::Gym, false);
    Live(1);
    stays("other clothes");
    // Taken before the change of clothes, so that one and the same drop is seen to hide behind the
    // helmet and to come back.
    const Object& drop = *who.Headtrm->GetBelow<SweatScript>()->object;
    who.object->Get<CharacterAI>()->ChangeCloth(Cloth::Sentai, false);
    EXPECT_FALSE(drop.IsActive()) << "there is a helmet before it";
    who.object->Get<CharacterAI>()->ResetCloth(false);
    EXPECT_TRUE(drop.IsActive());
    KnockOut();
    stays("a fall");
    ResetFacial(who);
    Frames(2);
    EXPECT_FALSE(Effect("edit.SetSweat").isOn(who) || who.PoseModeFaceEffect);
    who.SetShapeAnger();
    EXPECT_EQ(who.ShapeWeight(ShapeKey::EyeBrowAnger), 100);
}

TEST_F(HeldFacesTest, WhoeverHasOnlyAMouthFromTheStudioClosesTheirEyesAndOpensThemAgain) {
    Express(who, Named(FacePart::Mouth, "edit.SetSmileMouth"));
    KnockOut();
    EXPECT_EQ(who.ShapeWeight(ShapeKey::EyeClose), 100);
    ResetFacial(who);
    EXPECT_EQ(who.ShapeWeight(ShapeKey::EyeClose), 100) << "that wakes nobody";
    // The mouth is held once more, so that the next call has to tell the parts apart: the eyes go
    // back to 0 while the smile stays at 100.
    Express(who, Named(FacePart::Mouth, "edit.SetSmileMouth"));
    who.SetShapeReset();
    EXPECT_EQ(who.ShapeWeight(ShapeKey::EyeClose), 0);
    EXPECT_EQ(who.ShapeWeight(ShapeKey::MouthSmile), 100);
}

TEST_F(HeldFacesTest, WhatIsTakenOffPartByPartLeavesTheFaceToTheDay) {
    Express(who, Named(FacePart::Mouth, "edit.SetSadMouth"));
    Express(who, Named(FacePart::Eyes, "edit.SetAngerEyes"));
    // PoseModeFace is shared by the parts. Resetting the mouth leaves it set for the eyes, and it
    // falls when the eyes, as the last part held, are reset too.
    Express(who, Named(FacePart::Mouth, "edit.SetMouthMoodReset"));
    EXPECT_TRUE(who.PoseModeFace) << "for the eyes";
    Express(who, Named(FacePart::Eyes, "edit.SetEyeMoodReset"));
    EXPECT_FALSE(who.PoseModeFace) << "friends would smile no more";
    EXPECT_FALSE(who.object->Get<Face>()->isHeld);
}

TEST_F(HeldFacesTest, WhoeverHasGotUpFromBedHasTheirEyesOpen) {
    Object& mate = *System().ChangeCharacter[0];
    mate.Get<CharacterAI>()->MoveWithNavMesh(who.object->ToWorld({0.5f, 0, 2}));
    // Each call lets time pass before it reads, so several calls give readings at different
    // moments. The weight comes from the skin itself, where the shapes of art follow the face's
    // own ones, hence the offset.
    const auto lids = [&] {
        Live(0.5f);
        return mate.Get<Face>()
            ->Skin->Shapes()[FaceShaper::OwnShapes(FaceShaper::Part::Face) + art::EyeClose];
    };
    Live(2); // until they have said hello
    mate.Get<ChatEvent>()->str_Aisatu = "zzz...";
    mate.Get<CharacterStatus>()->SetShapeEyeClose();
    EXPECT_EQ(lids(), 100);
    mate.Call("GotUp");
    // Lids that stay shut would add up to 300. A blink that falls into one of the three readings
    // adds 100 at most, which is still below the limit.
    EXPECT_LT(lids() + lids() + lids(), 200) << "but for a blink";
}

TEST_F(HeldFacesTest, TheNextChoiceTakesThePlaceOfTheLast) {
    const auto shapes = [&] {
        // Takes the shapes that come before EyeSmall, without EyeSmall itself and without
        // MouthClose.
        std::vector<float> all;
        for (size_t i = 0; i < size_t(ShapeKey::EyeSmall); ++i)
            if (ShapeKey(i) != ShapeKey::MouthClose) all.push_back(who.ShapeWeight(ShapeKey(i)));
        return all;
    };
    for (const FacePart part : {FacePart::Eyes, FacePart::Brows, FacePart::Mouth})
        for (const HeldExpression& last : ExpressionsOf(part))
            for (const HeldExpression& next : ExpressionsOf(part)) {
                // Resets are no choices, and choices that differ in ends are not expected to
                // replace each other. A choice paired with itself stays in, so taking it twice has
                // to look like taking it once.
                if (last.isReset || next.isReset || last.ends != next.ends) continue;
                ResetFacial(who);
                Express(who, next);
                // The measure for this pair: the next choice on a face that has just been reset.
                // The second run starts from the same reset, so a difference can come only from
                // what the last choice left behind.
                const auto alone = shapes();
                ResetFacial(who);
                Express(who, last);
                Express(who, next);
                EXPECT_EQ(shapes(), alone) << last.name << ", " << next.name;
            }
}

TEST_F(HeldFacesTest, AnEffectCountsOnlyWhileItIsOnAndABlushOfTheirOwnNever) {
    MakeBlush(who, true);
    for (const char* name : {"edit.SetSweat", "edit.SetTongue"}) {
        SetFaceEffect(who, Effect(name), true);
        EXPECT_TRUE(who.PoseModeFaceEffect);
        // An effect with a move is switched off by hand. One without has to end by itself during
        // the time that follows.
        if (Effect(name).move) SetFaceEffect(who, Effect(name), false);
        Live(5); // a tongue is put out for a moment
        EXPECT_FALSE(who.PoseModeFaceEffect) << name;
    }
    // The blush was there all along, so the flag was false above in spite of it.
    EXPECT_TRUE(who.Headtrm->GetBelow<BlushFace>());
    RemoveBlushFace(who);
    Frames(2);
    // The same RemoveBlushFace that is used for a blush of their own has to leave this one alone.
    SetFaceEffect(who, Effect("edit.SetBlush"), true);
    RemoveBlushFace(who);
    Frames(2);
    EXPECT_TRUE(who.Headtrm->GetBelow<BlushFace>()) << "this one is the player's";
}

TEST_F(HeldFacesTest, ASmilingMouthSpeaksAndAMouthThatIsChosenIsShutInTheMiddleOfAWord) {
    const auto mouth = [&] {
        return who.object->Get<Face>()
            ->Skin->Shapes()[FaceShaper::OwnShapes(FaceShaper::Part::Face) + art::MouthOpen];
    };
    // Returns in the middle of a word, as soon as the mouth is at least half open, or gives up
    // after 60 frames.
    const auto opens = [&] {
        for (int i = 0; i < 60 && mouth() < 50; ++i) Frames(1);
        return mouth() >= 50;
    };
    Express(who, Named(FacePart::Mouth, "edit.SetSmileMouth"));
    who.MouthTalk(5);
    EXPECT_TRUE(opens());
    Press("PoseMode");
    // Serves as a switch. With this click before the loop, each round can begin by letting time
    // run for the speech and then stop it while the mouth is open.
    Click("edit.freeze");
    for (const char* name : {"edit.SetSmileMouth", "edit.SetMouthClose"}) {
        SCOPED_TRACE(name);
        Click("edit.freeze");
        who.MouthTalk(5);
        ASSERT_TRUE(opens());
        Click("edit.freeze");
        Express(who, Named(FacePart::Mouth, name));
        Frames(10);
        EXPECT_EQ(mouth(), 0);
    }
}

TEST_F(HeldFacesTest, ATypedLineIsNotTalkedOverWhileThePlayerIsInTheStudio) {
    // Leaves talk of their own under way when the studio opens, which the typed lines then have to
    // displace.
    voice.Answer("An answer.");
    voice.Chat("Some news.");
    Press("PoseMode");
    for (const char* line : {"Cheese!", "Spaghetti!"}) {
        SettingManager::Instance()->CharaEditChatStr = line;
        SetCharaEditChat(*who.object);
        EXPECT_EQ(Said(), line);
    }
    Live(5);
    // Said while the typed line holds the bubble. It is not lost: once the line is reset the
    // bubble is empty at first, and then this news appears.
    voice.Chat("More news.");
    Live(5);
    EXPECT_EQ(Said(), "Spaghetti!");
    ResetCharaEdit(*who.object);
    EXPECT_EQ(Said(), "");
    Live(1);
    EXPECT_EQ(Said(), "More news.");
    Live(2);
    // The setting still holds the last typed line, so it is put up again. This time hiding the
    // studio has to end it, without a call to ResetCharaEdit.
    SetCharaEditChat(*who.object);
    CanvasCharaEditManager::Instance()->Hide();
    Live(2);
    voice.Chat("Other news.");
    Live(1);
    EXPECT_EQ(Said(), "Other news.");
}
