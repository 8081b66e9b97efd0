/*
 * Turns the path of a machine into a finished model. One constant table pairs each path with a
 * short description and either a function that builds the model or the name of an outfit. Machines
 * hands out the whole table for listing, while BuildMachine finds one entry, runs its function or
 * has Sculpture make a figure from the wardrobe, and then names the root after the path. No model
 * is kept between calls, so calls may come in any order and each makes a new one. A new machine
 * needs just a new row here, once its builder is declared in one of the headers.
 */
#include "art/machines/Machines.h"

#include "art/machines/Beasts.h"
#include "art/machines/Bikes.h"
#include "art/machines/Boats.h"
#include "art/machines/Breakables.h"
#include "art/machines/Cars.h"
#include "art/machines/Dolls.h"
#include "art/machines/Invaders.h"
#include "art/machines/Rides.h"
#include "art/machines/Weapons.h"

#include <stdexcept>

namespace art {

namespace {

// Takes a finished car, adds the sensor at half the length of its kind and hands the same model
// on; v is a parameter taken by value, so the return can move it instead of copying. The four town
// traffic entries go through here, while the player's small car, also a kCompact, does not. Each
// entry names its kind twice, as in Car(kSedan, ...) and then kSedan. Nothing checks that the two
// agree, so change them together, or the sensor is placed by the length of another car. KeiTruck
// takes no kind, so kKeiTruck has to be paired with it by hand.
Model Traffic(Model v, const CarKind& k) {
    ObstacleSensor(v, k.length / 2);
    return v;
}

// clang-format off
const Machine kTable[] = {
    // cars
    {"Car/CompactCar (White", "the player's small car", [] { return Car(kCompact, {.paint = 0xfdfbf5, .roof = 0xf2685c}); }},
    {"Car/Car_SportsCar1", "the player's sports car", SportsCar},
    {"Car/Car_SUV", "the player's off-roader", [] { return Car(kSuv, {.paint = 0x4fa39a, .trim = 0x4a4e5c, .bumper = 0x4a4e5c}); }},
    {"Car/CompactCar (Blue)(Patrol)", "town traffic: small car", [] { return Traffic(Car(kCompact, {.paint = 0x6fb2ea, .roof = 0xfdfbf5}), kCompact); }},
    {"Car/KeitoraCar1(Patrol)", "town traffic: small truck", [] { return Traffic(KeiTruck(0xfdfaf0), kKeiTruck); }},
    {"Car/SedanCar1(Patrol)", "town traffic: saloon", [] { return Traffic(Car(kSedan, {.paint = 0xf2c14a}), kSedan); }},
    {"Car/MiniBanCar1(Patrol)", "town traffic: people carrier", [] { return Traffic(Car(kMinivan, {.paint = 0xf59bb0}), kMinivan); }},
    {"Car/SedanCar (2)", "saloon at the school", [] { return Car(kSedan, {.paint = 0x8fc98a, .roof = 0xfdfbf5}); }},
    {"Car/SedanCar (yakuza)", "the gang's saloon", [] { return Car(kSedan, {.paint = 0x34374a, .bumper = 0xdfe4ec, .roundLamps = false, .chrome = true, .plate = "く 88-88"}); }},
    {"Car/KyukyuSyaNew1Car", "ambulance with a stretcher", Ambulance},
    {"Car/SyoubouCar (1)", "fire engine with a water cannon", FireEngine},
    {"Car/PatoCar(Compact)1", "police car to be driven", [] { return PoliceCar(false); }},
    {"Scene/PatoCar(AI)", "police car that chases the player", [] { return PoliceCar(true); }},
    {"Scene/RaceCar0", "race car, type 0", [] { return RaceCar(0); }},
    {"Scene/RaceCar1", "race car, type 1", [] { return RaceCar(1); }},
    {"Scene/RaceCar2", "race car, type 2", [] { return RaceCar(2); }},
    {"Scene/RaceCar3", "race car, type 3 (the computer's)", [] { return RaceCar(3); }},
    {"Scene/RaceCar4", "race car, type 4 (the player's)", [] { return RaceCar(4); }},
    {"Scene/GoKart", "go-kart", GoKart},
    // two wheels
    {"Car/Motorbike3 Original2", "electric motorbike with a bubble blaster", [] { return Motorbike(BikeStyle::Electric, 0x3fc8c0); }},
    {"Car/Motorbike Police", "police motorbike", [] { return Motorbike(BikeStyle::Police, 0xfdfbf5); }},
    {"Scene/Motorbike", "town motorbike", [] { return Motorbike(BikeStyle::Town, 0xe2463c); }},
    {"Scene/Segway", "one-person vehicle to stand on", Segway},
    // boats
    {"Scene/SwanBoat", "pedal boat on the swan pond", SwanBoat},
    {"Scene/FishingBoat", "harbour", [] { return FishingBoat(0x3f78c4); }},
    {"Scene/RowingBoat", "lake pier", RowingBoat},
    // amusement park
    {"Scene/BigWheel", "turns about x", BigWheel},
    {"Scene/CoffeeCups", "three nested stages", CoffeeCups},
    {"Scene/Carousel", "twelve horses", Carousel},
    {"Scene/FreeFall", "free-fall tower", FreeFall},
    {"Scene/Balloon", "flies a round over the park", Balloon},
    {"Scene/SwingShip", "swings, or goes right round", SwingShip},
    {"Scene/JetCoaster", "the track, in world coordinates", CoasterTrack},
    {"Scene/coasterFirst", "first car of the train", [] { return CoasterCar(true); }},
    {"Scene/coaster", "the five others", [] { return CoasterCar(false); }},
    {"Scene/RotatingStage", "turns while townspeople stand on it", RotatingStage},
    {"Scene/HauntedFront", "front of the haunted house", HauntedFront},
    {"Scene/ObakeIsu", "haunted chair", [] { return HauntedSeat("ObakeIsu"); }},
    {"Scene/ObakeKagami", "haunted mirror", [] { return HauntedSeat("ObakeKagami"); }},
    {"Scene/ObakeKanoke", "haunted coffin", [] { return HauntedSeat("ObakeKanoke"); }},
    {"Scene/ObakeMokuba", "haunted rocking horse", [] { return HauntedSeat("ObakeMokuba"); }},
    // lift
    {"Scene/ShopCurtain", "over the door of an old shop", [] { return ShopCurtain("ゆ", 0x34508c); }},
    {"Scene/EV", "lift car", LiftCar},
    {"Scene/EVdoor", "door of a landing", [] { return LiftDoor(1); }},
    // playground
    {"Scene/Slide", "one is put on top and slides", PlaySlide},
    {"Scene/Seesaw", "two sit on the board", Seesaw},
    {"Scene/Swings", "four speeds", PlaySwings},
    {"Scene/Catapult", "throws whoever sits in the spoon", Catapult},
    {"Scene/Trampoline", "throws up whoever steps on it", Trampoline},
    // sports fields
    {"Scene/Baria", "barrier of the segway course", Barrier},
    {"Scene/CheckPoint", "arch of the segway course", CheckPoint},
    {"Scene/GoalA", "goal of the big-ball game", [] { return BallGoal(0xf2685c); }},
    {"Scene/GoalB", "goal of the big-ball game", [] { return BallGoal(0x5cb0ea); }},
    {"Scene/KyudoMato", "archery target", ArcheryTarget},
    // from the sky
    {"Scene/UFO", "comes over the town at night", [] { return Saucer(3, 0xb8c8dc, 0xbff0e0, Pilot::Alien); }},
    {"Enemy/UFO_KUMA_Gold", "golden boss of the first invasion", [] { return Saucer(3.4f, 0xf5c542, 0, Pilot::Bear); }},
    {"Enemy/UFO_HAGE", "saucer with a shining head", [] { return Saucer(1.3f, 0x8a7ad0, 0, Pilot::BaldHead); }},
    {"Enemy/UFOminiA", "small saucer", [] { return Saucer(0.85f, 0x6fc0ea, 0xd0f4ff, Pilot::Alien); }},
    {"Enemy/UFOminiRed", "small saucer, red", [] { return Saucer(0.85f, 0xf0606a, 0xffe0d8, Pilot::Alien); }},
    {"Enemy/UFO_ToriGreen", "bird", [] { return BirdShip(0x6cc46a, 0xffd45c, false); }},
    {"Enemy/UFO_ToriSpeed", "fast bird", [] { return BirdShip(0x5ca8ea, 0xffffff, true); }},
    {"Enemy/UFO_ToriSpeed2", "faster bird", [] { return BirdShip(0xb07ae0, 0xff9ac0, true); }},
    {"Enemy/UFO_BlackSphere", "dark sphere", [] { return DarkSphere(1); }},
    {"Enemy/UFO_BlackSphere2", "dark sphere, two rings", [] { return DarkSphere(2); }},
    {"Enemy/UFO_BlackSphere3", "dark sphere, thorns", [] { return DarkSphere(3); }},
    {"Enemy/UFO_BlackSphere4", "dark sphere, thorns and rings", [] { return DarkSphere(4); }},
    {"Enemy/TekiTako", "octopus", [] { return Octopus(0xf0607a, 1.1f); }},
    {"Enemy/TekiTakoBlack", "fast octopus", [] { return Octopus(0x565078, 1.0f); }},
    {"Enemy/TakoBoss", "boss of the second invasion", [] { return Octopus(0xe8463c, 4.2f, true); }},
    {"Enemy/TakoMake", "pot from which octopuses come", [] { return OctopusPot(0xb8744a, 0xf0607a); }},
    {"Enemy/TakoMake 2", "pot from which octopuses come", [] { return OctopusPot(0x4f8ac0, 0x565078); }},
    {"Enemy/TakoMakeSphere", "begins the second invasion", OctopusSphere},
    {"Enemy/Robo_Kabocha", "pumpkin robot", [] { return PumpkinRobot(1.5f); }},
    {"Enemy/Robo_KabochaMini", "small pumpkin robot", [] { return PumpkinRobot(0.7f); }},
    {"Enemy/Robo_Tire", "tyre robot", [] { return TyreRobot(0xffc45c); }},
    {"Enemy/Robo_TireAttackEnemyOnly", "tyre robot on the player's side", [] { return TyreRobot(0x7ad08a); }},
    {"Enemy/Robot2HokouA", "walking robot", [] { return TinRobot(0); }},
    {"Enemy/Robot2HokouB", "walking robot", [] { return TinRobot(1); }},
    {"Enemy/Robot2HokouC", "walking robot", [] { return TinRobot(2); }},
    {"Scene/Giant", "giant robot", [] { return TinRobot(3); }},
    {"Enemy/YellowTaitsu", "masked fighter of the invasion", nullptr, "Enemy/YellowTaitsu"},
    {"Enemy/taitsu", "masked fighter of the hero show", nullptr, "Enemy/taitsu"},
    {"Enemy/BlackTaitsu", "masked fighter", nullptr, "Enemy/BlackTaitsu"},
    {"Enemy/RedTaitsu", "masked fighter", nullptr, "Enemy/RedTaitsu"},
    // upright creatures
    {"Enemy/TeddyBearSS_Evil", "shop robber", [] { return Teddy({.fur = 0x8a5a3c, .belly = 0xe8c898, .mask = true, .sack = true}); }},
    {"Enemy/TeddyBearSS_Oni(TPC(Red", "chaser of the tag game", [] { return Teddy({.fur = 0xe8604a, .belly = 0xffd8c0, .horns = true}); }},
    {"Scene/TeddyBearSS_Oni(TPC(Green", "host of the tag game", [] { return Teddy({.fur = 0x6cc06a, .belly = 0xe4f4c8, .horns = true}); }},
    {"Character/TeddyBearSS_Big_FBX (DanceShow)", "dancing bear, blue", [] { return Teddy({.fur = 0x5ca8ea, .belly = 0xe4f4ff, .bow = true, .size = 1.7f}); }},
    {"Character/TeddyBearSS_Big_FBX (DanceShow) (Pink)", "dancing bear, pink", [] { return Teddy({.fur = 0xf59bbb, .belly = 0xffeef2, .bow = true, .size = 1.7f}); }},
    {"Enemy/Gaikotu_FBX 1 (Silver)", "skeleton of the waterway", [] { return Bones(0xd4dce8, Surface::Gloss); }},
    {"Enemy/Gaikotu_FBX 1 (Gold)", "skeleton of the waterway", [] { return Bones(0xf5c542, Surface::Gloss, true); }},
    {"Scene/Gaikotu", "the school's skeleton", [] { return Bones(0xf6efdc, Surface::Satin); }},
    {"Scene/Tyoukoku", "plaster statue that wakes at night", nullptr, "plaster"},
    {"Scene/Bronze", "bronze statue that wakes at night", nullptr, "bronze"},
    {"Scene/nekoSituji", "the cat butler, a playable robot", CatButler},
    {"Character/ScrubChan", "runaway scrubbing brush", ScrubBrush},
    // animals
    {"Animal/Blitz", "horse of the riding club", [] { return BuildBeast(Beast::Horse, 0xb87a4a, 0x5a3a30); }},
    {"Scene/Kitten_Mikan", "ginger cat", [] { return BuildBeast(Beast::Cat, 0xf2a65a, 0x4f9a4a); }},
    {"Scene/Kitten_Sumi", "black cat", [] { return BuildBeast(Beast::Cat, 0x4a4c66, 0xf2c33c); }},
    {"Scene/Kitten_Mochi", "white cat", [] { return BuildBeast(Beast::Cat, 0xf8f4ec, 0x5ca8ea); }},
    {"Scene/Dog", "dog", [] { return BuildBeast(Beast::Dog, 0xe8a75c, 0); }},
    {"Scene/Cow", "farm", [] { return BuildBeast(Beast::Cow, 0xfdfaf2, 0x4a4654); }},
    {"Scene/Pig", "farm", [] { return BuildBeast(Beast::Pig, 0xf8bcc0, 0xf0959c); }},
    {"Scene/SheepBaby", "farm", [] { return BuildBeast(Beast::Lamb, 0xfbf6ea, 0xf0d8bc); }},
    {"Scene/Chicken", "farm", Chicken},
    {"Scene/Swan", "lives on the pond", Swan},
    {"Scene/Fish", "fish", [] { return Fish(0x5c9ad0, 0xf0f6fb); }},
    {"Scene/Ankou", "anglerfish of the cooking lesson", Anglerfish},
    {"Scene/Fugu", "blowfish", Blowfish},
    {"Scene/Ga", "moth of the convenience store", Moth},
    // for flying
    {"Scene/JetPack", "jet pack with lid and flames", JetPack},
    {"Scene/majohouki", "the witch's broom", Broom},
    // weapons: toys
    {"Scene/Pistol", "dart blaster", [] { return BuildBlaster(Blaster::Pistol); }},
    {"Scene/Shotgun", "double dart blaster", [] { return BuildBlaster(Blaster::Shotgun); }},
    {"Scene/AssaultRifle", "foam ball blaster", [] { return BuildBlaster(Blaster::AssaultRifle); }},
    {"Scene/SniperRifle", "long dart blaster with a scope", [] { return BuildBlaster(Blaster::SniperRifle); }},
    {"Scene/RocketLauncher", "foam rocket launcher", RocketLauncher},
    {"Scene/BeamLauncher", "ray blaster", BeamLauncher},
    {"Scene/Katana", "wooden sword", WoodenSword},
    {"Scene/Keibou", "foam baton of the police", Baton},
    {"Scene/Bow", "bow with sucker arrows", ToyBow},
    {"Scene/Syuriken", "foam throwing star", ThrowingStar},
    {"Scene/MagicStick", "magic stick", MagicStick},
    {"Weapon/PistolFunny", "toy mode: duck", [] { return SillyWeapon(Silly::Duck); }},
    {"Weapon/ShotGunFunny", "toy mode: elephant", [] { return SillyWeapon(Silly::Elephant); }},
    {"Weapon/AssaultRifleFunny", "toy mode: crocodile", [] { return SillyWeapon(Silly::Crocodile); }},
    {"Weapon/SniperRifleFunny", "toy mode: pencil", [] { return SillyWeapon(Silly::Pencil); }},
    {"Weapon/RocketLauncherFunny", "toy mode: carp", [] { return SillyWeapon(Silly::Carp); }},
    {"Weapon/Obj_PikopikoHammer", "toy mode: squeaky hammer", [] { return SillyWeapon(Silly::Hammer); }},
    {"Scene/PistolBullet", "darts", [] { return Ammunition(Load::Darts, 0x4fb4f0, 0xff8a3c, "ダーツ"); }},
    {"Scene/ShotgunBullet", "darts", [] { return Ammunition(Load::Darts, 0xf2685c, 0xffd45c, "ダブル"); }},
    {"Scene/AssaultRifleBullet", "foam balls", [] { return Ammunition(Load::Balls, 0x5cc88a, 0xf590b4, "ボール"); }},
    {"Scene/SniperRifleBullet", "long darts", [] { return Ammunition(Load::Long, 0xa98ae8, 0xffd45c, "ロング"); }},
    {"Scene/RocketLauncherBullet", "foam rockets", [] { return Ammunition(Load::Rockets, 0x4a90e2, 0xf2685c, "ロケット"); }},
    {"Scene/BeamLauncherBullet", "glow sticks", [] { return Ammunition(Load::Glow, 0xf07ab0, 0x9ff4ff, "ビーム"); }},
    // flying, rolling, ticking
    {"Scene/Shot_Rocket", "from the rocket launcher", Rocket},
    {"Scene/Shot_Beam", "from the ray blaster", [] { return BeamBolt(0x20a8ff); }},
    {"Scene/Shot_Arrow", "from the bow; the tip is the origin", Arrow},
    {"Scene/Shot_Bubble", "from the player's vehicles", BubbleShot},
    {"Scene/Shot_Star", "from saucers, birds and robots", StarShot},
    {"Scene/Shot_Ink", "from octopuses", InkShot},
    {"Scene/Grenade", "thrown", Pineapple},
    {"Scene/Bomb", "lies about and goes off when touched", Bomb},
    {"Scene/BoundBomb", "bouncing bomb of the world switch", BoundBomb},
    {"Scene/Oodama", "ball of the big-ball game", BigBall},
    // what breaks
    {"Building/Momogumi/BuildingBreakMini_Moto", "small shop that falls apart", BreakShop},
    {"Building/Momogumi/BuildingBreakMiddle_Moto", "office building that falls apart", BreakOffice},
    {"Building/Yuhodo/HouseBreakNewMoto", "house that falls apart", BreakHouse},
    {"Building/Farm/FarmSairoMatome_Break", "silos that fall apart", BreakSilos},
    {"Building/Farm/FarmCampFireBreakMoto", "camp fire that falls apart", BreakCampFire},
};
// clang-format on

} // namespace

// The span looks straight into kTable, which lives as long as the program, so it may be kept and
// nothing is copied. Its length comes from the array, so a new row shows up without a count to
// update, and the order is that of the rows. Walking through it builds nothing, as the functions
// run only when called. The masked fighters and the two statues that wake at night have a null
// build, so test it before calling it directly, or pass the path to BuildMachine, which deals with
// both sorts of entry.
std::span<const Machine> Machines() { return kTable; }

// The path must be a key of the table to the letter, folder, spaces and brackets included:
// "Scene/PatoCar(AI)" is found, "Car/PatoCar(AI)" is not. Some keys hold brackets without a
// partner, such as "Enemy/TeddyBearSS_Oni(TPC(Red"; they are part of the name, and tidying one up
// would make callers with the old spelling fail. The wardrobe may be null for entries that have a
// build function, which never see it, but it is required for entries made from an outfit. The
// caller gets a model of its own and may change it without touching later ones.
Model BuildMachine(std::string_view path, const Wardrobe* wardrobe) {
    // Goes through the rows from the top and stops at the first match, so if two rows had the same
    // path, the lower one could never be built. The comparison is of whole texts, not of
    // beginnings: "Enemy/UFO_BlackSphere" finds the sphere of kind 1 and not its neighbours ending
    // in 2, 3 or 4, and "Scene/RaceCar" finds nothing, although five keys begin that way. An empty
    // path matches no row either and ends in the exception below.
    for (const Machine& m : kTable)
        if (path == m.path) {
            // Just one side of the choice is evaluated. "Scene/GoKart" has a function, so the
            // wardrobe is not touched and may be null; "Scene/Bronze" has none, so the wardrobe is
            // dereferenced and must be there. The outfit is a key of its own and need not equal
            // the path: the masked fighters repeat their path, but "Scene/Tyoukoku" asks for
            // "plaster". A row with a null build therefore needs its fourth field filled in, while
            // rows with a function leave it out. This has to come before the naming below, which
            // needs the finished root.
            Model v = m.build ? m.build() : Sculpture(*wardrobe, {.outfit = m.outfit});
            // Keeps what follows the last slash, however many folders there are: "Scene/EV" gives
            // "EV", and "Building/Farm/FarmCampFireBreakMoto" gives "FarmCampFireBreakMoto".
            // Without a slash rfind returns npos, and npos + 1 wraps round to 0, so the whole path
            // would become the name. Whatever name the builder gave the root is replaced, which
            // lets one builder serve several entries: the three cats all come from BuildBeast, yet
            // their roots are called Kitten_Mikan, Kitten_Sumi and Kitten_Mochi.
            v.Root().name = path.substr(path.rfind('/') + 1);
            return v;
        }
    // Reached only after every row has been compared. An unknown path throws instead of giving an
    // empty model, so a misspelt name shows up at the call and not later as something absent from
    // a scene. The message carries the path as it was asked for, for example "no machine
    // Scene/GoCart". The string_view is made into a string first because + cannot join it to a
    // literal. Exceptions from the builders are not caught here and reach the caller too.
    throw std::runtime_error("no machine " + std::string(path));
}

} // namespace art
