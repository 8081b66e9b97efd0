/*
 * Turns animal models into characters that walk, talk, sit and stand up. The beginning of a
 * model's path picks a row of kKinds, and that row supplies the sizes, weight, speeds and greeting
 * for the rest. RegisterAnimals hands over one builder for each matching path and another for each
 * member of the cast whose outfit is an animal's body. A builder first makes the model on the root
 * object, then BuildAnimal adds the components in a fixed order, because some steps look for what
 * earlier ones have put there.
 */
#include "characters/Animals.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "art/people/Wardrobe.h"
#include "characters/Cast.h"
#include "characters/CharacterStatus.h"
#include "characters/LongBody.h"
#include "characters/People.h"
#include "conversation/ChatEvent.h"
#include "core/light/FootShadows.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/Jump.h"
#include "kit/figures/Gait.h"
#include "kit/models/Models.h"
#include "motion/chains/Wagging.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/senses/AI_SpeedUpTrigger.h"
#include "vehicles/horses/RideableObject.h"

#include <algorithm>

namespace {

struct Kind {
    std::string_view path; // how it begins
    // Serves twice: BuildAnimal sets this flag in the status, and comparing it tells chickens and
    // horses from the others.
    bool CharacterStatus::*flag;
    float height, upright, radius, step; // metres: on four legs, on two; of its capsule; it climbs
    float mass, stroll, run;             // kilograms, metres a second
    const char* greeting;                // of those without a name
    bool hasLongBack = false;            // longer than its capsule is wide
};
// The first row that fits wins, so a longer beginning has to stand before a shorter one that it
// contains.
constexpr Kind kKinds[] = {
    {"Scene/Kitten_", &CharacterStatus::isCat, 0.48f, 0.62f, 0.11f, 0.18f, 4, 0.38f, 2.2f,
     "にゃあ。"},
    {"Scene/Dog", &CharacterStatus::isDog, 0.62f, 0.95f, 0.16f, 0.2f, 12, 0.6f, 3.5f, "ワン！"},
    {"Animal/", &CharacterStatus::isHorse, 1.7f, 2.8f, 0.36f, 0.35f, 450, 1.3f, 11, "ヒヒーン！",
     true},
    {"Scene/Cow", &CharacterStatus::isCow, 1.4f, 2.75f, 0.45f, 0.3f, 500, 0.9f, 2.5f, "モー。",
     true},
    {"Scene/Pig", &CharacterStatus::isPig, 0.7f, 1.42f, 0.3f, 0.2f, 90, 0.5f, 2.2f, "ブー。"},
    {"Scene/SheepBaby", &CharacterStatus::isSheepBaby, 0.65f, 1.2f, 0.19f, 0.2f, 20, 0.6f, 2.5f,
     "メェ。"},
    {"Scene/Chicken", &CharacterStatus::isChicken, 0.45f, 0.45f, 0.12f, 0.18f, 2, 0.35f, 1.2f,
     "コケッ！"},
};

// Gives a row of the constant table, which stays valid for good, or null for a path that is no
// animal's. Both loops of RegisterAnimals skip on null.
const Kind* KindOf(std::string_view path) {
    const auto found =
        std::ranges::find_if(kKinds, [&](const Kind& kind) { return path.starts_with(kind.path); });
    return found == std::end(kKinds) ? nullptr : found;
}

void AddBody(Object& animal, const Kind& kind) {
    animal.Add<RigidBody>([&](RigidBody& body) {
        body.SetMass(kind.mass);
        body.SetConstraints(Freeze::Rotation);
    });
    animal.Add<RigidbodyCharacterController>([&](CharacterController& controller) {
        controller.Height = kind.height;
        controller.Radius = kind.radius;
        controller.m_MaxStepHeight = kind.step;
        controller.m_GroundSpeed = {kind.run, 0, kind.run};
        // These colliders come with the model, so it must have been built before. A long back
        // keeps its own and links them to the controller, so that they count as part of the body;
        // with the other kinds they are switched off.
        for (Collider* back : animal.GetAllBelow<Collider>(Among::All)) {
            back->object->SetLayer(Layer::Player);
            back->SetEnabled(kind.hasLongBack); // the capsule is enough for the others
            if (kind.hasLongBack) controller.m_LinkedColliders.emplace_back(back);
        }
    });
}

// Those that go first stand first.
void AddAbilities(Object& animal) {
    animal.Add<GenericAnime>();
    animal.Add<Sit>();
    animal.Add<Sleep>();
    animal.Add<Fall>();
    animal.Add<Jump>();
}

void LetStandUp(Object& animal, const Kind& kind, const Avatar& upright) {
    animal.Add<DanceGeneric>([&](DanceGeneric& dance) {
        dance.HumanoidAvatar = upright;
        // Standing up, the capsule reaches from the height of a step to the top of the head. For a
        // dog that is 0.95 - 0.2 = 0.75 high with its middle at 0.575, so from 0.2 to 0.95.
        dance.HumanoidColHeight = kind.upright - kind.step;
        dance.HumanoidColYpos = (kind.upright + kind.step) / 2;
        dance.HumanoidSitID = HeightTypeOf(upright.BodySize);
        dance.OriginalSitID = HeightTypeOf(kind.height); // of somebody who is as tall on a seat
        // Needs the Sit that AddAbilities has added. The animal begins on four legs, hence with
        // the seat height of that shape.
        animal.Get<Sit>()->SetHeight(dance.OriginalSitID);
    });
}

// Those that have a name.
const CastMember* MemberNamed(const std::string& name, const Cast& cast) {
    // Compares the whole object name. The result points into the cast, or is null for an animal
    // that has no entry there.
    const auto known = std::ranges::find(cast.All(), name, &CastMember::objectName);
    return known == cast.All().end() ? nullptr : &*known;
}

// What people do with it is up to its mind, as with anybody else.
void AddMind(Object& animal, const Kind& kind, const CastMember* who) {
    animal.Add<ChatEvent>([&](ChatEvent& voice) {
        // Stands only for animals outside the cast: Describe replaces it with the member's own
        // greeting, even an empty one.
        voice.str_Aisatu = kind.greeting;
        if (who) who->Describe(voice);
    });
    IsRendered::AddTo(animal);
    animal.Add<CharacterAI>().VisibleAlways = true; // herds come and go as a whole
    if (kind.flag == &CharacterStatus::isChicken) AI_SpeedUpTrigger::AddTo(animal, kind.run);
}

void BuildAnimal(Object& animal, const Kind& kind, const CastMember* who, const Avatar& upright) {
    animal.tag = "Character 1";
    animal.SetLayer(Layer::Player);
    animal.Add<Gait>([&](Gait& gait) {
        if (kind.flag == &CharacterStatus::isChicken) gait.Run = gait.Walk; // it only hurries
    });
    animal.Add<FootShadow>().Size = Vec2{1.5f * kind.radius, 0.75f * kind.height};
    animal.Add<AnimatorMonitor>();
    AddAbilities(animal);
    AddBody(animal, kind);
    if (kind.hasLongBack) animal.Add<LongBody>();
    animal.Add<CharacterStatus>([&](CharacterStatus& status) {
        // Has to come before Describe, which copies a whole record over the status, name included.
        // The kind's flag is set afterwards, so it ends up true whatever the record holds.
        status.Name = animal.name;
        if (who) who->Describe(status);
        status.*kind.flag = true;
        status.Headtrm = animal.Below("Headtrm");
    });
    LetStandUp(animal, kind, upright);
    if (kind.flag == &CharacterStatus::isHorse) animal.Add<RideableObject>();
    animal.Add<NavAgent>([&](NavAgent& agent) {
        // The agent leads at a stroll, while the controller in AddBody has the running speed.
        agent.Speed = kind.stroll;
        agent.Radius = kind.radius;
    });
    animal.Add<NavMeshAgentBridge>();
    AddMind(animal, kind, who);
    LetTailSway(animal);
}

} // namespace

void RegisterAnimals(Resources& resources, Models& models, const art::Wardrobe& wardrobe,
                     const Cast& cast) {
    // The builders copy the path and the pointer to the kind but refer to the resources, models
    // and cast, which must therefore outlive them. The name is looked up in the cast only when an
    // animal is built.
    for (const std::string& path : resources.Paths())
        if (const Kind* kind = KindOf(path))
            RegisterCharacter(resources, path, [&, kind, path](Object& root) {
                resources.Build(path, root);
                BuildAnimal(root, *kind, MemberNamed(root.name, cast), models.UprightAvatar(path));
            });
    // Some of the cast have an animal's body under a name of their own.
    for (const CastMember& who : cast.All()) {
        // An outfit's machine is the path of a model; when that is an animal's, the member gets
        // this body. An unknown outfit counts as no animal.
        const art::Outfit* outfit = wardrobe.FindOutfit(who.looks.outfit);
        const Kind* kind = outfit ? KindOf(outfit->machine) : nullptr;
        if (!kind) continue;
        RegisterCharacter(resources, who.objectName,
                          [&, kind, path = outfit->machine](Object& root) {
                              resources.Build(path, root);
                              BuildAnimal(root, *kind, &who, models.UprightAvatar(path));
                          });
    }
}
