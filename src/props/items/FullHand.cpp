#include "props/items/FullHand.h"

#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"

namespace {

std::vector<Object*> ToolsOf(const Object& who, const Object* besides) {
    std::vector<Object*> tools;
    if (const auto* mind = who.Get<CharacterAI>())
        for (const Ref<Object>& tool : mind->WillDestroyObj)
            if (tool && tool.Get() != besides &&
                tool->Parent() == mind->m_CharacterStatus->HandRtrm.Get())
                tools.push_back(tool.Get());
    return tools;
}

} // namespace

void FullHand::Hold(Object& who, Object& thing) {
    auto* hand = who.Get<FullHand>();
    if (!hand) hand = &who.Add<FullHand>();
    hand->thing_ = thing;
    hand->Frame();
}

bool FullHand::HasTools(const Object& who) { return !ToolsOf(who, nullptr).empty(); }

bool FullHand::IsFull(const Object& who) {
    const auto* hand = who.Get<FullHand>();
    return hand && hand->thing_;
}

void FullHand::Frame() {
    const auto* status = object->Get<CharacterStatus>();
    const bool isFull = thing_ && thing_->Parent() == status->HandRtrm.Get();
    for (Object* tool : ToolsOf(*object, thing_.Get())) tool->SetActive(!isFull);
    if (!isFull) thing_ = nullptr;
    SetEnabled(isFull);
}
