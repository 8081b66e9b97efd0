// What people do who are only there to be looked at. Their figures are all they have.
#pragma once

#include "engine/objects/Object.h"
#include "persistence/settings/SettingManager.h"

#include <functional>

// Takes the figures on and below its object along a line, again and again.
class SchoolGoer : public ComponentOf<SchoolGoer> {
public:
    Vec3 From, To;
    float Share = 0; // of the way that is behind
    std::string Clip = "walk";

    void Started() override;
    void Frame() override;

private:
    float speed_ = 0;
};

// Waves to the player every few seconds.
class Waver : public ComponentOf<Waver> {
public:
    float First = 0; // seconds

    void BodyChanged() { Smile(); }
    static const std::vector<NamedCall> kCalls;
    void Started() override;

private:
    void Smile();
    void Wave();
};

// Changes with the slot that the player chooses.
class SlotWatcher : public ComponentOf<SlotWatcher> {
public:
    std::function<void(int slot)> OnChange;

    void Frame() override;

private:
    int slot_ = SettingManager::Chosen().Slot;
};

// A view that also sees those who stand aside where the window is narrow.
class WideView : public ComponentOf<WideView> {
public:
    void Frame() override;
};
