// Draws people of every build with things in their hands or on their heads, one picture each:
//   build/release/tests/PropSheets /tmp/sheets TeaCup Onigiri
//   montage -label '%t' /tmp/sheets/*.png -tile 8x -geometry +2+2 /tmp/sheet.png
// Without names it draws all.
#include "HiddenDisplay.h"
#include "actions/DanceGeneric.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "editor/props/ItemNumbers.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Picture.h"
#include "props/DeskObjManager.h"
#include "props/Holder.h"
#include "scenes/Content.h"

#include <cstdio>
#include <set>
#include <span>

namespace {

using Type = PropType;

// Puts props into hands or onto heads of people and animals and saves two pictures of each
// pairing. main joins the shots made from the item numbers with the table here, leaves out props
// that were not asked for, and hands the rest to one Studio that lives for the whole run. The
// Studio sets everybody up once; for each prop it poses them one after the other, attaches the
// prop, lets the game go on a little, takes the pictures and removes the prop again. A name that
// was asked for but never drawn makes the program return 1.
struct Shot {
    const char* state;
    float moment; // of it
    std::vector<Type> types;
    HumanBone holder = HumanBone::RightHand;
};
constexpr std::string_view kHanging = "idle"; // the arms
// A row with several props is drawn once for each of them, all in the same state and at the same
// moment. A state may come again with another moment, hand or prop.
const Shot kShots[] = {
    {"danberu", 0.3f, {Type::Danberu}},
    {"danberu", 0.3f, {Type::Danberu}, HumanBone::LeftHand},
    {"desk_write", 0.3f, {Type::Enpitu}},
    {"call", 0.3f, {Type::SmartPhone, Type::Obj_SmartPhoneNew}},
    {"desk_smapho", 0.3f, {Type::SmartPhone}, HumanBone::LeftHand},
    {"magic_01", 0.3f, {Type::Magic_FireCharge}},
    {"magic_02", 0.3f, {Type::Magic_EnergyballCharge}},
    {"sado_otoko", 0.2f, {Type::Cha_Maze}},
    {"sado_otoko", 0.75f, {Type::Cha_Yunomi}},
    {"eat01", 0.47f, {Type::Hasi}},
    {"eat02", 0.63f, {Type::Knife, Type::Fork}},
    {"eat02", 0.63f, {Type::ForkLeft}, HumanBone::LeftHand},
    {"eat 01 high", 0.47f, {Type::Spoon}},
    {"eat stand_Oden", 0.47f, {Type::Food_Oden, Type::Shiro_dango1}},
    {"eat_stand",
     0.36f,
     {Type::Onigiri, Type::Sandwich, Type::YakisobaPan, Type::Food_Nikuman,
      Type::Food_ChickenOnePiece, Type::FarmBoneSteak1, Type::Shiro_pirelmochi1, Type::Obj_Apple,
      Type::Obj_Mandarin, Type::SoftCream, Type::FarmSoftCream, Type::PopCorn, Type::TakoyakiKansei,
      Type::ValentineChocolate, Type::ValentineChocolateConveni, Type::ShortCake}},
    {"eat_standL", 0.25f, {Type::Onigiri, Type::Sandwich, Type::YakisobaPan}}, // at lunch
    {"drink 03", 0.5f, {Type::Greentea, Type::Coffee}},
    {"drink_stand",
     0.5f,
     {Type::Coffee, Type::Greentea, Type::ColaCan, Type::FruitJuice, Type::VegetableJuice,
      Type::ConfusionMedicine, Type::FriendshipDrink, Type::FarmMilk}},
    {"drink 04",
     0.6f,
     {Type::CoffeeBlackCup, Type::CaptinoCup, Type::CafelatteCup, Type::TeaCup, Type::Shiro_Ocha,
      Type::Hotel_Cafelatte, Type::Hotel_Cappuccino, Type::Hotel_LemonTea, Type::MeronSodaGlass,
      Type::OrangeJuiceGlass, Type::ColaGlass, Type::Table_GlassWater, Type::Table_GlassOrangeJusu,
      Type::Table_GlassMilk, Type::Table_GreenTea, Type::Table_CupCoffee, Type::Table_CupLemonTea}},
    {"Give01",
     0.5f,
     {Type::MoneyObj, Type::Obj_Gantan_Otoshidama, Type::ValentineChocoBox, Type::ThanksLetter,
      Type::ValentineChocolateConveni, Type::FlowerYellow}},
    {"idle", 0.3f, {Type::KabanBoy, Type::KabanGirl}, HumanBone::RightShoulder},
};

constexpr int kPeople[] = {48, 8, 100, 101, 144}; // those who can be played
constexpr const char* kAnimals[] = {"Scene/Kitten_Sumi", "Scene/Dog",       "Animal/Blitz",
                                    "Scene/Cow",         "Scene/Pig",       "Scene/SheepBaby",
                                    "Scene/Chicken",     "Nekogami_Kitten_"};

// What the studio offers, each with its pose. Bowls belong into the left hand.
std::vector<Shot> ShotsOfStudio() {
    constexpr int kLast = 109; // that is held or worn
    std::vector<Shot> shots;
    for (int number = 1; number <= kLast; ++number) {
        const ItemNumber* item = FindItemNumber(number);
        // Numbers without an item are gaps and are passed over.
        if (!item) continue;
        // A kitchen bowl goes to the left even if its item names another place.
        const bool isLeft =
            item->at == ItemParentType::WristL || item->type == Type::Obj_KitchenBowl;
        // An empty pose becomes idle. The head is asked first, so a worn item never ends up in a
        // hand.
        shots.push_back({*item->pose ? item->pose : "idle",
                         0.3f,
                         {item->type},
                         item->at == ItemParentType::Head ? HumanBone::Head
                         : isLeft                         ? HumanBone::LeftHand
                                                          : HumanBone::RightHand});
    }
    return shots;
}

class Studio {
public:
    Studio() {
        // Take gets its props from DeskObjManager::Instance(), so the manager must be in the world
        // before the first shot.
        game.world.Add("Catalogue").Add<DeskObjManager>();
        Light& sun = game.world.Add("Sun", {}, {45, 200, 0}).Add<Light>();
        sun.Shines = Light::Kind::Sun;
        sun.Strength = 0.95f;
        for (const int id : kPeople) people_.push_back(&Add(content.cast.At(id)));
        // The box is 1 high with its middle at -0.5, so its top is at height 0. It reaches from
        // -200 to 200 along x, and the row of figures ends at 120.
        game.world.Add("Ground", {0, -0.5f, 0}).Add<BoxCollider>().Size = {400, 1, 9};
        for (const char* path : kAnimals) {
            // They carry on the row of the people, from x = 50 to x = 120. AddCharacter has to
            // give them an Animator and a CharacterStatus, since Take uses both without asking.
            Object& animal = AddCharacter(stage_, path, {10 * float(people_.size()), 0, 0});
            animal.Get<Animator>()->PosesUnseen = true;
            people_.push_back(&animal);
        }
    }
    void Take(const Shot& shot, Type type, const std::string& folder);

private:
    Object& Add(const CastMember& who) {
        // The number of those already there gives the place, so the caller must add each person to
        // people_ before the next one is made. At 10 apart, nobody stands in another's picture.
        const float x = 10 * float(people_.size());
        Object& person = AddFigure(stage_, who.objectName, {x, 0, 0});
        // Take later reads the sex, for the prop, and the ID, for the file name, from this status.
        person.Add<CharacterStatus>([&](CharacterStatus& status) { who.Describe(status); });
        person.Get<Animator>()->PosesUnseen = true;
        return person;
    }
    void Save(const std::string& file, Vec3 middle, Vec3 from, float height) {
        eye_.object->SetPosition(middle + from);
        eye_.object->LookAt(middle);
        // The camera wants half the height. As it is orthographic, the distance in from does not
        // change the size of anything, only the direction counts.
        eye_.OrthographicSize = height / 2;
        picture_.SavePng(game, file);
    }

