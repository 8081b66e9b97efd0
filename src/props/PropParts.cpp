/*
 * Turns the named nodes and the recipe notes of a prop into working parts. AddPropParts gathers
 * the nodes called Light, Fire and Words, then runs one small step for each kind of part; a step
 * that goes by a note leaves the prop alone where the note is absent. Kindle stands apart: it
 * lights a camp fire by putting burning flames, a sound and a glow in place of the model's own
 * flames.
 */
#include "props/PropParts.h"

#include "actions/SitObject.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Notes.h"
#include "kit/models/Opening.h"
#include "motion/chains/Stringing.h"
#include "motion/chains/Stuffing.h"
#include "motion/sway/Swaying.h"
#include "props/Seats.h"
#include "props/SignWords.h"
#include "world/doors/Doors.h"
#include "world/effects/FirePos.h"

#include <sstream>

namespace {

// What the recipe says: "set lamp 9 13" gives the words "9 13".
std::istringstream Said(const Object& node, std::string_view key) {
    // Without notes or without the key the stream is blank, so the caller's first read fails and
    // it can stop there.
    const auto* notes = node.Get<Notes>();
    const std::string* words = notes ? notes->Find(key) : nullptr;
    return std::istringstream(words ? *words : "");
}

void AddLamp(Object& bulb) {
    float strength = 0, reach = 0;
    // Both numbers are needed; one alone gives no light.
    if (!(Said(bulb, "lamp") >> strength >> reach)) return;
    bulb.Add<Light>([&](Light& light) {
        light.Strength = strength;
        light.Reach = reach;
        light.OnlyAtNight = true;
    });
}

void AddFire(Object& place) {
    place.Add<FirePos>([](FirePos& fire) { fire.AutoMake = fire.ScaleHierarchy = true; });
}

// By which surfaces answer to blows.
void AddTag(Object& prop) {
    std::string tag;
    if (Said(prop, "tag") >> tag) prop.ForEach([&](Object& part) { part.tag = tag; });
}

// Else a new colour would show on everything: models share one material.
void LetBePainted(Object& prop) {
    std::string whose;
    if (!(Said(prop, "paint") >> whose)) return;
    const auto parts = prop.GetAllBelow<MeshRenderer>(Among::All);
    // One copy of the first renderer's material goes to all parts, so a single change of colour
    // reaches the whole prop and no other. A prop with this note needs at least one renderer, or
    // at(0) throws.
    const auto own = parts.at(0)->SharedMaterial()->Copy();
    for (MeshRenderer* part : parts) part->SetMaterial(own);
}

// What burns or steams is seen itself.
void HideStandIn(Object& prop) {
    Object* shape = prop.Child("Shape");
    if (shape && (prop.Child("Fire") || prop.Child("Steam"))) shape->SetActive(false);
}

void LetWave(Object& prop) {
    constexpr std::pair<std::string_view, Fabric> kFabrics[] = {{"kite", Fabric::Kite},
                                                                {"flag", Fabric::Flag},
                                                                {"banner", Fabric::Banner},
                                                                {"pennants", Fabric::Pennants}};
    std::string cloth;
    Said(prop, "cloth") >> cloth;
    // Pennants get both: their string swings, and the loop below lets the cloth sway.
    if (cloth == "pennants") LetStringSwing(prop);
    for (const auto& [name, fabric] : kFabrics)
        if (name == cloth) LetSway(prop, fabric);
    if (cloth == "plush") LetGiveWay(prop);
}

// They are large on a small thing, so that it is sized by fine steps.
void AddWords(Object& prop, Object& sign) {
    // Dividing the sign by the scale that the prop gets keeps its size and place. If the scale
    // were 0.1, an offset of 0.5 would become 5, and 5 * 0.1 is 0.5 again. The prop's scale is set
    // and not multiplied, so a second sign does not shrink it further.
    const float small = SignWords::kScale;
    prop.SetLocalScale(small);
    sign.SetLocalPosition(sign.LocalPosition() / small);
    sign.SetLocalScale(sign.LocalScale() / small);
    sign.Add<SignWords>();
}

// Its leaves do as the recipe says: "turn y 95", "slide x .82".
void AddDoor(Object& prop) {
    std::string way, axis;
    float far = 0;
    if (!(Said(prop, "door") >> way >> axis >> far)) return;
    Object& doorway = prop.AddChild("Doorway");
    Opening& leaves = doorway.Add<Opening>([&](Opening& opening) {
        const bool slides = way == "slide";
        opening.Kind = slides ? art::town::Mover::SlidingDoor : art::town::Mover::TurningDoor;
        opening.openType = slides ? Opening::OpenType::Slide : Opening::OpenType::Rotate;
        opening.moveXYZ = slides ? Opening::XYZ::X : Opening::XYZ::Y;
        opening.SlideLimit = opening.RotateLimit = far;
        opening.DoorL = prop.Child("DoorL");
        opening.DoorR = prop.Child("DoorR");
    });
    // A door may have one leaf or two.
    for (const Ref<Object>& leaf : {leaves.DoorL, leaves.DoorR})
        if (leaf) leaf->Add<RigidBody>([](RigidBody& body) { body.MakeScenery(); });
    FitDoor(leaves);
}

} // namespace

void AddPropParts(Object& prop) {
    std::vector<Object*> bulbs, fires, signs;
    // The nodes are gathered before anything is done to them, so that the tree does not change
    // while ForEach walks it.
    prop.ForEach([&](Object& node) {
        if (node.name == "Light") bulbs.push_back(&node);
        if (node.name == "Fire") fires.push_back(&node);
        if (node.name == "Words") signs.push_back(&node);
    });
    for (Object* bulb : bulbs) AddLamp(*bulb);
    HideStandIn(prop);
    for (Object* place : fires) AddFire(*place);
    for (Object* sign : signs) AddWords(prop, *sign);
    for (SitObject* seat : AddSeats(prop)) seat->SitNearDefender = true;
    AddBeds(prop);
    LetWave(prop);
    AddDoor(prop);
    // Comes after the door, so that the Doorway node gets the tag too.
    AddTag(prop);
    LetBePainted(prop);
}

void Kindle(Object& campFire) {
    // The model must have a Whole with a Fire in it, as both are used without a check.
    Object& whole = *campFire.Child("Whole"); // with which it all goes out
    whole.Child("Fire")->SetActive(false);    // the model's own flames
    Object& flames = whole.AddChild("Flames", {0, 0.2f, 0});
    flames.SetLocalScale(1.15f);
    AddFire(flames);
    flames.Add<AudioSource>([](AudioSource& sound) {
        sound.Clip = "Fire";
        sound.Loop = sound.PlayOnEnable = true;
        sound.Near = 2, sound.Far = 20;
    });
    // As a child of Flames it is raised by their scale too: it hangs 0.2 + 1.1 * 1.15 = 1.465
    // above the origin of Whole.
    flames.AddChild("Glow", {0, 1.1f, 0}).Add<Light>([](Light& light) {
        light.Tint = 0xffa050;
        light.Strength = 6;
        light.OnlyAtNight = true;
    });
}
