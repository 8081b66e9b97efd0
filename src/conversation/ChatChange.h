// Beside a ChatEvent: another greeting, by the hour or by who comes. Lines are keys of Aisatu.
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class ChatChange : public ComponentOf<ChatChange> {
public:
    bool ForCat = false, ForChild = false, ForTime = false;
    std::vector<int> ChangeTime; // seconds of the day, in rising order
    std::vector<std::string> strChangeTimeAisatu;
    std::string strAisatuForCat, strAisatuForChild;

    std::optional<std::string> CheckChange(const Object& comer) const;
    std::optional<std::string> CheckTime() const; // the same, whoever comes
};
