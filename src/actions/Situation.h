// What somebody is doing, for all who deal with the player: view, buttons, windows, warps. An
// ability answers for itself, and they ask whichever is active:
//   class Broom : public ComponentOf<Broom, Ability>, public Situation { ... };
#pragma once

#include "core/controls/Layouts.h"

#include <optional>
#include <vector>

class Cameras;
class Object;
class SitObject;

class Situation {
public:
    virtual ~Situation() = default;

    // Asked while the ability is active; of several, the last one that has an answer counts.
    virtual std::optional<Layout> Buttons() const { return {}; }  // none: as on foot
    virtual std::optional<int> CarSpeedInt() const { return {}; } // km/h; none: no display
    virtual bool Offers(std::string_view /*button*/) const { return false; } // a rare one
    virtual void ShowView(Cameras&) {}              // after the one that suits the body
    virtual bool IsAway() const { return false; }   // in a car, on a horse, asleep: out of talks
    virtual bool IsAtRest() const { return false; } // the stick does not walk, but gets up
    virtual SitObject* SeatsForCompanions() const { return nullptr; } // of a car, a horse

    // Told to all of them: the player leaves the body, or is somewhere else at once.
    virtual void PlayerLeaves() {}

protected:
    static void ViewChanges(const Object& character); // ShowView has got another answer
};

std::vector<Situation*> SituationsOf(const Object& character); // active ones
template <class T>
std::optional<T> AnswerOf(const Object& character,
                          std::optional<T> (Situation::*question)() const) {
    std::optional<T> answer;
    for (const Situation* each : SituationsOf(character))
        if (const std::optional<T> own = (each->*question)()) answer = own;
    return answer;
}
bool IsAway(const Object& character);
bool IsAtRest(const Object& character);
SitObject* SeatsForCompanions(const Object& character); // none: they stay on foot
void GetUp(const Object& character); // at once, from whatever it sits, lies or rides on
inline bool HasFreeHands(const Object& who) { return !IsAway(who) && !IsAtRest(who); }
void TellPlayerLeaves(const Object& character);
