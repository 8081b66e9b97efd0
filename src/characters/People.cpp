/*
 * Registers builders for everybody in the cast and makes copies of what they build. Each name has
 * two templates: one under People/ with the looks alone, and one under Cast/ that builds on it and
 * adds health, abilities, voice and mind. AddFigure copies the first kind, AddCharacter the
 * second, both through AddCopy. AddPlayer adds a camera to a character, and MakePlayable gives one
 * the abilities and prompts that only played characters need. RegisterPeople has to run before
 * names of the cast can be found.
 */
#include "characters/People.h"

#include "actions/Carry.h"
#include "actions/CharacterHealth.h"
#include "actions/CharacterRespawner.h"
#include "actions/DamageVisualization.h"
#include "actions/Die.h"
#include "actions/GenericAction.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "actions/combat/CharacterItemHandler.h"
#include "actions/combat/EnemyHitTrigger.h"
#include "actions/combat/Kicks.h"
#include "characters/Cast.h"
#include "characters/CharacterStatus.h"
#include "characters/Palate.h"
#include "characters/RagdollGenerater.h"
#include "characters/VoiceKind.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatChange.h"
#include "conversation/ChatEvent.h"
#include "conversation/ChatLongSetting.h"
#include "conversation/Earshot.h"
#include "conversation/TalkAreaTrigger.h"
#include "core/clock/TownClock.h"
#include "core/light/FootShadows.h"
#include "creator/CharaLook.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/characters/Fidget.h"
#include "kit/characters/Lean.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/Playing.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/HeightChange.h"
#include "kit/characters/abilities/Interact.h"
#include "kit/characters/abilities/Jump.h"
#include "kit/characters/abilities/ShortClimb.h"
#include "kit/characters/abilities/SpeedChange.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/camera/CameraHandler.h"
#include "kit/characters/camera/ClearView.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/characters/ik/LookAtIK.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/PickupItem.h"
#include "kit/figures/Figures.h"
#include "kit/figures/Gait.h"
#include "kit/services/Volumes.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "motion/sway/Swaying.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/senses/AI_SpeedUpTrigger.h"
#include "npc/senses/CharacterAI_SubTrigger.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/RepairCar.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/flight/Fly.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/segway/SegwayRide.h"

