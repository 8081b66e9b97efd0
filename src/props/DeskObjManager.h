// The catalogue of props, and the one place where they are made:
//   using Type = DeskObjManager::Type;
//   Object* cup = DeskObjManager::Instance()->GetObj(status.HandRtrm.Get(), Type::TeaCup, true);
//   if (cup) cup->Destroy(); // it belongs to whoever asked for it
#pragma once

#include "core/Manager.h"
#include "props/PropPoses.h"

class DeskObjManager : public ManagerOf<DeskObjManager> {
public:
    using Type = PropType;

    DeskObjManager(); // throws if the data are broken

    Ref<Object> HideDanberu; // the dumbbells that lie in a home while nobody uses them

    // Makes a prop, or prepares the given one again; none where the catalogue has no source for it.
    // With ParentSet it lies as the holder has it: a hand, a head, a shoulder, a seat. On a bench
    // it stands before `mchara`, or else the player. NoItem: nobody can pick it up. Without CoverON
    // its lid or wrapper is off. Both sexes hold things alike.
    Object* GetObj(Object* trm, Type m_type, bool ParentSet, int sex = 0, Object* mobj = nullptr,
                   Object* mchara = nullptr, bool NoItem = false, bool CoverON = true);
    static Type GetObjType(const Object& gobj); // a Book if it is no prop
    static const char* PathOf(Type type);       // "": it has no source
    static const Object* OriginalOf(Type type); // that copies are made of, if there is one

    // By the name of a bone or a seat.
    static bool isTrmLeft(const Object& trm);
    static bool isHand(const Object& trm);

    void ShowDanbel(bool bl);

private:
    void Place(Object& prop, Type type, Object& trm, const Object* eater) const;
    PropPose PoseInHand(Object& prop, Type type, Holder::Part hand) const;

    std::shared_ptr<const PropPoses> poses_;
};
