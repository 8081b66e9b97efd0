// What some people offer in a talk: a doctor heals, an informant has news, a cat god revives.
#pragma once

#include "core/Manager.h"

class CharacterStatus;

class TalkServices : public ManagerOf<TalkServices> {
public:
    void Serve(CharacterStatus& partner); // by the words of its TalkOther

    void Started() override;

private:
    struct Service;
    static const Service kServices[];

    void Heal();
    void TellNews();
    void OfferJob();
    void OfferRevival();
    void Work(int answer);
    void Revive(int answer);
    void ReviveAll();
    void Say(const std::string& words) const;

    Ref<CharacterStatus> server_;
};
