// What the player can do with whoever stands in front: a tile for each action.
#pragma once

#include "conversation/SmallTalk.h"
#include "core/choices/QuestionOf.h"

class CharacterStatus;

class TalkManager : public QuestionOf<TalkManager> {
public:
    Ref<CharacterStatus> g_Status; // the partner's
    std::vector<Remark> TalkList;  // the lines that were offered last

    void Show(CharacterStatus& partner); // PartnerSearch asks for it

    void Hello();
    void Comeon();
    void Apologize();
    void Give();
    void Wait();
    void Talk();
    void Status();
    void Carry();
    void Other(); // the partner's own service
    void ByeBye();
    void ChangeClothStart();
    void Edit(); // in the studio
    void HighFive();
    void Hug();
    void HoldHands();
    static const char* ChatRandomKidding(); // the key of a teasing line

private:
    void Build(ui::Canvas& canvas) override;
    struct Action;
    static const Action kActions[];
    void Act(const Action& action);
    void GoBack(); // from a window that one of the tiles has opened
    void Say(const Remark& remark);
    void PartnerSays(const char* line) const;
    void Refuse(const char* asStranger) const;
    bool HasToAsk() const; // a small child, before it goes anywhere: it says so

    std::string chosen_; // the tile
};