namespace {

constexpr const char *kLooks = "People/", *kWhole = "Cast/";
constexpr const char* kStandIn = "stand-in"; // for whom the cast lacks, or has no body

void BuildPerson(Object& root, Figures& figures, const art::Person& looks) {
    figures.Build(root, looks);
    LetFigureSway(root);
}

// Bears, skeletons and cats belong to the cast, too.
void RegisterLooks(Resources& resources, Figures& figures, const CastMember& who) {
    // The builders keep references to figures and who, so the wardrobe and the cast must outlive
    // the resources. LooksOf is asked when a body is built, not here, and so sees the looks of
    // that moment.
    const std::string path = kLooks + who.objectName;
    const art::Outfit* outfit = figures.wardrobe.FindOutfit(who.looks.outfit);
    if (!outfit || outfit->machine.empty())
        return resources.Register(path, [&figures, &who](Object& root) {
            BuildPerson(root, figures, LooksOf(figures.wardrobe, who));
        });
    // An outfit with a machine has no figure to dress: its body is another resource, built by that
    // name.
    resources.Register(path, [&resources, machine = outfit->machine](Object& root) {
        resources.Build(machine, root);
    });
}

// "Cast/tamaki" gives "tamaki". Without a slash rfind gives npos, and adding 1 wraps it to 0, so
// the whole name stays.
std::string NameIn(const std::string& path) { return path.substr(path.rfind('/') + 1); }

Object& AddCopy(Object& to, const char* kind, const std::string& path, Vec3 at, float yaw) {
    Game& game = Game::Instance();
    const std::string name = NameIn(path);
    const Object* original = game.resources.Find(kind + name); // or why there is none is told
    if (!original && game.resources.Knows(kind + std::string(kStandIn)))
        original = game.resources.Find(kind + std::string(kStandIn));
    Object& made = original ? game.world.Copy(*original, {.parent = &to}) : to.AddChild(name);
    made.name = name;
    made.SetLocalPose(at, Turned({0, yaw, 0}));
    // Templates under Cast/ are switched off, and their copies would be as well.
    made.SetActive(true);
    return made;
}

// Those that go first stand first.
void AddAbilities(Object& character) {
    character.Add<Die>();
    character.Add<DamageVisualization>();
    character.Add<GenericAnime>();  // whoever sits can write
    character.Add<GenericAction>(); // and eat
    // The seat depends on the size of the body, so the looks must have been built before. Without
    // an Animator the height stays as Sit has it.
    character.Add<Sit>([&](Sit& sit) {
        if (const auto* body = character.Get<Animator>())
            sit.SetHeight(HeightTypeOf(body->BodySize));
    });
    character.Add<Sleep>();
    character.Add<Ride>();
    character.Add<ShortClimb>();
    character.Add<Fall>();
    character.Add<Jump>();
    character.Add<HeightChange>().m_InputName = "Crouch";
    character.Add<SpeedChange>();
}

constexpr float kWalk = 2.8f; // metres a second, as the timetables expect
constexpr float kAtARun = 1.2f;

// Comes after AddAbilities, as Die must be there to be given its sound. The voice is put into the
// names: a voice "X" gives "HurtX1", "HurtX2" and "DownX".
void AddHealth(Object& character, const CharacterRecord& record) {
    const std::string voice = VoiceKind(record);
    character.Add<CharacterHealth>([&](CharacterHealth& health) {
        health.m_MaxHealth = float(record.HPMax);
        health.SetDamageSound({"Hurt" + voice + "1", "Hurt" + voice + "2"});
    });
    character.Get<Die>()->m_DieSound = {"Down" + voice};
    character.Add<CharacterRespawner>().m_RespawnTime = 4;
}

void AddHands(Object& character, const std::string& weapon,
              const std::shared_ptr<const ItemTypes>& items) {
    character.Add<Inventory>([&](Inventory& inventory) {
        inventory.Types = items;
        // An empty name means bare hands; it must not get into the loadout as an item.
        if (!weapon.empty()) inventory.m_DefaultLoadout.push_back(weapon);
    });
    character.Add<CharacterItemHandler>();
    character.Add<KickAttackStartEnd>();
}

void AddChatChange(Object& character, const CastMember& who) {
    const bool isByTime = who.Has("MorningGreeting");
    const std::string &forCat = who.row->Text("for_cat_ja"),
                      &forChild = who.row->Text("for_child_ja");
    // Most of the work is saved here: with no greeting by time, for cats or for children the
    // component is not added at all.
    if (!isByTime && forCat.empty() && forChild.empty()) return;
    character.Add<ChatChange>([&](ChatChange& change) {
        change.ForTime = isByTime;
        change.ChangeTime = {int(At(11)), int(At(17))};
        change.strChangeTimeAisatu = {"こんにちは。", "こんばんは。"};
        change.ForCat = !forCat.empty();
        change.strAisatuForCat = forCat;
        change.ForChild = !forChild.empty();
        change.strAisatuForChild = forChild;
    });
}

void AddVoice(Object& character, const CastMember& who) {
    // ChatEvent is described before Add returns, so ShopMember can be read right below. Shop
    // members get the talk area even if their row does not ask for it.
    const ChatEvent& voice =
        character.Add<ChatEvent>([&](ChatEvent& voice) { who.Describe(voice); });
    if (voice.ShopMember || who.Has("TalkAreaTrigger")) TalkAreaTrigger::AddTo(character);
    if (who.Has("ChatLongSetting")) character.Add<ChatLongSetting>();
    AddChatChange(character, who);
}

// Puts a whole character together on an empty root. The body comes first because later parts read
// it, AddAbilities before AddHealth, which needs Die. The order of the abilities also decides
// which goes first, so a new one should not simply be put anywhere.
void BuildCharacter(Object& character, const art::Wardrobe& wardrobe, const CastMember& who,
                    const std::shared_ptr<const ItemTypes>& items) {
    Game::Instance().resources.Build(kLooks + who.objectName, character);
    character.SetLayer(Layer::Player);
    character.tag = "Character 1";
    character.Add<Gait>();
    character.Add<FootShadow>();
    character.Add<AnimatorMonitor>();
    AddAbilities(character);
    AddHands(character, who.weapon, items);
    character.Add<RigidbodyCharacterController>();
    character.Add<Lean>();
    character.Add<Fidget>();
    character.Add<CharacterIK>();
    // Present from the start but at rest, until somebody switches it on.
    character.Add<LookAtIK>().SetEnabled(false);
    AddHealth(character, who.record);
    character.Add<CharacterStatus>([&](CharacterStatus& status) { who.Describe(status); });
    // Looks are kept only for those with a figure to dress; a machine has none, and an outfit that
    // the wardrobe lacks gives none either.
    if (const art::Outfit* own = wardrobe.FindOutfit(who.looks.outfit); own && own->machine.empty())
        character.Add<Looks>([&](Looks& looks) {
            // Own is what the cast says, Shown what LooksOf makes of it. Only those who can be
            // played have Worn set here, to the outfit shown.
            looks.Own = who.looks;
            looks.Shown = LooksOf(wardrobe, who);
            if (PlayedNumber(who.record.ID)) looks.Worn = looks.Shown.outfit;
        });
    character.Add<Palate>();
    AddVoice(character, who);
    character.Add<RagdollGenerater>();
    character.Add<CharacterFootsteps>([](CharacterFootsteps& steps) {
        steps.Dust = "Effect/Dust";
        steps.SetEnabled(false);
    });
    character.Add<NavAgent>().Speed = kWalk;
    character.Add<NavMeshAgentBridge>();
    IsRendered::AddTo(character);
    character.Add<CharacterAI>();
    if (who.Has("AI_SpeedUpTrigger")) AI_SpeedUpTrigger::AddTo(character, kAtARun);
}

} // namespace

