/*
 * Puts marks such as sweat, tears or a tongue below a character's head and takes them off again.
 * The templates give each marker type the same steps, and kEffects binds them into a table of
 * function pointers for callers to go through. No list of marks is kept: they are searched for
 * each time, so marks made elsewhere count too.
 */
#include "editor/faces/Effects.h"

#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/HeldFace.h"
#include "characters/TongueScript.h"
#include "engine/render/MeshRenderer.h"
#include "npc/moods/FaceMarks.h"

namespace {

// Tears are water, or paint, but never blood. The tints go over the blue of the mesh.
constexpr Vec3 kTears[] = {
    {1, 1, 1},           {1.4f, 1.1f, 1},    {1.4f, 0.93f, 1},     // water, paler, with violet
    {0.9f, 0.6f, 0.52f}, {0.7f, 1.1f, 0.3f}, {1.55f, 0.95f, 0.2f}, // grey, green, yellow
    {1.75f, 1.18f, 1},   {1.1f, 0.7f, 1},    {0.1f, 0.07f, 0.06f}, // milk, violet, ink
};
constexpr float kGrimace = 4; // seconds

template <class Marker> std::vector<Marker*> Marks(const CharacterStatus& who) {
    // Without a head the list is empty, and the loops over it do nothing.
    return who.Headtrm ? who.Headtrm->GetAllBelow<Marker>(Among::All) : std::vector<Marker*>();
}

template <class Marker> bool Has(const CharacterStatus& who) {
    // A mark that is already ending is still found, but no longer counts as on.
    return std::ranges::any_of(Marks<Marker>(who),
                               [](const Marker* mark) { return !mark->object->IsEnding(); });
}

template <class Marker> void Move(CharacterStatus& who, float up, float forwards) {
    for (const Marker* mark : Marks<Marker>(who))
        mark->object->SetLocalPosition(mark->object->LocalPosition() + Vec3{0, up, forwards});
}

// Also one that was there by itself: now it is to stay.
template <class Marker, void (*make)(CharacterStatus&)> void PutOn(CharacterStatus& who) {
    make(who);
    for (const Marker* mark : Marks<Marker>(who))
        if (!mark->object->template Get<HeldEffect>()) mark->object->template Add<HeldEffect>();
}

template <class Marker> void TakeOff(CharacterStatus& who) {
    // Marks returns a list of its own, so destroying the objects does not disturb the loop.
    for (const Marker* mark : Marks<Marker>(who)) mark->object->DestroyNow();
}

// Gives MakeBlush the signature that PutOn needs for its template argument.
void Blush(CharacterStatus& who) { MakeBlush(who, true); }

void PutOutTongue(CharacterStatus& who) {
    // A tongue that is already out is left alone, so asking again neither makes a second one nor
    // starts its four seconds anew.
    if (Has<TongueScript>(who)) return;
    MakeTongue(who);
    for (const TongueScript* tongue : Marks<TongueScript>(who)) tongue->object->Destroy(kGrimace);
}

// The tongue has no move function, so callers have to check for null before using it.
constexpr FaceEffect kEffects[] = {
    {"edit.SetSweat", PutOn<SweatScript, MakeSweat>, TakeOff<SweatScript>, Has<SweatScript>,
     Move<SweatScript>},
    {"edit.SetTears", PutOn<TearsScript, MakeTears>, TakeOff<TearsScript>, Has<TearsScript>,
     Move<TearsScript>},
    {"edit.SetBlush", PutOn<BlushFace, Blush>, TakeOff<BlushFace>, Has<BlushFace>, Move<BlushFace>},
    {"edit.SetShadowFace", PutOn<ShadowFaceScript, MakeShadowFace>, TakeOff<ShadowFaceScript>,
     Has<ShadowFaceScript>, Move<ShadowFaceScript>},
    {"edit.SetTongue", PutOn<TongueScript, PutOutTongue>, TakeOff<TongueScript>, Has<TongueScript>},
};

} // namespace

std::span<const FaceEffect> FaceEffects() { return kEffects; }

void SetFaceEffect(CharacterStatus& who, const FaceEffect& effect, bool on) {
    (on ? effect.make : effect.remove)(who);
}

void StepTears(CharacterStatus& who, int step) {
    const auto tears = Marks<TearsScript>(who);
    const auto* renderer = tears.empty() ? nullptr : tears[0]->object->GetBelow<MeshRenderer>();
    if (!renderer) return;
    // The shared material is changed, not a copy for this face, so other tears that use it change
    // as well.
    Material& water = *renderer->SharedMaterial();
    const int count = int(std::size(kTears));
    const auto now = std::ranges::find(kTears, water.Color("_Color").Xyz());
    // A colour that is not in the table leads to the first entry, whatever the step.
    const int next = now == std::end(kTears) ? 0 : int(now - kTears) + step;
    // Adding count keeps the index from going negative: with nine colours, one step back from the
    // first is (-1 + 9) % 9 = 8, and one step on from the last is (9 + 9) % 9 = 0. This holds for
    // steps down to -9.
    water.Set("_Color", Vec4{kTears[(next + count) % count], 1});
}
