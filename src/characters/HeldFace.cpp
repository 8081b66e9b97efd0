/*
 * Protects the parts of a face that were chosen for a pose from everyday expressions. While
 * PoseModeFace is set, IsHeld tells the methods of CharacterStatus which shapes to leave alone,
 * and HoldFace applies the choices anew. HeldEffect keeps a flag for as long as an effect of the
 * pose exists, and HeldShapes takes the held weights from one character to another.
 */
#include "characters/HeldFace.h"

#include "characters/CharacterStatus.h"
#include "kit/characters/OwnParts.h"

#include <algorithm>

namespace {

using enum ShapeKey;

enum class Part { Eyes, Mouth, Brows, Skirt };

Part PartOf(ShapeKey key) {
    // The skirt is tested first, as its keys also lie above EyeSmall. The pupils come after the
    // brows in ShapeKey, but belong to the eyes.
    if (key >= SkirtL) return Part::Skirt;
    if (key <= EyeSleepy || key >= EyeSmall) return Part::Eyes;
    return key <= MouthGrin ? Part::Mouth : Part::Brows;
}

struct Choice {
    Part part;
    bool CharacterStatus::*isMade;
    void (*show)(CharacterStatus&) = nullptr; // in each frame; the brows stay as they are
};
constexpr Choice kChoices[] = {
    {Part::Mouth, &CharacterStatus::PoseMouthOpen50, [](auto& who) { who.SetShapeMouthOpen(); }},
    {Part::Mouth, &CharacterStatus::PoseMouthOpen100,
     [](auto& who) { who.SetShapeMouthOpen100(); }},
    {Part::Mouth, &CharacterStatus::PoseMouthSmile,
     [](auto& who) { who.SetShapeMouthSmilePose(); }},
    {Part::Mouth, &CharacterStatus::PoseMouthSad, [](auto& who) { who.SetShapeSadMouth(); }},
    {Part::Mouth, &CharacterStatus::PoseMouthSad50, [](auto& who) { who.SetShapeSadMouth50(); }},
    {Part::Eyes, &CharacterStatus::PoseEyeSmile, [](auto& who) { who.SetShapeSmilePose(); }},
    {Part::Eyes, &CharacterStatus::PoseEyeSmile50, [](auto& who) { who.SetShapeSmilePose50(); }},
    {Part::Eyes, &CharacterStatus::PoseEyeSmall, [](auto& who) { who.SetShapeEyeSmall(); }},
    {Part::Eyes, &CharacterStatus::PoseEyeClose50, [](auto& who) { who.SetShapeEyeClose50(); }},
    {Part::Eyes, &CharacterStatus::PoseEyeClose100, [](auto& who) { who.SetShapeEyeClose100(); }},
    {Part::Brows, &CharacterStatus::PoseEyeBrowsAngry},
    {Part::Brows, &CharacterStatus::PoseEyeBrowsSad},
    {Part::Brows, &CharacterStatus::PoseEyeBrowsAfraid},
};
// Only the studio makes these, and no flag tells of them.
constexpr ShapeKey kOfStudio[] = {EyeOpen, Eyeanger, Eyesadness, MouthOpenBig};

// An object about to end no longer counts, so when several effects go together the flag does not
// wait for any of them.
bool HasOther(const CharacterStatus& who, const HeldEffect& effect) {
    return std::ranges::any_of(OwnParts<HeldEffect>(*who.object), [&](const HeldEffect* each) {
        return each != &effect && !each->object->IsEnding();
    });
}

} // namespace

// One choice holds its whole part: with PoseMouthSmile set, MouthOpen is held as well, so that
// talking or surprise cannot distort the smile.
bool IsHeld(const CharacterStatus& who, ShapeKey key) {
    if (!who.PoseModeFace) return false;
    const Part part = PartOf(key);
    return std::ranges::any_of(
               kChoices,
               [&](const Choice& choice) { return choice.part == part && who.*choice.isMade; }) ||
           std::ranges::any_of(kOfStudio, [&](ShapeKey own) {
               return PartOf(own) == part &&
                      who.ShapeWeight(own) > std::max(who.Shapes[size_t(own)].start, 0.f);
           });
}

void CharacterStatus::HoldFace() {
    PoseModeFace = false; // or they would leave alone what is held
    // Later choices overwrite earlier ones that use the same shape: with both sad mouths set, the
    // weight ends at 50.
    for (const Choice& choice : kChoices)
        if (choice.show && this->*choice.isMade) choice.show(*this);
    PoseModeFace = true;
}

bool IsAnythingHeld(const CharacterStatus& who) {
    // One key for each part is enough, because IsHeld answers for the whole part. The skirt has no
    // choices to ask for.
    return IsHeld(who, EyeClose) || IsHeld(who, MouthClose) || IsHeld(who, EyeBrowDown);
}

void HeldEffect::Created() {
    if (auto* who = object->GetAbove<CharacterStatus>(Among::All)) who->PoseModeFaceEffect = true;
}

void HeldEffect::Destroyed() {
    auto* who = object->GetAbove<CharacterStatus>(Among::All);
    // The effect that is going can still be found among the parts, so HasOther leaves it out; the
    // last one clears the flag.
    if (who && !HasOther(*who, *this)) who->PoseModeFaceEffect = false;
}

// Copies the weights, so they remain when the character changes afterwards. The skirt is left out,
// and without a CharacterStatus the list stays empty.
HeldShapes::HeldShapes(const Object& character) {
    const auto* who = character.Get<CharacterStatus>();
    for (size_t i = 0; who && i < size_t(SkirtL); ++i)
        if (const auto key = ShapeKey(i); IsHeld(*who, key))
            weights_.push_back({key, who->ShapeWeight(key)});
}

void HeldShapes::GiveTo(Object& character) const {
    // Sets the weights directly and not through Show, which would refuse them if the receiver
    // holds that part already. Shapes that its face lacks are skipped. Unless the list is empty,
    // the receiver must have a CharacterStatus.
    for (const auto& [key, weight] : weights_)
        character.Get<CharacterStatus>()->SetShapeWeight(key, weight);
}
