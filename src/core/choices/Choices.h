// Questions to the player, and the talk with whoever stands in front. Time stands still until the
// answer.
#pragma once

#include "engine/objects/Object.h"

enum class Sentaku {
    None,
    CarPartTimeJob,
    Talk1,
    SpeedUpDown,
    NekogamiFukkatu,
    ZeruvDuruScrubCollect,
    Onigoko,
    Goutou,
    Sushiya,
    UFOmission,
    IsyaFukkatu,
    OctopusMission,
    Illumination,
    EVcall,
    EVmove,
    Danro,
    MomogumiEnter,
    MomogumiExit1,
    MomogumiExit2,
    ChangeToMidnight,
    SwingSpeed,
    BoundBombMake,
    CharaEditPropsAllReset
};

class Choices : public ComponentOf<Choices> {
public:
    int ChoiceSentakusi = -1; // -1 while waiting, 0 for no answer, else the label from 1
    bool isWaitingSentaku = false;

    void ShowSentakusi(const std::string& /*title*/, const std::vector<std::string>& /*labels*/,
                       Object* /*EventChara*/, Object* /*EventObj*/, Sentaku /*sentakutype*/) {}
    void ShowTalk() {}

    void LookForPartner() {}
    void CloseAnswered() {}
};
