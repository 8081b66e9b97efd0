/*
 * Keeps the figure on the stage in step with the look that the player is editing. Changes go into
 * the live looks, at the place CharaNum gives, and Dress then rebuilds the body from them. Created
 * loads the slot's looks and dresses the first body; Move and Frame rely on that body being there.
 * Frame eases the turning and the camera towards what was asked for, and Disabled writes the looks
 * back to the slot.
 */
#include "creator/CharaMakeManager.h"

#include "characters/Cast.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/figures/Figures.h"
#include "motion/sway/Swaying.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

namespace {

// How the figure tries on something new, by its part.
constexpr const char* kTries[] = {"Try.Shoes",   "Try.Hair", "Try.Face", "Try.Face",
                                  "Try.Glasses", "Try.Mask", "Try.Hat"};

struct View {
    float height, distance; // metres: of its middle, and from the figure
};
constexpr View kBodyView{0.88f, 4.9f}, kFaceView{1.34f, 2.5f};

} // namespace

CharaMakeManager& CharaMakeManager::AddTo(Object& stage, Figures& figures, const Cast& cast) {
    Camera& camera = stage.AddChild("Camera").Add<Camera>();
    camera.FieldOfView = 25;
    camera.Far = 75; // the nearer, the finer the shadows
    // Created already dresses the figure with these pointers, so they are handed over in the
    // callback and not after Add has returned.
    return stage.Add<CharaMakeManager>([&](CharaMakeManager& made) {
        made.figures_ = &figures;
        made.cast_ = &cast;
        made.camera_ = camera;
    });
}

void CharaMakeManager::Created() {
    CharaLooks::LoadToDesign(SettingManager::Chosen().Slot);
    Dress();
}

void CharaMakeManager::Started() { Move("byebye"); }

void CharaMakeManager::Disabled() { CharaLooks::Save(SettingManager::Chosen().Slot); }

const art::Wardrobe& CharaMakeManager::Wardrobe() const { return figures_->wardrobe; }

art::Person CharaMakeManager::PersonIn(const CharaLook& look) const {
    art::Person person =
        Dressed(Wardrobe(), look, CharaNum, cast_->At(kPlayedIDs[size_t(CharaNum)]).looks);
    // The smile is put on the person only, not into the look, and so is never saved with it.
    person.mood.face[art::MouthSmile] = 60;
    return person;
}

// The figure goes on with what it does.
void CharaMakeManager::Dress() {
    World& world = Game::Instance().world;
    // The new body is put together as a template first. A body already on the stage takes over its
    // parts; otherwise a copy is placed there. The template is destroyed either way.
    Object& fresh = world.Templates().Add(CharaNum == kBoy ? "Boy" : "Girl");
    figures_->Build(fresh, PersonIn(Look()));
    LetFigureSway(fresh);
    if (Object* body = Body())
        Figures::ChangeBody(*body, fresh);
    else
        bodies_[size_t(CharaNum)] = world.Copy(fresh, {.parent = object.Get()});
    fresh.DestroyNow();
}

void CharaMakeManager::ChangeGender() {
    // Body() goes by CharaNum, so the old figure must be hidden before the number changes. The
    // other one is built at its first appearance and later just switched on, as its look cannot
    // change here while it is away.
    Body()->SetActive(false);
    CharaNum = CharaNum == kBoy ? kGirl : kBoy;
    turn_ = turned_ = 0;
    if (Object* body = Body())
        body->SetActive(true);
    else
        Dress();
    Move(isClose_ ? "Try.Face" : "byebye");
}

bool CharaMakeManager::Change(LookPart part, int number) {
    CharaLook& look = Live();
    const bool hasRoom = part == LookPart::Cloth || CanWear(part, look);
    if (!hasRoom && part == LookPart::Hair) return false; // it stays below
    const bool isOwnAgain = part == LookPart::Eye && number == look.EyeColorNum;
    // Eye colour 3 chosen while 3 is set becomes kOwn. Glasses for which the clothes leave no room
    // become 0, none, and the answer is false. Hair has returned above and keeps its number.
    look.Of(part) = isOwnAgain ? CharaLook::kOwn : hasRoom ? number : 0;
    Dress();
    if (hasRoom) Move(kTries[size_t(part)]);
    return hasRoom;
}

std::string CharaMakeManager::Name() const {
    return Look().Cname.empty() ? Localize::GetName(cast_->At(kPlayedIDs[size_t(CharaNum)]).record)
                                : Look().Cname;
}

size_t CharaMakeManager::ColorsOf(LookPart part) const {
    // Patterned clothes are changed by pattern, not by colour.
    if (part == LookPart::Cloth && Patterns()) return 0;
    const auto* colors = ColorsOn(*Body(), part);
    return colors ? colors->m_mate.size() : 0;
}

void CharaMakeManager::ChangeColor(LookPart part, size_t slot, int color) {
    Live().SetColor(part, slot, color == ColorOf(part, slot) ? CharaLook::kOwn : color);
    Dress();
}

const art::Outfit* CharaMakeManager::Outfit() const {
    // Asked of the finished person, not of the look: with kOwn the outfit is the cast's. Null if
    // the wardrobe does not have it.
    return Wardrobe().FindOutfit(PersonIn(Look()).outfit);
}

size_t CharaMakeManager::Patterns() const {
    const art::Outfit* outfit = Outfit();
    return outfit ? outfit->patterns.size() : 0;
}

bool CharaMakeManager::IsHeadFree() const {
    const art::Outfit* outfit = Outfit();
    return outfit && outfit->hat.empty() && outfit->mask.empty() && !outfit->hidesHair &&
           !outfit->hidesFace;
}

void CharaMakeManager::ClothUVOffsetSet() {
    const size_t count = Patterns();
    if (!count) return;
    // Goes round: of three patterns, 0, 1, 2 and then 0 again. The check above keeps the remainder
    // from dividing by zero.
    Live().MateUVOffsetNum[Look().ClothNum] = int((size_t(Look().Pattern()) + 1) % count);
    Dress();
}

void CharaMakeManager::Move(const char* state) { Body()->Get<Animator>()->CrossFade(state); }

void CharaMakeManager::Frame() {
    const float seconds = Game::Instance().time.RealDelta;
    Animator& mover = *Body()->Get<Animator>();
    // A try plays once and then gives way to idle.
    if (mover.IsIn("Try") && mover.NormalizedTime() >= 1) mover.CrossFade("idle");
    turned_ += (turn_ - turned_) * Covered(seconds, 0.08f);
    Glide(seconds);
}

// The figure stays in the middle of the picture's left third, and faces the camera.
void CharaMakeManager::Glide(float seconds) {
    constexpr float kAside = 2 / 3.f; // of half the picture
    close_ += (float(isClose_) - close_) * Covered(seconds, 0.22f);
    const float distance = Blend(kBodyView.distance, kFaceView.distance, close_);
    // The left third runs from -1 to -1/3 of half the picture, with its middle at -2/3; moving the
    // camera right by that much puts the figure there. Halfway between the views the distance is
    // (4.9 + 2.5) / 2 = 3.7.
    const Vec3 eye{camera_->HalfView(distance).x * kAside,
                   Blend(kBodyView.height, kFaceView.height, close_), -distance};
    camera_->object->SetLocalPosition(eye);
    // The angle leads from the figure to the camera, which stands aside, so at turned_ = 0 the
    // figure looks straight into it.
    Body()->SetLocalRotation(Turned({0, std::atan2(eye.x, eye.z) * 180 / kPi + turned_, 0}));
}
