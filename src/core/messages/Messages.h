// What the player is told in passing. Texts come in the player's language.
#pragma once

#include "engine/objects/Object.h"

class Messages : public ComponentOf<Messages> {
public:
    void MessageAdd(const std::string& /*str*/, float /*addTime*/) {}
    void ShowHeldBack() {} // what came while a menu was open
    void JimakuNewText(const std::string& /*mes*/, float /*vtime*/) {}
    void ShowEventNotice(const std::string& /*str*/) {}
    void ShowNowLoading() {}

    void Advance() {}
};
