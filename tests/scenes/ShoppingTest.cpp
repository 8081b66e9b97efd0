// An afternoon in the shops: a parfait at the cafe, a teddy bear, and a forgotten school bag.
#include "ReachScene.h"
#include "actions/CharacterRespawner.h"
#include "actions/EatTrigger.h"
#include "actions/GenericAction.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/controls/ActionPrompts.h"
#include "core/controls/Controls.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/start/LoadGameManager.h"
#include "engine/objects/Scenes.h"
#include "engine/render/MeshRenderer.h"
#include "events/sushi/SusiyaManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/OwnedWeapons.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/DeskObjManager.h"
#include "props/ItemProp.h"
#include "props/items/ItemManager.h"
#include "props/items/PrankBombs.h"
#include "props/items/UseItem.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "props/shops/ShoppingTrigger.h"
#include "scenes/Content.h"
#include "world/sound/SoundManager.h"

#include <set>
#include <unistd.h>

namespace {

struct Afternoon : Playing {
    Afternoon(const std::string& saves, bool loads) : Playing({.saves = saves}) {
        LoadGameManager::Instance()->LoadFlag = loads;
        game.scenes.Load("velmaren");
        Frames(2);
    }
    static CharacterStatus& Player() { return *System().m_CharacterStatus; }
    void GoTo(Vec3 at, float yaw = 0) {
        auto& controller = *Player().object->Get<CharacterController>();
        controller.SetPosition(at);
        controller.SetRotation(Turned({0, yaw, 0}));
        Frames(30);
    }
    void SitDown(const char* place) { SitOn(*game.world.Find(place)->GetBelow<SitObject>()); }
    void SitOn(SitObject& seat) {
        GoTo(seat.object->Position() + Vec3{0, 0, 0.5f});
        Sit& sit = *Player().object->Get<Sit>();
        sit.SetSitObject(&seat);
        sit.StartAbility();
        for (int i = 0; i < 200 && !sit.isSat; ++i) Frames(1);
    }
    void Buy(const char* item) {
        Press("Buy");
        Click(item);
    }
    std::vector<const ItemProp*> Lying() {
        std::vector<const ItemProp*> things;
        for (const ItemProp* thing : game.world.FindAll<ItemProp>())
            if (thing->object->tag == "Item") things.push_back(thing);
        return things;
    }
    std::vector<std::string> ThingsPutDown() {
        std::vector<std::string> names;
        for (const ItemProp* thing : Lying()) names.push_back(thing->item->Name);
        return names;
    }
    static bool IsThanked() {
        return std::ranges::any_of(System().bubbles->chatUI, [](const ChatHP_UI& bubble) {
            const auto* keeper = bubble.IsFree() ? nullptr : bubble.m_Character->Get<ChatEvent>();
            return keeper && bubble.IsHeard() &&
                   bubble.ChatText == Localize::FindChat(keeper->str_Thankyou);
        });
    }
    static const Object& Bag() { return *Player().object->Get<CharacterAI>()->KabanTrm; }
    static bool CarriesBag() { return Bag().IsBelow(*Player().object); }
    const EatTrigger* MealAt(const char* place) const {
        return game.world.Find(place)->GetBelow<EatTrigger>();
    }
    static bool IsLying(const char* pickup) {
        const Ref<Object>& thing = PickupItemActiveManager::Instance()->Items.at(pickup);
        return thing && thing->IsActive();
    }

