// Plays the town in slow hands: time only runs while a command says so.
//   xvfb-run -a build/release/tests/StepByStep < script     or by hand, line after line
//
// When, where and as whom:
//   at Mon 16:00 | skip (as the menu does) | put X Y Z YAW | put warp.park | go X Y Z | who 1 |
//   run 1.5 (seconds) | reload (saves, and goes on from there)
// As a player, with a gamepad, a finger or the keys:
//   pad | touch | hold Fire | free Fire | press Action | push Vertical 1 | turn 90 -10 |
//   look 30 0 (as the mouse does, in a car, too)
//   click answer1 | tap 640 360 (a pixel) | choices (what can be clicked) | sit cafe_in.1 (or a
//   bath) key Down (or Up, Left, Right, Accept, Back, PageOn, PageBack; in windows) | focus (where
//   it is)
// Others:
//   friend 17 (comes along) | meet Crowd_06 30 (who likes the player so much; may come for it)
//   people 9 (within so many metres) | bubbles (who says what) | foes (where they stand, and
//   how much life they have left)
//   listen 60 (runs so many seconds, and writes down what is said near the player)
//   fell 12 (floors all within metres) | strike 12 (takes 10 from each) | down (the player falls)
//   chased (by the police)
//   begin tower (or saucer, octopuses, robbers, tag: missions)
// Things:
//   give Pistol | give PrankBomb | wear Kitten_ 100 (a thing of the studio, by its number)
//   pose crawl_run (the player, until told to stop)
//   place 10060 (one of the studio's props, before the player)
//   dress shrine priest (any outfit) | add Car/Car_SUV X Y Z YAW | won Event_Momogumi (a trophy)
// The world and its settings:
//   rain 4 | snow 2 | rainbow 1 | mist 1 | option Shadow 0 | speak Japanese | name WWWW
// What is seen and heard:
//   size 1024 768 (of the pictures) | slow (they are those of a computer without a graphics card)
//   squeezed (texts that have too little room; after a shot, which loads the letters)
//   tiny (controls smaller than a thumb)
//   shot /tmp/x.png | photo /tmp/x.png (as its key takes it) | film /tmp/x 8 0.5
//   volume 0 1 1 (music, effects, voices) | record /tmp/x 10 (x.wav and x.ppm, if the program was
//   started with the word "heard")
//
// Several stand on a line with ; between them. Each line is answered with where the player is,
// looks to, and how much life is left.
#include "../scenes/Reachable.h"
#include "Guide.h"
#include "Recording.h"
#include "Squeezed.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "core/start/LoadGameManager.h"
#include "core/trophies/TrophyManager.h"
#include "editor/poses/Posing.h"
#include "editor/props/PlacedProps.h"
#include "engine/Data.h"
#include "engine/audio/Audio.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Fonts.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Panels.h"
#include "events/gangs/BuildingBreakManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/robbers/GoutouManager.h"
#include "events/tag/KinkaiManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/figures/Figures.h"
#include "kit/sounds/GameClips.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/following/Following.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/Option.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "props/items/ItemManager.h"
#include "scenes/Content.h"
#include "world/sound/SoundManager.h"
#include "world/weather/Weather.h"

#include <cstdio>
#include <filesystem>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>
#include <thread>

namespace {

// Holds the game and turns each command into calls on it. Do puts the command into words_, finds
// its function in commands_, and that function takes its own arguments from words_ through Word,
// Number and Place, in the order they are written. Most that must let time pass do so through Run,
// which also collects the sound.
class Hands {
public:
    explicit Hands(bool isHeard) {
        if (isHeard) {
            auto memory = Speakers::Open(Speakers::Into::Memory);
            // The game's audio takes ownership in the next line, so the plain pointer is kept
            // first; Run and Record take the sound through it.
            speakers_ = memory.get();
            game_.audio.SetSpeakers(std::move(memory));
            game_.audio.SetClips(GameClips());
        }
        game_.scenes.Load("velmaren");
        // A few frames before the first command, since Tell and nearly all commands reach for the
        // player.
        Run(0.1f);
    }