void RegisterPeople(Resources& resources, Figures& figures, const Cast& cast,
                    std::shared_ptr<const ItemTypes> items) {
    figures.Register(resources, "People/ragdoll", {});
    const CastMember& first = cast.All().front();
    resources.Register(std::string(kLooks) + kStandIn,
                       [&](Object& root) { resources.Build(kLooks + first.objectName, root); });
    RegisterCharacter(resources, kStandIn, [&, items](Object& root) {
        BuildCharacter(root, figures.wardrobe, first, items);
        root.Get<CharacterStatus>()->ID = CharacterRecord::kNobody;
    });
    for (const CastMember& who : cast.All()) {
        RegisterLooks(resources, figures, who);
        RegisterCharacter(resources, who.objectName, [&figures, &who, items](Object& root) {
            BuildCharacter(root, figures.wardrobe, who, items);
        });
    }
}

void RegisterCharacter(Resources& resources, const std::string& path,
                       std::function<void(Object& root)> build) {
    // Only the last part of the path counts: "Town/Guard" is registered as "Cast/Guard". Two paths
    // that end alike would therefore share one name.
    resources.Register(kWhole + NameIn(path), [build = std::move(build)](Object& root) {
        build(root);
        root.SetActive(false); // copies come to life where they belong
    });
}

// For people outside the cast. The path is taken whole, with no prefix, and the looks are copied
// into the builder, so the caller's may go.
void RegisterPerson(Resources& resources, Figures& figures, std::string path,
                    const art::Person& looks) {
    resources.Register(std::move(path),
                       [&figures, looks](Object& root) { BuildPerson(root, figures, looks); });
}

// Loads the slot first and releases afterwards, so that no template is rebuilt from the looks of
// the slot before. Both kinds have to go, as the whole character contains the looks. Bodies
// already standing are not touched here; ChangeLooks is for those.
void TakeLooksOf(int slot, const Cast& cast) {
    CharaLooks::Load(slot);
    for (const int id : kPlayedIDs)
        for (const char* kind : {kLooks, kWhole})
            Game::Instance().resources.Release(kind + cast.At(id).objectName);
}

Object& AddFigure(Object& to, const std::string& name, Vec3 at, float yaw) {
    Object& figure = AddCopy(to, kLooks, name, at, yaw);
    // Templates of looks have no layer of their own from here, unlike whole characters, which get
    // theirs in BuildCharacter.
    figure.SetLayer(Layer::Player);
    return figure;
}

void ChangeLooks(Object& figure) {
    // Goes by the object's name, so a figure that has been renamed, or whose looks cannot be
    // found, keeps its body.
    if (const Object* looks = Game::Instance().resources.Find(kLooks + figure.name))
        Figures::ChangeBody(figure, *looks);
}

Object& AddCharacter(Object& to, const std::string& name, Vec3 at, float yaw) {
    return AddCopy(to, kWhole, name, at, yaw);
}

void ForgetTemplate(const std::string& name) {
    // Releases the whole character only; the looks under People/ stay as they are.
    Game::Instance().resources.Release(kWhole + NameIn(name));
}

Object& AddPlayer(Object& to, const std::string& name, Vec3 at, float yaw) {
    Object& player = AddCharacter(to, name, at, yaw);
    TakeOver(player);
    // The camera hangs beside the player, not below, so it does not inherit the player's turns and
    // scale.
    Object& eye = to.AddChild("Camera", at);
    eye.Add<Camera>();
    eye.Add<CameraHandler>();
    eye.Add<ClearView>();
    // At rest at first: on foot CameraController leads, and two at once would both move the
    // camera.
    eye.Add<VehicleCameraController>([](auto& driving) { driving.SetEnabled(false); });
    eye.Add<CameraController>().SetCharacter(&player);
    return player;
}

// Expects a character from BuildCharacter: GenericAction, Sit, Sleep and Ride are used without a
// check, and only health may be lacking. The abilities added here come after those of AddAbilities
// and so stand behind them in order.
void MakePlayable(Object& character) {
    if (auto* health = character.Get<CharacterHealth>()) health->m_UseFallDamage = true;
    Earshot::AddTo(character);
    CharacterAI_SubTrigger::AddTo(character);
    EnemyHitTrigger::AddTo(character);
    character.Get<GenericAction>()->IndicatorSetON();
    character.Get<Sit>()->SetIndicator("prompt.Sit");
    character.Get<Sleep>()->SetIndicator("prompt.Sleep");
    character.Get<Ride>()->SetIndicator("prompt.Ride");
    character.Add<Carry>();
    character.Add<Fly>();
    character.Add<SegwayRide>();
    character.Add<RideBike>();
    character.Add<RepairCar>().SetIndicator("Action: Repair");
    character.Add<DriveVehicle>().SetIndicator("prompt.Drive");
    // Held by reference because two things are set on it: the walk to the object's point and the
    // prompt.
    Interact& interact = character.Add<Interact>();
    interact.MoveToObjectPoint = true;
    interact.SetIndicator("スイッチ");
    character.Add<PickupItem>().SetIndicator("拾う");
}
