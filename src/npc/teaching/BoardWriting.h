// Steps up to the blackboard and writes one piece, which appears stroke by stroke with the chalk.
#pragma once

#include "actions/Generic.h"

class BoardWriting : public ComponentOf<BoardWriting, Generic> {
public:
    static const std::vector<NamedCall> kCalls;

    BoardWriting() { SetStateName("Itagaki"); }

    void Write(Object& piece, float floor); // a piece that hangs on its board already

    void AbilityStarted() override;
    void AbilityStopped() override;
    void InPosition() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;

private:
    void TakeChalk();
    void ShowPiece();
    void MinutesPass();

    Ref<Object> piece_, chalk_;
    float floor_ = 0;
    bool isThere_ = false;
};
