// Plays a named state on somebody: gestures, work, games. There is one for each character, so a
// new animation always replaces the last.
#pragma once

#include "actions/NamedStates.h"

#include <optional>

class GenericAnime : public ComponentOf<GenericAnime, NamedStates> {
public:
    bool CanMove = true;
    bool Suberi = false; // on a slide
    bool ReplayOnActive = false;
    int m_WaitForTransition = 0;     // steps since the start
    bool RigidbodyRecoverly = false; // its end lets the body go that the game had held

    void SetAnimeStart(std::string Base, std::string Upper, std::string RightArm, bool CanHaveItem,
                       bool canMove, bool AutoStop, bool rigidbodyRecoverly);
    // For so long; then it goes on with what it did before.
    void PlayFor(float seconds, const std::string& Base, const std::string& Upper, bool CanHaveItem,
                 bool canMove);
    void StopGenericAnime() { StopAbility(); }
    void FreeLegs(); // ends what is for the whole body
    void ResetState() { m_BaseStateName.clear(); }
    bool Keeps(std::string_view state) const; // plays it, or goes back to it after a gesture
    const std::string& GetBaseState() const { return m_BaseStateName; }
    const std::string& GetUpperState() const { return m_UpperBodyStateName; }
    const std::string& GetRightArmState() const { return m_RightArmStateName; }
    int ID() const { return m_ID; }
    static const std::vector<NamedCall> kCalls;

    std::string_view GetDestinationState(AnimationLayer layer) override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    void Enabled() override;
    void Disabled() override;

private:
    struct Work {
        std::string base, upper, rightArm;
        bool canHaveItem, canMove, endsItself;
        bool Has(std::string_view state) const {
            return state == base || state == upper || state == rightArm;
        }
    };
    Work Now() const;
    void Begin(const Work& work, float seconds);
    bool HasLegs() const;
    void GoBack();
    bool HasPlayedOnce() const;

    std::optional<Work> before_;
};
