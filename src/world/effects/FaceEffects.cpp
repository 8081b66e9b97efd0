/*
 * Builds props on a character's face from templates in the resources. A call makes a short-lived
 * MakeUp, which picks the face object and the first row of places that fits; its methods then copy
 * a template, in some cases chosen by sex, age or name, and pose the copy from that row. Each prop
 * carries a marker component, by which MakeSoot finds its own again. Headtrm must be set before a
 * MakeUp is made, so both entry points test it first.
 */
#include "world/effects/FaceEffects.h"

#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/FaceNum.h"
#include "characters/ModelKinds.h"
#include "characters/TongueScript.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "motion/sway/Swaying.h"

namespace {

using Kind = ParticleManager::Ptype;

// On the right half of a face; the left one is its mirror image.
struct Place {
    Vec3 at, angles;
    float size;
};
struct FaceModel {
    std::string_view name; // a part of the character's
    Place blush, shadow, sweat, tears, tongue;
};
// The first row that fits counts. Whoever has an object "face" has the one that all people share:
// the last two rows lie in it, all others in the bone of the head.
// clang-format off
constexpr FaceModel kFaces[] = {
    {"Teddy", {{0.178f, 0.127f, 0.208f}, {19, 36, 0}, 2.9f}, {{0.088f, 0.341f, 0.221f}, {-29, 19, 0}, 2.8f},
     {{0.21f, 0.316f, 0.159f}, {-23, 49, 0}, 3}, {{0.11f, 0.208f, 0.241f}, {2, 21, 0}, 2.7f},
     {{0, 0.078f, 0.245f}, {35, 0, 0}, 2.4f}},
    {"nekoS", {{0.257f, -0.105f, 0.264f}, {22, 37, 0}, 3.4f}, {{0.109f, 0.167f, 0.292f}, {-35, 16, 0}, 3.4f},
     {{0.301f, 0.096f, 0.216f}, {-22, 47, 0}, 3.8f}, {{0.164f, -0.072f, 0.316f}, {15, 21, 0}, 3.2f},
     {{0, -0.102f, 0.31f}, {35, 0, 0}, 2.4f}},
    {"Kitten", {{0.00065f, 0.00004f, 0.00099f}, {19, 37, 0}, 0.0087f}, {{0.00025f, 0.00083f, 0.00104f}, {-35, 15, 0}, 0.0078f},
     {{0.00077f, 0.00072f, 0.00077f}, {-28, 52, 0}, 0.011f}, {{0.00051f, 0.00016f, 0.00112f}, {10, 27, 0}, 0.0092f},
     {{0, -0.00006f, 0.00109f}, {35, 0, 0}, 0.0083f}},
    {"Dog", {{0.088f, 0.006f, 0.135f}, {19, 37, 0}, 1.19f}, {{0.034f, 0.11f, 0.143f}, {-33, 15, 0}, 1.06f},
     {{0.095f, 0.092f, 0.121f}, {-24, 43, 0}, 1.5f}, {{0.066f, 0.03f, 0.152f}, {6, 26, 0}, 1.25f},
     {{0, -0.014f, 0.165f}, {35, 0, 0}, 1.25f}},
    {"Pig", {{0.125f, -0.016f, 0.199f}, {14, 39, 0}, 1.76f}, {{0.047f, 0.138f, 0.205f}, {-36, 16, 0}, 1.57f},
     {{0.149f, 0.099f, 0.162f}, {-23, 52, 0}, 2.22f}, {{0.096f, 0.041f, 0.219f}, {-4, 28, 0}, 1.85f},
     {{0, -0.087f, 0.181f}, {25, 0, 0}, 1.66f}},
    {"Cow", {{0.158f, -0.031f, 0.232f}, {18, 60, 0}, 2.18f}, {{0.051f, 0.152f, 0.267f}, {-48, 24, 0}, 1.95f},
     {{0.174f, 0.128f, 0.152f}, {-33, 77, 0}, 2.76f}, {{0.152f, 0.02f, 0.264f}, {1, 53, 0}, 2.3f},
     {{0, -0.117f, 0.396f}, {30, 0, 0}, 2.3f}},
    {"Sheep", {{0.069f, -0.018f, 0.112f}, {17, 53, 0}, 1.04f}, {{0.024f, 0.068f, 0.133f}, {-38, 20, 0}, 0.93f},
     {{0.08f, 0.052f, 0.086f}, {-25, 67, 0}, 1.32f}, {{0.063f, 0.008f, 0.126f}, {1, 45, 0}, 1.1f},
     {{0, -0.043f, 0.15f}, {35, 0, 0}, 0.88f}},
    {"Blitz", {{0.119f, -0.059f, 0.189f}, {22, 72, 0}, 1.8f}, {{0.051f, 0.112f, 0.266f}, {-49, 36, 0}, 1.61f},
     {{0.131f, 0.094f, 0.102f}, {-32, 86, 0}, 2.28f}, {{0.133f, -0.01f, 0.189f}, {4, 74, 0}, 1.9f},
     {{0, -0.162f, 0.409f}, {35, 0, 0}, 1.71f}},
    {"Chicken", {{0.042f, 0.079f, 0.052f}, {17, 55, 0}, 0.5f}, {{0.019f, 0.13f, 0.06f}, {-41, 28, 0}, 0.45f},
     {{0.047f, 0.117f, 0.042f}, {-23, 68, 0}, 0.7f}, {{0.036f, 0.096f, 0.064f}, {-1, 42, 0}, 0.55f},
     {{0, 0.08f, 0.085f}, {25, 0, 0}, 0.4f}},
    {"Gaikotu", {{0.108f, 0.066f, 0.123f}, {0, 20, 0}, 1.4f}, {{0.053f, 0.219f, 0.139f}, {-29, 21, 0}, 1.6f},
     {{0.131f, 0.203f, 0.082f}, {-23, 59, 0}, 1.8f}, {{0.068f, 0.088f, 0.14f}, {12, 20, 0}, 1.4f},
     {{0, 0.02f, 0.125f}, {35, 0, 0}, 1.4f}},
    {"Child", {{0.052f, -0.022f, 0.087f}, {17, 31, 0}, 0.9f}, {{0.03f, 0.058f, 0.116f}, {0, 16, 0}, 1},
     {{0.078f, 0.036f, 0.09f}, {0, 38, 0}, 1}, {{0.044f, -0.014f, 0.095f}, {17, 24, 0}, 0.9f},
     {{0, -0.037f, 0.084f}, {38, 0, 0}, 0.72f}},
    {"", {{0.052f, -0.029f, 0.087f}, {17, 31, 0}, 0.9f}, {{0.03f, 0.051f, 0.116f}, {0, 16, 0}, 1},
     {{0.078f, 0.029f, 0.09f}, {0, 38, 0}, 1}, {{0.044f, -0.021f, 0.095f}, {17, 24, 0}, 0.9f},
     {{0, -0.044f, 0.084f}, {38, 0, 0}, 0.72f}},
};
// clang-format on
constexpr float kSooty = 8;           // seconds
constexpr float kSecondDrop = 0.022f; // lower than the first, at size 1

struct Templates {
    const char *girl[3], *boy[3], *child, *catButler;
};
constexpr Templates kTears = {
    {"Namida_tamakiItokoFace", "Namida_MobGirlFace", "Namida_MobGirlFace"},
    {"Namida_Hosome_KaoOnly", "Namida_Hosome_KaoOnly", "Namida_Hosome_KaoOnly"},
    "Namida_Hosome_KaoOnly",
    "Namida_nekoSituji"};
constexpr Templates kShadows = {
    {"Particle_FaceShadow_Tamaki", "Particle_FaceShadow_Aoi", "Particle_FaceShadow_Aoi"},
    {"Particle_FaceShadow_Boku", "Particle_FaceShadow_Taichi", "Particle_FaceShadow_Boku"},
    "Particle_FaceShadow_AidaChild1_FBX",
    "Particle_FaceShadow_nekoSituji"};

// Mirrors across the plane x = 0: x changes sign, and so do the turns about y and z, while the
// tilt about x stays. A blush at x 0.052 with angles 17, 31, 0 goes to -0.052 with 17, -31, 0.
Place OnLeft(const Place& place) {
    return {place.at * Vec3{-1, 1, 1}, place.angles * Vec3{1, -1, -1}, place.size};
}

void PutAt(Object& thing, const Place& place) {
    thing.SetLocalPose(place.at, Turned(place.angles));
    thing.SetLocalScale(Vec3{place.size});
}

// Lives for one call only, as it holds mere references. The order of the fields matters: model_ is
// set last because Fits reads who_ and face_. The search always finds a row, since the last one
// has an empty name and fits everybody.
class MakeUp {
public:
    explicit MakeUp(CharacterStatus& status)
        : status_(status), who_(*status.object),
          face_(status.Headtrm->Child("face") ? *status.Headtrm->Child("face") : *status.Headtrm),
          model_(*std::ranges::find_if(kFaces, [&](auto& model) { return Fits(model); })) {}

