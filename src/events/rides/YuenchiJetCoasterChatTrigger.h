// A point of a ride at which whoever is aboard has something to say, or to scream.
//   top.Cars = train; top.Snum = 4; top.Way = downhill;
#pragma once

#include "engine/objects/Object.h"

class ChatEvent;

class YuenchiJetCoasterChatTrigger : public ComponentOf<YuenchiJetCoasterChatTrigger> {
public:
    enum class Type { JetCoaster, CoffeeCup, Balloon, FreeFall, SwanBoat };

    int Snum = 0; // which point of the ride
    Type mType = Type::JetCoaster;
    std::vector<Ref<Object>> Cars; // their riders hang on them
    float Reach = 4;               // metres
    Vec3 Way;                      // in which they pass; none: in any

    void Frame() override;

private:
    struct Place {
        Vec3 at;
        bool isHere = false;
    };
    bool Passes(const Object& car, Place& last) const; // from now on
    void Speak(ChatEvent& rider) const;

    std::vector<Place> last_; // of each car
};