    void Do(const std::string& command) {
        // A fresh stream for each command: words left over from the last one, and its failed
        // reads, are gone.
        words_ = std::istringstream(command);
        const std::string name = Word();
        if (const auto known = commands_.find(name); known != commands_.end())
            known->second();
        else if (!name.empty())
            std::printf("no command is called %s\n", name.c_str());
    }

    void Tell() const {
        const Object& player = *System().m_Character;
        const Vec3 at = player.Position();
        std::printf("at %.1f %.1f %.1f, looks to %.0f, life %.0f\n", at.x, at.y, at.z,
                    System().cameras->m_CameraController->Yaw,
                    player.Get<Health>()->m_CurrentHealth);
        // Into a pipe, output would wait in the buffer; a program that drives this one needs the
        // answer before it sends the next line.
        std::fflush(stdout);
    }

private:
    // Gives an empty string when the command has no more words.
    std::string Word() {
        std::string word;
        words_ >> word;
        return word;
    }
    // Gives 0 when the number is missing or cannot be read. The stream then stays failed, so later
    // reads of the same command come back empty or 0 as well.
    float Number() {
        float number = 0;
        words_ >> number;
        return number;
    }
    Vec3 Place() {
        Vec3 at;
        words_ >> at.x >> at.y >> at.z;
        return at;
    }

