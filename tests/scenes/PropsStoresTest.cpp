// What the player has built goes into a store or a saved game, and comes back.
#include "editor/stores/PropsStores.h"

#include "CpuTime.h"
#include "Player.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/controls/Controls.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/start/LoadGameManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/props/ItemEquip.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "editor/stores/TownProps.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/store/Store.h"
#include "math/Numbers.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/SignWords.h"

#include <map>
#include <sstream>

namespace {

constexpr int kCube = 10076, kSign = 10068, kDiningSet = 10063, kMost = 200;
constexpr int kOmelet = 1002, kToast = 1003;

// Each number from NumbersAt must have an item record, since the result of FindItemNumber is used
// without a check.
std::vector<int> AllProps() {
    std::vector<int> numbers = NumbersAt(ItemParentType::Props, PropsType::All);
    std::erase_if(numbers, [](int n) { return FindItemNumber(n)->type == PropType::DoubleBed; });
    return numbers; // that one has no model
}

// As a player sees and feels it.
std::string Describe(const Object& prop) {
    std::ostringstream text;
    // Nine significant digits are enough to tell two different floats apart, so equal text means
    // equal numbers and even a drift in the last bit fails a comparison.
    text.precision(9);
    const auto add = [&](auto v) {
        for (size_t i = 0; i < decltype(v)::kSize; ++i) text << v[i] << ' ';
    };
    text << PlacedProps::RecordOf(prop).Name << ' ' << prop.LocalRotation().w << ' ';
    add(prop.LocalPosition()), add(prop.LocalScale()), add(prop.LocalRotation().Xyz());
    text << IsMovedByPhysics(prop) << IsSolid(prop) << IsHitByCamera(prop);
    for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>(Among::All)) {
        if (part->object->Get<SignWords>()) continue; // drawn once the letters are found
        const Material& material = *part->SharedMaterial();
        // "Wood (Instance)" and "Wood" both give "Wood": without the suffix, find returns npos and
        // substr keeps the whole name. Whether a part has its own copy of a material therefore
        // makes no difference.
        text << '|' << material.name.substr(0, material.name.find(" (Instance)")) << ' ';
        // Paint may sit in the part's override or in its material. The override wins where it has
        // a colour, so the text shows the same colour whichever of the two carries it.
        const auto& colors = part->Override().Has("_Color") ? part->Override() : material;
        add(colors.Color("_Color").Xyz());
        for (const char* place : {"_MainTexScale", "_MainTexOffset"})
            add(material.Color(place).Xyz());
    }
    // Makes up for the lettering skipped in the loop. The comma operator keeps add under this if,
    // so other props get no extra colour.
    if (const auto* sign = prop.GetBelow<SignWords>(Among::All))
        text << sign->Text() << sign->HasOutline(), add(GetItemColor(prop).Xyz());
    return text.str();
}

struct PropsStoresTest : PlayerTest {
    PropsStoresTest() {
        placed.itemParentType = ItemParentType::Props;
        // The hold on time is filed under placed. Tests that need time to run, for sitting or
        // falling, start with GiveBack(placed).
        System().controls->SlowDown(placed, 0); // most of it is done while time stands still
    }
    Object& Place(int number) { return *placed.SetItemObj(*player, number); }
    // Keeps the order of the list, so a comparison also fails if props come back in another order.
    // It asks Instance() afresh because placed stays bound to the object found at construction,
    // while some tests load the scene anew.
    static std::vector<std::string> All() {
        std::vector<std::string> all;
        for (const Ref<Object>& prop : PlacedProps::Instance()->PropslistObjs)
            all.push_back(Describe(*prop));
        return all;
    }
    // Whoever sat there has gone.
    void ServeAt(SitObject& seat, int food) {
        sit->SetSitObject(&seat);
        sit->StartAbility();
        Live(4);
        // SetItemObj goes by this field. It must be Props again afterwards, because Place relies
        // on it.
        placed.itemParentType = ItemParentType::Table;
        ASSERT_TRUE(sit->isSat);
        ASSERT_TRUE(placed.SetItemObj(*player, food));
        placed.itemParentType = ItemParentType::Props;
        sit->StopAbility(true);
        Live(2);
    }
    // Keyed by name, so two servings of the same dish would count as one. That is why the food
    // test serves toast and an omelet.
    std::map<std::string, Vec3> Served() const {
        std::map<std::string, Vec3> all;
        for (const ItemEquipTable* food : game.world.FindAll<ItemEquipTable>())
            all[PlacedProps::RecordOf(*food->object).Name] = food->object->Position();
        return all;
    }
    static bool IsLoading() { return TownProps::Instance()->AreComing(); }
    // Runs at least two frames, even if nothing is loading, and at most 2000, about 67 seconds of
    // game time. A load that never ends thus fails the checks that follow instead of hanging the
    // test.
    void Wait() {
        for (int i = 0; i < 2000 && (i < 2 || IsLoading()); ++i) game.Advance(1 / 30.f);
    }
    void PlaceEveryKind();
    // Returns whether a question came up. If it did, the answer is no and nothing is saved or
    // loaded; if not, the save or load has really happened, and later steps build on that.
    bool AsksBefore(bool saves) { // and hears a no
        stores.ItemPropsSaveLoad(saves);
        Wait();
        const bool asks = SentakuManager::IsAsking();
        if (asks) game.layers.Find("answer1")->Press();
        Wait();
        return asks;
    }

