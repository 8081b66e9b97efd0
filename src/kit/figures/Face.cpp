/*
 * Moves the faces of figures and redraws them. The weights of a face hold what is asked for and,
 * behind it, what is shown: LateFrame reads the first block of Skin, eases towards it, mixes in
 * the animator's clips and writes the shown block of Skin and, for the lids, that of Pupils.
 * FaceShaper::Shape turns weights into a mesh, and for a face it reads only the shown block.
 * NamesOf, WeightsOf and Shape have to agree on the order of the weights.
 */
#include "kit/figures/Face.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

#include <algorithm>

namespace {

using Part = FaceShaper::Part;

std::vector<std::string> NamesOf(Part part) {
    std::vector<std::string> names;
    if (part == Part::Face)
        names.assign(std::begin(art::kFaceShapeName), std::end(art::kFaceShapeName));
    else
        names.assign(std::begin(art::kPupilShapeName), std::end(art::kPupilShapeName));
    for (const char* name : art::kFaceShapeName) names.push_back(std::string("shown ") + name);
    if (part == Part::Pupils) names.insert(names.end(), {"gaze right", "gaze up"});
    return names;
}

constexpr float kBlinksAreSeen = 15; // metres

bool IsNearCamera(const Object& object) {
    const Camera* camera = Game::Instance().visibility.Main();
    return camera && Distance(camera->object->Position(), object.Position()) < kBlinksAreSeen;
}

// Faces look no better for being drawn anew in every frame.
constexpr float kBlinkStep = 20, kGazeStep = 5;
// Weight 47 in steps of 20 becomes 40, and 50 becomes 60; small changes thus leave the weight as
// it was.
float Stepped(float weight, float step) { return std::round(weight / step) * step; }

// Eyes, mouth or brows.
int FeatureOf(int shape) { return (shape > art::Eyesadness) + (shape > art::MouthGrin); }

// True when a shape of the same feature has a weight above 0, so set brows do not keep clips from
// the eyes. A closed mouth does not count.
bool IsSetByGame(std::span<const float> own, int shape) {
    for (int i = 0; i < art::FaceShapes; ++i)
        if (FeatureOf(i) == FeatureOf(shape) && i != art::MouthClose && own[size_t(i)] > 0)
            return true;
    return false;
}

// A smiling mouth speaks, too.
bool Speaks(const Animator& mover, std::span<const float> own) {
    return own[art::MouthOpen] == 0 && own[art::MouthOpenBig] == 0 &&
           mover.State(AnimationLayer::Mouth) == "MouthTalk";
}

} // namespace

FaceShaper::FaceShaper(Part part, const art::Person& person, const art::Figure& figure,
                       const Mat4& toObject)
    : part_(part), look_(person.face), skull_(figure.skull), skin_(figure.skin),
      place_(toObject * figure.HeadPlace()) {}

std::span<const std::string> FaceShaper::Names() const {
    static const std::vector<std::string> face = NamesOf(Part::Face),
                                          pupils = NamesOf(Part::Pupils);
    return part_ == Part::Face ? face : pupils;
}

// For a face these are the face weights twice, asked for and shown; for pupils the pupil weights,
// the face weights and the gaze times 100.
std::vector<float> FaceShaper::WeightsOf(Part part, const art::Expression& mood) {
    std::vector<float> weights(mood.face.begin(), mood.face.end());
    if (part == Part::Pupils) weights.assign(mood.pupil.begin(), mood.pupil.end());
    weights.insert(weights.end(), mood.face.begin(), mood.face.end());
    if (part == Part::Pupils) weights.insert(weights.end(), {mood.gaze.x * 100, mood.gaze.y * 100});
    return weights;
}

