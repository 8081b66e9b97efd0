// Lines for special occasions, drawn by chance.
#pragma once

#include <string>

class ChatManager {
public:
    // What somebody of that sex says to the cat butler, or to a child at school: keys of Aisatu.
    static std::string GetAisatuCat(int Sex);
    static std::string GetAisatuChild(int Sex);
};