    // These are initialised before the constructor's body runs, which already uses placed. Both
    // instances must therefore exist once PlayerTest is constructed.
    PlacedProps& placed = *PlacedProps::Instance();
    PropsStores& stores = *PropsStores::Instance();
};

void PropsStoresTest::PlaceEveryKind() {
    const std::vector<int> numbers = AllProps();
    // Guards against a short or empty list, with which the round trips would pass without proving
    // much.
    ASSERT_GT(numbers.size(), 130u);
    size_t i = 0;
    for (const int number : numbers) {
        Object& prop = Place(number);
        // Counts from 1, so the first prop is already moved, turned and scaled. The different
        // divisors below mix the settings: number 15 gets both a colour and a material, number 35
        // a material and physics.
        const float n = float(++i);
        prop.SetLocalPose({n * 0.37f, n / 7, -n / 3}, Turned({n * 3, n * 11, n}));
        // Every fourth prop is mirrored by a negative height, so the sign of a scale has to
        // survive as well. Number 8, for example, gets -0.7.
        prop.SetLocalScale({1 + n / 30, i % 4 ? 0.7f : -0.7f, 1.3f});
        if (i % 3 == 0) SetItemColor(prop, {n / 200, 0.3f, 1 - n / 200, 1});
        if (i % 5 == 0) {
            ChangeMaterial(prop, PropsMateNames()[i % PropsMateNames().size()].type);
            ChangeMaterialUV(prop, {0.1f, 0.3f});
            // A third has no finite binary or decimal form, so a store that writes too few digits
            // is caught by Describe.
            ChangeMaterialUVoffset(prop, {-1 / 3.f, n});
        }
        if (i % 7 == 0) SetItemPropsPhysics(prop, true);
        if (i % 7 == 1) SetItemPropsCollision(prop, false);
        if (i % 2 == 0) SetItemPropsHitCamera(prop, true);
        // Square brackets, single and doubled, and a character outside ASCII must come back letter
        // for letter, as Describe prints the text of the sign.
        if (auto* sign = prop.GetBelow<SignWords>(Among::All))
            sign->Write("Text [ColOFF] 桜 [[MateChanged]", true);
    }
    Wait(); // buildings put their pieces aside
}

void ExpectSame(const std::vector<std::string>& after, const std::vector<std::string>& before) {
    // Has to stop here if the sizes differ, since the loop indexes both lists by the size of
    // before.
    ASSERT_EQ(after.size(), before.size());
    for (size_t k = 0; k < before.size(); ++k) EXPECT_EQ(after[k], before[k]);
}

TEST_F(PropsStoresTest, EveryKindOfPropComesBackAsItWas) {
    PlaceEveryKind();
    const std::vector<std::string> before = All();
    stores.SaveSlotNum = 20;
    ASSERT_TRUE(stores.Save());
    ASSERT_TRUE(stores.Load());
    // Saved without waiting for the load above. The second Load reads what this wrote, so if props
    // still on their way had been left out, the final comparison would come up short.
    EXPECT_TRUE(stores.Save()) << "also those that are still to come";
    Wait();
    ASSERT_TRUE(stores.Load());
    Wait();
    ExpectSame(All(), before);
    EXPECT_EQ(placed.SelectedPropsNum, int(before.size()) - 1);
    EXPECT_EQ(game.time.Scale, 0) << "it stood still before";
}