    void Blush() { AddPair<BlushFace>("Blush", model_.blush); }
    void Soot() { AddPair<SootyFace>("Soot", model_.blush); }
    void Shadow() { AddPair<ShadowFaceScript>(Chosen(kShadows), model_.shadow); }
    void Tears() { AddPair<TearsScript>(Chosen(kTears), model_.tears); }
    void Sweat();
    void Tongue();

private:
    bool IsCalled(std::string_view word) const { return who_.name.find(word) != word.npos; }
    // The Child row goes by isChild and not by the name. The other named rows are for those
    // without an object "face", so a person whose name happens to contain Pig still gets a human
    // row.
    bool Fits(const FaceModel& model) const {
        if (model.name == "Child") return isChild(who_);
        return model.name.empty() || (face_.name != "face" && IsCalled(model.name));
    }
    size_t FaceNumber() const;
    const char* Chosen(const Templates& templates) const;
    Object& Add(const std::string& name, const Place& place);
    template <class Marker> void AddPair(const char* name, const Place& right);

    const CharacterStatus& status_;
    const Object& who_;
    Object& face_;
    const FaceModel& model_;
};

// A FaceNum component decides if there is one, and a num of 3 or more counts as 0. Otherwise the
// name does: facenum1 beats facenum2 and Ikemen, and a name with none of them gives 1.
size_t MakeUp::FaceNumber() const {
    if (const auto* own = face_.Get<FaceNum>()) return own->num < 3 ? own->num : 0;
    return !IsCalled("facenum1") && (IsCalled("facenum2") || IsCalled("Ikemen")) ? 2 : 1;
}

// The order settles overlaps: a cat butler or teddy comes before a child, a child before a girl.
// Those left for whom isBoy is false take boy entry 1, whatever FaceNumber would say.
const char* MakeUp::Chosen(const Templates& templates) const {
    if (isCatButler(who_) || isTeddy(who_)) return templates.catButler;
    if (isChild(who_)) return templates.child;
    if (isGirl(who_) || status_.Sex == 1) return templates.girl[FaceNumber()];
    return templates.boy[isBoy(who_) ? FaceNumber() : 1];
}

// Poses the copy under the frame first and only then moves it to face_, so that the table's
// numbers hold in the frame while the prop ends up below the face.
Object& MakeUp::Add(const std::string& name, const Place& place) {
    Game& game = Game::Instance();
    // An animal's Headtrm is turned and sized for hats: its places are those of the bone above.
    Object& frame = face_.name == "Headtrm" ? *face_.Parent() : face_;
    Object& effect =
        game.world.Copy(*Ref<Object>(game.resources.Find("Particle/" + name)), {.parent = &frame});
    for (Collider* box : effect.GetAll<Collider>()) box->Destroy(); // every prop has one
    PutAt(effect, place);
    effect.SetParent(&face_);
    return effect;
}

// The root stays at the frame's origin with size 1, so both halves can use the row's numbers
// directly. The template needs two children: the first becomes the right half, the second the
// left. The marker goes on the root, so destroying its object removes both.
template <class Marker> void MakeUp::AddPair(const char* name, const Place& right) {
    Object& pair = Add(name, {{}, {}, 1});
    PutAt(*pair.Children().at(0), right);
    PutAt(*pair.Children().at(1), OnLeft(right));
    pair.Add<Marker>();
}

// Two separate props with a marker each, unlike the pairs. The second is mirrored and hangs lower
// in proportion to its size: for the Dog row, 0.022 times 1.5 is 0.033, so y goes from 0.092 to
// 0.059.
void MakeUp::Sweat() {
    Place second = OnLeft(model_.sweat);
    second.at.y -= kSecondDrop * second.size;
    for (const Place& drop : {model_.sweat, second}) Add("Sweat", drop).Add<SweatScript>();
}

void MakeUp::Tongue() {
    Object& tongue = Add("Tongue", model_.tongue);
    LetSway(tongue, Fabric::Tongue);
    tongue.Add<TongueScript>([&](TongueScript& script) {
        script.typenum = TongueScript::DownPhysics;
        Object* bone = &tongue;
        // Walks down the chain of first children, so bone1 is the tongue's child and bone4 lies
        // four levels deep; the model must have that many.
        for (Ref<Object>* next : {&script.bone1, &script.bone2, &script.bone3, &script.bone4})
            *next = bone = bone->Children().front().get();
    });
}

constexpr std::pair<Kind, void (MakeUp::*)()> kEffects[] = {{Kind::Blush, &MakeUp::Blush},
                                                            {Kind::ShadowFace, &MakeUp::Shadow},
                                                            {Kind::Sweat, &MakeUp::Sweat},
                                                            {Kind::Tears, &MakeUp::Tears},
                                                            {Kind::Tongue, &MakeUp::Tongue}};

} // namespace

// Kinds without a row in kEffects do nothing. No earlier effect is looked for, so a second call
// with the same kind adds a second prop.
void MakeFaceEffect(CharacterStatus& status, Kind kind) {
    if (!status.Headtrm) return;
    for (const auto& [its, make] : kEffects)
        if (its == kind) (MakeUp(status).*make)();
}

// While soot is there, a further call neither adds more nor extends its eight seconds. The search
// after Soot finds the new prop because face_ is Headtrm or a child of it.
void MakeSoot(CharacterStatus& status) {
    if (!status.Headtrm || status.Headtrm->GetBelow<SootyFace>()) return;
    MakeUp(status).Soot();
    status.Headtrm->GetBelow<SootyFace>()->object->Destroy(kSooty);
}
