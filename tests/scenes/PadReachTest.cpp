// Whoever has only a gamepad comes to every control of every window, and from each to its
// neighbours.
#include "ReachScene.h"
#include "Town.h"
#include "core/choices/SentakuManager.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "engine/ui/Lists.h"
#include "engine/ui/Stepper.h"
#include "props/items/ItemManager.h"

#include <map>
#include <set>

namespace {

// What the cross of a gamepad does in one window.
class Cross {
public:
    // Walks the window breadth first from the widget in focus: presses all four directions on each
    // one found and appends whatever the focus lands on, so the vector is both the queue and the
    // list of the visited. A window without a focus leaves ways_ empty, and Faults then reports
    // its seen controls as not led to.
    Cross(ui::Layers& layers, ui::Canvas& canvas) : layers_(layers), canvas_(canvas) {
        layers_.device = ui::Device::Gamepad;
        layers_.Update(0.03f);
        if (!canvas_.focus) return;
        std::vector<ui::Widget*> found{canvas_.focus.Get()};
        // Goes by index and asks for the size anew each round, because push_back lengthens the
        // vector during the walk and may move its storage; iterators would dangle.
        for (size_t i = 0; i < found.size(); ++i)
            for (const ui::Key key : {ui::Key::Left, ui::Key::Right, ui::Key::Up, ui::Key::Down}) {
                ui::Widget* const next = From(*found[i], key);
                // Entered even where the press goes nowhere, so each visited widget becomes a key
                // of ways_; Faults relies on that.
                ways_[found[i]].insert(next);
                if (!std::ranges::count(found, next)) found.push_back(next);
            }
    }

    // Call it while the window is still open: the second half presses keys again and leaves the
    // focus wherever the last press took it.
    std::vector<std::string> Faults() {
        std::vector<std::string> faults;
        canvas_.ForEach([&](ui::Widget& w) {
            const bool isTurned = canvas_.onTurn && w.Within<ui::Group>(); // by shoulder buttons
            if (!IsSeen(w) || w.name == "close" || isTurned) return;
            if (!ways_.contains(&w)) faults.push_back("nothing leads to " + NameOf(w));
        });
        // CompareRow moves the focus and may scroll, but does not write ways_, so this iteration
        // stays valid.
        for (const auto& [from, to] : ways_)
            for (const ui::Key key : {ui::Key::Left, ui::Key::Right})
                if (!TakesSideways(*from) && IsSeen(*from)) CompareRow(*from, key, faults);
        return faults;
    }

private:
    static std::string NameOf(const ui::Widget& w) {
        const auto* button = dynamic_cast<const ui::Button*>(&w);
        return w.name.empty() && button ? "\"" + button->label + "\"" : w.name;
    }
    // A control in a scrolled list counts only while its center lies within the list's area, so
    // the answer changes as From scrolls. The list itself is exempt from that test.
    static bool IsSeen(ui::Widget& w) {
        const auto* list = w.Within<ui::Scroll>();
        return w.TakesFocus() && w.IsReachable() &&
               (!list || list == &w || list->Area().Has(w.Area().Center()));
    }
    // Left and Right are taken to belong to these controls themselves: From presses nothing for
    // them, and the row check leaves them out.
    static bool TakesSideways(const ui::Widget& w) {
        return dynamic_cast<const ui::Stepper*>(&w) || dynamic_cast<const ui::Slider*>(&w);
    }
    ui::Widget* From(ui::Widget& start, ui::Key key) {
        // The comparison needs Left and Right to stand before Up and Down in ui::Key.
        if (TakesSideways(start) && key <= ui::Key::Right) return &start;
        // The focus is put on the start by hand, so that a press does not depend on where the one
        // before it ended.
        canvas_.focus = start;
        if (auto* list = start.Within<ui::Scroll>()) list->Reveal(start.Area());
        layers_.Update(0.01f);
        layers_.Push(key, ui::Device::Gamepad);
        ui::Widget* const next = canvas_.focus.Get();
        layers_.Update(0.01f);
        return next;
    }
    // The height two widgets share, negative when one lies wholly above the other: spans 10 to 30
    // and 25 to 45 share 5, while 10 to 30 and 40 to 60 give -10.
    static float CommonHeight(const ui::Widget& a, const ui::Widget& b) {
        return std::min(a.Area().max.y, b.Area().max.y) - std::max(a.Area().min.y, b.Area().min.y);
    }
    // The free space in the direction of the key, negative when the other lies on the far side:
    // from 0 to 50 to one at 70 to 120 it is 20 for Right and -120 for Left.
    static float Gap(const ui::Widget& from, const ui::Widget& to, ui::Key key) {
        return key == ui::Key::Right ? to.Area().min.x - from.Area().max.x
                                     : from.Area().min.x - to.Area().max.x;
    }
    // Where something stands in the same row, sideways leads to no other one that is as far.
    void CompareRow(ui::Widget& from, ui::Key key, std::vector<std::string>& faults) {
        ui::Widget* beside = nullptr;
        canvas_.ForEach([&](ui::Widget& w) {
            // The same row means sharing more than 60 percent of the lower one's height, so of
            // heights 20 and 40 more than 12. The -2 still admits neighbours that overlap by less
            // than two units.
            const float least = std::min(from.Area().Size().y, w.Area().Size().y);
            const bool isBeside = &w != &from && IsSeen(w) && Gap(from, w, key) > -2 &&
                                  CommonHeight(from, w) > 0.6f * least;
            if (isBeside && (!beside || Gap(from, w, key) < Gap(from, *beside, key))) beside = &w;
        });
        if (!beside) return;
        const ui::Widget& next = *From(from, key);
        constexpr float kMuchNearer = 100; // units
        // A press that stays put is a fault. One that leaves the row is accepted only if it lands
        // at least 100 units nearer: with the neighbour at 150, a widget of another row may be at
        // 50 but not at 60.
        if (&next == &from || (CommonHeight(from, next) <= 0 &&
                               Gap(from, next, key) > Gap(from, *beside, key) - kMuchNearer))
            faults.push_back("beside " + NameOf(from) + " lies " + NameOf(*beside) + ", not " +
                             NameOf(next));
    }