TEST_F(PropsStoresTest, ASignHasItsColourForItselfAlone) {
    // An odd shade, compared exactly, so that no other material in the world matches by chance.
    const Vec3 red{1, 0.01f, 0.02f};
    SetItemColor(Place(kSign), {red.x, red.y, red.z, 1});
    ASSERT_TRUE(stores.Save() && stores.Load());
    Wait();
    std::vector<std::string> painted;
    // Searches the whole world, not just the sign. Paint that ended up in a material shared with
    // other parts would show as more than one match.
    for (const MeshRenderer* part : game.world.FindAll<MeshRenderer>(Among::All))
        if (part->SharedMaterial() && part->SharedMaterial()->Color("_Color").Xyz() == red)
            painted.push_back(part->object->name);
    EXPECT_EQ(painted.size(), 1u) << painted.back();
}

TEST_F(PropsStoresTest, PaintedFlamesAndSteamComeBackInTheirColour) {
    constexpr int kFire = 10045, kSteam = 10046, kTorch = 10037;
    constexpr Color kGreen = 0x00ff00;
    for (const int number : {kFire, kSteam, kTorch}) {
        SCOPED_TRACE(number);
        placed.RemoveAll();
        Place(number);
        Wait(); // it burns
        // Looks in the list anew at each call, so after a load it sees what stands there then. A
        // prop without particles gives the default colour, which fails the checks for green.
        const auto colorOf = [&] {
            auto* cloud = placed.PropslistObjs.at(0)->GetBelow<ParticleSystem>(Among::All);
            return cloud ? cloud->StartColor : Color();
        };
        ASSERT_NE(colorOf(), kGreen);
        SetItemColor(*placed.PropslistObjs[0], {0, 1, 0, 1});
        EXPECT_EQ(colorOf(), kGreen);
        ASSERT_TRUE(stores.Save() && stores.Load());
        // Once nothing is coming any more a Wait is just two frames, so the pair gives the
        // particles at least four.
        Wait(), Wait();
        EXPECT_EQ(colorOf(), kGreen);
        // The paint must come off again after loading, which shows that green was not stored as
        // the cloud's own colour.
        ResetItemColor(*placed.PropslistObjs[0]);
        EXPECT_NE(colorOf(), kGreen);
    }
}

TEST_F(PropsStoresTest, TheSavedGameKeepsThemToo) {
    PlaceEveryKind();
    const std::vector<std::string> before = All();
    SaveGameManager::Instance()->Save(1, true);
    Live(1);
    LoadGameManager& wayIn = *LoadGameManager::Instance();
    // The round without loading comes first and must find nothing, which proves that props do not
    // simply outlive the change of scene and that the second round gets them from the saved game.
    for (const bool loads : {false, true}) {
        wayIn.LoadFlag = loads;
        game.scenes.Load("proving-ground");
        game.Advance(0); // it is built
        game.Advance(0);
        ExpectSame(All(), loads ? before : std::vector<std::string>());
        EXPECT_EQ(game.time.Scale, 1);
    }
    // Set back by hand, or a scene loaded later would take up the saved game too.
    wayIn.LoadFlag = false;
}

void ExpectSame(const std::map<std::string, Vec3>& after,
                const std::map<std::string, Vec3>& before) {
    EXPECT_EQ(after.size(), before.size());
    // The name is looked up before at, which would throw for a missing one. Positions may differ
    // by less than a thousandth.
    for (const auto& [name, place] : before)
        EXPECT_TRUE(after.contains(name) && Distance(after.at(name), place) < 0.001f) << name;
}

