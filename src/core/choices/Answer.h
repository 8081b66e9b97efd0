// What somebody can answer, and the function of the asker that it leads to, with what that is
// given:
//   {"はい", &Lift::Call}, {"2", &Lift::GoTo, floor}, {"いいえ"}, {kNoAnswer, &Lift::OpenDoors}
#pragma once

#include "engine/objects/BoundCall.h"

inline constexpr const char* kNoAnswer = ""; // the player closes the window

template <class T> class Answer {
public:
    Answer(std::string label) : label(std::move(label)) {}
    template <class U, class... P>
    Answer(std::string label, void (U::*act)(P...), std::type_identity_t<P>... given)
        : label(std::move(label)), act_([act, ... given = Kept<P>(given)](Component& asker) {
              (static_cast<T&>(asker).*act)(Given<P>(given)...);
          }) {}

    BoundCall<> Of(T& asker) const { return act_ ? BoundCall<>(asker, act_) : BoundCall<>(); }

    std::string label; // a key of words, or a text
    bool isTooDear = false;

private:
    // Objects and components may end before the player has answered.
    template <class P>
    static constexpr bool kIsTracked = std::is_base_of_v<Tracked, std::decay_t<P>>;
    template <class P>
    using Kept =
        std::conditional_t<kIsTracked<P>, Ref<std::remove_reference_t<P>>, std::decay_t<P>>;
    template <class P> static decltype(auto) Given(const Kept<P>& kept) {
        if constexpr (kIsTracked<P>)
            return *kept;
        else
            return (kept);
    }

    BoundCall<>::Act act_;
};
