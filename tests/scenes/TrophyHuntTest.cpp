// One player beats the town's gangs, robbers and saucers, one after the other in one game.
#include "Brawler.h"
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "core/start/LoadGameManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/invaders/UFOManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/robbers/GoutouManager.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemTypes.h"
#include "persistence/saves/SaveGameManager.h"
#include "world/breaking/HouseBreak.h"

namespace {

using enum Trophy::ID;

// Plays a table of fights in one running game, each fight ending in a trophy, then saves, loads
// the scene again and asks for the trophies once more. A row gives the trophy, the places to fight
// at, a function that provokes the foes and, if it matters, the hour. Do works through a row in
// the order hour, place, provocation, fight, and leaves the fighting to Brawler, which gets its
// targets from Foes. Player, clock and town carry over from one row to the next.
struct Deed {
    Trophy::ID trophy;
    const char* time;         // none: whenever it is
    std::vector<Vec3> places; // a minute each; the last one until it is won
    void (*begin)() = [] {};
    float sees = 25; // metres
};

void BreakMomoShop() {
    // Measures from the player, so Do has to put the player at the first place before it calls
    // this.
    for (HouseBreak* shop : Game::Instance().world.FindAll<HouseBreak>(Among::All))
        if (Distance(shop->object->Position(), System().cPos) < 20) shop->Break(System().cPos);
}
// As a toy shot does: it comes down.
void HitSaucerFromAfar() {
    // Two seconds of game time pass (60 steps of 1/30) before the cast is read; with no member in
    // it, at(0) would throw.
    for (int i = 0; i < 60; ++i) Game::Instance().Advance(1 / 30.f);
    UFOManager::Instance()->cast.members.at(0)->Get<Health>()->Damage(
        {.amount = 1, .attacker = System().m_Character.Get()});
}
// The level is a template argument because kDeeds holds plain function pointers, which can carry
// no value along.
template <int level> void CallForRobbers() { GoutouManager::Instance()->EventStart(level); }
void CallForSaucer() { UFOMissionManager::Instance()->EventStart(1); }

const Deed kDeeds[] = {
    {GoutouLV1, "", {{7.5f, 0, 380}}, CallForRobbers<1>},
    {GoutouLV2, "", {{7.5f, 0, 380}}, CallForRobbers<2>},
    {GoutouLV3, "", {{7.5f, 0, 380}}, CallForRobbers<3>},
    {UFOmissionStage1, "", {{122, 0, 250}}, CallForSaucer},
    {BlackSheckerLV1, "", {{389, 6.3f, 208}}},
    {Event_Yakuza, "", {{-24, 0, 160}, {-30, 5.1f, 170}, {-40, 9.3f, 170}, {-12, 9.3f, 170}}},
    {Event_Momogumi, "", {{-3, 0, 250}, {-30, 77, 258}}, BreakMomoShop},
    {MomogumiInside, "", {{303, 60.6f, 522}, {273, 60.6f, 510}, {273, 60.6f, 533}}},
    {Event_UFO, "Mon 20:10", {{120, 0, 250}}, HitSaucerFromAfar, 1000},
};

class TrophyHuntSlow : public TownTest {
protected:
    static bool HasWon(Trophy::ID trophy) {
        return TrophyManager::Instance()->MissionCheck(trophy);
    }
    // Has trained, and carries a sword. Whoever is knocked out gets up and goes on.
    void Prepare() {
        auto& bag = *System().m_Character->Get<Inventory>();
        bag.PickupItem(content.itemTypes->Find("Katana")->m_ID, 1, true, true);
        System().m_CharacterStatus->AddArmStrength(60, false);
    }
    // Costs a living player no time; the 90 frames after a knockout count against the limit of the
    // place.
    void GetUp() {
        auto& player = *System().m_Character;
        if (player.Get<Health>()->IsAlive()) return;
        player.Get<CharacterRespawner>()->SpawnThere();
        Frames(90);
    }
    // Searches the world at most once per second of game time and otherwise returns the same list,
    // so a new foe may be noticed up to a second late.
    const Troupe& Foes() {
        if (game.time.Now < looksAgain_) return foes_;
        looksAgain_ = game.time.Now + 1;
        foes_.members.clear();
        for (Health* health : game.world.FindAll<Health>())
            if (health->object->tag == "Enemy" && IsOnSameFloor(*health->object))
                foes_.members.emplace_back(health->object);
        return foes_;
    }
    // Storeys are told apart by height: from 5.1 to 9.3 in the Yakuza row is 4.2 m, so foes up
    // there are left out until the player is put there.
    static bool IsOnSameFloor(const Object& foe) {
        return std::abs(foe.Position().y - System().m_Character->Position().y) < 3.5f;
    }
    void Do(const Deed& deed) {
        if (*deed.time) game.JumpTo(deed.time);
        Put(deed.places.front(), 0);
        deed.begin();
        for (size_t i = 0; i < deed.places.size(); ++i) {
            const bool isLast = i + 1 == deed.places.size();
            // Four places allow about 3 x 60 + 420 = 600 seconds. Once the trophy is won, the
            // remaining places are passed over at once.
            const double end = game.time.Now + (isLast ? 420 : 60);
            const auto isDone = [&] { return HasWon(deed.trophy); };
            while (!isDone() && game.time.Now < end) {
                GetUp();
                Put(deed.places[i], 0);
                // The callback lets the list change during a fight, and passing the time left
                // keeps a second attempt from extending the limit.
                Brawler{game, deed.sees, deed.places[i]}.Beat(
                    [&]() -> const Troupe& { return Foes(); }, isDone, float(end - game.time.Now));
            }
        }
    }

private:
    Troupe foes_;
    double looksAgain_ = 0;
};

TEST_F(TrophyHuntSlow, ASavedGameKeepsThemAll) {
    Prepare();
    for (const Deed& deed : kDeeds) {
        Do(deed);
        Frames(90);
        if (CanClick("done")) Click("done"); // is told of a reward, while time nearly stands still
        EXPECT_TRUE(HasWon(deed.trophy)) << NameOf(deed.trophy);
        System().m_Character->Get<Health>()->Heal(1000);
    }
    SaveGameManager::Instance()->Save(0, true);
    Frames(10);
    // Set before the scene is loaded, so that the town comes up from the save.
    LoadGameManager::Instance()->LoadFlag = true;
    game.scenes.Load("velmaren");
    Frames(10);
    for (const Deed& deed : kDeeds) EXPECT_TRUE(HasWon(deed.trophy)) << NameOf(deed.trophy);
}

} // namespace