void FaceShaper::Shape(std::span<const float> weights, MeshData& out) const {
    art::Expression expression;
    std::ranges::copy(weights.subspan(OwnShapes(part_), art::FaceShapes), expression.face.begin());
    if (part_ == Part::Pupils) {
        std::ranges::copy(weights.first(art::PupilShapes), expression.pupil.begin());
        expression.gaze = {weights[kGaze] / 100, weights[kGaze + 1] / 100};
    }
    art::Mesh mesh;
    mesh.frame = place_;
    if (part_ == Part::Face)
        art::DrawFace(look_, skull_, expression, skin_, mesh);
    else
        art::DrawPupils(look_, skull_, expression, mesh);
    out = std::move(mesh);
}

std::shared_ptr<FaceShaper> FaceShaper::WithEyes(Color color) const {
    auto other = std::make_shared<FaceShaper>(*this);
    other->look_.eye = color;
    return other;
}

void FaceShaper::Replace(MeshRenderer& part, std::shared_ptr<const Shaper> shaper) {
    // Copied beforehand, because Shapes() shows the part's own weights and a new shaper may change
    // them. They are put back by index, so both shapers need the same order of shapes.
    const std::vector<float> weights(part.Shapes().begin(), part.Shapes().end());
    part.SetShaper(std::move(shaper));
    for (size_t i = 0; i < weights.size(); ++i) part.SetShape(i, weights[i]);
}

Color Face::EyeColor() const {
    return static_cast<const FaceShaper&>(*Pupils->GetShaper()).Look().eye;
}

void Face::SetEyeColor(Color color) {
    const auto& now = static_cast<const FaceShaper&>(*Pupils->GetShaper());
    FaceShaper::Replace(*Pupils, now.WithEyes(color));
}

void Face::Created() {
    // Not everybody blinks at the same time.
    if (Mover && Mover->State(AnimationLayer::Eyes).empty())
        Mover->Play("EyeOpen", Game::Instance().random.Unit());
}

void Face::LookTo(Vec2 gaze) {
    if (!Pupils || !Pupils->GetShaper()) return;
    // A gaze of 0.43 becomes 43 and then 45; Shape divides by 100 again.
    for (size_t axis = 0; axis < 2; ++axis)
        Pupils->SetShape(FaceShaper::kGaze + axis, Stepped(gaze[axis] * 100, kGazeStep));
}

void Face::Ease(std::span<const float> wanted) {
    constexpr float kSeconds = 0.12f; // from one expression to the next
    // Near the camera, a frame of 0.03 s moves a weight by 25 at most. The first time, and far
    // away, 100 takes it from one end to the other in one go.
    const float step = eased_.empty() || !IsNearCamera(*object)
                           ? 100
                           : Game::Instance().time.RealDelta * 100 / kSeconds; // it may stand still
    // Has to follow the test above, for which an empty eased_ marks the first call.
    eased_.resize(art::FaceShapes);
    for (size_t i = 0; i < eased_.size(); ++i) eased_[i] = Approach(eased_[i], wanted[i], step);
}

void Face::LateFrame() {
    if (!Skin || !Skin->IsSeen()) return;
    Ease(Skin->Shapes());
    const bool showsClips = Mover && IsNearCamera(*object);
    const auto moved = showsClips ? Mover->Shapes() : std::span<const float>();
    for (size_t i = 0; i < art::FaceShapes; ++i) {
        // With isHeld set, clips move only features that the game leaves alone, save that talking
        // may still open the mouth.
        const bool isFree = !isHeld || !IsSetByGame(eased_, int(i)) ||
                            (i == art::MouthOpen && showsClips && Speaks(*Mover, eased_));
        const bool goesAlong = i < moved.size() && isFree;
        // The stronger of the two wins: 30 from the game and 47 from a clip, stepped to 40, show
        // 40.
        const float shown =
            goesAlong ? std::max(eased_[i], Stepped(moved[i], kBlinkStep)) : eased_[i];
        Skin->SetShape(FaceShaper::OwnShapes(Part::Face) + i, shown);
        if (Pupils && art::MovesLids(int(i))) // what speaks does not draw the eyes anew
            Pupils->SetShape(FaceShaper::OwnShapes(Part::Pupils) + i, shown);
    }
}