    ui::Layers& layers_;
    ui::Canvas& canvas_;
    std::map<ui::Widget*, std::set<ui::Widget*>> ways_;
};

// Works over any fixture that has Frames and game. The using declaration is needed because names
// from a base that depends on a template parameter are not found by themselves.
template <class Test> class WithCross : public Test {
protected:
    using Test::Frames, Test::game;

    // The front layer if there is one, otherwise the active panel with isBeside set that has the
    // highest order; null when there is neither.
    ui::Canvas* Front() {
        ui::Canvas* front = game.layers.Front();
        for (Screen* screen : game.world.template FindAll<Screen>()) // else a panel of the studio
            if (ui::Canvas& panel = screen->Canvas(); !game.layers.Front() && panel.active &&
                                                      panel.isBeside &&
                                                      (!front || front->order < panel.order))
                front = &panel;
        return front;
    }
    // A failed ASSERT here leaves only this method, and the calling test goes on. Faults are added
    // one by one, so a single run lists them all.
    void Check(const std::string& window) {
        Frames(3);
        ui::Canvas* const front = Front();
        ASSERT_TRUE(front) << window;
        for (const std::string& fault : Cross(game.layers, *front).Faults())
            ADD_FAILURE() << window << ": " << fault;
    }
    // Windows may lie on top of each other, so Back is pressed until none is in front, six times
    // at most.
    void Back() {
        for (int i = 0; i < 6 && Front(); ++i)
            game.layers.Push(ui::Key::Back, ui::Device::Gamepad), Frames(3);
        ASSERT_FALSE(Front());
    }
};

using PadReach = WithCross<TownTest>;

TEST_F(PadReach, TheMenuAndAllBehindIt) {
    Press("Setting");
    Check("menu");
    for (const char* tile :
         {"menu.travel", "menu.call", "menu.cars", "menu.weather", "menu.trophies", "menu.status",
          "menu.help", "menu.save", "menu.settings", "menu.toTitle"}) {
        ASSERT_TRUE(CanClick(tile)) << tile;
        ui::Widget& way = *game.layers.Find(tile);
        // Puts the focus on the tile before the click, so that the menu has a place to return it
        // to; the last expectation of the loop asks for just that.
        way.Within<ui::Canvas>()->focus = way;
        Click(tile);
        Check(tile);
        // Page 0 has been checked as the tile's own window, so seven presses cover pages 1 to 7.
        // The string_view makes this a comparison of text rather than of pointers.
        for (int page = 1; page < 8 && std::string_view("menu.settings") == tile; ++page) {
            game.layers.Push(ui::Key::PageOn, ui::Device::Gamepad);
            Check("page " + std::to_string(page) + " of the settings");
        }
        game.layers.Push(ui::Key::Back, ui::Device::Gamepad);
        Frames(3);
        ASSERT_TRUE(CanClick(tile)) << tile;
        EXPECT_EQ(game.layers.Front()->focus->name, tile);
    }
}

TEST_F(PadReach, WhatThePlayerMeetsInTheTown) {
    CharacterStatus& player = *System().m_CharacterStatus;
    for (const char* thing : {"CalmdownMist", "PrankBomb", "RollingPlate"})
        player.AddItem(ItemManager::Instance()->Find(thing));
    Press("Item");
    Check("items");
    Back();
    Put({-33, 0.12f, 18.6f}, 0);
    Press("Buy");
    Check("shop");
    Back();
    Put({60, -1, -245}, 0);
    Object& other = *System().ChangeCharacter[0];
    other.Get<CharacterStatus>()->Likability[size_t(player.ID)] = 300;
    // The other one is set 1.1 in front of the player again and again, so that a step taken
    // meanwhile does not lead out of reach before Talk.
    for (int i = 0; i < 15; ++i) {
        other.Get<CharacterController>()->SetPosition(player.object->ToWorld({0, 0, 1.1f}));
        Frames(2);
    }
    Press("Talk");
    Check("talk");
    Click("talk.Talk");
    Check("lines");
    Back();
    CanvasSerihuLongManager::Instance()->Show("A letter", "Many words", false);
    Check("letter");
}

TEST_F(PadReach, TheStudio) {
    Press("PoseMode");
    Click("edit.tab.2");
    Click("item10001");
    for (const char* page : {"page.edit.props.turn", "page.edit.props.size",
                             "page.edit.props.habits", "page.edit.store", "page.edit.props.move"}) {
        Click(page);
        Check(page);
    }
    for (const char* tab : {"edit.tab.0", "edit.tab.1", "edit.tab.3", "edit.tab.2"}) {
        Click(tab);
        Check(tab);
    }
    Click("edit.props.color");
    Check("colors of a prop");
    EXPECT_NE(Front()->focus->name, "paint.done") << "one has just come";
}

class PadReachFromTitle : public WithCross<PlayingTest> {
protected:
    // Content is declared further down but, as a member, is made before this body runs, so it is
    // there when the title loads.
    PadReachFromTitle() {
        game.scenes.Register("velmaren", [](Scene&) -> SceneBuild { co_return; });
        game.scenes.Load("Title");
        Frames(3);
    }

    Content content{game};
};

TEST_F(PadReachFromTitle, TheTitleAndTheCreator) {
    Check("title");
    for (const char* tile : {"title.settings", "title.quit"}) {
        Click(tile);
        Check(tile);
        game.layers.Push(ui::Key::Back, ui::Device::Gamepad);
        Frames(3);
    }
    Click("title.creator");
    ReachScene(*this, "CharaMake");
    for (const char* part : {"make.Cloth", "make.Hair", "make.Face", "make.Eye", "make.Glasses",
                             "make.Mask", "make.HairAcce"}) {
        Click(part);
        Check(part);
    }
    // The device is set before the click, so that the window of letters already opens for a
    // gamepad; Cross would set it only afterwards.
    game.layers.device = ui::Device::Gamepad;
    Click("name");
    Check("letters");
}

} // namespace