    // Members are built in this order and destroyed in reverse, so the display is there before the
    // game and outlasts it. stage_ and eye_ are made in game.world and must stay below game.
    HiddenDisplay display_;
    Game game;
    Content content{game};
    Object& stage_ = game.world.Add("Stage");
    std::vector<Object*> people_;
    Camera& eye_ = game.world.Add("Eye").Add<Camera>();
    Picture picture_{{.width = 240, .height = 240}};
};

// Animals wear hats on four legs, and stand up to hold something; chickens never do.
Object* HolderOf(Object& who, HumanBone bone) {
    Object* animalsHead = AnimalsHead(who);
    auto* dance = who.Get<DanceGeneric>();
    // The form has to change before a bone is asked for below, because the animal on four legs and
    // the one standing up need not have the same bones.
    if (dance) bone == HumanBone::Head ? dance->ResetAvatar() : dance->ChangeHumanoid();
    return animalsHead && bone == HumanBone::Head ? animalsHead : who.Get<Animator>()->Bone(bone);
}

void Studio::Take(const Shot& shot, Type type, const std::string& folder) {
    for (Object* person : people_) {
        Animator& animator = *person->Get<Animator>();
        const auto& status = *person->Get<CharacterStatus>();
        Object* holder = HolderOf(*person, shot.holder);
        // Whoever has nothing to hold it with is left out, and no picture is saved.
        if (!holder) continue;
        // What an earlier shot left playing on these layers would lie over the new pose.
        for (const auto layer : {AnimationLayer::UpperBody, AnimationLayer::RightArm})
            animator.Stop(layer, 0);
        // Those who are no humanoids stay in idle, as the state of the shot is played only by the
        // others.
        animator.Play("idle", 0.3f);
        if (IsHumanoid(*person)) animator.Play(shot.state, shot.moment);
        // May be null. The pictures are taken all the same, and only the removal below asks.
        Object* prop = DeskObjManager::Instance()->GetObj(holder, type, true, status.Sex);
        game.Advance(status.isAnimal ? 0.5f : 0.001f); // they stand up slowly
        // Asked again, after the change of form and the time that has passed.
        const Object* animalsHead = AnimalsHead(*person);
        const Vec3 head = (animalsHead ? animalsHead : animator.Bone(HumanBone::Head))->Position();
        const bool isHat = shot.holder == HumanBone::Head;
        // Makes small and big bodies fill the picture alike. At a size of 1 the picture shows 0.7
        // m, with a hat 0.98 m.
        const float size = (animalsHead ? animalsHead->WorldScale().y * 1.2f : animator.BodySize) *
                           (isHat ? 1.4f : 1);
        // Looks halfway between head and holder, so that both are in the picture. Hanging arms are
        // far from the head, so there the middle lies a little past the hand. The comparison is by
        // text, not by address, because kHanging is a string_view.
        const Vec3 middle = Blend(head, holder->Position(), shot.state == kHanging ? 1.2f : 0.5f) +
                            Vec3{0, isHat ? 0.15f * size : 0, 0};
        // The holder is part of the name because some props are shown in the same state in either
        // hand, as danberu is, and the second would overwrite the first.
        const std::string file = folder + "/" + std::string(NameOf(type)) + " " + shot.state + " " +
                                 holder->name + " " +
                                 (animalsHead ? person->name : std::to_string(status.ID));
        // The two directions are a quarter turn apart, seen from above.
        Save(file + " front.png", middle, Vec3{0.9f, 0.35f, 2.2f} * size, 0.7f * size);
        Save(file + " side.png", middle, Vec3{-2.2f, 0.35f, 0.9f} * size, 0.7f * size);
        // Otherwise it would still be in the hand when the next prop is drawn.
        if (prop) prop->DestroyNow();
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("PropSheets FOLDER [PROP...]"), 1;
    // With only a folder given the range is empty, which means all props.
    const std::span<char*> wanted(words + 2, words + count);
    Studio studio;
    std::vector<Shot> shots = ShotsOfStudio();
    shots.insert(shots.end(), std::begin(kShots), std::end(kShots));
    std::set<std::string_view> drawn;
    for (const Shot& shot : shots)
        for (const Type type : shot.types)
            if (wanted.empty() || std::ranges::find(wanted, NameOf(type)) != wanted.end()) {
                studio.Take(shot, type, words[1]);
                drawn.insert(NameOf(type));
            }
    int missing = 0;
    for (const char* name : wanted)
        if (!drawn.contains(name)) {
            std::printf("nobody holds or wears a %s\n", name);
            ++missing;
        }
    return missing > 0;
}
