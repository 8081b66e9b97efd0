// What some people offer in a talk: a doctor heals, an informant has news, a cat god revives.
#pragma once

#include "core/Manager.h"

class CharacterStatus;

class TalkServices : public ManagerOf<TalkServices> {
public:
    void Prepare(const CharacterStatus& partner); // before the talk: a doctor sees what to do
    void Serve(CharacterStatus& partner);         // by the words of its TalkOther

private:
    struct Service;
    static const Service kServices[];

    void Heal();
    void TellNews();
    void OfferJob();
    void OfferTreatment();
    void OfferRevival();
    void Regret();
    void Work();
    void AdsPlayComplete(bool completed);
    bool IsPaid(int price) const;
    void Revive();
    void Treat(int price);
    void ReviveNear();
    void ReviveAll();
    void Say(const std::string& words) const;

    Ref<CharacterStatus> server_;
};
