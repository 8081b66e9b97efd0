#include "characters/clothes/ChangeClothCanvasManager.h"

#include "characters/CharacterStatus.h"
#include "conversation/SentakuManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"

void ChangeClothCanvasManager::Created() {
    const Table table(ReadData("changing-room.tsv"));
    for (const Table::Row& row : table.Rows())
        offers_.push_back(
            {ClothNamed(row.Text("cloth")).value(), row.Text("for") == "woman", row.Text("name")});
}

// The others' labels are empty: they have no button, but keep their number.
void ChangeClothCanvasManager::Show(const CharacterStatus& wearer) {
    const auto* mind = wearer.object->Get<CharacterAI>();
    std::vector<std::string> labels = {
        mind && mind->CanResetCloth() ? Localize::FindKey("clothes.reset") : ""};
    for (const Offer& offer : offers_)
        labels.push_back(offer.Sex == wearer.Sex ? Localize::FindCloth(offer.name) : "");
    SentakuManager::Instance()->On(Sentaku::ChangeCloth, *this,
                                   &ChangeClothCanvasManager::ChangeCloth);
    System().choices->ShowSentakusi(Localize::FindKey("clothes.title"), labels, wearer.object.Get(),
                                    nullptr, Sentaku::ChangeCloth);
}

void ChangeClothCanvasManager::ChangeCloth(int answer) {
    const Object* partner = SentakuManager::Instance()->EventChara.Get();
    auto* mind = partner ? partner->Get<CharacterAI>() : nullptr;
    if (!mind || answer == 0) return;
    if (answer == 1)
        mind->ResetCloth(false);
    else
        mind->ChangeCloth(offers_.at(size_t(answer - 2)).cloth, false);
    if (partner == System().m_Character.Get()) System().cameras->SeeFace();
}
