// What is heard.
#pragma once

struct Time;

class Audio {
public:
    explicit Audio(bool hasSound);
    void Advance(const Time& time);
};
