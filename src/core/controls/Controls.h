// Which controls the player has just now, on whatever device, and what their buttons do.
#pragma once

#include "core/controls/Holds.h"
#include "core/controls/Layouts.h"
#include "engine/objects/BoundCall.h"

#include <functional>
#include <map>

class Situation;

class Controls : public ComponentOf<Controls> {
public:
    // Somebody, such as a window, has them all until that one gives them back, or has gone. Time
    // runs that fast meanwhile; of several who hold it the slowest counts.
    void TakeAway(Component& by, float speed = 0);
    void SlowDown(Component& by, float speed); // time alone: the player goes on
    void GiveBack(const Component& by);
    void SousaCanvasActive(bool on); // the same for nobody in particular, while time runs
    bool AreGiven() const { return !holds_.TakeControls(); }

    // What the player does decides.
    Layout CurrentLayout() const { return layout_; }
    bool SwimModeNow() const { return layout_ == Layout::Swim || DiveModeNow(); }
    bool DiveModeNow() const { return layout_ == Layout::Dive; }

    // By the names of the buttons, such as "Talk". What is not available does nothing. Offering
    // one counts only in the layouts that have it.
    void SetAvailable(std::string_view button, bool on);
    bool IsAvailable(std::string_view button) const;
    bool IsShown(std::string_view button) const; // available, and no setting hides it

    // Beside the studio's panels one walks and looks around, and no more.
    bool inStudio = false;
    bool isTakingPhoto = false;
    // Nothing is to cover the town: in the studio, for a photo, or because a setting says so.
    bool IsViewFree() const;

    // What a button does for as long as that component lives. A button that needs a handler is not
    // available without one.
    template <class T> void On(std::string_view button, T& who, void (T::*function)()) {
        SetHandler(button, {who, function});
    }

    // Pixels after which a press turns into scrolling.
    static void SetDragThreshold(int pixels);
    static void SetDragThreshold_Game() { SetDragThreshold(5); }
    static void SetDragThreshold_ScrollView() { SetDragThreshold(25); }

    void Advance();

    void Created() override;
    void Destroyed() override;

private:
    template <class Value> using ByName = std::map<std::string, Value, std::less<>>;

    void SetHandler(std::string_view button, BoundCall<> handler);
    bool IsAvailable(const ControlRule& rule, const std::vector<Situation*>& doings) const;
    bool IsOffered(const ControlRule& rule, const std::vector<Situation*>& doings) const;
    bool HasHandler(std::string_view button) const;
    bool GivesWay(const ControlRule& rule) const;
    void FollowHolds();
    void TellInput() const;
    Layout SuitableLayout() const;
    void HandleButtons();
    void VisibleSaveButtonInvoke() { isSaveShown_ = true; }

    Layout layout_ = Layout::Adventure;
    Holds holds_;
    bool isSaveShown_ = false;
    double closedAt_ = -1;      // when the last window did
    double givenAt_ = -1;       // the same, unless the player has turned to the town since
    float m_FixedDeltaTime = 0; // of physics, while time runs at its usual speed
    ByName<bool> offers_;
    ByName<BoundCall<>> handlers_;
};