TEST_F(PropsStoresTest, FoodStandsOnItsTableAgain) {
    System().controls->GiveBack(placed);
    const auto away = [](const SitObject* seat) {
        constexpr Vec3 kBench{4, 0, -9};
        return Distance(seat->object->Position(), kBench);
    };
    const std::vector<SitObject*> seats = game.world.FindAll<SitObject>();
    // Picks the seat nearest to the bench. Its table belongs to the town, so the toast does not
    // depend on any placed prop.
    ServeAt(**std::ranges::min_element(seats, {}, away), kToast);
    const std::map<std::string, Vec3> onTowns = Served();
    const Object& set = Place(kDiningSet);
    // Saved while the set's table is still empty. The omelet served next is known to no store, so
    // loading has to ask, and the refusal leaves it there for the next save.
    ASSERT_TRUE(stores.Save());
    ServeAt(*set.GetAllBelow<SitObject>().back(), kOmelet);
    const std::map<std::string, Vec3> all = Served();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_TRUE(AsksBefore(false)) << "the store has an empty table";
    ASSERT_TRUE(stores.Save() && stores.Load());
    Wait();
    ExpectSame(Served(), all);

    SaveGameManager::Instance()->Save(1, true);
    Live(1);
    // Deleted only after the game was saved. The store now brings the dining set back bare while
    // the toast stays, yet the saved game below still returns both dishes.
    game.store.File("ItemProps0").Delete("ItemProps0Served"); // as earlier ones were
    ASSERT_TRUE(stores.Load());
    Wait();
    ExpectSame(Served(), onTowns);

    LoadGameManager::Instance()->LoadFlag = true;
    game.scenes.Load("proving-ground");
    game.Advance(0); // it is built
    game.Advance(0);
    LoadGameManager::Instance()->LoadFlag = false;
    ExpectSame(Served(), all);
}

TEST_F(PropsStoresTest, NothingGoesUnaskedThatNoStoreKeeps) {
    constexpr bool kSave = true, kLoad = false;
    System().controls->GiveBack(placed);
    EXPECT_FALSE(AsksBefore(kLoad)) << "nothing stands";
    SetItemPropsPhysics(Place(kCube), true); // and falls a little
    EXPECT_TRUE(AsksBefore(kLoad)) << "the store is empty";
    EXPECT_FALSE(AsksBefore(kSave));
    // The cube may go on moving after it was saved. Loading must still not ask, so what physics
    // does is no change worth a question.
    Live(1);
    EXPECT_FALSE(AsksBefore(kLoad)) << "the store has it";
    // This reference stays good until RemoveAll: the next load is refused, and saving leaves the
    // objects alone.
    Object& sign = Place(kSign);
    EXPECT_TRUE(AsksBefore(kLoad)) << "but not the sign";
    EXPECT_FALSE(AsksBefore(kSave)) << "one more than before";
    sign.SetPosition({5, 0, 5});
    EXPECT_TRUE(AsksBefore(kSave)) << "it stood elsewhere";
    placed.RemoveAll();
    EXPECT_TRUE(AsksBefore(kSave)) << "of an empty lawn";
    // Loads without asking, as the lawn is empty. The cube and the sign return because both
    // refused saves left the store untouched.
    EXPECT_FALSE(AsksBefore(kLoad));
    EXPECT_EQ(placed.PropslistObjs.size(), 2u) << "no means no";
    stores.SaveSlotNum = 1;
    EXPECT_FALSE(AsksBefore(kSave));
    Place(kSign).SetPosition({5, 0, 5});
    EXPECT_FALSE(AsksBefore(kSave));
    stores.SaveSlotNum = 2;
    EXPECT_TRUE(AsksBefore(kLoad)) << "all is in another store, but nobody clears a lawn this way";
    stores.SaveSlotNum = 0;
    placed.RemoveAll();
    EXPECT_TRUE(AsksBefore(kSave)) << "nor a store";
    // Saving a lone cube drops the sign from slot 0. That needs no question because slot 1 holds
    // it too, whereas the empty lawn above had to ask in spite of that copy.
    Place(kCube);
    EXPECT_FALSE(AsksBefore(kSave)) << "the second one has the same";
}

TEST_F(PropsStoresTest, TellsWhereTheyAreIfNobodySeesThem) {
    auto& stores = *PropsStores::Instance();
    const std::string where = Localize::FindKey("edit.store.where", "");
    const auto tells = [&](float ahead) {
        PlacedProps::Instance()->RemoveAll();
        // The distance is along the player's own z axis: 3 is just in front, -300 far behind.
        Place(kCube).SetPosition(player->ToWorld({0, 0, ahead}));
        stores.Save();
        stores.Load();
        Wait();
        const auto& news = *CanvasSystemMassageManager::Instance();
        return news.IsOpen() && news.textMes.starts_with(where);
    };
    EXPECT_FALSE(tells(3));
    EXPECT_TRUE(tells(-300));
}