    Content content{game, testing::TempDir() + "tsubame-town-" + std::to_string(getuid())};
};

using Names = std::vector<std::string>;

TEST(Shopping, RestaurantsServeWhoSitsThereAsOftenAsWanted) {
    const std::string saves = testing::TempDir() + "meals-" + std::to_string(getpid());
    Afternoon trip(saves, false);
    trip.Player().Money = 20'000;
    constexpr struct {
        const char *place, *dish;
        PropType inHand;
    } kMeals[] = {{"farm_in.0", "FarmBoneSteak", PropType::FarmBoneSteak1},
                  {"keep_5.1", "Shiro_Dango", PropType::Shiro_dango1},
                  {"keep_5.1", "Shiro_PirelMochi", PropType::Shiro_pirelmochi1},
                  {"grill_up.3", "Wagyu_Sarad", PropType::Knife},
                  {"cafe_in.1", "Cafe_ShortCake", PropType::Fork}}; // bakeries have it, too
    for (const auto& [place, dish, inHand] : kMeals) {
        SCOPED_TRACE(place);
        System().bubbles->chatUI = {};
        trip.SitDown(place);
        Sit& sit = *trip.Player().object->Get<Sit>();
        for (int course = 0; course < 2; ++course) {
            trip.Buy(dish);
            EXPECT_TRUE(trip.IsThanked());
            const auto* served = sit.m_SitObject->object->GetBelow<ItemProp>();
            ASSERT_TRUE(served);
            EXPECT_EQ(served->item->object, dish) << "companions order from the same kitchen";
            sit.StopAbility();
            trip.SitDown(place); // it waits meanwhile
            trip.Buy(dish);      // costs nothing, and leaves the first one
            EXPECT_EQ(sit.m_SitObject->object->GetBelow<ItemProp>(), served);
            trip.Press("Action");
            trip.Frames(30);
            const Object& held = *trip.Player().object->Get<CharacterAI>()->WillDestroyObj.back();
            EXPECT_EQ(DeskObjManager::GetObjType(held), inHand);
        }
        trip.Buy(dish); // while the last one is being eaten
        trip.Press("Action");
        EXPECT_TRUE(trip.MealAt(place)->Ate);
        sit.StopAbility();
    }
    EXPECT_EQ(trip.Player().Money, 20'000 - 3 * (3200 + 600 + 700 + 900 + 480));
    std::filesystem::remove_all(saves);
}

TEST(Shopping, NoCounterIsLeftAloneUntilMorning) {
    Afternoon trip({}, false);
    trip.Frames(60);
    std::set<int> keepers;
    for (const ShoppingTrigger* shop : trip.game.world.FindAll<ShoppingTrigger>(Among::All))
        keepers.insert(shop->Keeper);
    for (const CharacterStatus* who : trip.game.world.FindAll<CharacterStatus>(Among::All))
        if (keepers.erase(who->ID)) {
            EXPECT_FALSE(who->object->Get<CharacterRespawner>()->UntilMorning) << who->ID;
        }
    EXPECT_TRUE(keepers.empty());
}

TEST(Shopping, ASnackIsPraisedOnceAndSoIsTheMealAfterIt) {
    const std::string saves = testing::TempDir() + "praise-" + std::to_string(getpid());
    Afternoon trip(saves, false);
    CharacterStatus& player = trip.Player();
    player.Money = 20'000;
    const auto saidWithin = [&](int frames) {
        std::vector<std::string> lines;
        for (int i = 0; i < frames; ++i, trip.Frames(1))
            for (const ChatHP_UI& bubble : System().bubbles->chatUI)
                if (!bubble.IsFree() && bubble.m_Character == player.object &&
                    std::ranges::find(lines, bubble.ChatText) == lines.end())
                    lines.push_back(bubble.ChatText);
        return lines;
    };
    const auto snack = ItemManager::Instance()->Find("Onigiri");
    ASSERT_TRUE(snack && player.AddItem(snack));
    UseItem(player, snack);
    const std::string yum = Localize::FindChat("吧唧吧唧... 美味!");
    EXPECT_EQ(saidWithin(180), Names{yum});
    constexpr std::pair<const char*, const char*> kMeals[] = {
        {"eel_in.1", "Unagi_Unajuu"}, {"cafe_in.1", "Cafe_Mango"}, {"grill_up.3", "Wagyu_Sarad"}};
    for (const auto& [place, dish] : kMeals) { // with chopsticks, the high spoon, knife and fork
        trip.SitDown(place);
        trip.Buy(dish);
        trip.Press("Action");
        EXPECT_EQ(saidWithin(240).size(), 1u) << dish;
        player.object->Get<Sit>()->StopAbility();
        System().bubbles->chatUI = {};
    }
    std::filesystem::remove_all(saves);
}

TEST(Shopping, WhatIsOrderedWaitsOnItsTableAfterLoadingUntilItIsEaten) {
    const std::string saves = testing::TempDir() + "orders-" + std::to_string(getpid());
    const std::pair<const char*, const char*> orders[] = {
        {"farm_in.0", "FarmYakinikuSet"}, {"keep_5.1", "Shiro_Dango"},
        {"grill_up.3", "Wagyu_Sarad"},    {"eel_in.1", "Unagi_Unajuu"},
        {"cafe_in.1", "Cafe_TeaCup"},     {"sushi_main.3", "SushiNami"}};
    std::map<std::string, Vec3> dishes;
    const auto save = [](Afternoon& day) {
        SaveGameManager::Instance()->Save(0, true);
        day.Frames(3);
    };
    {
        Afternoon first(saves, false);
        first.Player().Money = 20'000;
        for (const auto& [place, dish] : orders) {
            first.SitDown(place);
            if (std::string_view(dish) == "SushiNami")
                SusiyaManager::Instance()->EventSusiSet(2);
            else
                first.Buy(dish);
            ASSERT_TRUE(first.MealAt(place)) << place;
            dishes[place] = first.MealAt(place)->object->Position();
            first.Player().object->Get<Sit>()->StopAbility();
        }
        save(first);
    }
    {
        Afternoon second(saves, true);
        for (const auto& [place, dish] : orders) {
            SCOPED_TRACE(place);
            const EatTrigger* meal = second.MealAt(place);
            ASSERT_TRUE(meal);
            EXPECT_EQ(meal->object->Get<ItemProp>()->item->object, dish);
            EXPECT_LT(Distance(meal->object->Position(), dishes[place]), 0.01f);
        }
        second.SitDown("eel_in.1");
        second.Press("Action");
        second.Frames(30);
        EXPECT_EQ(second.Player().object->Get<GenericAction>()->m_UpperBodyStateName,
                  "eat 01_LhandDown high");
        save(second);
    }
    const Afternoon third(saves, true);
    for (const auto& [place, dish] : orders)
        EXPECT_EQ(third.MealAt(place) != nullptr, std::string_view(place) != "eel_in.1") << place;
    std::filesystem::remove_all(saves);
}

TEST(Shopping, WhatIsBoughtPutDownAndFoundIsThereAfterLoading) {
    ForgetLog();
    const std::string saves = testing::TempDir() + "shopping-" + std::to_string(getpid());
    constexpr Vec3 kTradingCompany{-33, 0.12f, 18.6f}, kStreet{60, 0, -16}, kPark{-100, 8, -30},
        kLift{-32.16f, 0.2f, 264.3f};
    int money = 0;
    Vec3 bomb;
    {
        Afternoon first(saves, false);
        first.Player().Money = 9000;
        first.SitDown("cafe_in.1");
        first.Buy("Cafe_Itigo");
        EXPECT_EQ(first.Player().Money, 9000 - 820);
        EXPECT_TRUE(first.MealAt("cafe_in.1"));
        first.Player().object->Get<Sit>()->StopAbility();

        first.SitDown("eel_in.1");
        first.Buy("Unagi_Unajuu");
        first.Press("Action");
        first.Frames(30);
        EXPECT_EQ(first.Player().object->Get<GenericAction>()->m_UpperBodyStateName,
                  "eat 01_LhandDown high");
        first.Player().object->Get<Sit>()->StopAbility();

        first.GoTo(kPark);
        EXPECT_EQ(SoundManager::Instance()->Bgm(), "BGM_Yuenchi");
        Object& keeper = *StudentManager::Instance()->Clerks.at(11);
        const Vec3 counter = keeper.Position();
        keeper.Get<CharacterController>()->SetPosition(kStreet);
        const auto isToldToPayAlone = [&] {
            first.GoTo(kStreet);
            System().messages->messtr.clear();
            first.GoTo(kTradingCompany);
            EXPECT_TRUE(System().controls->IsAvailable("Buy"));
            return std::ranges::count(System().messages->messtr,
                                      Localize::FindKey("shop.unattended")) > 0;
        };
        EXPECT_TRUE(isToldToPayAlone()) << "the keeper has gone home";
        keeper.Get<CharacterController>()->SetPosition(counter);
        EXPECT_FALSE(isToldToPayAlone());
        SettingManager::Instance()->ClerksON = false;
        EXPECT_TRUE(isToldToPayAlone()) << "nobody is in town";
        SettingManager::Instance()->ClerksON = true;
        first.Frames(10);
        EXPECT_NE(SoundManager::Instance()->Bgm(), "BGM_Yuenchi");
        first.Buy("Teddy");
        first.Buy("HanatabaPink");
        EXPECT_EQ(first.Player().items.size(), 2u);
        first.GoTo(kLift);
        first.Press("Item");
        first.Click("item1");
        first.Frames(60);
        EXPECT_EQ(first.ThingsPutDown(), Names{"Teddy"});
        EXPECT_EQ(System().prompts->Label(), "拾う") << "without a step";
        first.GoTo(kPark);
        const auto prank = ItemManager::Instance()->Find("PrankBomb");
        first.Player().AddItem(prank);
        UseItem(first.Player(), prank);
        bomb = PrankBombs::Instance()->object->Children().at(0)->Position();
        first.GoTo(kStreet);
        first.Press("Put");
        first.Frames(30);
        EXPECT_FALSE(first.CarriesBag());
        EXPECT_EQ(System().prompts->Label(), "拾う") << "without a step";

        money = first.Player().Money;
        first.GoTo(PickupItemActiveManager::Instance()->Items.at("street")->Position());
        EXPECT_EQ(first.Player().Money, money += 200);
        PickupItemActiveManager::Instance()->Hidden.at("carroof")->SetActive(true); // it was found
        SaveGameManager::Instance()->Save(0, true);
        first.Frames(3);
    }
    {
        Afternoon second(saves, true);
        const auto& hidden = PickupItemActiveManager::Instance()->Hidden;
        EXPECT_TRUE(hidden.at("carroof")->IsActive());
        EXPECT_FALSE(hidden.at("carroofagain")->IsActive());
        EXPECT_EQ(second.Player().Money, money);
        ASSERT_EQ(second.Player().items.size(), 1u);
        EXPECT_EQ(second.Player().items[0]->objType, PropType::FlowerPink);
        EXPECT_EQ(second.ThingsPutDown(), Names{"Teddy"});
        EXPECT_FALSE(second.IsLying("street"));
        EXPECT_TRUE(second.IsLying("park"));
        const auto& bombs = PrankBombs::Instance()->object->Children();
        ASSERT_EQ(bombs.size(), 1u);
        EXPECT_LT(Distance(bombs[0]->Position(), bomb), 0.01f);

        EXPECT_FALSE(second.CarriesBag());
        second.GoTo(second.Bag().Position());
        second.Press("Action");
        EXPECT_TRUE(second.CarriesBag());
        constexpr float wallOfCafe = 112.91f;
        second.GoTo({wallOfCafe - 0.31f, 0.1f, -98}, 90);
        second.Player().items->push_back(ItemManager::Instance()->Find("FireWorks"));
        second.Press("Item");
        second.Click("item2");
        second.Frames(60);
        second.Press("Put");
        second.Frames(60);
        const Bounds bag = second.Bag().GetBelow<MeshRenderer>()->WorldBounds();
        EXPECT_LT(bag.hi.x, wallOfCafe + 0.05f);
        EXPECT_GT(bag.lo.y, -0.1f);
        EXPECT_LT(second.Player().object->Position().y, 0.2f) << "stands on them";
        second.Press("Action");
        EXPECT_TRUE(second.CarriesBag());

        const Object& teddy = *second.Lying()[0]->object;
        second.GoTo(teddy.Position() + Vec3{0, 0, -0.5f});
        second.Press("Action");
        EXPECT_EQ(second.Player().items.size(), 2u) << "and it can be taken along again";
        EXPECT_EQ(second.ThingsPutDown(), Names{});
    }
    EXPECT_EQ(LogTotal().errors, 0);
    std::filesystem::remove_all(saves);
}

// All goods and toys, other clothes, a mask, and the bag that was left at the desk.
TEST(Shopping, WhatThePlayerWearsAndCarriesIsThereAfterLoading) {
    const std::string saves = testing::TempDir() + "belongings-" + std::to_string(getpid());
    const auto belongings = [](Afternoon& day) {
        const Object& player = *day.Player().object;
        Names all;
        for (const auto& item : *day.Player().items) all.push_back(item->Name);
        for (const auto& toy : player.Get<Inventory>()->Types->All())
            if (toy->kind != ItemKind::Ammunition)
                all.push_back(toy->name + " " +
                              std::to_string(OwnedWeapons::AmountOf(*toy, System().m_CharaNum)));
        const CharacterAI& mind = *player.Get<CharacterAI>();
        all.push_back("clothes " +
                      std::to_string(mind.isClothChanged ? int(mind.isClothType) : -1));
        all.push_back("mask " + player.Get<Looks>()->Shown.mask);
        return all;
    };
    Names before;
    {
        Afternoon first(saves, false);
        Object& player = *first.Player().object;
        for (const auto& item : ItemManager::Instance()->itemsubs) first.Player().AddItem(item);
        auto& bag = *player.Get<Inventory>();
        for (const auto& type : bag.Types->All())
            if (!type->IsBareHands()) bag.PickupItem(type->m_ID, 1, true, false);
        CharacterBaseManager::Instance()->ChangeMask(player);
        first.SitOn(*first.Player().MySeat);
        first.Frames(3);
        EXPECT_FALSE(first.CarriesBag()) << "it hangs at the desk";
        ASSERT_TRUE(player.Get<CharacterAI>()->ChangeCloth(Cloth::Gym, false));
        before = belongings(first);
        SaveGameManager::Instance()->Save(0, true);
        first.Frames(3);
    }
    {
        Afternoon second(saves, true);
        EXPECT_EQ(belongings(second), before);
        EXPECT_TRUE(second.CarriesBag() && second.Bag().IsActive()) << "the day begins at home";
        second.Player().Money = 77;
        second.Player().object->Get<CharacterAI>()->KabanTrm->DestroyNow();
        SaveGameManager::Instance()->Save(0, true);
        second.Frames(3);
    }
    Afternoon third(saves, true);
    EXPECT_EQ(third.Player().Money, 77);
    EXPECT_TRUE(third.CarriesBag()) << "a new one, as that was lost";
    std::filesystem::remove_all(saves);
}

} // namespace
