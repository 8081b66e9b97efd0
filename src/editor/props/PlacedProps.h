// What the player has built in the town, in the order in which it was placed, and the things that
// the studio gives to people.
//   PlacedProps& props = *PlacedProps::Instance();
//   props.itemParentType = ItemParentType::Props;
//   Object* bench = props.SetItemObj(*manager.EditChara, 10084);
#pragma once

#include "core/Manager.h"
#include "editor/props/ItemEquip.h"
#include "editor/props/ItemNumbers.h"

struct ItemSub;

class PlacedProps : public ManagerOf<PlacedProps> {
public:
    static constexpr int PropsMax = 199; // with more than these, no other is placed

    static PlacedProps& AddTo(Object& parent); // the props hang below it, and stay

    std::vector<Ref<Object>> PropslistObjs;
    bool NowLoadingFlag = false; // a store makes them: they stay where it puts them, unselected

    // The one that buttons act on.
    int SelectedPropsNum = -1;
    Object* Selected() const; // none: there is no such prop
    void SetSelectedProps(int num);
    void AutoSelectProps(); // the one next to the player
    void DestroyItemProps(bool All);
    void RemoveAll() { DestroyItemProps(true); }

    // Copies.
    Ref<Object> CopyPropsObj;
    bool CopyPropsSamePosition = false;
    void DuplicatePropsItem(); // holds the selected one
    Object* PutPropsCopy();

    // Making. Number 0 takes away what is there. Answers what was made, if anything.
    ItemParentType itemParentType = ItemParentType::None;
    PropsType itemPropsType = PropsType::All;
    int SelectItemNum = 0; // the last one chosen
    Object* SetItemObj(Object& gobj, int num, bool SelectNumReset = true);
    Object* PutOnTable(Object& seat, int num); // before it, whoever sits there
    // Whoever has put something away poses no longer, or as what is still in their hands wants it.
    void HoldTheRest(Object& gobj) const;
    static void FitHat(Object& who); // whoever wears one of these, in other clothes
    // What somebody has at the chosen place; of props, the selected one.
    ItemEquipPosemode* GetItemEquip(const Object* gobj) const;
    void SetSameItemPosemode(bool bl); // friends nearby get the same, or lose what they have there

    // Every one has its own: Name is the key of its name, value its number.
    static ItemSub& RecordOf(const Object& item);
    static std::string TitleOf(const Object& item); // in the player's words: a sign has its own

    // Grows with every change of the list and of the selection.
    int Revision() const { return revision_; }
    void Changed() { ++revision_; }

    void Frame() override;

private:
    void TakeFrom(const Object& gobj) const;
    Object* Make(Object& holder, const ItemNumber& item, Object* who);
    Object* Give(Object& gobj, const ItemNumber& item);
    Object* PlaceProp(Object& gobj, const ItemNumber& item);
    static bool MayBurst();
    void ShowChosen(Object& prop);

    int revision_ = 0;
    Ref<Object> burst_; // where the chosen one stands
};
