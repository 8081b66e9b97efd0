// Somebody who does whatever comes to mind in the town, by its buttons and menus. A test picks the
// whims, follows one after the other and looks at what has become of the game:
//   DoSomething();
//   EXPECT_EQ(LogTotal().errors, 0) << Past();
#pragma once

#include "engine/render/Picture.h"
#include "scenes/Town.h"
#include "scenes/monkey/Monkey.h"

#include <deque>

class WhimsTest : public TownTest {
protected:
    struct Whim {
        const char* name;
        void (WhimsTest::*act)();
        int often;
    };
    using Whims = std::vector<Whim>;
    static Whims OnTheRoad();    // gets onto everything that rolls, trots or flies
    static Whims AtItsLeisure(); // sits, lies, poses, takes friends along and puts things down

    explicit WhimsTest(Whims whims, bool haveDays = false)
        : TownTest(haveDays), whims_(std::move(whims)) {}

    void DoSomething();
    void ChangeCharacter();
    void CloseAll();        // back to the game from whatever is open
    bool GetsOffAndWalks(); // from whatever it does
    std::string Past() const;

    static Object& Player() { return *System().m_Character; }
    template <class T> static T* Active() {
        auto* ability = Player().Get<T>();
        return ability && ability->m_Active ? ability : nullptr;
    }

    Random chance{uint64_t(MonkeySetting("MONKEY_SEED", 1))};

private:
    template <class T> std::vector<Ref<Object>> All() const {
        std::vector<Ref<Object>> all;
        for (const T* each : game.world.FindAll<T>()) all.emplace_back(each->object);
        return all;
    }
    template <class T> bool GoTo(); // any of them: in front of it
    Object* Mate();                 // any other one who can be played: beside the player
    bool IsInTown() const { return game.world.ActiveScene().name == "velmaren"; }
    static std::string Now(); // who does what where
    void Reenter(bool loads);
    void PressAnyWidget();

    void GetOn();
    void Steer();
    void Race();
    void PressSomething();
    void PutMount();
    void BringFriends();
    void Travel();
    void Save();
    void Load();
    void SkipTime();
    void ChangeClothes();
    void OpenWindow();
    void Studio();
    void Hit();
    void Topple();
    void Fight();
    void Wreck();
    void SendForCars();
    void Wait();

    void SitDown();
    void LieDown();
    void TakeRide();
    void PutBagDown();
    void UseThing();
    void Pose();
    void Carry();
    void HoldHands();
    void Meet();

    const Whims whims_;
    Picture picture_{{.width = 64, .height = 64, .isBlind = true}};
    std::string doing_;
    std::deque<std::string> history_;
};
