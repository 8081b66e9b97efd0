// What the player can do with whoever stands in front: a tile for each action.
#pragma once

#include "core/canvas/CanvasOf.h"

class CharacterStatus;

class TalkManager : public CanvasOf<TalkManager> {
public:
    Ref<CharacterStatus> g_Status;     // the partner's
    std::vector<std::string> TalkList; // the lines that were offered last

    void Show(CharacterStatus& partner); // Choices::ShowTalk asks for it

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
    void HighFive();
    void Hug();
    void HoldHands();
    static const char* ChatRandomKidding(); // the key of a teasing line

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
    void TurnView() const;
    void Act(int id);
    void SayLine(int number);
    void PartnerSays(const char* line) const;
};
