/*
 * Compares what the model checks say about a body with the records of the cast, first by object
 * name alone and then with a figure built on it.
 */
#include "characters/ModelKinds.h"

#include "GameTest.h"
#include "characters/Cast.h"
#include "kit/figures/Figures.h"

namespace {

using ModelKindsTest = GameTest;

TEST_F(ModelKindsTest, TheCastIsWhatItsNamesSay) {
    Figures figures;
    const Cast cast(figures.wardrobe);
    for (const CastMember& member : cast.All()) {
        const Object& body = game.world.Add(member.objectName);
        // Rules out a contradiction, no more: a body that counts as neither boy nor girl passes.
        EXPECT_FALSE(member.record.Sex == 1 ? isBoy(body) : isGirl(body)) << body.name;
    }
    const auto bodyOf = [&](int id) -> Object& { return game.world.Add(cast.At(id).objectName); };
    EXPECT_TRUE(isBoy(bodyOf(48)) && isGirl(bodyOf(8)));
    EXPECT_TRUE(isChild(bodyOf(100)) && isCatButler(bodyOf(144)));
    Object& girl = bodyOf(8);
    EXPECT_FALSE(isFaceModel(girl) || isChild(girl));
    // The same object becomes a face model through Build, so its name does not decide that.
    figures.Build(girl, cast.At(8).looks);
    EXPECT_TRUE(isFaceModel(girl));
    EXPECT_FALSE(isRigBModel(girl));
}

} // namespace
