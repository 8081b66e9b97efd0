// Questions to the player, and the talk with whoever stands in front. Time stands still until the
// answer.
#pragma once

#include "core/choices/PartnerSearch.h"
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
    CharaEditPropsAllReset,
    ChangeCloth
};

class Choices : public ComponentOf<Choices> {
public:
    int ChoiceSentakusi = -1; // -1 while waiting, 0 for no answer, else the label from 1
    bool isWaitingSentaku = false;

    // The SentakuManager gets the answer. It keeps the character, object and kind of the last
    // question where none is given.
    void ShowSentakusi(const std::string& title, const std::vector<std::string>& labels,
                       Object* EventChara, Object* EventObj, Sentaku sentakutype);
    void HideSentakusi();
    void ShowTalk(); // with the player's GiveChara

    // For every window that asks: it waits, a button answers, and as soon as nobody waits any more
    // it closes, calls SentakuClose and acts.
    void WaitForAnswer();
    void OnSentakuPress(int answer); // the first press counts
    void SentakuClose();             // view and controls are the player's again

    void LookForPartner();
    void OfferPartner(Object& who) { search_.Hold(who); } // wherever the player looks
    void ForgetPartner() { search_.Forget(); }
    void CloseAnswered();

    void Started() override;

private:
    PartnerSearch search_;
};
