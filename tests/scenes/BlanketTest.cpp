// Real beds, and those who sleep in them.
#include "actions/Blanket.h"

#include "Playing.h"
#include "Skin.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/animation/Animator.h"
#include "npc/CharacterAI.h"
#include "props/Props.h"
#include "scenes/Content.h"

namespace {

// Each three indices make one triangle, so the length of the list must be a multiple of three.
// Other lists of the mesh are left out.
std::vector<Triangle> TrianglesOf(const MeshData& mesh) {
    std::vector<Triangle> all;
    const std::vector<uint32_t>& list = mesh.lists[MeshData::Both];
    for (size_t i = 0; i < list.size(); i += 3)
        all.push_back({mesh.vertices[list[i]].pos, mesh.vertices[list[i + 1]].pos,
                       mesh.vertices[list[i + 2]].pos});
    return all;
}

// The largest x, y and z are each taken for themselves, so the result is a corner of the cloth's
// bounds and need not be a vertex.
Vec3 RimOf(const MeshData& cloth) {
    Vec3 rim;
    for (const Vertex& v : cloth.vertices) rim = Max(rim, v.pos);
    return rim;
}

class BlanketTest : public PlayingTest {
protected:
    void Dress(Object& who, const char* outfit) {
        // A copy, so the outfit put on here does not alter the looks the character owns.
        art::Person person = who.Get<Looks>()->Own;
        person.outfit = outfit;
        Object& body = game.world.Templates().Add("body");
        content.figures.Build(body, person);
        Figures::ChangeBody(who, body);
        // The built body is a mere pattern and goes once the change is done, or each change would
        // leave one behind among the templates.
        body.DestroyNow();
    }

    // How far somebody pokes through their blanket, in metres; negative: not at all.
    static float FarthestOut(const Object& who, const SleepObject& bed) {
        constexpr float kFold = 0.1f; // metres, from which shoulders and arms come out
        const Blanket& blanket = *bed.object->Get<Blanket>();
        const MeshData& mesh = *bed.object->GetBelow<MeshRenderer>()->Mesh();
        const Vec3 rim = RimOf(mesh);
        const std::vector<Triangle> cloth = TrianglesOf(mesh);
        // Stays at -1 when no skin lies below the cloth. The pose test also demands more than
        // -0.2, so it fails if nothing was compared.
        float pokes = -1;
        for (const Vec3 place : SkinOf(who)) {
            const Vec3 at = bed.object->ToLocal(place);
            if (at.z < blanket.From + kFold || at.y < blanket.Height) continue;
            // Past the foot end there is no cloth to compare heights with, so the distance beyond
            // the edge counts at once.
            if (at.z > rim.z) return at.z - rim.z;
            // Compares heights straight above or below the point. Skin at 0.62 under cloth at 0.65
            // gives -0.03, and the largest value found is kept. A point beside the cloth meets no
            // triangle and adds nothing.
            for (const Triangle& piece : cloth)
                if (const auto height = HeightAt(at, piece))
                    pokes = std::max(pokes, at.y - *height);
        }
        return pokes;
    }

    Content content{game};
    Object& yard = game.world.Add("yard");
};

TEST_F(BlanketTest, NobodyPokesThroughOrShowsBelowItInAnyPose) {
    AddProp(yard, "Obj/BedSingleA", {});
    SleepObject& bed = *yard.GetBelow<SleepObject>();
    const Blanket& blanket = *bed.object->Get<Blanket>();
    constexpr std::pair<int, const char*> kSleepers[] = {
        {8, ""},         {48, ""},      {121, ""}, {100, ""}, {101, ""}, {8, "frilled dress"},
        {8, "princess"}, {48, "priest"}};
    for (const auto& [id, outfit] : kSleepers) {
        Object& who = AddCharacter(yard, content.cast.At(id).objectName, {3, 0, 0});
        if (*outfit) Dress(who, outfit);
        who.Get<Animator>()->PosesUnseen = true;
        auto& sleep = who.Add<Sleep>();
        // Sleeps as many nights as there are poses, and the trace names the one that was taken.
        for (size_t night = 0; night < sleep.AnimeName.size(); ++night) {
            sleep.SetSleepObject(&bed);
            sleep.StartAbility(true);
            Frames(150);
            SCOPED_TRACE(who.name + " in " + outfit + ", " + sleep.isAnimeName);
            const MeshData& mesh = *bed.object->GetBelow<MeshRenderer>()->Mesh();
            const Vec3 rim = RimOf(mesh);
            const float pokes = FarthestOut(who, bed);
            // The two limits belong together: the cloth must cover the skin, yet hang less than 20
            // cm above it at its closest.
            EXPECT_LT(pokes, 0);
            EXPECT_GT(pokes, -0.2f) << "it lies on them";
            // Comparing floats exactly works here because the rim was taken from these same
            // vertices. The two sides and the foot end count, but not the head end, where the
            // sleeper looks out.
            const auto isOpen = [&](const Vertex& v) {
                const bool isRim = std::abs(v.pos.x) == rim.x || v.pos.z == rim.z;
                return isRim && v.pos.y > blanket.Height;
            };
            EXPECT_TRUE(std::ranges::none_of(mesh.vertices, isOpen)) << "one sees below it";
            sleep.StopAbility(true);
            Frames(1);
        }
        who.DestroyNow();
    }
}

TEST_F(BlanketTest, LiesAnewOnWhoeverChangesClothesOrGrowsInBed) {
    AddProp(yard, "Obj/BedSingleA", {});
    SleepObject& bed = *yard.GetBelow<SleepObject>();
    Object& who = AddCharacter(yard, content.cast.At(8).objectName, {3, 0, 0});
    who.Get<Animator>()->PosesUnseen = true;
    Frames(1);
    // Made small before lying down, so the blanket is first drawn up over a small body. After that
    // nobody is laid in anew, and the blanket has to follow the growth and the gown by itself.
    who.Get<CharacterStatus>()->ChangeBodySize(true);
    who.Add<Sleep>().BeLaidIn(bed);
    Frames(150);
    who.Get<CharacterStatus>()->ChangeBodySize(false);
    Frames(60);
    EXPECT_LT(FarthestOut(who, bed), 0) << "grown";
    Dress(who, "princess");
    Frames(60);
    EXPECT_LT(FarthestOut(who, bed), 0) << "in a gown";
}

TEST_F(BlanketTest, LiesOnWhoeverWasOutOfSightWhileItWasDrawnUp) {
    AddProp(yard, "Obj/BedSingleA", {});
    SleepObject& bed = *yard.GetBelow<SleepObject>();
    Object& who = AddCharacter(yard, content.cast.At(8).objectName, {3, 0, 0});
    who.Get<Animator>()->PosesUnseen = true;
    auto& mind = *who.Get<CharacterAI>();
    who.Add<Sleep>().BeLaidIn(bed);
    // Out of sight after 10 frames and then after 45, so the drawing up is broken off at two
    // different moments. The last line of the loop lays the sleeper in again for the second round.
    for (const int seen : {10, 45}) {
        Frames(seen);
        mind.CharaView(false);
        Frames(60);
        mind.CharaView(true);
        Frames(30);
        EXPECT_LT(FarthestOut(who, bed), 0) << seen;
        who.Get<Sleep>()->BeLaidIn(bed);
    }
}

} // namespace
