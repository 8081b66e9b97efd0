// What a vehicle makes itself heard with: a siren with its lamps, or else a horn.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class Siren : public ComponentOf<Siren> {
public:
    std::vector<Ref<Object>> SirenLamp;
    Ref<AudioSource> SirenSound; // none: it has a horn instead
    Ref<Object> HeadLamp;        // shines along with it
    float SirenWait = 0.2f;      // seconds from one lamp to the next
    bool isInTurn = true;        // else all lamps blink together

    static Siren& AddTo(Object& vehicle); // with the lamps of the model

    bool IsOn() const { return isOn_; }
    void SireONOFF();
    void SirenON();
    void SirenOFF();

    void Frame() override;
    void Disabled() override { SirenOFF(); }
    static inline const std::vector<NamedCall> kCalls = {{"SireONOFF", &Siren::SireONOFF},
                                                         {"Wrecked", &Siren::SirenOFF}};

private:
    void ShowLamps();

    float SirenCnt = 0;    // seconds
    size_t SirenAnime = 0; // the lamp that is lit, or whether all are
    bool isOn_ = false;
};