    // Plays in frames of a thirtieth of a second, and at least one for whatever is longer than a
    // millisecond. That millisecond also keeps rounding from adding a frame: 0.1 gives three, 0.5
    // gives fifteen.
    void Run(float seconds) {
        for (float t = 0; t < seconds - 1e-3f; t += 1 / 30.f) {
            game_.Advance(1 / 30.f);
            // Takes just as much sound as the frame lasted, so that the recording keeps step with
            // the game.
            if (speakers_) recording_.Add(speakers_->Record(1 / 30.f));
        }
    }
    void SetVolume() {
        SoundVolume& volume = SoundManager::Instance()->volume;
        volume.bgm = Number(), volume.se = Number(), volume.voice = Number();
    }
    void Record() {
        const std::string name = Word();
        const float seconds = Number();
        if (!speakers_) return void(std::puts("start the program with the word heard"));
        // Run has been adding sound since the start or the last recording; emptied here, the
        // figures and files cover these seconds alone.
        recording_ = {};
        Run(seconds);
        const Recording::Figures heard = recording_.Measure();
        std::printf("%s: %.1f LUFS, loudest %.1f, peak %.1f dB\n", name.c_str(), heard.whole,
                    heard.loudest, heard.peak);
        // The streams that write files do not make folders, so the folder comes first.
        std::filesystem::create_directories(std::filesystem::path(name).parent_path());
        recording_.SaveWav(name + ".wav");
        recording_.SavePicture(name + ".ppm");
    }
    void Jump() {
        // The day is read in a statement of its own, as the order in which the parts of a + are
        // worked out is not fixed. If Until finds no time, the clock stays as it is.
        const std::string day = Word();
        if (const auto wait = game_.clock.Until(day + " " + Word())) System().clock->JumpBy(*wait);
    }
    void Put() { // also by the name of a point of the plan
        auto& player = *System().m_Character->Get<CharacterController>();
        // Remembers the place in the command, because the next word must be read to learn whether
        // it is a name or a number. With "put 12 0 -5 90" the word is "12", so the stream goes
        // back and Place reads all three numbers, then Number the yaw.
        const auto start = words_.tellg();
        if (const std::string name = Word(); isalpha(name[0])) {
            const Object& point = PointNamed(name);
            player.SetPosition(point.Position());
            player.SetRotation(point.Rotation());
        } else {
            words_.seekg(start);
            player.SetPosition(Place());
            player.SetRotation(Turned({0, Number(), 0}));
        }
        // Ends the movement from before, and sets the camera at its place at once; then a second
        // passes for the town to settle around the player.
        player.StopMovement();
        System().cameras->m_CameraController->ImmediatePosition();
        Run(1);
    }
    void Go() {
        if (!Guide{game_}.LeadTo(Place())) std::puts("never came there");
    }
    void Reload() {
        SaveGameManager::Instance()->Save(0, true);
        Run(0.5f);
        // Both must be set before the scene loads, so that the loading finds them: that there is
        // something to load, and which character is played, the same as before.
        LoadGameManager::Instance()->LoadFlag = true;
        LoadGameManager::Instance()->FirstPlayed = System().m_CharaNum;
        game_.scenes.Load("velmaren");
        Run(0.1f);
    }
    void Press() {
        const std::string button = Word();
        game_.input.Press(button);
        // Three frames down and three up, so that the game has frames in which to see both the
        // press and the release. To keep a button down over several commands, use hold and free.
        Run(0.1f);
        game_.input.Release(button);
        Run(0.1f);
    }
    void Push() {
        // Read before the call, since the order in which arguments are worked out is not fixed.
        // Nothing here sets the axis back: it takes another push with 0.
        const std::string axis = Word();
        game_.input.SetAxis(axis, Number());
    }
    // Adds to the angles of the camera directly and lets no time pass, while Look goes through the
    // input like a mouse and needs frames to take effect.
    void Turn() {
        CameraController& camera = *System().cameras->m_CameraController;
        camera.Yaw += Number();
        camera.Pitch += Number();
    }
    void Look() {
        game_.input.Move("Mouse X", Number());
        game_.input.Move("Mouse Y", Number());
        Run(0.1f);
    }
    void Click() {
        const std::string name = Word();
        ui::Widget* widget = game_.layers.Find(name);
        // A widget that is found but out of reach is treated like one that is missing, so a script
        // cannot press what a player could not.
        if (widget && widget->IsReachable())
            widget->Press();
        else
            std::printf("there is no %s to click\n", name.c_str());
    }
    void PushKey() {
        // The place in this list becomes the ui::Key, so the order must stay that of the enum:
        // "Left" is 0, "Accept" is 4.
        constexpr const char* kKeys[] = {"Left", "Right",    "Up",     "Down", "Accept",
                                         "Back", "PageBack", "PageOn", "Erase"};
        // Word gives a std::string, so the letters are compared and not the pointers. An unknown
        // name gives the length of the list, and no key is pushed.
        const auto key = std::ranges::find(kKeys, Word()) - std::begin(kKeys);
        if (key < std::ssize(kKeys)) game_.layers.Push(ui::Key(key), ui::Device::Gamepad);
        Run(0.1f);
        Focus();
    }
    // The canvas in front comes first; without one, the first active canvas that stands beside the
    // game is taken. If nothing has the focus, nothing is printed.
    void Focus() {
        const ui::Canvas* keyed = game_.layers.Front();
        for (Screen* screen : game_.world.FindAll<Screen>())
            if (!keyed && screen->Canvas().active && screen->Canvas().isBeside)
                keyed = &screen->Canvas();
        if (keyed && keyed->focus) std::printf("on %s\n", keyed->focus->name.c_str());
    }
    void Tap() {
        const float x = Number(), y = Number();
        // The finger first comes to the spot without pressing, then presses, then lets go, with
        // three frames for each.
        for (const bool isDown : {false, true, false}) {
            game_.layers.Point(0, {x, y}, isDown);
            Run(0.1f);
        }
    }
    void Resize() {
        const float width = Number(), height = Number();
        // The layers and the picture must have the same size, or a tap at a pixel of the picture
        // would meet another spot of the interface.
        game_.layers.pixels = {width, height};
        picture_.Resize(int(width), int(height));
        Run(0.1f);
    }
    void Win() {
        const std::string name = Word();
        for (const Trophy& each : TrophyManager::Instance()->trophys)
            if (NameOf(each.tID) == name)
                return void(TrophyManager::Instance()->MissionClear(each.tID));
    }
    void Begin() {
        const std::string name = Word();
        if (name == "tower") BuildingBreakManager::Instance()->MomogumiVisible();
        if (name == "saucer") UFOMissionManager::Instance()->EventStart(1);
        if (name == "octopuses") UFOMissionManager::Instance()->EventStart(2);
        if (name == "robbers") GoutouManager::Instance()->EventStart(1);
        // The others start at a call; tag only notes that it was agreed to, and the rest is left
        // to the game. An unknown name starts nothing.
        if (name != "tag") return;
        KinkaiManager::Instance()->Agreed = 1; // begins in the park
    }
    void Dress() {
        const auto& tailor = *CharacterBaseManager::Instance();
        Object& player = *System().m_Character;
        // Starts from the person as they are and changes the outfit alone, so that the other
        // traits are kept when the body is made anew.
        art::Person person = tailor.PersonOf(player);
        // Takes the rest of the command, as names of outfits may have spaces; std::ws drops the
        // space before it, which would otherwise become part of the name.
        std::getline(words_ >> std::ws, person.outfit);
        tailor.ChangeBody(player, person);
    }
    void Choose() {
        const std::string tag = Word();
        for (const Option& each : AllOptions()) {
            if (tag != each.tag) continue;
            each.Choose(*SettingManager::Instance(), Number());
            return;
        }
        std::printf("no option is called %s\n", tag.c_str());
    }
    void Befriend() {
        const int id = int(Number());
        Object& player = *System().m_Character;
        // Looks among the inactive ones too, which is why the one found is made active before
        // being set beside the player.
        for (CharacterStatus* each : game_.world.FindAll<CharacterStatus>(Among::All)) {
            if (each->ID != id) continue;
            each->AddLike(player.Get<CharacterStatus>()->ID, 300);
            each->object->SetActive(true);
            each->object->Get<CharacterController>()->SetPosition(
                player.ToWorld(Vec3{1, 0, -0.5f}));
            DefendStart(*each->object->Get<CharacterAI>(), player, true);
            return;
        }
    }
    // Part of a name is enough, and the first one found is taken; an empty name is part of each,
    // so it gives the first of all. If nobody fits, a new character of that name is added two
    // metres from the player, so callers must be ready for one who lacks parts.
    Object& SomebodyCalled(const std::string& name) {
        for (const CharacterStatus* each : game_.world.FindAll<CharacterStatus>())
            if (each->object->name.find(name) != std::string::npos) return *each->object;
        const Object& player = *System().m_Character;
        return AddCharacter(game_.world.Add("Guests"), name, player.ToWorld({0, 0, 2}));
    }
    void Meet() {
        Object& who = SomebodyCalled(Word());
        auto* status = who.Get<CharacterStatus>();
        if (!status) return void(std::puts("nobody is called that"));
        // Likability is indexed by the ID of the one who is liked, here the player's.
        status->Likability[size_t(System().m_CharacterStatus->ID)] = int16_t(Number());
        // It is the player who moves, to 1.2 metres before the other, turned by the direction from
        // there to them. The other stays where they are.
        const Vec3 at = who.ToWorld({0, 0, 1.2f});
        auto& player = *System().m_Character->Get<CharacterController>();
        player.SetPosition(at);
        player.SetRotation(Facing(who.Position() - at));
        System().cameras->m_CameraController->ImmediatePosition();
        Run(0.5f);
    }
    void Give() {
        const std::string name = Word();
        Object& player = *System().m_Character;
        // Items are tried before weapons, so a name that both have gives the item.
        if (const auto item = ItemManager::Instance()->Named(name))
            return void(player.Get<CharacterStatus>()->AddItem(item));
        auto& bag = *player.Get<Inventory>();
        const auto weapon = bag.Types->Find(name);
        if (!weapon) return void(std::printf("nothing is called %s\n", name.c_str()));
        // Ammunition goes into the bag first, so that it is there when the weapon comes.
        if (weapon->ammunition) bag.PickupItem(weapon->ammunition->m_ID, 99, true, false);
        bag.PickupItem(weapon->m_ID, 1, true, true);
    }
    void Wear() {
        Object& who = SomebodyCalled(Word());
        const int number = int(Number());
        PlacedProps& props = *PlacedProps::Instance();
        // Where the thing is worn follows from its number: 100 and above go on the head, lower
        // ones on the right wrist. It must be set before SetItemObj, which is not told the place
        // itself.
        props.itemParentType = number >= 100 ? ItemParentType::Head : ItemParentType::WristR;
        if (!props.SetItemObj(who, number)) std::puts("nothing came of it");
    }
    void Pose() {
        std::string name;
        std::getline(words_ >> std::ws, name);
        Posing::Of(*System().m_Character).Take(name);
    }
    void PlaceProp() {
        PlacedProps& props = *PlacedProps::Instance();
        props.itemParentType = ItemParentType::Props;
        const Object* prop = props.SetItemObj(*System().m_Character, int(Number()));
        if (!prop) return void(std::puts("nothing came of it"));
        const Vec3 at = prop->Position();
        std::printf("it stands at %.1f %.1f %.1f\n", at.x, at.y, at.z);
    }
    void SitDown() {
        const std::string name = Word();
        SitObject* seat = nullptr;
        // Keeps the first seat whose parent has a name that starts so: "cafe_in.1" would also fit
        // "cafe_in.10", and whichever comes first is taken.
        for (SitObject* each : game_.world.FindAll<SitObject>())
            if (!seat && each->object->Parent()->name.starts_with(name)) seat = each;
        if (!seat) return void(std::printf("there is no seat %s\n", name.c_str()));
        Object& player = *System().m_Character;
        Sit& sit = *player.Get<Sit>();
        // Whoever sits already must get up before being moved. The player is then set close to the
        // seat and given half a second there, and the seat is named before the sitting starts.
        sit.StopAbility();
        player.Get<CharacterController>()->SetPosition(seat->object->ToWorld({0, 0, 0.5f}));
        Run(0.5f);
        sit.SetSitObject(seat);
        sit.StartAbility();
        // Waits until the player has sat down, but 50 times 0.1 = 5 seconds at most, so that a
        // seat which cannot be taken does not hold up the script.
        for (int i = 0; i < 50 && !sit.isSat; ++i) Run(0.1f);
    }
    void Foes() {
        for (Health* health : game_.world.FindAll<Health>()) {
            const Vec3 at = health->object->Position();
            // Living enemies nearer than 40 metres, all on one line, with life as a share of the
            // most they can have: 30 of 120 is 25%. The line is ended even if there are none.
            if (health->object->tag == "Enemy" && health->IsAlive() &&
                Distance(at, System().m_Character->Position()) < 40)
                std::printf("%s %.1f %.1f %.1f %.0f%%, ", health->object->name.c_str(), at.x, at.y,
                            at.z, 100 * health->m_CurrentHealth / health->m_MaxHealth);
        }
        std::puts("");
    }
    void People() {
        const float reach = Number();
        for (const CharacterStatus* each : game_.world.FindAll<CharacterStatus>()) {
            const Vec3 at = each->object->Position();
            // The player is at distance 0 and so is listed too, if the reach is above 0.
            if (Distance(at, System().m_Character->Position()) < reach)
                std::printf("%s %.1f %.1f %.1f\n", each->object->name.c_str(), at.x, at.y, at.z);
        }
    }
    void Fell(float amount) {
        const float reach = Number();
        Object& player = *System().m_Character;
        for (Health* health : game_.world.FindAll<Health>()) {
            Object& who = *health->object;
            // The first condition picks the side: with a reach of 0 only the player is hit, with
            // more, all but the player. So "strike 12" hurts the others within 12 metres, and
            // "strike" alone, whose missing number reads as 0, takes 10 from the player.
            if ((&who == &player) == (reach == 0) &&
                (who.Get<CharacterStatus>() || who.tag == "Enemy") &&
                Distance(who.Position(), player.Position()) <= reach)
                health->Damage({.amount = amount, .position = who.Position(), .attacker = &player});
        }
    }
    void Choices() {
        // The name before the colon is the one that click takes; the words after it are gathered
        // from the buttons and texts of the widget, so that one can tell what it says.
        for (ui::Widget* each : Reachable(game_)) {
            std::string label;
            each->ForEach<ui::Button>([&](const ui::Button& one) { label += one.label + " "; });
            each->ForEach<ui::Text>([&](const ui::Text& one) { label += one.text + " "; });
            std::printf("%s: %s\n", each->name.c_str(), label.c_str());
        }
    }
    void Bubbles() {
        for (const ChatHP_UI& bubble : System().bubbles->chatUI)
            if (!bubble.IsFree()) std::printf("\"%s\"\n", bubble.ChatText.c_str());
    }
    void Listen() {
        constexpr float kOften = 0.1f;
        for (float left = Number(); left > 0; left -= kOften) {
            Run(kOften);
            const std::string& notice = System().messages->Notice();
            // exchange stores the new words and returns the old, so a line is printed only when it
            // changes. Notices stand under the empty name, the bubbles under the name of who
            // speaks. As heard_ outlives the command, a second listen does not repeat what the
            // first one wrote last.
            if (std::exchange(heard_[""], notice) != notice) std::printf("* %s\n", notice.c_str());
            for (const ChatHP_UI& bubble : System().bubbles->chatUI) {
                if (!bubble.IsHeard()) continue;
                std::string& last = heard_[bubble.NameText];
                if (std::exchange(last, bubble.ChatText) != bubble.ChatText)
                    std::printf("%s %s: %s\n", game_.clock.Text().c_str(), bubble.NameText.c_str(),
                                bubble.ChatText.c_str());
            }
        }
    }
    void Photo() {
        const std::filesystem::path file = Word();
        // The loop at the end waits for the file to appear, and one from an earlier photo would
        // end it at once.
        remove(file);
        game_.visibility.photo = file;
        // One frame, in which the game can take up the wish for a photo before the picture is
        // drawn.
        Run(0.03f);
        picture_.Draw(game_);
        while (!exists(file)) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    void Film() {
        const std::string name = Word();
        const int pictures = int(Number());
        const float apart = Number();
        for (int i = 0; i < pictures; ++i) {
            // Time runs before each picture, the first one too: "film /tmp/x 8 0.5" writes
            // x-00.png after half a second and x-07.png after four.
            Run(apart);
            char number[16];
            std::snprintf(number, sizeof number, "-%02d.png", i);
            picture_.SavePng(game_, name + number);
        }
    }
    void Add() {
        const std::string what = Word();
        const Vec3 at = Place();
        const float yaw = Number();
        Object& things = game_.world.Add("Things");
        // Animals are characters and are made as such; all else is taken for a prop.
        if (what.starts_with("Animal/")) return void(AddCharacter(things, what, at, yaw));
        const Ref<Object> thing = AddProp(things, what, at, yaw);
        auto* car = thing ? thing->Get<VehicleController>() : nullptr;
        // A car is placed once more through its controller, which drives it and has to know where
        // it stands.
        if (car) car->PutAt(at, Turned({0, yaw, 0}));
    }

    // Must stay before content_ and the others that use it: members are made in this order and
    // destroyed in the reverse.
    Game game_;
    Speakers* speakers_ = nullptr;             // none: nothing is heard
    Recording recording_;                      // since the last one was saved
    std::map<std::string, std::string> heard_; // the last words of each
    Content content_{game_, "/tmp"};
    // The rare letters of all texts and names are gathered when the program starts, so that the
    // pictures have them at hand.
    Picture picture_{{.width = 960,
                      .height = 540,
                      .letters = RareLettersIn(ReadData("texts.tsv") + ReadData("cast.tsv"))}};
    std::istringstream words_;
    // A new command needs an entry here. The words are read when the function is called, not when
    // the map is made. The functions hold on to this very object, so a copy of Hands would still
    // act on the first one.
    const std::map<std::string, std::function<void()>> commands_ = {
        {"at", [&] { Jump(); }},
        {"skip", [&] { System().clock->NextTime(); }},
        {"put", [&] { Put(); }},
        {"go", [&] { Go(); }},
        {"who", [&] { System().ChangeSelectCharacter(int(Number()), true); }},
        {"reload", [&] { Reload(); }},
        {"hold", [&] { game_.input.Press(Word()); }},
        {"free", [&] { game_.input.Release(Word()); }},
        {"press", [&] { Press(); }},
        {"push", [&] { Push(); }},
        {"turn", [&] { Turn(); }},
        {"look", [&] { Look(); }},
        {"click", [&] { Click(); }},
        {"run", [&] { Run(Number()); }},
        {"pad", [&] { game_.layers.device = ui::Device::Gamepad; }},
        {"touch", [&] { game_.layers.device = ui::Device::Touch; }},
        {"shot", [&] { picture_.SavePng(game_, Word()); }},
        {"slow", [&] { picture_.SetQuality(kLowQuality); }},
        {"photo", [&] { Photo(); }},
        {"film", [&] { Film(); }},
        {"add", [&] { Add(); }},
        {"dress", [&] { Dress(); }},
        {"option", [&] { Choose(); }},
        {"speak", [&] { Localize::Instance()->ChangeLanguage(Word()); }},
        {"name",
         [&] {
             CharacterStatus& who = *System().m_CharacterStatus;
             who.Name = Word();
             // Tells the game that the name was changed, besides the name itself.
             who.NameChange = true;
         }},
        {"friend", [&] { Befriend(); }},
        {"meet", [&] { Meet(); }},
        {"wear", [&] { Wear(); }},
        {"pose", [&] { Pose(); }},
        {"place", [&] { PlaceProp(); }},
        {"sit", [&] { SitDown(); }},
        {"foes", [&] { Foes(); }},
        {"people", [&] { People(); }},
        {"fell", [&] { Fell(1000); }},
        {"strike", [&] { Fell(10); }},
        {"choices", [&] { Choices(); }},
        {"key", [&] { PushKey(); }},
        {"focus", [&] { Focus(); }},
        {"tap", [&] { Tap(); }},
        {"size", [&] { Resize(); }},
        {"squeezed", [&] { TellSqueezed(game_); }},
        {"tiny", [&] { TellTiny(game_); }},
        {"bubbles", [&] { Bubbles(); }},
        {"listen", [&] { Listen(); }},
        {"give", [&] { Give(); }},
        {"won", [&] { Win(); }},
        {"begin", [&] { Begin(); }},
        {"chased", [&] { PoliceManager::Instance()->PoliceDie(&*System().m_Character); }},
        {"volume", [&] { SetVolume(); }},
        {"record", [&] { Record(); }},
        {"down", [&] { System().m_Character->Get<Health>()->InstantDeath(); }},
        {"rain", [&] { Weather::Instance()->SetRain(int(Number())); }},
        {"snow", [&] { Weather::Instance()->SetSnow(int(Number())); }},
        {"rainbow", [&] { Weather::Instance()->SetRainbow(int(Number())); }},
        {"mist", [&] { Weather::Instance()->RealFogONOFF(Number() > 0); }}};
};

} // namespace

int main(int count, char** words) {
    Hands hands(count > 1 && std::string_view(words[1]) == "heard");
    hands.Tell();
    // Tell stands in the step of the loop, so it runs once after each line, however many commands
    // that has, and for an empty one too. Whoever writes the lines can thus wait for one answer to
    // each.
    for (std::string line; std::getline(std::cin, line); hands.Tell()) {
        std::istringstream commands(line);
        for (std::string command; std::getline(commands, command, ';');) hands.Do(command);
    }
}
