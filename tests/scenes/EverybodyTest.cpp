// Somebody who talks to everybody whom the town can bring forth, from pupils to pigs and gang
// bosses, as an acquaintance and as a best friend. They try each tile of the talk menu and all that
// it opens, and call them up. To try some of them alone:
//   WHO=Crowd_06 build/release/tests/test-scenes --gtest_filter=*EverybodySlow.*
#include "Reachable.h"
#include "Town.h"
#include "actions/Carry.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "conversation/PartnerSearch.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/controls/Controls.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "props/items/ItemManager.h"
#include "scenes/monkey/Order.h"

#include <set>

namespace {

constexpr size_t kParts = 6;               // of the people, that are tried side by side
constexpr size_t kLongList = 8;            // of which each person tries but one
constexpr Vec3 kBeach{60, -1, -245};       // where nobody else is about
constexpr float kSeaBed = -21, kSky = 200; // metres

using Way = std::vector<std::string>; // what is pressed, from the talk menu on

class EverybodySlow : public TownTest, public testing::WithParamInterface<size_t> {
protected:
    static Object& Player() { return *System().m_Character; }
    static CanvasCharaEditManager& Studio() { return *CanvasCharaEditManager::Instance(); }

    const char* const wanted = std::getenv("WHO");

    bool IsMet(const std::string& path) const {
        constexpr const char* kOthers[] = {"Cast/AI_", "Cast/ScrubChan"}; // places, and a brush
        return path.size() > 5 && path.starts_with("Cast/") &&
               std::ranges::none_of(kOthers, [&](auto* each) { return path.starts_with(each); }) &&
               path.find(wanted ? wanted : "") != path.npos;
    }
    std::vector<std::string> Everybody() const {
        std::vector<std::string> people = game.resources.Paths();
        std::erase_if(people, [this](const std::string& path) { return !IsMet(path); });
        std::ranges::sort(people);
        return people;
    }
    void Befriend(int liking) {
        CharacterStatus& player = *System().m_CharacterStatus;
        who->Get<CharacterStatus>()->Likability[size_t(player.ID)] = int16_t(liking);
        player.items->clear();
        for (const char* thing : {"Onigiri", "HanatabaPink", "DanceMist"})
            player.AddItem(ItemManager::Instance()->Find(thing));
        // These take long, and best friends have nothing to add.
        tried.clear();
        if (liking >= SystemManager::LikeBestFriend) tried = {{"talk.Edit"}, {"talk.ChangeCloth"}};
    }

    void Talk() {
        auto& controller = *who->Get<CharacterController>();
        const float apart = controller.Height > 1.9f ? 1.7f : 1.1f;
        for (int i = 0; i < 60 && !game.layers.IsWindowOpen(); ++i) {
            controller.SetPosition(Player().ToWorld({0, 0, apart}));
            System().partners->Hold(*who);
            Press("Talk");
        }
        ASSERT_TRUE(game.layers.IsWindowOpen()) << "does not talk";
    }
    // Colours are the same for everybody.
    static bool IsWorthATry(const std::string& name) {
        constexpr const char* kOthers[] = {"edit.tab.", "color", "photo", "close"};
        return std::ranges::none_of(kOthers, [&](auto* each) { return name.starts_with(each); });
    }
    void TryStudio() {
        for (const char* tab : {"edit.tab.0", "edit.tab.1", "edit.tab.2", "edit.tab.3"}) {
            Click(tab);
            for (size_t i = 0; i < Reachable(game).size(); ++i) {
                ui::Widget& widget = *Reachable(game)[i];
                const std::string name = widget.name;
                if (!IsWorthATry(name)) continue;
                widget.Press();
                Frames(1);
                CloseWindows();
                ASSERT_TRUE(Studio().IsOpen()) << name;
            }
        }
    }
    void CloseWindows() {
        for (int i = 0; i < 10 && game.layers.IsWindowOpen(); ++i) {
            game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            Frames(1);
        }
    }
    void FreeHands() {
        if (Player().Get<Carry>()->m_Active || HoldHandsIKManager::Instance()->IsHolding())
            Press("Action");
    }
    std::set<std::string> Offers() const {
        std::set<std::string> offers;
        if (game.layers.IsWindowOpen())
            for (const ui::Widget* widget : Reachable(game)) offers.insert(widget->name);
        offers.erase("close"), offers.erase("");
        return offers;
    }

    // And then whatever that offers.
    void Try(const Way& way) {
        ASSERT_NO_FATAL_FAILURE(Talk());
        for (const std::string& press : way)
            if (CanClick(press)) Click(press);
        if (Studio().IsOpen()) TryStudio(), Studio().Hide();
        std::set<std::string> offers = Offers();
        CloseWindows();
        Frames(5);
        FreeHands();
        if (!way.empty() && offers.size() > kLongList)
            offers = {*std::next(offers.begin(), std::ptrdiff_t(number % offers.size()))};
        for (const std::string& offer : offers) {
            Way next = way;
            next.push_back(offer);
            if (tried.insert(next).second) Try(next);
        }
    }
    void CallUp() {
        Press("Setting");
        Click("menu.call");
        for (const char* tab : {"phone.followers", "phone.friends"}) {
            Click(tab);
            if (CanClick("call0")) Click("call0");
        }
        CloseWindows();
    }
    void ExpectOrder() {
        Frames(30 * 4);
        const Vec3 from = Player().Position();
        Walk(1.2f, -1); // past whoever stands there: a horse waits to be mounted
        EXPECT_GT(Distance(Player().Position(), from), 0.5f) << "the player cannot walk";
        EXPECT_TRUE(who && who->IsActive()) << "is lost";
        EXPECT_EQ(FaultsIn(game, kSeaBed, kSky), std::vector<std::string>{});
        EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0);
        ForgetLog();
    }

    Ref<Object> who;
    size_t number = 0;
    std::set<Way> tried;
};

TEST_P(EverybodySlow, CanBeAskedForAnything) {
    const std::vector<std::string> people = Everybody();
    for (number = GetParam(); number < people.size(); number += kParts) {
        Put(kBeach, 0);
        Object& guests = game.world.Add("Guests");
        who = AddCharacter(guests, people[number], kBeach + Vec3{0, 0, 2});
        for (const int liking : {SystemManager::LikeAcquaintance, SystemManager::LikeBestFriend}) {
            SCOPED_TRACE(people[number] + " " + std::to_string(liking));
            Befriend(liking);
            Try({});
            Try({}); // now that they come along
            CallUp();
            ExpectOrder();
        }
        guests.Destroy();
    }
}

INSTANTIATE_TEST_SUITE_P(Parts, EverybodySlow, testing::Range(size_t(0), kParts));

} // namespace