TEST_F(PropsStoresTest, ADamagedStoreLeavesWhatStands) {
    Place(kCube), Place(kSign);
    ASSERT_TRUE(stores.Save());
    SavedValues file = game.store.File("ItemProps0");
    const std::string good = file.AllTexts()->at("ItemProps0Color");
    // The first is no list at all, the second a readable one with no entry for either prop. Load
    // has to refuse both before it removes anything.
    for (const char* damage : {"nonsense", "[]"}) {
        file.SaveText("ItemProps0Color", damage);
        EXPECT_FALSE(stores.Load()) << damage;
        Wait();
        EXPECT_EQ(placed.PropslistObjs.size(), 2u) << damage;
        EXPECT_FALSE(placed.NowLoadingFlag);
    }
    ForgetLog(); // which tells of it
    file.SaveText("ItemProps0Color", good);
    EXPECT_TRUE(stores.Load());
    Wait();
    EXPECT_EQ(placed.PropslistObjs.size(), 2u);
    stores.SaveSlotNum = 1; // nothing has ever been saved there
    // A store never used is not a damaged one: Load succeeds and leaves the lawn empty. Called
    // directly it asks nothing; the question belongs to ItemPropsSaveLoad.
    EXPECT_TRUE(stores.Load());
    Wait();
    EXPECT_TRUE(placed.PropslistObjs.empty());
}

TEST_F(PropsStoresTest, TimeStandsStillWhileItLoadsAndThenDoesAsThePlayerWants) {
    System().controls->GiveBack(placed);
    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    // Sixty are enough for the load to be still running two frames later, which the loop checks.
    for (int i = 0; i < 60; ++i) Place(kCube);
    ASSERT_TRUE(stores.Save());
    for (const bool isFrozen : {false, true})
        for (const bool isClosed : {false, true}) {
            studio.Show(true);
            game.Advance(1 / 30.f);
            studio.Freeze(isFrozen);
            game.Advance(1 / 30.f);
            ASSERT_TRUE(stores.Load());
            const double now = game.time.Now;
            if (isClosed) studio.Hide();
            game.Advance(1 / 30.f);
            game.Advance(1 / 30.f);
            EXPECT_TRUE(IsLoading());
            // Two frames would add about 0.067 seconds if time ran, so the limit leaves room for
            // one frame at most, even when the studio was closed in the middle of the load.
            EXPECT_LT(game.time.Now - now, 0.05);
            Wait();
            game.Advance(1 / 30.f);
            // Time stays still only if it was frozen and the studio is still open. In the other
            // three cases it runs.
            EXPECT_EQ(game.time.Scale, isFrozen && !isClosed ? 0 : 1);
        }
}

TEST_F(PropsStoresTest, ARecordThatMakesNothingShiftsNoOther) {
    Place(kCube).SetLocalScale(Vec3{2});
    Place(kSign).SetLocalScale(Vec3{3});
    Place(kCube).SetLocalScale(Vec3{4});
    // Turns the sign's record into one that makes no object. Were scales handed out by position
    // among the props made, the last cube would get the sign's 3 instead of its own 4.
    PlacedProps::RecordOf(*placed.PropslistObjs[1]).value = 10013;
    ASSERT_TRUE(stores.Save() && stores.Load());
    Wait();
    ASSERT_EQ(placed.PropslistObjs.size(), 2u);
    EXPECT_EQ(placed.PropslistObjs[0]->LocalScale().x, 2);
    EXPECT_EQ(placed.PropslistObjs[1]->LocalScale().x, 4);
}

TEST_F(PropsStoresTest, TwoHundredArePlacedSavedAndLoadedWithinASecond) {
    const std::vector<int> numbers = AllProps();
    // Goes through each kind once before the clock starts, so the cost of a first drawing is not
    // measured.
    for (const int number : numbers) Place(number); // each is drawn once a day
    placed.RemoveAll();
    Wait();
    // The measured span covers placing, saving, loading and all frames of the Wait.
    const double start = CpuMilliseconds();
    for (int i = 0; i < kMost; ++i) Place(numbers[size_t(i) % numbers.size()]);
    EXPECT_TRUE(stores.Save() && stores.Load());
    Wait();
    EXPECT_EQ(int(placed.PropslistObjs.size()), kMost);
    EXPECT_LT(CpuMilliseconds() - start, 1000 * kSlack);
}

} // namespace
